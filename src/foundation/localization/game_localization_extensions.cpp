/*
 * Turns ids of heroes, stats, tiers, skills, quests and chat rooms into string keys and looks
 * their texts up through Localize. Many functions only join a fixed part to the id; the others
 * first map a number or a compound id to the piece that the keys use. An unknown hero or stat
 * therefore shows up as its whole key, not as an empty label. Nothing is kept between calls.
 */
#include "foundation/localization/game_localization_extensions.h"

#include <algorithm>

#include "foundation/localization/localization_extensions.h"
#include "foundation/localization/localization_language.h"

namespace foundation {
namespace {

std::string LocalizeJoined(std::string_view prefix, std::string_view id) {
    return Localize(std::string(prefix).append(id));
}

std::string TierKey(std::int32_t tier) {
    // The index is the tier's number, so the order is part of the contract: 3 gives "rx", 10 gives
    // "a" and 15, the last, gives "a5".
    constexpr std::string_view names[] = {"x", "c",  "r", "rx", "e",  "ex", "l",  "lx",
                                          "m", "mx", "a", "a1", "a2", "a3", "a4", "a5"};
    // std::ssize is signed, so a negative tier compares correctly and fails the first test. A
    // number outside the table becomes its own digits: 16 leads to the key "tier_16".
    return tier >= 0 && tier < std::ssize(names) ? std::string(names[tier]) : std::to_string(tier);
}

std::string_view Before(std::string_view text, std::size_t end) {
    // An end of npos, from a search that found nothing, gives the whole text.
    return text.substr(0, end);
}
std::string_view After(std::string_view text, std::size_t separator) {
    // Without this test npos + 1 would wrap round to 0 and give the whole text instead of nothing.
    return separator == std::string_view::npos ? std::string_view() : text.substr(separator + 1);
}

}  // namespace

std::string ToLocalizedHeroName(std::string_view hero) {
    return LocalizeJoined("hero_name_", hero);
}
std::string ToLocalizedHeroTitle(std::string_view hero) {
    return LocalizeJoined("hero_title_", hero);
}
std::string ToLocalizedHeroDesc(std::string_view hero) {
    return LocalizeJoined("hero_desc_", hero);
}
std::string ToLocalizedDesc(std::string_view key) {
    // Here the variable part comes first and the fixed part last: "intro" leads to "intro_desc".
    return LocalizeJoined(key, "_desc");
}
std::string ToLocalizedFactionName(std::string_view faction) {
    return LocalizeJoined("faction_name_", faction);
}
std::string ToLocalizedStatName(std::string_view stat) {
    return LocalizeJoined("stats_name_", stat);
}
std::string ToLocalizedStatShortName(std::string_view stat) {
    return LocalizeJoined("stats_shortname_", stat);
}
std::string ToLocalizedStatDescription(std::string_view stat) {
    return LocalizeJoined("stats_description_", stat);
}
std::string ToLocalizedHeroRoleName(std::string_view role) {
    return LocalizeJoined("role_", role);
}
std::string ToLocalizedItemCurrency(std::string_view currency) {
    return LocalizeJoined("item_name_currency_", currency);
}

std::string ToLocalizedTierName(std::int32_t tier) {
    return LocalizeJoined("tier_", TierKey(tier));
}
std::string ToLocalizedTierOddsDesc(std::int32_t tier) {
    return LocalizeJoined("tier_odds_desc_", TierKey(tier));
}

std::string ToLocalizedSkillName(std::string_view skillId, std::int32_t /*level*/) {
    // The key ends in 1 whatever the level, so the strings need only one name for each skill.
    return Localize(FormatText("skill_name_{0}_1", skillId));
}

std::string ToLocalizedSkillDesc(std::string_view skillId, std::int32_t level) {
    // Levels below 1 share the description of level 1, as there is no lookup for level 0.
    return Localize(FormatText("skill_desc_{0}_{1}", skillId, std::max(level, 1)));
}

std::string ToLocalizedChapterName(std::int32_t chapter, bool noNumber) {
    // These two return fixed words without a lookup, and noNumber makes no difference to them.
    if (chapter == 1000) return "Shooter";
    if (chapter == 0) return "Tower";
    const std::string number = std::to_string(chapter);
    const std::string name = LocalizeJoined("chapter_name_", number);
    return noNumber ? name : number + ". " + name;
}

std::string ToServerNumberText(std::int32_t serverNumber) {
    return Localize("server_n", "S" + std::to_string(serverNumber));
}

std::string ToLocalizedRoomName(std::string_view roomId, std::string_view guildName) {
    // The last slash separates the kind of room from the rest. An id without a slash has an empty
    // kind and is looked up whole under "chat_room_".
    const auto slash = roomId.rfind('/');
    const std::string_view kind = slash == std::string_view::npos ? "" : Before(roomId, slash);
    const std::string_view rest = slash == std::string_view::npos ? roomId : After(roomId, slash);
    if (kind == "guild") return std::string(guildName);
    if (kind == "server") {
        if (rest.starts_with("global")) return Localize("chat_room_default");
        // The number lies between the first two dashes: "x-12-1" leaves "12-1" here and then "12".
        // With no dash at all the text is filled with an empty number.
        const std::string_view number = After(rest, rest.find('-'));
        return Localize("server_n", Before(number, number.find('-')));
    }
    if (kind != "language") return LocalizeJoined("chat_room_", rest);
    // Only what follows the last dash is dropped, since the language id may have a dash itself:
    // "pt-BR-1" gives "pt-BR".
    const std::string_view id = Before(rest, rest.rfind('-'));
    // Not only those that the game ships: the server has languages of its own.
    const LocalizationLanguage language = LocalizationLanguage::FromId(id);
    return language.Language != Language::Unknown ? language.DisplayName : LocalizeJoined("chat_room_", id);
}

std::string ToLocalizedQuestRarity(std::string_view questRarity) {
    // Two spellings lead to "tier_m". The match is exact, and any other rarity, an empty one
    // included, falls back to "tier_c" below.
    constexpr std::pair<std::string_view, std::string_view> tiers[] = {
        {"rare_solo", "tier_r"},   {"elite_solo", "tier_e"},    {"legendary_solo", "tier_l"},
        {"mythic_solo", "tier_m"}, {"mythical_solo", "tier_m"}, {"ascended_solo", "tier_a"}};
    const auto tier = std::ranges::find(tiers, questRarity, [](const auto& entry) { return entry.first; });
    return Localize(tier == std::end(tiers) ? "tier_c" : tier->second);
}

std::string ToLocalizedUnit(std::string_view value, std::string_view unit) {
    const std::string_view suffix = unit == "height" ? " cm" : unit == "weight" ? " kg" : "";
    // The value is neither parsed nor converted: "180" with "height" gives "180 cm".
    return std::string(value).append(suffix);
}

}  // namespace foundation
