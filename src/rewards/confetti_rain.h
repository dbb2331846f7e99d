// What falls from above when there is something to celebrate: confetti for a new level or a trophy, bills
// after a purchase, coins when the player let it rain them. The boss enjoys what is worth something.
//
// One thing falls at a time: a new one takes over, and what is in the air lands. Only coins let no confetti
// come between.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "scene/props.h"
#include "stage/signal.h"

struct Scene;

class ConfettiRain : public View {
  public:
    explicit ConfettiRain(Scene& scene);

    Ref<Group> group;
    bool coinRainOngoing = false;
    stage::Signal<> coinRainEnded;

    /** Over the floor, or over the whole screen. False while it rains coins. */
    bool show(bool fullScreen = false);
    /** A small one, at one place. */
    bool burst(Point at);
    void moneyRain(double bills);
    void coinRain(double coins = 5);
    void removeImmediately();

  private:
    /** Where a piece falls. All are drawn once: while it rains there is enough to do. */
    struct Place {
        double x = 0;
        double floorY = 0;   // in front of the boss
        double screenY = 0;  // anywhere
        double coinY = 0;    // on his desk
        double turn = 0;
        double size = 1;
        double startX = 0;  // beside x
        Point burst;        // seen from the burst's middle
        double burstStartX = 0;
    };
    struct Fall {
        std::string piece;
        Point from, to;
        double size;
        double turn;
        Pace pace;
        double fadeAt;
        double fadeTime = 100;
    };
    static constexpr int waves = 50;
    static constexpr int pieces = 40;
    using Wave = std::array<Place, pieces>;

    void drawPlaces();
    void begin();
    void rain(int period, int times, void (ConfettiRain::*wave)(const Wave&));
    void dropConfetti(const Wave& wave);
    void dropFullScreen(const Wave& wave);
    void dropScrap(int number, const Place& place, double toY, double time);
    void dropBurst(const Wave& wave);
    void dropBills(const Wave& wave);
    void dropCoins(const Wave& wave);
    void drop(const Fall& fall);
    Ref<Sprite> piece(const std::string& name);

    Scene& scene_;
    Ref<Group> light_;  // before every dialog: there fall bills that somebody has paid for
    Frames looks_;
    std::array<Wave, waves> places_;
    std::vector<Ref<Sprite>> resting_;  // hidden, for the next ones
    stage::Timer rain_{stage_.schedule};
    stage::Timer coinsEnd_{stage_.schedule};
    std::size_t wave_ = 0;
    Point burst_;
};
