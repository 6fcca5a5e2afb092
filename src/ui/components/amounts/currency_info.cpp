/*
 * Shows an item's amount, icon and tip, and keeps the amount with its format, colour and suffix.
 * Setup and the setters that alter the number's text go through UpdateAmount, which builds the
 * label from these fields.
 */
#include "ui/components/amounts/currency_info.h"

#include "engine/views/element.h"
#include "foundation/util/text_utils.h"
#include "metagame/economy/items/items.h"
#include "ui/components/amounts/counting_number.h"
#include "ui/framework/tips/tip_register.h"

namespace ui {

void CurrencyInfo::Setup(const metagame::IItem& item, TipRegister& tips, TipPosition tipPosition) {
    amountImage->SetSprite(metagame::GetUIAssetKey(item));
    UpdateAmount(item.Amount());
    tips.AddMessageTip(metagame::GetDescriptionLocalizationKey(item), *this, tipPosition);
}

void CurrencyInfo::UpdateAmount(std::int64_t amount) {
    amount_ = amount;
    // A counting label writes its own text at each step, so it gets the format before the new
    // goal; numberColor_ and suffix_ are not used on this path.
    if (auto* counting = dynamic_cast<CountingNumber*>(amountLabel.Get())) {
        counting->numberType = numberType_;
        counting->CountTo(amount);
        return;
    }
    std::string text = foundation::ToNumber(amount, numberType_);
    if (numberColor_) text = foundation::TextUtils::ApplyColor(text, *numberColor_);
    // The suffix is added after the colouring, so numberColor_ does not cover it.
    amountLabel->SetText(suffix_.empty() ? text : text + " " + foundation::Localize(suffix_));
}

void CurrencyInfo::SetNumberType(foundation::NumberType numberType) {
    numberType_ = numberType;
    // amount_ is 0 until the first Setup or UpdateAmount, so a setter called earlier shows 0.
    UpdateAmount(amount_);
}

void CurrencyInfo::SetNumberColor(Color color) {
    numberColor_ = color;
    UpdateAmount(amount_);
}

void CurrencyInfo::SetSuffix(const TextKey& suffix) {
    suffix_ = suffix.name;
    UpdateAmount(amount_);
}

ELEMENT(CurrencyInfo, Widget, amountLabel, amountImage, SetNumberType, SetNumberColor, SetSuffix, SetTextColor)

}  // namespace ui
