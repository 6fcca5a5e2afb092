#pragma once

#include <vector>

#include "engine/core/geometry.h"
#include "engine/render/texture.h"

namespace engine {

// Textures that small pictures are put into as they come. Another texture is begun when one is full.
class GlyphAtlas {
public:
    GlyphAtlas(int width, int height, int channels, const char* name)
        : width_(width), height_(height), channels_(channels), name_(name) {}

    struct Place {
        TextureRef texture;
        Rect uv;
    };
    Place Add(const Image& picture);

private:
    int width_, height_, channels_;
    const char* name_;
    TextureRef page_;
    int x_ = 0, y_ = 0, rowHeight_ = 0;
};

}  // namespace engine
