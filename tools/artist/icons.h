// The Noto drawings: thousands of things as vector icons, each on a ground of 128 by 128. Their file is
// large, so it is only looked through for where each icon stands, and an icon is read when it is drawn.
#pragma once

#include <filesystem>
#include <map>
#include <mutex>
#include <string>
#include <string_view>

namespace artist {

struct Box {
    double x = 0, y = 0, w = 0, h = 0;
};

class Icons {
  public:
    /** `memory` is a folder where measured icons are remembered. */
    Icons(const std::filesystem::path& file, std::filesystem::path memory);
    ~Icons();
    Icons(const Icons&) = delete;
    Icons& operator=(const Icons&) = delete;

    /** The SVG inside an icon, or a Mistake with names that come close. */
    std::string body(const std::string& name) const;
    /** What the drawing covers of its ground. */
    Box box(const std::string& name);

  private:
    std::string_view find(const std::string& name) const;
    std::string suggestions(const std::string& name) const;

    std::string_view text_;
    std::map<std::string_view, std::string_view> bodies_;  // still escaped, as they stand in the file
    std::map<std::string_view, std::string_view> aliases_;
    std::filesystem::path memory_;
    std::mutex lock_;
    std::map<std::string, Box> boxes_;
    bool measured_ = false;
};

/** What recolours an icon; its darkest and lightest parts may have colours of their own. */
struct Tint {
    std::string colour, shade, shine;
};

/** Gives every colour of an icon the hue of the tint and keeps its light and shade. */
std::string tinted(const std::string& body, const Tint& tint);

}  // namespace artist
