#pragma once

#include "engine/ui/picture.h"

namespace ui {

// Lets stripes run through a progress bar. The element is the mask; the stripes have to repeat within its width.
class ProgressTextureScroller final : public engine::Widget {
public:
    engine::Ref<engine::Picture> progressImage;
    float stripeVelocity = -60;

    void OnUpdate() override;

private:
    float offset_ = 0;
};

}  // namespace ui
