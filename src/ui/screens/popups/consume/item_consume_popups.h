#pragma once

#include <string>

#include "ui/framework/view_controller.h"
#include "ui/screens/popups/consume/item_consume_popup_view.h"

namespace metagame {
struct RewardsOutput;
struct SummonResult;
}  // namespace metagame

namespace ui {

// Uses up something from the bag. It stays while the player has some left.
class ItemConsumePopup : public ViewControllerOf<ItemConsumePopupView> {
public:
    ItemConsumePopup(ItemConsumePopupView& view, UIContext& context);

protected:
    // Follows the held amount of the offer's currency from now on.
    void Show(const std::string& currencyType);
    void CloseIfUsedUp();
    void Deliver(const metagame::RewardsOutput& rewards);

private:
    virtual ItemConsumePopupView::Offer GetOffer(const metagame::Currency& held) const = 0;
    // Only when there is enough for that many uses.
    virtual Task<> Consume(std::string currencyType, std::int64_t uses) = 0;

    void SetupView();
    Task<> OnConfirmClicked();

    std::string currencyType_;
};

// Shards and cards, which summon heroes.
class ItemConsumeShardViewController final : public ItemConsumePopup {
public:
    using ItemConsumePopup::ItemConsumePopup;

    void Setup(std::string summonType, bool showConsumeRatio);

private:
    ItemConsumePopupView::Offer GetOffer(const metagame::Currency& held) const override;
    Task<> Consume(std::string currencyType, std::int64_t uses) override;
    Task<> ShowSummoned(metagame::SummonResult result);

    std::string summonType_;
    std::int64_t costPerSummon_ = 0;
    bool showConsumeRatio_ = false;
};

// Chests, which open into rewards.
class ItemConsumeCurrencyPopupViewController final : public ItemConsumePopup {
public:
    using ItemConsumePopup::ItemConsumePopup;

    void Setup(const std::string& currencyType) { Show(currencyType); }

private:
    ItemConsumePopupView::Offer GetOffer(const metagame::Currency& held) const override;
    Task<> Consume(std::string currencyType, std::int64_t uses) override;
};

// Hours of idle rewards.
class TimeConsumableItemViewController final : public ItemConsumePopup {
public:
    using ItemConsumePopup::ItemConsumePopup;

    void Setup(const std::string& itemType);

private:
    ItemConsumePopupView::Offer GetOffer(const metagame::Currency& held) const override;
    Task<> Consume(std::string currencyType, std::int64_t uses) override;
};

}  // namespace ui
