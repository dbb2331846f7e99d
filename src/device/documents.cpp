/*
 * Reads and writes texts as files of one folder, so that a crash while writing leaves the old text
 * whole. replace writes the new text to a file beside the old one, has it flushed, and only then
 * renames it over the old. Failed system calls come back as codes taken from errno. Tenancy asks
 * for a lock on a folder, to notice another holder.
 */
#include "device/documents.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <utility>

namespace device {

namespace {

constexpr const char* unfinished = ".new";

std::error_code lastError() {
    return {errno, std::generic_category()};
}

void makeFolder(const std::filesystem::path& folder) {
    std::error_code ignored;  // the first file that is written tells what is wrong
    std::filesystem::create_directories(folder, ignored);
}

/** Closes itself. */
class File {
  public:
    File(const std::filesystem::path& path, int flags)
        : file_(::open(path.c_str(), flags | O_CLOEXEC, 0600)) {}
    ~File() {
        if (file_ >= 0) ::close(file_);
    }
    File(const File&) = delete;
    File& operator=(const File&) = delete;

    bool isOpen() const { return file_ >= 0; }

    bool write(std::string_view text) {
        while (!text.empty()) {
            // A call may take only part of the text, so the rest is tried again; an interruption
            // by a signal isn't a failure.
            ssize_t written = ::write(file_, text.data(), text.size());
            if (written < 0 && errno != EINTR) return false;
            if (written > 0) text.remove_prefix(static_cast<std::size_t>(written));
        }
        return true;
    }

    bool read(std::string& text) {
        char part[1 << 16];
        text.clear();
        while (ssize_t count = ::read(file_, part, sizeof part)) {
            if (count < 0 && errno != EINTR) return false;
            if (count > 0) text.append(part, static_cast<std::size_t>(count));
        }
        return true;
    }

    /** Waits until the disk has it. */
    bool flush() { return ::fsync(file_) == 0; }

  private:
    int file_;
};

}  // namespace

Documents::Documents(std::filesystem::path folder) : folder_(std::move(folder)) {
    makeFolder(folder_);
}

std::error_code Documents::read(const std::string& name, std::string& text) const {
    File file(path(name), O_RDONLY);
    // The code is built before the file closes, so closing can't change errno first.
    return file.isOpen() && file.read(text) ? std::error_code() : lastError();
}

std::error_code Documents::replace(const std::string& name, std::string_view text) {
    std::string fresh = name + unfinished;
    // If x.new is a folder, x.new.new is tried, since a folder can't be opened for writing.
    for (std::error_code ignored; std::filesystem::is_directory(path(fresh), ignored);) fresh += unfinished;
    makeFolder(folder_);
    {
        // The block closes the file before the rename below; an error up to here leaves the old
        // text untouched.
        File file(path(fresh), O_WRONLY | O_CREAT | O_TRUNC);
        if (!file.isOpen() || !file.write(text) || !file.flush()) return lastError();
    }
    return rename(fresh, name);
}

std::error_code Documents::rename(const std::string& from, const std::string& to) {
    if (std::rename(path(from).c_str(), path(to).c_str()) != 0) return lastError();
    File(folder_, O_RDONLY).flush();  // else a new name may be lost with the battery
    return {};
}

std::vector<std::string> Documents::startingWith(const std::string& name) const {
    std::vector<std::string> names;
    std::error_code error;
    // An error ends the search, and the names found until then are returned; a folder that can't
    // be opened gives none.
    for (std::filesystem::directory_iterator file(folder_, error), end; !error && file != end;
         file.increment(error))
        if (std::string found = file->path().filename(); found.starts_with(name)) names.push_back(found);
    std::ranges::sort(names);
    return names;
}

Tenancy::Tenancy(const std::filesystem::path& folder) {
    makeFolder(folder);
    // The lock belongs to this open folder and lasts until it is closed. Another holder makes
    // flock fail at once with EWOULDBLOCK instead of waiting.
    folder_ = ::open(folder.c_str(), O_RDONLY | O_CLOEXEC);
    // A folder that can't be locked isn't taken by anybody.
    granted_ = ::flock(folder_, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

Tenancy::~Tenancy() {
    if (folder_ >= 0) ::close(folder_);
}

}  // namespace device
