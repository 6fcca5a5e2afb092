/*
 * Offers to repeat the last fight against a boss with the tries that are left, and shows the
 * outcome on the guild results screen. Draw reads the cache for damage, rewards and tries; a
 * confirmation sends the request, refreshes the caches and builds results as if a battle had been
 * fought. Setup has to name the boss before any of this makes sense.
 */
#include "ui/screens/guild/boss/guild_quick_battle_popup_view_controller.h"

#include <fmt/format.h>

#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/social/guild/metagame_guild_cache.h"
#include "metagame/social/guild/metagame_guild_client.h"
#include "ui/framework/keep_drawn.h"
#include "ui/framework/screen.h"
#include "ui/screens/guild/boss/guild_gameplay_results_view_controller.h"
#include "ui/screens/guild/common/guild_components.h"
#include "ui/screens/guild/common/guild_texts.h"
#include "ui/screens/guild/screens.h"

namespace ui {

ELEMENT(GuildQuickBattlePopupView, CanvasView, bossFigure, previousDamageText, previousRewardsText, confirmButton)
SCREEN(GuildQuickBattlePopupViewController, "GuildQuickBattlePopupView")

GuildQuickBattlePopupViewController::GuildQuickBattlePopupViewController(GuildQuickBattlePopupView& view,
                                                                         UIContext& context)
    : ViewControllerOf(view, context) {
    AddComponent<CheckHasGuildComponent>(context);
    OnClick(view.confirmButton, &GuildQuickBattlePopupViewController::OnConfirmClicked);
    KeepDrawn(*this, [this] { Draw(); });
}

void GuildQuickBattlePopupViewController::Setup(const GuildBoss& boss) {
    // A copy is kept, since drawing, the request and the results all need the boss after this call
    // has returned.
    boss_ = boss;
    view_->bossFigure->SetKey(GetBossFigureKey(boss, Provider()));
}

void GuildQuickBattlePopupViewController::Draw() {
    const metagame::MetagameGuildCache& cache = Provider().GuildCache();
    view_->previousDamageText->SetText(WithSeparators(cache.GetBossLastDamage(boss_.BossKey)));
    view_->previousRewardsText->SetText(WithSeparators(cache.GetBossLastRewardCount(boss_.BossKey)));
    view_->confirmButton->SetText(
        fmt::format("{} x{}", foundation::Localize("guild_sweep"), cache.GetRemainingTrials(boss_.BossKey)));
}

Task<> GuildQuickBattlePopupViewController::OnConfirmClicked() {
    // Lives until the coroutine ends, and so also while the results are on the screen.
    const auto busy = BeBusy();
    metagame::MetagameGuildClient& client = Provider().GuildClient();
    // Read before the request, because the refreshes below may change the cache while the results
    // are still being prepared.
    const std::int64_t damage = Provider().GuildCache().GetBossLastDamage(boss_.BossKey);
    const auto playing = TryCall(
        client.PlayGuildBossQuickMatch(boss_.BossKey, Provider().GuildCache().GetRemainingTrials(boss_.BossKey)),
        "error_generic_desc");
    const auto played = co_await playing;
    // Also after a failure: it may be only the answer that was lost. The guild comes last, as it redraws the boss's
    // page.
    client.RefreshGuildBossMatches().Forget();
    client.RefreshGuild().Forget();
    // After a failure the popup stays open, with the refreshes already under way.
    if (!played) co_return;

    const auto results = co_await CreateGuildGameplayResultsViewController(Factory());
    // Before Setup, which uses the number of tries to sort the gear, size the list and choose the
    // title.
    results->SetTrialRewards(played.Data.RewardsPerMatch);
    results->Setup(MakeResults(damage, played.Data.Rewards));
    co_await PresentStackFullScreen(results);
    co_await results->WaitDismiss(DismissCancellationToken());
    // Closes only when the results have been dismissed, so the popup does not vanish beneath them.
    Close();
}

BattleResults GuildQuickBattlePopupViewController::MakeResults(std::int64_t damage,
                                                               std::vector<metagame::Reward> rewards) const {
    const auto match = std::make_shared<battle::Match>();
    match->MatchType = battle::MatchType::Guild;
    BattleResults results;
    // The results screen looks for the boss by the Id of the first stage, and only in a match of
    // type Guild; without either it would show no chests.
    results.StageConfigs = {boss_};
    results.Match = match;
    results.MatchId = "00000000-0000-0000-0000-000000000000";
    results.HomeClub = {Provider().PlayerCache().Name(), Provider().PlayerCache().ClubBadgeMask()};
    // The damage of the last fight counts once, not once per try, so the bar opens the chests that
    // a single battle earns, while the rewards cover all the tries.
    results.MatchResult = {battle::MatchType::Guild, 0, {.Won = true, .TotalDamageOnBoss = damage}, {}};
    results.MatchResult.Rewards = std::move(rewards);
    return results;
}

}  // namespace ui
