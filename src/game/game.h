// Everything that the game remembers: the coins, the five factories and who works in them, what is
// owned, what is under way. Plain data with its defaults; rules work on it, views show it.
//
// What follows from something else isn't kept here: a function tells it (standing.h, owned.h, work.h).
// What must survive the night is named once more in record.cpp, with its key and its range.
// Anything that may be unset is optional: never set is not the same as 0 or "".
#pragma once

#include <cstdint>
#include <optional>
#include <set>
#include <string>

#include "device/profile.h"
#include "game/list.h"
#include "stage/geometry.h"

/** A time of day in seconds since 1970 by the phone's clock, or a length in seconds. Where a field says
    network time, the time of the event server is meant. */
using Seconds = double;
/** A day of the month as the calendar writes it, "01" to "31". Empty: never. */
using Day = std::string;

constexpr int tablesPerFactory = 9;  // row by row from the top left
constexpr int middleTable = 5;       // where the first one begins
constexpr int factoriesPerRound = 5;
constexpr int eventFactoryNumber = 6;
constexpr int gymNumber = 7;  // what currentFactory says while the gym is shown; it has no record
constexpr int eventFactorySet = 14;
constexpr int numberOfWorkerTypes = 220;
constexpr int productsPerFactory = 20;
constexpr int numberOfProducts = 440;  // in the collection
constexpr int bubblesPerTable = 11;    // of bubble wrap
constexpr int tapsPerIceBlock = 30;
constexpr int envelopesPerRound = 5;  // with which somebody resigns

/** The address that opens the game for an event. */
constexpr const char* eventLink = "brontell://event";

/** A table in a factory, and who works there. */
struct WorkerStats {
    int workerType = 0;  // 1 to 220; 0: nobody
    int level = 1;
    int readyCount = 0;              // finished products that wait on the table
    double boost = 1;                // only saved: a power-up hurries everybody alike
    double currentItemProgress = 0;  // of the product in hand
    double stackValue = 0;           // coins that the finished products bring
    bool isSleeping = false;
    int robotType = 0;  // 0: a person; else the factory set in which the robot was bought
    bool medal = false;
    int cloneId = 0;  // 0: no clone; else the type it was cloned from
    bool isEOTD = false;
    std::optional<Seconds> eotdEnded;  // until what he made by then has been booked
    int robotUpgradeLevel = 0;
    List<int> readyStack = List<int>::of(20);  // products, lowest first; 0: an empty place

    bool operator==(const WorkerStats&) const = default;
};

struct Factory {
    bool opened = false;
    int factoryLevel = 1;          // 1 to 2000
    bool upgradeRequired = false;  // at the end of 20 levels it waits for its upgrade
    Seconds suspendTime = 0;       // when its work was last stored; network time in the event factory
    int tableLevel = 1;
    List<WorkerStats> workerStats = List<WorkerStats>::of(tablesPerFactory);
    int currentProductId = 1;     // 1 to 20
    int factoryUpgradeLevel = 1;  // 1 to 10
    int bossLevel = 1;            // 1 to 10
    double giftSecondsLeft = 0;   // of a flying gift that the player left behind
    double totalMoneyEarned = 0;  // in this round
    int lastGiftBoxType = 0;

    int startedPowerUp = 0;  // 1 to 7; 0: none runs
    int powerUpLevel = 1;    // the factory's when it began: what it is worth doesn't change any more
    Seconds powerUpStartTime = 0;
    double powerUpDoubler = 1;    // 3 when it was tripled
    double powerUpAdditions = 1;  // 2 with extra time
    bool powerUpFree = false;     // a gift: the boss needs no rest after it

    // By level. The event factory gets the first three anew with every event.
    List<double> productValues;
    List<double> productClicks;
    List<double> hireCosts;  // event factory only
    List<double> levelMoneyRequirement;

    bool operator==(const Factory&) const = default;
};

struct Incident {
    enum Kind { bubbleWrap = 1, iceBlock, resignation };
    static constexpr int resignedRobot = 1000;

    int activeFactory = 0;  // 0: none
    int billsCollected = 0;
    /** By table: bubbles left, taps left to break the ice, or who resigned (resignedRobot + its type). */
    List<int> incidentStatus;
    int envelopesLeftThisRound = 0;  // resignations only

    bool operator==(const Incident&) const = default;
};

struct Motivator {
    Seconds motivatorBuildEndTime = 0;
    Seconds motivatorBuildTime = 21600;
    std::set<std::int64_t> fingers;  // that hold it

    bool operator==(const Motivator&) const = default;
};

struct IapData {
    // By product: packs 1 to 4, specials 1 to 5, bundles 1 to 3. The store fills them in.
    List<std::string> iapPrices = List<std::string>::of(12, "?");
    List<double> iapPricesOnly = List<double>::of(12);

