// The folder where the game keeps what must outlive it. A file is replaced whole: until the new one lies
// safely on the disk the old one stays, whatever happens to the battery.
//
//   if (auto error = documents.replace("notes.txt", text)) log(error.message());
#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <system_error>
#include <vector>

namespace device {

class Documents {
  public:
    /** Makes the folder where there is none, and again whenever it has gone. */
    explicit Documents(std::filesystem::path folder);

    std::filesystem::path path(const std::string& name) const { return folder_ / name; }

    /** A file that was never written answers std::errc::no_such_file_or_directory. */
    std::error_code read(const std::string& name, std::string& text) const;
    std::error_code replace(const std::string& name, std::string_view text);
    std::error_code rename(const std::string& from, const std::string& to);
    /** The files whose names begin so, in the order of the alphabet. */
    std::vector<std::string> startingWith(const std::string& name) const;

  private:
    std::filesystem::path folder_;
};

/** One game at a time lives in a folder, until this ends or its process does. */
class Tenancy {
  public:
    explicit Tenancy(const std::filesystem::path& folder);
    ~Tenancy();
    Tenancy(const Tenancy&) = delete;
    Tenancy& operator=(const Tenancy&) = delete;

    /** False when another one lives there already. */
    bool granted() const { return granted_; }

  private:
    int folder_;
    bool granted_;
};

}  // namespace device
