/*
 * Builds a guild from the server's message and derives what depends on its level from the
 * configuration. The level isn't stored: each question works it out anew from Exp, so a change of
 * Exp shows in the limits at once. The configuration is held by pointer and must outlive the
 * guild.
 */
#include "metagame/social/guild/guild.h"

#include "foundation/localization/localization_language.h"
#include "metagame/social/guild/metagame_guild_config.h"
#include "protocol/data_guild.pb.h"

namespace metagame {

Guild::Guild(const protos::DataGuild& message, const MetagameGuildConfig& config)
    : Id(message.id()),
      Name(message.name()),
      BadgeMask(message.badgemask()),
      MembersCount(message.memberscount()),
      Type(message.type()),
      Language(message.language()),
      MinPlayerLevel(message.minplayerlevel()),
      Exp(message.exp()),
      ActivityPoints(message.activitypoints()),
      BossesUnixUnlockedAt(message.bossesunixunlockedat().begin(), message.bossesunixunlockedat().end()),
      Config(&config),
      announcement_(message.announcement()) {}

std::string Guild::Announcement() const {
    // An empty announcement yields this fixed text instead, so the result is never empty.
    return announcement_.empty() ? "default_guild_announcement" : announcement_;
}

std::int32_t Guild::Level() const {
    return Config->GetLevel(Exp);
}
std::uint64_t Guild::NextLevelExp() const {
    return Config->GetNextLevelExp(Level());
}
std::int32_t Guild::MaxMembers() const {
    return Config->GetMaxMembers(Level());
}
std::int64_t Guild::MaxActivityPoints() const {
    return Config->GetMaxActivityPoints(Level());
}
bool Guild::IsOnMaxLevel() const {
    return Config->IsOnMaxLevel(Level());
}
std::int64_t Guild::HourTimeToRejoin() const {
    // Integer division keeps whole hours: 5400 gives 1 and 3599 gives 0.
    return Config->TimeToRejoin / 3600;
}
std::string Guild::GetLanguageDisplayName() const {
    return foundation::LocalizationLanguage::GetLanguageDisplayName(Language);
}

}  // namespace metagame
