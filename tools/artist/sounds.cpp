/*
 * Queues one piece of work for each file that the table of sounds names; when it runs, outside
 * programs build the sound and pack it. Tunes and recipes of notes go through abc2midi and
 * fluidsynth, layered noises through sox alone, and all of them meet in one last sox step. What
 * passes between the programs lies in the memory files of one Workbench, under fixed names such as
 * tune and played, so the steps must run in order. The cache key holds the whole recipe, so a
 * changed recipe asks for a new key.
 */
#include "sounds.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <fstream>
#include <map>
#include <regex>
#include <sstream>
#include <utility>

#include "expression.h"
#include "paint.h"

extern char** environ;

namespace artist {
namespace {

constexpr std::string_view edition = "5";  // raise it when the same recipes sound otherwise than before
constexpr const char* orchestra = "/usr/share/sounds/sf2/FluidR3_GM.sf2";
constexpr const char* quality = "5";  // of the Ogg files
constexpr const char* drums = "drums";
constexpr const char* alike = "-R";  // sox: the same noise at every run
constexpr double slack = 0.05;       // beats by which a tune's last note may miss its bar

// A phone's speaker has no bass, and a tune that knocks loudly is soft in between: what lies below 100 Hz
// goes, and the peaks come down to some 12 dB above the rest.
constexpr const char* forPhones =
    "highpass 100 highpass 100 gain -n compand 0.002,0.06 6:-60,-60,-18,-18,0,-12 0 -20 0.002 "
    "gain -n gain -l 4";

using Words = std::vector<std::string>;

/** Holds the pieces of one sound, in memory: when a disk is full, sox and fluidsynth cut them short. */
class Workbench {
  public:
    Workbench() = default;
    ~Workbench() {
        for (const auto& [name, handle] : pieces_) ::close(handle);
    }
    Workbench(const Workbench&) = delete;
    Workbench& operator=(const Workbench&) = delete;

    // The first use of a name makes the memory file, later ones find it again. The descriptor
    // isn't closed on exec, so the path also works in the programs that run() starts. They share
    // it by number, and the file lives until the Workbench closes it.
    std::string operator[](const std::string& name) {
        const auto [piece, isNew] = pieces_.try_emplace(name);
        if (isNew) piece->second = ::memfd_create(name.c_str(), 0);
        return "/dev/fd/" + std::to_string(piece->second);
    }

