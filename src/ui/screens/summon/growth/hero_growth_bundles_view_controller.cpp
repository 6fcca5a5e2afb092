/*
 * Shows the reward track of one hero's growth event and lets the player collect free rewards and
 * buy bundles. The event gives the hero and the season kind; UpdateView waits for the seasons
 * cache, turns the season into rows_ and has the scroller call FillCell for the cells. Changes in
 * the hero or seasons cache lead back to UpdateView, so the free lane's handler doesn't redraw by
 * itself. Buying switches these observers off for its duration and redraws at the end.
 */
#include "ui/screens/summon/growth/hero_growth_bundles_view_controller.h"

#include "analytics/catalogue/analytics_wrapper.h"
#include "foundation/localization/game_localization_extensions.h"
#include "foundation/storage/local_persistence_player.h"
#include "metagame/economy/rewards/reward_enricher.h"
#include "metagame/economy/seasons/metagame_seasons_cache.h"
#include "metagame/economy/seasons/metagame_seasons_client.h"
#include "metagame/economy/seasons/season_kinds.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/economy/store/metagame_store_client.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/heroes/asset_hero_ui_handler.h"
#include "ui/framework/popups/info_popup.h"
#include "ui/framework/popups/screens.h"
#include "ui/framework/screen.h"
#include "ui/screens/events/event_visit.h"
#include "ui/screens/heroes/intro/hero_intro_view_controller.h"
#include "ui/screens/heroes/screens.h"
#include "ui/screens/store/purchase/price.h"
#include "ui/screens/store/purchase/store_view_controller_helper.h"
#include "ui/screens/summon/screens.h"

