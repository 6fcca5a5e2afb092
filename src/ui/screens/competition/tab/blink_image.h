#pragma once

#include <vector>

#include "engine/ui/picture.h"
#include "engine/ui/widget.h"

namespace ui {

// The cameras in the stands: the pictures in it flash up and go out by chance, each at a pace of its own.
class BlinkImage final : public engine::Widget {
public:
    void OnCreated() override;
    void OnUpdate() override;

private:
    struct BlinkInfo {
        engine::Ref<engine::Picture> Image;
        double StartTime = 0;  // when it was last drawn whether the picture shows
        float SwitchTime = 0;  // seconds until it is drawn anew
    };
    static void Draw(BlinkInfo& info);

    std::vector<BlinkInfo> infos_;
};

}  // namespace ui
