#pragma once

#include <cstdint>
#include <limits>
#include <memory>
#include <string_view>
#include <vector>

#include "metagame/economy/currencies/currency.h"
#include "ui/framework/view.h"

namespace ui {

class AmountBar;
class CurrencyInfo;
class ItemDetailsView;
class ProgressBarView;
class SmartButton;
class TipRegister;

// An item, and a slider for how many times it is to be used.
class ItemConsumePopupView final : public CanvasView {
public:
    struct Offer {
        std::shared_ptr<metagame::IItem> Item;  // with the amount that is held
        std::int64_t ConsumePerUse = 1;
        std::int64_t MostUses = std::numeric_limits<std::int64_t>::max();
        bool ShowConsumeRatio = false;
        std::vector<metagame::Currency> EarnPerUse = {};
        std::string_view ConfirmText = "btn_use";
    };

    Ref<ItemDetailsView> details;
    Ref<ProgressBarView> consumeRatio;
    Ref<Node> earnCurrencyInfoContainer;
    std::vector<Ref<CurrencyInfo>> earnCurrencyInfos;
    Ref<AmountBar> amountBar;
    Ref<SmartButton> confirmButton;

    // The slider begins at as many uses as there is enough for. Later it stays where the player has put it, as far as
    // there is still enough: what is used can't be had back.
    void Setup(Offer offer, TipRegister& tips);
    std::int64_t Uses() const;

private:
    void UpdateView() const;

    Offer offer_;
};

}  // namespace ui
