// The boss's speech bubble and all that it can show: shapes, pictures, numbers, words, a worker's head. It is
// filled and moved by who lets him speak; a tap closes it.
#pragma once

#include "floor/face.h"
#include "scene/label.h"
#include "scene/placing.h"
#include "stage/signal.h"

struct Scene;

class SpeechBubble : public View {
  public:
    explicit SpeechBubble(Scene& scene);

    // What a bubble may look like and show. Other bosses' bubbles use them, too.
    Frames shapes;  // "default", "thought", "coin", "green", "love" ...
    Frames items;   // "goldduck", "coinstack", "factory7" ...

    Prop<Group> group;
    double recruitY = 0;  // while somebody is hired
    /** It tells to build a second factory; a tap leads there. */
    bool constructionHint = false;

    // From the back to the front. Only the shape is shown always.
    Prop<Sprite> texture;
    Prop<Sprite> image2;  // a small table
    Prop<Sprite> image;
    Prop<Sprite> image3;
    Prop<Sprite> trophyBlack;
    Prop<Clip> trophyContainer;  // a window that is lowered, and rises over the trophy in it
    Prop<Sprite> trophyImage;
    Prop<Text> speechText1;       // white numbers
    Movable<Label> speechText1B;  // words
    Prop<Sprite> coin;
    Prop<Text> billText;     // green
    Prop<Text> speechText2;  // gold
    Prop<Sprite> product;
    Face worker;
    Point headUpgrade;  // his places beside an arrow, and above a factory
    Point headRecruit;

    stage::Signal<> buildWanted;  // a tap on the hint to build, after the shop has opened

    /** Closes it; a hint leads to the shop. */
    bool onTap(const Touch& touch);
    /** It is white, stands at its place and holds nothing. */
    void clear();
    /** Makes it anew, and hidden: after the workers' sheets changed. */
    void setupSpeechBubbleSprites();
    /** After the products' sheets changed. */
    void createSpeechBubbleProduct();
    /** After workers' heads were added. */
    void createSpeechBubbleHeadTexture();

  private:
    void borrowIcons();
    void createPictures();
    void createTexts();
    void answerTap();
    template <class Held>
    void put(Movable<Held>& part, const Held& made, Point place);
    void picture(Prop<Sprite>& part, const Frames& frames, Point place, double scale = 1);

    Scene& scene_;
    const Placing drawn_{scene_};
};
