// The big boss's bonus jobs. A poster on his wall counts down to the next one; the contract that comes with
// it says what is to be made and what it pays, and begins the job.
#pragma once

#include <functional>

#include "office/room.h"
#include "stage/signal.h"

class JobPoster : public View {
  public:
    /** `open`: the office takes touches. */
    JobPoster(Scene& scene, const Room& room, std::function<bool()> open);
    ~JobPoster() override;

    Ref<Group> poster;

    stage::Signal<> started;  // the player wants the job

    void updateBonusJobStatus();
    void show();
    void hide();

  private:
    void createPoster(const Room& room);
    void createContract(std::function<bool()> open);
    void createOffer();
    void lendCounter();
    void countDown();

    Scene& scene_;
    const double letters_;
    const double away_;
    Ref<Sprite> face_;
    Ref<Object> badge_;

    Prop<Group> contract_;
    Ref<Picture> paper_;
    Ref<Object> title_;
    Ref<Group> offer_;  // what for how much
    Ref<Sprite> factory_;
    Ref<Sprite> product_;
    Ref<Text> amount_;
    Ref<Text> time_;  // until the next job
    Ref<Group> start_;
};
