/*
 * Builds the names of sprites, figures and localized texts by joining fixed prefixes and suffixes
 * with the data of heroes, enemies, chapters and the like. The IHero constructors bring a
 * collected hero and a match record to one set of views, so one function serves both. Where a key
 * can be made from a plain string too, the IHero overload picks the field and passes it on, which
 * keeps the prefix in one place. Nothing here checks that a key names an existing asset.
 */
#include "ui/components/assets/asset_keys.h"

#include <algorithm>
#include <optional>

#include "base/letters.h"
#include "battle/simulation/match/match.h"
#include "metagame/heroes/hero/hero.h"
#include "metagame/progression/stages/enemy.h"

namespace ui {

using metagame::TierType;

namespace {

// The view points into the optional's own string, so the optional has to outlive it. A missing
// text becomes an empty view, and a key built from it keeps just its fixed parts.
std::string_view TextOrEmpty(const std::optional<std::string>& text) {
    return text ? std::string_view(*text) : std::string_view();
}

// Appends the parts in order to one string, taking literals, strings and views alike: "class_" and
// "mage" give "class_mage".
template <class... Parts>
std::string JoinKey(const Parts&... parts) {
    std::string key;
    (key.append(parts), ...);
    return key;
}

}  // namespace

// Only views are kept, so the hero's accessors must give text that lives on after they return.
IHero::IHero(const metagame::Hero& hero)
    : AssetKey(hero.AssetKey()),
      Faction(hero.Faction()),
      Class(hero.Class()),
      HeroType(hero.HeroType()),
      Role1(hero.Role1()),
      Role2(hero.Role2()),
      Target(hero.Target()),
      Tier(hero.Tier()) {}

// A match record may lack any of the texts, hence TextOrEmpty. Its tier is a plain number, clamped
// between X and A5, so one beyond A5 counts as A5.
IHero::IHero(const battle::MatchHero& hero)
    : AssetKey(TextOrEmpty(hero.AssetKey)),
      Faction(TextOrEmpty(hero.Faction)),
      Class(TextOrEmpty(hero.Class)),
      HeroType(TextOrEmpty(hero.HeroType)),
      Role1(TextOrEmpty(hero.Role1)),
      Role2(TextOrEmpty(hero.Role2)),
      Target(TextOrEmpty(hero.Target)),
      Tier(std::clamp(static_cast<TierType>(hero.TierNum), TierType::X, TierType::A5)) {}

namespace AssetKeyExtensions {

// clang-format off
std::string GetUIHeroAssetKey(const IHero& hero)         { return JoinKey(hero.AssetKey, "_ui"); }
std::string GetUIBattleAssetKey(const IHero& hero)       { return JoinKey(hero.AssetKey, "_battle"); }
std::string GetUIPortraitAssetKey(const IHero& hero)     { return JoinKey(hero.AssetKey, "_portrait"); }
std::string ToHeroUIAssetName(const IHero& hero)         { return JoinKey(hero.AssetKey, "_visual_ui"); }
// The hero becomes a temporary IHero for this call; the key returned is a string of its own and
// outlives it.
std::string GetUIAssetKey(const metagame::Hero& hero)    { return GetUIHeroAssetKey(hero); }
// Unlike a hero's, an enemy's key carries the faction: "wolf" of "north" gives "wolf_north_ui".
std::string GetUIAssetKey(const metagame::Enemy& enemy)  { return JoinKey(enemy.AssetKey(), "_", enemy.Faction(), "_ui"); }

std::string GetFactionAssetKey(std::string_view faction)             { return JoinKey("faction_", faction); }
std::string GetFactionAssetKey(const IHero& hero)                    { return GetFactionAssetKey(hero.Faction); }
std::string GetFactionBackgroundKey(std::string_view faction)        { return JoinKey("background_", faction); }
std::string GetFactionBackgroundKey(const IHero& hero)               { return GetFactionBackgroundKey(hero.Faction); }
std::string GetFactionCardAssetKey(const IHero& hero)                { return JoinKey("cardFront_", hero.Faction); }
std::string GetFactionPortraitBackgroundAssetKey(const IHero& hero)  { return JoinKey("portrait_back_", hero.Faction); }
std::string GetClassAssetKey(std::string_view classKey)              { return JoinKey("class_", classKey); }
std::string GetClassAssetKey(const IHero& hero)                      { return GetClassAssetKey(hero.Class); }
std::string GetTypeAssetKey(std::string_view heroType)               { return JoinKey("hero_type_", heroType); }
std::string GetTypeAssetKey(const IHero& hero)                       { return GetTypeAssetKey(hero.HeroType); }
std::string GetRoleAssetKey(std::string_view role)                   { return JoinKey("role_", role); }
// The key is lowered as a whole after joining, so the role "Tank" gives "role_tank".
// GetRoleAssetKey by itself keeps the case it is given.
std::string GetRole1AssetKey(const IHero& hero)                      { return base::ToLower(GetRoleAssetKey(hero.Role1)); }
std::string GetRole2AssetKey(const IHero& hero)                      { return base::ToLower(GetRoleAssetKey(hero.Role2)); }

// Tiers with the same initial tier share one background.
std::string GetTierBgAssetKey(const IHero& hero)      { return "bgFrameHero" + base::ToText(metagame::ToInitialTier(hero.Tier)); }
// Tiers above A are held to A's frame, so A5 gives the same key as A.
std::string GetTierBorderAssetKey(const IHero& hero)  { return "frame" + base::ToText(std::min(hero.Tier, TierType::A)); }
// From A on the border stays the same, so the corner shows for all of those tiers, A included.
// Below A it shows only for a tier that differs from its initial tier.
bool GetTierCornerVisible(TierType tier)              { return tier >= TierType::A || tier != metagame::ToInitialTier(tier); }
bool GetTierCornerVisible(const IHero& hero)          { return GetTierCornerVisible(hero.Tier); }

std::string GetBuffEffectAssetKey(std::string_view buffEffect)  { return JoinKey("buff_", buffEffect); }
// The tier goes in as it is, neither reduced to its initial tier nor held to A as for hero frames.
std::string GetBuffEffectBgAssetKey(TierType tier)              { return "buff_bg_tier_" + base::ToText(tier); }
// The chapter's number is ignored: all chapters share one star.
std::string GetChapterAssetKey(std::int32_t)                    { return "chapter_star"; }
std::string GetChapterBackgroundAssetKey(std::int32_t chapter)  { return "chapter_bg_" + std::to_string(chapter); }
std::string GetSkillAssetKey(std::string_view skillKey)         { return JoinKey("skill_", skillKey); }

// Gives the same string as GetClassAssetKey, but for a text. The prefix is written out in both, so
// changing one leaves the other as it was.
std::string GetClassLocalizationKey(const IHero& hero)            { return JoinKey("class_", hero.Class); }
std::string GetTypeLocalizationKey(const IHero& hero)             { return JoinKey("hero_type_name_", hero.HeroType); }
std::string GetTypeDescriptionLocalizationKey(const IHero& hero)  { return JoinKey("hero_type_description_", hero.HeroType); }
std::string GetFactionLocalizationKey(const IHero& hero)          { return JoinKey("faction_name_", hero.Faction); }
std::string GetTargetLocalizationKey(const IHero& hero)           { return JoinKey("target_", hero.Target); }
// The target's own text key with an ending: "front" gives "target_front_desc".
std::string GetTargetDescLocalizationKey(const IHero& hero)       { return JoinKey("target_", hero.Target, "_desc"); }
// clang-format on

}  // namespace AssetKeyExtensions

std::string VipHelper::GetVIPSpriteName(std::int32_t vipLevel) {
    // Integer division: levels 0 to 2 give "vip_0", 3 to 5 give "vip_1", and 7 gives "vip_2".
    return "vip_" + std::to_string(vipLevel / 3);
}

}  // namespace ui
