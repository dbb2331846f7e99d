// What makes a player smile for nothing: all that flies by, the presents, the bonus of the day, what the
// night brought in, and the confetti.
#pragma once

#include <functional>
#include <memory>

#include "floor/power_ups.h"
#include "game/flyers.h"
#include "scene/props.h"
#include "stage/signal.h"

struct Scene;
class ConfettiRain;
class DailyBank;
class Earnings;
class FlyingReward;
class GiftDialog;

class Rewards : public View {
  public:
    explicit Rewards(Scene& scene);
    ~Rewards() override;
    /** Once the floor stands. */
    void open();

    std::unique_ptr<ConfettiRain> confettiRain;
    std::unique_ptr<FlyingReward> flyingReward;
    std::unique_ptr<GiftDialog> giftDialog;  // while a present is open
    std::unique_ptr<DailyBank> dailyBank;    // while it flies, until its coins have landed
    std::unique_ptr<Earnings> earnings;      // while the factories are shown

    /** The menu had opened the list of factories, and is to be seen again. */
    stage::Signal<> menuWanted;

    void prepareEarnings();
    /** Long enough for something to have piled up. */
    bool longAway(Seconds away) const;
    /** After a long absence the list of all factories opens by itself. */
    void welcomeBack(Seconds away);
    enum class Visit { afterAbsence, button, menu };
    void showEarnings(Visit visit);
    /** False while coins are being collected. */
    bool closeEarnings();
    /** Out of the list, into one of its factories. */
    void visitFactory(int factory);
    void watchForDouble();
    /** The list has paid so much, once. If a video was watched for it after all, that counts. */
    void paidOnce(int factory, double coins);

    /** A video instead of a bill, for more of what the present holds. */
    void watchForMore(std::function<void()> cancelled);
    /** The event is over: what was paid for and not yet used comes back. */
    void closeGiftDialog();
    /** The player has taken what was in it; something may begin. */
    void finishGift(PowerUp type, const PowerUpTerms& terms);

    /** Sends the piggy bank out, if one waits. */
    void checkDailyBank();
    bool bankFlies() const;
    void bankLanded();

    /** The phone puts the game away. */
    void putAway();

  private:
    void celebrate(int factory);
    void lookForMishaps();
    void doubleEarnings();
    void payAgain();
    void cancelDouble();
    void openGift(Flyer box);
    void giveMore();

    Scene& scene_;
    bool freeDoubleOffered_ = false;
    bool videoAsked_ = false;                                      // and not paid yet
    List<double> paidOnce_ = List<double>::of(factoriesPerRound);  // since it was asked for
    int celebratedIn_ = 0;  // the factory on screen; what falls there doesn't follow the player
    stage::Timer noAnswer_{stage_.schedule};
};
