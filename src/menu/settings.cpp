/*
 * Lays out a panel of keys above a shelf, leaving out keys that the build, the device or the
 * player's progress doesn't call for. The constructor makes the panel first, as the places of the
 * keys are shares of its height, then the rows and the foot. add() makes a key with its name, and
 * press() gives it its action and holds back the cross until that has run. Music and sound are
 * switched here; closing, the cloud and reminders are only signalled to whoever listens.
 */
#include "menu/settings.h"

#include <algorithm>
#include <string>

#include "device/device.h"
#include "game/game.h"
#include "game/publisher.h"
#include "game/reminder_notes.h"
#include "game/standing.h"
#include "menu/duck.h"
#include "menu/rate_dialog.h"
#include "menu/testers_menu.h"
#include "scene/catalogue.h"
#include "scene/label.h"
#include "scene/scene.h"
#include "scene/sounds.h"

namespace {

constexpr int ratedFromLevel = 10;  // of the first factory; with a trophy always

/** The panel as it is drawn; the screen stretches it a little. */
struct Drawing {
    const char* file;
    double width;
};
constexpr Drawing wide{"graphics/brontell_settings_panel_01.png", 614};
constexpr Drawing tall{"graphics/brontell_settings_panel_long_01.png", 594};
const Drawing& drawingFor(const Layout& layout) {
    return layout.iPad || layout.iPhone4 ? wide : tall;
}
constexpr const char* ground = "graphics/brontell_big_boss_table1_02.png";
constexpr const char* brand = "graphics/brontell_logo3_01.png";
constexpr double panelMargin = 12;  // to the title and to the shelf

// Places on the panel: rows as shares of its height, columns from its middle
constexpr double rows[] = {0.168, 0.415, 0.662};
// Used by the small page key alone, and only when the third row is taken by the advertisers'
// choice.
constexpr double lastRow = 0.885;
// They stand lower where less is below them
constexpr double twoRowsDown = 0.14;
constexpr double threeRowsDown = 0.045;
constexpr double column = 136;
constexpr double keyHeight = 168;  // with its name
constexpr double wordDown = 80;
constexpr double wordWidth = 262;
constexpr double secondLineDown = 12;  // where a name has two lines
constexpr double twoLines = 0.85;
constexpr double pageLeft = 52;  // the small key of the players' page, and its name beside it
constexpr double pageNameRight = 46;
constexpr const char* pageName = "Facebook";

// On the shelf at the bottom, seen from its upper edge
constexpr double shelfHeight = 36;
constexpr double shelfBottom = 12;
constexpr double footHeight = 128;
constexpr double logoUp = 52;
constexpr double duckLeft = 270;
constexpr double duckUp = 42;
constexpr double versionRight = 270;
constexpr double versionUp = 30;
constexpr double counterUp = 62;

constexpr int holdTime = 5000;

/** Phones are narrower than the panel's foot. */
double footSize(const Layout& layout) {
    return layout.iPad ? 1 : 0.84;
}

}  // namespace

Settings::Settings(Scene& scene)
    : View(scene.stage),
      screen(scene, {.bar = "settings", .title = "settings", .ground = ground}),
      scene_(scene) {
    scene.overlays.settings = screen.group;
    // The fill scales are shares of the ground's own size, so dividing by it keeps the tiles at
    // 256 units: at a scaler of 1 and a width of 1024 the share is 0.25.
    const double tile = 256 * scene.layout.scaler;
    screen.ground->fillScaleX = tile / screen.ground->width();
    screen.ground->fillScaleY = tile / screen.ground->height();
    listen(screen.crossPressed, [this] {
        if (!acting_) closeWanted();
    });
    createPanel();
    createSwitches();
    createWays();
    createFoot();
}

// Defined here because the header only declares Duck and TestersMenu, and their unique_ptrs need
// the whole types to delete them.
Settings::~Settings() = default;

// Has to name the same files that the constructor draws, or they would be read ahead for nothing.
std::vector<SheetRef> Settings::prepare(const Scene& scene) {
    return readAhead(scene.stage, {drawingFor(scene.layout).file, ground, brand});
}

void Settings::createPanel() {
    const Layout& l = scene_.layout;
    const Drawing& drawn = drawingFor(l);
    // What is left between the title and the foot, with a margin on both sides: of 1000 at a
    // scalerY of 1, 848 remain.
    const double height = screen.bottom() - screen.top() - (footHeight + 2 * panelMargin) * l.scalerY;
    // Narrow screens cap the width so that the side margins stay. At a scaler of 1 the wide panel
    // keeps its 614 on a screen of 640, but the tall one shrinks from 594 to 576 on a screen of
    // 600.
    const double width = std::min(drawn.width * l.scaler, l.screenW - 2 * panelMargin * l.scaler);
    panel_ = screen.group->picture(drawn.file, width, height);
    panel_->place(l.screenW / 2, screen.top() + panelMargin * l.scalerY + height / 2);
}

