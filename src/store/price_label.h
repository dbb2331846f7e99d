// A price on a button, as the store writes it: in the game's own letters where they suffice, else in the
// phone's, with an outline like theirs.
#pragma once

#include <string>

#include "scene/props.h"

struct Scene;

class PriceLabel {
  public:
    PriceLabel() = default;
    /** `size` is that of the phone's letters. */
    PriceLabel(const Scene& scene, const Ref<Group>& parent, const std::string& price, double size);

    Ref<Group> group;

    void tint(Colour colour) const { text_->tint = colour; }
    double width() const { return text_->width(); }

  private:
    Ref<Text> text_;
};

/** How much smaller prices must be for the widest one to fit its button. */
double priceScale(double widest, double button, bool ownLetters, bool amazon);
