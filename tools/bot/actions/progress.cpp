/*
 * Three tables of named moves with which a bot player gathers what it has earned: idle rewards,
 * quests and events, and bounties. An entry pairs a label with a lambda that typically looks
 * through the player's caches for something to do, returns false if nothing qualifies, and
 * otherwise sends a request through the matching client and returns true. That true means only
 * that the request was made. Its outcome travels separately, either through player.Follow around
 * the call or through player.Failure() passed as its last argument.
 */
#include <algorithm>

#include "../action.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/progression/bounties/metagame_bounty_cache.h"
#include "metagame/progression/bounties/metagame_bounty_client.h"
#include "metagame/progression/bounties/metagame_bounty_config.h"
#include "metagame/progression/events/metagame_player_event_client.h"
#include "metagame/progression/events/metagame_player_events_cache.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "metagame/progression/quests/metagame_quest_client.h"
#include "metagame/progression/timer/metagame_timer_cache.h"
#include "metagame/progression/timer/metagame_timer_client.h"
#include "metagame/progression/timer/metagame_timer_config.h"

namespace bot {

using metagame::Quest;
using metagame::Bounty::BountySlot;
using metagame::Bounty::BountySlotState;

namespace {

// True for events that have none.
bool IsBoardFinished(Player& player, const std::string& eventKey) {
    // Only the counts are compared: a quest with 3 groups and 2 collected holds the event back, 3
    // of 3 lets it pass, and a quest without groups passes as well because 0 < 0 is false.
    return std::ranges::none_of(player->QuestCache().GetQuests(), [&](const auto& quest) {
        return quest->QuestId == eventKey && quest->CollectedGroupMissionIds.size() < quest->GroupMissions().size();
    });
}

}  // namespace

const Actions idleRewards({
    {"collect idle rewards",
     [](Player& player) {
         if (!player->FeatureFlagCache().IsTimerRewardsUnlocked()) return false;
         player.Follow(player->TimerClient().CollectRewards());
         return true;
     }},
    {"collect fast rewards",
     [](Player& player) {
         // The price depends on how many fast rewards were already used, so it has to be worked
         // out anew for each attempt.
         const auto cost =
             player->ConfigCache().TimerConfig().FastRewards.GetCost(player->TimerCache().FastRewardUses());
         // A balance equal to the cost is enough, since only a smaller one stops the move.
         if (!player->FeatureFlagCache().IsFastRewardsEnabled() || player->TimerCache().FastRewardUsesLeft() < 1 ||
             player->CurrenciesCache().Hard() < cost) {
             return false;
         }
         player.Follow(player->TimerClient().CollectFastRewards());
         return true;
     }},
});

const Actions quests({
    {"collect missions",
     [](Player& player) {
         std::vector<std::pair<std::string, std::string>> missions;
         for (const auto& quest : player->QuestCache().GetQuests()) {
             // The refresh has to come before the missions are read, so that the states compared
             // below are the current ones.
             player->QuestCache().RefreshQuest(*quest);
             for (const Quest::Mission& mission : quest->Missions()) {
                 if (mission.State == Quest::MissionState::Complete)
                     missions.emplace_back(quest->QuestId, mission.MissionId);
             }
         }
         // The pick is empty when no mission was complete, and the move then ends without a
         // request.
         const auto mission = player.Pick(missions);
         if (!mission) return false;
         // Drawn once and used twice, so that the note and the request agree on whether the other
         // missions are collected too.
         const bool all = player.Chance(30);
         player.Note("{} {}{}", mission->first, mission->second, all ? " and all others" : "");
         player->QuestClient().CollectQuestMissions(mission->first, mission->second, all, {}, player.Failure());
         return true;
     }},
    {"collect the prize of a group of missions",
     [](Player& player) {
         std::vector<std::pair<std::string, std::string>> groups;
         for (const auto& quest : player->QuestCache().GetQuests()) {
             for (const Quest::GroupMission& group : quest->GroupMissions()) {
                 // A group is named by its quest's id together with its own, because the client
                 // needs both to collect it.
                 if (group.GetState() == Quest::MissionState::Complete) groups.emplace_back(quest->QuestId, group.Id());
             }
         }
         const auto group = player.Pick(groups);
         if (!group) return false;
         player.Note("{} {}", group->first, group->second);
         player->QuestClient().CollectQuestGroupMission(group->first, group->second, {}, player.Failure());
         return true;
     }},
    {"collect a quest's prizes",
     [](Player& player) {
         std::vector<std::pair<std::string, std::int32_t>> prizes;
         for (const auto& quest : player->QuestCache().GetQuests()) {
             for (std::int32_t i = 0; i < quest->PrizesCount(); ++i) {
                 // With 100 points and prizes at 50, 100 and 150, the indices 0 and 1 are reached
                 // and 2 is not. If 0 was collected before, only 1 goes on the list.
                 const bool isReached = quest->PrizeProgress >= quest->GetPrize(player.Provider(), i).Progress;
                 if (isReached && !quest->HasCollectedPrize(i)) prizes.emplace_back(quest->QuestId, i);
             }
         }
         const auto prize = player.Pick(prizes);
         if (!prize) return false;
         const bool all = player.Chance(30);
         player.Note("{} {}{}", prize->first, prize->second, all ? " and all others" : "");
         player->QuestClient().CollectQuestPrizes(prize->first, prize->second, all, {}, player.Failure());
         return true;
     }},
    {"share the game",
     [](Player& player) {
         // Nothing is checked beforehand, so this move can be made at any time and reports true
         // each time.
         player.Follow(player->QuestClient().NotifyQuestStepFromClient("share_game", 1));
         return true;
     }},
    {"collect an event's rewards",
     [](Player& player) {
         const auto now = player->SafeClock().Now();
         const auto event =
             player.Pick(player->PlayerEventsCache().GetAvailableEvents(now, false), [&](const auto& each) {
                 // The hero of a growth event is only featured.
                 if (each.Kind() == metagame::PlayerEvents::Kind::HeroGrowthBundles) return false;
                 // The board is checked last because that walks through the quests, which the two
                 // cheaper tests often make needless.
                 return !each.CollectedRewards && !each.Rewards.empty() && IsBoardFinished(player, each.Key);
             });
         if (!event) return false;
         player.Note("{}", event->Key);
         player->PlayerEventClient().CollectPlayerEventRewards(*event, {}, player.Failure());
         return true;
     }},
});

const Actions bounties({
    {"send heroes on a bounty",
     [](Player& player) {
         if (!player->FeatureFlagCache().IsBountiesEnabled()) return false;
         const auto now = player->SafeClock().Now();
         // All slots are judged against the same moment, taken once above.
         const auto slot = player.Pick(player->BountyCache().GetSoloSlots(), [&](const BountySlot& each) {
             return each.GetState(now) == BountySlotState::Waiting;
         });
         if (!slot) return false;
         metagame::HeroList sent;
         for (const auto& hero : player->HeroCache().GetAllNotTrialHeroes()) {
             // A hero can't be on two bounties at once, and of several heroes with the same key
             // only the first one found may join the team.
             const bool isFree = !player->BountyCache().IsHeroOnBounty(*hero) &&
                                 std::ranges::count(sent, hero->HeroKey(), &metagame::Hero::HeroKey) == 0;
             // Heroes are taken in the order of the cache, without regard to the slot's
             // requirements, until the team is full.
             if (isFree && std::ssize(sent) < slot->PlayerHeroSlotsAmount) sent.push_back(hero);
         }
         // A slot for 3 heroes with only 2 free ones is given up, and so is a full team that
         // misses a requirement. No other combination is tried.
         if (std::ssize(sent) < slot->PlayerHeroSlotsAmount || !slot->FulfillAllRequirements(sent)) return false;
         player.Note("{}", slot->MissionName);
         player->BountyClient().DispatchHeroes(slot->SlotID, sent, {}, player.Failure());
         return true;
     }},
    {"collect bounties",
     [](Player& player) {
         std::vector<std::string> slots;
         for (const BountySlot& slot : player->BountyCache().GetSoloSlots()) {
             const bool isBack = slot.GetState(player->SafeClock().Now()) == BountySlotState::ToCollect;
             // The draw is made per slot, so a request may cover just some of the bounties that
             // are back, and the move may return false although there were some.
             if (isBack && player.Chance(70)) slots.push_back(slot.SlotID);
         }
         if (slots.empty()) return false;
         player.Note("{} of them", slots.size());
         player->BountyClient().CollectRewards(slots, {}, player.Failure());
         return true;
     }},
    {"pay for new bounties",
     [](Player& player) {
         // The cost comes from the config and is checked here first, so that no refresh is
         // requested that the player can't pay for.
         if (!player->FeatureFlagCache().IsBountiesEnabled() ||
             !player->CurrenciesCache().HasEnoughCurrency(player->ConfigCache().BountyConfig().ForceRefreshCost)) {
             return false;
         }
         player->BountyClient().ForceRefresh({}, player.Failure());
         return true;
     }},
});

}  // namespace bot
