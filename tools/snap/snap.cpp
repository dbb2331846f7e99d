// Takes pictures of the running game, without a display and as fast as the machine allows: starts it on a
// phone, plays a list of touches and waits by a clock of its own, and saves what the player would see.
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <sstream>

#include "main/arguments.h"
#include "main/handset.h"

namespace {

constexpr const char* help = R"(Takes pictures of the running game.

  snap [options] SCRIPT        plays a file of commands, - for the input
  snap [options] -e 'COMMANDS'

  --profile NAME    android (unless told otherwise), apple, tablet, short, amazon
  --size WxH        another screen than the profile's, without a notch
  --language XX     de, ja, zh-Hant ...
  --save FILE       begins with this saved game
  --documents DIR   where the game saves; unless told otherwise a folder that is gone afterwards
  --today SECONDS   the time of day at the start, since 1970
  --open ADDRESS    starts the game by this address

One command a line, or several with ; between them. # begins a remark. Places are in the game's units.

  wait MS                     lets time pass
  tap X Y [TIMES]             TIMES taps, ten a second
  hold X Y MS                 keeps a finger there
  drag X1 Y1 X2 Y2 MS         moves a finger
  back                        the back key
  suspend SECONDS             puts the game away, and takes it up again
  answer BUTTON               closes a message of the system by a button, from 1
  open ADDRESS                brontell://event
  picture FILE.png            saves what is on the screen

  snap --profile tablet -e 'wait 5000; picture start.png; tap 384 600 20; picture floor.png'
)";

constexpr const char* today = "1700000000";
constexpr int frameRate = 60;
constexpr std::int64_t tapTime = 50;  // milliseconds that a finger stays down, and then up

std::string readAll(const std::string& file) {
    std::ostringstream all;
    if (file == "-") {
        all << std::cin.rdbuf();
    } else {
        std::ifstream in(file);
        if (!in) throw Refused("Can't read " + file + ".");
        all << in.rdbuf();
    }
    return all.str();
}

/** The phone of the arguments, with another screen if one is told. */
device::Profile phone(const Arguments& arguments) {
    auto profile = arguments.profile();
    if (!arguments.has("--size")) return profile;
    std::istringstream size(arguments.value("--size"));
    char by = 0;
    if (!(size >> profile.pixelWidth >> by >> profile.pixelHeight) ||
        std::min(profile.pixelWidth, profile.pixelHeight) < 1)
        throw Refused("A size is told as 768x1024.");
    profile.insets = {};
    return profile;
}

/** A folder that is gone afterwards. */
struct Folder {
    std::filesystem::path path =
        std::filesystem::temp_directory_path() / ("brontell_snap_" + std::to_string(getpid()));
    ~Folder() { std::filesystem::remove_all(path); }
};

/** Plays commands on a phone whose time it makes itself. */
class Player {
  public:
    Player(Handset& handset, stage::HandClock& clock) : handset_(handset), clock_(clock) {}

    void play(const std::string& script) {
        std::istringstream lines(script);
        for (std::string line; std::getline(lines, line);) {
            std::istringstream commands(line.substr(0, line.find('#')));
            for (std::string command; std::getline(commands, command, ';');) run(command);
        }
    }

  private:
    using Phase = stage::Touch::Phase;

