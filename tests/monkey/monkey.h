// Somebody who plays without any plan: taps what is in reach, or nothing at all, drags, rests, leaves, and
// comes back days later with a wrong clock and no network. The phone ends the game in the middle of anything.
//
// What he does follows from his seed alone.
#pragma once

#include <map>
#include <random>
#include <string>
#include <tuple>
#include <vector>

#include "ledger.h"
#include "phone.h"

class Monkey {
  public:
    Monkey(const std::string& phone, unsigned seed);

    /** One deed of any kind. */
    void play();
    /** He wants to play on. False when nothing that he can do leads back to the floor. */
    bool returnToFloor();
    /** A floor that takes his taps, with nothing over it. */
    bool onFloor();

    void tap(stage::Point place);
    void tap(const Ref<Object>& object) { tap(object->bounds().middle()); }
    void wait(std::int64_t milliseconds);
    int dice(int from, int to);

    Game& game() { return phone.game(); }
    Scene& scene() { return phone.scene(); }

    /** Writes down what he did and draws what he sees. Answers where. */
    std::string tell(unsigned seed);

  private:
    std::mt19937 random_;

  public:
    MonkeysPhone phone;

  private:
    using Phase = stage::Touch::Phase;

    template <class Choices>
    const auto& oneOf(const Choices& choices) {
        return choices[static_cast<std::size_t>(dice(1, static_cast<int>(std::size(choices))) - 1)];
    }
    void note(const std::string& deed);
    stage::Point anywhere();
    std::vector<Ref<Object>> inReach();
    void touch(Phase phase, int finger, stage::Point at);

    bool takeWayOut();
    /** How often a thing was tried, by how many others he could choose from, and its place. */
    using Tries = std::map<std::tuple<std::size_t, int, int>, int>;
    void tryThings(Tries& tries);

    void tapAnywhere();
    void tapThing();
    void tapNewest();
    void tapFast();
    void tapHastily();
    void drag();
    void twoFingers();
    void rest();
    void answerAlert();
    void pressBack();
    void takeCall();
    void sleep();
    void changeClock();
    void changeNetwork();
    void breakServices();
    void followLink();
    void wipeOff();
    void loseBattery();
    void loadGame();
    void inherit();
    void open();
    void begin();

    Ledger ledger_{phone};
    std::vector<std::string> diary_;
};
