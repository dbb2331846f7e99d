// What comes up by itself: he answers, collects, unpacks, and goes on.
#include "collection/album.h"
#include "collection/collection.h"
#include "collection/present.h"
#include "events/event_guide.h"
#include "events/events.h"
#include "floor/boss.h"
#include "floor/floor.h"
#include "game/standing.h"
#include "menu/rate_dialog.h"
#include "menu/reminder_question.h"
#include "person.h"
#include "rewards/earnings.h"
#include "rewards/gift_dialog.h"
#include "scene/tabs.h"
#include "store/offers.h"
#include "store/store.h"

void Person::answerAll() {
    constexpr int most = 20;
    for (int i = 0; i < most; ++i)
        if (!answer()) return;
    complain("something can't be closed");
}

/** False when nothing asks for him. */
bool Person::answer() {
    auto& alerts = player_.handset->phone.alerts;
    if (alerts.open()) {
        alerts.answer(1);
        wait(500);
        return true;
    }
    const Menu& menu = *scene().menu;
    const Rewards& rewards = *scene().rewards;
    const Overlays& over = scene().overlays;
    if (menu.rateDialog) return tap(menu.rateDialog->question.answers[RateDialog::later], 800);
    if (menu.reminderQuestion)
        return tap(menu.reminderQuestion->question.answers[ReminderQuestion::yes], 3000);
    if (scene().store->offers->shown()) return wait(1000), tap(drawing(screen(), "closebutton"), 800);
    const std::pair<bool, void (Person::*)()> calls[] = {
        {scene().events->guide->shown(), &Person::visitEvent},
        {rewards.earnings != nullptr, &Person::collectEarnings},
        {rewards.giftDialog != nullptr, &Person::openPresent},
        {scene().collection->album != nullptr, &Person::unpackCollection},
        {over.eventDialog->visible || over.eventEarnings->visible, &Person::closeEventDialog},
        {rewards.bankFlies() && game().selectedTab == floorTab, &Person::breakPiggyBank}};
    for (const auto& [calling, act] : calls)
        if (calling) return (this->*act)(), true;
    if (over.cameraTutorial->visible) return tap(scene().floor->boss->camera, 1500);
    if (over.shareDialog->visible) return tap(drawing(screen(), "backoff"), 800);
    return false;
}

/** Doubled for a video, while there are any. */
void Person::collectEarnings() {
    const auto open = [this] { return scene().rewards->earnings.get(); };
    wait(2500 + 400 * factoriesOpen(game()));  // the list greets him
    for (int tries = 0; open() && tries < 10; ++tries) {
        const bool doubled = game().dailyDoubleAdsLeftToday > 0 && open()->doubler->videoReady() &&
                             tap(open()->doubler->tv, 8000);
        if (!doubled) tap(open()->collectButton, 3000);
        for (int i = 0; i < 20 && open() && open()->busy(); ++i) wait(500);
        if (tries > 2 && open()) tap(open()->closeButton, 500);  // there was nothing to collect
    }
}

void Person::openPresent() {
    const auto open = [this] { return scene().rewards->giftDialog.get(); };
    wait(2700);  // it pops, and opens
    for (int tries = 0; open() && tries < 20; ++tries) {
        if (tap(open()->startButton, 1500)) continue;
        if (open()->doubler->videoReady() && tap(open()->doubler->tv, 6000)) continue;
        if (tries < 5 || !tap(drawing(screen(), "closebutton"), 500)) wait(1000);
    }
}

void Person::breakPiggyBank() {
    const auto bank = [this] { return scene().rewards->dailyBank.get(); };
    for (int tries = 0; bank() && tries < 20; ++tries)
        if (!tap(bank()->collectButton, 2500) && !tap(bank()->pig, 1500)) wait(500);
}

void Person::unpackCollection() {
    const auto album = [this] { return scene().collection->album.get(); };
    wait(3000);
    for (int tries = 0; album() && album()->present && tries < 60; ++tries) {
        for (std::size_t i = 0; album()->present && i < album()->present->things.size(); ++i)
            if (!album()->present->things[i].touched) tap(album()->present->things[i].group);
        wait(300);
    }
    if (album()) tap(album()->screen.cross, 800);
}

/** The event's result may lie over what was made there: both are to be collected. */
void Person::closeEventDialog() {
    wait(800);  // it drops in
    const Overlays& over = scene().overlays;
    const Thing panel = over.eventDialog->visible ? over.eventDialog : over.eventEarnings;
    for (const char* word : {"start", "collect", "collectX2", "close"})
        if (tap(writing(panel, scene().texts[word].letters), 1500)) return;
    tap(drawing(panel, "closebutton"), 800);
}
