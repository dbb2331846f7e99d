/*
 * Shows one page at a time about the saved copy and carries out loading and saving it. The page
 * isn't stored: page() works it out from the flags and the account, and refresh() makes sprites
 * and words fit it, so a change of that state has to be followed by refresh(). A key leads to
 * ask(), its question to confirm(), and that to save() or load(). The account answers through
 * callbacks; looks_ and saving_ tell whether an answer is still waited for, and seen_ holds the
 * text that a load will use.
 */
#include "cloud/cloud_dialog.h"

#include <algorithm>
#include <utility>

#include "cloud/account.h"
#include "device/device.h"
#include "game/game.h"
#include "game/numbers.h"
#include "game/record.h"
#include "scene/catalogue.h"
#include "scene/colours.h"
#include "scene/scene.h"
#include "scene/shade.h"
#include "scene/sounds.h"
#include "text/drawn_words.h"
#include "text/forms.h"

using Result = device::CloudAnswer::Result;

namespace {

constexpr const char* applePanel = "graphics/brontell_cloud_popup_ios_02.png";

constexpr double shade = 0.8;
constexpr Point titlePlace{0, -250};
constexpr Point crossPlace{-286, -288};

// Where the words stand: over the statistics, alone, below a sign
constexpr double top = -170;
constexpr double middle = -70;
constexpr double low = -20;
constexpr double dateDown = 33;
constexpr double warningDown = 66;  // below the question
constexpr double widest = 550;
constexpr Point trianglePlace{0, -150};
constexpr Point waitingPlace{0, -110};
constexpr double waitingSize = 1.3;
constexpr Point checkPlace{236, -146};
constexpr double checkSize = 0.55;

constexpr Point containerPlace{0, -27};
constexpr double lines[] = {-85, -31, 22};
constexpr double linesLeft = -126;
constexpr Colour lineColours[] = {stage::white, gold, billGreen};
constexpr double longTotal = 999;  // levels; more than that are written smaller
constexpr double longTotalSize = 0.8;
constexpr double levelsPerRound = 100;

constexpr Point loadPlace{-140, 142};
constexpr Point savePlace{140, 142};
constexpr double nameDown = 88;
constexpr double nameWidth = 266;
constexpr double nameHeight = 56;  // two lines would lie over their key
constexpr Point confirmPlace{0, 170};
constexpr double confirmWidth = 240;
constexpr Point pickPlace{276, -280};
constexpr double pickSize = 0.76;

constexpr double pressTime = 150;
constexpr int longestLook = 15000;  // whoever is asked: phone, network or account
constexpr int longestSave = 20000;
constexpr double fadeTime = 500;

// Somebody whom a cloud rains on looks over the edge.
constexpr int watcher = 193;
constexpr double watcherSize = 1.25;
constexpr Point watcherPlace{-4, -350};
constexpr double watcherHides = 110;
constexpr Pace rises{.time = 450, .ease = Ease::outExpo, .delay = 750};
constexpr Point handPlaces[] = {{-82, -306}, {74, -306}};
constexpr int blinkEvery = 3400;
constexpr int blinkTime = 140;

// A copy passes unless judgeRecord() calls it foreign. The same test turns the figures into
// question marks in showStatistics() and stops load(), so the two agree.
bool playable(const std::string& copy) {
    return judgeRecord(copy).kind != RecordKind::foreign;
}

}  // namespace

// The parts must exist before refresh(), which sets their visibility. The cross was made with the
// panel, before them, and so has to be brought to the front again. Nothing is asked of the account
// here: until look() is called, a copy still unknown shows the connecting page.
CloudDialog::CloudDialog(Scene& scene, Account& account)
    : View(scene.stage),
      panel(scene, {.picture = scene.game.isApple ? applePanel : drawnWords(scene.game.locale).cloudPanel,
                    .title = scene.game.isApple || scene.specialFont ? "" : "cloud",
                    .titlePlace = titlePlace,
                    .crossPlace = crossPlace,
                    .shade = shade}),
      scene_(scene),
      account_(account) {
    scene.overlays.cloudDialog = panel.group;
    createWatcher();
    createStatus();
    createStatistics();
    createKeys();
    panel.cross->toFront();
    listen(panel.crossPressed, [this] { back(); });
    refresh();
    panel.show();
}

