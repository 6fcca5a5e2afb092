/*
 * Runs the popup that shows idle rewards piling up and collects them. The constructor ties the
 * item box to the shared items_ getter, then fills the header and the counters and calls Tick
 * once, so the first frame is already right. After that two paths keep it current: Tick moves the
 * clock, the pile and the counters, and a counter that finishes a flight calls UpdateItems, which
 * rebuilds the list from the timer cache. Both stand still while Collect is busy or once the popup
 * is being dismissed. Collect is the way out for the button and for the back button alike.
 */
#include "ui/screens/campaign/idle/timer_rewards_popup_view_controller.h"

#include "foundation/storage/local_persistence_player.h"
#include "foundation/storage/player_run.h"
#include "metagame/economy/currencies/currency.h"
#include "metagame/economy/items/items.h"
#include "metagame/economy/rewards/reward_enricher.h"
#include "metagame/economy/vip/metagame_vip_config.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/progression/stages/metagame_stages_config.h"
#include "metagame/progression/timer/metagame_timer_cache.h"
#include "metagame/progression/timer/metagame_timer_client.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/components/club/club_badge.h"
#include "ui/components/items/item_box_view_controller.h"
#include "ui/components/sound.h"
#include "ui/framework/popups/info_popup.h"
#include "ui/framework/popups/screens.h"
#include "ui/framework/screen.h"
#include "ui/framework/vc_presenter.h"
#include "ui/screens/campaign/idle/idle_reward_items.h"
#include "ui/screens/campaign/idle/reward_pile_view.h"
#include "ui/screens/campaign/screens.h"

