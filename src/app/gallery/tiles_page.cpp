/*
 * Shows the game's tiles, hero pieces and club pieces with invented contents. SampleItems holds a
 * small configuration and makes heroes and gear from it, which TilesPage and HeroPiecesPage pass
 * to their components when created. ClubsPage needs no configuration and fills its pieces from
 * literals. The samples are chosen so that neighbouring tiles differ in tier, state, length of
 * text or missing parts.
 */
#include <array>
#include <memory>
#include <string>

#include "engine/views/element.h"
#include "foundation/localization/localization_extensions.h"
#include "metagame/economy/currencies/currency.h"
#include "metagame/heroes/gear/gear.h"
#include "metagame/heroes/hero/hero.h"
#include "metagame/heroes/hero/hero_enricher.h"
#include "ui/components/club/player_row.h"
#include "ui/components/heroes/match_setup_slot.h"
#include "ui/components/heroes/tier_emblem.h"
#include "ui/components/heroes/victory_scene_manager.h"
#include "ui/components/items/item_list.h"
#include "ui/components/items/portrait_button.h"
#include "ui/components/items/skill_button.h"
#include "ui/components/lists/indicators_panel.h"
#include "ui/framework/tips/i_tip_shower.h"

namespace app {

using namespace engine;

namespace {

using metagame::TierType;
using ui::ItemViewConfig;

// The gallery has no server: just enough of a configuration for a hero of each faction and some gear.
class SampleItems {
public:
    // Builds the least that the enrichers are given to work with: six heroes, a level table, tiers
    // for both groups of factions and one row of gear levels.
    SampleItems() {
        constexpr std::array<std::array<const char*, 3>, 6> Heroes{{{"hero_nat_archer", "hero_archer", "nature"},
                                                                    {"hero_fir_draco", "hero_dragoness", "fire"},
                                                                    {"hero_ice_frostbrow", "hero_yeti", "ice"},
                                                                    {"hero_ele_bard", "hero_bard", "electro"},
                                                                    {"hero_lig_lionheart", "hero_lionheart", "light"},
                                                                    {"hero_dar_reaper", "hero_reaper", "dark"}}};
        std::vector<metagame::MetagameHeroConfig::HeroItemInfo> infos;
        for (const auto& [id, figure, faction] : Heroes) {
            auto& info = infos.emplace_back();
            info.Id = id;
            info.Metadata.AssetKey = figure;
            info.Metadata.Faction = faction;
        }
        heroes_.Heroes = std::move(infos);
        // 241 entries cover the levels 0 to 240, and 240 is the highest that the pages ask for by
        // number.
        heroes_.LevelMult.resize(241);
        for (int tier = 0; tier <= static_cast<int>(TierType::A5); ++tier) {
            for (const char* factions : {"commonFactions", "lightDarkFactions"}) {
                // Tiers are appended in rising order from 0, so an entry's place in its list
                // equals the number of its tier.
                heroes_.Tiers[factions].emplace_back().Id = static_cast<TierType>(tier);
            }
        }
        // Five levels, and one experience total for each of them below. The gear made in TilesPage
        // stays within that, with levels 0, 3 and 5.
        gears_.Enhancement.MaxLevelPerTier = {5};
        gears_.Enhancement.TotalLevelUpExpPerTier = {{1, 2, 3, 4, 5}};
    }

    metagame::HeroPtr Hero(std::size_t number, TierType tier, int level) const {
        auto hero = std::make_shared<metagame::Hero>();
        // The number wraps around the six heroes, so 7 gives the second one and no number is out
        // of range.
        hero->SetItemInfoId(heroes_.Heroes[number % heroes_.Heroes.size()].Id);
        hero->SetTier(tier);
        hero->SetBaseLevel(level);
        // Comes last, since the hero's id, tier and level have to be set before they can be
        // enriched. Each call makes a new hero, so a caller may mark one as new without touching
        // the others.
        metagame::HeroEnricher(heroes_, gears_).EnrichHero(*hero, level);
        return hero;
    }

    metagame::GearPtr Gear(const std::string& key, TierType tier, int level, const std::string& faction) {
        metagame::MetagameGearConfig::GearItemInfo info;
        info.Id = key;
        info.Metadata.Tier = tier;
        // Replaces the whole list, so the configuration knows just the piece being made. That is
        // enough because the gear is enriched before this function returns, but it is why Gear
        // can't be const as Hero is.
        gears_.Gears = std::vector{info};
        auto gear = std::make_shared<metagame::Gear>(key, level, faction);
        gear->SetAmount(1);
        metagame::GearEnricher(gears_).Enrich(*gear);
        return gear;
    }

private:
    metagame::MetagameHeroConfig heroes_;
    metagame::MetagameGearConfig gears_;
};

std::shared_ptr<metagame::IItem> SampleCurrency(const char* type, std::int64_t amount, bool doubled = false) {
    return std::make_shared<metagame::Currency>(type, amount, false, doubled);
}

}  // namespace

class TilesPage : public Widget {
public:
    // The first three lists each show one theme: every tier, the states a tile can be in, and
    // kinds of things. The strip mixes currencies with a hero.
    Ref<ui::ItemList> tiers, states, things, strip;
    std::vector<Ref<ui::ItemView>> sizes;

