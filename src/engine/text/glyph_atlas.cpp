#include "engine/text/glyph_atlas.h"

#include <algorithm>

namespace engine {

GlyphAtlas::Place GlyphAtlas::Add(const Image& picture) {
    if (x_ + picture.width > side_) {
        x_ = 0;
        y_ += rowHeight_;
        rowHeight_ = 0;
    }
    if (!page_ || y_ + picture.height > side_) {
        page_ = Texture::Dynamic(side_, side_, channels_, name_);
        x_ = y_ = rowHeight_ = 0;
    }
    page_->Update(x_, y_, picture);
    const float side = static_cast<float>(side_);
    const Place place{page_,
                      {static_cast<float>(x_) / side, static_cast<float>(y_) / side,
                       static_cast<float>(picture.width) / side, static_cast<float>(picture.height) / side}};
    x_ += picture.width + 1;
    rowHeight_ = std::max(rowHeight_, picture.height + 1);
    return place;
}

}  // namespace engine