    Seconds lastTimePurchasedIap = 0;
    double iapBillsPurchased = 0;
    bool offerShownThisSession = false;
    Seconds lastOfferTime = 0;
    int lastOfferType = 0;
    int currentOfferType = 0;  // 0: none runs; 1 bills, 2 tools, 3 the auto clicker
    int cheapOfferType = 0;    // 1: bills cost even less, for who never bought any
    bool appStoreInitDone = false;

    bool operator==(const IapData&) const = default;
};

/** A purchase that the player was given. */
struct GrantedPurchase {
    std::string receipt;  // its mark
    std::string consume;  // Google's store must still be told that this product is used up
    int slot = 0;         // of the goods; 0 when it was bought on another phone
    double unspent = 0;   // of its bills

    bool operator==(const GrantedPurchase&) const = default;
};
constexpr int rememberedPurchases = 4000;  // more than anybody makes

/** What the event of the week is by the network's time. The server tells it anew at every start. */
enum class EventState {
    unknown,  // there is none, or nobody has told yet
    waiting,  // it was announced
    active,
    activeNotSupported,  // it runs, but needs a newer version of the game
    completed            // the player was in it, and hasn't closed its result yet
};

/** Instead of the week's own times: one that begins and ends at once, one that pays a lot. */
enum class TestEvent { none, brief, late };

/** The event of the week: what the server tells, what is being played, and what things cost in it. */
struct EventData {
    bool eventsSupported = true;
    int supportedEventVersion = 1;
    bool eventActive = true;

    EventState eventState = EventState::unknown;
    int localEventId = 0;             // the one being played; 0: none
    Seconds localEventStartTime = 0;  // network time
    Seconds localEventDuration = 0;
    bool remoteEventIdReceived = false;
    Seconds remoteEventStartTime = 0;  // network time
    Seconds remoteEventDuration = 0;
    int requiredEventVersion = 1;
    bool eventDataAvailable = false;  // its files are on the phone

    int lastCollectedEventId = 0;
    int lastPlayedId = 0;
    int lastNotifiedEvent = 0;
    Seconds lastEventRefreshTime = 0;  // network time
    Seconds localAdjustmentTime = 0;
    std::optional<std::string> eventEnvironmentPrevious;  // in which the last save was made

    bool eventConnectingState = false;  // the event factory waits for the network time
    bool longWaitingTime = false;

    TestEvent testEvent = TestEvent::none;  // for testers

    int presetNumber = 1;
    bool eventStatsSetupOk = false;
    List<double> nextTableCost;
    List<double> workerUpgradeCost;
    List<double> robotCost;
    bool eventRobotShopAvailable = false;
    int eventGoldenRobotMultiplier = 1;  // 2 with golden robots
    bool doubledProfits = false;         // the next earnings are paid twice

    // What it brings along to look at and to work with
    stage::Colour eventLampColor = stage::rgb(149, 223, 235);  // where people are hired
    std::optional<int> powerUpAnimType;                        // of its desk toy; 2 swings, others spin
    List<int> toolTypes{1, 4, 3, 6, 1, 4, 3, 6, 1, 5, 6, 3, 8, 4, 7, 2, 9, 4, 5, 4};  // by product

    bool operator==(const EventData&) const = default;
};

enum class GymState {
    idle,
    active,
    completed  // the award waits
};

struct GymData {
    GymState state = GymState::idle;
    Seconds gymStartTime = 0;
    Seconds gymEndTime = 0;  // network time
    Seconds gymDefaultDuration = 86400;
    int numberOfDrinksActive = 0;  // up to 5
    bool firstTime = true;
    bool infiniteEnergyDrinkOwned = false;
    List<double> workerWorkoutBonus = List<double>::of(numberOfWorkerTypes);  // in percent, for good
    List<int> treadmillLevel{0, 0, 0, 0, 3, 0, 0, 0, 0};                      // 0: not bought
    List<int> selectedWorkerType = List<int>::of(tablesPerFactory);
    List<double> currentTreadmillSpeed = List<double>::of(tablesPerFactory);

    bool operator==(const GymData&) const = default;
};

/** What the cloud's copy holds, for the player to compare. What it doesn't tell stays unset. */
struct CloudSaveParameters {
    std::string cloudSaveDate;
    double cloudSaveTrophies = 0;
    std::optional<double> cloudSaveMoney;
    std::optional<double> cloudSaveBills;
    std::optional<double> currentLevelTotal;
    std::optional<Seconds> startTime;  // of its game, which tells it from every other
    List<GrantedPurchase> purchases;
    double billsBought = 0;  // also by an older game, which kept no list of them

