// Takes pictures of the running game, without a display and as fast as the machine allows: starts it on a
// phone, plays a list of touches and waits by a clock of its own, and saves what the player would see. It
// records what he would hear, too: then time passes at its true speed.
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <optional>
#include <sstream>
#include <thread>

#include "app/arguments.h"
#include "app/handset.h"
#include "event_server/event_server.h"
#include "menu/menu.h"
#include "menu/terms_dialog.h"
#include "scene/scene.h"

namespace {

// Ends without a line break, because main() adds a line for each phone profile with its name and
// size.
constexpr const char* help = R"(Takes pictures of the running game.

  snap [options] SCRIPT        plays a file of commands, - for the input
  snap [options] -e 'COMMANDS'

  --profile NAME    android (unless told otherwise), apple, tablet, short, amazon
  --size WxH        another screen than the profile's, without a notch
  --bars TOP+BOTTOM what the system's bars cover of it, in pixels
  --language XX     de, ja, zh-Hant ...
  --save FILE       begins with this saved game
  --documents DIR   where the game saves; unless told otherwise a folder that is gone afterwards
  --today SECONDS   the time of day at the start, since 1970
  --open ADDRESS    starts the game by this address
  --sound FILE.wav  records what the player hears; then time passes at its true speed

One command a line, or several with ; between them. # begins a remark. Places are in the game's units.

  wait MS                     lets time pass
  tap X Y [TIMES]             TIMES taps, ten a second
  hold X Y MS                 keeps a finger there
  drag X1 Y1 X2 Y2 MS         moves a finger
  back                        the back key
  terms                       leaves the terms to touches; else they are accepted at once
  suspend SECONDS             puts the game away, and takes it up again
  answer BUTTON               closes a message of the system by a button, from 1
  open ADDRESS                brontell://event
  picture FILE.png            saves what is on the screen

  snap --profile tablet -e 'wait 5000; answer 1; picture start.png; tap 384 600 20; picture floor.png'
  snap --sound floor.wav -e 'wait 5000; tap 384 600 20; wait 2000'

Phones, in the game's units:)";

constexpr const char* today = "1700000000";
constexpr int frameRate = 60;
// Down and up together make 100 ms, hence ten taps a second.
constexpr double tapTime = 50;  // milliseconds that a finger stays down, and then up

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

/** A folder that is gone afterwards. */
struct Folder {
    std::filesystem::path path =
        std::filesystem::temp_directory_path() / ("brontell_snap_" + std::to_string(getpid()));
    ~Folder() { std::filesystem::remove_all(path); }
};

/** What the player hears. The audio device is a file of bare samples; a head makes a WAV file of it. */
class Recording {
  public:
    // SDL reads these variables when it opens its audio, so a Recording has to exist before the
    // Handset does. The "disk" driver writes the samples to a file instead of playing them.
    Recording(std::filesystem::path file, std::filesystem::path samples)
        : file_(std::move(file)), samples_(std::move(samples)) {
        setenv("SDL_AUDIODRIVER", "disk", 1);
        setenv("SDL_DISKAUDIOFILE", samples_.c_str(), 1);
    }

    /** Once the device is closed. */
    void save() const {
        // One second of sound is 48000 * 4 = 192000 bytes.
        constexpr std::uint32_t rate = 48000, frame = 4;  // two sides of two bytes
        const auto size = static_cast<std::uint32_t>(std::filesystem::file_size(samples_));
        std::ofstream out(file_, std::ios::binary);
        // Writes the lowest byte first, as WAV wants it: 48000 is 0xBB80 and becomes 80 BB 00 00
        // in four bytes.
        const auto number = [&](std::uint32_t value, int bytes) {
            for (; bytes > 0; --bytes, value >>= 8) out.put(static_cast<char>(value & 255));
        };
        // The commas run from left to right, so texts and numbers reach the file in the order they
        // stand here. The head has 44 bytes, and the RIFF size leaves out the first 8 of them:
        // size + 36.
        out << "RIFF", number(size + 36, 4), out << "WAVEfmt ", number(16, 4);
        // Plain PCM, two channels, samples a second, bytes a second, bytes a frame, bits a sample.
        number(1, 2), number(2, 2), number(rate, 4), number(rate * frame, 4), number(frame, 2), number(16, 2);
        out << "data", number(size, 4);
        // Inserting an empty buffer sets the stream's fail bit, so a recording without a single
        // sample ends in the refusal below.
        out << std::ifstream(samples_, std::ios::binary).rdbuf();
        if (!out) throw Refused("Can't save " + file_.string() + ".");
    }

  private:
    std::filesystem::path file_, samples_;
};

/** What stands behind a command's name. */
class Words {
  public:
    explicit Words(const std::string& command) : command_(command), words_(command) {}

