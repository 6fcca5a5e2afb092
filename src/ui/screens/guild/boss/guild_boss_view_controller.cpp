/*
 * Runs the pages of the guild's bosses, one at a time, chosen by an index into a sorted list.
 * UpdateView reads the caches afresh and hands the view a complete page, whether a page was
 * turned, an answer arrived or the guild cache changed. Clicks lead to unlocking, fighting or the
 * quick battle popup, and after an unlock or a fight Refresh asks the server for tries and guild.
 * Boss() trusts the index, so changes to it go through SetBossIndex, which checks the range.
 */
#include "ui/screens/guild/boss/guild_boss_view_controller.h"

#include <algorithm>

#include "foundation/time/safe_clock.h"
#include "metagame/economy/rewards/reward_enricher.h"
#include "metagame/economy/vip/metagame_vip_config.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/social/guild/metagame_guild_cache.h"
#include "metagame/social/guild/metagame_guild_client.h"
#include "ui/framework/parts/popup_buttons.h"
#include "ui/framework/screen.h"
#include "ui/screens/campaign/screens.h"
#include "ui/screens/campaign/setup/match_setup_view_controller.h"
#include "ui/screens/guild/boss/guild_boss_unlock_popup_view_controller.h"
#include "ui/screens/guild/boss/guild_quick_battle_popup_view_controller.h"
#include "ui/screens/guild/common/guild_components.h"
#include "ui/screens/guild/screens.h"

