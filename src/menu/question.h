// A question to the player, with its answers below each other. It drops in, and takes one answer each time.
//
//   Question question_{scene_, scene_.overlays.rateDialog,
//                      {.picture = "graphics/...", .title = "rateBrontell", .firstAnswer = 40},
//                      {{"green", "okExclamation", [this] { rate(); }},
//                       {"red", "nothanks", [this] { close(); }}}};
//   question_.show();
#pragma once

#include <functional>
#include <vector>

#include "scene/small_dialog.h"

class Question : public View {
  public:
    static constexpr Colour gold = rgb(255, 210, 87);

    /** Places are those of the panel. */
    struct Look {
        const char* picture;
        const char* title;
        double titleY;
        const char* words = "";  // below the title
        double wordsY = 0;
        double firstAnswer;
        Colour titleColour = stage::white;
        Colour ground = stage::black;  // what covers the game behind it
        double shade = 0.75;
        double fall = 350;  // milliseconds
    };
    struct Answer {
        const char* face;  // "green", "yellow", "red"
        const char* word;
        std::function<void()> act;  // may end the question
    };

    /** `overlay` is where others see that it is asked. */
    Question(Scene& scene, Ref<Object>& overlay, const Look& look, std::vector<Answer> choices);

    std::vector<Ref<Group>> answers;

    bool shown() const { return dialog_.shown(); }
    /** Each time it takes one answer. */
    void show();
    void hide() { dialog_.hide(); }

  private:
    void create(const Answer& answer, double y);

    Scene& scene_;
    SmallDialog dialog_;
    bool open_ = false;  // no answer was given yet
};