namespace ui {

ELEMENT(TimerRewardsPopupView, CanvasView, timerRewards, clubBadge, clubSymbolImages, landscape, pile, timerFill,
        collectButton, infoButton, timerValue, fullMark, itemBoxView)
SCREEN(TimerRewardsPopupViewController, "TimerRewardsPopupView")

TimerRewardsPopupViewController::TimerRewardsPopupViewController(TimerRewardsPopupView& view, UIContext& context)
    : ViewControllerOf(view, context), items_(std::make_shared<metagame::ListItemGetter>()) {
    // The box reads its items through the same getter that UpdateItems writes to, so a new list
    // reaches it without the controller touching the tiles.
    auto& box = AddComponent<ItemBoxViewController>(*view.itemBoxView, &Tips(), ItemSource{.Getter = items_});
    Listen(box.PostSetupItem,
           [this](ItemView& tile, const metagame::IItem& item, ItemViewConfig, int) { OnPostSetupItem(tile, item); });
    // Tick writes the rates' progress into counters that SetupCounters has prepared, so its first
    // call comes after the setup.
    Listen(view.Tick, &TimerRewardsPopupViewController::Tick);
    OnClick(view.collectButton, &TimerRewardsPopupViewController::Collect);
    OnClick(view.infoButton, [this] { return ShowIdleRewardsInfo(Context()); });
    SetupHeader();
    SetupCounters();
    Tick();
}

// The first step points a hand at the collect button. The second only waits for that button and
// then notes in local storage that rewards have been collected once; its lambda holds the storage
// and not this controller.
void TimerRewardsPopupViewController::HandleOnboardingStep(OnboardingStep step, const Guide& guide) {
    if (step == OnboardingStep::MatchDefeatCollectRewards) {
        guide.Run({{.At = view_->collectButton,
                    .Hand = Hand::Tap,
                    .Say = "onboarding_match_defeat_collect_rewards_collect",
                    .Speaker = 1,
                    .SayAt = Spot::Around(view_->itemBoxView, view_->collectButton),
                    .Report = "Collect"}});
    } else if (step == OnboardingStep::TimerRewardsUnlocked) {
        const auto noteIt = [&player = Provider().LocalPersistence()] { player.SetTimerRewardsCollectedOnce(true); };
        guide.Run({{.Until = view_->collectButton}, {.Do = noteIt, .Complete = true, .Report = "Collected"}});
    }
}

void TimerRewardsPopupViewController::SetupHeader() {
    const metagame::MetagamePlayerCache& player = Provider().PlayerCache();
    // The badge has to be set up before the loop, because the loose symbol images copy the sprite
    // it shows.
    view_->clubBadge->Setup(player.ClubBadgeMask());
    for (const auto& symbol : view_->clubSymbolImages) {
        symbol->Image().SetSprite(view_->clubBadge->symbolImage->Image().GetSprite());
    }
    // The landscape goes by the stage id that takes a pending chapter into account, while
    // SetupCounters takes its rates from the plain campaign stage id, so the two can belong to
    // different chapters.
    const auto& stage =
        Provider().ConfigCache().StagesConfig().GetCampaignStage(player.CampaignStageIdConsideringPendingChapter());
    view_->landscape->SetSprite(GetChapterBackgroundAssetKey(stage.Chapter));
}

void TimerRewardsPopupViewController::SetupCounters() {
    const metagame::MetagameStagesConfig& stages = Provider().ConfigCache().StagesConfig();
    const std::int32_t stageId = Provider().PlayerCache().CampaignStageId();
    const IdleRates rates = stages.GetRewardRates(stageId, Provider());
    const IdleCooldowns cooldowns = stages.GetRewardCooldowns(stageId);
    const IdleTimes times = Provider().TimerCache().GetRewardsTimeWithCarryOver();
    // A counter and its slot share the position i, so the view may not hold more counters than
    // there are slots. The rates, cooldowns and times are ordered differently and go by
    // slot.Index.
    for (std::size_t i = 0; i < view_->timerRewards.size(); ++i) {
        const IdleRewardSlot& slot = IdleRewardSlots[i];
        TimerRewardView& counter = *view_->timerRewards[i];
        counter.Setup(slot, rates[slot.Index], cooldowns[slot.Index], slot.FliesInPopup);
        // Counts what gathered before the popup opened as already shown. Without this the first
        // Tick would let old rewards fly; now only what gathers while the popup is open does.
        counter.RefreshGatheredIndex(times[slot.Index]);
        Listen(counter.GatheringEnded, &TimerRewardsPopupViewController::UpdateItems);
        // The amount is zero because the currency only serves to look up its description.
        const metagame::Currency currency(std::string(slot.Type), 0);
        TipRegister().AddMessageTip(
            slot.Type == "exp" ? "item_description_profile_exp" : metagame::GetDescriptionLocalizationKey(currency),
            counter);
    }
}

void TimerRewardsPopupViewController::Tick() {
    // What is being collected stays on show until the popup has gone.
    if (IsBusy() || DismissCancellationToken().IsCancelled()) return;
    const metagame::MetagameTimerCache& timer = Provider().TimerCache();
    const bool isFull = timer.GetRewardsTime() >= timer.GetMaxRewardsTime();
    view_->timerValue->SetText(foundation::ToTimer(timer.GetRewardsTime()));
    view_->timerFill->SetFillAmount(timer.GetRewardsShare());
    view_->pile->SetSpriteKey(GetRewardPileAssetKey(GetRewardPileLevel(timer.GetRewardsShare(), true)));
    view_->fullMark->SetActive(isFull);
    // These times include what was carried over and differ for each reward, whereas the clock, the
    // fill and the pile above share one timer.
    const IdleTimes times = timer.GetRewardsTimeWithCarryOver();
    for (std::size_t i = 0; i < view_->timerRewards.size(); ++i) {
        view_->timerRewards[i]->UpdateTime(times[IdleRewardSlots[i].Index], isFull);
    }
}

// The cache is brought up to date at once; the server only confirms it, one refresh at a time.
Task<> TimerRewardsPopupViewController::UpdateItems() {
    if (IsBusy() || DismissCancellationToken().IsCancelled()) co_return;
    // Taking the lock doesn't wait. A call that comes while a refresh is still out gets none: it
    // rebuilds the list from the cache but sends no second request. The holder keeps the lock
    // until the coroutine ends, so through the wait for the reply too.
    const Locker::Unlocker refreshing = refreshing_.LockIfAvailable();
    const Reply<> reply;
    if (refreshing) Provider().TimerClient().RefreshTimer(reply.Success(), reply.Failure());

    // Read after RefreshTimer has been called, so that the list already holds what has just
    // gathered.
    metagame::ListedItems items =
        metagame::GroupItems(metagame::RewardEnricher(Provider()).ToItems(Provider().TimerCache().Rewards()));
    const metagame::MetagameVIPConfig& vip = Provider().ConfigCache().VIPConfig();
    // Rewards with a VIP perk are split, so that the part owed to the player's VIP level gets a
    // tile of its own. Slots without a perk stay whole. Sorting comes afterwards, to put the split
    // tiles in their place as well.
    for (const IdleRewardSlot& slot : IdleRewardSlots) {
        if (slot.VipPerk.empty()) continue;
        SeparateVipItem(items, slot.Type, vip.GetVIPValue(slot.VipPerk, Provider().PlayerCache().VIPExp()));
    }
    SortIdleRewards(items);
    items_->SetItems(std::move(items));

    if (!refreshing) co_return;
    // The wait ends with the popup, so a late reply doesn't keep the refresh going.
    const auto refreshed = WithToken(reply.Task(), DismissCancellationToken());
    co_await refreshed;
}

void TimerRewardsPopupViewController::OnPostSetupItem(ItemView& tile, const metagame::IItem& item) {
    if (const auto* currency = dynamic_cast<const metagame::Currency*>(&item)) {
        tile.SetVipBadgeActive(currency->FromVIP());
    }
    // Points the counter of the same type at this tile, so that its icons fly there. When two
    // tiles have the same type, the one set up last is the goal.
    for (std::size_t i = 0; i < view_->timerRewards.size(); ++i) {
        if (IdleRewardSlots[i].Type == item.Type()) view_->timerRewards[i]->Destiny = &tile.Owner();
    }
}

Task<> TimerRewardsPopupViewController::Collect() {
    // A second press while the first is under way ends here. Being busy also stops Tick and
    // UpdateItems, so the list isn't emptied under the player's eyes.
    const auto busy = BeBusy();
    if (!busy) co_return;
    const auto collecting = TryCall(Provider().TimerClient().CollectRewards());
    const metagame::Result<metagame::RewardsOutput> collected = co_await collecting;
    // On failure nothing is played, but the lines below still run: the flag of this run is cleared
    // and the popup answers no.
    if (collected) {
        Rewards().Play(metagame::GroupItems(ToItems(Provider(), collected.Data, true)), /*showPopup=*/false);
        PlaySound(foundation::EVENTS::PLAY_SFX_OXI_REWARD_COLLECT);
    }
    Provider().ThisRun().MatchDefeatCollectRewards = false;
    Answer(collected.Success);
}

// Takes the context instead of being a method, so that it can be opened without this popup.
Task<> ShowIdleRewardsInfo(UIContext& context) {
    const auto popup = co_await CreateInfoPopupViewController(context.VcFactory(), context.Token());
    popup->AddTabInfo("timer_rewards_header", "timer_rewards_desc");
    co_await context.Presenter().PushPopup(popup);
}

}  // namespace ui
