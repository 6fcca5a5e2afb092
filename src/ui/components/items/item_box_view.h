#pragma once

#include "ui/components/lists/scroller_grid.h"
#include "ui/framework/view.h"

namespace ui {

// The grid of an ItemBoxViewController.
class ItemBoxView final : public PreloadedView {
public:
    Ref<ScrollerGrid> scrollerGrid;
    bool alwaysResetScroll = false;
};

}  // namespace ui
