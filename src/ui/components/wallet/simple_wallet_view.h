#pragma once

#include <map>
#include <string>

#include "foundation/localization/localization_extensions.h"
#include "ui/framework/view.h"

namespace ui {

class CurrencyInfo;
class TipRegister;

// The entries of a SimpleWalletViewController, side by side.
class SimpleWalletView final : public PreloadedView {
public:
    // Null when the item has an entry already.
    CurrencyInfo* AddCurrency(const metagame::IItem& item, TipRegister& tipRegister);
    // An item without an entry is ignored.
    void UpdateCurrency(const metagame::IItem& item);
    void ClearCurrencies();
    void SetNumberType(foundation::NumberType numberType);

private:
    static std::string GetCurrencyName(const metagame::IItem& item);

    std::map<std::string, Ref<CurrencyInfo>> currencyInfoMap_;
    foundation::NumberType numberType_ = foundation::NumberType::Middle;
};

}  // namespace ui
