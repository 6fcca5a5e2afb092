/*
 * Lets the player make up for missing currencies with time consumables. Setup stores the costs and
 * the types on offer; Preselect works out what is missing and has the choice cover it, and Draw
 * builds the cost bar and the grid from that. A press on a tile goes through Change, which alters
 * the choice and refreshes the bar and that tile alone. Confirm judges by the same cost list that
 * the bar shows, and sends the choice to the client only when no cost is short.
 */
#include "ui/screens/popups/consume/use_time_consumables_popup_view_controller.h"

#include <fmt/format.h>

#include <algorithm>

#include "analytics/catalogue/analytics_wrapper.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/time_consumables/metagame_time_consumable_cache.h"
#include "metagame/economy/time_consumables/metagame_time_consumable_client.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/components/items/item_view.h"
#include "ui/components/lists/list_row.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/framework/flows/ui_flow.h"
#include "ui/framework/screen.h"
#include "ui/screens/popups/screens.h"

namespace ui {

// A press on the tile takes one more.
class UseTimeConsumablesButton final : public Widget, public ListRow {
public:
    Ref<ItemView> itemView;
    Ref<foundation::SmartText> amountText;
    Ref<SmartButton> decrementButton;

    // The clicks only report a step of 1 or -1. The controller applies it to the choice, which
    // keeps it in range, and then has the tile redrawn through UpdateView.
    void Setup(const TimeConsumableChoice::Entry& entry, const std::function<void(int by)>& change) {
        // The item view hides its own amount because amountText shows it next to the chosen
        // number, such as 2/5.
        itemView->Setup(
            entry.Item.Clone(), [change](ItemView::Item, ItemView&) { change(1); }, {}, ItemViewConfig::HideAmount);
        WhenClicked(*decrementButton, [change] { change(-1); });
        UpdateView(entry);
    }

