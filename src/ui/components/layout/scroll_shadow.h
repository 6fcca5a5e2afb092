#pragma once

#include "engine/motion/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/scroll_view.h"

namespace ui {

// The shadow at a list's top edge, there while rows are scrolled away under it. It follows the list that it stands in
// or beside.
class ScrollShadow final : public engine::Widget {
public:
    void OnEnabled() override;
    void OnDisabled() override { scrolled_ = {}; }

private:
    void Follow(const engine::ScrollView& list);

    bool isShowingShadow_ = false;
    engine::Subscription scrolled_;
    engine::OwnedTween shadowTween_;
};

}  // namespace ui
