/*
 * Writes an owned amount against a price, coloured by whether it suffices, and fills a row of such
 * prices. CostBarView::Setup drops the free costs, copies its first CostInfo until there are
 * enough, and hands each remaining cost to CostInfo::Setup. That one sets the icon, the tip and,
 * through UpdateCost, the text.
 */
#include "ui/components/amounts/cost_info.h"

#include "engine/views/element.h"
#include "engine/views/views.h"
#include "foundation/util/text_utils.h"
#include "metagame/economy/items/items.h"
#include "ui/components/colors.h"
#include "ui/framework/tips/tip_register.h"

namespace ui {

void CostInfo::Setup(std::int64_t balance, const metagame::IItem& costItem, TipRegister& tips, TipPosition tipPosition,
                     bool hideCost, bool highlightBalance) {
    // Stored before UpdateCost, which reads it now and at later calls to choose green.
    highlightBalance_ = highlightBalance;
    UpdateCost(balance, costItem.Amount(), hideCost);
    currencyImage->SetSprite(metagame::GetUIAssetKey(costItem));
    tips.AddMessageTip(metagame::GetDescriptionLocalizationKey(costItem), *this, tipPosition);
}

void CostInfo::UpdateCost(std::int64_t balance, std::int64_t cost, bool hideCost) {
    std::string text = foundation::ToShortNumber(balance);
    // A balance equal to the cost is enough: 50 against 50 isn't red.
    if (balance < cost)
        text = foundation::TextUtils::ApplyColor(text, Colors::Text::LightRed);
    else if (highlightBalance_)
        text = foundation::TextUtils::ApplyColor(text, Colors::Text::LightGreen);
    costLabel->SetText(hideCost ? text : text + "/" + foundation::ToShortNumber(cost));
}

void CostBarView::Setup(std::vector<CostData> costs, TipRegister& tips, TipPosition tipPosition, bool hideCost,
                        bool highlightBalance) {
    // Filtered first, so that the copies and indices below count only real prices. Each CostItem
    // must be set, and costInfos needs at least one entry to copy if any cost is left.
    std::erase_if(costs, [](const CostData& cost) { return cost.CostItem->Amount() <= 0; });
    while (costInfos.size() < costs.size()) costInfos.emplace_back(&Views::Current().Copy(*costInfos.front()));
    // Runs over the views, not the costs, so that views left from a longer list get hidden: with
    // three views and two costs the third goes.
    for (std::size_t i = 0; i < costInfos.size(); ++i) {
        costInfos[i]->SetVisible(i < costs.size());
        if (i < costs.size())
            costInfos[i]->Setup(costs[i].Balance, *costs[i].CostItem, tips, tipPosition, hideCost, highlightBalance);
    }
}

ELEMENT(CostInfo, Widget, costLabel, currencyImage)
ELEMENT(CostBarView, Widget, costInfos)

}  // namespace ui
