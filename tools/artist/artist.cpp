// Draws the game's pictures from the sources in art/, and draws again only what changed.
//
//   artist                                draws everything into build/assets
//   artist --only heads                   draws the sheets whose path holds "heads" (* stands for anything)
//   artist --contact /tmp/look.png heads  draws them and puts all their frames on one picture, to look at
//   artist --missing                      draws everything and tells what in assets.tsv nobody drew yet
//   artist --names src                    draws everything; fails when the source names a file nobody drew
//
// --art and --out choose other folders than art and build/assets.

#include <fnmatch.h>
#include <sys/file.h>
#include <unistd.h>

#include <fcntl.h>
#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <iostream>
#include <nlohmann/json.hpp>
#include <set>

#include "assets.h"
#include "contact.h"
#include "drawing.h"
#include "fonts.h"
#include "names.h"
#include "paint.h"
#include "sounds.h"
#include "sources.h"
#include "work.h"

namespace artist {
namespace {

// Goes into every key: raise it when the same sources give other pictures than before.
constexpr std::string_view edition = "1";

// An empty contact or source means that the option wasn't given, and an empty only wants every
// sheet, which run() treats as a full run.
struct Wishes {
    std::filesystem::path art = "art", out = "build/assets", contact, source;
    std::vector<std::string> only;
    bool missing = false;
};

// Reads the words from left to right: a second --art or --out replaces the first, while patterns
// add up, whether they follow --only or stand alone.
Wishes readWishes(const std::vector<std::string>& words) {
    Wishes wishes;
    for (size_t i = 0; i < words.size(); ++i) {
        // Takes the word after the current one and moves i onto it, so the loop doesn't read that
        // word again as an option or a pattern.
        const auto next = [&] {
            if (i + 1 == words.size()) throw Mistake(words[i] + " needs a word after it");
            return words[++i];
        };
        if (words[i] == "--art")
            wishes.art = next();
        else if (words[i] == "--out")
            wishes.out = next();
        else if (words[i] == "--contact")
            wishes.contact = next();
        else if (words[i] == "--only")
            wishes.only.push_back(next());
        else if (words[i] == "--names")
            wishes.source = next();
        else if (words[i] == "--missing")
            wishes.missing = true;
        else if (words[i].starts_with("-"))
            throw Mistake("artist doesn't know " + words[i]);
        else
            wishes.only.push_back(words[i]);
    }
    // Waits until the loop is done, because the patterns may stand before or after --contact.
    if (!wishes.contact.empty() && wishes.only.empty())
        throw Mistake("--contact needs the sheets to show: artist --contact look.png heads");
    // The stamp holds these paths as text, so "art" and "./art" have to become the same one.
    wishes.art = std::filesystem::absolute(wishes.art).lexically_normal();
    // "art/" keeps its slash at the end when it's made normal, and such a path has no filename;
    // parent_path() cuts the slash off.
    if (!wishes.art.has_filename()) wishes.art = wishes.art.parent_path();
    return wishes;
}

// A pattern may match anywhere in the path. With flags of 0 a * also runs across slashes, so
// "heads" finds "img/heads/a.png".
bool wanted(const Wishes& wishes, const std::string& path) {
    return wishes.only.empty() ||
           std::any_of(wishes.only.begin(), wishes.only.end(), [&](const std::string& pattern) {
               return ::fnmatch(("*" + pattern + "*").c_str(), path.c_str(), 0) == 0;
           });
}

/** Two builds may want to draw at once: the second waits for the first. */
class Turn {
  public:
    // flock() blocks until the other holder lets go, so the constructor returns only when it's
    // this build's turn.
    explicit Turn(const std::filesystem::path& folder) {
        std::filesystem::create_directories(folder);
        // O_CLOEXEC closes the handle in programs started from here; one that inherited it would
        // keep the lock for as long as it runs.
        handle_ = ::open((folder / ".lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0666);
        if (handle_ < 0 || ::flock(handle_, LOCK_EX) != 0)
            throw Mistake((folder / ".lock").string() + " can't be locked");
    }
    // Closing the handle gives the lock back. The file stays, as its being there means nothing.
    ~Turn() { ::close(handle_); }
    // A copy would close the same handle and so end the turn too early.
    Turn(const Turn&) = delete;
    Turn& operator=(const Turn&) = delete;

  private:
    int handle_ = -1;
};

/** Everything that the last full run read, by size and time: when none of it changed, there's nothing to do.
 */
std::string stampOf(const Wishes& wishes) {
    Key key;
    std::vector<std::string> files;
    // Path, size and time make one entry, so a file that is added, removed, renamed or edited
    // changes the stamp.
    const auto note = [&](const std::filesystem::path& file) {
        const auto time = std::filesystem::last_write_time(file).time_since_epoch().count();
        files.push_back(file.string() + ' ' + std::to_string(std::filesystem::file_size(file)) + ' ' +
                        std::to_string(time));
    };
    // Without --names the source is empty and left out, so runs with and without it have different
    // stamps when the source folder holds files.
    for (const std::filesystem::path& root : {wishes.art, wishes.source}) {
        if (root.empty()) continue;
        for (auto at = std::filesystem::recursive_directory_iterator(root);
             at != std::filesystem::recursive_directory_iterator(); ++at) {
            // Its files don't enter the stamp, and the walk doesn't go down into it.
            if (at->path().filename() == "node_modules")
                at.disable_recursion_pending();
            else if (at->is_regular_file())
                note(at->path());
        }
    }
    // The running program counts as a source too: once it's built anew, everything is looked at
    // again.
    note("/proc/self/exe");
    // A directory is walked in no promised order, and the key depends on the order.
    std::sort(files.begin(), files.end());
    for (const std::string& file : files) key.add(file);
    return key.text();
}

// Frame i goes to column i % columns and row i / columns, inside its border. With 4 columns and
// cells of 12 by 12 including a border of 1, frame 5 starts at 13, 13 in units, which is pixel 26,
// 26 at scale 2.
void paintSheet(const Asset& asset, const std::vector<std::string>& frames,
                const std::filesystem::path& file) {
    Picture picture(asset.columns * asset.cellWidth() * asset.scale,
                    asset.rows() * asset.cellHeight() * asset.scale);
    for (int i = 0; i < asset.count; ++i) {
        const std::string& svg = frames[static_cast<size_t>(i)];
        // When a sheet has names, drawFrames() lets frames that no name covers stay empty; their
        // cells are skipped here.
        if (svg.empty()) continue;
        const int x = i % asset.columns * asset.cellWidth() + asset.border;
        const int y = i / asset.columns * asset.cellHeight() + asset.border;
        const double k = asset.scale;
        picture.draw(svg, {x * k, y * k, asset.width * k, asset.height * k}, k);
    }
    picture.save(file);
}

// Finds the row for a sheet and refuses what can't be painted, before any frame is drawn.
const Asset& assetOf(const Assets& assets, const SheetSource& sheet) {
    const auto found = assets.find(sheet.path);
    if (found == assets.end())
        throw Mistake(sheet.document->place(sheet.node), "assets.tsv doesn't list '" + sheet.path + "'");
    const Asset& asset = found->second;
    if (!asset.drawn())
        throw Mistake(sheet.document->place(sheet.node), "'" + sheet.path + "' isn't a picture");
    // Points at the row of the table instead of the drawing, because the size has to be filled in
    // there.
    if (asset.width == 0 || asset.height == 0)
        throw Mistake(asset.place, "'" + sheet.path + "' has no size yet: fill in frame_w and frame_h");
    return asset;
}

// The frames are written as SVG on every call, and the key is made from that text. A changed part
// or colour therefore changes the key as soon as it changes a frame.
void drawSheet(const Sources& sources, const Assets& assets, const SheetSource& sheet, const Cache& cache,
               const std::filesystem::path& out) {
    const Asset& asset = assetOf(assets, sheet);
    const std::vector<std::string> frames = drawFrames(sources, sheet, asset);
    Key key;
    key.add(edition);
    // Whatever paintSheet() uses of the asset must go into the key. The count is in it through the
    // frames, one entry for each; the names stay out, as they don't touch the picture.
    for (int number : {asset.width, asset.height, asset.columns, asset.border, asset.scale})
        key.add(std::to_string(number));
    for (const std::string& frame : frames) key.add(frame);
    cache.provide(key.text(), out / asset.path,
                  [&](const std::filesystem::path& file) { paintSheet(asset, frames, file); });
}

// Sizes are in units and without the border. A name becomes a list of name, first frame counted
// from 1, and count: "anim=3..8" gives ["anim", 3, 6].
nlohmann::json described(const Asset& asset) {
    nlohmann::json names = nlohmann::json::array();
    for (const NamedRow& row : asset.names) names.push_back({row.name, row.first, row.count});
    return {{"frame", {asset.width, asset.height}},
            {"count", asset.count},
            {"columns", asset.columns},
            {"border", asset.border},
            {"scale", asset.scale},
            {"names", names}};
}

/** What people write is read as it stands: the game's words, and when which event runs. */
void handOver(const std::string& folder, const std::filesystem::path& art, const std::filesystem::path& out) {
    if (!std::filesystem::is_directory(art / folder)) return;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(art / folder)) {
        if (!entry.is_regular_file()) continue;
        // Keeps the folders below art: art/text/de/a.txt becomes text/de/a.txt in out.
        const auto to = out / entry.path().lexically_relative(art);
        std::filesystem::create_directories(to.parent_path());
        replaceFile(to, readFile(entry.path()));
    }
}

/** One run: what there is to draw, what was made of it, and what went wrong. */
class Run {
  public:
    // Keeps references to wishes and cache, so both must outlive the run. A broken assets.tsv
    // throws here and ends it, while faults in the sources are collected and told at the end.
    Run(const Wishes& wishes, const Cache& cache)
        : wishes_(wishes),
          cache_(cache),
          assets_(readAssets(wishes.art / "assets.tsv", "art/assets.tsv")),
          sources_(wishes.art, cache.folder()),
          faults_(sources_.faults()) {}

