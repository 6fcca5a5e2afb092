/*
 * Packs pictures side by side into rows, each as high as its highest picture, and does not reuse
 * room. When neither the row nor the texture has space left, a new texture takes over, while
 * places handed out earlier keep referring to the old one.
 */
#include "engine/text/glyph_atlas.h"

#include <algorithm>

namespace engine {

GlyphAtlas::Place GlyphAtlas::Add(const Image& picture) {
    if (x_ + picture.width > width_) {
        x_ = 0;
        y_ += rowHeight_;
        rowHeight_ = 0;
    }
    if (!page_ || y_ + picture.height > height_) {
        page_ = Texture::Dynamic(width_, height_, channels_, name_);
        x_ = y_ = rowHeight_ = 0;
    }
    page_->Update(x_, y_, picture);
    const float width = static_cast<float>(width_), height = static_cast<float>(height_);
    const Place place{page_,
                      {static_cast<float>(x_) / width, static_cast<float>(y_) / height,
                       static_cast<float>(picture.width) / width, static_cast<float>(picture.height) / height}};
    // A free texel to the right and below keeps neighbours from shining in when the texture is
    // read between texels.
    x_ += picture.width + 1;
    rowHeight_ = std::max(rowHeight_, picture.height + 1);
    return place;
}

}  // namespace engine
