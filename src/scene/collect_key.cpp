/*
 * Puts together a wide key from a face, coins and two lines of text, and multiplies places and
 * picture sizes by one given size. The members are initialised in the order of their declaration,
 * so group must stay ahead of face and writing, and writing ahead of what is drawn on it.
 */
#include "scene/collect_key.h"

#include "scene/catalogue.h"
#include "scene/scene.h"

namespace {

// Its face is 314 wide or more and ends 32 below the middle: there its dark rim begins.
constexpr Point coinsPlace{-110, -2};
constexpr double coinsSize = 0.8;
constexpr double wordsX = 42;
constexpr double wordsWidth = 212;
constexpr double upperLine = -21;
constexpr double lowerLine = 14;

}  // namespace

CollectKey::CollectKey(Scene& scene, const Ref<Group>& parent, double size, const Frames& icons,
                       const char* picture)
    : group(parent->group()),
      face(group->sprite(scene.sheets->collectButtons, "blue")),
      writing(group->group()),
      coins(writing->sprite(icons, picture)),
      sum(letters(scene, writing, LetterSize::middle)),
      words(scene, writing, LetterSize::middle),
      size_(size) {
    face->scale(size);
    coins->scale(coinsSize * size);
    coins->place(coinsPlace.x * size, coinsPlace.y * size);
    words->place(wordsX * size, upperLine * size);
    sum->place(wordsX * size, lowerLine * size);
}

void CollectKey::name(const Phrase& phrase) {
    words.set(phrase);
    // Fitted after the text is set, since the width depends on it; at size 0.5 the line gets 106.
    words.fit(wordsWidth * size_);
}