    bool next(std::string& word) { return static_cast<bool>(words_ >> word); }
    std::string text() {
        std::string word;
        if (!next(word)) throw Refused("Something is missing: " + command_);
        return word;
    }
    // The whole word has to be a number: strtod stops at the x of "12x", and what is left over
    // refuses the command.
    double number() {
        const auto word = text();
        char* end = nullptr;
        const double value = std::strtod(word.c_str(), &end);
        if (*end != 0) throw Refused("A number is missing: " + command_);
        return value;
    }
    // Skips blanks to see whether a word is left: "tap 384 600" gives 1, "tap 384 600 20" gives
    // 20. A fraction is cut off, and zero or less makes no tap at all.
    int times() { return (words_ >> std::ws).eof() ? 1 : static_cast<int>(number()); }
    stage::Point place() {
        const double x = number();
        return {x, number()};
    }

  private:
    std::string command_;
    std::istringstream words_;
};

/** Plays commands on a phone whose time it makes itself. */
class Player {
  public:
    /** In true time a second takes a second, else as little as it can. */
    Player(Handset& handset, stage::HandClock& clock, bool trueTime)
        : handset_(handset), clock_(clock), trueTime_(trueTime) {}

    // The remark is cut off before the line is split, so a semicolon behind # starts no command.
    // "wait 5; back # a; b" runs "wait 5" and "back". It also means that neither sign can be part
    // of a file name or address in a script.
    void play(const std::string& script) {
        std::istringstream lines(script);
        for (std::string line; std::getline(lines, line);) {
            std::istringstream commands(line.substr(0, line.find('#')));
            for (std::string command; std::getline(commands, command, ';');) run(command);
        }
    }

  private:
    using Phase = stage::Touch::Phase;

    // A command without words is passed over, which allows empty lines and a semicolon at the end.
    // Words beyond those a command reads are ignored.
    void run(const std::string& command) {
        static const std::map<std::string, void (Player::*)(Words&)> commands{
            {"wait", &Player::wait},     {"tap", &Player::tap},   {"hold", &Player::hold},
            {"drag", &Player::drag},     {"back", &Player::back}, {"suspend", &Player::suspend},
            {"answer", &Player::answer}, {"open", &Player::open}, {"picture", &Player::picture},
            {"terms", &Player::terms},
        };
        Words words(command);
        std::string name;
        if (!words.next(name)) return;
        const auto found = commands.find(name);
        if (found == commands.end()) throw Refused("What is " + name + "?");
        (this->*found->second)(words);
    }

    void wait(Words& words) { pass(words.number()); }

    // The pause after each press keeps the finger up before the next one begins, and gives the
    // last tap frames to take effect in. 20 taps take 2000 ms.
    void tap(Words& words) {
        const auto at = words.place();
        for (int times = words.times(); times > 0; --times) {
            press(at, tapTime);
            pass(tapTime);
        }
    }

    void hold(Words& words) {
        const auto at = words.place();
        press(at, words.number());
    }

    // All the words are read before the finger goes down, so a command that lacks one leaves no
    // touch begun. A drag of 0 ms skips the loop, and with it the division by end - start; the
    // finger is then put down at the first place and lifted at the second.
    void drag(Words& words) {
        const auto from = words.place();
        const auto to = words.place();
        const auto start = clock_.now();
        const auto end = start + static_cast<std::int64_t>(words.number());
        handset_.touch(Phase::began, ++finger_, from.x, from.y);
        while (clock_.now() < end) {
            step(end);
            // Follows the clock, not a count of frames: 25 ms into a drag of 100 ms the finger is
            // a quarter of the way. The last step lands on `end` exactly, so the share finishes at
            // 1.
            const double share = static_cast<double>(clock_.now() - start) / static_cast<double>(end - start);
            handset_.touch(Phase::moved, finger_, from.x + (to.x - from.x) * share,
                           from.y + (to.y - from.y) * share);
        }
        handset_.touch(Phase::ended, finger_, to.x, to.y);
    }

    void back(Words&) { handset_.back(); }
    void terms(Words&) { readsTerms_ = true; }

    // The clock jumps without step(), so no frame is made meanwhile, and even in true time the
    // absence takes no real waiting.
    void suspend(Words& words) {
        handset_.suspend();
        clock_.advance(static_cast<std::int64_t>(words.number() * 1000));
        handset_.resume();
    }

    // Forgetting the alert lets step() report the next one even if it should lie at the same
    // address. Unlike the terms, alerts stay open until a script answers them.
    void answer(Words& words) {
        handset_.phone.alerts.answer(static_cast<int>(words.number()));
        alert_ = nullptr;
    }

    void open(Words& words) { handset_.open(words.text()); }

    void picture(Words& words) {
        const auto file = words.text();
        if (!handset_.stage.savePng(file)) throw Refused("Can't save " + file + ".");
    }

    // Each press gets a finger number of its own, and its end has to carry the same number as its
    // beginning.
    void press(stage::Point at, double milliseconds) {
        handset_.touch(Phase::began, ++finger_, at.x, at.y);
        pass(milliseconds);
        handset_.touch(Phase::ended, finger_, at.x, at.y);
    }

