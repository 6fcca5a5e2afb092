#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "battle/simulation/data/named_enum.h"
#include "metagame/economy/rewards/reward.h"

namespace metagame {

// Numbered as in the server's messages.
BATTLE_ENUM(MailboxMessageType, std::int32_t, None, ExcessItem, PlayerSupport, ExpiredSeason, GuildMail, Custom,
            GuildBossDailyReward, GuildBossUnlocked, PvPArenaDailyRewards, PvPArenaSeasonRewards, KingsRoadFinished)

// A message for the player, with rewards to claim or without.
struct MailboxEntry {
    // What a player had no room for, until the server's own message takes its place.
    static MailboxEntry ExcessCurrency(const Reward& reward, std::int64_t amount, std::int64_t now);
    static MailboxEntry ExcessHero(const std::string& heroKey, std::int64_t now);

    std::string Id = "00000000-0000-0000-0000-000000000000";  // those made on the device keep this one
    MailboxMessageType Type = MailboxMessageType::None;
    std::vector<Reward> Rewards;
    std::int64_t UnixCreatedAt = 0;
    std::int64_t UnixExpiresAt = 0;  // 0: never
    std::int64_t UnixClaimedAt = 0;
    std::map<std::string, std::string> Metadata;
};

}  // namespace metagame
