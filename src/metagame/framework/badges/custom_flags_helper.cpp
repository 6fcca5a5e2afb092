/*
 * Keeps marks that the badge rules consult, such as leaderboard goals to collect and views already
 * opened. The setters store a mark and call NotifyChanged, while RefreshAll works out the transfer
 * office mark from what the player holds.
 */
#include "metagame/framework/badges/custom_flags_helper.h"

#include <algorithm>
#include <utility>

#include "metagame/economy/currencies/currencies.h"
#include "metagame/economy/economy_badges.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/hero_badges.h"

namespace metagame {

void CustomFlagsHelper::Set(bool& flag, bool value) {
    // std::exchange stores the new value and returns the old one, so setting a flag to what it
    // already is raises no change.
    if (std::exchange(flag, value) != value) NotifyChanged();
}

void CustomFlagsHelper::SetCanCollectLeaderboardGoals(LeaderboardGoals goals) {
    if (goals == canCollectLeaderboardGoal_) return;
    canCollectLeaderboardGoal_ = std::move(goals);
    NotifyChanged();
}

void CustomFlagsHelper::SetCanCollectLeaderboardGoalByKey(const std::string& key, bool canCollect) {
    const auto [goal, added] = canCollectLeaderboardGoal_.try_emplace(key, canCollect);
    // A new key counts as a change even with false. For a known key only a different value does:
    // true over true returns here.
    if (!added && std::exchange(goal->second, canCollect) == canCollect) return;
    NotifyChanged();
}

bool CustomFlagsHelper::HasLeaderboardGoalToCollect(std::string_view key) const {
    const auto goal = canCollectLeaderboardGoal_.find(key);
    return goal != canCollectLeaderboardGoal_.end() && goal->second;
}

bool CustomFlagsHelper::HasAnyLeaderboardGoalToCollect() const {
    return std::ranges::any_of(canCollectLeaderboardGoal_, [](const auto& goal) { return goal.second; });
}

void CustomFlagsHelper::MarkOpenedView(const std::string& key) {
    // Opening the same view again notifies again, though the set stays as it was.
    openedViews_.insert(key);
    NotifyChanged();
}

void CustomFlagsHelper::MarkOpenedEventView(const std::string& eventKey) {
    openedEventViews_.insert(eventKey);
    NotifyChanged();
}

void CustomFlagsHelper::MarkViewSummonStargazingOnSession() {
    // Marked only while there is something to notice; a visit before that would otherwise set the
    // mark too early.
    if (HeroBadges(provider_, *this).HasSummonStargazingNotification()) Set(hasSeenSummonStargazing_, true);
}

void CustomFlagsHelper::ClearBagNotification() {
    // Likewise, a bag without important items leaves the mark unset.
    if (EconomyBadges::HasImportantStuffInBag(provider_)) Set(hasSeenBagNotification_, true);
}

void CustomFlagsHelper::RefreshAll() {
    // Written straight to the field, not through Set, so no NotifyChanged is called here. One
    // currency that suffices is enough, and those after it aren't checked.
    hasTransferOfficeButtonNotification_ = HeroBadges::HasEnoughToSummon(provider_, Currencies::ScrollHeroCommon) ||
                                           HeroBadges::HasEnoughToSummon(provider_, Currencies::ScrollHeroFaction) ||
                                           HeroBadges::HasEnoughToSummon(provider_, Currencies::Friendship);
}

}  // namespace metagame
