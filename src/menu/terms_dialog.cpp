#include "menu/terms_dialog.h"

#include <algorithm>
#include <string>

#include "device/device.h"
#include "game/game.h"
#include "game/publisher.h"
#include "game/saver.h"
#include "menu/menu.h"
#include "scene/catalogue.h"
#include "scene/label.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "text/locale.h"

namespace {

constexpr double fall = 250;

// On the panel
constexpr Point headlinePlace{0, -218};
constexpr Point freePlace{0, -104};
constexpr Point acceptPlace{0, 0};
constexpr Point linkPlace{0, 114};
constexpr Point okPlace{0, 208};
constexpr Point workerPlace{-214, -372};
constexpr double okSize = 1.3;
constexpr double wordsSize = 0.85;
constexpr double germanSize = 0.75;  // they need more words for it
constexpr Colour gold = rgb(255, 210, 87);
constexpr Colour sky = rgb(140, 200, 242);
constexpr Colour dark = rgb(61, 42, 28);
constexpr Point linkReach{440, 58};  // for thick fingers
constexpr double unseen = 0.001;
constexpr double lineHeight = 3;
constexpr double lineBelow = 20;  // the middle of the link

// The floor behind it: four tiles from top to bottom, turning and drifting.
constexpr double tileShare = 0.25;
constexpr double turn = 10;  // degrees
constexpr double drift = 0.5;
constexpr double farthest = 10;
constexpr double turnTime = 1500;

/** Where the words are pictures they stand on the panel already, and the link is a picture, too. */
struct Look {
    std::string_view locale;
    const char* panel;
    const char* headline;
    const char* link = nullptr;
    double linkWidth = 0;
};
constexpr const char* plainPanel = "graphics2/brontell_generic_popup_bg_01.png";
constexpr Look looks[] = {
    {"EN", plainPanel, "graphics2/brontell_terms_headline_en_01.png"},
    {"DE", plainPanel, "graphics2/brontell_terms_headline_DE_01.png"},
    {"PT", plainPanel, "graphics2/brontell_terms_headline_PT_01.png"},
    {"ES", plainPanel, "graphics2/brontell_terms_headline_ES_01.png"},
    {"IT", plainPanel, "graphics2/brontell_terms_headline_IT_01.png"},
    {"FR", plainPanel, "graphics2/brontell_terms_headline_FR_01.png"},
    {"JA", "texts-ja/brontell_terms_of_service_popup_japan_02.png", nullptr,
     "texts-ja/brontell_terms_link_japan_01.png", 122},
    {"RU", "texts-ru/brontell_terms_of_service_popup_russia_01.png", nullptr,
     "texts-ru/brontell_terms_link_russia_01.png", 384},
    {"KR", "texts-kr/brontell_terms_of_service_popup_korea_02.png", nullptr,
     "texts-kr/brontell_terms_link_korea_01.png", 112},
    {"ZH-HANS", "texts-zh-hans/brontell_terms_of_service_popup_china_simplified_01.png", nullptr,
     "texts-zh-hans/brontell_terms_link_china_simplified_01.png", 122},
    {"ZH-HANT", "texts-zh-hant/brontell_terms_of_service_popup_china_traditional_01.png", nullptr,
     "texts-zh-hant/brontell_terms_link_china_traditional_01.png", 122},
};
static_assert(std::size(looks) == numberOfLocales);

}  // namespace

TermsDialog::TermsDialog(Scene& scene, std::function<void()> accepted)
    : View(scene.stage), scene_(scene), dialog_(scene, fall), accepted_(std::move(accepted)) {
    scene_.game.showingFtue = true;
    dialog_.put(dialog_.panel->picture("graphics/brontell_eula_tuvrak_01.png"), workerPlace);
    dialog_.put(dialog_.panel->picture(rowOf(looks, scene.game.locale).panel), {});
    createWords();
    createLink();
    createButton();

    auto& floor = dialog_.back;
    floor->tint = stage::white;
    floor->fill("graphics/brontell_big_gift_floor_02.png");
    floor->fillScaleX = tileShare * floor->height() / floor->width();
    floor->fillScaleY = tileShare;
    turnFloor();
    dialog_.show();
}

void TermsDialog::createWords() {
    const Look& look = rowOf(looks, scene_.game.locale);
    if (!look.headline) return;
    const double size = look.locale == "DE" ? germanSize : wordsSize;
    dialog_.put(dialog_.panel->picture(look.headline), headlinePlace);
    dialog_.write(Label(scene_, dialog_.panel, LetterSize::middle, "eulaText2Part1"), freePlace, wordsSize);
    const Label accept(scene_, dialog_.panel, LetterSize::middle, "eulaText2Part2");
    dialog_.write(accept, acceptPlace, size);
    accept->tint = gold;
}

void TermsDialog::createLink() {
    const Look& look = rowOf(looks, scene_.game.locale);
    link = dialog_.panel->group();
    dialog_.write(link, linkPlace);
    double width = look.linkWidth;
    if (look.link) {
        dialog_.put(link->picture(look.link), {});
    } else {
        const Label words(scene_, link, LetterSize::small, "eulaTerms");
        words->tint = sky;
        width = words->width() / scene_.layout.scaler;
    }
    dialog_.put(link->box(width, lineHeight, dark), {0, lineBelow});
    const auto reach = link->box(linkReach.x, linkReach.y);
    dialog_.put(reach, {});
    reach->alpha = unseen;

    Press press{.time = 150, .ease = Ease::outQuad};
    press.ready = [this] { return dialog_.ready() && !opensTerms_; };
    press.sound = [this] { opensTerms_ = true; };
    button(link, std::move(press), [this] { openTerms(); });
}

void TermsDialog::createButton() {
    ok = dialog_.panel->group();
    dialog_.write(ok, okPlace);
    dialog_.put(ok->sprite(scene_.sheets->bigButtons, "greenoff"), {});
    dialog_.write(Label(scene_, ok, LetterSize::middle, "ok"), {0, -6}, okSize);

    Press press{.time = 150, .ease = Ease::outQuad};
    press.ready = [this] { return dialog_.ready() && !opensTerms_; };
    press.sound = [this] {
        // Before the first game they aren't there yet.
        scene_.sounds->play(scene_.sounds->switchSound);
    };
    button(ok, std::move(press), [this] { accept(); });
}

void TermsDialog::turnFloor() {
    auto& floor = dialog_.back;
    if (floor->fillY > farthest) floor->fillY -= farthest;
    tween(floor, {.fillY = drift, .fillRotation = turn}, {.time = turnTime, .by = true},
          [this] { turnFloor(); });
}

void TermsDialog::openTerms() {
    const std::string page = std::string(publisher::website) + "/eula/";
    if (!scene_.device.links.open(page)) scene_.device.links.popup(page);
    opensTerms_ = false;
}

void TermsDialog::accept() {
    scene_.game.eulaShown = true;
    scene_.game.showingFtue = false;
    scene_.saver->saveGame();
    const auto accepted = std::move(accepted_);
    scene_.menu->termsDialog.reset();
    // From here on there is no dialog.
    if (accepted) accepted();
}
