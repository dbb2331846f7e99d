// What the player gets anyway may be more: for a video, or for a bill. Words, a television and a bill's
// button; behind them a shining strip across the whole screen, over which stars drift, where there is one.
//
// The television twinkles while a video waits, a wheel turns on it while one is being fetched, and it is dark
// when there is none.
//
//   Doubler doubler_{scene_, group_, {.words = "tripleTime", .videosLeft = [this] { ... },
//                                     .watch = [this] { ... }, .pay = [this] { ... }}};
#pragma once

#include <functional>
#include <vector>

#include "scene/label.h"
#include "scene/placing.h"

struct DoublerOffer {
    const char* words;
    bool strip = true;
    int stars = 5;
    bool bothWays = false;                  // every second star comes from the left
    std::function<bool()> videosLeft;       // today
    std::function<bool()> ready = {};       // asked before a button answers
    std::function<void()> watch;            // the television was pressed, and a video waits
    std::function<void()> payPressed = {};  // the bill's button was let go: it will act when it is back
    std::function<void()> pay;
};

class Doubler : public View {
  public:
    Doubler(Scene& scene, const Ref<Group>& parent, DoublerOffer offer);

    Prop<Group> group;  // its origin is the strip's middle
    Ref<Picture> strip;
    Label words;
    Ref<Group> tv;
    Ref<Group> billButton;

    double height() const;
    /** A video waits, and one is left today. */
    bool videoReady() const;
    /** One of its keys was let go, and will act when it is back. */
    bool acting() const { return static_cast<bool>(chosen_); }
    /** The bill's button stands in the middle when it is alone. */
    void offerVideo(bool offered);
    /** One, unless told otherwise. */
    void askBills(int bills) { price_->set(bills); }
    /** This once it costs nothing. */
    void offerFree(bool free);
    void enableBill(bool enabled);

    void driftStars();
    void stopStars();
    /** From one place, on all sides: something wonderful has happened. Seen from the strip's middle. */
    void burstStars(Point from);

  private:
    struct Star {
        Prop<Sprite> sprite;
        stage::Timer start;
    };
    struct Flight {
        Point from;
        bool burst = false;
    };

    void createStars(int count);
    void createTv();
    void createBillButton();
    bool choose(const Ref<Group>& key);
    bool chosen(const Ref<Group>& key);
    void beatFree();
    void flicker();
    void spin();
    void cross(std::size_t star, Flight flight);

    Scene& scene_;
    const Placing drawn_{scene_};
    DoublerOffer offer_;
    std::vector<Star> stars_;
    Ref<Group> chosen_;  // the key that was let go, until it acts
    Ref<Sprite> screen_;
    Ref<Sprite> wheel_;
    Ref<Sprite> key_;
    Ref<Sprite> bill_;
    Ref<Text> price_;
    Label free_;
    Tween freePulse_;
    stage::Timer flicker_{stage_.schedule};
    stage::Timer giveUp_{stage_.schedule};  // on a video that doesn't come
    stage::Timer poll_{stage_.schedule};
};
