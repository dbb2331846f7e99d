// One of the nine at their tables: strikes the material, piles up products, waits, sleeps, freezes.
// The same nine serve every factory. Who somebody is, what lies on his table and whether he sleeps stands
// in his slot of the factory on the floor, and only there: he reads it, and shows it.
//
// His hands, his tool and what floats above him lie in layers that all tables share, so that they are
// in front of the material. Whoever shows or hides him does it by show().
#pragma once

#include <memory>
#include <vector>

#include "floor/face.h"
#include "floor/poses.h"
#include "scene/props.h"

struct Scene;
struct WorkerStats;
class SleepZs;

class Worker : public View {
  public:
    Worker(Scene& scene, int index);
    ~Worker() override;

    const int id;               // the slot, 1 to 9
    WorkerStats& slot() const;  // who changes him changes it there

    // What follows from his slot
    double level() const;
    double xpBonus() const;
    int tableCapacity() const;
    bool tableFull() const;
    double swipeSpeed() const;  // milliseconds in which a product slides to the pile

    // What he is doing right now
    bool initReady = false;              // may be given work
    bool finalizing = false;             // a product is finished, but not yet on the pile
    bool productSwipeAnimation = false;  // it slides there
    int sleepClicks = 0;                 // taps on the sleeper; the second one wakes him
    bool frozen = false;
    bool animPaused = false;
    bool pickUpActive = false;  // the left hand fetches material
    /** Has a tool in his hand, or would take it: taps on the floor reach him. */
    bool canStrike() const;
    /** By a finger that the floor has kept. */
    bool tapped(const Touch& touch);

    Ref<Group> group;
    Face face;
    Prop<Group>& head = face.group;
    Ref<Sprite> body;
    Ref<Sprite> workbench;
    Prop<Sprite> progressBall;
    Ref<Sprite> tool;
    Prop<Sprite> leftHand;   // lowered, it reaches below the table
    Prop<Sprite> rightHand;  // lowered, it rests on the table
    Prop<Text> harvestText;  // what his pile brought; it flies to the boss
    Ref<Text> readyProductCounter;

    // Looks
    /** He begins anew, as the slot says. What held him up before is over. */
    void resetWorkerStats();
    /** Dresses him as the slot says. */
    void changeWorker();
    /** After the workers' sheets changed; changeWorker() then dresses him. */
    void updateSprites();
    /** The employee of the day wears a rosette, and smiles. */
    void updateEotd();

    // The stroke
    /** Strikes until something stops him; does nothing when he can't work. */
    void work();
    void stopWork();
    void pauseWork();
    /** Strikes again, waits at his full table, or sleeps on. Who paused him clears animPaused first. */
    void resumeWork();
    /** A tap on the floor spurs him on. */
    void speedUp();
    /** To the beat of the music box: down, then up. */
    void nod(bool down);
    /** A smile, until his work asks for another face. */
    void cheer();
    /** When the music is over, his head comes back. */
    void animateMusicHead();

    // Products
    /** The material has become a product: he pushes it to the pile and fetches the next piece. */
    void finalizeWork();
    /** Puts a product on the pile, and into the slot's record. Unless told otherwise it is the factory's, on
        top. */
    void addNewReadyProduct(const Ref<Sprite>& product = {}, int productId = 0, int place = 0);
    /** Where the pile's products stand, from 1 at the bottom. */
    Point onPile(int place) const;
    /** What the pile is worth. A product that is on its way lands first, and counts. */
    double getStackValue();
    void removeReadyProducts(bool countForBonusJob = false);
    /** The ball above him tells how far his product has come, or that there is no room for another. */
    void showProgress();
    /** Nothing is seen of the pile any more, but it is still his. */
    void hideReadyProducts();
    /** Takes the tool that the factory's product needs. */
    void updateAnimation();
    /** After better tools were bought. */
    void updateToolSprite();

    // Sleep and stances
    /** People fall asleep when their table filled up while nobody looked. Shown by the next takePlace(). */
    void getSleep();
    void wakeUp();
    void enableSleepAnim();
    void animateFrozenWorker();
    void waitingStance();
    void eventCompletedStance();

    // Incidents
    /** Bubble wrap lies over his table: he waits below it. */
    void pack();
    /** A block of ice is all that's seen of his table. */
    void freeze();
    /** He can get at his work again. */
    void release();

    /** Shows or hides him with all that lies in the shared layers: hands, tool, Zs, counters. */
    void show(bool shown);
    /** Everything back where it belongs; then he works, waits or sleeps. */
    void takePlace();

  private:
    struct Product {
        Ref<Sprite> sprite;
        int type = 0;
        double value = 0;  // to somebody without experience
        Tween slide = {};
    };

    Point at(double x, double y) const;  // in the floor's layers, seen from his place
    Ref<Sprite> part(const Ref<Group>& parent, const Frames& frames, std::string_view name = {}) const;
    void createFigure();
    void createHands();
    void wearHands(std::string_view look);
    void updateWorkFace();

    double strokeTime() const;
    void strokeStep(double pause = 0);
    void holdTool(Point place);
    void stopHands();
    void endSpeedUpLater();

    void pushProduct();
    void letProductGo();
    void bounce(const Ref<Sprite>& product);
    void endSwipe();
    /** The pile has grown over this place. */
    void cover(int place);
    void shadePile();
    void countProduct();
    void landProduct();
    void dropProduct();

    void showTable(bool shown);
    void pinRosette(bool underIce);
    void moveHand(Prop<Sprite>& hand, Point by);
    void glance();
    bool onTap(const Touch& touch);
    bool heldByIncident() const;
    void stirSleeper();
    void wakeByTap();
    void squash();

    Scene& scene_;
    const Point place_;
    Ref<Sprite> medal_;
    Ref<Sprite> rosette_;
    Ref<Box> touchArea_;
    std::unique_ptr<SleepZs> zs_;

    const ToolPose* pose_ = nullptr;
    Point raised_;       // where the tool is before it strikes
    Point hit_;          // and where it meets the material
    Point grip_;         // the right hand, seen from the tool
    int animPhase_ = 1;  // the half that comes next
    double waver_;       // how far beside the mark he strikes
    double haste_;       // milliseconds that his way back takes longer
    Tween stroke_;
    bool speededUp_ = false;
    stage::Timer speedUpEnd_{stage_.schedule};

    Product newProduct_;  // on its way to the pile
    std::vector<Prop<Sprite>> readyProducts_;

    bool looksAtPile_ = false;
    stage::Timer nextGlance_{stage_.schedule};
    stage::Timer closeEyesAgain_{stage_.schedule};
    std::vector<Tween> squashed_;
};