    /** Draws the wanted sheets; letters and sounds are made when everything is wanted. */
    void make() {
        // Comes first, as it fills sheets_ for the work below and drawn_ for list().
        chooseSheets();
        std::vector<std::function<void()>> work, slow;
        const Table fonts = readTable(wishes_.art / "fonts.tsv", "art/fonts.tsv");
        const Table sounds = readTable(wishes_.art / "sounds.tsv", "art/sounds.tsv");
        // Called for a partial run too, because list() needs fonts_ and tellMissing() needs made_.
        // The jobs in slow are then dropped.
        makeFonts(fonts, wishes_.art / "node_modules", sources_.letters(), cache_, wishes_.out, slow, fonts_);
        makeSounds(sounds, wishes_.art / "music", cache_, wishes_.out, slow, made_);
        if (wishes_.only.empty()) work = std::move(slow);
        for (const SheetSource* sheet : sheets_)
            work.emplace_back([this, sheet] { drawSheet(sources_, assets_, *sheet, cache_, wishes_.out); });
        // Faults come back as text, so the run goes on to write its list even when a sheet has
        // failed.
        for (std::string& fault : doAll(work)) faults_.push_back(std::move(fault));
    }

    /** Tells the game what there is. */
    void list() {
        handOver("text", wishes_.art, wishes_.out);
        handOver("events", wishes_.art, wishes_.out);
        nlohmann::json pictures = nlohmann::json::object();
        // drawn_ holds the unwanted sheets as well, so a run for "heads" still lists the pictures
        // that earlier runs left in out. An old file that no source draws any more isn't listed.
        for (const auto& [path, asset] : assets_)
            if (drawn_.contains(path) && std::filesystem::exists(wishes_.out / path)) {
                pictures[path] = described(asset);
                made_.insert(path);
            }
        for (const auto& [name, file] : fonts_) made_.insert(name);
        const nlohmann::json all = {{"pictures", pictures}, {"fonts", fonts_}};
        replaceFile(wishes_.out / "assets.json", all.dump(1));
    }

