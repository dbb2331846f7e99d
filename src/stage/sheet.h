// Pictures cut into equal frames, and the lists that give the frames their names. Frames run left to
// right, then down, and are counted from 1.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "stage/geometry.h"

namespace stage {

class Texture;

/** What the drawings call a frame, or several in a row. */
struct FrameName {
    std::string name;
    int first = 1;
    int count = 1;
};

/** A picture file and how it is cut. Its sizes are those of the game, not of the file. */
struct Sheet {
    std::shared_ptr<Texture> texture;
    std::string path;
    double frameWidth = 0;
    double frameHeight = 0;
    int count = 1;
    int columns = 1;
    double border = 0;     // free units around every frame
    double fileWidth = 0;  // of the whole file, in the game's units
    double fileHeight = 0;
    std::vector<FrameName> names;

    /** False when the file is missing, broken or of another size than expected. */
    bool usable() const;
    /** The place of a frame within the file, from 0 to 1. */
    Bounds frame(int number) const;
};
using SheetRef = std::shared_ptr<const Sheet>;

/** A named row of frames: one picture, or a moving one. */
struct Row {
    std::string name;
    SheetRef sheet;
    int first = 1;
    int count = 1;
    double time = 0;  // milliseconds for one run
    int loops = 0;    // 0 is for ever
};

/** The rows that a sprite can show. A sprite copies its list when it is made. */
class Frames {
  public:
    Frames() = default;
    explicit Frames(const SheetRef& sheet) { add(sheet); }

    /** All frames of a sheet, by the names that the drawings gave them, else by their numbers. The first
        sheet of a list also gives a row "" of all its frames. */
    Frames& add(const SheetRef& sheet);
    /** Replaces a row of the same name. */
    Frames& add(Row row);
    const Row* find(std::string_view name) const;
    const std::vector<Row>& rows() const { return rows_; }
    bool empty() const { return rows_.empty(); }

  private:
    std::vector<Row> rows_;
};

}  // namespace stage
