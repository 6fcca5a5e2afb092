/*
 * Builds the four campaign layouts from fixed data: CampaignLayout picks a builder by number and
 * passes the result through Forgiving. Each builder defines its own enemy kinds, lists them in the
 * roster, lists its props and then places both in formations. Enemies are placed by kind but props
 * by id string, so an id in a row has to match one in the same layout's Props. Enemy formations
 * come first, then the prop rows, starting again at the low distances, then Finish; what stands in
 * one stretch is only seen by reading both parts together.
 */
#include <stdexcept>

#include "battle/stages/shooter_layout.h"

namespace battle::shooter {
namespace {

using enum Prize;

// clang-format off
// Enemies: id, asset, hit points, scale, radius, speed, damage, faction. A damage below 100 does no harm.
Layout Campaign1() {
    // These kinds hold for this layout alone. The same ids return elsewhere with other figures:
    // shooter_enemy_rat_3 has 300 hit points here and 310 in Campaign2, so a change made here has
    // to be repeated there if both should have it.
    constexpr EnemyKind rat3{"shooter_enemy_rat_3", "rat", 300, 18, 27, 116, 1, "neutral"};
    constexpr EnemyKind slime6{"shooter_enemy_slime_6", "slime", 600, 27, 27, 116, 1, "nature"};
    constexpr EnemyKind skeleton6{"shooter_enemy_skeleton_6", "skeleton", 600, 27, 27, 116, 1, "ice"};
    // Scale and radius are separate figures. The zombie has scale 45 against the slime's 27, yet
    // both have radius 27, so changing one leaves the other as it is.
    constexpr EnemyKind zombie6{"shooter_enemy_zombie_6", "zombie", 600, 45, 27, 116, 1, "fire"};
    // Six times the hit points of slime6 at the same speed of 116.
    constexpr EnemyKind slimeBoss{"shooter_enemy_slimeboss", "slime", 3600, 67, 67, 116, 1, "nature"};
    // Designated initializers have to keep the member order Roster, Props, Formations, or this
    // doesn't compile. At takes x before the distance, while Row takes the shared distance first
    // and then an x per entry. The row at 1450 is listed after the boss at 3000, but it stands
    // between the rat at 1300 and the four rats at 1570 to 1620.
    return {
        .Roster = {rat3, slime6, skeleton6, zombie6, slimeBoss},
        .Props = {
            Fence("shooter_prop_fence_1", 1),
            Fence("shooter_prop_fence_2", -2),
            Barrel("shooter_prop_barrel_upgrade_1", 1, Upgrade),
            Barrel("shooter_prop_barrel_minion1_60", 60, Minion1),
            Barrel("shooter_prop_barrel_minion2_120", 120, Minion2),
            Fence("shooter_prop_fence_180", -180),
            HeroBarrel("shooter_prop_barrel_hero", 30, "hero_nat_shootermissile", "prop_barrel_furion"),
            Barrel("shooter_prop_barrel_upgrade_120", 120, Upgrade),
            FinishLine(),
            Portal(),
        },
        .Formations = {
            At(rat3, 0, 1150),
            At(slime6, -80, 1200),
            At(skeleton6, 40, 1250),
            At(rat3, -50, 1300),
            Points(rat3, {{-60, 1620}, {-60, 1580}, {60, 1620}, {60, 1570}}),
            Band(skeleton6, -40, 20, {1674, 1775}),
            Band(slime6, -40, 20, {1929, 2039}),
            TenCluster(rat3, -40, 10, {1963, 2211}),
            TenCluster(slime6, -110, 15, {2681, 2873}),
            TenCluster(zombie6, -10, 15, {2702, 2852}),
            At(slimeBoss, 0, 3000),
            Row(847, {{"shooter_prop_fence_2", 0}, {"shooter_prop_fence_1", 100}}),
            Row(1450, {{"shooter_prop_barrel_upgrade_1", 0}}),
            Row(2050, {{"shooter_prop_barrel_minion1_60", -100}, {"shooter_prop_barrel_minion2_120", 100}}),
            Row(2450, {{"shooter_prop_fence_180", -100}, {"shooter_prop_barrel_hero", 0},
                       {"shooter_prop_barrel_upgrade_120", 100}}),
            Finish(3200, 3500),
        },
    };
}

// One Props entry can serve several rows: shooter_prop_barrel_minion1_3 stands at 868 and again at
// 1770, so a new number or prize for it changes both places.
Layout Campaign2() {
    // Damage is 10 here against 1 in Campaign1, which still is below the 100 from which it does
    // harm.
    constexpr EnemyKind rat3{"shooter_enemy_rat_3", "rat", 310, 18, 27, 116, 10, "neutral"};
    constexpr EnemyKind rat6{"shooter_enemy_rat_6", "rat", 610, 18, 27, 116, 10, "neutral"};
    constexpr EnemyKind slime6{"shooter_enemy_slime_6", "slime", 610, 27, 27, 116, 10, "nature"};
    constexpr EnemyKind slime12{"shooter_enemy_slime_12", "slime", 1210, 27, 27, 116, 10, "nature"};
    constexpr EnemyKind snake19{"shooter_enemy_snake_19", "snake", 1900, 36, 27, 116, 10, "electro"};
    constexpr EnemyKind zombie12{"shooter_enemy_zombie_12", "zombie", 1210, 45, 27, 116, 10, "fire"};
    // The id shooter_enemy_zombieboss stands for 18000 hit points here, 3600 in Campaign3 and 8000
    // in Campaign4, so look up its figures in the builder at hand.
    constexpr EnemyKind zombieBoss{"shooter_enemy_zombieboss", "zombie", 18000, 67, 67, 116, 10, "fire"};
    // The digits in a prop id are only part of its name: shooter_prop_fence_12 is given -18. The
    // fake barrels name prop_barrel_upgrade_ignatia but carry Minion1 or Minion3 as their prize,
    // so the prize argument has to be edited to change what they give, not the string.
    return {
        .Roster = {rat3, rat6, slime6, slime12, snake19, zombie12, zombieBoss},
        .Props = {
            HeroBarrel("shooter_prop_barrel_hero", 15, "hero_fir_shooterflamesphere", "prop_barrel_ignatia"),
            Barrel("shooter_prop_barrel_upgrade_1", 1, Upgrade),
            Barrel("shooter_prop_barrel_minion1_3", 3, Minion1),
            Fence("shooter_prop_fence_12", -18),
            Barrel("shooter_prop_barrel_upgrade_66", 66, Upgrade),
            Barrel("shooter_prop_barrel_fake_40", 40, Minion1, "prop_barrel_upgrade_ignatia"),
            Barrel("shooter_prop_barrel_minion1_7", 7, Minion1),
            Barrel("shooter_prop_barrel_fake_130", 130, Minion3, "prop_barrel_upgrade_ignatia"),
            Barrel("shooter_prop_barrel_minion1_10", 10, Minion1),
            Fence("shooter_prop_fence_32", -32),
            FinishLine(),
            Portal(),
        },
        .Formations = {
            At(rat6, 0, 1090),
            Points(rat3, {{-100, 1413}, {100, 1413}}),
            At(rat6, -100, 1513),
            FiveCluster(rat6, {1575, 1645}),
            FiveCluster(rat6, {1730, 1820}),
            FiveCluster(slime12, {1940, 2035}),
            FiveCluster(snake19, {2000, 2070}),
            FiveCluster(snake19, {2025, 2095}),
            TenCluster(snake19, -60, 15, {2448, 2543}),
            TenCluster(rat6, -10, 15, {2542, 2671}),
            FiveCluster(zombie12, {2800, 2877}),
            FiveCluster(zombie12, {2811, 2900}),
            FiveCluster(rat6, {3000, 3099}),
            FiveCluster(rat6, {3067, 3150}),
            At(zombieBoss, 0, 3200),
            FiveCluster(zombie12, {3200, 3294}),
            FiveCluster(zombie12, {3300, 3375}),
            Row(868, {{"shooter_prop_barrel_upgrade_1", -100}, {"shooter_prop_barrel_minion1_3", 0},
                      {"shooter_prop_fence_12", 100}}),
            Row(1275, {{"shooter_prop_barrel_hero", 0}}),
            Row(1770, {{"shooter_prop_barrel_upgrade_66", -100}, {"shooter_prop_barrel_minion1_3", 100}}),
            Row(2170, {{"shooter_prop_barrel_fake_40", -100}, {"shooter_prop_barrel_minion1_7", 0},
                       {"shooter_prop_fence_32", 100}}),
            Row(2760, {{"shooter_prop_barrel_fake_130", -100}, {"shooter_prop_barrel_minion1_10", 0}}),
            Finish(3500, 3800),
        },
    };
}

Layout Campaign3() {
    constexpr EnemyKind rat8{"shooter_enemy_rat_8", "rat", 800, 18, 27, 116, 10, "neutral"};
    constexpr EnemyKind rat12{"shooter_enemy_rat_12", "rat", 1000, 18, 27, 116, 10, "neutral"};
    constexpr EnemyKind skeleton12{"shooter_enemy_skeleton_12", "skeleton", 1200, 27, 27, 116, 10, "ice"};
    constexpr EnemyKind slime12{"shooter_enemy_slime_12", "slime", 1200, 27, 27, 116, 10, "nature"};
    // Both snake kinds have speed 140 and all others here 116, so the gap between a snake group
    // and its neighbours changes while they move.
    constexpr EnemyKind snake8{"shooter_enemy_snake_8", "snake", 800, 36, 27, 140, 10, "electro"};
    constexpr EnemyKind snake12{"shooter_enemy_snake_12", "snake", 1200, 36, 27, 140, 10, "electro"};
    constexpr EnemyKind zombie12{"shooter_enemy_zombie_12", "zombie", 1210, 45, 27, 116, 10, "fire"};
    constexpr EnemyKind zombieBoss{"shooter_enemy_zombieboss", "zombie", 3600, 67, 67, 116, 10, "fire"};
    // Differs from zombieBoss only in id and hit points, 8000 against 3600. The separate id lets
    // the roster hold both.
    constexpr EnemyKind zombieBoss2{"shooter_enemy_zombieboss2", "zombie", 8000, 67, 67, 116, 10, "fire"};
    // Three zombieBoss2 stand close together, two at 3090 and one at 3300, which makes 24000 hit
    // points in the last stretch. shooter_prop_barrel_12 is placed twice, at 1068 and 1575, and
    // its number is 14 in both.
    return {
        .Roster = {rat8, rat12, skeleton12, slime12, snake8, snake12, zombie12, zombieBoss, zombieBoss2},
        .Props = {
            Barrel("shooter_prop_barrel_12", 14, Minion1),
            Barrel("shooter_prop_fake_12", 14, Minion1, "prop_barrel_upgrade_ignatia"),
            Fence("shooter_prop_fence_6", -14),
            Fence("shooter_prop_fence_7", -7),
            Fence("shooter_prop_fence_20", -20),
            Barrel("shooter_prop_fake_20", 20, Minion1, "prop_barrel_upgrade_ignatia"),
            Barrel("shooter_prop_barrel_7", 7, Minion1),
            Barrel("shooter_prop_fake_39", 39, Minion1, "prop_barrel_upgrade_ignatia"),
            FinishLine(),
            Portal(),
        },
        .Formations = {
            Band(rat8, -20, 10, {734, 822}),
            Band(rat8, 80, 10, {866, 921}),
            TenCluster(rat12, -60, 15, {1272, 1401}),
            TenCluster(rat12, -120, 15, {1339, 1482}),
            Band(skeleton12, -80, 10, {1824, 1916}),
            Band(snake12, 40, 10, {1721, 1790}),
            TenCluster(slime12, -60, 15, {1925, 2072}),
            At(zombieBoss, 0, 2100),
            TenCluster(rat12, -110, 15, {2592, 2701}),
            Band(snake12, 0, 20, {2500, 2580}),
            Band(snake12, 0, -20, {2510, 2600}),
            Points(zombieBoss2, {{-90, 3090}, {90, 3090}}),
            Band(slime12, 0, 20, {3110, 3200}),
            Band(slime12, 0, -20, {3110, 3190}),
            At(zombieBoss2, 0, 3300),
            Row(1068, {{"shooter_prop_barrel_12", -100}, {"shooter_prop_fence_6", 0}, {"shooter_prop_fake_12", 100}}),
            Row(1575, {{"shooter_prop_fence_7", -100}, {"shooter_prop_barrel_12", 0}, {"shooter_prop_fence_20", 100}}),
            Row(2360, {{"shooter_prop_fake_20", -100}}),
            Row(2460, {{"shooter_prop_barrel_7", 100}}),
            Row(2890, {{"shooter_prop_fake_39", 0}}),
            Finish(3900, 4200),
        },
    };
}

// All kinds here have speed 150 except demonGreen with 100, so its distance to the other
// formations doesn't stay as placed.
Layout Campaign4() {
    constexpr EnemyKind rat{"shooter_enemy_rat", "rat", 1000, 18, 27, 150, 10, "neutral"};
    // Twice the hit points of the rat at the same scale and radius: size says nothing about
    // strength in this layout.
    constexpr EnemyKind slime{"shooter_enemy_slime", "slime", 2000, 18, 27, 150, 10, "nature"};
    constexpr EnemyKind snake{"shooter_enemy_snake", "snake", 1000, 36, 27, 150, 10, "electro"};
    constexpr EnemyKind zombie{"shooter_enemy_zombie", "zombie", 1200, 45, 27, 150, 10, "fire"};
    constexpr EnemyKind skeleton{"shooter_enemy_skeleton", "skeleton", 900, 27, 27, 150, 10, "ice"};
    constexpr EnemyKind zombieBoss{"shooter_enemy_zombieboss", "zombie", 8000, 67, 67, 150, 10, "fire"};
    constexpr EnemyKind slimeBoss{"shooter_enemy_slimeboss", "slime", 4000, 67, 67, 150, 10, "nature"};
    // The values are positional, so damage and faction have to be written out to reach the ninth
    // one, which no other kind here sets.
    constexpr EnemyKind demonGreen{"shooter_enemy_demon_green", "demon_boss_green", 15000, 200, 200, 100, 10,
                                   "neutral", true};
    // Formations needn't be sorted by distance: demonGreen at 3500 is the last enemy listed, after
    // groups at more than 4600. Each prop id is placed once, so changing a prop affects a single
    // spot.
    return {
        .Roster = {rat, slime, snake, zombie, skeleton, zombieBoss, slimeBoss, demonGreen},
        .Props = {
            HeroBarrel("shooter_prop_barrel_hero", 30, "hero_ice_shooterfrostnova", "prop_barrel_aurora"),
            Fence("shooter_prop_fence_2", -10),
            Barrel("shooter_prop_fake_24", 24, Minion1, "prop_barrel_upgrade_aurora"),
            Barrel("shooter_prop_fake_50", 50, Minion1, "prop_barrel_upgrade_ignatia"),
            Barrel("shooter_prop_barrel_12", 12, Minion1),
            Barrel("shooter_prop_fake_60", 60, Minion1, "prop_barrel_upgrade_aurora"),
            Barrel("shooter_prop_barrel_13", 13, Minion3),
            Barrel("shooter_prop_fake_80", 80, Minion1, "prop_barrel_upgrade_ignatia"),
            Barrel("shooter_prop_barrel_7", 7, Minion1),
            Fence("shooter_prop_fence_35", -35),
            FinishLine(),
            Portal(),
        },
        .Formations = {
            Points(rat, {{0, 953}, {-100, 1150}, {0, 1150}, {100, 1248}}),
            TenCluster(rat, -60, 15, {1502, 1578}),
            TenCluster(slime, -160, 15, {1863, 1932}),
            TenCluster(snake, -60, 15, {2033, 2118}),
            TenCluster(rat, 40, 15, {2203, 2291}),
            TenCluster(rat, -60, 15, {2609, 2685}),
            At(zombieBoss, 0, 2725),
            TenCluster(skeleton, -60, 15, {3206, 3286}),
            At(slimeBoss, 0, 3553),
            TenCluster(snake, -60, 15, {3548, 3654}),
            TenCluster(slime, 40, 15, {3898, 3977}),
            TenCluster(slime, 40, 15, {4176, 4306}),
            TenCluster(skeleton, -160, 15, {4177, 4322}),
            TenCluster(zombie, -80, 20, {4311, 4365}),
            TenCluster(zombie, -80, 20, {4419, 4497}),
            TenCluster(snake, -80, 20, {4502, 4580}),
            TenCluster(snake, -80, 20, {4602, 4680}),
            At(demonGreen, 0, 3500),
            Row(757, {{"shooter_prop_barrel_hero", 0}}),
            Row(953, {{"shooter_prop_fence_2", -100}, {"shooter_prop_fake_24", 100}}),
            Row(1570, {{"shooter_prop_fake_50", -100}, {"shooter_prop_barrel_12", 100}}),
            Row(2300, {{"shooter_prop_fake_60", -100}}),
            Row(2580, {{"shooter_prop_barrel_13", 100}}),
            Row(2660, {{"shooter_prop_fake_80", -100}}),
            Row(3070, {{"shooter_prop_barrel_7", -100}, {"shooter_prop_fence_35", 100}}),
            Finish(4300, 4500),
        },
    };
}

/// Running into a barrel costs only half of the hit points here.
Layout Forgiving(Layout layout) {
    // The loop doesn't tell props apart: fences, the finish line and the portal get 50 as well as
    // the barrels, whatever value they had before. The layout is taken by value, so the change
    // stays in the copy that is returned.
    for (metagame::PropConfig& prop : layout.Props) prop.DamagePercent = 50;
    return layout;
}

}  // namespace

// Numbers start at 1, and every call builds its layout afresh. A new case needs the Forgiving call
// too, or its props keep the DamagePercent they were made with.
Layout CampaignLayout(int32_t number) {
    switch (number) {
        case 1: return Forgiving(Campaign1());
        case 2: return Forgiving(Campaign2());
        case 3: return Forgiving(Campaign3());
        case 4: return Forgiving(Campaign4());
        // Reached by 0, negative numbers and anything above 4; the message names the number asked
        // for.
        default: throw std::out_of_range("There is no campaign layout " + std::to_string(number));
    }
}
// clang-format on

}  // namespace battle::shooter