    // Needs list() before it, which completes made_. What it tells is no fault and doesn't change
    // the exit code.
    void tellMissing() const {
        for (const auto& [path, asset] : assets_)
            if (!made_.contains(path)) std::cout << "nobody made " << path << '\n';
    }

    // Needs a complete made_ as well, but its findings are faults and make the run fail.
    void checkNames() {
        for (std::string& fault : unmadeNames(wishes_.source, assets_, made_))
            faults_.push_back(std::move(fault));
    }

    // Takes the wanted sheets whose files are in out. They come into made_ through list(), which
    // walks assets_, so find() meets an entry for them.
    void showContacts() const {
        std::vector<const Asset*> shown;
        for (const SheetSource* sheet : sheets_)
            if (made_.contains(sheet->path)) shown.push_back(&assets_.find(sheet->path)->second);
        // sheets_ is ordered by size, which would look random on the page.
        std::sort(shown.begin(), shown.end(),
                  [](const Asset* a, const Asset* b) { return a->path < b->path; });
        contactSheet(sources_, shown, wishes_.out, wishes_.contact);
    }

    /** True when nothing went wrong. */
    bool report() {
        // unique() removes only neighbours, so equal faults must be sorted next to each other
        // first.
        std::sort(faults_.begin(), faults_.end());
        faults_.erase(std::unique(faults_.begin(), faults_.end()), faults_.end());
        for (const std::string& fault : faults_) std::cerr << fault << '\n';
        if (!faults_.empty())
            std::cerr << faults_.size() << (faults_.size() == 1 ? " mistake\n" : " mistakes\n");
        return faults_.empty();
    }