    void OnCreated() override {
        SampleItems samples;
        metagame::ListedItems heroes;
        for (int tier = 1; tier <= static_cast<int>(TierType::A5); ++tier) {
            // The size before the push serves as the hero's number, so tier 1 shows hero 0 at
            // level 16 and tier 3 shows hero 2 at level 48. Sixteen levels a tier keep within the
            // level table up to tier 15.
            heroes.push_back(samples.Hero(heroes.size(), static_cast<TierType>(tier), tier * 16));
        }
        tiers->Show(heroes, tips_, ItemViewConfig::ShowLevel);
        ShowStates(samples);
        // The amounts run from 1 to 999,999,999,999, to show how short and very long numbers fit.
        // The ids also mix plain currencies with shards, summon cards and timed items.
        things->Show(
            {SampleCurrency("soft", 9999), SampleCurrency("hard", 1'234'567), SampleCurrency("hero-exp", 12'345, true),
             SampleCurrency("currency_shard_elite", 60), SampleCurrency("currency_summon_card_elite_fire", 1),
             SampleCurrency("timeconsumable_soft_24h", 3), SampleCurrency("currency_dust", 999'999'999'999),
             samples.Gear("gear_order_head_3", TierType::R, 0, ""),
             samples.Gear("gear_chaos_hand_7", TierType::L, 3, "ice"),
             samples.Gear("gear_balance_body_9", TierType::M, 5, "nature")},
            tips_, ItemViewConfig::ShowFactionGlow);
        // Edits a tile that Show has made, so it has to follow it. Index 0 is the soft currency.
        things->EditItemView(0, [](ui::ItemView& tile) { tile.SetVipBadgeActive(true); });
        // heroes[3] is the fourth hero made above, of tier 4.
        strip->Show({SampleCurrency("soft", 25'000), SampleCurrency("hard", 50), SampleCurrency("exp", 120), heroes[3]},
                    tips_);
        // One hero for all the sizes, so that the tiles differ in nothing but their size.
        const auto star = samples.Hero(4, TierType::A3, 240);
        star->SetIsNew(true);
        for (const auto& tile : sizes) tile->Show(star, tips_, ItemViewConfig::ShowLevel);
    }

private:
    void ShowStates(const SampleItems& samples) {
        const auto fresh = samples.Hero(1, TierType::E, 1);
        fresh->SetIsNew(true);
        // Unix time 1 is long past, so this hero's time has run out.
        fresh->SetUnixExpiresAt(1);
        const auto hero = samples.Hero(3, TierType::L, 80);
        // The same hero stands in four of the five places, so what differs there comes from the
        // tile and not from the item. Only place 2 holds another, whose state lies in the hero
        // itself.
        states->Show({hero, hero, fresh, hero, hero}, tips_, ItemViewConfig::ShowLevel);
        states->EditItemViews([&](int index, ui::ItemView& tile) {
            // These two are set up anew with other flags, and ShowLevel isn't among them.
            if (index == 0) tile.Setup(hero, {}, {}, ItemViewConfig::IsSelected);
            if (index == 1) tile.Setup(hero, {}, {}, ItemViewConfig::IsLocked | ItemViewConfig::IsGrayscale);
            if (index == 3) tile.SetMessageText("On a bounty");
            // Called for every tile, with false for all but the last, so no highlight is left over
            // elsewhere.
            tile.SetHighlighted(index == 4);
        });
    }

    // A member and not a local, so it lives as long as the page whose tiles were given it.
    ui::NullObjectTipShower tips_;
};
ELEMENT(TilesPage, Widget, tiers, states, things, strip, sizes)

class HeroPiecesPage : public Widget {
public:
    // The view file decides how many pieces there are, but the samples set limits: at most five
    // cards and five slots, one per hero of the team, and at most four skills.
    std::vector<Ref<ui::PortraitButton>> cards;
    std::vector<Ref<ui::SkillButton>> skills;
    std::vector<Ref<ui::TierEmblem>> emblems;
    std::vector<Ref<ui::MatchSetupSlot>> slots;
    Ref<ui::VictorySceneManager> victory;

    void OnCreated() override {
        const SampleItems samples;
        metagame::HeroList team;
        // The tiers are 2, 4, 6, 8 and 10, all at level 240. Five of the six sample heroes are
        // used, each of another faction.
        for (std::size_t i = 0; i < 5; ++i) team.push_back(samples.Hero(i, static_cast<TierType>(2 * i + 2), 240));
        for (std::size_t i = 0; i < cards.size(); ++i) {
            cards[i]->Setup(i == 3, false);
            cards[i]->SetHero(*team[i]);
        }
        // One look for each kind: an ultimate, an automatic attack, a new skill, and one that has
        // an unlock level in place of a skill level.
        const ui::SkillLook looks[] = {
            {.SkillKey = "ice_icicle_ultimate", .SkillLevel = 2, .IsUltimate = true, .ShowName = true},
            {.SkillKey = "fir_draco_attack", .SkillLevel = 1, .IsAutoAttack = true, .ShowName = true},
            {.SkillKey = "steady_aim", .SkillLevel = 1, .ShowName = true, .IsNew = true},
            {.SkillKey = "war_cry", .UnlockLevel = 31, .ShowName = true}};
        for (int i = 0; const auto& skill : skills) {
            // The handler takes its own copy of the reference, as the loop's variable is gone by
            // the time of a click.
            skill->SetSkill(i, looks[i], [skill](int) { skill->PlayUnlockSkill(); });
            ++i;
        }
        // Whole-number division spreads the emblems over the tiers: i from 0 to 5 gives 1, 3, 6,
        // 9, 12 and 15. A seventh would get 1 + 84 / 5 = 17.
        for (int i = 0; const auto& emblem : emblems) emblem->Setup(static_cast<TierType>(1 + 14 * i++ / 5));
        for (std::size_t i = 0; i < slots.size(); ++i) {
            // Slot 3 stays empty and shows its number instead, while slot 2 has a hero in fog.
            slots[i]->Setup(static_cast<int>(i), i == 3 ? nullptr : team[i].get(), nullptr,
                            {.ShowSlotId = i == 3, .Fog = i == 2});
        }
        // The name and badge number are those of the first line in ClubsPage, so both pages show
        // the same club.
        victory->PlayCelebration("Thunder United", 17155, team);
    }
};
ELEMENT(HeroPiecesPage, Widget, cards, skills, emblems, slots, victory)

class ClubsPage : public Widget {
public:
    std::vector<Ref<ui::ClubBadge>> badges;
    std::vector<Ref<ui::PlayerRow>> rows;
    Ref<ui::IndicatorsPanel> dots;

    void OnCreated() override {
        for (int i = 0; const auto& badge : badges) {
            // The three numbers move at different paces, so neighbours differ in each: the second
            // badge gets 1, 6, 2 and the fifth 0, 21, 8.
            badge->Setup(metagame::ClubBadgeInfo{i % 4, 1 + 5 * i, 2 * i});
            // The counter is raised here, after Setup has used it, so it is the fifth badge that
            // turns grey.
            badge->SetIsGrayscale(++i == 5);
        }
        // Each line tries another case: all fields filled, a long name with a large value and no
        // detail, a name that looks like markup, the player's own line with a five-digit rank and
        // no badge, and somebody online without rank or value.
        const ui::PlayerLine players[] = {
            {.Name = "Thunder United",
             .BadgeMask = 17155,
             .Detail = "The Night Owls",
             .Rank = 1,
             .Value = "2,480",
             .ValueIcon = "iconPvPArenaScore"},
            {.Name = "Wanderers of the Western Woodlands",
             .BadgeMask = 50306,
             .Rank = 2,
             .Value = "999,999,999",
             .ValueIcon = "iconPvPArenaScore"},
            {.Name = "<b>Rovers</b>", .BadgeMask = 99460, .Detail = "Stage 12-4", .Rank = 3, .Value = "1,900"},
            {.Name = "My Club", .Detail = "Stage 3-10", .Rank = 12345, .Value = "310", .IsSelf = true},
            {.Name = "Red Star", .BadgeMask = 67201, .Detail = "Online", .IsOnline = true}};
        // Rows take the lines in order, so a view may have five rows at most.
        for (int i = 0; const auto& row : rows) row->Show(players[i++]);
        // The panel's own callback marks the pressed dot, as there are no real pages behind the
        // five dots to turn.
        dots->Setup(5, true, [this](int page) { dots->SetSelectedIndex(page); });
    }
};
ELEMENT(ClubsPage, Widget, badges, rows, dots)

}  // namespace app
