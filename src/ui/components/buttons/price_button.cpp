#include "ui/components/buttons/price_button.h"

#include <utility>

#include "engine/core/frame_loop.h"
#include "engine/ui/ui.h"
#include "engine/views/element.h"
#include "foundation/util/text_utils.h"
#include "ui/components/theme_color.h"

namespace ui {

using namespace engine;

void PriceButton::SetPrice(std::string_view currencySprite, std::int64_t price, std::int64_t balance) {
    if (std::exchange(isFree_, false)) WaitForPause();
    const std::string number = foundation::ToMiddleNumber(price);
    SetIconKey(currencySprite);
    SetIconText(price > balance ? foundation::TextUtils::ApplyColor(number, ThemeColor("badLight")) : number);
}

void PriceButton::SetPriceText(std::string_view price) {
    SetIcon(nullptr);
    SetIconText(price);
    isFree_ = true;
}

void PriceButton::WaitForPause() {
    pricedAt_ = FrameLoop::Current().RealTime();
    ignoresSince_.reset();
}

void PriceButton::OnPointerClick(const PointerEvent& pointer) {
    // Whoever still taps after that time has seen the price.
    constexpr double longestWait = 2;
    const double now = FrameLoop::Current().RealTime();
    if (Ui::Current().Input().IsTappingSince(pricedAt_)) {
        if (!ignoresSince_) ignoresSince_ = now;
        if (now - *ignoresSince_ < longestWait) return;
    }
    ignoresSince_.reset();
    SmartButton::OnPointerClick(pointer);
}

ELEMENT(PriceButton, SmartButton)

}  // namespace ui
