// A button that sells: it shows a price in coins or bills, green or yellow while the player can pay it and
// grey while not, a tick once it is bought.
//
//   PriceButton button_{scene, card, {230, 0}};
//   button_.offer({100, Currency::bills});
//   button_.sells({.tapped = [this] { return mayBuy(); }, .bought = [this] { buy(); }});
//
// Whenever the player's money changes, it looks again whether he can pay.
//
// A tap asks at once whether the purchase goes ahead: time to light up, or to say what is short. It doesn't
// when the price has changed under the finger. Then the button springs back, and only then it is bought; ask
// and pay there again, for much may have happened meanwhile.
//
// Whoever taps twice buys once: for a moment it then sells nothing else.
#pragma once

#include <functional>
#include <optional>

#include "game/purse.h"
#include "scene/props.h"

struct Scene;

class PriceButton : public View {
  public:
    /** What its picture is. The wide one has its price beside the coin, the square one below. */
    enum class Shape { wide, square };
    /** Square on phones, wide on tablets. */
    PriceButton(Scene& scene, const Ref<Group>& parent, Point place);
    PriceButton(Scene& scene, const Ref<Group>& parent, Point place, Shape shape);

    Prop<Group> group;

    /** Grey when the player can't pay it. */
    void offer(Price price);
    /** Words in place of a price: "Start". */
    void offerFree(std::string_view words);
    /** It is bought. */
    void showDone();
    /** It leads on to where more is sold. */
    void showArrow();
    /** Lit while it is being paid. */
    void light();
    void hide();
    /** It stands elsewhere, or has only just come: for a moment nobody means it. */
    void rest();

    struct Sale {
        std::function<bool()> guard = {};   // false leaves the touch to what lies beneath
        std::function<bool()> tapped = {};  // goes ahead?
        std::function<void()> bought = {};
        bool inSteps = false;  // the next one may follow as fast as he taps
    };
    void sells(Sale sale);

  private:
    void face(const char* name);
    void showPrice(bool shown, bool affordable);

    Scene& scene_;
    const Shape shape_;
    Ref<Sprite> face_;
    Prop<Sprite> icon_;
    Prop<Text> words_;
    Currency currency_ = Currency::bills;
    std::optional<Price> asked_;  // while it shows a price
    std::optional<Price> read_;   // what it showed when it was pressed
    bool affordable_ = false;
    bool agreed_ = false;
    std::int64_t restsUntil_ = 0;
};
