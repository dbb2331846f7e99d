// One of the nine at their tables: strikes the material, piles up products, waits, sleeps, freezes.
// The same nine serve every factory; each takes its look and its numbers from the slot of the factory
// on screen.
#pragma once

#include "scene/props.h"

struct Scene;
class WorkItem;

class Worker : public View {
  public:
    Worker(Scene& scene, int index);

    const int id;  // the slot, 1 to 9
    bool enabled = false;
    bool initReady = false;
    int workerType = 0;
    int robotType = 0;
    bool isEOTD = false;

    double level = 1;
    double boost = 1;
    double xpBonus = 1;
    int tableCapacity = 1;
    double swipeSpeed = 0;
    double remainder = 0;  // of the current product, made while the player was away

    int readyCount = 0;
    double stackValue = 0;
    bool finalizing = false;
    bool tableFull = false;

    bool isSleeping = false;
    bool isTired = false;
    bool frozen = false;
    bool animPaused = false;
    bool pickUpActive = false;

    Ref<Group> group;
    Ref<Group> head;
    Ref<Sprite> progressBall;
    Ref<Sprite> tool;
    Ref<Sprite> leftHand;
    Ref<Sprite> rightHand;
    Ref<Text> harvestText;
    Ref<Text> readyProductCounter;

    // Stats and looks
    void resetWorkerStats();
    void updateXpBonus();
    void changeWorker();
    void updateSprites();
    void enableEotd();
    void disableEotd();

    // The stroke
    void updateAnimSpeed();
    void work();
    void stopWork();
    void pauseWork();
    void resumeWork();
    void speedUp();
    void resetWorkAnimation();
    void animateMusicHead();

    // Products
    void finalizeWork();
    void addNewReadyProduct(const Ref<Sprite>& product = {}, int productId = 0, int slot = 0);
    double getStackValue();
    void removeReadyProducts(bool keepSaved = false, bool countForBonusJob = false);
    void updateAnimation();
    void updateToolSprite();

    // Sleep and stances
    void getSleep();
    void wakeUp();
    void enableSleepAnim();
    void animateFrozenWorker();
    void waitingStance();
    void eventCompletedStance();

    /** Shows or hides him with all that lies in the shared layers: hands, tool, Zs, counters. */
    void show(bool shown);

  private:
    Scene& scene_;
};