    bool operator==(const CloudSaveParameters&) const = default;
};

/** The copy in the player's account, when it is another game's that this one has overtaken. */
struct ForeignCopy {
    std::string date;       // when it was made
    Seconds lastFound = 0;  // network time
    int days = 0;           // on which it was found again, untouched

    bool operator==(const ForeignCopy&) const = default;
};

/** What the tasks count: game.achievementProgress[Task::trophies]. */
struct Task {
    enum Kind { bonusJobs = 1, harvests, discoveries, trophies, earnings, robots, ducks };
};

/** True while nobody holds the player; see hold.h. */
class UiActive {
  public:
    UiActive() = default;
    UiActive(const UiActive&) = default;
    /** Whoever holds him goes on when another game is read. */
    UiActive& operator=(const UiActive&) { return *this; }
    operator bool() const { return holders_ == 0; }
    bool operator==(const UiActive&) const = default;

  private:
    friend class Hold;
    int holders_ = 0;
};

struct Game {
    // What the game runs on
    bool isApple = false;
    bool amazonBuild = false;
    device::Shop shop = device::Shop::google;  // sells for money
    bool isBeta = false;
    bool cheats = false;
    bool gpPC = false;
    bool interstitialAdsDisabled = true;
    bool attributionEnabled = false;
    bool android13plus = false;  // asks before it shows reminders
    std::string version = "v3.6.6";
    std::string eventEnvironment = "prod";
    std::string iOSAppId = "1478203695";
    std::string androidAppPackageName = "com.quorvane.brontell";
    int personalizedAds = 2;  // 1 Amazon, 2 at home in Europe's time zones, 3 elsewhere

    // Language
    std::string locale = "EN";
    bool specialFontEnabled = false;  // Chinese, Japanese, Korean, Russian

    // Money
    double money = 0;      // coins of the round
    double bills = 0;      // kept from round to round
    double billsOwed = 0;  // paid for a present that has not begun: in the saved game he still has them
    double money2 = 0;     // event coins
    double totalMoneyEarned = 0;

    // Factories
    List<Factory> factory;   // 1 to 5, and 6 for events
    int currentFactory = 1;  // on screen; 7 in the gym
    List<int> currentFactorySet{1, 2, 3, 4, 5, eventFactorySet};
    int buildFactoryId = 0;  // 0: none is being built
    Seconds nextFactoryBuildEndTime = 0;
    bool forceNewFactoryNext = false;
    bool forceNewFactoryNext3 = true;  // sets 12 and 13 are still to come
    std::optional<int> lastFactoryBeforeEventFactory;
    std::optional<int> lastFactoryBeforeGym;

    // Workers and robots
    List<int> workerOrder;  // in which types are offered; 0: hired
    List<int> workerOrderOriginal;
    List<int> workerBaseLevel;  // by type, 1 to 5
    List<bool> workersDiscovered = List<bool>::of(numberOfWorkerTypes);
    List<int> workersAwarded = List<int>::of(numberOfWorkerTypes);
    int numberOfWorkers = 1;  // hired in this round, at most 45
    bool robotShopAvailable = false;
    int goldenRobotMultiplier = 1;  // 2 with golden robots
    int medalsAwarded = 0;
    bool medalAvailable = false;

    // Products and tools
    List<bool> productsDiscovered = List<bool>::of(numberOfProducts);
    int collectionPoints = 0;  // one for each that came out of a present, known or not
    double goldToolsMultiplier = 1;
    Day lastProductBoxDay;
    int prodBoxesCollectedToday = 0;

    // Incidents
    List<Incident> incidents{
        {.incidentStatus = List<int>::of(tablesPerFactory, bubblesPerTable)},
        {.incidentStatus = List<int>::of(tablesPerFactory, tapsPerIceBlock)},
        {.incidentStatus = List<int>::of(tablesPerFactory, 0), .envelopesLeftThisRound = envelopesPerRound}};
    Seconds lastIncidentStartTime = 0;
    bool blockerIncidentShown = false;

    // Bonus job
    int bonusJobId = 0;  // the product it asks for; 0: none
    int bonusJobFactory = 0;
    int bonusJobProductsLeft = 0;
    int bonusJobAvailableStatus = 0;  // 1 offered, 2 accepted
    std::optional<Seconds> bonusJobCounterEndTime;
    Seconds bonusJobPeriod = 43200;  // shorter for testers