namespace ui {

using foundation::Localize;

ELEMENT(HeroGrowthBundlesCell, Widget, requiredHeroItem, freeLaneItem, separatorTop, separatorFillTop, separatorBottom,
        separatorFillBottom, freeLane, freeClaimed, premiumLane, premiumClaimed, freeLaneCollectButton,
        premiumLaneCollectButton, premiumLaneItemList, limitText)
ELEMENT(HeroGrowthBundlesView, CanvasView, hero3d, heroNameText, infoButton, viewButton, endTimer, scroller)

ScreenTask<HeroGrowthBundlesViewController> CreateHeroGrowthBundlesViewController(
    ViewControllerFactory& factory, const metagame::PlayerEvent& playerEvent, CancellationToken token) {
    return factory.Create<HeroGrowthBundlesViewController>("HeroGrowthBundlesView", token, playerEvent);
}
LIST_SCREEN(CreateHeroGrowthBundlesViewController, "HeroGrowthBundlesView")

HeroGrowthBundlesViewController::HeroGrowthBundlesViewController(HeroGrowthBundlesView& view, UIContext& context,
                                                                 metagame::PlayerEvent playerEvent)
    : TabViewController(view, context),
      playerEvent_(std::move(playerEvent)),
      storeHelper_(AddComponent<StoreViewControllerHelper>("HeroGrowthBundlesView")) {
    // hero_ stays null when the event has no rewards or the first isn't a hero. The view button is
    // hidden then, so its handler can count on a hero, and UpdateView builds no rows.
    if (!playerEvent_.Rewards.empty()) hero_ = MakeHero(playerEvent_.Rewards.front().Tier);
    view.viewButton->SetVisible(hero_ != nullptr);
    OnClick(view.infoButton, &HeroGrowthBundlesViewController::OnInfoButtonClicked);
    OnClick(view.viewButton, &HeroGrowthBundlesViewController::OnViewButtonClicked);
    // False keeps the place in the list when the data changes under the player.
    AddCacheObserverCallback(Provider().HeroCache(), [this] { return UpdateView(false); });
    AddCacheObserverCallback(Provider().SeasonsCache(), [this] { return UpdateView(false); });
}

// Copies the event's first reward and swaps the tier, so the same hero can be drawn at the tier of
// a given row. Rewards must not be empty: the constructor checks this, and FillCell gets rows only
// when hero_ is set. The result is null if the reward doesn't make a hero.
metagame::HeroPtr HeroGrowthBundlesViewController::MakeHero(metagame::TierType tier) const {
    metagame::Reward reward = playerEvent_.Rewards.front();
    reward.Tier = tier;
    return std::dynamic_pointer_cast<metagame::Hero>(metagame::RewardEnricher(Provider()).ToItem(reward));
}

std::string HeroGrowthBundlesViewController::Name() const {
    return hero_ ? foundation::ToLocalizedHeroName(hero_->HeroKey()) : Localize("hero_growth_bundles");
}

std::string HeroGrowthBundlesViewController::Icon() const {
    return hero_ ? GetUIPortraitAssetKey(*hero_) : std::string();
}

void HeroGrowthBundlesViewController::PresentImplementation() {
    analytics::AnalyticsWrapper::OpenView("HeroGrowthBundlesView");
    MarkEventVisited(Provider(), playerEvent_);
    Provider().LocalPersistence().SetUnixSeen(metagame::SeasonKinds::GetUnixSeenKey(SeasonKind()),
                                              Provider().SafeClock().Now());
    view_->heroNameText->SetText(Name());
    if (hero_) view_->hero3d->Set3dAsset(ToHeroUIAssetName(*hero_));
    view_->endTimer->Run(Provider().SafeClock(), playerEvent_.EventEnd, Guard([this] {
                             view_->endTimer->label->SetKey("event_finished");
                             Close();
                         }));
    UpdateView(true).Forget();
}

void HeroGrowthBundlesViewController::DismissImplementation() {
    analytics::AnalyticsWrapper::CloseView("HeroGrowthBundlesView");
    // The countdown's callback closes the screen, so the countdown must not outlive the
    // presentation.
    view_->endTimer->Stop();
}

// Polls once a frame until the cache has finished or 5 seconds have passed. The cache is asked
// before the timer, so a refresh that ends in the same frame as the limit still counts as arrived.
Task<bool> HeroGrowthBundlesViewController::WaitForSeasons() {
    const CancellationToken token = DismissCancellationToken();
    const Task<> patience = Delay(5, token);
    while (Provider().SeasonsCache().IsRefreshing()) {
        token.ThrowIfCancelled();
        if (patience.IsDone()) co_return false;
        co_await Frames(1);
    }
    co_return true;
}

Task<> HeroGrowthBundlesViewController::UpdateView(bool resetScroll) {
    if (Provider().SeasonsCache().IsRefreshing()) {
        const Task<bool> waited = WithLoadingFeedback(WaitForSeasons(), Popups());
        const bool haveCome = co_await waited;
        if (!haveCome) {
            const Task<> told = Popups().ShowErrorPopup("error_generic_desc", DismissCancellationToken());
            co_await told;
            co_return Close();
        }
    }
    // Read after the wait, since a season taken earlier could be the one from before the refresh.
    const auto season = Provider().SeasonsCache().GetSeason(SeasonKind());
    rows_.clear();
    if (season && hero_) {
        rows_ = GetGrowthRows(*season, Provider().PlayerCache().VipLevel(),
                              [this](const std::string& id) { return Provider().StoreCache().GetProduct(id); });
    }
    view_->scroller->Setup<HeroGrowthBundlesCell>(
        rows_.size(), Guard([this](HeroGrowthBundlesCell& cell, int index) { FillCell(cell, index); }));
    // CountPassedRows can return the number of rows: with 7 rows all passed it gives 7, and the
    // clamp makes that index 6. Rows exist only when season is set, so season->Score can be read
    // here.
    if (resetScroll && !rows_.empty())
        view_->scroller->JumpToIndex(
            std::min(CountPassedRows(rows_, season->Score), static_cast<int>(rows_.size()) - 1));
}

void HeroGrowthBundlesViewController::FillCell(HeroGrowthBundlesCell& cell, int index) {
    const auto place = static_cast<std::size_t>(index);
    const GrowthRow& row = rows_.at(place);
    cell.Recycle();
    cell.separatorTop->SetActive(place > 0);
    // The line between two rows is drawn in halves, the lower half of one cell and the upper half
    // of the next. Both take their fill from the upper row: with rows 0 and 1 reached and row 2
    // not, the line from 1 to 2 is filled and the one from 2 to 3 isn't.
    cell.separatorFillTop->SetActive(place > 0 && rows_[place - 1].IsReached);
    cell.separatorBottom->SetActive(place + 1 < rows_.size());
    cell.separatorFillBottom->SetActive(row.IsReached);
    const ItemViewConfig lock = row.IsReached ? ItemViewConfig::None : ItemViewConfig::IsLocked;
    cell.requiredHeroItem->Setup(MakeHero(static_cast<metagame::TierType>(row.Tier)), {}, {},
                                 ItemViewConfig::HideNewIcon | ItemViewConfig::HideAmount | lock);

    cell.freeLane->SetActive(row.FreeReward.has_value());
    if (row.FreeReward) {
        const bool canCollect = row.FreeState == LaneState::CanCollect;
        cell.freeLaneItem->Show(*row.FreeReward, Context());
        cell.freeClaimed->SetActive(row.FreeState == LaneState::Collected);
        cell.freeLaneCollectButton->SetVisible(row.FreeState != LaneState::Collected);
        cell.freeLaneCollectButton->SetType(canCollect ? ButtonType::Primary : ButtonType::Disabled);
        cell.freeLaneCollectButton->SetNotificationBadgeType(canCollect ? metagame::BadgeType::ForceEnabled
                                                                        : metagame::BadgeType::ForceDisabled);
        // The handler captures a copy of the row, because UpdateView clears rows_ while a cell may
        // still hold the handler.
        cell.WhenClicked(*cell.freeLaneCollectButton, Guard([this, row] { OnFreeLaneCollectClicked(row); }));
    }

    cell.premiumLane->SetActive(row.Product != nullptr);
    if (row.Product) {
        cell.premiumLaneItemList->Show(row.ProductRewards, Context());
        cell.limitText->SetText(Localize("limit_n", row.Product->Supply));
        cell.premiumClaimed->SetActive(row.PremiumState == LaneState::Collected);
        cell.premiumLaneCollectButton->SetVisible(row.PremiumState != LaneState::Collected);
        cell.premiumLaneCollectButton->SetType(row.IsReached ? ButtonType::Secondary : ButtonType::Disabled);
        // A product that is still to be made doesn't know what it costs.
        modules::store::Product priced = *row.Product;
        // Set on a copy, as the row's product is shared and const.
        priced.FallbackPrice = Provider().StoreCache().GetPriceForSku(priced.Price.SKU);
        ShowPrice(*cell.premiumLaneCollectButton, priced, Provider());
        cell.WhenClicked(*cell.premiumLaneCollectButton,
                         Guard([this, row] { return OnPremiumLaneCollectClicked(row); }));
    }
}

// Both collect handlers ask this first, since FillCell connects clicks for rows that aren't
// reached too; those get a tip naming the hero and the needed tier.
bool HeroGrowthBundlesViewController::CheckCanCollect(const GrowthRow& row) {
    if (row.IsReached) return true;
    Tips().ShowAlertMessageTip(Localize("unlocks_when_hero_reaches_tier", Name(),
                                        foundation::ToLocalizedTierName(static_cast<std::int32_t>(row.Tier))));
    return false;
}

void HeroGrowthBundlesViewController::OnFreeLaneCollectClicked(const GrowthRow& row) {
    if (!CheckCanCollect(row) || !Provider().SeasonsCache().GetSeason(SeasonKind())) return;
    // The request names the season and no row. Whatever comes back is played, and an empty result
    // plays nothing.
    const metagame::RewardsOutput rewards = Provider().SeasonsClient().CollectRewards(SeasonKind(), {}, {});
    if (rewards.HasAny()) Rewards().Play(rewards);
}

// The row is taken by value because the coroutine waits several times, and a rebuilt rows_ would
// leave a reference dangling. A purchase takes up to three steps: have the product made, refresh
// the store, buy.
Task<> HeroGrowthBundlesViewController::OnPremiumLaneCollectClicked(GrowthRow row) {
    const auto busy = BeBusy();
    const auto season = Provider().SeasonsCache().GetSeason(SeasonKind());
    if (!busy || !season || !CheckCanCollect(row)) co_return;
    // Creating and buying can change the observed caches. With the observers paused the list isn't
    // rebuilt halfway, and the UpdateView at the end shows the outcome.
    const auto paused = DisableCacheObserverForThisMethod();
    const metagame::RewardLane* lane = season->Config.Rewards.BasicRewards.GetPremiumRewardLane(row.Tier);
    std::string productId = lane ? lane->ProductId : std::string();
    // An empty id means that the product hasn't been made yet. ProductIndex tells which entry of
    // the premium lane to make it from.
    if (productId.empty()) {
        const Task<std::string> created = Call(Provider().SeasonsClient().TryCreateSeasonStoreProduct(
            SeasonKind(), /*isPremiumLane=*/true, row.ProductIndex, DismissCancellationToken()));
        productId = co_await created;
    }
    // A product made a moment ago may not be in the store cache yet.
    if (!Provider().StoreCache().GetProduct(productId)) {
        const Task<> refreshed = Call(Provider().StoreClient().RefreshStore(/*forceRefresh=*/true));
        co_await refreshed;
    }
    const Task<PurchaseResult> bought = storeHelper_.BuyProduct(productId);
    co_await bought;
    // The purchase result isn't examined; the rows are rebuilt from the caches either way.
    co_await UpdateView(false);
}

Task<> HeroGrowthBundlesViewController::OnInfoButtonClicked() {
    const auto popup = co_await CreateInfoPopupViewController(Factory());
    popup->AddTabInfo("event_name_hero_growth_bundles", Localize("hero_growth_bundles_info_1") + "\n\n" +
                                                            Localize("hero_growth_bundles_info_2") + "\n\n" +
                                                            Localize("hero_growth_bundles_info_3"));
    co_await PresentStackPopup(popup);
}

Task<> HeroGrowthBundlesViewController::OnViewButtonClicked() {
    const auto intro = co_await CreateHeroIntroViewController(Factory(), DismissCancellationToken());
    co_await PresentStackFullScreen(intro);
    intro->StartHeroIntro(hero_, true);
}

}  // namespace ui