    void UpdateView(const TimeConsumableChoice::Entry& entry) const {
        amountText->SetText(fmt::format("{}/{}", entry.ConsumeAmount, entry.Item.Amount()));
        decrementButton->SetVisible(entry.ConsumeAmount > 0);
    }
};

ELEMENT(UseTimeConsumablesButton, Widget, itemView, amountText, decrementButton)
ELEMENT(UseTimeConsumablesPopupView, CanvasView, shelf, scrollerGrid, costBarView, bagButton, confirmButton)
SCREEN(UseTimeConsumablesPopupViewController, "UseTimeConsumablesPopupView")

UseTimeConsumablesPopupViewController::UseTimeConsumablesPopupViewController(UseTimeConsumablesPopupView& view,
                                                                             UIContext& context)
    : ViewControllerOf(view, context) {
    OnClick(view.confirmButton, &UseTimeConsumablesPopupViewController::Confirm);
    OnClick(view.bagButton,
            [this] { return PresentStackPopup(CreateInventoryViewController(Factory(), DismissCancellationToken())); });
    // A new balance changes what is missing, so the choice is worked out again and steps made by
    // hand are lost. Before Setup the costs and types are empty, which gives an empty choice.
    AddCacheObserverCallback(Provider().CurrenciesCache(), &UseTimeConsumablesPopupViewController::Preselect);
}

void UseTimeConsumablesPopupViewController::Setup(std::vector<metagame::Currency> costs,
                                                  std::vector<std::string> timeConsumableTypes) {
    costs_ = std::move(costs);
    timeConsumableTypes_ = std::move(timeConsumableTypes);
    // Both lists have to be in place by now, as Preselect reads them at once.
    Preselect();
}

void UseTimeConsumablesPopupViewController::PresentImplementation() {
    analytics::AnalyticsWrapper::OpenView("UseTimeConsumablesPopupView");
}

void UseTimeConsumablesPopupViewController::DismissImplementation() {
    analytics::AnalyticsWrapper::CloseView("UseTimeConsumablesPopupView");
}

void UseTimeConsumablesPopupViewController::Preselect() {
    const metagame::MetagameTimeConsumableCache& cache = Provider().TimeConsumableCache();
    std::vector<metagame::TimeConsumable> candidates;
    for (const std::string& type : timeConsumableTypes_) {
        // Types that the cache doesn't know are left out, so the grid can hold fewer tiles than
        // there are types.
        if (const auto item = cache.GetTimeConsumableByType(type)) candidates.push_back(*item);
    }
    const auto* stage = Provider().ConfigCache().StagesConfig().GetStageConfig(
        battle::MatchType::Campaign, Provider().PlayerCache().CampaignStageId());
    // Starts from a new choice because Cover adds to the counts that are already there.
    choice_ = TimeConsumableChoice(candidates);
    for (const metagame::Currency& cost : costs_) {
        // A cost of 1000 with 400 held lacks 600, and only those are turned into hours. A currency
        // that doesn't gather at the player's campaign stage gives 0 hours, for which Cover
        // chooses nothing.
        const std::int64_t missing = cost.Amount() - Provider().CurrenciesCache().GetCurrencyAmount(cost.Type());
        if (missing > 0) choice_.Cover(cost.Type(), GetHoursToAmount(stage, cost.Type(), missing));
    }
    Draw();
}

void UseTimeConsumablesPopupViewController::Draw() {
    // High enough that no chosen item is out of sight, as a rule.
    constexpr float RowHeight = 276, Padding = 44;
    const int columns = view_->scrollerGrid->Columns(), count = static_cast<int>(choice_.Entries().size());
    // Rounds up to full rows and stops at 3; an empty grid still gets 2. With 4 columns, 9 entries
    // make (9 + 3) / 4 = 3 rows, and a shelf 3 * 276 + 44 = 872 high.
    const int rows = count == 0 ? 2 : std::min((count + columns - 1) / columns, 3);
    RectTransform::Of(*view_->shelf).SetSize(Axis::Vertical, static_cast<float>(rows) * RowHeight + Padding);
    view_->costBarView->Setup(GetCostDataList(), TipRegister());
    view_->scrollerGrid->Setup<UseTimeConsumablesButton>(
        choice_.Entries().size(), Guard([this](UseTimeConsumablesButton& cell, int place) {
            const auto index = static_cast<std::size_t>(place);
            // Captures the index and not the entry, since Preselect replaces the whole choice and
            // a reference into the old one would dangle.
            cell.Setup(choice_.Entries()[index], Guard([this, index](int by) { Change(index, by); }));
        }));
}

void UseTimeConsumablesPopupViewController::Change(std::size_t index, std::int64_t by) {
    choice_.Change(index, by);
    view_->costBarView->Setup(GetCostDataList(), TipRegister());
    // There may be no view for this index. Nothing is lost then, because a cell reads its count
    // from the choice when it is set up.
    if (const auto* cell = view_->scrollerGrid->GetView<UseTimeConsumablesButton>(static_cast<int>(index)))
        cell->UpdateView(choice_.Entries()[index]);
}

std::vector<CostBarView::CostData> UseTimeConsumablesPopupViewController::GetCostDataList() const {
    std::vector<CostBarView::CostData> list;
    for (const metagame::Currency& cost : costs_) {
        // Begins with what is held and adds what the chosen items would yield: 400 held and two
        // items worth 300 each make a balance of 1000.
        std::int64_t balance = Provider().CurrenciesCache().GetCurrencyAmount(cost.Type());
        for (const auto& entry : choice_.Entries()) {
            // The currency is compared once per entry and not per reward. That is enough because
            // the choice only admits items with a single reward currency.
            if (entry.ConsumeAmount < 1 || entry.RewardType() != cost.Type()) continue;
            for (const auto& reward :
                 Provider().TimeConsumableCache().GetRewards(entry.Item.Type(), entry.ConsumeAmount))
                balance += reward.Amount;
        }
        list.push_back({balance, cost.Clone()});
    }
    return list;
}

Task<> UseTimeConsumablesPopupViewController::Confirm() {
    const auto isShort = [](const CostBarView::CostData& cost) { return cost.Balance < cost.CostItem->Amount(); };
    // The player may have taken items back, or hold too few to cover the price, so the
    // preselection alone doesn't prove that it is met.
    if (std::ranges::any_of(GetCostDataList(), isShort)) {
        Tips().ShowAlertMessageTip("Add_items_to_replenish_resources");
        co_return;
    }
    // The two lists run in parallel: amounts[i] belongs to types[i], so an entry with none chosen
    // has to be left out of both. They are copies, and stay as they are if a currency change
    // rebuilds the choice.
    std::vector<std::string> types;
    std::vector<std::int64_t> amounts;
    for (const auto& entry : choice_.Entries()) {
        if (entry.ConsumeAmount < 1) continue;
        types.push_back(entry.Item.Type());
        amounts.push_back(entry.ConsumeAmount);
    }
    const metagame::RewardsOutput rewards =
        Provider().TimeConsumableClient().ConsumeMultipleItems(types, amounts, {}, {});
    // The popup closes only after the rewards were shown. The token ties this wait to the popup's
    // own dismissal.
    const Task<> shown = WithToken(Flow().Reward().ShowRewards(rewards), DismissCancellationToken());
    co_await shown;
    Close();
}

}  // namespace ui
