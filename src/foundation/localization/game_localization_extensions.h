#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// The names that the game's ids have in the language in use. Each id leads to a key of a fixed form, such as
// "hero_name_" + hero, against which the strings files are written.
namespace foundation {

std::string ToLocalizedHeroName(std::string_view hero);
std::string ToLocalizedHeroTitle(std::string_view hero);
std::string ToLocalizedHeroDesc(std::string_view hero);
std::string ToLocalizedDesc(std::string_view key);
std::string ToLocalizedFactionName(std::string_view faction);
std::string ToLocalizedStatName(std::string_view stat);
std::string ToLocalizedStatShortName(std::string_view stat);
std::string ToLocalizedStatDescription(std::string_view stat);
std::string ToLocalizedHeroRoleName(std::string_view role);
std::string ToLocalizedItemCurrency(std::string_view currency);

// Tiers are numbered as the server's messages number them: X 0, C 1, R 2 and so on.
std::string ToLocalizedTierName(std::int32_t tier);
std::string ToLocalizedTierOddsDesc(std::int32_t tier);

// A skill keeps its name at every level; its description changes.
std::string ToLocalizedSkillName(std::string_view skillId, std::int32_t level);
std::string ToLocalizedSkillDesc(std::string_view skillId, std::int32_t level);

// "3.Dark Forest", or the name alone.
std::string ToLocalizedChapterName(std::int32_t chapter, bool noNumber = false);
std::string ToServerNumberText(std::int32_t serverNumber);
// The title of a chat room, from an id such as "language/pt-BR-1". The guild's room is called as the guild.
std::string ToLocalizedRoomName(std::string_view roomId, std::string_view guildName);
std::string ToLocalizedQuestRarity(std::string_view questRarity);
// "height" in cm, "weight" in kg, anything else as it is.
std::string ToLocalizedUnit(std::string_view value, std::string_view unit);

}  // namespace foundation
