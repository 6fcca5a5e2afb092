#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "foundation/ui/smart_text.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/framework/tips/i_tip_shower.h"

namespace ui {

class TipRegister;

// An amount of something with its icon. A tap tells what it is. With a CountingNumber as its label, as in wallets, the
// plain number runs to its new value.
class CurrencyInfo final : public Widget {
public:
    Ref<foundation::SmartText> amountLabel;
    Ref<AssetSpriteHandler> amountImage;

    void Setup(const metagame::IItem& item, TipRegister& tips, TipPosition tipPosition = TipPosition::Top);
    void UpdateAmount(std::int64_t amount);
    void SetNumberType(foundation::NumberType numberType);
    void SetNumberColor(Color color);
    // A text behind the number, such as "an hour".
    void SetSuffix(const TextKey& suffix);
    void SetTextColor(Color color) { amountLabel->SetColor(color); }
    Picture& CurrencyImage() const { return amountImage->Image(); }

private:
    std::int64_t amount_ = 0;
    foundation::NumberType numberType_ = foundation::NumberType::Short;
    std::optional<Color> numberColor_;
    std::string suffix_;
};

}  // namespace ui
