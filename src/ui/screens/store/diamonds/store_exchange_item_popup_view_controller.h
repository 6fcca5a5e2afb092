/*
 * Declares the ticket exchange popup: a view of bound elements and a controller that holds the
 * item type and the amount chosen. Setup has to run before the player confirms, as nothing else
 * fills in the item type.
 */
#pragma once

#include <cstdint>
#include <string>

#include "foundation/ui/smart_text.h"
#include "ui/framework/view_controller.h"

namespace ui {

// The view only holds references to these two, so their headers are left to the source file.
class AssetSpriteHandler;
class ItemView;

class StoreExchangeItemPopupView final : public CanvasView {
public:
    Ref<foundation::SmartText> titleText, itemAmountText, costCurrencyText;
    Ref<ItemView> itemView;
    Ref<AssetSpriteHandler> costCurrencyImage;
    Ref<Button> incrementButton, decrementButton, confirmButton;
};

// Trades gems for as many tickets as the player chooses.
class StoreExchangeItemPopupViewController final : public ViewControllerOf<StoreExchangeItemPopupView> {
public:
    StoreExchangeItemPopupViewController(StoreExchangeItemPopupView& view, UIContext& context);

    void Setup(const std::string& title, const metagame::IItem& rewardItem);

private:
    void SetRewardAmount(std::int64_t amount);
    void Exchange();

    std::string rewardType_;
    // Written only by SetRewardAmount, which keeps it from 1 to 9999.
    std::int64_t rewardAmount_ = 1;
};

}  // namespace ui
