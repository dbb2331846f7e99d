// The timers that must exist once per purpose, whoever sets them. Views keep all others themselves.
#pragma once

#include "stage/timer.h"

struct Timers : stage::TimerList {
    using TimerList::TimerList;

    stage::NamedTimer workTimer{*this};  // the work tick, every 100 ms
    stage::NamedTimer harvestActivateTimer{*this};
    stage::NamedTimer autoClickerTimer{*this};
    stage::NamedTimer autoClickResumeTimer{*this};
    stage::NamedTimer autoClickDelayedAnimTimer{*this};
    stage::NamedTimer endChangeAnimTimer{*this};
    stage::NamedTimer tutorialTimer{*this};
    stage::NamedTimer firstTutorialTimer{*this};
    stage::NamedTimer delayedAudioStart{*this};
};
