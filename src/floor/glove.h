// The boxing glove that taps the floor while the player rests: how fast, and on which side.
#pragma once

/** Milliseconds between two taps, by the glove's level. */
int glovePeriod(int level);

/** Its taps: right and left in turn, as long as somebody works. It looks for that before the first tap and
    after every tenth; while nobody does, it looks again and again. */
class GloveTaps {
  public:
    enum class Side { none, left, right };

    Side next(bool anybodyWorks);
    /** It was switched on. */
    void begin() { sinceLook_ = tapsUnseen; }

  private:
    static constexpr int tapsUnseen = 10;

    int sinceLook_ = tapsUnseen;
    bool left_ = false;
};
