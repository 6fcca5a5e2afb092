#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "ui/components/buttons/smart_button.h"

namespace ui {

// A button that says what it costs. <PriceButton id="buy" text="btn_ascend"/>
class PriceButton final : public SmartButton {
public:
    // Whoever pays has to have looked.
    PriceButton() { waitsForPause = true; }

    // A price above the balance is red. The button still answers, so that the screen can offer a way to more.
    void SetPrice(std::string_view currencySprite, std::int64_t price, std::int64_t balance);
    // A price in real money, or "Free": a finished text or a key.
    void SetPriceText(std::string_view text);

private:
    void Note(std::string price);

    std::string price_;
};

}  // namespace ui
