#pragma once

#include "engine/ui/widget.h"

namespace ui {

using namespace engine;

// Lets a piece that is drawn at one size stand in any: scales its first child until that just fits.
class ScaleToFit final : public Widget {
public:
    void OnEnabled() override { OnResized(); }
    void OnResized() override;
};

}  // namespace ui