  private:
    std::map<std::string, int> pieces_;
};

/** Runs a program and complains in its own words when it fails. */
void run(const Words& words, Workbench& bench) {
    const std::string log = bench["log"];
    posix_spawn_file_actions_t streams;
    posix_spawn_file_actions_init(&streams);
    posix_spawn_file_actions_addopen(&streams, 0, "/dev/null", O_RDONLY, 0);
    // Emptied at every run, so that the words of an earlier program aren't taken for this one's;
    // errors go to the same place.
    posix_spawn_file_actions_addopen(&streams, 1, log.c_str(), O_WRONLY | O_TRUNC, 0);
    posix_spawn_file_actions_adddup2(&streams, 1, 2);
    std::vector<char*> arguments;
    for (const std::string& word : words) arguments.push_back(const_cast<char*>(word.c_str()));
    arguments.push_back(nullptr);
    pid_t process = 0;
    // The result is the error number itself, 0 when the program started; errno isn't used.
    const int refused =
        ::posix_spawnp(&process, words[0].c_str(), &streams, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&streams);
    if (refused) throw Mistake(words[0] + " can't be started: tools/setup installs it");
    int state = 0;
    ::waitpid(process, &state, 0);
    // Read only after the wait, when the program has said all it will say.
    const std::string said = readFile(log);
    // Without room for its temporary files sox says so, but ends as if all were well.
    if (state != 0 || said.find("sox FAIL") != std::string::npos) throw Mistake(words[0] + " fails: " + said);
}

Words wordsOf(const std::string& text) {
    std::istringstream stream(text);
    Words words;
    for (std::string word; stream >> word;) words.push_back(word);
    return words;
}

Words operator+(Words words, const Words& more) {
    words.insert(words.end(), more.begin(), more.end());
    return words;
}

/** How long a MIDI file lasts, up to the end of its last beat. Its tempo never changes. */
double secondsOf(const std::string& midi) {
    // Past the end it reads zeros, so a file cut short can't lead outside the string.
    const auto byte = [&](size_t at) { return at < midi.size() ? static_cast<unsigned char>(midi[at]) : 0U; };
    // MIDI numbers have their highest byte first: 0x01 0xe0 is 480.
    const auto number = [&](size_t at, int bytes) {
        unsigned value = 0;
        for (int i = 0; i < bytes; ++i) value = value << 8 | byte(at + static_cast<size_t>(i));
        return value;
    };
    // Ticks per quarter note, from the header; the tracks begin right after it, at 14.
    const double division = number(12, 2);
    // Half a second a beat is what MIDI takes when no tempo is given.
    double beat = 0.5, longest = 0;
    for (size_t track = 14; track + 8 <= midi.size(); track += 8 + number(track + 4, 4)) {
        const size_t end = track + 8 + number(track + 4, 4);
        unsigned ticks = 0, status = 0, sounding = 0;
        for (size_t at = track + 8; at < end;) {
            // Seven bits a byte, and a set top bit says that more follow: 0x83 0x60 is 3 * 128 +
            // 96 = 480.
            const auto variable = [&] {
                unsigned value = 0;
                while (true) {
                    const unsigned next = byte(at++);
                    value = value << 7 | (next & 127);
                    if (next < 128 || at >= end) return value;
                }
            };
            ticks += variable();
            // A byte below 128 is already data: the event then has the same status as the one
            // before it.
            if (byte(at) >= 128) status = byte(at++);
            if (status == 0xff) {
                const unsigned kind = byte(at++), length = variable();
                // The tempo is in microseconds a beat, so 500000 becomes 0.5.
                if (kind == 0x51) beat = number(at, 3) / 1e6;
                at += length;
            } else if (status == 0xf0 || status == 0xf7) {
                at += variable();
            } else {
                // Only channel events count; the mark that ends a track may come later and must
                // not lengthen the tune.
                sounding = ticks;
                // Program changes and channel pressure carry one data byte, the other channel
                // events two.
                at += status >> 4 == 0xc || status >> 4 == 0xd ? 1 : 2;
            }
        }
        longest = std::max(longest, sounding / division);
    }
    // Rounded up to whole beats after the slack is taken off: 16.03 beats stay 16, while 15.5
    // become 16 as well. Without the slack, 16.03 would become 17 and leave a silent beat in the
    // loop.
    return std::ceil(longest - slack) * beat;
}

void play(const std::string& score, const std::string& rate, Workbench& bench) {
    // The stream is a temporary that closes at the end of this statement, so the score is complete
    // before abc2midi opens it.
    std::ofstream(bench["score"]) << score;
    run({"abc2midi", bench["score"], "-o", bench["tune"]}, bench);
    run({"fluidsynth", "-ni", "-q", "-F", bench["played"], "-T", "wav", "-O", "s24", "-r", rate, "-g", "0.3",
         orchestra, bench["tune"]},
        bench);
}

/** What still rings when the tune is over is laid under its beginning, as if it had gone round before.
   Effects remember what they heard, too: they get three rounds, and the second is kept. */
void closeLoop(Workbench& bench, const Words& effects) {
    // Measured on the notes in the MIDI file, since the played sound goes on ringing after them.
    // play() must have run before.
    const std::string length = written(secondsOf(readFile(bench["tune"])));
    run({"sox", alike, bench["played"], "-t", "wav", bench["once"], "trim", "0", length}, bench);
    run({"sox", alike, bench["played"], "-t", "wav", bench["rest"], "trim", length}, bench);
    const std::string round = bench["round"];
    // Given volumes stop sox from turning each input down as it mixes.
    run({"sox", alike, "-m", "-v", "1", bench["once"], "-v", "1", bench["rest"], "-t", "wav", round}, bench);
    // With a tune of 8 seconds this keeps seconds 8 to 16 of 24. The result takes the place of the
    // played sound, where makeSound looks for it.
    run(Words{"sox", alike, round, round, round, "-t", "wav", bench["played"]} + effects +
            wordsOf(forPhones) + Words{"trim", length, length},
        bench);
}

std::string faster(const std::string& score, double times) {
    static const std::regex tempo("(\nQ: *1/4 *= *)([0-9]+)");
    std::smatch found;
    // At the tempo as written, a tune needs no Q line at all.
    if (times == 1) return score;
    if (!std::regex_search(score, found, tempo)) throw Mistake("the tune has no line such as Q:1/4=120");
    // Only the number changes: Q:1/4=120 at 1.5 times becomes Q:1/4=180.
    return found.prefix().str() + found[1].str() + written(std::round(std::stod(found[2]) * times)) +
           found.suffix().str();
}

// The field by picks the way through makeSound: loop, tune, sox, drums, or else the number of a
// MIDI program. A score that isn't empty marks a loop or a tune there.
struct Recipe {
    std::string by, what, volume, rate;
    std::string score;  // of tunes
};

void makeSound(const Recipe& recipe, const std::string& kind, const std::filesystem::path& file) {
    Workbench bench;
    const size_t bar = recipe.what.find('|');
    Words effects;
    // The words after the bar are sox effects; fuller stands for the whole chain that suits
    // phones.
    for (const std::string& word : bar == std::string::npos ? Words() : wordsOf(recipe.what.substr(bar + 1)))
        effects = effects + (word == "fuller" ? wordsOf(forPhones) : Words{word});
    if (!recipe.score.empty()) {
        play(recipe.score, recipe.rate, bench);
        // closeLoop applies the effects inside its three rounds, so they are taken away here and
        // the last step doesn't apply them twice.
        if (recipe.by == "loop") closeLoop(bench, std::exchange(effects, {}));
    } else if (recipe.by == "sox") {
        Words layers{"sox", alike, "-m"};
        int count = 0;
        for (const std::string& layer : split(recipe.what, '+')) {
            const std::string name = bench["layer" + std::to_string(++count)];
            // Each layer is made from no input at all, on one channel, into a memory file of its
            // own.
            run(Words{"sox", alike, "-n", "-r", recipe.rate, "-c", "1", "-t", "wav", name} + wordsOf(layer),
                bench);
            layers = layers + Words{"-v", "1", name};
        }
        // sox can't mix a single input, so one layer is just copied; the last word is its name.
        if (count == 1) layers = {"sox", alike, layers.back()};
        run(layers + Words{"-t", "wav", bench["played"]}, bench);
    } else {
        // Channel 10 is the one for percussion in General MIDI.
        const std::string voice = recipe.by == drums ? "%%MIDI channel 10" : "%%MIDI program " + recipe.by;
        play("X:1\nM:none\nL:1/16\nQ:1/4=120\nK:C\n" + voice + "\n" + recipe.what.substr(0, bar) + "\n",
             recipe.rate, bench);
        // The recipe's own effects come after the silence at the start is cut and the channels are
        // made one.
        effects = Words{"silence", "1", "0", "0.5%", "remix", "-"} + effects;
    }
    // The volume comes last, as the level in decibels to which the peak is brought, so no effect
    // can shift it afterwards.
    run(Words{"sox", alike, bench["played"], "-C", quality, "-t", kind, bench["done"]} + effects +
            Words{"gain", "-n", recipe.volume},
        bench);
    replaceFile(file, readFile(bench["done"]));
}

}  // namespace

void makeSounds(const Table& table, const std::filesystem::path& tunes, const Cache& cache,
                const std::filesystem::path& out, std::vector<std::function<void()>>& work,
                std::set<std::string>& made) {
    for (size_t row = 0; row < table.rows.size(); ++row) {
        // The exchange below hands this to the row's first file and leaves 48000 for those after
        // it.
        std::string rate = "22050";  // of a row's first file
        for (const std::string& name : wordsOf(table.at(row, "files"))) {
            std::filesystem::path target = name;
            if (target.extension() == ".mp3") target.replace_extension(".ogg");  // the phone plays the others
            // The name goes in as the table has it, even where the file itself gets the ending
            // .ogg.
            made.insert(name);
            // The table and the cache are held by reference and must outlive the work; what
            // changes with the loops is copied.
            work.emplace_back([&table, &cache, row, name, rate = std::exchange(rate, "48000"),
                               target = out / target, tunes] {
                Recipe recipe{table.at(row, "made by"), table.at(row, "recipe"), table.at(row, "volume"),
                              rate, ""};
                try {
                    if (recipe.by == "loop" || recipe.by == "tune") {
                        // A recipe is a file name and perhaps a factor for the tempo. An empty one
                        // makes at(0) throw, and the catch below adds the row to that message.
                        const Words words = wordsOf(recipe.what.substr(0, recipe.what.find('|')));
                        recipe.score =
                            faster(readFile(tunes / words.at(0)), words.size() > 1 ? std::stod(words[1]) : 1);
                    }
                    // The score is in the key as text with its tempo already changed, so editing
                    // the tune file changes the key too.
                    const std::string key = Key()
                                                .add("sound")
                                                .add(edition)
                                                .add(recipe.by)
                                                .add(recipe.what)
                                                .add(recipe.volume)
                                                .add(recipe.rate)
                                                .add(recipe.score)
                                                .text();
                    cache.provide(key, target, [&](const std::filesystem::path& file) {
                        makeSound(recipe, target.extension().string().substr(1), file);
                    });
                } catch (const std::exception& fault) {
                    throw Mistake(table.place(row), name + ": " + fault.what());
                }
            });
        }
    }
}

}  // namespace artist
