/*
 * Holds the rules behind the friends screen, apart from any view: filtering and sorting friends,
 * wording when someone was last online, booking gifts and building the stage of a friendly match.
 * The booking functions change the friend and the day's counters they are given, while the others
 * return new values. Times come in as arguments, so nothing here reads a clock.
 */
#include "ui/screens/social/friends/friend_rules.h"

#include <algorithm>
#include <tuple>

#include "foundation/localization/localization_extensions.h"
#include "foundation/time/date_time.h"
#include "foundation/util/text_case.h"
#include "metagame/framework/player/public_player_profile.h"
#include "metagame/heroes/gear/gear.h"
#include "metagame/heroes/hero/hero.h"
#include "metagame/progression/stages/duel_waves.h"
#include "metagame/social/friends/metagame_friends_config.h"

namespace ui {

using metagame::Friend;
using metagame::FriendList;
using metagame::FriendPtr;

FriendList WithStatus(const FriendList& players, metagame::FriendshipStatus status) {
    FriendList found;
    // Copies the pointers, not the friends, so a gift booked through the result shows in the
    // original list too.
    std::ranges::copy_if(players, std::back_inserter(found),
                         [status](const FriendPtr& each) { return each->Status == status; });
    return found;
}

FriendList SortFriends(const FriendList& players, FriendOrder order) {
    FriendList friends = WithStatus(players, metagame::FriendshipStatus::Approved);
    if (order == FriendOrder::Name)
        std::ranges::stable_sort(friends, {},
                                 [](const FriendPtr& each) { return foundation::ToLower(each->Username); });
    else
        std::ranges::stable_sort(friends, std::greater(), [](const FriendPtr& each) {
            // Greatest first: the online status decides, and the later LastOnline breaks ties. The
            // order therefore depends on the values of the status enum.
            return std::tuple(each->OnlineStatus, each->LastOnline);
        });
    return friends;
}

std::string LastOnlineText(metagame::OnlineStatus status, std::int64_t secondsAway) {
    if (status == metagame::OnlineStatus::Online) return foundation::Localize("online");
    // Capped at a week, so ten days away reads as seven. Less than two minutes counts as now, and
    // so does a negative span from clocks that disagree.
    const auto away = std::min<std::int64_t>(secondsAway, 7 * foundation::SecondsPerDay);
    return away < 120 ? foundation::Localize("friends_last_online_now")
                      : foundation::Localize("friends_last_online", foundation::ToTimerShort(away));
}

bool BookReceivedGift(metagame::Friends& day, Friend& sender, const metagame::MetagameFriendsConfig& limits,
                      std::int64_t now) {
    // Tested before anything is written, so a refused gift leaves both the friend and the counters
    // as they were.
    if (!day.CanReceiveFrom(sender, limits.ReceiveGiftsDailyLimit)) return false;
    sender.LastCollected = now;
    sender.PendingGift = false;
    ++day.ReceivedGifts;
    return true;
}

bool BookSentGift(metagame::Friends& day, Friend& receiver, const metagame::MetagameFriendsConfig& limits,
                  std::int64_t now) {
    if (!day.CanSentTo(receiver, limits.SendGiftsDailyLimit)) return false;
    receiver.LastSent = now;
    ++day.SentGifts;
    return true;
}

namespace {

// A stage's own waves are over before a duel is decided.
std::vector<metagame::WaveConfig> RepeatWaves(const std::vector<metagame::WaveConfig>& waves) {
    constexpr std::int32_t rounds = 3;
    std::vector<metagame::WaveConfig> repeated;
    std::int32_t count = 0;
    // Takes the highest wave number, not the number of entries, so entries that share a wave don't
    // push the next round too far.
    for (const metagame::WaveConfig& wave : waves) count = std::max(count, wave.Wave);
    for (std::int32_t round = 0; round < rounds; ++round) {
        for (metagame::WaveConfig wave : waves) {
            // With waves 1 to 5, count is 5 and the rounds become 1 to 5, 6 to 10 and 11 to 15.
            wave.Wave += round * count;
            repeated.push_back(std::move(wave));
        }
    }
    return repeated;
}

}  // namespace

metagame::MetagameStagesConfig::StageConfig MakeFriendlyStage(
    const metagame::PublicPlayerProfile& profile, std::string_view deckKey,
    const metagame::MetagameStagesConfig::StageConfig& campaignStage, std::int32_t highestLevel) {
    metagame::MetagameStagesConfig::StageConfig stage;
    stage.SceneId = "arena";
    // A starting value, raised at the end by two thirds of the first duel wave's HomeLevel: level
    // 60 adds 40 and makes it 190.
    stage.EnemiesMult = 150;
    stage.EnemiesAttemptMult = 100;
    stage.EnemyPlayerId = profile.PublicId;
    stage.MatchDurationSeconds = campaignStage.MatchDurationSeconds;
    stage.InitialEnergy = campaignStage.InitialEnergy;

    const auto deck = profile.Decks.find(deckKey);
    // Leaves the stage without opponent or waves, which PlayFriendlyMatch checks for before it
    // goes on.
    if (deck == profile.Decks.end()) return stage;
    auto& team = stage.OpponentHeroesPerMatch.emplace_back();
    for (const metagame::HeroPtr& hero : deck->second.Heroes) {
        // Added before the null check, so an empty place in the deck stays an empty slot and the
        // heroes behind it keep their positions.
        metagame::SimpleHeroConfig& slot = team.emplace_back();
        if (!hero) continue;
        stage.OpponentInfo.emplace(profile.Username, profile.ClubBadgeMask);
        slot = {hero->HeroKey(), hero->Tier(), hero->Level(), hero->IsResonated(), {}};
        for (const auto& gear : hero->Gears().GearsList()) {
            if (gear) slot.Gears.push_back({gear->GearKey(), gear->Exp(), gear->Faction()});
        }
    }
    stage.Waves = metagame::MakeDuelWaves(RepeatWaves(campaignStage.Waves), team, highestLevel);
    // A level adds the less the higher it is. Strong teams would hold out to the end, and a tie counts as lost.
    if (!stage.Waves.empty()) stage.EnemiesMult += 2 * stage.Waves.front().HomeLevel / 3;
    return stage;
}

}  // namespace ui
