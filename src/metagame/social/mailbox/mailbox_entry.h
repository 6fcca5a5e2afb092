#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/named_enum.h"
#include "metagame/economy/rewards/reward.h"

namespace foundation {
class LocalPersistencePlayer;
}
namespace protos {
class DataMailbox;
}

namespace metagame {

// Numbered as in the server's messages.
NAMED_ENUM(MailboxMessageType, std::int32_t, None, ExcessItem, PlayerSupport, ExpiredSeason, GuildMail, Custom,
           GuildBossDailyReward, GuildBossUnlocked, PvPArenaDailyRewards, PvPArenaSeasonRewards, KingsRoadFinished)

// A message for the player, with rewards to claim or without.
struct MailboxEntry {
    MailboxEntry() = default;
    // Those that the player has read on this device stay read.
    MailboxEntry(const protos::DataMailbox& message, const foundation::LocalPersistencePlayer& player);
    // What a player had no room for, until the server's own message takes its place.
    static MailboxEntry ExcessCurrency(const Reward& reward, std::int64_t amount, std::int64_t now);
    static MailboxEntry ExcessHero(const Reward& hero, std::int64_t now);

    // Finished texts, for Label::SetText: no keys, and nothing that a player wrote is a tag.
    std::string GetTitle() const;
    std::string GetMessage() const;
    std::string GetSender() const;
    std::string_view GetIcon() const { return "mailbox_icon_default"; }
    std::string GetAnalyticsKey() const;

    bool IsExpired(std::int64_t now) const { return UnixExpiresAt != 0 && UnixExpiresAt < now; }
    bool IsClaimed() const { return UnixClaimedAt >= 1; }
    // Heroes can only be claimed where there is room for one more.
    static bool HasAnyToClaim(const std::vector<Reward>& rewards, bool hasRoomForHeroes);

    std::string Id = "00000000-0000-0000-0000-000000000000";  // those made on the device keep this one
    MailboxMessageType Type = MailboxMessageType::None;
    std::vector<Reward> Rewards;
    std::int64_t UnixCreatedAt = 0;
    std::int64_t UnixExpiresAt = 0;  // 0: never
    std::int64_t UnixClaimedAt = 0;  // or read; 1 when it is not known when
    std::map<std::string, std::string, std::less<>> Metadata;

private:
    // Empty for what the server didn't send.
    std::string GetMetadata(std::string_view name) const;
    std::string GetPlayerText(std::string_view name) const;
    std::string GetPlayerName(std::string_view name) const;
    std::string GetLocalizedKind() const;
};

// Shared, so that screens can mark as read what they show.
using MailboxEntryPtr = std::shared_ptr<MailboxEntry>;

}  // namespace metagame
