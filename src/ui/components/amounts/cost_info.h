#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "foundation/ui/smart_text.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/framework/tips/i_tip_shower.h"

namespace ui {

class TipRegister;

// A price against what the player has: "1,200/5,000", the balance red when it isn't enough. A tap tells what it is.
class CostInfo final : public Widget {
public:
    Ref<foundation::SmartText> costLabel;
    Ref<AssetSpriteHandler> currencyImage;

    // The item's amount is the price.
    void Setup(std::int64_t balance, const metagame::IItem& costItem, TipRegister& tips,
               TipPosition tipPosition = TipPosition::Top, bool hideCost = false, bool highlightBalance = false);
    void UpdateCost(std::int64_t balance, std::int64_t cost, bool hideCost = false);

private:
    bool highlightBalance_ = false;
};

// Several prices in a row. What costs nothing is left out.
class CostBarView final : public Widget {
public:
    struct CostData {
        std::int64_t Balance = 0;
        std::shared_ptr<metagame::IItem> CostItem;
    };

    std::vector<Ref<CostInfo>> costInfos;  // the first is copied when more are needed

    void Setup(std::vector<CostData> costs, TipRegister& tips, TipPosition tipPosition = TipPosition::Top,
               bool hideCost = false, bool highlightBalance = false);
};

}  // namespace ui
