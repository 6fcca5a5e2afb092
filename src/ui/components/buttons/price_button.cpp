/*
 * Shows a price on a button and tells the input when one price gives way to another. Both setters
 * describe the price to Note as a string.
 */
#include "ui/components/buttons/price_button.h"

#include <utility>

#include "engine/ui/ui.h"
#include "engine/views/element.h"
#include "foundation/util/text_utils.h"
#include "ui/components/theme_color.h"

namespace ui {

using namespace engine;

void PriceButton::SetPrice(std::string_view currencySprite, std::int64_t price, std::int64_t balance) {
    const std::string number = foundation::ToMiddleNumber(price);
    // The currency is part of the string, so the same number in another currency counts as another
    // price. The balance only decides the colour and is left out.
    Note(std::string(currencySprite).append(number));
    SetIconKey(currencySprite);
    SetIconText(price > balance ? foundation::TextUtils::ApplyColor(number, ThemeColor("badLight")) : number);
}

void PriceButton::SetPriceText(std::string_view price) {
    SetIcon(nullptr);
    SetIconText(price);
    Note(std::string(price));
}

// Who has pressed for another price, or for none, doesn't pay this one.
void PriceButton::Note(std::string price) {
    if (price == price_) return;
    // The first price replaces an empty string and so isn't reported.
    if (!std::exchange(price_, std::move(price)).empty()) Ui::Current().Input().BecameAnother(Owner());
}

ELEMENT(PriceButton, SmartButton)

}  // namespace ui
