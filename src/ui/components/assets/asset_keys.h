#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "metagame/heroes/tier_type.h"

namespace battle {
struct MatchHero;
}
namespace metagame {
class Enemy;
class Hero;
}  // namespace metagame

namespace ui {

// What the keys of a hero depend on, be it a collected hero or one in the record of a match. Both turn into it by
// themselves; it looks into them, so it is for arguments only.
struct IHero {
    IHero(const metagame::Hero& hero);
    IHero(const battle::MatchHero& hero);

    std::string_view AssetKey, Faction, Class, HeroType, Role1, Role2, Target;
    metagame::TierType Tier;
};

// The keys of the sprites, figures and texts that show the things of the game. Art and strings are named to match.
// Those of items are in metagame/economy/items/items.h.
namespace AssetKeyExtensions {

// A hero's pictures: for tiles, on the pitch, the face alone; and the figure.
std::string GetUIHeroAssetKey(const IHero& hero);
std::string GetUIBattleAssetKey(const IHero& hero);
std::string GetUIPortraitAssetKey(const IHero& hero);
std::string ToHeroUIAssetName(const IHero& hero);
std::string GetUIAssetKey(const metagame::Hero& hero);
std::string GetUIAssetKey(const metagame::Enemy& enemy);

std::string GetFactionAssetKey(std::string_view faction);
std::string GetFactionAssetKey(const IHero& hero);
std::string GetFactionBackgroundKey(std::string_view faction);
std::string GetFactionBackgroundKey(const IHero& hero);
std::string GetFactionCardAssetKey(const IHero& hero);
std::string GetFactionPortraitBackgroundAssetKey(const IHero& hero);
std::string GetClassAssetKey(std::string_view classKey);
std::string GetClassAssetKey(const IHero& hero);
std::string GetTypeAssetKey(std::string_view heroType);
std::string GetTypeAssetKey(const IHero& hero);
std::string GetRoleAssetKey(std::string_view role);
// Heroes spell their roles with capitals; these two lower them.
std::string GetRole1AssetKey(const IHero& hero);
std::string GetRole2AssetKey(const IHero& hero);

// The ground shows the plain tier, the border the tier itself up to A, the corner mark the tiers between and from A on.
std::string GetTierBgAssetKey(const IHero& hero);
std::string GetTierBorderAssetKey(const IHero& hero);
bool GetTierCornerVisible(metagame::TierType tier);
bool GetTierCornerVisible(const IHero& hero);

std::string GetBuffEffectAssetKey(std::string_view buffEffect);
std::string GetBuffEffectBgAssetKey(metagame::TierType tier);
std::string GetChapterAssetKey(std::int32_t chapter);
std::string GetChapterBackgroundAssetKey(std::int32_t chapter);
std::string GetSkillAssetKey(std::string_view skillKey);

std::string GetClassLocalizationKey(const IHero& hero);
std::string GetTypeLocalizationKey(const IHero& hero);
std::string GetTypeDescriptionLocalizationKey(const IHero& hero);
std::string GetFactionLocalizationKey(const IHero& hero);
std::string GetTargetLocalizationKey(const IHero& hero);
std::string GetTargetDescLocalizationKey(const IHero& hero);

}  // namespace AssetKeyExtensions
using namespace AssetKeyExtensions;

namespace VipHelper {

// One badge for every three levels.
std::string GetVIPSpriteName(std::int32_t vipLevel);

}  // namespace VipHelper

}  // namespace ui
