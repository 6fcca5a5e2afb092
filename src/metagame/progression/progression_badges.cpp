/*
 * Decides whether a badge is shown by reading the caches, the locally stored "seen" marks and the
 * clock at the moment of the call. Nothing is remembered here, so an answer changes as soon as its
 * sources do. The event checks build on each other: the quest dot of an event combines the event
 * notification with the pending quest check, and the gauntlet rewards dot narrows the daily
 * notification.
 */
#include "metagame/progression/progression_badges.h"

#include <algorithm>

#include "engine/core/log.h"
#include "foundation/storage/local_persistence_player.h"
#include "foundation/time/safe_clock.h"
#include "metagame/framework/badges/custom_flags_helper.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/progression/bounties/metagame_bounty_cache.h"
#include "metagame/progression/events/metagame_player_events_cache.h"
#include "metagame/progression/gauntlet/metagame_gauntlet_cache.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "metagame/progression/quests/quests.h"
#include "metagame/progression/shooter/metagame_shooter_cache.h"
#include "metagame/progression/timer/metagame_timer_cache.h"

namespace metagame {

bool ProgressionBadges::HasFastRewardsDot() const {
    return provider_.TimerCache().FastRewardUses() == 0;
}

bool ProgressionBadges::HasPendingQuestsDot(std::string_view questId) const {
    const QuestPtr quest = provider_.QuestCache().GetQuestById(questId);
    // An unknown or expired quest has no dot, even if prizes or missions in it were left
    // uncollected.
    if (!quest || provider_.QuestCache().HasQuestExpired(*quest)) return false;
    for (std::int32_t prize = 0; prize < quest->PrizesCount(); ++prize) {
        const std::int32_t progress = quest->Config().Prizes[static_cast<std::size_t>(prize)].Progress;
        // A prize counts once its threshold is reached: with 25 points, an uncollected prize at 20
        // raises the dot and one at 40 doesn't.
        if (quest->PrizeProgress >= progress && !quest->HasCollectedPrize(prize)) return true;
    }
    // More points are worth nothing there.
    const bool isFull = (questId == Quests::Daily || questId == Quests::Weekly) && quest->PrizeProgress >= 100;
    // This has to follow the prize loop. A daily quest with 100 points still shows the dot for an
    // uncollected prize, but no longer for missions that are merely complete.
    if (isFull) return false;
    const auto isComplete = [](Quest::MissionState state) { return state == Quest::MissionState::Complete; };
    // Complete and Collected are separate states, so a mission that has been collected doesn't
    // keep the dot alive.
    return std::ranges::any_of(quest->Missions(), isComplete, &Quest::Mission::State) ||
           std::ranges::any_of(quest->GroupMissions(), isComplete, &Quest::GroupMission::GetState);
}

bool ProgressionBadges::HasPendingBootcampDayDot(std::int32_t day) const {
    const QuestPtr quest = provider_.QuestCache().GetQuestById(Quests::Bootcamp);
    return quest && std::ranges::any_of(quest->Missions(), [day](const Quest::Mission& mission) {
               // Days counts from 0 while `day` counts from 1: a mission with Days 2 belongs to
               // day 3.
               return mission.State == Quest::MissionState::Complete && mission.Requirement().Days + 1 == day;
           });
}

bool ProgressionBadges::HasSharedGameWithFriend() const {
    if (provider_.LocalPersistence().GetSharedGameWithFriend()) return true;
    const QuestPtr quest = provider_.QuestCache().GetQuestById(Quests::Campaign);
    const Quest::Mission* mission = quest ? quest->TryGetMissionById("share_game") : nullptr;
    // The campaign mission also counts when the local mark isn't set, but it must be collected;
    // being complete isn't enough.
    return mission && mission->State == Quest::MissionState::Collected;
}

bool ProgressionBadges::HasGameEventNotification(std::string_view eventKey,
                                                 EventNotificationFrequency frequency) const {
    const std::int64_t now = provider_.SafeClock().Now();
    const auto events = provider_.PlayerEventsCache().GetAvailableEvents(now, false);
    const PlayerEvent* event = TryGetEventByKey(events, eventKey);
    if (!event) return false;
    const foundation::DateTime seen = provider_.LocalPersistence().GetEventSeen(event->Id);
    // An unset date means the event was never seen. This case returns before the check of
    // collected rewards, so they have no influence on it.
    if (frequency == EventNotificationFrequency::Once) return seen == foundation::DateTime();
    // For EveryDay the stored date must fall on today, so the notification comes back the next
    // day. The remaining frequencies depend on whether the event's view was opened, as the custom
    // flags tell.
    const bool isSeen = frequency == EventNotificationFrequency::EveryDay
                            ? provider_.SafeClock().IsToday(foundation::ToEpoch(seen))
                            : custom_.HasOpenedEventView(eventKey);
    return !isSeen && !event->CollectedRewards;
}

bool ProgressionBadges::HasGameEventQuestPendingDot(std::string_view eventKey) const {
    // The event's key also serves as the id of its quest. If either check succeeds, the lookups
    // and warnings below are skipped.
    if (HasGameEventNotification(eventKey, EventNotificationFrequency::Once) || HasPendingQuestsDot(eventKey))
        return true;
    const QuestPtr quest = provider_.QuestCache().GetQuestById(eventKey);
    const PlayerEvent* event = provider_.PlayerEventsCache().TryGetPlayerEventByKey(eventKey);
    if (!quest) engine::LogWarning("There is no quest for event {}", eventKey);
    // Logged if the quest was found, so one call gives at most one of the two warnings.
    if (quest && !event) engine::LogWarning("There is no event with key {}", eventKey);
    if (!quest || !event) return false;
    // A quest without group missions counts as done, because all_of is true for an empty range.
    // The event's own rewards then decide.
    const bool isDone = std::ranges::all_of(quest->GroupMissions(), [](const Quest::GroupMission& mission) {
        return mission.GetState() == Quest::MissionState::Collected;
    });
    return isDone && !event->Rewards.empty() && !event->CollectedRewards;
}

bool ProgressionBadges::HasDoubleGauntletRewardsDot(std::string_view eventKey) const {
    return HasGameEventNotification(eventKey, EventNotificationFrequency::EveryDay) &&
           !provider_.GauntletCache().HasFinished();
}

bool ProgressionBadges::HasNewGauntlet() const {
    // Having opened the view today silences the badge until the next day, whatever state the
    // gauntlet is in.
    if (provider_.SafeClock().IsToday(provider_.LocalPersistence().GetUnixSeen("GauntletView"))) return false;
    const MetagameGauntletCache& gauntlet = provider_.GauntletCache();
    // Just the first phase counts as new; a run that has moved on to phase 2 gets no badge.
    if (!gauntlet.HasGauntlet() || gauntlet.CurrentPhase() != 1 || gauntlet.HasFinished()) return false;
    // After a run whose time is over, the next one waits to be asked for.
    return gauntlet.ShouldRefresh() ||
           (gauntlet.CurrentState() == Gauntlet::State::Started && gauntlet.CurrentWave() == 1);
}

bool ProgressionBadges::HasSponsorQuestToCollect() const {
    const MetagameBountyCache& bounties = provider_.BountyCache();
    if (bounties.HasQuestToCollect()) return true;
    const std::int64_t lastSeen = foundation::ToEpoch(provider_.LocalPersistence().GetBountyLastSeen());
    // A clock that once ran ahead may have left a moment that has yet to come.
    const bool isAhead = lastSeen > provider_.SafeClock().Now();
    // With a last visit at 500 and the clock at 400, a slot updated at 450 would look old. isAhead
    // makes each solo slot count as new in that case. Without slots, ShouldRefresh() alone
    // decides.
    return std::ranges::any_of(
               bounties.GetSoloSlots(),
               [&](const Bounty::BountySlot& slot) { return isAhead || slot.LastUpdateTime > lastSeen; }) ||
           bounties.ShouldRefresh();
}

bool ProgressionBadges::HasForestRunStarChestNotification() const {
    return provider_.ShooterCache().HasStarRewardToCollect();
}

bool ProgressionBadges::HasForestRunCompeteMenuButtonNotification() const {
    // The star chest keeps the button marked even after Forest Run has been seen.
    return HasForestRunStarChestNotification() || !provider_.LocalPersistence().ForestRunSeen();
}

}  // namespace metagame
