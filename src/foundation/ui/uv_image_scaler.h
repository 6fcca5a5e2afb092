#pragma once

#include "engine/scene/ref.h"
#include "engine/ui/picture.h"

namespace foundation {

// Makes a picture show the part of its texture that lies under it on a larger picture: a window onto the same image.
class UVImageScaler final : public engine::Component {
public:
    engine::Ref<engine::Picture> Image;
    engine::Ref<engine::Picture> OriginalImage;

    void SetUVRect();
};

}  // namespace foundation
