// The menu's room: the fourth tab with what opens from it, and what the player settles with the game itself.
//
// Other rooms open by its signals. Whoever hears one puts its screen into `scene.overlays`, and the menu
// steps back until that is closed.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "menu/cabinet.h"
#include "scene/props.h"
#include "stage/signal.h"

struct Scene;
class TermsDialog;
class QuitDialog;
class EventButton;
class GiftDraw;
class RateDialog;
class ReminderQuestion;
class Settings;
struct PresetWish;

class Menu : public View {
  public:
    explicit Menu(Scene& scene);
    ~Menu() override;
    /** Makes what must be there once the floor stands. */
    void open();

    stage::Signal<> tasksWanted;
    stage::Signal<> collectionWanted;
    stage::Signal<> factoriesWanted;  // what all of them earned
    stage::Signal<> achievementsWanted;
    stage::Signal<> officeWanted;
    stage::Signal<> cloudWanted;  // from the settings, which stay open below
    stage::Signal<> eventButtonPressed;
    stage::Signal<> backToFactoriesWanted;  // from the event's
    stage::Signal<bool> steppedBack;        // behind a screen that opened from it; false: no more

    // By a tester
    stage::Signal<> beginsAnew;     // with another game; what is kept elsewhere must be forgotten
    stage::Signal<> mishapsWanted;  // something has happened in its factories

    /** Everything in it is up to date then, and touches are taken; it stays behind what is open over it. */
    void show();
    void hide();
    void updateEventButtonVisibility();
    void setEventButtonLocation();

    void openSettings();
    void closeSettings();
    void openDraw();
    /** Whoever hasn't seen their box open keeps the draw. */
    void closeDraw();
    /** The player leaves: reminders that were allowed just now don't wait any longer. */
    void putAway();
    /** And is back, or has another phone: its own settings say whether it may remind him. */
    void setReminders();

    /** Shows the terms when they are due. */
    void checkEula(bool forceShow);
    /** On a first start nothing goes on before they are accepted. */
    void showTerms(std::function<void()> accepted);

    std::unique_ptr<TermsDialog> termsDialog;
    std::unique_ptr<QuitDialog> quitDialog;  // where there is a back key
    std::unique_ptr<Cabinet> cabinet;
    std::unique_ptr<EventButton> eventButton;
    // While they are open
    std::unique_ptr<Settings> settings;
    std::unique_ptr<GiftDraw> draw;
    std::unique_ptr<RateDialog> rateDialog;
    std::unique_ptr<ReminderQuestion> reminderQuestion;

  private:
    void listenToFloor();
    bool covered() const;
    void openFrom(Cabinet::Key key);
    void goBack();
    void closeScreens();
    void finishDraw();
    void askToRate();
    void askAboutReminders();
    void switchReminders(bool on, int delay);
    void refuseReminders();
    void beginPreset(const PresetWish& wish);

    Scene& scene_;
    std::vector<SheetRef> firstPictures_;  // of the settings
    stage::Timer reminderRefresh_{stage_.schedule};
};
