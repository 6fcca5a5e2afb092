#pragma once

#include <cstdint>

#include "engine/motion/tween.h"
#include "foundation/ui/smart_text.h"

namespace ui {

// A number that runs up or down to its new value. <CountingNumber id="power" style="heading" around="power_n"/>
class CountingNumber final : public foundation::SmartText {
public:
    foundation::NumberType numberType = foundation::NumberType::Middle;
    engine::TextKey around;  // a text with the number at its {0}
    float duration = 0.6f;
    float gainDelay = 0;  // until what was won has flown here

    void Show(std::int64_t number);
    // From what is shown; the first number that it gets is just shown. Told again, it goes on.
    engine::Tween CountTo(std::int64_t number);

private:
    void Write(std::int64_t number);

    std::optional<std::int64_t> shown_;
    std::int64_t goal_ = 0;
    engine::Tween run_;
};

}  // namespace ui