namespace ui {

SCREEN(GuildBossViewController, "GuildBossView")

GuildBossViewController::GuildBossViewController(GuildBossView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    for (const auto& [key, boss] : Provider().ConfigCache().GuildBossesConfig().Bosses) bosses_.push_back(boss);
    // The pages follow the Id, not the order in the config; bosses with equal Ids keep the order
    // in which they were read.
    std::ranges::stable_sort(bosses_, {}, &GuildBoss::Id);
    if (bosses_.empty()) Close();

    TipRegister();
    AddComponent<CheckHasGuildComponent>(context);
    // A change in the cache redraws the page without the fade, which is kept for opening and
    // turning pages.
    AddCacheObserverCallback(
        Provider().GuildCache(), [this] { UpdateView(false); }, ObserverType::Focus);
    const std::int32_t sweepsFrom = Provider().ConfigCache().VIPConfig().GetVIPUnlockLevel("vip_guild_quick_battle");
    AddComponent<InfoButtonVcComponent>(
        *view.infoButton, "guild_boss",
        InfoButtonVcComponent::Keys{"guild_boss_view_info_1", "guild_boss_view_info_2",
                                    foundation::Localize("guild_boss_view_info_3", sweepsFrom)});
    // On the first page 0 - 1 wraps round to the largest size_t, which SetBossIndex ignores like
    // an index past the end.
    OnClick(view.previousBossButton, [this] { SetBossIndex(bossIndex_ - 1); });
    OnClick(view.nextBossButton, [this] { SetBossIndex(bossIndex_ + 1); });
    OnClick(view.playButton, &GuildBossViewController::OnPlayClicked);
    OnClick(view.quickBattleButton, &GuildBossViewController::OnQuickBattleClicked);
}

// The tries are fetched once: turning a page asks for nothing.
Task<> GuildBossViewController::Begin() {
    // The page is drawn at once from what the cache holds, and again when the tries have come. If
    // they were already fetched, or there is no guild, this first drawing is the only one here.
    UpdateView(true);
    if (!Provider().GuildCache().HasGuild() || Provider().GuildCache().HasRefreshedBossMatches()) co_return;
    const auto fetched =
        WithLoadingFeedback(Provider().GuildClient().RefreshGuildBossMatches(DismissCancellationToken()), Popups());
    co_await fetched;
    UpdateView(true);
}

void GuildBossViewController::SetBossKey(const std::string& bossKey) {
    // For an unknown key find returns the end, so the index equals the size of the list and
    // SetBossIndex turns it down.
    SetBossIndex(static_cast<std::size_t>(std::ranges::find(bosses_, bossKey, &GuildBoss::BossKey) - bosses_.begin()));
}

void GuildBossViewController::SetBossIndex(std::size_t index) {
    if (index >= bosses_.size()) return;
    bossIndex_ = index;
    // Before the screen is presented only the index is stored; Begin then draws the chosen page.
    // This lets a caller pick the boss first.
    if (IsPresented()) UpdateView(true);
}

// Takes the same wrapped index as the buttons do: the arrow before page 0 and the one after the
// last page both fall out of range and stay hidden. The dot means that something can be done
// there: the boss can be unlocked, or it is open and has tries left.
GuildBossView::Arrow GuildBossViewController::ArrowTo(std::size_t index) const {
    if (index >= bosses_.size()) return {};
    const metagame::MetagameGuildCache& cache = Provider().GuildCache();
    const std::string& key = bosses_[index].BossKey;
    return {.IsShown = true,
            .HasDot =
                cache.CanUnlockGuildBoss(key) || (cache.IsGuildBossUnlocked(key) && cache.GetRemainingTrials(key) > 0)};
}

void GuildBossViewController::UpdateView(bool runAnimation) {
    const metagame::MetagameGuildCache& cache = Provider().GuildCache();
    // The guild is dereferenced further down, so without one nothing is redrawn. The timer is
    // stopped, as its end would ask for a refresh.
    if (!cache.HasGuild()) return view_->timerTextTop->Stop();
    const std::string& key = Boss().BossKey;
    const bool isOpen = cache.IsGuildBossUnlocked(key);
    const bool maySweep = Provider().ConfigCache().VIPConfig().GetVIPValue("vip_guild_quick_battle",
                                                                           Provider().PlayerCache().VIPExp()) > 0;
    // The quick battle needs four things at once: a VIP value above 0, an open boss, a try left,
    // and a last fight that earned at least one reward.
    view_->Setup({.BossKey = key,
                  .FigureKey = GetBossFigureKey(Boss(), Provider()),
                  .RemainingTrials = cache.GetRemainingTrials(key),
                  .TotalTrials = cache.GetGuildBossTries(key),
                  .ActivityPoints = cache.Guild()->ActivityPoints,
                  .UnlockCost = Boss().UnlockActivityPoints,
                  .IsUnlocked = isOpen,
                  .CanManageGuild = cache.CanManageGuild(),
                  .CanUnlock = cache.CanUnlockGuildBoss(key),
                  .HasQuickBattle =
                      maySweep && isOpen && cache.GetRemainingTrials(key) > 0 && cache.GetBossLastRewardCount(key) > 0,
                  .Previous = ArrowTo(bossIndex_ - 1),
                  .Next = ArrowTo(bossIndex_ + 1)},
                 runAnimation);
    view_->itemList->SetItems(
        metagame::RewardEnricher(Provider()).ToItems(Boss().UiRewards, {.ApplyCategoryFilter = false}), TipRegister(),
        ItemViewConfig::HideAmount | ItemViewConfig::HideNewIcon);
    RunCountdown(isOpen);
}

void GuildBossViewController::RunCountdown(bool isOpen) {
    const std::int64_t endsAt = Provider().GuildCache().GetBossUnixEndsAt(Boss().BossKey);
    Countdown& timer = *view_->timerTextTop;
    // A locked boss, or one whose end time is 0 or less, shows no timer. It is also stopped, since
    // it may still be running for the page shown before.
    timer.SetVisible(isOpen && endsAt > 0);
    if (!timer.IsVisible()) return timer.Stop();
    // The end time is captured by value and so belongs to this page until the next UpdateView. The
    // token is taken now, not when the time is up: a countdown that ends after the screen is
    // dismissed then does nothing.
    timer.RunAndRefresh(
        Provider().SafeClock(), [endsAt] { return endsAt; },
        [this, dismissed = DismissCancellationToken()] { return dismissed.IsCancelled() ? DoneTask() : Refresh(); });
}

Task<> GuildBossViewController::Refresh() {
    if (!Provider().GuildCache().HasGuild()) co_return;
    // Held until the coroutine ends, so that the observer does not redraw the page between the two
    // answers, with new tries beside an old guild.
    const auto deaf = DisableCacheObserverForThisMethod();
    const FeedbackScope waiting(FeedbackDelayMilliseconds, true, LoadingFeedback(Popups()));
    const auto tries = Provider().GuildClient().RefreshGuildBossMatches(DismissCancellationToken());
    const auto guild = Provider().GuildClient().RefreshGuild(DismissCancellationToken());
    co_await tries;
    co_await guild;
}

// The state is read at the click, not taken from the drawn page. A locked boss leads to the unlock
// popup; for an open one RefuseGuildBoss has the first word, and when it returns true there is no
// fight.
Task<> GuildBossViewController::OnPlayClicked() {
    if (!Provider().GuildCache().IsGuildBossUnlocked(Boss().BossKey)) return Unlock();
    return RefuseGuildBoss(*this, Boss().Id) ? DoneTask() : Fight();
}

Task<> GuildBossViewController::Unlock() {
    const auto popup = co_await CreateGuildBossUnlockPopupViewController(Factory(), DismissCancellationToken());
    popup->Setup(Boss());
    const bool isUnlocked = co_await Ask(popup);
    // Only a confirmed unlock changes anything on the server's side, so a popup that was turned
    // down costs no request.
    if (isUnlocked) co_await Refresh();
}

Task<> GuildBossViewController::Fight() {
    const CancellationToken dismissed = DismissCancellationToken();
    const Task<> announced = Call(Provider().GuildClient().SetPlayingGuildBoss(Boss().BossKey));
    // The server is told which boss is being played before the setup screen is even created, so
    // the announcement precedes any fight started there.
    co_await announced;
    const auto setup = co_await CreateMatchSetupViewController(Factory(), dismissed);
    setup->Setup(battle::MatchType::Guild, Boss());
    // The server takes no result from a former member: the fight ends at once, and this screen tells why.
    setup->AddCacheObserverCallback(Provider().GuildCache(), [screen = setup.Get()] {
        if (!screen->Provider().GuildCache().HasGuild()) screen->Close();
    });
    co_await PresentStackFullScreen(setup);
    // Waits until the setup screen is gone; a refresh right after presenting it would miss what
    // the fight changes.
    co_await setup->WaitDismiss(dismissed);
    co_await Refresh();
}

// Unlike Fight, this does not refresh afterwards: the popup asks for tries and guild itself, and
// the cache observer redraws the page.
Task<> GuildBossViewController::OnQuickBattleClicked() {
    const auto popup = co_await CreateGuildQuickBattlePopupViewController(Factory(), DismissCancellationToken());
    popup->Setup(Boss());
    co_await PresentStackPopup(popup);
}

}  // namespace ui
