#pragma once

#include "engine/scene/component.h"

namespace ui {

// Makes the BasicButton on its node the device's back key. A screen that listens to the button takes it over, so that
// one tap never goes back twice.
class BackButton final : public engine::Component {
public:
    static void RequestBack();
};

}  // namespace ui
