/*
 * Adds the chests of a guild boss to the common battle results. Setup finds the boss and splits
 * the rewards into gear, which flies out of the chests, and the rest, which is listed from the
 * start. The animation then walks through the chests until the damage no longer suffices. Whether
 * it runs out or is cut short by a tap, ShowEnd sets the same final state. Without a boss the
 * screen behaves like its base class.
 */
#include "ui/screens/guild/boss/guild_gameplay_results_view_controller.h"

#include <algorithm>

#include "metagame/economy/rewards/reward_enricher.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "ui/components/items/item_box_view_controller.h"
#include "ui/framework/screen.h"
#include "ui/screens/guild/boss/guild_chest_area.h"
#include "ui/screens/guild/screens.h"

namespace ui {

// Stands on the stage when no team has played.
class GuildQuickBattleSpoils final : public Widget {};
ELEMENT(GuildQuickBattleSpoils, Widget)

SCREEN(GuildGameplayResultsViewController, "GuildGameplayResultsView")

namespace {

// The gear of several battles, which have all opened the same chests: first what the first chest held in each of them.
metagame::ListedItems ChestByChest(metagame::ListedItems gear, std::size_t battles) {
    // Works for one piece of gear per chest that has any. Two battles with three such chests come
    // as a1 a2 a3 b1 b2 b3 and leave as a1 b1 a2 b2 a3 b3. If the pieces do not divide evenly, the
    // order stays as it was. The number of battles must not be 0.
    if (gear.size() % battles != 0) return gear;
    const std::size_t chests = gear.size() / battles;
    metagame::ListedItems sorted;
    for (std::size_t chest = 0; chest < chests; ++chest) {
        for (std::size_t battle = 0; battle < battles; ++battle) sorted.push_back(gear[battle * chests + chest]);
    }
    return sorted;
}

}  // namespace

GuildGameplayResultsViewController::GuildGameplayResultsViewController(GameplayResultsView& view, UIContext& context)
    : GameplayResultsViewController(view, context),
      area_(view.Part<GuildChestArea>()),
      itemBox_(AddComponent<ItemBoxViewController>(*area_.itemBoxView, &Tips(), ItemSource{.Getter = listed_},
                                                   ItemViewConfig::HideNewIcon)) {}

void GuildGameplayResultsViewController::SetTrialRewards(
    const std::vector<std::vector<metagame::Reward>>& rewardsPerMatch) {
    // Only the number of tries is kept, and above 0 it marks a quick battle; the rewards
    // themselves arrive through Setup.
    quickTrials_ = rewardsPerMatch.size();
    area_.rewardMessageText->SetKey("rewards_label");
}

void GuildGameplayResultsViewController::Setup(BattleResults results) {
    GameplayResultsViewController::Setup(std::move(results));
    const BattleResults& shown = Results();
    const bool isGuild = shown.Match->MatchType == battle::MatchType::Guild && !shown.StageConfigs.empty();
    boss_ =
        isGuild ? Provider().ConfigCache().GuildBossesConfig().FindByStageId(shown.StageConfigs.front().Id) : nullptr;
    // A boss without chests is treated as none, since GetChestSegment needs at least one.
    if (boss_ && boss_->DamageRewardConfigs.empty()) boss_ = nullptr;
    area_.SetVisible(boss_ != nullptr);
    view_->Part<GuildQuickBattleSpoils>().SetVisible(quickTrials_ > 0);
    if (!boss_) return;

    const auto& scores = shown.MatchResult.AllMatchesScores;
    // Without a score for the first match the damage is 0.
    damage_ = !scores.empty() && scores.front() ? scores.front()->TotalDamageOnBoss : 0;
    if (boss_->GetRewardCount(damage_) > 0) Celebrate();
    view_->rewardsContainer->SetActive(false);
    std::vector<metagame::Reward> gear, others;  // battle by battle, and in each chest by chest
    // The split keeps the order within each group, on which ChestByChest and the slices of the
    // animation depend.
    for (const metagame::Reward& reward : shown.MatchResult.Rewards)
        (reward.Category == metagame::Categories::Gear ? gear : others).push_back(reward);
    const metagame::RewardEnricher enricher(Provider());
    gear_ = ChestByChest(enricher.ToItems(gear), std::max<std::size_t>(quickTrials_, 1));
    // Every chest has coins of its own.
    otherItems_ = enricher.ToItems(others, {.Combine = true});
    if (quickTrials_ > 0) area_.MakeRoomFor(gear_.size() + otherItems_.size());
}

// Hardly anybody beats a guild's boss: a hunt that has earned a chest is no defeat.
void GuildGameplayResultsViewController::Celebrate() {
    // A changed copy is shown while Results() keeps the true outcome, which the check below still
    // needs to tell a real win from a hunt that merely ended.
    BattleResults won = Results();
    won.MatchResult.Won = true;
    // After a quick battle the missions that are tracked are those of the last real one.
    view_->Setup({.Quests = quickTrials_ == 0}, won, GetHomeTeam(won),
                 ListMissions(Provider().QuestCache().QuestTracker().GetTrackInfos("match")));
    // A quick battle always counts as won.
    if (quickTrials_ > 0 || !Results().MatchResult.Won) view_->resultsLabel->SetKey("guild_hunt_over");
}

void GuildGameplayResultsViewController::PresentImplementation() {
    if (boss_) PlayGuildChestAnimation(guildChestAnimation_.Token()).Forget();
}

Task<> GuildGameplayResultsViewController::PlayGuildChestAnimation(CancellationToken token) {
    // Held until the coroutine ends; as long as it is, a tap skips the animation instead of
    // leaving the screen.
    const auto animating = animating_.LockIfAvailable();
    const std::size_t trials = std::max<std::size_t>(quickTrials_, 1);
    listed_->SetItems(otherItems_);
    // Has to come before AnimateIn: it ends in the area's ShowEnd, which would stop the fade and
    // make the bar fully visible.
    ShowChests(0);
    // A chest gives at most one piece per try, so this many tiles are enough for any single
    // flight.
    area_.CreateItemViews(trials);
    area_.AnimateIn();
    co_await Delay(1.1, token);

    for (std::size_t i = 0; i < boss_->DamageRewardConfigs.size(); ++i) {
        const ChestSegment segment = GetChestSegment(*boss_, i, damage_);
        co_await area_.PlayFill(segment, i < 2 ? 0.75f : 0.4f, token);
        // The bar has stopped partway to a chest that was not earned, and the later ones are out
        // of reach too.
        if (damage_ < segment.To) break;
        area_.OpenChest(i + 1);
        metagame::ListedItems content;
        // With 3 tries and a first chest of coins only, chest 0 takes nothing, chest 1 takes
        // pieces 0 to 2 and chest 2 takes 3 to 5. The limit keeps the slice inside the list if
        // there is less gear than that.
        const std::size_t end = std::min(CountChestsWithGear(*boss_, i + 1) * trials, gear_.size());
        for (std::size_t k = CountChestsWithGear(*boss_, i) * trials; k < end; ++k) content.push_back(gear_[k]);
        const Task<> landed = area_.Fly(content, i == 0 ? 0.4125f : 0.22f, token);
        co_await landed;
        // Added only after the landing, so that a piece is not listed while it is still in the
        // air.
        listed_->AddItems(content);
        itemBox_.SetScrollPositionToEnd();
    }
    ShowEnd();
}

void GuildGameplayResultsViewController::ShowChests(std::int64_t damage) {
    const auto count = static_cast<std::size_t>(boss_->GetRewardCount(damage));
    // The number of opened chests is also the index of the next one. When all are open it lies
    // past the end, and the last segment is shown, full.
    area_.ShowEnd(GetChestSegment(*boss_, count, damage), count);
}

void GuildGameplayResultsViewController::ShowEnd() {
    ShowChests(damage_);
    metagame::ListedItems all = otherItems_;
    all.insert(all.end(), gear_.begin(), gear_.end());
    // Replaces the list instead of adding to it, so gear that has already landed is not listed
    // twice.
    listed_->SetItems(std::move(all));
}

void GuildGameplayResultsViewController::OnTapToContinueClicked() {
    if (!animating_.IsLocked()) return GameplayResultsViewController::OnTapToContinueClicked();
    SkipToEnd().Forget();
}

Task<> GuildGameplayResultsViewController::SkipToEnd() {
    // The rest of a double tap would leave before the player has seen anything.
    const InputBlock block;
    // Cancelled before the end is shown, as an animation that went on would add gear to a list
    // that is already complete.
    guildChestAnimation_.Cancel();
    ShowEnd();
    itemBox_.ResetScrollPosition();
    co_await RealDelay(0.4, DismissCancellationToken());
}

}  // namespace ui
