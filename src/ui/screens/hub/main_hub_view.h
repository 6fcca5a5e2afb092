#pragma once

#include <memory>

#include "ui/framework/view.h"

namespace ui {

class TabBarView;

class MainHubView final : public CanvasView {
public:
    Ref<Node> tabHolder, widgetsHolder, inputBlocker;
    Ref<TabBarView> tabBarView;

    // The hub takes no touches for as long as the answer is kept; popups above it do.
    using InputBlockReleaser = std::shared_ptr<void>;
    [[nodiscard]] InputBlockReleaser BlockTouches();
};

}  // namespace ui