    void run(const std::string& command) {
        std::istringstream words(command);
        std::string name;
        if (!(words >> name)) return;
        const auto number = [&] {
            double value = 0;
            if (!(words >> value)) throw Refused("A number is missing: " + command);
            return value;
        };
        const auto text = [&] {
            std::string value;
            if (!(words >> value)) throw Refused("Something is missing: " + command);
            return value;
        };
        const auto place = [&] {
            const double x = number();
            return stage::Point{x, number()};
        };
        if (name == "wait") {
            wait(number());
        } else if (name == "tap") {
            const auto at = place();
            int times = 1;
            words >> times;
            for (int i = 0; i < times; ++i) hold(at, tapTime), wait(tapTime);
        } else if (name == "hold") {
            const auto at = place();
            hold(at, number());
        } else if (name == "drag") {
            const auto from = place();
            const auto to = place();
            drag(from, to, number());
        } else if (name == "back") {
            handset_.app.back();
        } else if (name == "suspend") {
            handset_.suspend();
            clock_.advance(static_cast<std::int64_t>(number() * 1000));
            handset_.resume();
        } else if (name == "answer") {
            handset_.phone.alerts.answer(static_cast<int>(number()));
            alert_ = nullptr;
        } else if (name == "open") {
            handset_.app.open(text());
        } else if (name == "picture") {
            const auto file = text();
            if (!handset_.stage.savePng(file)) throw Refused("Can't save " + file + ".");
        } else {
            throw Refused("What is " + name + "?");
        }
    }

    void wait(double milliseconds) {
        const auto end = clock_.now() + static_cast<std::int64_t>(milliseconds);
        while (clock_.now() < end) step(end);
    }

    /** One frame, which doesn't pass `end`. */
    void step(std::int64_t end) {
        ++frames_;
        const std::int64_t length = (frames_ * 1000) / frameRate - ((frames_ - 1) * 1000) / frameRate;
        clock_.advance(std::min(length, end - clock_.now()));
        handset_.frame(false);
        const auto* alert = handset_.phone.alerts.open();
        if (alert && alert != alert_)
            std::cout << "The system says: " << alert->title << " | " << alert->text << '\n';
        alert_ = alert;
    }

    void hold(stage::Point at, double milliseconds) {
        handset_.stage.touch(Phase::began, ++finger_, at.x, at.y);
        wait(milliseconds);
        handset_.stage.touch(Phase::ended, finger_, at.x, at.y);
    }

    void drag(stage::Point from, stage::Point to, double milliseconds) {
        const auto start = clock_.now();
        const auto end = start + static_cast<std::int64_t>(milliseconds);
        handset_.stage.touch(Phase::began, ++finger_, from.x, from.y);
        while (clock_.now() < end) {
            step(end);
            const double share = static_cast<double>(clock_.now() - start) / static_cast<double>(end - start);
            handset_.stage.touch(Phase::moved, finger_, from.x + (to.x - from.x) * share,
                                 from.y + (to.y - from.y) * share);
        }
        handset_.stage.touch(Phase::ended, finger_, to.x, to.y);
    }

    Handset& handset_;
    stage::HandClock& clock_;
    const device::Alert* alert_ = nullptr;  // the last one told of
    std::int64_t frames_ = 0;
    std::int64_t finger_ = 0;
};

void play(const Arguments& arguments) {
    if (!arguments.has("-e") && arguments.rest.empty()) throw Refused("What shall be played?");
    const auto script = arguments.has("-e") ? arguments.value("-e") : readAll(arguments.rest.front());
    const Folder folder;
    const std::filesystem::path documents = arguments.value("--documents", folder.path);
    std::filesystem::create_directories(documents);
    if (arguments.has("--save"))
        std::filesystem::copy_file(arguments.value("--save"), documents / "brontell.dat",
                                   std::filesystem::copy_options::overwrite_existing);

    stage::HandClock clock(std::stoll(arguments.value("--today", today)));
    Handset handset(phone(arguments),
                    {.assets = ASSETS, .documents = documents, .openedBy = arguments.value("--open")}, clock);
    handset.phone.reachability.pretend = true;
    Player(handset, clock).play(script);
}

}  // namespace

int main(int count, char** words) {
    try {
        const Arguments arguments(
            count, words,
            {"--profile", "--size", "--language", "--save", "--documents", "--today", "--open", "-e"});
        if (arguments.has("--help"))
            std::cout << help;
        else
            play(arguments);
        return 0;
    } catch (const std::exception& refused) {
        std::cerr << refused.what() << "\nsnap --help tells what can be asked for.\n";
        return 2;
    }
}
