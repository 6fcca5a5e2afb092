#pragma once

#include <cstdint>
#include <vector>

#include "foundation/ui/smart_text.h"
#include "modules/store/product.h"
#include "ui/framework/forward.h"

namespace metagame {
struct MonthlyCard;
}

namespace ui {

class ItemList;
class PriceButton;
class ProgressBarView;
class SmartButton;

// One monthly card: what it brings and costs, and while it runs, its days and today's reward.
class MonthlyCardBanner final : public Widget {
public:
    Ref<foundation::SmartText> nameText, offerText;
    Ref<PriceButton> buyButton;
    Ref<SmartButton> collectDailyRewardButton;
    Ref<ProgressBarView> expirationBar;
    Ref<ItemList> purchaseRewards, dailyRewards;
    Ref<Node> dueMark;

    // Without a product it can't be bought, but a card that runs still pays.
    void Setup(const metagame::MonthlyCard& card, const modules::store::Product* product, UIContext& context);
};

}  // namespace ui
