// The copy of the game in the cloud: how old it is and how far its player had come, a key to load it and one
// to save. Both ask first, and tell what will be lost.
//
// Its cross, and the back key, lead out of everything but a transfer that runs; and that ends by itself.
#pragma once

#include <array>
#include <string>

#include "device/cloud.h"
#include "floor/face.h"
#include "scene/panel.h"

struct Scene;
class Account;

class CloudDialog : public View {
  public:
    CloudDialog(Scene& scene, Account& account);

    stage::Signal<> signInWanted;
    stage::Signal<> closing;
    stage::Signal<> loadWanted;  // the screen is black, and the copy fit to be played

    /** Asks the account what it holds; signs in first where that is needed. */
    void look();
    /** There is nothing to wait for: nobody is signed in, or answers. */
    void refused();
    void back();

    Panel panel;
    Ref<Sprite> loadButton;
    Ref<Sprite> saveButton;
    Ref<Sprite> confirmButton;
    Ref<Sprite> cloudOpenButton;  // lists all copies; not on Apple phones
    Ref<Sprite> triangle;         // warns that something will be lost
    Label description;
    Ref<Text> date;
    std::array<Ref<Text>, 3> statistics;  // trophies, coins, bills

  private:
    enum class Asks { nothing, load, save };
    enum class Page {
        connecting,
        outOfReach,
        saving,
        // What the account holds, with the keys
        copy,
        noCopy,
        unreadable,
        // Questions
        load,
        save,
        overwrite
    };

    void createStatus();
    void createStatistics();
    void createKeys();
    void createWatcher();
    Ref<Sprite> key(const char* face, Point at, double size, Act act);
    Label nameOf(const char* word, const Ref<Sprite>& key);
    void press(const Ref<Object>& key, std::function<bool()> mayPress, Act act);
    const char* word(const char* apple, const char* others) const;

    void hear(const device::CloudAnswer& answer);
    void ask(Asks what);
    Page page() const;
    void refresh();
    void showWords(Page page);
    void say(const char* text, double y);
    void showStatistics(bool shown);
    void confirm();
    void save();
    void saved(const device::CloudAnswer& answer);
    void load();
    void pick();

    Scene& scene_;
    const FontTextures sheets_{scene_, "cloud"};
    Account& account_;
    Asks asks_ = Asks::nothing;
    bool acting_ = false;   // a key springs back, and acts then
    bool picking_ = false;  // the player chooses among several copies
    bool loading_ = false;  // the screen grows dark
    bool saving_ = false;
    bool refused_ = false;
    bool looking_ = false;  // the account hasn't answered yet
    int looks_ = 0;
    bool done_ = false;  // a copy was saved from here
    std::string seen_;   // the copy that he saw last, or picked: he loads it, whatever is heard meanwhile

    Label warning_;
    Ref<Sprite> checkMark_;
    Ref<Sprite> waiting_;
    Ref<Picture> container_;
    Label loadName_;
    Label saveName_;
    Label confirmName_;
    Face watcher_;
    std::array<Ref<Sprite>, 2> hands_;
    stage::Timer patience_{stage_.schedule};
    stage::Timer saveTimeOut_{stage_.schedule};
    stage::Timer blink_{stage_.schedule};
};
