/*
 * Draws the player's campaign progress and turns clicks on the tab into popups, screens and
 * battles. The constructor connects buttons and cache observers, then draws the progress and the
 * stage strip. A change of the player cache redraws the tab and then runs
 * ProcessPresentationStack; gaining focus does the same after setting up the heroes. Team and
 * shown stage are computed from the caches on each use instead of being stored, so drawing and
 * clicks follow the same rules. Lockers keep the begin and reward flows from running twice at
 * once.
 */
#include "ui/screens/campaign/tab/campaign_menu_view_controller.h"

#include <algorithm>

#include "analytics/catalogue/analytics_wrapper.h"
#include "battle/stages/shooter_factory.h"
#include "engine/core/random.h"
#include "foundation/app/build_info.h"
#include "foundation/audio/audio_manager.h"
#include "foundation/storage/local_persistence_player.h"
#include "metagame/economy/seasons/metagame_seasons_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/deck/metagame_deck_cache.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/progression/timer/metagame_timer_cache.h"
#include "metagame/social/friends/metagame_friends_cache.h"
#include "metagame/social/friends/metagame_friends_client.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/framework/screen.h"
#include "ui/framework/vc_presenter.h"
#include "ui/screens/battle/screen/start_battle.h"
#include "ui/screens/battle/screens.h"
#include "ui/screens/campaign/idle/reward_pile_view.h"
#include "ui/screens/campaign/idle/timer_rewards_popup_view_controller.h"
#include "ui/screens/campaign/screens.h"
#include "ui/screens/campaign/setup/match_setup_view_controller.h"
#include "ui/screens/campaign/tab/campaign_team_view.h"
#include "ui/screens/campaign/tab/stage_info_popup_view_controller.h"
#include "ui/screens/campaign/tab/strip/campaign_menu_scroll_view.h"
#include "ui/screens/social/screens.h"

