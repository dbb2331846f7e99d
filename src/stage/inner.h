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
    bool save(const Group& root, const std::string& file);
    bool saveAlone(const Object& object, const std::string& file);
    /** From the game's units to pixels: the content is as large as fits, in the middle. */
    Transform toPixels(const Canvas& onto) const;

    const Screen& screen;
    RendererRef renderer;
    std::unique_ptr<Canvas> canvas;
    Sheets sheets;
    Fonts fonts;
    std::vector<std::weak_ptr<Sprite>> playing;
};

}  // namespace stage
