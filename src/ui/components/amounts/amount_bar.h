/*
 * An amount picker whose slider and two buttons change one stored value and report it through one
 * callback, along with which of them caused the change. Setup gives the range and the callback;
 * the value and the display follow with SetCurrentValue.
 */
#pragma once

#include <cstdint>
#include <functional>

#include "engine/ui/slider.h"
#include "ui/components/buttons/smart_button.h"

namespace ui {

// How many: a slider between a minus and a plus.
class AmountBar final : public engine::Widget {
public:
    struct ValueChangeInfo {
        std::int64_t Value = 0;
        bool ChangedFromSlide = false, ChangedFromButton = false;
    };

    engine::Ref<engine::Slider> slider;
    engine::Ref<SmartButton> decrementButton, incrementButton;
    // May be absent; the bar then works without the text.
    engine::OptionalRef<foundation::SmartText> valueRatioText;

    // Follow it with SetCurrentValue.
    void Setup(std::int64_t minValue, std::int64_t maxValue, std::function<void(ValueChangeInfo)> onValueChange);
    // Kept within the range; tells nobody.
    void SetCurrentValue(std::int64_t currentValue, bool updateSlideValue = true);
    std::int64_t Value() const { return currentValue_; }
    void NotifyValueChanged(bool changedFromSlide, bool changedFromButton);

    void OnSlide(float ratio);
    void OnDecrement() { Step(-1); }
    void OnIncrement() { Step(1); }

private:
    void Step(int by);
    // Never negative, so a reversed range counts as having no steps, which callers check before
    // they divide.
    double Steps() const { return static_cast<double>(std::max<std::int64_t>(maxValue_ - minValue_, 0)); }

    std::int64_t minValue_ = 0, maxValue_ = 0, currentValue_ = 0;
    std::function<void(ValueChangeInfo)> valueChanged_;
};

}  // namespace ui