bool Settings::pageOffered() const {
    const Game& game = scene_.game;
    return !game.locale.starts_with("ZH") && !scene_.layout.iPhone4 && !game.gpPC;
}

// Depends on how many rows will be filled. Page and choice together need the small fourth row, so
// nothing moves; page, choice or cloud alone fill three rows; with none of them there are two,
// which move furthest. It has to agree with what createWays() puts there.
double Settings::rowsDown() const {
    if (pageOffered()) return choiceOffered() ? 0 : threeRowsDown;
    return choiceOffered() || scene_.game.cloudSaveAvailable ? threeRowsDown : twoRowsDown;
}

/** Row 1 to 3; column -1, 0 or 1. */
Point Settings::place(int row, double at) const {
    // The shares count from the panel's top while its y is its middle, hence the 0.5. Row 2 with a
    // shift of 0.045 on a panel 1000 high gives 0.415 + 0.045 - 0.5, or 40 above the middle.
    return {panel_->x + at * column * scene_.layout.scaler,
            panel_->y + (rows[row - 1] + rowsDown() - 0.5) * panel_->height()};
}

Ref<Sprite> Settings::add(const char* face, const Ref<Object>& name, int row, double at, Act act) {
    const Layout& l = scene_.layout;
    // Shrinks key and name together when the rows are too close for them, and never enlarges them.
    // At a scalerY of 1, a panel 600 high has rows 148.2 apart, which gives 148.2 / 168, about
    // 0.88.
    const double size = std::min(1.0, (rows[1] - rows[0]) * panel_->height() / (keyHeight * l.scalerY));
    const auto key = screen.group->sprite(scene_.sheets->menuIcons, face);
    const Point middle = place(row, at);
    key->place(middle.x, middle.y);
    drawn_.size(key, size);
    // Uses the key's scale, so the key has to be sized before this.
    name->place(middle.x, middle.y + wordDown * key->scaleY);
    // A name higher than two small font sizes is taken to have two lines; it moves down, away from
    // the key, and gets smaller.
    if (name->height() > 2 * l.fontSize24) {
        name->y += secondLineDown * l.scalerY;
        name->scale(twoLines);
    }
    press(key, std::move(act));
    return key;
}

/** Until it has acted, the cross waits: what it opens would lie over nothing. */
void Settings::press(const Ref<Sprite>& key, Act act) {
    button(key,
           {.time = 150,
            .ease = Ease::outQuad,
            .decided =
                [this] {
                    acting_ = true;
                    scene_.sounds->click();
                }},
           [this, act = std::move(act)] {
               // Cleared before the act, so that the cross doesn't go on waiting once the act has
               // opened something.
               acting_ = false;
               act();
           });
}

/** Names that are the same in all languages. */
Ref<Object> Settings::name(const char* written) {
    return letters(scene_, screen.group, LetterSize::middle, written);
}

// Takes the key of a text, unlike name(), and fits the result to the width of a column.
Ref<Object> Settings::word(const char* key) {
    const Label word(scene_, screen.group, LetterSize::middle, key);
    word.fit(wordWidth * scene_.layout.scaler);
    return word;
}

void Settings::createSwitches() {
    const Game& game = scene_.game;
    musicButton =
        add(game.musicVolume > 0 ? "musicon" : "musicoff", word("music"), 1, -1, [this] { switchMusic(); });
    sfxButton = add(game.sfxVolume > 0 ? "sfxon" : "sfxoff", word("sound"), 1, 1, [this] { switchSound(); });

    // One trophy is enough, whatever the level; without any, factory 1 must have reached level 10.
    const bool rated = trophiesWon(game) > 0 || game.factory[1].factoryLevel >= ratedFromLevel;
    if (rated)
        rateAppButton = add("heart", word("rateApp"), 2, game.gpPC ? 0 : -1, [this] { rateApp(scene_); });
    // From here on notificationButton exists, and showReminders() needs it, so that one is only
    // for builds without gpPC.
    if (game.gpPC) return;
    // Stands in the middle when there is no heart beside it. The press only signals; the picture
    // follows when showReminders() is called, which also corrects the face given here.
    notificationButton =
        add("exclamationoff", word("notifications"), 2, rated ? 1 : 0, [this] { reminderSwitched(); });
    showReminders();
}

void Settings::showReminders() {
    const bool on = scene_.game.notificationPermitState == Reminding::allowed;
    notificationButton->show(on ? "exclamationon" : "exclamationoff");
}

void Settings::switchMusic() {
    double& volume = scene_.game.musicVolume;
    // Only 0 and 1 are ever set: a volume of 0.4 goes to 0 and comes back as 1.
    volume = volume > 0 ? 0 : 1;
    musicButton->show(volume > 0 ? "musicon" : "musicoff");
    scene_.sounds->updateVolumes();
}

void Settings::switchSound() {
    double& volume = scene_.game.sfxVolume;
    volume = volume > 0 ? 0 : 1;
    sfxButton->show(volume > 0 ? "sfxon" : "sfxoff");
    scene_.sounds->click();
    scene_.sounds->updateVolumes();
}

