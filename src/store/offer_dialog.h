// The special offer: the big boss holds it out, glad and worried in turn, while its time runs down. It sells
// bills for less, better tools or the auto clicker.
#pragma once

#include "scene/label.h"
#include "scene/placing.h"
#include "scene/small_dialog.h"
#include "store/price_label.h"

class CashDesk;

class OfferDialog : public SmallDialog {
  public:
    /** Offers what runs now. */
    OfferDialog(Scene& scene, CashDesk& desk);
    ~OfferDialog() override;

    stage::Signal<> closeWanted;
    Ref<Group> buyButton;

  private:
    void createBoss();
    void createPanel();
    void createCountdown();
    void createBills();
    void createBundle();
    void write(std::string_view key, LetterSize size, Point at, double room, Colour tint,
               const std::string& number = {});
    void amount(double bills, Point at);
    void createButton();
    void showOldPrice(double newAmount, int oldSlot);
    void createHint();
    void showComic();
    void changeMood();
    void turn();

    Scene& scene_;
    const Placing drawn_{scene_};
    CashDesk& desk_;
    const int type_;
    const int slot_;
    Ref<Sprite> face_;
    Ref<Sprite> eyes_;
    Ref<Sprite> mouth_;
    bool glad_ = false;
    Ref<Picture> ball_;
    Ref<Group> comic_;
    bool comicReady_ = false;
    stage::Timer mood_{stage_.schedule};
};
