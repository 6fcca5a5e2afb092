/*
 * Keeps one whole number within a range and shows it as text, slider position and button states.
 * Dragging and stepping both go through SetCurrentValue before the listener is told.
 */
#include "ui/components/amounts/amount_bar.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/views/element.h"
#include "foundation/util/text_utils.h"
#include "ui/components/theme_color.h"

namespace ui {

using namespace engine;

void AmountBar::Setup(std::int64_t minValue, std::int64_t maxValue,
                      std::function<void(ValueChangeInfo)> onValueChange) {
    minValue_ = minValue;
    maxValue_ = maxValue;
    valueChanged_ = std::move(onValueChange);
}

void AmountBar::SetCurrentValue(std::int64_t currentValue, bool updateSlideValue) {
    // The lower bound is applied last and wins if the range is reversed.
    currentValue_ = std::max(minValue_, std::min(maxValue_, currentValue));
    if (valueRatioText) {
        const std::string ratio = fmt::format("{}/{}", currentValue_, maxValue_);
        valueRatioText->SetText(maxValue_ < 1 ? foundation::TextUtils::ApplyColor(ratio, ThemeColor("bad")) : ratio);
    }
    decrementButton->SetInteractable(currentValue_ > minValue_);
    incrementButton->SetInteractable(currentValue_ < maxValue_);
    if (!updateSlideValue) return;
    const bool isFullAtOnce = maxValue_ > 0;  // one is all there is
    // In a range of 1 to 5, the value 3 gives 2 / 4 = 0.5. Without steps there is nothing to
    // divide by: 1 to 1 shows a full slider, 0 to 0 an empty one.
    slider->SetValueSilently(Steps() > 0 ? static_cast<float>(static_cast<double>(currentValue_ - minValue_) / Steps())
                                         : static_cast<float>(isFullAtOnce));
}

void AmountBar::NotifyValueChanged(bool changedFromSlide, bool changedFromButton) {
    if (const auto changed = valueChanged_) changed({currentValue_, changedFromSlide, changedFromButton});
}

void AmountBar::OnSlide(float ratio) {
    // Rounds up: from 1 to 5, a ratio of 0.3 gives 1.2, so 2 steps and the value 3. The slider
    // isn't moved back under the finger.
    SetCurrentValue(minValue_ + static_cast<std::int64_t>(std::ceil(static_cast<double>(ratio) * Steps())), false);
    NotifyValueChanged(true, false);
}

void AmountBar::Step(int by) {
    const std::int64_t wanted = currentValue_ + by;
    if (wanted < minValue_ || wanted > maxValue_) return;
    SetCurrentValue(wanted);
    NotifyValueChanged(false, true);
}

ELEMENT(AmountBar, Widget, slider, decrementButton, incrementButton, valueRatioText, OnSlide, OnDecrement, OnIncrement)

}  // namespace ui
