/*
 * Animates a number's text from the value on show to a new one; each step goes through Write,
 * which records the value so that a later run can start there.
 */
#include "ui/components/amounts/counting_number.h"

#include "engine/views/element.h"

namespace ui {

using namespace engine;

void CountingNumber::Show(std::int64_t number) {
    KillTweens(*this);
    Write(number);
}

Tween CountingNumber::CountTo(std::int64_t number) {
    if (run_ && goal_ == number) return run_;
    // Stops a run towards another goal at its present value. With nothing shown yet it writes the
    // target, so the next line ends the call with an empty tween.
    Show(shown_.value_or(number));
    if (shown_ == number) return {};
    goal_ = number;
    run_ = Animate<std::int64_t>(*this, *shown_, number, duration, [this](std::int64_t now) { Write(now); })
               .Ease(Ease::OutCubic)
               .Delay(number > *shown_ ? gainDelay : 0)
               .Unscaled();
    return run_;
}

void CountingNumber::Write(std::int64_t number) {
    shown_ = number;
    const std::string text = foundation::ToNumber(number, numberType);
    around.name.empty() ? SetText(text) : SetKey(around.name, text);
}

ELEMENT(CountingNumber, SmartText, numberType, around, duration, gainDelay)

}  // namespace ui