void CloudDialog::createWatcher() {
    watcher_ = Face(scene_, panel.panel);
    watcher_.person(watcher);
    watcher_.look("eyesdown", "mouthsmile");
    panel.panel->insert(watcher_.group, 1);
    panel.write(watcher_.group, {watcherPlace.x, watcherPlace.y + watcherHides}, watcherSize);
    // The face was put at -350 + 110 = -240 and rises from there to -350. The tween takes the
    // final coordinate, hence the factor scalerY.
    tween(watcher_.group, {.y = watcherPlace.y * scene_.layout.scalerY}, rises);
    for (std::size_t i = 0; i < hands_.size(); ++i) {
        hands_[i] = panel.panel->sprite(scene_.sheets->hands, std::to_string(watcher));
        panel.put(hands_[i], handPlaces[i], watcherSize);
    }
    blink_.every(blinkEvery, [this] {
        watcher_.gaze("eyesclosed", Face::Lids::closed);
        // done_ is read when the lids open, so after a save the eyes turn up at the end of a
        // blink, not at once.
        after(blinkTime, [this] { watcher_.gaze(done_ ? "eyesup" : "eyesdown"); });
    });
}

void CloudDialog::createStatus() {
    description = Label(scene_, panel.panel, LetterSize::middle);
    warning_ = Label(scene_, panel.panel, LetterSize::middle);
    date = letters(scene_, panel.panel, LetterSize::middle);
    panel.write(date, {0, top + dateDown});
    triangle = panel.panel->sprite(scene_.sheets->upgradeIcons, "triangle");
    panel.put(triangle, trianglePlace);
    checkMark_ = panel.panel->sprite(scene_.sheets->menuIcons, "completed");
    panel.put(checkMark_, checkPlace, checkSize);
    waiting_ = panel.panel->sprite(scene_.sheets->bossToys, "anim");
    panel.put(waiting_, waitingPlace, waitingSize);
    waiting_->play();
}

void CloudDialog::createStatistics() {
    container_ = panel.panel->picture("graphics/brontell_cloud_save_container_01.png");
    panel.put(container_, containerPlace);
    // The index pairs each text with its height and colour: lines and lineColours need an entry
    // for every element of statistics.
    for (std::size_t i = 0; i < statistics.size(); ++i) {
        statistics[i] = letters(scene_, panel.panel, LetterSize::middle);
        statistics[i]->anchorX = 0;
        statistics[i]->tint = lineColours[i];
        panel.write(statistics[i], {linesLeft, lines[i]});
    }
}

void CloudDialog::createKeys() {
    const bool apple = scene_.game.isApple;
    loadButton = key(apple ? "cloudloadIos" : "cloudloadAndroid", loadPlace, 1, [this] { ask(Asks::load); });
    saveButton = key(apple ? "cloudsaveIos" : "cloudsaveAndroid", savePlace, 1, [this] { ask(Asks::save); });
    cloudOpenButton = key("cloudmore", pickPlace, pickSize, [this] { pick(); });
    loadName_ = nameOf(word("loadFromCloudIOS", "loadFromCloudAndroid"), loadButton);
    saveName_ = nameOf(word("saveToCloudIOS", "saveToCloudAndroid"), saveButton);

    confirmButton = panel.panel->sprite(scene_.sheets->collectButtons, "green");
    panel.put(confirmButton, confirmPlace);
    confirmButton->scaleX = scene_.layout.collectbuttonScaler;
    confirmName_ = Label(scene_, panel.panel, LetterSize::middle);
    // One button serves both questions, and confirm() looks at asks_ to tell them apart. The empty
    // function means that press() has no further condition to test.
    press(confirmButton, {}, [this] { confirm(); });
}