    // What comes every day
    int dailyDrawsLeft = 1;
    std::optional<Day> dailyDrawDay;
    std::optional<Seconds> bigGiftCounterEndTime;
    Seconds bigGiftPeriod = 86400;  // shorter for testers
    int bankDaysInARow = 1;
    int lastBankCollectDay = 0;    // day of the year
    int lastBankAddDay = 0;        // day of the year
    bool trophyBankWaits = false;  // one more: a trophy was won after that of the day
    bool bankNotificationPending = false;
    int shopVideoAdsLeft = 4;
    std::optional<Day> shopVideoAdDay;
    int flyingBillsAvailableToday = 3;
    std::optional<Day> flyingBillDay;
    int doublerAdsLeftToday = 30;
    std::optional<Day> doublerAdDay;
    int eventAdsLeftToday = 20;
    std::optional<Day> eventAdDay;
    int dailyDoubleAdsAvailablePerDay = 8;
    int dailyDoubleAdsLeftToday = 8;
    std::optional<Day> dailyDoubleAdDay;
    Seconds previousTripleAdTimeStamp = 0;
    int dailyDucksLeft = 1;
    Day dailyDucksDay;

    // Power-ups and what is owned
    Seconds bossRageBuildEndTime = 0;
    Motivator motivator;
    Seconds eotdEndTime = 0;  // of the employee of the day
    int activeEOTDFactory = 0;
    Seconds earnedEotdTime = 0;
    std::optional<Seconds> eotdPaidUntil;  // as the clock said when it was paid; outlives a wrong one
    int autoClickerLevel = 0;              // up to 3
    bool megaphoneOwned = false;
    bool luckyLeafOwned = false;
    double spaceMultiplier = 1;  // of every table's capacity, 1 to 4: more than 1 with the space doubler
    bool cloneMachineOwned = false;
    bool duckBonus1collected = false;
    bool duckBonus2collected = false;
    bool duckBonus3collected = false;
    int flyingItemsCatched = 0;
    int videoAdsWatchedTotal = 0;

    // Purchases
    IapData iapData;
    List<GrantedPurchase> grantedPurchases;  // the latest ones, oldest first
    std::string pendingConsume;              // the first of them that is to be consumed
    std::string initiatedPurchase;           // asked for, not answered yet
    bool productCallbackReceived = false;
    bool bitmapIapPrices = false;
    bool holidayIapOffer = false;
    Seconds specialOfferEndTime = 0;

    // Tasks and trophies. The trophy count is 0 in the first round.
    List<double> achievementProgress = List<double>::of(7);
    List<int> achievementRewardsCollected = List<int>::of(7);
    bool trophyBought = false;  // the new round, which pays it out, has not begun yet

    // Events and the gym
    EventData eventData;
    bool eventGraphicsSetupOk = false;
    bool universalLinkToEvent = false;
    bool networkTimeAvailable = false;
    std::optional<Seconds> networkTimeOffset;  // server's clock minus ours
    GymData gymData;

    // Saving and the cloud
    bool firstTimeStart = true;
    std::optional<Seconds> startTime;  // when the player began
    std::optional<Seconds> lastSuspendTime;
    std::optional<std::string> notificationId;  // JSON, carried on as it came
    bool applicationExitCalled = false;
    bool autoSaveEnabled = false;
    std::string autoSaveDate;
    Seconds autoSaveTime = 0;
    bool cloudSaveAvailable = true;
    bool cloudInitDone = false;
    std::optional<std::string> cloudSaveData;
    CloudSaveParameters cloudSaveParameters;
    ForeignCopy foreignCopy;
    bool loggedIntoGC = false;
    bool googlePlayLoginDone = false;

    // Settings, hints and questions
    double sfxVolume = 1;
    double musicVolume = 1;
    int notificationPermitState = 0;  // 0 not asked, 1 allowed, 2 refused
    bool ratingDone = false;
    bool eulaShown = false;
    bool ftueEulaShown = false;  // accepted in this start
    int ftueSetup = 0;
    bool mysteryTutorialShown = false;
    int shopTutorialNumber = 0;  // up to 3
    bool doubleTutorialShown = false;
    bool cameraTutorialShown = false;
    bool coinRainTutorialDone = false;
    bool wakingLearned = false;  // he has woken who sits in the middle, and wasn't waiting for the boss

    // What is going on right now; never saved
    UiActive uiActive;  // taps are taken
    bool gameLoading = true;
    bool suspending = false;
    int selectedTab = 1;
    bool currentFactoryWorkStarted = false;
    bool clickingActive = false;    // the player taps fast
    bool powerUpPaused = false;     // nobody is there: it does nothing, but its time runs on
    bool autoClickEnabled = false;  // the boxing glove taps
    bool selectionMode = false;     // the player chooses the employee of the day
    bool levelingUp = false;
    bool levelUpTalkActive = false;
    bool recruitAnimActive = false;
    bool startLogoShown = false;

    bool operator==(const Game&) const = default;
};
