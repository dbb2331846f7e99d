// A card in the shop's list: what is sold, what it does, and the button that sells it. It shows what the
// rules say of its upgrade, and touches nothing that hasn't changed.
#pragma once

#include <optional>
#include <string>

#include "game/shop_rows.h"
#include "scene/label.h"
#include "scene/meter.h"
#include "scene/price_button.h"
#include "scene/props.h"

struct Scene;
struct ShopSizes;
struct CardPlan;
class TimeCounter;

class UpgradeRow : public View {
  public:
    UpgradeRow(Scene& scene, const Ref<Group>& list, const ShopSizes& sizes, Upgrade upgrade);

    const Upgrade upgrade;
    const Ref<Group> group;
    PriceButton button;

    void show(const ShopRow& row);
    /** Cards take turns in two shades. */
    void shade(bool second);
    /** The button was lit for a purchase that came to nothing. */
    void darken();
    /** Fingers tap and countdowns run while somebody looks. */
    void play(bool playing);
    /** The step that was just bought pops up. */
    void popStep();
    /** Draws the eye to it. */
    void flash();

  private:
    void createTexts();
    void createTitleBar();
    void createSteps();
    void createCountdown();
    Ref<Text> number(Point place, Colour colour, double anchorX, LetterSize size = LetterSize::middle);
    void showPicture(const std::string& name, bool dark);
    void showSign(const std::string& name);
    void showTexts(const ShopRow& row);
    void showSteps(const ShopRow& row);
    void showKey(const ShopRow& row);
    /** Fits the words into their room, and answers where they end. */
    double write(Label& label, const std::string& key, double height) const;

    Scene& scene_;
    const CardPlan& plan_;
    std::optional<ShopRow> shown_;
    bool playing_ = false;

    Ref<Sprite> card_;
    Ref<Sprite> picture_;
    Ref<Sprite> sign_;
    Ref<Sprite> lock_;
    Ref<Box> white_;
    Label title_;
    Label words_;
    Ref<Text> titleNumber_;
    Ref<Text> wordsNumber_;
    TimeCounter* countdown_ = nullptr;

    // Of upgrades in ten steps
    Meter steps_;
    Ref<Text> value_;
    Ref<Text> nextValue_;
    Ref<Sprite> arrow_;
};
