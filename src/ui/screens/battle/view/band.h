#pragma once

#include <vector>

#include "engine/motion/tween.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/widget.h"

namespace ui {

using namespace engine;

// A band that opens across the screen for a great moment of the battle.
class Band : public Widget {
public:
    std::vector<Ref<RectTransform>> comeIn;  // each from the side on which it stands

    void OnCreated() override;

    void Open();
    void OpenFor(float seconds);
    // Not before it has been seen: bands that come and go several times a second would flash.
    void Close();

private:
    std::vector<Vec2> places_;
    OwnedTween closing_;
    double opened_ = 0;
};

}  // namespace ui