namespace ui {

SCREEN(CampaignMenuViewController, "CampaignMenuView")

CampaignMenuViewController::CampaignMenuViewController(CampaignMenuView& view, UIContext& context)
    : TabViewController(view, context) {
    using Self = CampaignMenuViewController;
    OnClick(view.beginButton, &Self::BeginButtonClicked);
    OnClick(view.rewardPileButton, &Self::TimerRewardsButtonClicked);
    OnClick(view.timerRewardInfoButton, [this] { return ShowIdleRewardsInfo(Context()); });
    OnClick(view.fastRewardButton, &Self::FastRewardsButtonClicked);
    OnClick(view.worldMapButton, &Self::WorldMapButtonClicked);
    const foundation::BuildInfoData* build = foundation::BuildInfo::Data();
    // Without build data the button stays hidden; otherwise it takes a development build that is
    // not retail.
    view.sandboxButton->SetVisible(build && build->IsUnityDevelopment && !build->IsRetail);
    OnClick(view.sandboxButton,
            [this] { return PresentStackFullScreen(CreateGameplaySandboxViewController(Factory())); });
    view.rewardPileView->Remember(Provider().LocalPersistence());
    for (std::size_t slot = 0; slot < view.team->SlotCount(); ++slot) {
        // The slot is captured by value, since the loop variable is gone by the time of a click.
        OnClick(view.team->ButtonOf(slot), [this, slot] { HeroButtonClicked(slot); });
    }
    Listen(view.scrollView->FriendClicked, &Self::ScrollFriendsClicked);

    AddCacheObserverCallback(Provider().PlayerCache(), &Self::PlayerCacheUpdated, ObserverType::Focus);
    AddCacheObserverCallback(Provider().TimerCache(), &Self::HandleRewardPileUpdate, ObserverType::Focus);
    AddCacheObserverCallback(Provider().HeroCache(), &Self::SetupHeroes, ObserverType::Focus);
    AddCacheObserverCallback(Provider().FriendsCache(), &Self::ShowFriends, ObserverType::Focus);
    AddCacheObserverCallback(Provider().SeasonsCache(), &Self::ProcessPresentationStack, ObserverType::Focus);
    DrawProgress();
    SetupScrollView();
}

std::string CampaignMenuViewController::Name() const {
    return foundation::Localize("tab_campaign");
}

std::optional<std::uint32_t> CampaignMenuViewController::Audio() const {
    return foundation::EVENTS::PLAY_SFX_BTN_MENU_CAMPAIGN;
}

void CampaignMenuViewController::FocusIn() {
    if (auto* audio = foundation::AudioManager::Instance()) audio->PlayCampaignMusic();
    // Tick lets the counters run on between changes of the timer cache.
    Listen(view_->Tick, &CampaignMenuViewController::HandleRewardPileUpdate);
    SetupHeroes();
    // FocusIn is no coroutine and can't await the presentation, so the task is let go.
    PlayerCacheUpdated().Forget();
}

const metagame::MetagameStagesConfig::StageConfig& CampaignMenuViewController::ShownStage() const {
    return Provider().ConfigCache().StagesConfig().GetCampaignStage(
        Provider().PlayerCache().CampaignStageIdConsideringPendingChapter());
}

metagame::HeroList CampaignMenuViewController::Team() const {
    metagame::HeroList team = Provider().DeckCache().GetDeckHeroes(battle::MatchType::Campaign, 0);
    // Empty deck places come as null and must go before the sort, which reads Power from each
    // hero.
    std::erase(team, nullptr);
    // Stable, so heroes of equal power keep their deck order: powers 50, none, 80, 50 become 80,
    // first 50, second 50.
    std::ranges::stable_sort(team, std::greater(), &metagame::Hero::Power);
    return team;
}

// The drawing is done before the presentation starts, so news appears over an up-to-date tab.
Task<> CampaignMenuViewController::PlayerCacheUpdated() {
    DrawProgress();
    return ProcessPresentationStack();
}

void CampaignMenuViewController::DrawProgress() {
    const metagame::MetagamePlayerCache& player = Provider().PlayerCache();
    const metagame::MetagameFeatureFlagCache& flags = Provider().FeatureFlagCache();
    // Background and stage strip both take their chapter from ShownStage, so they agree while a
    // new chapter is pending.
    view_->SetChapter(ShownStage().Chapter);
    view_->beginButton->SetKey(player.PendingChapter() ? "btn_next_chapter" : "btn_begin");
    // The gray flag decides whether the panel shows, the other whether the button looks enabled.
    view_->SetFastRewardButtonStatus(flags.IsGrayFastRewardsEnabled(), flags.IsFastRewardsEnabled());
    view_->SetRewardPileEnabled(flags.IsTimerRewardsUnlocked(), Provider().TimerCache().ShowNewIdleRewards());

    // The counters keep the rates of a stage that was won until their rise has been shown.
    const auto& won = player.CompleteCampaignStageInfo();
    // With stage 41 just won and the player already at 42, rates and cooldowns are both those of
    // 41. Once the completed-stage info is cleared, the next draw takes 42.
    const std::int32_t stageId = won.HasCompletedCampaignStage ? won.CampaignStageId : player.CampaignStageId();
    const metagame::MetagameStagesConfig& stages = Provider().ConfigCache().StagesConfig();
    view_->SetupTimerRewardViews(stages.GetRewardRates(stageId, Provider()), stages.GetRewardCooldowns(stageId));
    // Setup gave the counters new rates, so their times are put in again right away instead of at
    // the next tick.
    HandleRewardPileUpdate();
}

void CampaignMenuViewController::SetupScrollView() {
    const auto& stage = ShownStage();
    view_->scrollView->Setup(stage.Id, Provider().ConfigCache().StagesConfig().GetStageConfigsForChapter(
                                           battle::MatchType::Campaign, stage.Chapter));
    // Shows the friends already in the cache first, then asks for newer progress. The friends
    // cache observer draws them again when the cache changes.
    ShowFriends();
    Provider().FriendsClient().GetFriendsProgress("campaign", {}, {});
}

void CampaignMenuViewController::ShowFriends() {
    view_->scrollView->SetupFriends(Provider().FriendsCache().GetFriendsProgress("campaign"));
}

void CampaignMenuViewController::SetupHeroes() {
    view_->team->SetTeamHeroes(Team());
}

void CampaignMenuViewController::HandleRewardPileUpdate() {
    // While the reward popup is being made or is open, the lock holds the counters and the pile
    // still. The same check leaves them alone when the tab is not presented.
    if (!IsPresented() || collectingRewardPile_.IsLocked()) return;
    if (!Provider().FeatureFlagCache().IsTimerRewardsUnlocked()) return;
    const metagame::MetagameTimerCache& timer = Provider().TimerCache();
    // The counters get the time with carry-over, but whether the pile is full is judged by the
    // plain rewards time; reaching the maximum exactly counts as full.
    view_->SetTimerRewardViewsTime(timer.GetRewardsTimeWithCarryOver(),
                                   timer.GetRewardsTime() >= timer.GetMaxRewardsTime());
    view_->rewardPileView->SetPercentage(timer.GetRewardsShare(),
                                         ShownStage().Chapter == 1 && view_->HasGatheredAnyTimerRewards());
}

Task<> CampaignMenuViewController::BeginButtonClicked() {
    // The unlocker lives in the coroutine's frame, so the lock lasts until the chosen path has
    // been awaited to its end, and a second tap meanwhile does nothing.
    const Locker::Unlocker beginning = beginning_.LockIfAvailable();
    if (!beginning) co_return;
    const metagame::MetagamePlayerCache& player = Provider().PlayerCache();
    // The order is a ranking: a pending shooter match comes before a pending chapter, and that
    // before the stage itself. ShownStage still gives the won stage while a chapter is pending, so
    // testing for a boss earlier could offer that stage again.
    if (player.HasShooter() && player.HasPendingShooter()) {
        co_await StartShooterStage();
    } else if (player.PendingChapter()) {
        co_await WorldMapButtonClicked();
    } else if (ShownStage().Boss) {
        const auto popup = co_await CreateStageInfoPopupViewController(Factory());
        popup->Setup(ShownStage());
        co_await PresentStackPopup(popup);
    } else {
        const auto screen = co_await CreateMatchSetupViewController(Factory());
        screen->Setup(battle::MatchType::Campaign, ShownStage());
        co_await PresentStackFullScreen(screen);
    }
}

Task<> CampaignMenuViewController::StartShooterStage() {
    const metagame::MetagamePlayerCache& player = Provider().PlayerCache();
    const auto shooter = battle::ShooterFactory::CreateShooterMatch(Provider(), player.ShooterStageId());
    // A null shooter means no match could be made. The player gets an error popup, and neither
    // analytics nor the battle is reached.
    if (!shooter) co_return co_await Popups().ShowErrorPopup("error_generic_desc", DismissCancellationToken());
    // Reported before the battle starts. Shooter matches have no hero team, hence the empty list,
    // and a missing match id is sent as an empty text.
    analytics::AnalyticsWrapper::MatchEntering("Shooter", shooter->Match->MatchId.value_or(""), 0, metagame::HeroList(),
                                               shooter->StageConfig.StageCode(),
                                               player.GetNumberOfTriesPerMatchType(battle::MatchType::Shooter),
                                               Provider().LocalPersistence().StartGauntletCounter(), nullptr, nullptr);
    // When the match ends, the presenter goes back to this tab, whatever was opened above it.
    const OnMatchEnded goHome = Guard([this] { Context().Presenter().BackUntil(*this); });
    const Task<bool> started = StartBattle(*this, {shooter->Match, shooter->StageConfig, {}, goHome});
    co_await started;
}

Task<> CampaignMenuViewController::TimerRewardsButtonClicked() {
    if (!Provider().FeatureFlagCache().IsTimerRewardsUnlocked()) co_return;
    // Checked before the lock is taken, so an empty pile just gives a tip and opens no popup.
    if (!view_->HasGatheredAnyTimerRewards()) {
        Tips().ShowAlertMessageTip("no_timer_reward_to_collect");
        co_return;
    }
    // Taken before the popup is created, because creation is awaited too and a second tap could
    // come in between.
    Locker::Unlocker collecting = collectingRewardPile_.LockIfAvailable();
    if (!collecting) co_return;
    const ScreenPtr<> popup = co_await CreateTimerRewardsPopupViewController(Factory());
    const bool collected = co_await Ask(popup);
    // Must be released before the update below, which returns early while the lock is held and
    // would leave the old times on show.
    collecting.Dispose();
    // The collect animation belongs to a real collection; closing the popup without one just
    // refreshes the counters.
    if (collected) view_->rewardPileView->PlayCollect();
    HandleRewardPileUpdate();
}

Task<> CampaignMenuViewController::FastRewardsButtonClicked() {
    std::string lockText;
    // This overload also supplies the text that says why the feature is locked. The button stays
    // clickable when it looks disabled, so that this text can be shown.
    if (Provider().FeatureFlagCache().IsFastRewardsEnabled(lockText)) {
        return PresentStackPopup(CreateFastRewardsPopupViewController(Factory()));
    }
    Tips().ShowAlertMessageTip(foundation::Localize("fast_rewards_teaser") + "\n" + lockText);
    return DoneTask();
}

Task<> CampaignMenuViewController::WorldMapButtonClicked() {
    return PresentStackFullScreen(CreateWorldMapViewController(Factory()));
}

// Half of the time a hero has a piece of advice instead of the usual words.
void CampaignMenuViewController::HeroButtonClicked(std::size_t slot) {
    // Uses the same filtering and sorting as SetupHeroes, so a slot number means the same hero in
    // both. Slots beyond the team are ignored.
    const metagame::HeroList team = Team();
    if (slot >= team.size()) return;
    // The numbers are key endings with gaps: 2 gives "loading_screen_tip_2", while 5 and 10 are
    // not in the list and are not asked for.
    constexpr int Advice[] = {2, 3, 4, 6, 7, 8, 9, 11, 12, 13};
    const std::string key = Chance().Range(0, 1) > 0.5f
                                ? "loading_screen_tip_" + std::to_string(Advice[Chance().Whole(0, std::ssize(Advice))])
                                : "catch_phase_" + team[slot]->HeroKey();
    view_->team->HeroTapFeedback(slot, foundation::Localize(key));
}

Task<> CampaignMenuViewController::ScrollFriendsClicked(std::string playerId) {
    const std::string deckKey(metagame::GetDeckKey(battle::MatchType::Campaign));
    // The player id is taken by value and moved on, so it doesn't depend on the event's argument
    // staying alive.
    return PresentStackPopup(CreatePlayerProfilePopupViewController(Factory(), std::move(playerId), deckKey));
}

}  // namespace ui