    // Fractions of a millisecond are dropped. Since step() never goes beyond `end`, the clock
    // stops there exactly; zero or less makes no frame.
    void pass(double milliseconds) {
        const auto end = clock_.now() + static_cast<std::int64_t>(milliseconds);
        while (clock_.now() < end) step(end);
    }

    /** One frame, which doesn't pass `end`. */
    void step(std::int64_t end) {
        ++frames_;
        // A frame at 60 a second isn't a whole number of milliseconds. The difference of two
        // rounded totals gives 16, 17, 17 and so on, which add up to 1000 after 60 frames; a fixed
        // 16 would lose 40 ms each second.
        const std::int64_t length = (frames_ * 1000) / frameRate - ((frames_ - 1) * 1000) / frameRate;
        // The last frame before `end` may be shorter: from a fresh start, "wait 20" makes frames
        // of 16 and 4 ms.
        const std::int64_t passes = std::min(length, end - clock_.now());
        clock_.advance(passes);
        // Sleeps until a time on a running schedule, not for a length. A frame that took long to
        // make shortens the following sleeps, so delays don't add up and the recorded sound keeps
        // pace.
        if (trueTime_) std::this_thread::sleep_until(frameEnds_ += std::chrono::milliseconds(passes));
        handset_.frame(false);
        // Looked for after every frame, so terms that appear in the middle of a wait or drag are
        // accepted there, unless the script has said "terms".
        if (const auto& terms = handset_.app.scene().menu->termsDialog; terms && !readsTerms_)
            terms->accept();
        const auto* alert = handset_.phone.alerts.open();
        // An open alert is met again in each frame; comparing it with the last one prints it only
        // once.
        if (alert && alert != alert_)
            std::cout << "The system says: " << alert->title << " | " << alert->text << '\n';
        alert_ = alert;
    }

    Handset& handset_;
    stage::HandClock& clock_;
    const bool trueTime_;
    // Counts from the making of the Player, so the time spent starting the handset isn't caught up
    // on.
    std::chrono::steady_clock::time_point frameEnds_ = std::chrono::steady_clock::now();
    bool readsTerms_ = false;
    const device::Alert* alert_ = nullptr;  // the last one told of
    std::int64_t frames_ = 0;
    std::int64_t finger_ = 0;
};

// Sets everything up in the order it depends on: script, folder, saved game, recording, clock,
// event server, handset. The script is read first, so one that can't be read is refused before any
// folder is made. With -e a script file is ignored.
void play(const Arguments& arguments) {
    if (!arguments.has("-e") && arguments.rest.empty()) throw Refused("What shall be played?");
    const auto script = arguments.has("-e") ? arguments.value("-e") : readAll(arguments.rest.front());
    // Declared before all that may use it, so it is destroyed last, also when a command throws.
    const Folder folder;
    const std::filesystem::path documents = arguments.value("--documents", folder.path);
    std::filesystem::create_directories(documents);
    // Has to be in place before the handset starts. With --documents it replaces the saved game
    // that lies there.
    if (arguments.has("--save"))
        std::filesystem::copy_file(arguments.value("--save"), documents / "brontell.dat",
                                   std::filesystem::copy_options::overwrite_existing);

    std::optional<Recording> recording;
    if (arguments.has("--sound")) recording.emplace(arguments.value("--sound"), folder.path / "samples");
    stage::HandClock clock(std::stoll(arguments.value("--today", today)));
    const EventServer events(ASSETS "/events", clock);
    const Handset::Place place{.assets = ASSETS,
                               .documents = documents,
                               .openedBy = arguments.value("--open"),
                               .eventServer = events.address(),
                               .sound = recording.has_value()};
    {
        // This inner block ends the handset before save() runs, because the WAV head states the
        // size of the samples and needs the file complete. If a command is refused, the exception
        // skips save() and no WAV file is written.
        Handset handset(arguments.profile(), place, clock);
        handset.phone.http.internet = std::make_unique<device::Internet>();
        handset.phone.http.waits = true;
        handset.phone.reachability.pretend = true;
        Player(handset, clock, place.sound).play(script);
    }
    if (recording) recording->save();
}

}  // namespace

int main(int count, char** words) {
    try {
        const Arguments arguments(count, words,
                                  {"--profile", "--size", "--bars", "--language", "--save", "--documents",
                                   "--today", "--open", "--sound", "-e"});
        if (!arguments.has("--help")) {
            play(arguments);
        } else {
            std::cout << help;
            for (const device::Profile& phone : device::profiles())
                std::cout << "\n  " << phone.name << ' ' << phone.content().width << 'x'
                          << phone.content().height;
            std::cout << '\n';
        }
        return 0;
    } catch (const std::exception& refused) {
        // Also reached by what the standard library throws, such as std::stoll for a --today that
        // isn't a number or the copying of a --save file that doesn't exist. Pictures saved before
        // the failure remain.
        std::cerr << refused.what() << "\nsnap --help tells what can be asked for.\n";
        return 2;
    }
}