/** Only where advertisers ask, and the player hasn't said no to all of them. */
bool Settings::choiceOffered() const {
    const Game& game = scene_.game;
    if (game.amazonBuild) return false;
    const auto tracking = scene_.device.permissions.state(device::Permission::tracking);
    // Only a clear no ends it here; any other state leaves the decision to choiceNeeded().
    if (game.isApple && tracking == device::Permitted::no) return false;
    return scene_.device.ads.choiceNeeded();
}

void Settings::createWays() {
    const Game& game = scene_.game;
    const bool choice = choiceOffered();
    // The cloud has the right column, so its neighbour goes left; without the cloud the neighbour
    // stands in the middle. Choice and page can share this place, because the page takes the small
    // key whenever there is a choice.
    const double left = game.cloudSaveAvailable ? -1 : 0;
    if (choice)
        adSettingsButton =
            add("adsettings", word("adSettings"), 3, left, [this] { scene_.device.ads.showChoice(); });
    if (game.cloudSaveAvailable)
        cloudButton = game.isApple ? add("cloudIos", name("iCloud"), 3, 1, [this] { cloudWanted(); })
                                   : add("cloudAndroid", word("cloud"), 3, 1, [this] { cloudWanted(); });

    if (!pageOffered()) return;
    if (choice)
        addSmallPage();
    else
        fbLikeButton = add("fblike", name(pageName), 3, left, [this] { openPage(); });
}

/** Below the others, with its name beside it. */
void Settings::addSmallPage() {
    const Layout& l = scene_.layout;
    fbLikeButton = screen.group->sprite(scene_.sheets->menuIcons, "fblikesmall");
    // Needs no rowsDown(), which is 0 whenever this key is made.
    fbLikeButton->place(panel_->x - pageLeft * l.scaler, panel_->y + (lastRow - 0.5) * panel_->height());
    drawn_.size(fbLikeButton);
    const auto written = name(pageName);
    // Anchored at its left end, so the name starts at the same distance from the key however long
    // it is.
    written->anchorX = 0;
    written->place(fbLikeButton->x + pageNameRight * l.scaler, fbLikeButton->y);
    press(fbLikeButton, [this] { openPage(); });
}

void Settings::openPage() {
    const std::string id(publisher::socialPageId);
    // Tries the app's own link first, which differs between the platforms. Without an id, or when
    // that link doesn't open, the web page is opened instead.
    const std::string inApp = (scene_.game.isApple ? "fb://profile/" : "fb://page/") + id;
    if (id.empty() || !scene_.device.links.open(inApp))
        scene_.device.links.open(std::string(publisher::socialPage));
}

void Settings::createFoot() {
    const Layout& l = scene_.layout;
    const double size = footSize(l);
    const double floor = screen.bottom() - shelfBottom * l.scalerY;
    const auto shelf =
        screen.group->picture("graphics/brontell_settings_shelf_01.png", l.screenW, shelfHeight * l.scalerY);
    shelf->place(l.screenW / 2, floor);
    // Measures from the middle of the screen and up from the shelf. Both distances shrink with the
    // foot: 270 to the right become 226.8 at a size of 0.84.
    const auto stand = [&](const Ref<Object>& thing, double right, double up) {
        thing->place(l.screenW / 2 + right * size * l.scaler, floor - up * size * l.scalerY);
    };
    logo = screen.group->picture(brand);
    drawn_.size(logo, size);
    stand(logo, 0, logoUp);

    const Game& game = scene_.game;
    const bool official = game.eventEnvironment == "prod";
    versionText = letters(scene_, screen.group, LetterSize::small,
                          official ? game.version : game.version + " " + game.eventEnvironment);
    stand(versionText, versionRight, versionUp);
    // The logo has to exist by now, since the duck is given it.
    duck = std::make_unique<Duck>(scene_, screen.group, logo);
    stand(duck->body, -duckLeft, duckUp);
    stand(duck->counter, versionRight, counterUp);
    duck->settle();
    if (!game.isApple && !game.amazonBuild && !game.gpPC) holdLogo();
    if (game.isBeta && game.cheats)
        testersMenu = std::make_unique<TestersMenu>(scene_, screen.group, versionText);
}

/** A finger that stays on it brings back what was bought before. */
void Settings::holdLogo() {
    onTouch(logo, [this](const Touch& touch) {
        // Movement neither stops nor restarts the clock, so a trembling finger still counts. Any
        // other phase cancels it, and a new touch starts the 5000 milliseconds afresh.
        if (touch.phase == Touch::Phase::moved) return true;
        hold_.cancel();
        if (touch.phase == Touch::Phase::began) hold_.after(holdTime, [this] { restorePurchases(); });
        return true;
    });
}

void Settings::restorePurchases() {
    device::Store& store = scene_.device.store;
    // Holding the logo does nothing until the product callback has come and the store can load.
    if (scene_.game.productCallbackReceived && store.canLoad()) store.restore();
}
