/*
 * Shows the state of the bonus job in two places: a poster on the wall and a contract that slides
 * up from below. updateBonusJobStatus() sets both from the game, once at the beginning and again
 * when the countdown of the bonus job ends. The countdown itself belongs to the scene: it hangs on
 * the poster while this object lives, and its text is copied onto the contract. The start button
 * only sends started and leaves the game as it is.
 */
#include "office/job_poster.h"

#include <string>

#include "game/boosts.h"
#include "game/game.h"
#include "game/job_offer.h"
#include "game/orders.h"
#include "scene/catalogue.h"
#include "scene/colours.h"
#include "scene/label.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/time_counter.h"

namespace {

// The poster, left of the boss
constexpr double posterShare = -0.708;  // of the way to the edge
constexpr double posterUp = 183;
constexpr double posterSize = 0.96;
constexpr double counterUp = 64;
constexpr Point badgePlace{84, -98};

// The contract; its foot hides behind the tabs
constexpr double contractFoot = 179;
constexpr double titleUp = 189;
constexpr double titleWidth = 320;
constexpr Point factoryPlace{-146, -97};
constexpr double factorySize = 1.17;
constexpr Point productPlace{-92, -75};
constexpr double productSize = 1.5;
constexpr Point amountPlace{-112, -7};
constexpr Point billPlace{112, -79};
constexpr double billSize = 1.6;
constexpr double billTurn = -6;
constexpr Point payPlace{112, -7};
constexpr double timeUp = 24;
constexpr double startDown = 91;
constexpr double startWordUp = 7;
constexpr double startWidth = 150;
const Pace slides{.time = 400, .ease = Ease::outQuad};

constexpr Colour pale{0.9, 0.9, 0.9};

}  // namespace

JobPoster::JobPoster(Scene& scene, const Room& room, std::function<bool()> open)
    : View(scene.stage),
      scene_(scene),
      letters_(room.letters),
      away_(room.foot),
      contract_(room.before->group()) {
    createPoster(room);
    contract_->y = room.foot - contractFoot;
    // The rest is taken at the upper place, and only then is the contract moved out of sight.
    // show() returns to that rest, and hide() goes away_ below it.
    contract_.settle();
    contract_->y += away_;
    contract_->visible = false;
    // Contract and poster both have to exist before the counter is lent: the counter is hung on
    // the poster, and its refreshes write into time_, which is made here.
    createContract(std::move(open));
    lendCounter();
    listen(scene.countdownEnded, [this](Countdown kind) {
        if (kind != Countdown::bonusJob) return;
        updateBonusJobStatus();
        badge_->visible = true;
    });
    updateBonusJobStatus();  // the countdown may end as it is shown
}

/** The countdown is only lent to the poster. */
JobPoster::~JobPoster() {
    // It has to leave the poster before that goes, and gets back its layer and the scale of 1 that
    // lendCounter() had changed.
    TimeCounter& counter = scene_.counter(Countdown::bonusJob);
    counter.hide();
    scene_.layers.pages->insert(counter.group);
    counter.group->scale(1);
}

void JobPoster::createPoster(const Room& room) {
    poster = room.wall->group();
    // The place follows the width of the room: a half width of 320 puts the poster at about -227.
    poster->place(posterShare * room.halfWidth, -posterUp);
    poster->scale(posterSize * room.hung);
    // Decided once, when the poster is made.
    poster->visible = !powerUpRuns(scene_.game);
    face_ = poster->sprite(stage_.sheet("graphics/brontell_big_award_02.png"), "1");
    badge_ = poster->sprite(scene_.sheets->smallIcons, "notification2");
    badge_->place(badgePlace.x, badgePlace.y);
    // Only an offer that still waits for an answer gets the badge; a job that has been taken does
    // not.
    badge_->visible = scene_.game.bonusJobAvailableStatus == JobStatus::offered;
}

void JobPoster::lendCounter() {
    TimeCounter& counter = scene_.counter(Countdown::bonusJob);
    poster->insert(counter.group);
    counter.group->place(0, -counterUp);
    // Divided by the poster's scale, which would otherwise shrink the digits too: with 0.96 there
    // and letters at 1 the counter gets 1.04, and 0.96 times that is 1 again.
    counter.group->scale(letters_ / poster->scaleX);
    listen(counter.refreshed, [this, &counter] { time_->set(counter.timeText->letters()); });
}

