// The game in a window that stands for a phone. The mouse is a finger, Escape is the back key; minimising
// the window puts the game away, closing it ends it.
#include <SDL.h>

#include <algorithm>
#include <iostream>
#include <string>
#include <vector>

#include "app/arguments.h"
#include "app/handset.h"
#include "event_server/event_server.h"
#include "game/publisher.h"
#include "game/saver.h"
#include "scene/scene.h"

namespace {

constexpr Uint32 frameTime = 16;    // milliseconds: 60 frames a second
constexpr int lookWhileAway = 500;  // milliseconds between two looks for events

constexpr const char* help =
    R"(Brontell, an idle tapping game for phones. The mouse is a finger, Escape the back key where there is one.

  brontell [options] [brontell://event]

  --profile NAME    the phone to play on: android (unless told otherwise), apple, tablet, short, amazon
  --language XX     its language: en, de, es, fr, it, pt, ja, ko, ru, zh-Hans, zh-Hant
  --documents DIR   where the game is saved
  --events ADDRESS  the server of events; unless the publisher has one, this computer is its own
  --help            this text
)";

/** The folder that this computer gives the game, as a phone would. */
std::string ownFolder() {
    char* folder = SDL_GetPrefPath("", "brontell");
    const std::string result = folder ? folder : "documents";
    SDL_free(folder);
    return result;
}

/** Turns what happens to the window into what happens to a phone. */
class Desk {
  public:
    explicit Desk(Handset& handset) : handset_(handset) {}

    /** Answers why the game couldn't be saved in the end; nothing when it was. */
    std::string play() {
        while (!closed_ && !handset_.phone.ended()) {
            const Uint32 start = SDL_GetTicks();
            if (handset_.away()) {
                SDL_WaitEventTimeout(nullptr, lookWhileAway);
                asked_ = SDL_GetTicks();  // a phone may have slept meanwhile
            }
            hearAll();
            if (handset_.away()) continue;
            handset_.frame();
            showAlert();
            showBusy();
            const Uint32 taken = SDL_GetTicks() - start;
            if (taken < frameTime) SDL_Delay(frameTime - taken);
        }
        // Whoever closes the window wipes the game off a phone, which first puts it away.
        if (closed_) putAway(true);
        Saver& saver = *handset_.app.scene().saver;
        if (!saver.problem().empty()) saver.saveNow();  // there may be room by now
        handset_.exit();
        return saver.problem();
    }

  private:
    /** A phone tells when each thing happened. A computer notices only when it is asked: then what has come
        meanwhile is spread over the time since. */
    void hearAll() {
        const Uint32 now = SDL_GetTicks();
        std::vector<SDL_Event> news;
        for (SDL_Event event; SDL_PollEvent(&event) != 0;) news.push_back(event);
        const auto count = static_cast<Uint32>(news.size());
        for (Uint32 i = 0; i < count; ++i) {
            Uint32& time = news[i].common.timestamp;
            if (time >= now) time = asked_ + (now - asked_) * i / count;
            const std::int64_t ago = SDL_GetTicks() - time;
            handset_.at(handset_.stage.clock().now() - ago, [&] { hear(news[i]); });
        }
        asked_ = now;
    }

    void hear(const SDL_Event& event) {
        using Phase = stage::Touch::Phase;
        switch (event.type) {
            case SDL_QUIT:
                closed_ = true;
                break;
            case SDL_FINGERDOWN:
                touch(Phase::began, event.tfinger);
                break;
            case SDL_FINGERMOTION:
                touch(Phase::moved, event.tfinger);
                break;
            case SDL_FINGERUP:
                touch(Phase::ended, event.tfinger);
                break;
            case SDL_KEYUP:
                if (event.key.keysym.sym == SDLK_ESCAPE || event.key.keysym.sym == SDLK_AC_BACK)
                    handset_.back();
                break;
            case SDL_APP_WILLENTERBACKGROUND:
                putAway(true);
                break;
            case SDL_APP_DIDENTERFOREGROUND:
                putAway(false);
                break;
            case SDL_WINDOWEVENT:
                if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) putAway(true);
                if (event.window.event == SDL_WINDOWEVENT_RESTORED) putAway(false);
                break;
            case SDL_DROPFILE:  // a phone hands over addresses this way, too
            case SDL_DROPTEXT:
                handset_.open(event.drop.file);
                SDL_free(event.drop.file);
                break;
            default:
                break;
        }
    }

