#pragma once

#include <string_view>

// The currencies that the game itself names; the configuration "currencies" lists all there are.
namespace metagame::Currencies {

inline constexpr std::string_view Soft = "soft";
inline constexpr std::string_view Hard = "hard";
inline constexpr std::string_view HeroExp = "hero-exp";
inline constexpr std::string_view ExtraHeroSlots = "extra_hero_slots";
inline constexpr std::string_view Dust = "currency_dust";
inline constexpr std::string_view HeroCoins = "currency_hero_coins";
inline constexpr std::string_view ScrollHeroCommon = "currency_scroll_hero_common";
inline constexpr std::string_view ScrollHeroFaction = "currency_scroll_hero_faction";
inline constexpr std::string_view ScrollStargazing = "currency_scroll_stargazing";
inline constexpr std::string_view SummonCardEliteChoice = "currency_summon_card_elite_choice";
inline constexpr std::string_view ShardRare = "currency_shard_rare";
inline constexpr std::string_view ShardElite = "currency_shard_elite";
inline constexpr std::string_view PvPArenaTicket = "currency_pvp_arena_ticket";
inline constexpr std::string_view PvPLegendsTicket = "currency_pvp_legends_ticket";
inline constexpr std::string_view Friendship = "currency_friendship";
inline constexpr std::string_view CommonEnhancementToken = "currency_common_enhancement_token";
inline constexpr std::string_view RareEnhancementToken = "currency_rare_enhancement_token";
inline constexpr std::string_view GauntletTicket = "currency_gauntlet_ticket";
inline constexpr std::string_view GauntletToken = "currency_gauntlet_token";
inline constexpr std::string_view GuildCoin = "currency_guild_coin";
inline constexpr std::string_view KingsRoadCoin = "currency_kings_road_coin";
inline constexpr std::string_view MysticStarCoin = "currency_mystic_star_coin";
inline constexpr std::string_view ResonatingCrystalCoin = "currency_resonating_crystal_coin";

// Shards, and among them those of one hero ("currency_shard_" and the hero's key).
constexpr bool IsShard(std::string_view type) {
    return type.starts_with("currency_shard");
}
constexpr bool IsShardHero(std::string_view type) {
    return type.starts_with("currency_shard_hero");
}

// The faction of a rare or elite summon card; empty for any other currency, the card of the player's choice included.
constexpr std::string_view GetSummonCardFaction(std::string_view type) {
    for (const std::string_view card : {"currency_summon_card_elite_", "currency_summon_card_rare_"}) {
        if (!type.starts_with(card)) continue;
        const std::string_view faction = type.substr(card.size());
        for (const std::string_view common : {"nature", "fire", "ice", "electro"}) {
            if (faction == common) return faction;
        }
    }
    return {};
}
constexpr bool IsSummonCardWithFaction(std::string_view type) {
    return !GetSummonCardFaction(type).empty();
}
constexpr bool IsSummonCard(std::string_view type) {
    return type == SummonCardEliteChoice || IsSummonCardWithFaction(type);
}

// "timeconsumable_soft_2h" and the like, which pay out hours of idle rewards.
constexpr bool IsTimeConsumable(std::string_view type) {
    return type.starts_with("timeconsumable_");
}

}  // namespace metagame::Currencies
