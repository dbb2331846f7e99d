// Words on the stage. A view makes them the same way in every language and never asks whether they are
// letters or pictures of letters:
//
//   Label title(scene, panel, LetterSize::large, "settings");
//   title->place(0, -40);
//   title->tint = gold;                    // pictures keep their white
//   title.set(scene.texts["bigBoss"]);
//
// Numbers, prices and countdowns are letters everywhere: for them use the stage's own text.
#pragma once

#include <string_view>

#include "stage/object.h"
#include "text/texts.h"

struct Scene;

/** Chooses the phone's language and reads its words; before that there are no labels. */
void readTexts(Scene& scene);

enum class LetterSize { small, middle, large };

class Label : public stage::Ref<stage::Object> {
  public:
    Label() = default;
    Label(Scene& scene, const stage::Ref<stage::Group>& parent, LetterSize size, std::string_view key = {});

    /** False when these words can't be shown: letters where the language has only pictures. */
    bool set(const Phrase& words);
    /** Shrinks letters that would be wider; pictures are drawn to fit. */
    void fit(double width, double size = 1) const;
    /** Pictures that were drawn for a smaller place grow, and are coloured like letters. */
    void standOut(double growth) const;
    void justify(stage::Text::Justify side) { letters_->justify = side; }

  private:
    Scene* scene_ = nullptr;
    stage::Ref<stage::Text> letters_;
    stage::Ref<stage::Group> picture_;
};

/** Where words are pictures, some screens have sheets of their own: open while such a screen is there. */
class FontTextures {
  public:
    FontTextures(Scene& scene, std::string_view group);
    ~FontTextures();
    FontTextures(const FontTextures&) = delete;

  private:
    Scene& scene_;
    const std::string_view group_;
};

/** The outlined letters of this size, for numbers. */
stage::Ref<stage::Text> letters(const Scene& scene, const stage::Ref<stage::Group>& parent, LetterSize size,
                                std::string_view written = {});
