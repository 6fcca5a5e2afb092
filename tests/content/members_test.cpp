/*
 * Compares the content files with the C++ types they are read into, in both directions. For each
 * entry of configurations.inc, CheckConfiguration parses the file and lets ExpectKnownMembers walk
 * down the JSON and the type together, looking for members without a field. Then it looks the
 * other way, on the top level alone, for fields without a member. Mismatches are recorded with
 * EXPECT and the walk goes on, so one run can show several.
 */
#include <gtest/gtest.h>

#include <cctype>
#include <fstream>
#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "base/letters.h"
#include "foundation/json/fill.h"
#include "metagame/economy/chests/metagame_chests_config.h"
#include "metagame/economy/currencies/metagame_currencies_config.h"
#include "metagame/economy/premium/metagame_purchase_gifts_config.h"
#include "metagame/economy/seasons/metagame_seasons_config.h"
#include "metagame/economy/store/metagame_advancement_rewards_config.h"
#include "metagame/economy/store/metagame_pack_offer_config.h"
#include "metagame/economy/store/metagame_store_config.h"
#include "metagame/economy/time_consumables/metagame_time_consumable_config.h"
#include "metagame/economy/vip/metagame_vip_config.h"
#include "metagame/framework/config/localization_fills_config.h"
#include "metagame/framework/config/metagame_feature_flag_config.h"
#include "metagame/framework/config/metagame_player_config.h"
#include "metagame/framework/config/metagame_player_level_config.h"
#include "metagame/heroes/gear/metagame_gear_config.h"
#include "metagame/heroes/hero/metagame_hero_config.h"
#include "metagame/heroes/portrait/metagame_portrait_config.h"
#include "metagame/heroes/resonation/metagame_resonation_config.h"
#include "metagame/heroes/summon/metagame_faction_summon_config.h"
#include "metagame/progression/bounties/metagame_bounty_config.h"
#include "metagame/progression/events/metagame_events_config.h"
#include "metagame/progression/events/metagame_kings_road_config.h"
#include "metagame/progression/events/metagame_notification_config.h"
#include "metagame/progression/gauntlet/metagame_gauntlet_config.h"
#include "metagame/progression/match/attack_chain_config.h"
#include "metagame/progression/match/attack_pattern_config.h"
#include "metagame/progression/match/gameplay_buffs_config.h"
#include "metagame/progression/match/gameplay_config.h"
#include "metagame/progression/match/metagame_match_type_parameters_config.h"
#include "metagame/progression/match/metagame_match_validator_config.h"
#include "metagame/progression/match/skill_config.h"
#include "metagame/progression/quests/metagame_quest_config.h"
#include "metagame/progression/shooter/metagame_shooter_config.h"
#include "metagame/progression/stages/metagame_chapters_config.h"
#include "metagame/progression/stages/metagame_stages_config.h"
#include "metagame/progression/timer/metagame_timer_config.h"
#include "metagame/progression/towers/metagame_faction_tower_config.h"
#include "metagame/social/chat/metagame_chat_config.h"
#include "metagame/social/friends/metagame_friends_config.h"
#include "metagame/social/guild/metagame_guild_bosses_config.h"
#include "metagame/social/guild/metagame_guild_config.h"
#include "metagame/social/leaderboard/metagame_leaderboard_goal_config.h"

// The game ignores members that it doesn't know, so that a misspelt one would go unnoticed.
namespace {

using Json = nlohmann::ordered_json;

// What a container holds. Types without a specialization below get void, which tells
// ExpectKnownMembers that there are no elements to look into.
template <class T>
struct ElementOf {
    using Type = void;
};
template <class T>
struct ElementOf<std::vector<T>> {
    using Type = T;
};
template <class T>
struct ElementOf<std::optional<T>> {
    using Type = T;
};

// `T` is the type read at this place, and `where` the path to it for the messages. Numbers, texts
// and other types that fit none of the branches end the recursion without a check.
template <class T>
void ExpectKnownMembers(const Json& json, const std::string& where) {
    using Element = typename ElementOf<T>::Type;
    if constexpr (base::Record<T>) {
        // Only there so that ForEachField can hand out the fields with their types; its contents
        // don't matter. Each record must therefore be default-constructible.
        const T value{};
        // A record that names no fields offers nothing to compare with, and JSON other than an
        // object has no members. Both are passed over without a failure.
        if (T::FieldNames().empty() || !json.is_object()) return;
        for (const auto& [name, member] : json.items()) {
            bool isKnown = false;
            base::ForEachField(value, [&]<class Field>(std::string_view field, const Field&) {
                // SameLetters decides here and in CheckConfiguration, so both directions agree on
                // which names belong together.
                if (!base::SameLetters(name, field)) return;
                isKnown = true;
                // `Field` is deduced from the field that matched, so the walk goes on with its
                // declared type. A member "Products" in "store" becomes the path "store/Products".
                ExpectKnownMembers<Field>(member, where + "/" + name);
            });
            EXPECT_TRUE(isKnown) << where << " has no member " << name;
        }
    } else if constexpr (foundation::detail::Map<T>) {
        // The keys of a map are data, so any name will do; only the values are checked against
        // their type.
        for (const auto& [name, member] : json.items()) {
            ExpectKnownMembers<typename T::value_type::second_type>(member, where + "/" + name);
        }
    } else if constexpr (!std::is_void_v<Element>) {
        if (!json.is_array()) return;
        // For an array, items() gives the index as text, which makes paths such as
        // "store/Products/3".
        for (const auto& [index, item] : json.items()) ExpectKnownMembers<Element>(item, where + "/" + index);
    }
}

template <class T>
void CheckConfiguration(const std::string& name) {
    // The macro must be a string literal, as it is joined to "/content/" at compile time. If the
    // file can't be opened, parsing throws, and the configurations after it aren't checked in that
    // run.
    std::ifstream file(HC_SOURCE_DIR "/content/" + name + ".json");
    const Json json = Json::parse(file);
    ExpectKnownMembers<T>(json, name);
    if constexpr (base::Record<T>) {
        const T configuration{};
        base::ForEachField(configuration, [&](std::string_view field, const auto&) {
            // A field without a name counts as present, because no member could bear it. For the
            // others one matching member is enough.
            bool isThere = field.empty();
            for (const auto& [member, value] : json.items()) isThere |= base::SameLetters(member, field);
            EXPECT_TRUE(isThere) << name << " lacks " << field;
        });
    }
}

TEST(Content, HasTheMembersThatTheGameReads) {
// The list is included inside the test's body because each entry expands to a statement. `name`
// serves both as the file's name and as the start of the paths in messages; `accessor` isn't
// needed here.
#define HC_CONFIG(name, accessor, type) CheckConfiguration<metagame::type>(name);
#include "metagame/framework/config/configurations.inc"
}

}  // namespace
