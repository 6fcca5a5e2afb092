#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

#include "ui/components/buttons/smart_button.h"

namespace ui {

// A button that says what it costs. <PriceButton id="buy" text="btn_ascend"/>
class PriceButton final : public SmartButton {
public:
    // A price above the balance is red. The button still answers, so that the screen can offer a way to more.
    void SetPrice(std::string_view currencySprite, std::int64_t price, std::int64_t balance);
    // A price in real money, or "Free": a finished text or a key.
    void SetPriceText(std::string_view text);

    // It comes where another button was: who is still tapping there buys nothing before the taps have paused, or gone on
    // for so long that they are meant. The same holds when something free gets a price.
    void WaitForPause();
    void OnPointerClick(const engine::PointerEvent& pointer) override;

private:
    bool isFree_ = false;
    double pricedAt_ = -1;  // before any tap
    std::optional<double> ignoresSince_;
};

}  // namespace ui