Ref<Sprite> CloudDialog::key(const char* face, Point at, double size, Act act) {
    const auto made = panel.panel->sprite(scene_.sheets->menuIcons, face);
    panel.put(made, at, size);
    // The grey look is also the lock: refresh() desaturates the load key when there is no copy to
    // load, and that alone makes it unusable.
    const auto usable = [made] { return made->desaturation == 0; };
    press(made, usable, [this, act = std::move(act)] {
        if (account_.connected())
            act();
        else
            signInWanted();
    });
    return made;
}

Label CloudDialog::nameOf(const char* word, const Ref<Sprite>& key) {
    const Label name(scene_, panel.panel, LetterSize::middle, word);
    name->place(key->x, key->y + nameDown * scene_.layout.scalerY);
    name.fit(nameWidth * scene_.layout.scaler);
    // Width is fitted first, then height sets a second limit. With scalerY 1, words 112 high get
    // at most 56 / 112 = 0.5, even if the width allowed 0.8.
    name->scale(std::min(name->scaleX, nameHeight * scene_.layout.scalerY / name->height()));
    return name;
}

/** One key at a time. */
void CloudDialog::press(const Ref<Object>& key, std::function<bool()> mayPress, Act act) {
    Press how{.time = pressTime, .ease = Ease::outQuad};
    how.ready = [this, mayPress = std::move(mayPress)] {
        // saving_ isn't among these flags; while it is set, page() gives the saving page, on which
        // refresh() hides the keys.
        const bool busy = acting_ || loading_ || picking_;
        return panel.ready() && !busy && (!mayPress || mayPress());
    };
    how.decided = [this] {
        // Set from the decision until the key has sprung back, so that a second key can't be
        // pressed before the first has acted.
        acting_ = true;
        scene_.sounds->click();
    };
    button(key, std::move(how), [this, act = std::move(act)] {
        acting_ = false;
        act();
    });
}

const char* CloudDialog::word(const char* apple, const char* others) const {
    return scene_.game.isApple ? apple : others;
}

void CloudDialog::refused() {
    // An answer doesn't cancel patience_, so this may be set after one has come. That does no
    // harm: page() heeds it only while nobody is signed in, the copy is unknown, or a look before
    // saving is still out.
    refused_ = true;
    refresh();
}

void CloudDialog::look() {
    refused_ = false;
    patience_.after(longestLook, [this] { refused(); });
    if (!account_.connected()) {
        signInWanted();
        return refresh();
    }
    // Set before read(), so that an answer given at once would find it set and clear it.
    looking_ = true;
    // Each look has a number, and its answer counts only while that is the latest. If look 1 is
    // out and save() raises looks_ to 2, answer 1 is dropped.
    account_.read(whileHere([this, look = ++looks_](const device::CloudAnswer& answer) {
        if (look == looks_) hear(answer);
    }));
    refresh();
}

void CloudDialog::hear(const device::CloudAnswer& answer) {
    looking_ = false;
    account_.take(answer);
    refresh();
}

void CloudDialog::back() {
    if (saving_ || loading_) return;
    // One step at a time: a question leads back to the page behind it, and only from there does
    // the dialog close.
    if (asks_ == Asks::nothing) return closing();
    ask(Asks::nothing);
}

void CloudDialog::ask(Asks what) {
    asks_ = what;
    // Any change of question takes the tick away; saved() therefore sets done_ after its call of
    // ask().
    done_ = false;
    what == Asks::save ? look() : refresh();  // another phone may have saved meanwhile
}

// --- what is shown ---

CloudDialog::Page CloudDialog::page() const {
    using Copy = Account::Copy;
    const Copy copy = account_.copy();
    const Page unanswered = refused_ ? Page::outOfReach : Page::connecting;
    // The order is one of precedence: a running save comes before a missing sign-in, and that
    // before the questions.
    if (saving_) return Page::saving;
    if (!account_.connected()) return unanswered;
    if (asks_ == Asks::load) return Page::load;
    if (asks_ == Asks::save) {
        // Unknown and unreadable copies count as something to lose, too.
        if (copy != Copy::none) return Page::overwrite;
        if (!looking_) return Page::save;
        // No copy is known, but the look isn't answered. The page waits, and once patience_ has
        // run out it warns of a loss, since a copy can't be ruled out.
        return refused_ ? Page::overwrite : Page::connecting;  // another phone may have saved one meanwhile
    }
    if (copy == Copy::unknown) return unanswered;
    return copy == Copy::there ? Page::copy : copy == Copy::none ? Page::noCopy : Page::unreadable;
}

