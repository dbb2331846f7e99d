/*
 * Reads the words of the chosen language and puts them on the stage as letters or as pictures.
 * Whether `scene.specialFont` exists decides this when a label is made, so `readTexts` has to run
 * before. From then on a label holds either a text or a group, and its methods go by which one it
 * has.
 */
#include "scene/label.h"

#include <algorithm>

#include "device/device.h"
#include "game/game.h"
#include "scene/scene.h"
#include "text/locale.h"
#include "text/special_font.h"

void readTexts(Scene& scene) {
    Game& game = scene.game;
    game.locale = chooseLocale(scene.device.profile);
    game.specialFontEnabled = isPictured(game.locale);
    scene.texts = Texts(scene.stage.screen().assets, game.locale);
    // The old font goes even when the new language needs none, or labels would still become
    // pictures.
    scene.specialFont.reset();
    if (game.specialFontEnabled)
        scene.specialFont = std::make_unique<SpecialFont>(scene.stage, game.locale, scene.layout.scaler,
                                                          scene.layout.scalerY);
}

Label::Label(Scene& scene, const stage::Ref<stage::Group>& parent, LetterSize size, std::string_view key)
    : scene_(&scene) {
    // The base and the member refer to the same object, so `->` works for both kinds.
    if (scene.specialFont)
        static_cast<Ref&>(*this) = picture_ = parent->group();
    else
        static_cast<Ref&>(*this) = letters_ = letters(scene, parent, size);
    if (!key.empty()) set(scene.texts[key]);
}

bool Label::set(const Phrase& words) {
    if (!scene_) return false;
    if (letters_) {
        letters_->set(words.letters);
        return true;
    }
    // Words without a picture leave the one shown before untouched.
    if (words.picture == 0) return false;
    scene_->specialFont->show(picture_, words.picture);
    return true;
}

// Letters 400 wide get 0.75 for a width of 300; `size` is the upper limit.
void Label::fit(double width, double size) const {
    (*this)->scale(letters_ ? std::min(size, width / letters_->width()) : size);
}

// Multiplies the present scale: a second call grows it again, and a later `fit` undoes it.
void Label::standOut(double growth) const {
    if (!picture_) return;
    picture_->scale(growth * picture_->scaleX);
    picture_->flat = true;
}

// Only a view of the name is kept, so its characters must outlive this object.
FontTextures::FontTextures(Scene& scene, std::string_view group) : scene_(scene), group_(group) {
    if (scene.specialFont) scene.specialFont->prepareFontTextures(group);
}

FontTextures::~FontTextures() {
    if (scene_.specialFont) scene_.specialFont->releaseFontTextures(group_);
}

stage::Ref<stage::Text> letters(const Scene& scene, const stage::Ref<stage::Group>& parent, LetterSize size,
                                std::string_view written) {
    switch (size) {
        case LetterSize::small:
            return parent->text(written, bmOutlineFont18, scene.layout.fontSize18);
        case LetterSize::middle:
            return parent->text(written, bmOutlineFont24, scene.layout.fontSize24);
        case LetterSize::large:
            return parent->text(written, bmOutlineFont36, scene.layout.fontSize36);
    }
    return {};
}