    void touch(stage::Touch::Phase phase, const SDL_TouchFingerEvent& finger) {
        const auto place = handset_.stage.fromWindow(finger.x, finger.y);
        handset_.touch(phase, finger.fingerId, place.x, place.y);
    }

    void putAway(bool away) {
        if (away == handset_.away()) return;
        if (away)
            handset_.suspend();
        else
            handset_.resume();
    }

    void showAlert() {
        const auto* alert = handset_.phone.alerts.open();
        if (!alert) return;
        const std::string& question = alert->text.empty() ? alert->title : alert->text;
        std::vector<SDL_MessageBoxButtonData> buttons;
        for (const auto& text : alert->buttons)
            buttons.push_back({0, static_cast<int>(buttons.size()) + 1, text.c_str()});
        if (!buttons.empty()) {
            buttons.front().flags |= SDL_MESSAGEBOX_BUTTON_RETURNKEY_DEFAULT;
            buttons.back().flags |= SDL_MESSAGEBOX_BUTTON_ESCAPEKEY_DEFAULT;  // the one that says no
        }
        const SDL_MessageBoxData box{
            .flags = SDL_MESSAGEBOX_INFORMATION | SDL_MESSAGEBOX_BUTTONS_LEFT_TO_RIGHT,
            .window = SDL_GetMouseFocus(),
            .title = alert->title.c_str(),
            .message = question.c_str(),
            .numbuttons = static_cast<int>(buttons.size()),
            .buttons = buttons.data(),
            .colorScheme = nullptr};
        int button = 0;
        if (SDL_ShowMessageBox(&box, &button) != 0) {
            button = 0;
            std::cerr << "This can't be asked in a window: " << question
                      << "\nThe answer is no. Install the fonts of xfonts-base, and log in anew.\n";
        }
        hearAll();  // what was done meanwhile wasn't meant for the game
        handset_.phone.alerts.answer(std::max(button, 0));
    }

    void showBusy() {
        const bool busy = handset_.phone.alerts.busy();
        if (busy == busy_) return;
        busy_ = busy;
        SDL_SetCursor(busy ? waiting_ : SDL_GetDefaultCursor());
    }

    Handset& handset_;
    SDL_Cursor* waiting_ = SDL_CreateSystemCursor(SDL_SYSTEM_CURSOR_WAIT);
    Uint32 asked_ = SDL_GetTicks();
    bool busy_ = false;
    bool closed_ = false;
};

/** Without a screen SDL draws for nobody, unless that was asked for. */
bool visible() {
    const std::string driver = SDL_GetCurrentVideoDriver();
    return SDL_getenv("SDL_VIDEODRIVER") || (driver != "offscreen" && driver != "dummy");
}

std::string play(const Arguments& arguments) {
    const std::string documents = arguments.value("--documents", ownFolder());
    const device::Tenancy tenancy(documents);
    if (!tenancy.granted()) throw Refused("The game is open already, in another window.");
    const stage::SystemClock clock;
    std::unique_ptr<EventServer> events;
    if (!arguments.has("--events") && publisher::eventServer("prod").empty())
        events = std::make_unique<EventServer>(ASSETS "/events", clock);
    const Handset::Place place{.assets = ASSETS,
                               .documents = documents,
                               .openedBy = arguments.rest.empty() ? "" : arguments.rest.front(),
                               .eventServer = events ? events->address() : arguments.value("--events"),
                               .window = true};
    Handset handset(arguments.profile(), place, clock);
    handset.phone.http.internet = std::make_unique<device::Internet>();
    handset.phone.links.desktop = [](const std::string& url) { return SDL_OpenURL(url.c_str()) == 0; };
    return Desk(handset).play();
}

}  // namespace

int main(int count, char** words) {
    try {
        const Arguments arguments(count, words, {"--profile", "--language", "--documents", "--events"});
        if (arguments.has("--help")) {
            std::cout << help;
            return 0;
        }
        SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "1");
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
        SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");
        SDL_SetHint(SDL_HINT_AUDIO_CATEGORY, "ambient");     // the player's own music plays on
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");  // nor does the screen stay awake for it
        if (SDL_Init(SDL_INIT_VIDEO) != 0 || !visible())
            throw Refused("The game needs a screen. Without one, tools/snap takes pictures.");
        const std::string unsaved = play(arguments);
        SDL_Quit();
        if (unsaved.empty()) return 0;
        std::cerr << "The game couldn't be saved. " << unsaved << '\n';
        return 1;
    } catch (const Refused& refused) {
        std::cerr << refused.what() << "\nbrontell --help tells what can be asked for.\n";
        return 2;
    }
}