void CloudDialog::refresh() {
    const Page page = this->page();
    const bool keys = page == Page::copy || page == Page::noCopy || page == Page::unreadable;
    const bool asking = page == Page::load || page == Page::save || page == Page::overwrite;
    for (const Ref<Object>& part :
         {Ref<Object>(loadButton), Ref<Object>(saveButton), Ref<Object>(loadName_), Ref<Object>(saveName_)})
        part->visible = keys;
    cloudOpenButton->visible = keys && !scene_.game.isApple;
    loadButton->desaturation = page == Page::copy ? 0 : 1;
    confirmButton->visible = confirmName_->visible = asking;
    waiting_->visible = page == Page::saving || page == Page::connecting;
    triangle->visible = page == Page::load || page == Page::overwrite;
    checkMark_->visible = done_ && page == Page::copy;
    showStatistics(page == Page::copy);
    showWords(page);
}

void CloudDialog::showWords(Page page) {
    warning_->visible = page == Page::overwrite && !scene_.specialFont;
    // Set before say() is called, because that fits this label to the button.
    confirmName_.set(scene_.texts[page == Page::load ? "load" : "save"]);
    switch (page) {
        case Page::saving:
            return say("saving", low);
        case Page::connecting:
            return say("connecting", low);
        case Page::outOfReach:
            return say("connectionFailed", low);
        case Page::unreadable:
            return say("connectionFailed", middle);
        case Page::noCopy:
            return say(word("saveOnceiOS", "saveOnceAndroid"), middle);
        case Page::copy:
            return say("savedGameBitmap", top);
        case Page::load:
            return say(word("loadWarningIOS", "loadWarningAndroid"), low);
        case Page::save:
            return say(word("saveConfirmIOS", "saveConfirmAndroid"), middle);
        case Page::overwrite:
            const char* warning = word("saveWarningIOS", "saveWarningAndroid");
            if (scene_.specialFont) return say(warning, low);  // its picture asks, too
            // The two texts stand 66 apart around low: the question at -20 - 33 = -53, the warning
            // at -20 + 33 = 13.
            say(word("saveConfirmIOS", "saveConfirmAndroid"), low - warningDown / 2);
            warning_.set(scene_.texts[warning]);
            panel.write(warning_, {0, low + warningDown / 2});
            return warning_.fit(widest * scene_.layout.scaler);
    }
}

void CloudDialog::say(const char* text, double y) {
    description.set(scene_.texts[text]);
    panel.write(description, {0, y});
    description.fit(widest * scene_.layout.scaler);
    const double width = scene_.layout.collectbuttonScaler;
    confirmName_->place(confirmButton->x, confirmButton->y);
    confirmName_.fit(confirmWidth * width);
}

void CloudDialog::showStatistics(bool shown) {
    container_->visible = date->visible = shown;
    for (const auto& line : statistics) line->visible = shown;
    if (!shown) return;
    // Taken on the copy page alone, as the other pages return above. An answer heard while the
    // load question is open thus leaves seen_ as the player saw it. The page must imply that
    // cloudSaveData holds a text, for it is dereferenced here.
    seen_ = *scene_.game.cloudSaveData;
    const CloudSaveParameters& copy = scene_.game.cloudSaveParameters;
    const bool known = playable(seen_);
    const std::string unknown = "?";
    const double trophies = copy.cloudSaveTrophies;
    const double levels = copy.currentLevelTotal.value_or(0);
    // The cap grows by 100 with each trophy: 3 trophies give 100 * (1 + 3) = 400, so 250 levels
    // are shown as 250 / 400.
    const std::string cap = stage::numberText(levelsPerRound * (1 + trophies));
    const std::string total = copy.currentLevelTotal ? stage::numberText(levels) + " / " + cap : unknown;
    date->set(writeDate(copy.cloudSaveDate, scene_.game.locale));
    statistics[0]->set(known ? stage::numberText(trophies) + "  [" + total + "]" : unknown);
    // 999 levels keep the full size and 1000 get 0.8. An absent total counts as 0 here and keeps
    // it as well.
    statistics[0]->scale(levels > longTotal ? longTotalSize : 1);
    const auto& money = copy.cloudSaveMoney;
    const auto& bills = copy.cloudSaveBills;
    statistics[1]->set(known && money ? formatShortNumber(*money) : unknown);
    statistics[2]->set(known && bills ? stage::numberText(*bills) : unknown);
}

