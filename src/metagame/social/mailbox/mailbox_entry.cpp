/*
 * Builds letters, either from a server message or on the device for what a player had no room for,
 * and words them for the screen. The constructor reads the message's metadata once into a map of
 * strings; the text methods then choose by the letter's type and look up what they need there,
 * with an empty string for whatever is absent. Names and texts from players pass through
 * PlayerText on the way out.
 */
#include "metagame/social/mailbox/mailbox_entry.h"

#include <fmt/format.h>

#include <algorithm>
#include <nlohmann/json.hpp>
#include <utility>

#include "base/parse_number.h"
#include "foundation/localization/localization_extensions.h"
#include "foundation/storage/local_persistence_player.h"
#include "foundation/time/date_time.h"
#include "foundation/util/text_utils.h"
#include "metagame/economy/rewards/rewards_output.h"
#include "metagame/framework/player/player_name.h"
#include "metagame/social/guild/guilds.h"
#include "protocol/data_mailbox.pb.h"

namespace metagame {

using foundation::Localize;

namespace {

// The claim time stays 0, so the letter counts as waiting from the start and adds to the cache's
// count of excess.
MailboxEntry Excess(Reward reward, std::int64_t now, std::int64_t days) {
    MailboxEntry entry;
    entry.Type = MailboxMessageType::ExcessItem;
    entry.Rewards.push_back(std::move(reward));
    entry.UnixCreatedAt = now;
    entry.UnixExpiresAt = now + days * foundation::SecondsPerDay;
    return entry;
}

// Whether a deletion has taken a letter depends on which came first for the player, so this device's time counts: the
// server knows nothing of reading, and may hear of a claim late.
std::int64_t GetClaimTime(const protos::DataMailbox& message, const foundation::LocalPersistencePlayer& player) {
    const std::int64_t claimed = player.GetMailRead(message.id()) ? 1 : message.claimedat();
    const std::int64_t done = player.GetMailDoneTime(message.id());
    // The device's time replaces the server's only for a letter that counts as claimed: claimed at
    // 500 by the server and at 480 here gives 480. A letter read here without a stored time gives
    // 1. A stored time alone gives 0, so a claim that the server doesn't know of shows as
    // unclaimed again after an update.
    return claimed > 0 && done > 0 ? done : claimed;
}

std::string Highlight(const std::string& text) {
    return fmt::format("<color=#B85A00>{}</color>", text);
}

}  // namespace

MailboxEntry::MailboxEntry(const protos::DataMailbox& message, const foundation::LocalPersistencePlayer& player)
    : Id(message.id()),
      Type(static_cast<MailboxMessageType>(message.kind())),
      Rewards(ToRewards(message.rewards())),
      UnixCreatedAt(message.createdat()),
      UnixExpiresAt(message.expiresat()),
      UnixClaimedAt(GetClaimTime(message, player)) {
    // Exceptions are turned off, so malformed text yields a discarded value, which isn't an object
    // either. The letter then has no metadata but keeps its rewards and times.
    const auto metadata = nlohmann::json::parse(message.metadata().kind(), nullptr, false);
    if (!metadata.is_object()) return;
    for (const auto& [name, text] : metadata.items()) {
        // Only strings are kept. A damage sent as "250" is found later, while a bare number 250
        // would be dropped and shown as 0.
        if (text.is_string()) Metadata.emplace(name, text.get<std::string>());
    }
}

// Only the category and type of the given reward are used; the amount is what didn't fit, not what
// was granted. Such a letter lasts 30 days, one with a hero 7.
MailboxEntry MailboxEntry::ExcessCurrency(const Reward& reward, std::int64_t amount, std::int64_t now) {
    return Excess(Reward(reward.Category, reward.Type, amount), now, 30);
}

MailboxEntry MailboxEntry::ExcessHero(const Reward& hero, std::int64_t now) {
    return Excess(hero, now, 7);
}

bool MailboxEntry::HasAnyToClaim(const std::vector<Reward>& rewards, bool hasRoomForHeroes) {
    // An empty list gives false with or without room, which keeps letters without rewards out of a
    // claim. Without room, a hero alone gives false, but a hero beside a currency gives true.
    return std::ranges::any_of(rewards, [hasRoomForHeroes](const Reward& reward) {
        return hasRoomForHeroes || (reward.Category != Categories::Hero && reward.Category != Categories::TrialHero);
    });
}

std::string MailboxEntry::GetMetadata(std::string_view name) const {
    // The map's transparent comparison lets a string_view be looked up without building a string
    // first.
    const auto found = Metadata.find(name);
    return found == Metadata.end() ? std::string() : found->second;
}

std::string MailboxEntry::GetPlayerText(std::string_view name) const {
    return foundation::TextUtils::PlayerText(GetMetadata(name));
}

std::string MailboxEntry::GetPlayerName(std::string_view name) const {
    // The default is chosen from the name as it was sent, before PlayerText changes it.
    return foundation::TextUtils::PlayerText(NameOrDefault(GetMetadata(name)));
}

// The type is cast from the server's number unchecked against the enum, so a kind that this client
// doesn't know also ends in the default, as a plain new message.
std::string MailboxEntry::GetTitle() const {
    switch (Type) {
        case MailboxMessageType::ExcessItem:
            return Localize("mailbox_excess_item_title");
        case MailboxMessageType::PlayerSupport:
            return Localize("mailbox_player_support_title");
        case MailboxMessageType::ExpiredSeason:
            return Localize("mailbox_season_rewards_title", GetLocalizedKind());
        case MailboxMessageType::GuildMail:
            // The title that the form offers comes as its key.
            if (GetMetadata("Title") == "guild_community_mail") return Localize("guild_community_mail");
            return GetPlayerText("Title");
        case MailboxMessageType::Custom:
            return Localize(GetMetadata("Title"));
        case MailboxMessageType::GuildBossDailyReward:
            return Localize("mailbox_guildboss_rewards_title");
        case MailboxMessageType::GuildBossUnlocked:
            return Localize("mailbox_team_hunting_has_started_title");
        case MailboxMessageType::PvPArenaDailyRewards:
            return Localize("mailbox_pvp_arena_daily_rewards_title");
        case MailboxMessageType::PvPArenaSeasonRewards:
            return Localize("mailbox_pvp_arena_season_rewards_title");
        case MailboxMessageType::KingsRoadFinished:
            return Localize("kings_road");
        default:
            return Localize("mailbox_new_message");
    }
}

// Player support has a title of its own but no case here, so it gets the default message.
std::string MailboxEntry::GetMessage() const {
    // The helpers look into the metadata only when a case calls them, so the other types don't
    // need these entries.
    const auto role = [this](std::string_view name) {
        return Highlight(Localize(Guilds::GetRoleLocalizationKey(GetMetadata(name))));
    };
    const auto boss = [this] {
        return Highlight(Localize(Guilds::GetBossNameLocalizationKey(GetMetadata("BossKey"))));
    };
    switch (Type) {
        case MailboxMessageType::ExcessItem:
            return Localize("mailbox_excess_item_message");
        case MailboxMessageType::ExpiredSeason:
            return Localize("mailbox_season_rewards_message", GetLocalizedKind());
        case MailboxMessageType::GuildMail:
            return GetPlayerText("Message");
        case MailboxMessageType::Custom:
            return Localize(GetMetadata("Message"));
        case MailboxMessageType::GuildBossDailyReward:
            // Damage that is missing or isn't a number is shown as 0 rather than losing the whole
            // message.
            return Localize("mailbox_guildboss_rewards_message", boss(), role("BestMemberRole"),
                            GetPlayerName("BestMemberUsername"),
                            base::ParseNumber<std::int64_t>(GetMetadata("BestMemberDamage")).value_or(0));
        case MailboxMessageType::GuildBossUnlocked:
            return Localize("mailbox_team_hunting_has_started_message", role("MemberRole"),
                            GetPlayerName("MemberUsername"), boss());
        case MailboxMessageType::PvPArenaDailyRewards:
            return Localize("mailbox_pvp_arena_daily_rewards_message", Highlight(GetMetadata("LeaderboardPosition")));
        case MailboxMessageType::PvPArenaSeasonRewards:
            return Localize("mailbox_pvp_arena_season_rewards_message", Highlight(GetMetadata("LeaderboardPosition")));
        case MailboxMessageType::KingsRoadFinished:
            return Localize("event_end_mail_kings_road");
        default:
            return Localize("mailbox_default_message");
    }
}

std::string MailboxEntry::GetLocalizedKind() const {
    const std::string kind = GetMetadata("SeasonKind");
    // The gauntlet's season kind differs from its localization key; any other kind is used as the
    // key itself.
    return Localize(kind == "season_gauntlet_pass" ? "gauntlet_pass" : kind);
}

std::string MailboxEntry::GetSender() const {
    return Type == MailboxMessageType::GuildMail ? GetPlayerName("Sender") : Localize("mailbox_sender_team");
}

std::string MailboxEntry::GetAnalyticsKey() const {
    // The order matters: the title is used only where there is no IdempotentKey. Presence decides,
    // not content, so an entry that is there but empty is still returned. With neither, the type's
    // text stands in.
    for (const std::string_view name : {"IdempotentKey", "Title"}) {
        if (Metadata.contains(name)) return GetMetadata(name);
    }
    return std::string(base::ToText(Type));
}

}  // namespace metagame
