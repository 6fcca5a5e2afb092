/*
 * Drives two popups built on the same kind of faction banners. In the first, a tap runs Choose,
 * which asks for payment if the faction is locked and then sends a select or an unlock request;
 * the cache observer redraws the banners when the summon state changes. In the second, a tap just
 * stores the faction in selectedFaction_, and the confirm button makes one summon for it, shows
 * the hero and closes the popup. Names and click handlers are set once in the constructors, which
 * leaves UpdateView the changing state.
 */
#include "ui/screens/facilities/transfer_office/faction_popups.h"

#include "foundation/localization/game_localization_extensions.h"
#include "metagame/economy/items/items.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/heroes/summon/metagame_faction_summon_cache.h"
#include "metagame/heroes/summon/metagame_faction_summon_client.h"
#include "metagame/heroes/summon/metagame_faction_summon_config.h"
#include "ui/framework/flows/ui_flow.h"
#include "ui/framework/screen.h"
#include "ui/screens/summon/summon_helper.h"

namespace ui {

// Both popups use this view. The first leaves confirmButton alone, while the second dereferences
// it in its constructor and so needs a view that has one.
ELEMENT(FactionBannersView, CanvasView, banners, confirmButton)
SCREEN(TransferOfficeSelectFactionPopupViewController, "TransferOfficeSelectFactionPopupView")
SCREEN(TransferChoicePopupViewController, "TransferChoicePopupView")

TransferOfficeSelectFactionPopupViewController::TransferOfficeSelectFactionPopupViewController(FactionBannersView& view,
                                                                                               UIContext& context)
    : ViewControllerOf(view, context) {
    for (const auto& [faction, banner] : view.banners) {
        banner->SetFaction(faction);
        OnClick(banner->selfButton, [this, name = faction] { return Choose(name); });
    }
    AddCacheObserverCallback(Provider().FactionSummonCache(), [this] { UpdateView(); });
}

void TransferOfficeSelectFactionPopupViewController::UpdateView() {
    const metagame::MetagameFactionSummonCache& summon = Provider().FactionSummonCache();
    const metagame::MetagameFactionSummonConfig& config = Provider().ConfigCache().FactionSummonConfig();
    for (const auto& [faction, banner] : view_->banners) {
        const bool isLocked = !summon.IsFactionUnlocked(faction);
        // A faction missing from the configured sequence has its banner hidden.
        banner->SetVisible(std::ranges::count(config.FactionSequence, faction) > 0);
        banner->SetLocked(isLocked);
        banner->SetOpened(faction == summon.SelectedFaction());
        banner->costCurrencyInfo->Setup(config.Cost, TipRegister());
        banner->timer->SetVisible(true);
        // The countdowns share one end, the next refresh of the summon, whichever faction the
        // banner shows.
        banner->timer->Run(Provider().SafeClock(), summon.UnixRefreshAt());
    }
}

// Takes the name by value, as the coroutine still needs it after waiting for the player's answer.
Task<> TransferOfficeSelectFactionPopupViewController::Choose(std::string faction) {
    const metagame::MetagameFactionSummonCache& summon = Provider().FactionSummonCache();
    const auto busy = BeBusy();
    // The guard is held until the coroutine ends, so a second tap while the question is open does
    // nothing. A tap on the faction already selected sends no request.
    if (!busy || faction == summon.SelectedFaction()) co_return;
    if (!summon.IsFactionUnlocked(faction)) {
        const metagame::Currency cost = Provider().ConfigCache().FactionSummonConfig().Cost;
        const std::string question =
            foundation::Localize("spend_currency_to_unlock_faction_pack", foundation::ToLongNumber(cost.Amount(), true),
                                 metagame::GetTextAssetTag(cost), foundation::ToLocalizedFactionName(faction));
        const Task<bool> answer = Popups().ShowSpendCurrencyPopup(question, cost.Clone(), DismissCancellationToken());
        const bool pays = co_await answer;
        if (!pays) co_return;
    }
    // One Reply serves either request, since a single branch runs and hands its two callbacks to
    // the client.
    const Reply<> reply;
    // Its own day may have come while the player was thinking.
    if (summon.IsFactionUnlocked(faction)) {
        Provider().FactionSummonClient().SelectFaction(faction, reply.Success(), reply.Failure());
    } else {
        Provider().FactionSummonClient().UnlockFaction(faction, reply.Success(), reply.Failure());
    }
    const Task<> accepted = Call(reply.Task());
    // The popup stays open afterwards; the new selection reaches the banners through the cache
    // observer.
    co_await accepted;
}

TransferChoicePopupViewController::TransferChoicePopupViewController(FactionBannersView& view, UIContext& context)
    : ViewControllerOf(view, context), helper_(AddComponent<SummonHelper>()) {
    for (const auto& [faction, banner] : view.banners) {
        banner->SetFaction(faction);
        // A faction without an elite choice summon on offer gets no visible banner, so it can't be
        // picked.
        banner->SetVisible(helper_.FindSummon(metagame::Summons::GetEliteChoiceForFaction(faction)) != nullptr);
        OnClick(banner->selfButton, [this, name = faction] { SetSelectedFaction(name); });
    }
    OnClick(*view.confirmButton, &TransferChoicePopupViewController::OnConfirm);
}

void TransferChoicePopupViewController::SetSelectedFaction(const std::string& faction) {
    selectedFaction_ = faction;
    view_->confirmButton->SetType(ButtonType::Secondary);
    for (const auto& [name, banner] : view_->banners) banner->SetOpened(name == faction);
}

Task<> TransferChoicePopupViewController::OnConfirm() {
    // Before the first pick the name is empty and a press does nothing.
    if (selectedFaction_.empty()) co_return;
    const std::string summonType = metagame::Summons::GetEliteChoiceForFaction(selectedFaction_);
    if (!helper_.HasEnoughCurrencyToSummon(helper_.GetSummonCost(1, summonType))) {
        Tips().ShowAlertMessageTip("not_enough_currency");
        co_return;
    }
    const auto busy = BeBusy();
    if (!busy) {
        Tips().ShowAlertMessageTip("processing_summon");
        co_return;
    }
    const auto answer = helper_.Summon(summonType, 1);
    const std::optional<metagame::SummonResult> result = co_await answer;
    // Without a result the popup stays open and the pick is kept, so the player can confirm again.
    if (!result) co_return;
    const metagame::HeroList heroes = result->GetReceivedHeroes();
    // The introduction of new heroes is awaited before the reward popup, so the two don't overlap.
    co_await Flow().Reward().TryShowNewHeroesIntro();
    const Task<> seen = Rewards().ShowPopup(metagame::ListedItems(heroes.begin(), heroes.end()));
    co_await seen;
    Close();
}

}  // namespace ui