void JobPoster::createContract(std::function<bool()> open) {
    paper_ = contract_->picture("graphics/brontell_big_boss_contract_07.png");
    paper_->stopTouches();
    const Label title(scene_, contract_, LetterSize::large, "bonusJob");
    title->y = -titleUp;
    title.fit(titleWidth, letters_);
    // Kept for updateBonusJobStatus(), which tints it.
    title_ = title;
    createOffer();
    time_ = letters(scene_, contract_, LetterSize::large);
    time_->y = -timeUp;
    time_->scale(letters_);

    start_ = contract_->group();
    start_->y = startDown;
    start_->sprite(scene_.sheets->bigButtons, "blueoff");
    const Label word(scene_, start_, LetterSize::middle, "start");
    word->y = -startWordUp;
    word.fit(startWidth, letters_);
    // The guard is false while the contract slides, so a job cannot be started from a moving
    // sheet.
    button(start_,
           {.time = 150,
            .ease = Ease::outQuad,
            .guard = [this] { return !contract_.slide.running(); },
            .ready = std::move(open),
            .sound = scene_.sounds->click},
           [this] { started(); });
}

void JobPoster::createOffer() {
    // A group of its own, so that the whole offer can be shown or hidden at once. Factory, product
    // and amount get their contents in updateBonusJobStatus().
    offer_ = contract_->group();
    factory_ = offer_->sprite(scene_.sheets->upgradeIcons);
    factory_->place(factoryPlace.x, factoryPlace.y);
    factory_->scale(factorySize);
    product_ = offer_->sprite(scene_.sheets->products);
    product_->place(productPlace.x, productPlace.y);
    product_->scale(productSize);
    const auto bill = offer_->sprite(scene_.sheets->smallIcons, "bill");
    bill->place(billPlace.x, billPlace.y);
    bill->scale(billSize);
    bill->rotation = billTurn;
    amount_ = letters(scene_, offer_, LetterSize::middle);
    // The pay is the same for each job, so it is written once; only the amount is kept for later
    // changes.
    const auto pay = letters(scene_, offer_, LetterSize::middle, std::to_string(bonusJobBills));
    pay->tint = billGreen;
    for (const auto& [text, place] : {std::pair{amount_, amountPlace}, std::pair{pay, payPlace}}) {
        text->place(place.x, place.y);
        text->scale(letters_);
    }
}

void JobPoster::updateBonusJobStatus() {
    const Game& game = scene_.game;
    // Three cases: without a job the sheet is grey, the title pale and the time shown; an offer
    // has a white title and the start button; a job already taken has a gold title and no button.
    const int status = game.bonusJobAvailableStatus;
    const bool job = status != JobStatus::none;
    paper_->show(job ? "graphics/brontell_big_boss_contract_07.png"
                     : "graphics/brontell_big_boss_contract_inactive_02.png");
    title_->tint = status == JobStatus::none ? pale : status == JobStatus::offered ? stage::white : gold;
    offer_->visible = job;
    start_->visible = status == JobStatus::offered;
    time_->visible = !job;
    face_->show(job ? "2" : "1");
    // Without a job the fields of the job are not read. The offer keeps its old pictures, but is
    // hidden.
    if (!job) return countDown();
    factory_->show(std::to_string(game.currentFactorySet[game.bonusJobFactory]));
    // Products are numbered on from one factory to the next. If a factory had 10 of them, the
    // fourth product of factory 3 would be (3 - 1) * 10 + 4 = 24.
    product_->show(std::to_string((game.bonusJobFactory - 1) * productsPerFactory + game.bonusJobId));
    amount_->set(game.bonusJobProductsLeft);
    // The counter stands on the poster only while there is a wait for the next job.
    scene_.counter(Countdown::bonusJob).hide();
}

void JobPoster::countDown() {
    scene_.counter(Countdown::bonusJob).show();
}

void JobPoster::show() {
    contract_->visible = true;
    // Without this, a hide() not yet finished would make the contract invisible at its end.
    contract_.slide.cancel();
    contract_.slide = tween(contract_, contract_.rest.place(), slides);
}

void JobPoster::hide() {
    // Starts from wherever the contract is now, so a show() may be turned round halfway.
    contract_.slide.cancel();
    contract_.slide =
        tween(contract_, {.y = contract_.rest.y + away_}, slides, [this] { contract_->visible = false; });
}