// --- what it does ---

void CloudDialog::confirm() {
    if (asks_ == Asks::save) return save();
    if (asks_ == Asks::load) load();
}

void CloudDialog::save() {
    saving_ = true;
    // The look under way will be dropped by its number, so hear() won't clear this flag.
    looking_ = false;
    ++looks_;  // what was there before is of no interest any more
    saveTimeOut_.after(longestSave, [this] {
        // Cleared first, for two reasons: page() would otherwise stay on the saving page, and
        // saved() learns from it that a late answer was no longer waited for.
        saving_ = false;
        ask(Asks::nothing);
    });
    refresh();
    account_.write(whileHere([this](const device::CloudAnswer& answer) { saved(answer); }));
}

/** It may come after the dialog has given up waiting: then it is still good news. */
void CloudDialog::saved(const device::CloudAnswer& answer) {
    const bool waited = std::exchange(saving_, false);
    // Left running, the timer would later call ask() and throw the player out of whatever question
    // he had opened by then.
    saveTimeOut_.cancel();
    if (answer.result != Result::done) {
        // After a failure Apple phones return to the first page; others get the save question
        // again, and ask() looks at the account anew.
        if (waited) ask(scene_.game.isApple ? Asks::nothing : Asks::save);
        return;
    }
    account_.noteWritten();
    account_.take(answer);
    // look() takes a new number, which makes the answer still on its way void.
    if (looking_) look();  // what was asked meanwhile may have been answered before
    // A late success doesn't pull the player out of a question he has opened since; it merely
    // redraws the page.
    if (!waited && asks_ != Asks::nothing) return refresh();
    ask(Asks::nothing);
    done_ = true;
    refresh();
    scene_.sounds->play(scene_.sounds->blingSound);
}

void CloudDialog::load() {
    // Tests the text he saw or picked, not what the account holds now, because that text is the
    // one to be loaded.
    if (!playable(seen_)) {
        const Texts& texts = scene_.texts;
        scene_.device.alerts.show({.title = texts["savedGame"].letters,
                                   .text = texts["copyUnusable"].letters,
                                   .buttons = {texts["okNative"].letters}});
        return ask(Asks::nothing);
    }
    // Nothing here sets it back: from now on keys and back() do nothing, and whoever hears
    // loadWanted takes over.
    loading_ = true;
    scene_.sounds->play(scene_.sounds->blingSound);
    tween(shadeIn(panel.group), {.alpha = 1}, {.time = fadeTime}, [this] {
        // Handed over as if just read, so that the account takes the copy he agreed to even when
        // another was heard meanwhile.
        account_.take({Result::done, seen_});
        loadWanted();
    });
}

void CloudDialog::pick() {
    picking_ = true;
    account_.pick(whileHere([this](const device::CloudAnswer& answer) {
        picking_ = false;
        if (answer.result == Result::done && !answer.text.empty()) {
            account_.take(answer);
            // Set by hand, since the load page follows directly and showStatistics() takes the
            // text only on the copy page.
            seen_ = answer.text;
            return ask(Asks::load);
        }
        // A list that was closed falls through to a fresh look. Other results end on the first
        // page, among them Result::done with an empty text.
        if (answer.result != Result::closed) return ask(Asks::nothing);
        account_.forget();
        ask(Asks::nothing);
        look();
    }));
}
