// What the stage is made of, for its own files only.
#pragma once

#include <memory>
#include <vector>

#include "stage/canvas.h"
#include "stage/letters.h"
#include "stage/stage.h"
#include "stage/texture.h"

namespace stage {

struct Stage::Inner {
    explicit Inner(const Screen& ofStage);

    void paint(const Group& root);
    void paint(const Group& root, Canvas& onto) const;
    bool save(const Group& root, const std::string& file);
    bool saveAlone(const Object& object, const std::string& file);
    /** The size of the phone's screen in the game's units, whatever the size of the window. */
    Point actual() const;
    /** From the game's units to pixels: the phone's screen is as large as fits, in the middle. */
    Transform toPixels(const Canvas& onto) const;

    const Screen& screen;
    RendererRef renderer;
    std::unique_ptr<Canvas> canvas;
    Sheets sheets;
    Fonts fonts;
    std::vector<std::weak_ptr<Sprite>> playing;
};

}  // namespace stage
