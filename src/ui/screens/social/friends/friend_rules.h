#pragma once

#include <cstdint>
#include <string>

#include "metagame/progression/stages/metagame_stages_config.h"
#include "metagame/social/friends/friends.h"

namespace metagame {
struct MetagameFriendsConfig;
struct PublicPlayerProfile;
}  // namespace metagame

namespace ui {

enum class FriendOrder { Activity, Name };

// A list of its own, which stays as it is when a status changes.
metagame::FriendList WithStatus(const metagame::FriendList& players, metagame::FriendshipStatus status);
// The approved ones. Equals keep their order.
metagame::FriendList SortFriends(const metagame::FriendList& players, FriendOrder order);

std::string LastOnlineText(metagame::OnlineStatus status, std::int64_t secondsAway);
inline std::string LastOnlineText(const metagame::Friend& player, std::int64_t now) {
    return LastOnlineText(player.OnlineStatus, now - player.LastOnline);
}

// Both write a gift into the day's books, if one is allowed, and tell whether it was.
bool BookReceivedGift(metagame::Friends& day, metagame::Friend& sender, const metagame::MetagameFriendsConfig& limits,
                      std::int64_t now);
bool BookSentGift(metagame::Friends& day, metagame::Friend& receiver, const metagame::MetagameFriendsConfig& limits,
                  std::int64_t now);

// A duel with a friend's team, in which both sides face the enemies of a stage of the campaign until one gives in.
// Without an opponent when the friend has no team.
metagame::MetagameStagesConfig::StageConfig MakeFriendlyStage(
    const metagame::PublicPlayerProfile& profile, std::string_view deckKey,
    const metagame::MetagameStagesConfig::StageConfig& campaignStage, std::int32_t highestLevel);

}  // namespace ui
