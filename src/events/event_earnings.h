// What the event's workers have piled up, ready to be collected: for a bill or a video twice as much.
// Earnings that were doubled stay so until they are collected, whatever comes between.
#pragma once

#include <memory>
#include <optional>

#include "events/event_panel.h"
#include "scene/collect_key.h"
#include "scene/lift.h"

class Doubler;

class EventEarnings : public EventPanel {
  public:
    explicit EventEarnings(Scene& scene);
    ~EventEarnings() override;

    stage::Signal<> closing;
    stage::Signal<> collecting;
    stage::Signal<> videoWanted;

    /** Reads the tables anew; it does so by itself twice a second. */
    void updateProfitsUI();
    /** The video that was asked for is over. */
    void videoEnded();

  private:
    void createRow();
    void createDoubler();
    void createCollectKey();
    void payBill();
    void showSum(double money, bool doubled);

    bool profitsAvailable_ = false;
    EventLevel level_;
    Ref<Sprite> product_;
    Ref<Text> amount_;
    Ref<Text> profit_;
    std::unique_ptr<Doubler> doubler_;
    double offerY_ = 0;  // where the strip's words are while it offers something

    CollectKey collect_;
    std::optional<Lift> boss_;  // is glad of bills that are bought
    std::optional<Lift> talk_;
    stage::Timer refresh_{stage_.schedule};
};