  private:
    // The first sheet for a path wins; a second one is a fault and isn't drawn. The pointers reach
    // into sources_, which stays as it is while the run lives.
    void chooseSheets() {
        for (const SheetSource& sheet : sources_.sheets()) {
            const auto [before, fresh] = drawn_.emplace(sheet.path, &sheet);
            if (!fresh)
                faults_.push_back(placeOf(sheet) + ": '" + sheet.path + "' is drawn in " +
                                  placeOf(*before->second) + " too");
            else if (wanted(wishes_, sheet.path))
                sheets_.push_back(&sheet);
        }
        // The largest first, so that no core is left with one of them at the end.
        std::stable_sort(sheets_.begin(), sheets_.end(),
                         [this](const SheetSource* a, const SheetSource* b) { return area(*a) > area(*b); });
    }

    static std::string placeOf(const SheetSource& sheet) { return sheet.document->place(sheet.node).text(); }

    // A path that assets.tsv doesn't list counts as 0 and goes to the end; assetOf() tells of it
    // when its turn comes.
    int area(const SheetSource& sheet) const {
        const auto found = assets_.find(sheet.path);
        return found == assets_.end() ? 0 : found->second.width * found->second.height * found->second.count;
    }

    const Wishes& wishes_;
    const Cache& cache_;
    const Assets assets_;
    const Sources sources_;
    // Must stay below sources_, because members are set up in this order and it starts with the
    // faults found there.
    std::vector<std::string> faults_;
    std::vector<const SheetSource*> sheets_;           // the wanted ones
    std::map<std::string, const SheetSource*> drawn_;  // all that somebody drew, by their file
    std::map<std::string, std::string> fonts_;         // the file behind each name
    // Grows in make() and list(); tellMissing(), checkNames() and showContacts() read it
    // afterwards.
    std::set<std::string> made_;
};

int run(const Wishes& wishes) {
    const auto start = std::chrono::steady_clock::now();
    // Taken before the stamp is looked at: a build that had to wait then finds the stamp of the
    // first one and has nothing left to do.
    const Turn turn(wishes.out);
    const bool full = wishes.only.empty();
    const std::filesystem::path stampFile = wishes.out / ".stamp";
    // Taken before the sources are read. A file that is saved during the run then makes the next
    // stamp differ, and the next run picks it up.
    const std::string stamp = full ? stampOf(wishes) : "";
    // --missing has to run to have something to tell. --names may be skipped, since a matching
    // stamp was left by a run without faults over the same source.
    if (full && !wishes.missing && std::filesystem::exists(stampFile) && readFile(stampFile) == stamp)
        return 0;

    // An unset or empty variable leads to a folder beside out: build/assets gets build/art-cache.
    const char* shared = std::getenv("ARTIST_CACHE");
    const Cache cache(shared && *shared ? shared : wishes.out.parent_path() / "art-cache");
    std::filesystem::create_directories(cache.folder());
    Run run(wishes, cache);
    run.make();
    // Has to come before the three steps below, which all read made_.
    run.list();
    if (wishes.missing) run.tellMissing();
    if (!wishes.source.empty()) run.checkNames();
    if (!wishes.contact.empty()) run.showContacts();
    const bool well = run.report();
    // A run with faults leaves no new stamp, so the next one tells them again. A partial run has
    // no stamp to write.
    if (full && well) {
        cache.tidy();
        replaceFile(stampFile, stamp);
    }
    const std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
    // Rounds to tenths: 2.345 becomes 23.45, then 23, then 2.3.
    std::cout << cache.made() << " files made anew in " << std::round(time.count() * 10) / 10 << " s\n";
    return well ? 0 : 1;
}

}  // namespace
}  // namespace artist

// Catches what run() doesn't collect, such as an unknown option or a broken table. The exit code
// is 1 for these as well as for reported faults.
int main(int count, char** words) {
    try {
        return artist::run(artist::readWishes({words + 1, words + count}));
    } catch (const std::exception& fault) {
        std::cerr << fault.what() << '\n';
        return 1;
    }
}
