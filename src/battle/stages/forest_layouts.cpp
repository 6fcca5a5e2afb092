/*
 * Builds the twenty forest layouts from twelve builder functions: ForestLayout picks one by
 * number, and nine of the numbers return a builder's layout passed through Mirrored. Most enemy
 * kinds are shared by all builders; a few builders define their own variants. A formation places
 * enemies by kind and props by id string, so each kind has to be in the roster and each id in the
 * Props of the same layout. Within Formations the enemies come first and the prop rows after them,
 * starting again at the low distances. Props stand at x -100, 0 or 100.
 */
#include <stdexcept>

#include "battle/stages/shooter_layout.h"

namespace battle::shooter {
namespace {

using enum Prize;

// clang-format off
// Id, asset, hit points, scale, radius, speed. Bosses are bosses by their figures only.
constexpr EnemyKind Rat{"shooter_enemy_rat_1", "rat", 300, 18, 27, 116};
// The kinds from here to ZombieKing are shared, so a changed figure reaches every layout that uses
// the kind, mirrored ones included. They give six values and leave the remaining fields of
// EnemyKind at their defaults.
constexpr EnemyKind Slime{"shooter_enemy_slime_1", "slime", 600, 27, 27, 116};
// Has the same figures as Slime and differs only in id and asset, so trading one for the other
// keeps the hit points of a stretch unchanged.
constexpr EnemyKind Skeleton{"shooter_enemy_skeleton_1", "skeleton", 600, 27, 27, 116};
// Scale 45 with the radius of a Rat: the larger scale brings no larger radius.
constexpr EnemyKind Zombie{"shooter_enemy_zombie_1", "zombie", 600, 45, 27, 116};
// More than three times the hit points of a Slime, and faster: while a Rat covers 116, a Snake
// covers 150. Snakes therefore don't keep the distance to their neighbours that the formations
// give them.
constexpr EnemyKind Snake{"shooter_enemy_snake_1", "snake", 1900, 36, 27, 150};
// Keeps the speed of the ordinary Snake, so the two stay together when placed together. Its radius
// of 47 lies between the 27 of ordinary enemies and the 67 of the other bosses.
constexpr EnemyKind SnakeBoss{"shooter_enemy_snake_boss_1", "snake", 3600, 56, 47, 150};
// Worth twelve Rats in hit points, 3600 against 300, at the same speed of 116.
constexpr EnemyKind ZombieBoss{"shooter_enemy_zombie_boss_1", "zombie", 3600, 67, 67, 116};
// Equal to ZombieBoss in every figure. Some builders define a slimeBoss of their own, whose name
// differs from this one only in the first letter's case, so the wrong spelling can still compile.
constexpr EnemyKind SlimeBoss{"shooter_enemy_slimeboss_1", "slime", 3600, 67, 67, 116};
// At 20000 hit points it outlasts five ordinary bosses, which have 18000 together, but it is
// slower, 100 against 116. With radius 97 at x 0 it reaches from -97 to 97, almost from the left
// props to the right ones.
constexpr EnemyKind SlimeKing{"shooter_enemy_slimeboss_2", "slime", 20000, 97, 97, 100};
// The same figures as SlimeKing with the zombie asset, so what holds for the space and time that
// one takes holds here too.
constexpr EnemyKind ZombieKing{"shooter_enemy_zombie_boss_2", "zombie", 20000, 97, 97, 100};

// Also the source of number 7, which is this layout mirrored: a change here shows up in both.
Layout Forest1() {
    // The prize is the last argument of Barrel, and the id doesn't tell it:
    // shooter_prop_barrel_minion4_180 gives Minion2 and shooter_prop_barrel_minion5_60 gives
    // Minion1. Lane takes one x and a list of distances that needn't be sorted. The two lanes near
    // the end hold ten Rats and ten Slimes, 3000 and 6000 hit points, right behind three
    // SlimeBosses with 10800.
    return {
        .Roster = {Rat, Skeleton, Slime, ZombieBoss, Snake, SlimeBoss},
        .Props = {
            Fence("shooter_prop_fence_1", -5),
            Fence("shooter_prop_fence_2", -2),
            Fence("shooter_prop_fence_3", -40),
            Barrel("shooter_prop_barrel_minion1_1", 1, Minion1),
            Barrel("shooter_prop_barrel_upgrade1_5", 5, Upgrade),
            Barrel("shooter_prop_barrel_minion2_100", 100, Minion2),
            Barrel("shooter_prop_barrel_minion1_60", 60, Minion1),
            Barrel("shooter_prop_barrel_upgrade2_99", 99, Upgrade),
            Barrel("shooter_prop_barrel_minion3_280", 280, Minion3),
            Barrel("shooter_prop_barrel_minion4_180", 180, Minion2),
            Barrel("shooter_prop_barrel_upgrade3_220", 220, Upgrade),
            Barrel("shooter_prop_barrel_minion5_60", 60, Minion1),
        },
        .Formations = {
            Row(925, {{Rat, 0}, {Rat, 80}}),
            Row(1025, {{Rat, 0}, {Rat, 80}, {Rat, -70}}),
            At(Rat, -70, 1125),
            Points(Skeleton, {{90, 1583}, {92, 1624}, {88, 1604}, {95, 1577}, {82, 1619}}),
            Points(Rat, {{70, 1712}, {75, 1725}, {68, 1736}, {65, 1746}, {77, 1756}}),
            Points(Slime, {{-10, 1712}, {-10, 1725}, {-8, 1736}, {-8, 1746}, {-10, 1756}}),
            At(ZombieBoss, 15, 1770),
            Points(Snake, {{40, 2120}, {33, 2130}, {35, 2140}, {38, 2150}, {34, 2155}, {39, 2160}}),
            Points(Slime, {{-15, 2650}, {0, 2600}, {5, 2690}, {10, 2630}, {-12, 2670}}),
            Lane(Rat, -65, {2717, 2725, 2735, 2783, 2795, 2800}),
            At(SlimeBoss, 0, 3100),
            Row(3200, {{SlimeBoss, -80}, {SlimeBoss, 80}}),
            Lane(Rat, -55, {3350, 3360, 3355, 3360, 3315, 3338, 3295, 3287, 3344, 3333}),
            Lane(Slime, 50, {3300, 3310, 3305, 3390, 3308, 3295, 3287, 3297, 3294, 3399}),
            Row(768, {{"shooter_prop_barrel_minion1_1", -100}, {"shooter_prop_fence_1", 0},
                      {"shooter_prop_fence_2", 100}}),
            Row(1352, {{"shooter_prop_fence_3", -100}, {"shooter_prop_barrel_upgrade1_5", 0}}),
            Row(1850, {{"shooter_prop_barrel_minion2_100", -100}, {"shooter_prop_barrel_minion1_60", 0},
                       {"shooter_prop_barrel_upgrade2_99", 100}}),
            Row(2350, {{"shooter_prop_barrel_minion3_280", 0}, {"shooter_prop_barrel_minion4_180", 100}}),
            Row(2733, {{"shooter_prop_barrel_upgrade3_220", 0}, {"shooter_prop_barrel_minion5_60", 100}}),
            Finish(4100, 4400),
        },
    };
}

// Also the source of number 8, through Mirrored.
Layout Forest2() {
    // The same prop may stand twice in one row: shooter_prop_barrel_minion1_60 fills both x 0 and
    // x 100 at 2550. Ids and values are independent, as shooter_prop_barrel_minion1_100 shows with
    // its number 80 and prize Minion3. The last four columns are staggered: Rats over 3400 to 3500
    // overlap Slimes over 3450 to 3550, and the next pair repeats this 150 further on. The last of
    // them ends at 3700, where Finish begins, so moving either one calls for a look at the other.
    return {
        .Roster = {Rat, Slime, Snake, Skeleton, Zombie, ZombieBoss, SlimeBoss},
        .Props = {
            Fence("shooter_prop_fence_1", -2),
            Fence("shooter_prop_fence_2", -20),
            Fence("shooter_prop_fence_3", -100),
            Fence("shooter_prop_fence_4", -200),
            Barrel("shooter_prop_barrel_minion1_1", 1, Minion1),
            Barrel("shooter_prop_barrel_minion1_3", 3, Minion1),
            Barrel("shooter_prop_barrel_upgrade1_5", 5, Upgrade),
            Barrel("shooter_prop_barrel_upgrade2_80", 80, Upgrade),
            Barrel("shooter_prop_barrel_minion1_60", 60, Minion1),
            Barrel("shooter_prop_barrel_minion1_80", 80, Minion1),
            Barrel("shooter_prop_barrel_minion1_100", 80, Minion3),
            Barrel("shooter_prop_barrel_upgrade3_50", 50, Upgrade),
            Barrel("shooter_prop_barrel_upgrade3_65", 65, Upgrade),
        },
        .Formations = {
            Row(983, {{Rat, 0}, {Rat, 70}}),
            Row(1067, {{Slime, -70}, {Slime, 0}, {Rat, 70}}),
            At(Rat, -70, 1183),
            Row(1267, {{Rat, -70}, {Snake, -70}}),
            Row(1367, {{Rat, -70}, {Skeleton, 0}, {Rat, 70}}),
            At(Rat, 70, 1467),
            Column(Rat, -30, {1845, 1885}, 10),
            Column(Slime, 30, {1845, 1885}, 10),
            At(ZombieBoss, 0, 1845),
            Column(Rat, -10, {2185, 2275}, 10),
            Column(Slime, -30, {2283, 2323}, 10),
            At(Zombie, 30, 2283),
            Row(2333, {{Snake, -50}, {Snake, 50}}),
            Row(2383, {{Zombie, 0}, {Zombie, 30}, {Snake, -50}}),
            Column(Slime, 0, {2700, 2740}, 10),
            Column(Slime, -30, {2783, 2823}, 10),
            Column(Skeleton, 40, {2783, 2823}, 10),
            At(SlimeBoss, 0, 2867),
            Column(Rat, -30, {3400, 3500}, 20),
            Column(Slime, 0, {3450, 3550}, 20),
            Column(Rat, -40, {3550, 3650}, 20),
            Column(Slime, 10, {3600, 3700}, 20),
            At(ZombieBoss, 70, 3400),
            Row(767, {{"shooter_prop_fence_1", 100}, {"shooter_prop_barrel_minion1_1", -100},
                      {"shooter_prop_barrel_minion1_3", 0}}),
            Row(1545, {{"shooter_prop_fence_2", -100}, {"shooter_prop_barrel_upgrade1_5", 0}}),
            Row(1985, {{"shooter_prop_fence_3", 0}, {"shooter_prop_barrel_minion1_80", -100}}),
            Row(2550, {{"shooter_prop_barrel_minion1_60", 0}, {"shooter_prop_barrel_minion1_60", 100}}),
            Row(3000, {{"shooter_prop_fence_4", 100}, {"shooter_prop_barrel_minion1_100", -100}}),
            Finish(3700, 4000),
        },
    };
}

// Also the source of number 9, through Mirrored.
Layout Forest3() {
    // Has the figures of the shared SlimeBoss under an id of its own, so changes to SlimeBoss
    // don't reach this layout. Formations and roster both have to use the local name.
    constexpr EnemyKind slimeBoss{"shooter_enemy_slimeboss", "slime", 3600, 67, 67, 116};
    // The minion ids simply count up here and tell neither number nor prize:
    // shooter_prop_barrel_minion5 has 180 and Minion2. Each prop is placed once, so it can be
    // tuned without touching another row. Rows gives several kinds one shared range, so the
    // Zombies at x -40 and the Slimes at x 0 both run from 2747 to 2847, and moving that range
    // moves both. The boss at x 40 is placed on its own and has to be moved by hand.
    return {
        .Roster = {Rat, Slime, Skeleton, Zombie, ZombieBoss, Snake, slimeBoss},
        .Props = {
            Fence("shooter_prop_fence_1", -5),
            Fence("shooter_prop_fence_2", -1),
            Fence("shooter_prop_fence_3", -80),
            Fence("shooter_prop_fence_4", -200),
            Barrel("shooter_prop_barrel_minion1", 1, Minion1),
            Barrel("shooter_prop_barrel_minion2", 3, Minion1),
            Barrel("shooter_prop_barrel_minion3", 180, Minion2),
            Barrel("shooter_prop_barrel_minion4", 50, Minion2),
            Barrel("shooter_prop_barrel_minion5", 180, Minion2),
            Barrel("shooter_prop_barrel_minion6", 20, Minion1),
            Barrel("shooter_prop_barrel_minion7", 25, Minion1),
            Barrel("shooter_prop_barrel_minion8", 190, Minion2),
            Barrel("shooter_prop_barrel_minion9", 200, Minion3),
            Barrel("shooter_prop_barrel_upgrade1", 5, Upgrade),
            Barrel("shooter_prop_barrel_upgrade5", 65, Upgrade),
        },
        .Formations = {
            Row(1152, {{Rat, 0}, {Rat, 80}}),
            Row(1252, {{Slime, -80}, {Skeleton, 0}, {Rat, 80}}),
            At(Rat, -80, 1352),
            Column(Rat, 0, {1742, 1822}, 20),
            Column(Skeleton, 80, {1742, 1822}, 20),
            Column(Slime, 0, {1850, 1930}, 20),
            Column(Rat, 40, {1850, 1930}, 20),
            At(ZombieBoss, 40, 1968),
            Column(Skeleton, 0, {2248, 2328}, 20),
            Lane(Rat, 80, {2248, 2268, 2350}),
            Column(Slime, 0, {2350, 2430}, 20),
            Column(Skeleton, 40, {2350, 2430}, 20),
            At(slimeBoss, 40, 2438),
            Rows({2747, 2847}, 10, {{Zombie, -40}, {Slime, 0}}),
            At(slimeBoss, 40, 2747),
            Rows({2900, 3000}, 10, {{Snake, -20}, {Rat, 40}}),
            At(ZombieBoss, 20, 2900),
            At(Snake, -80, 3123),
            At(Snake, 0, 3223),
            Column(Slime, 80, {3323, 3423}, 10),
            Row(847, {{"shooter_prop_barrel_minion1", 100}}),
            Row(967, {{"shooter_prop_barrel_minion2", -100}, {"shooter_prop_fence_1", 0},
                      {"shooter_prop_fence_2", 100}}),
            Row(1537, {{"shooter_prop_fence_3", -100}, {"shooter_prop_barrel_upgrade1", 0},
                       {"shooter_prop_barrel_minion6", 100}}),
            Row(2050, {{"shooter_prop_barrel_minion7", -100}, {"shooter_prop_barrel_minion3", 0},
                       {"shooter_prop_barrel_minion8", 100}}),
            Row(2565, {{"shooter_prop_fence_4", -100}, {"shooter_prop_barrel_upgrade5", 0},
                       {"shooter_prop_barrel_minion4", 100}}),
            Row(2943, {{"shooter_prop_barrel_minion5", -100}, {"shooter_prop_barrel_minion9", 0}}),
            Finish(4200, 4400),
        },
    };
}

// Also the source of number 10, through Mirrored.
Layout Forest4() {
    // The id differs from those of SlimeBoss and of the slimeBoss in Forest3, while the figures
    // are the same. Forest5 repeats this definition word for word, so a change meant for both has
    // to be made twice.
    constexpr EnemyKind slimeBoss{"shooter_enemy_slime_boss_1", "slime", 3600, 67, 67, 116};
    // Six bosses stand between 2683 and 3200, each with 3600 hit points, which makes 21600 within
    // 517 units of distance; adding another there weighs more than anywhere else in this layout.
    // shooter_prop_fence_3 is placed at 1867 and at 2528, so its -140 counts in both rows.
    // shooter_prop_barrel_minion1_180 and shooter_prop_barrel_minion2_180 have equal number and
    // prize but are separate entries, each with its own spot.
    return {
        .Roster = {Rat, Slime, Skeleton, Zombie, ZombieBoss, SnakeBoss, slimeBoss},
        .Props = {
            Barrel("shooter_prop_barrel_minion1_1", 1, Minion1),
            Fence("shooter_prop_fence_1", -1),
            Barrel("shooter_prop_barrel_minion1_2", 1, Minion1),
            Barrel("shooter_prop_barrel_minion1_10", 10, Minion2),
            Barrel("shooter_prop_barrel_upgrade1_5", 5, Upgrade),
            Fence("shooter_prop_fence_2", -70),
            Barrel("shooter_prop_barrel_upgrade1_60", 60, Upgrade),
            Barrel("shooter_prop_barrel_minion1_50", 50, Minion2),
            Barrel("shooter_prop_barrel_upgrade1_80", 80, Upgrade),
            Barrel("shooter_prop_barrel_minion1_180", 180, Minion2),
            Barrel("shooter_prop_barrel_minion1_80", 80, Minion2),
            Barrel("shooter_prop_barrel_upgrade1_220", 220, Upgrade),
            Fence("shooter_prop_fence_3", -140),
            Barrel("shooter_prop_barrel_minion1_280", 280, Minion3),
            Barrel("shooter_prop_barrel_minion2_180", 180, Minion2),
            Barrel("shooter_prop_barrel_upgrade1_198", 198, Upgrade),
        },
        .Formations = {
            Row(717, {{Rat, -80}, {Rat, 0}, {Rat, 80}}),
            At(Slime, -80, 817),
            Row(1133, {{Rat, 0}, {Rat, 80}}),
            Row(1233, {{Slime, -80}, {Slime, 0}, {Skeleton, 80}}),
            Row(1667, {{Slime, -40}, {Rat, 0}, {Skeleton, 40}}),
            Row(1767, {{Slime, -40}, {ZombieBoss, 0}, {Skeleton, 40}}),
            At(slimeBoss, 0, 2167),
            Row(2267, {{ZombieBoss, -40}, {Slime, 0}, {Slime, 40}}),
            Column(Rat, -40, {2367, 2467}, 20),
            Row(2367, {{Slime, 0}, {Slime, 40}}),
            At(slimeBoss, -70, 2683),
            At(ZombieBoss, 70, 2750),
            At(slimeBoss, 0, 2870),
            At(SnakeBoss, 30, 3100),
            At(ZombieBoss, 0, 3167),
            At(slimeBoss, 30, 3200),
            Column(Rat, 80, {3200, 3400}, 20),
            Column(Zombie, -50, {3283, 3363}, 20),
            Column(Slime, 20, {3283, 3363}, 20),
            Row(967, {{"shooter_prop_barrel_minion1_1", -100}, {"shooter_prop_fence_1", 0},
                      {"shooter_prop_barrel_minion1_2", 100}}),
            Row(1467, {{"shooter_prop_barrel_minion1_10", -100}, {"shooter_prop_barrel_upgrade1_5", 0},
                       {"shooter_prop_fence_2", 100}}),
            Row(1867, {{"shooter_prop_fence_3", -100}, {"shooter_prop_barrel_minion1_50", 0},
                       {"shooter_prop_barrel_minion1_80", 100}}),
            Row(2528, {{"shooter_prop_barrel_minion1_180", -100}, {"shooter_prop_barrel_upgrade1_220", 0},
                       {"shooter_prop_fence_3", 100}}),
            Row(3000, {{"shooter_prop_barrel_minion1_280", -100}, {"shooter_prop_barrel_minion2_180", 0},
                       {"shooter_prop_barrel_upgrade1_198", 100}}),
            Finish(3500, 3800),
        },
    };
}

// Serves numbers 5 and 11. The parameters set only the x of the two long columns from 3200 to
// 3600; all else is common to both. They have the same type, so swapping them compiles and puts
// the Rats where the Slimes belong.
Layout Forest5(Coordinate ratsX, Coordinate slimesX) {
    // Same definition as in Forest4, local to this function.
    constexpr EnemyKind slimeBoss{"shooter_enemy_slime_boss_1", "slime", 3600, 67, 67, 116};
    // The order of the rows is free: the one at 3000 is listed before the one at 2900. The nine
    // Rats from 2138 to 2178 are written out as points, 5 apart in distance with x between -5 and
    // 5, which gives an uneven line that is the same on every run. The columns at the end get
    // their x from the parameters instead, and the ZombieBoss at 3250 stands at x 0 between them,
    // so values near 0 would put them on top of it.
    return {
        .Roster = {Rat, Slime, Snake, Skeleton, Zombie, ZombieBoss, SnakeBoss, slimeBoss},
        .Props = {
            Barrel("shooter_prop_barrel_minion1_1", 1, Minion1),
            Barrel("shooter_prop_barrel_minion1_3", 3, Minion1),
            Fence("shooter_prop_fence_1", -2),
            Fence("shooter_prop_fence_2", -2),
            Fence("shooter_prop_fence_3", -1),
            Fence("shooter_prop_fence_4", -85),
            Barrel("shooter_prop_barrel_upgrade1_5", 5, Upgrade),
            Barrel("shooter_prop_barrel_minion1_10", 10, Minion2),
            Barrel("shooter_prop_barrel_upgrade1_20", 20, Upgrade),
            Fence("shooter_prop_fence_5", -180),
            Barrel("shooter_prop_barrel_minion1_100", 100, Minion2),
            Barrel("shooter_prop_barrel_minion1_60", 60, Minion1),
            Barrel("shooter_prop_barrel_minion1_20", 20, Minion1),
            Barrel("shooter_prop_barrel_upgrade1_50", 50, Upgrade),
            Barrel("shooter_prop_barrel_upgrade1_65", 65, Upgrade),
            Fence("shooter_prop_fence_6", -200),
        },
        .Formations = {
            Row(1140, {{Rat, 0}, {Rat, 80}}),
            Row(1240, {{Slime, -80}, {Slime, 0}, {Rat, 80}}),
            Row(1340, {{Rat, -80}, {Snake, -70}}),
            Row(1440, {{Rat, -80}, {Skeleton, 0}, {Rat, 80}}),
            At(Rat, 80, 1500),
            Column(Rat, -25, {1908, 1948}, 10),
            Column(Slime, 30, {1908, 1948}, 10),
            At(ZombieBoss, 5, 1908),
            Row(2133, {{Snake, -75}, {Snake, 75}, {Rat, 0}}),
            Points(Rat, {{-3, 2138}, {3, 2143}, {-5, 2148}, {-5, 2153}, {0, 2158}, {-3, 2163}, {3, 2168}, {-5, 2173},
                         {5, 2178}}),
            Lane(Slime, -30, {2200, 2217, 2227, 2237, 2247}),
            At(Zombie, 40, 2200),
            At(Snake, -60, 2233),
            Row(2317, {{Zombie, 0}, {Zombie, 40}}),
            Column(Slime, -40, {2650, 2730}, 20),
            Column(Slime, -70, {2800, 2880}, 20),
            Column(Skeleton, 70, {2700, 2780}, 20),
            At(slimeBoss, -20, 2960),
            Column(Rat, ratsX, {3200, 3600}, 40),
            Column(Slime, slimesX, {3200, 3600}, 40),
            At(ZombieBoss, 0, 3250),
            Row(790, {{"shooter_prop_barrel_minion1_1", -100}, {"shooter_prop_barrel_minion1_3", 0},
                      {"shooter_prop_fence_1", 100}}),
            Row(923, {{"shooter_prop_fence_2", -100}, {"shooter_prop_fence_3", 0}}),
            Row(1568, {{"shooter_prop_fence_4", -100}, {"shooter_prop_barrel_upgrade1_5", 0},
                       {"shooter_prop_barrel_minion1_10", 100}}),
            Row(2083, {{"shooter_prop_barrel_minion1_20", -100}, {"shooter_prop_fence_5", 0}}),
            Row(2607, {{"shooter_prop_barrel_minion1_100", -100}, {"shooter_prop_barrel_minion1_60", 0},
                       {"shooter_prop_barrel_upgrade1_50", 100}}),
            Row(3000, {{"shooter_prop_barrel_upgrade1_65", -100}}),
            Row(2900, {{"shooter_prop_fence_6", 100}}),
            Finish(3800, 4000),
        },
    };
}

// Also the source of number 12, through Mirrored.
Layout Forest6() {
    // The first row offers the same barrel at all three places, so every path gives the same prize
    // there. From 3017 on, a pattern of four bosses comes twice, about 300 apart: a ZombieBoss at
    // 3017 and 3320, a SlimeBoss at 3118 and 3417, and a pair at 3218 and 3522. That makes eight
    // bosses with 28800 hit points. To keep the rhythm, move both halves by the same amount.
    // shooter_prop_barrel_minion2_2 is shared by the rows at 2060 and 2458.
    return {
        .Roster = {Rat, Slime, Skeleton, Zombie, Snake, SnakeBoss, ZombieBoss, SlimeBoss},
        .Props = {
            Barrel("shooter_prop_barrel_minion1_1", 1, Minion1),
            Barrel("shooter_prop_barrel_minion2_1", 20, Minion2),
            Barrel("shooter_prop_barrel_minion2_2", 50, Minion2),
            Barrel("shooter_prop_barrel_minion3_1", 100, Minion3),
            Barrel("shooter_prop_barrel_minion3_2", 180, Minion3),
            Fence("shooter_prop_fence_1", -40),
            Fence("shooter_prop_fence_2", -100),
            Fence("shooter_prop_fence_3", -60),
            Fence("shooter_prop_fence_4", -180),
            Barrel("shooter_prop_barrel_upgrade1", 5, Upgrade),
            Barrel("shooter_prop_barrel_upgrade2", 20, Upgrade),
            Barrel("shooter_prop_barrel_upgrade3", 100, Upgrade),
        },
        .Formations = {
            At(Rat, 0, 940),
            Row(1047, {{Slime, -80}, {Slime, 0}, {Rat, 80}}),
            At(Rat, -80, 1267),
            Row(1283, {{Rat, -80}, {Skeleton, 0}, {Rat, 80}}),
            Row(1342, {{SnakeBoss, -80}, {Rat, 80}}),
            At(SlimeBoss, 0, 1468),
            At(Slime, -80, 1518),
            Row(1722, {{Slime, -80}, {Skeleton, 0}, {Rat, 80}}),
            At(SnakeBoss, -80, 2077),
            FivePack(Snake, -80, 2105),
            At(Rat, 80, 2105),
            FivePack(Skeleton, 0, 2215),
            FivePack(Rat, 80, 2215),
            FivePack(Rat, 0, 2615),
            FivePack(Zombie, 80, 2615),
            FivePack(Rat, -80, 2718),
            FivePack(Skeleton, 0, 2718),
            Column(Snake, 0, {2795, 2895}, 10),
            FivePack(Skeleton, -80, 2920),
            At(ZombieBoss, -80, 3017),
            FivePack(Zombie, 80, 3017),
            At(SlimeBoss, -80, 3118),
            Row(3218, {{ZombieBoss, 0}, {SlimeBoss, 80}}),
            At(ZombieBoss, -80, 3320),
            FivePack(Zombie, 80, 3320),
            At(SlimeBoss, -80, 3417),
            Row(3522, {{ZombieBoss, 0}, {SlimeBoss, 80}}),
            Row(800, {{"shooter_prop_barrel_minion1_1", -100}, {"shooter_prop_barrel_minion1_1", 0},
                      {"shooter_prop_barrel_minion1_1", 100}}),
            Row(1262, {{"shooter_prop_fence_1", -100}, {"shooter_prop_barrel_minion2_1", 0},
                       {"shooter_prop_barrel_upgrade1", 100}}),
            Row(2060, {{"shooter_prop_fence_2", -100}, {"shooter_prop_barrel_minion2_2", 0},
                       {"shooter_prop_fence_3", 100}}),
            Row(2458, {{"shooter_prop_barrel_upgrade2", -100}, {"shooter_prop_barrel_minion3_1", 0},
                       {"shooter_prop_barrel_minion2_2", 100}}),
            Row(2863, {{"shooter_prop_barrel_minion3_2", -100}, {"shooter_prop_barrel_upgrade3", 0},
                       {"shooter_prop_fence_4", 100}}),
            Finish(3400, 3600),
        },
    };
}

// Returned for number 13 alone; no other number mirrors it. From this builder on, the formations
// end with a prop row and have no Finish entry.
Layout Forest13() {
    // In this layout the first digit after "minion" agrees with the prize, so
    // shooter_prop_barrel_minion2_3 gives Minion2; keep to that when adding barrels. That barrel
    // stands in four places, at x 100 in the row at 1958, at x 0 and 100 in the row at 2562 and at
    // x 0 in the row at 3058, so its number of 180 weighs on the whole second half. A barrel that
    // should differ in one place needs an entry and id of its own.
    return {
        .Roster = {Rat, Slime, Skeleton, Zombie, Snake, SnakeBoss, ZombieBoss, SlimeBoss},
        .Props = {
            Barrel("shooter_prop_barrel_minion1_1", 1, Minion1),
            Barrel("shooter_prop_barrel_minion1_2", 3, Minion1),
            Barrel("shooter_prop_barrel_minion2_1", 10, Minion2),
            Barrel("shooter_prop_barrel_minion2_2", 20, Minion2),
            Barrel("shooter_prop_barrel_minion2_3", 180, Minion2),
            Barrel("shooter_prop_barrel_minion3_1", 60, Minion3),
            Barrel("shooter_prop_barrel_minion3_2", 280, Minion3),
            Fence("shooter_prop_fence_1", -40),
            Fence("shooter_prop_fence_2", -180),
            Barrel("shooter_prop_barrel_upgrade1", 5, Upgrade),
            Barrel("shooter_prop_barrel_upgrade3", 198, Upgrade),
        },
        .Formations = {
            Row(1062, {{Rat, -80}, {Rat, 0}, {Rat, 80}}),
            Row(1157, {{Slime, -80}, {Rat, 0}, {Rat, 80}}),
            Row(1267, {{Slime, -80}, {Slime, 0}, {Skeleton, 80}}),
            Row(1662, {{Slime, -80}, {Rat, 0}, {Skeleton, 80}}),
            Row(1758, {{Slime, -80}, {ZombieBoss, 0}, {Skeleton, 80}}),
            At(SlimeBoss, 0, 2158),
            Row(2242, {{ZombieBoss, -80}, {Slime, 0}, {Slime, 80}}),
            FivePack(Zombie, -80, 2353),
            Row(2353, {{Slime, 0}, {Slime, 80}}),
            Row(2750, {{SlimeBoss, -80}, {ZombieBoss, 80}}),
            At(SlimeBoss, 0, 2865),
            At(ZombieBoss, -80, 3238),
            At(ZombieBoss, 0, 3343),
            FivePack(Snake, 80, 3343),
            Row(3390, {{SnakeBoss, -80}, {SnakeBoss, 80}}),
            FivePack(Zombie, -80, 3448),
            FivePack(Slime, 0, 3448),
            At(Rat, -80, 3468),
            Column(Rat, 0, {3545, 3645}, 10),
            Row(790, {{"shooter_prop_barrel_minion1_1", -100}, {"shooter_prop_barrel_minion1_2", 100}}),
            Row(860, {{"shooter_prop_barrel_upgrade1", 0}}),
            Row(1457, {{"shooter_prop_barrel_minion2_1", -100}, {"shooter_prop_barrel_minion2_2", 0},
                       {"shooter_prop_fence_1", 100}}),
            Row(1958, {{"shooter_prop_barrel_minion3_1", -100}, {"shooter_prop_barrel_minion2_2", 0},
                       {"shooter_prop_barrel_minion2_3", 100}}),
            Row(2562, {{"shooter_prop_fence_2", -100}, {"shooter_prop_barrel_minion2_3", 0},
                       {"shooter_prop_barrel_minion2_3", 100}}),
            Row(3058, {{"shooter_prop_barrel_minion3_2", -100}, {"shooter_prop_barrel_minion2_3", 0},
                       {"shooter_prop_barrel_upgrade3", 100}}),
        },
    };
}

// Also the source of number 18, through Mirrored.
Layout Forest14() {
    // Takes the id of the shared ZombieBoss but doubles its hit points, 7200 against 3600. Only
    // the case of the first letter tells the two names apart, and the shared one would compile
    // here as well, so check the spelling when adding a boss.
    constexpr EnemyKind zombieBoss{"shooter_enemy_zombie_boss_1", "zombie", 7200, 67, 67, 116};
    // Doubled in the same way as zombieBoss, under the id of the shared SlimeBoss. The roster has
    // to list these two and not the shared ones.
    constexpr EnemyKind slimeBoss{"shooter_enemy_slimeboss_1", "slime", 7200, 67, 67, 116};
    // Drawn takes a lower and an upper bound and can stand wherever a coordinate is expected. The
    // x bounds lie 5 to either side of the places where single enemies stand: -85 to -75 around
    // -80, -5 to 5 around 0, 75 to 85 around 80. Moving a group sideways therefore means shifting
    // both bounds. One Times call can hold several kinds under one count, so changing the first 5
    // affects all six entries of that call, while the later calls have counts of their own.
    return {
        .Roster = {Rat, Slime, Skeleton, Zombie, Snake, SnakeBoss, zombieBoss, slimeBoss},
        .Props = {
            Barrel("shooter_prop_barrel_minion1_1", 10, Minion1),
            Barrel("shooter_prop_barrel_minion1_2", 30, Minion1),
            Barrel("shooter_prop_barrel_minion1_3", 60, Minion1),
            Barrel("shooter_prop_barrel_minion2_1", 20, Minion2),
            Barrel("shooter_prop_barrel_minion2_2", 50, Minion2),
            Barrel("shooter_prop_barrel_minion3_1", 100, Minion3),
            Barrel("shooter_prop_barrel_minion3_2", 180, Minion3),
            Fence("shooter_prop_fence_1", -2),
            Fence("shooter_prop_fence_2", -40),
            Fence("shooter_prop_fence_3", -20),
            Fence("shooter_prop_fence_4", -80),
            Fence("shooter_prop_fence_5", -220),
            Barrel("shooter_prop_barrel_upgrade1", 5, Upgrade),
            Barrel("shooter_prop_barrel_upgrade2", 20, Upgrade),
        },
        .Formations = {
            Row(933, {{Rat, 0}, {Rat, 80}}),
            Row(1053, {{Slime, -80}, {Slime, 0}, {Rat, 80}}),
            At(Rat, -80, 1362),
            Row(1400, {{Rat, -80}, {Skeleton, 0}, {Rat, 80}}),
            Row(1500, {{Snake, -80}, {Rat, 80}}),
            At(slimeBoss, 0, 1550),
            At(Slime, -80, 1600),
            Row(1718, {{Rat, -80}, {Skeleton, 0}, {Slime, 80}}),
            Row(1828, {{Snake, -80}, {Rat, 80}}),
            Times(5, {{Snake, Drawn(-85, -75), Drawn(2172, 2192)}, {Skeleton, Drawn(-5, 5), Drawn(2172, 2192)},
                      {Rat, Drawn(75, 85), Drawn(2172, 2192)}, {Zombie, Drawn(75, 85), Drawn(2300, 2320)},
                      {Rat, Drawn(-85, -75), Drawn(2395, 2415)}, {Skeleton, Drawn(-5, 5), Drawn(2395, 2415)}}),
            Times(5, {{Skeleton, Drawn(-85, -75), Drawn(3018, 3038)}}),
            Column(Snake, 0, {3450, 3550}, 10),
            At(zombieBoss, -80, 3123),
            Times(5, {{Zombie, Drawn(75, 85), Drawn(3123, 3143)}}),
            At(slimeBoss, -80, 3323),
            Row(3422, {{zombieBoss, 0}, {slimeBoss, 80}}),
            At(zombieBoss, -80, 3525),
            Times(5, {{Zombie, Drawn(75, 85), Drawn(3525, 3545)}}),
            At(slimeBoss, -80, 3620),
            Row(3725, {{zombieBoss, 0}, {slimeBoss, 80}}),
            Row(790, {{"shooter_prop_barrel_minion2_1", -100}, {"shooter_prop_barrel_minion1_1", 0},
                      {"shooter_prop_fence_1", 100}}),
            Row(1262, {{"shooter_prop_fence_2", 100}, {"shooter_prop_barrel_minion1_2", 0},
                       {"shooter_prop_barrel_upgrade1", -100}}),
            Row(2052, {{"shooter_prop_fence_3", -100}, {"shooter_prop_barrel_minion1_3", 0},
                       {"shooter_prop_fence_4", 100}}),
            Row(2460, {{"shooter_prop_barrel_minion1_3", -100}, {"shooter_prop_barrel_minion3_1", 0},
                       {"shooter_prop_barrel_minion2_2", 100}}),
            Row(2860, {{"shooter_prop_barrel_minion3_2", -100}, {"shooter_prop_barrel_minion3_2", 0},
                       {"shooter_prop_fence_5", 100}}),
        },
    };
}

// Also the source of number 19, through Mirrored.
Layout Forest15() {
    // The distance bounds set how tightly a group stands: 20 wide for the Rats from 2040 to 2060,
    // 60 for the Snakes beside them and 120 for the Skeletons from 2150 to 2270. The end has two
    // ZombieBosses and a SnakeBoss, 10800 hit points together, ahead of the SlimeKing with 20000
    // at 3220. shooter_prop_barrel_minion2_1 is used in three rows, at 1872, 2360 and 2763, and
    // shooter_prop_barrel_minion2_2 in two, at 2763 and 3158, so new numbers for them shift the
    // balance of more than one choice.
    return {
        .Roster = {Rat, Slime, Skeleton, Zombie, Snake, SnakeBoss, ZombieBoss, SlimeBoss, SlimeKing},
        .Props = {
            Barrel("shooter_prop_barrel_minion1_1", 1, Minion1),
            Barrel("shooter_prop_barrel_minion1_2", 3, Minion1),
            Barrel("shooter_prop_barrel_minion1_3", 28, Minion1),
            Barrel("shooter_prop_barrel_minion2_1", 100, Minion2),
            Barrel("shooter_prop_barrel_minion2_2", 180, Minion2),
            Barrel("shooter_prop_barrel_minion2_3", 50, Minion2),
            Barrel("shooter_prop_barrel_minion3_2", 50, Minion3),
            Barrel("shooter_prop_barrel_minion3_3", 280, Minion3),
            Fence("shooter_prop_fence_1", -20),
            Fence("shooter_prop_fence_2", -100),
            Fence("shooter_prop_fence_3", -200),
            Fence("shooter_prop_fence_4", -225),
            Barrel("shooter_prop_barrel_upgrade1", 5, Upgrade),
            Barrel("shooter_prop_barrel_upgrade3", 220, Upgrade),
        },
        .Formations = {
            Row(1058, {{Rat, -80}, {Zombie, 80}}),
            Row(1162, {{Slime, -80}, {Rat, 0}, {Slime, 80}}),
            Times(5, {{Skeleton, Drawn(-85, -75), Drawn(1552, 1572)}, {Zombie, Drawn(75, 85), Drawn(1552, 1572)},
                      {Rat, Drawn(-5, 5), Drawn(1647, 1667)}, {Rat, Drawn(-85, -75), Drawn(1752, 1772)},
                      {Zombie, Drawn(-5, 5), Drawn(1752, 1772)}}),
            Times(5, {{Snake, Drawn(75, 85), Drawn(2040, 2100)}, {Rat, Drawn(-5, 5), Drawn(2040, 2060)},
                      {Skeleton, Drawn(-85, -75), Drawn(2150, 2270)}, {Zombie, Drawn(75, 85), Drawn(2150, 2270)}}),
            Rows({2455, 2555}, 10, {{Rat, Drawn(-85, -75)}, {Zombie, Drawn(-5, 5)}}),
            Times(5, {{Skeleton, Drawn(75, 85), Drawn(2647, 2667)}}),
            Row(2950, {{ZombieBoss, -80}, {ZombieBoss, 0}}),
            At(SnakeBoss, -80, 3053),
            Times(5, {{Skeleton, Drawn(75, 85), Drawn(2950, 2970)}, {Rat, Drawn(-5, 5), Drawn(3053, 3073)},
                      {Snake, Drawn(75, 85), Drawn(3053, 3073)}}),
            Times(5, {{Snake, Drawn(-5, 5), Drawn(3298, 3318)}}),
            At(SlimeKing, 0, 3220),
            Row(790, {{"shooter_prop_barrel_minion1_1", -100}, {"shooter_prop_barrel_minion1_2", 100}}),
            Row(860, {{"shooter_prop_barrel_upgrade1", 0}}),
            Row(1360, {{"shooter_prop_fence_1", -100}, {"shooter_prop_barrel_minion1_3", 0}}),
            Row(1872, {{"shooter_prop_barrel_minion2_1", -100}, {"shooter_prop_barrel_minion2_3", 0},
                       {"shooter_prop_fence_2", 100}}),
            Row(2360, {{"shooter_prop_fence_3", 0}, {"shooter_prop_barrel_minion2_1", 100}}),
            Row(2763, {{"shooter_prop_barrel_minion2_1", -100}, {"shooter_prop_barrel_minion2_2", 0},
                       {"shooter_prop_barrel_minion3_2", 100}}),
            Row(3158, {{"shooter_prop_barrel_minion3_3", -100}, {"shooter_prop_barrel_minion2_2", 0},
                       {"shooter_prop_fence_4", 100}}),
        },
    };
}

// Returned for number 16 alone; no other number mirrors it.
Layout Forest16() {
    // The shared Snake slowed from 150 to 130, with the same id and otherwise the same figures. It
    // is still faster than the Rats with 116.
    constexpr EnemyKind snake{"shooter_enemy_snake_1", "snake", 1900, 36, 27, 130};
    // Slowed from 150 to 119, which is less than the local snake has. The two don't keep pace
    // here, unlike the shared Snake and SnakeBoss.
    constexpr EnemyKind snakeBoss{"shooter_enemy_snake_boss_1", "snake", 3600, 56, 47, 119};
    // The roster lists the slower snake and snakeBoss, so the formations have to use the
    // lower-case names too. The barrel at 2162 stands at x 0, while the Skeletons and Zombies
    // drawn from 2162 to 2262 keep near x -80 and 80, which leaves the way to it open between
    // them. The Rats in the column from 2350 share a stretch with the Zombies drawn from 2350 to
    // 2370, though the two are listed in separate formations. shooter_prop_barrel_minion2_1 serves
    // three rows, at 1858, 2753 and 3155.
    return {
        .Roster = {Rat, Slime, Skeleton, Zombie, snake, snakeBoss, ZombieBoss, SlimeBoss, SlimeKing, ZombieKing},
        .Props = {
            Barrel("shooter_prop_barrel_minion1_1", 1, Minion1),
            Barrel("shooter_prop_barrel_minion1_2", 65, Minion1),
            Barrel("shooter_prop_barrel_minion2_1", 180, Minion2),
            Barrel("shooter_prop_barrel_minion2_2", 100, Minion2),
            Barrel("shooter_prop_barrel_minion2_3", 60, Minion2),
            Barrel("shooter_prop_barrel_minion3_1", 80, Minion3),
            Barrel("shooter_prop_barrel_minion3_2", 280, Minion3),
            Barrel("shooter_prop_barrel_minion3_3", 3, Minion3),
            Fence("shooter_prop_fence_1", -1),
            Fence("shooter_prop_fence_2", -40),
            Fence("shooter_prop_fence_3", -200),
            Fence("shooter_prop_fence_4", -220),
            Barrel("shooter_prop_barrel_upgrade1", 5, Upgrade),
            Barrel("shooter_prop_barrel_upgrade2", 105, Upgrade),
        },
        .Formations = {
            Row(790, {{Rat, -80}, {Rat, 0}, {Rat, 80}}),
            At(Slime, 0, 860),
            Row(1062, {{Rat, -80}, {Rat, 80}}),
            Row(1160, {{Rat, -80}, {Rat, 0}, {Slime, 80}}),
            Row(1448, {{Rat, 0}, {snake, -80}}),
            Row(1555, {{Rat, -80}, {Rat, 0}}),
            At(snake, 0, 1685),
            Times(5, {{Rat, Drawn(-85, -75), Drawn(1760, 1780)}}),
            Row(1760, {{Zombie, 0}, {Zombie, 80}}),
            Times(5, {{snake, Drawn(-5, 5), Drawn(1965, 1985)}, {Rat, Drawn(-5, 5), Drawn(2047, 2067)},
                      {Skeleton, Drawn(-85, -75), Drawn(2162, 2262)}, {Zombie, Drawn(75, 85), Drawn(2162, 2262)},
                      {Zombie, Drawn(-5, 5), Drawn(2350, 2370)}, {Zombie, Drawn(-5, 5), Drawn(2547, 2667)},
                      {Skeleton, Drawn(75, 85), Drawn(2547, 2667)}}),
            Column(Rat, Drawn(-85, -75), {2350, 2450}, 10),
            Row(2950, {{ZombieBoss, -80}, {ZombieBoss, 0}}),
            Times(5, {{Skeleton, Drawn(75, 85), Drawn(2950, 2970)}, {Rat, Drawn(-5, 5), Drawn(3048, 3068)}}),
            At(snakeBoss, 85, 3327),
            Times(5, {{snake, Drawn(-5, 5), Drawn(3327, 3347)}}),
            At(ZombieKing, 0, 3320),
            Row(955, {{"shooter_prop_barrel_minion1_1", -100}, {"shooter_prop_fence_1", 0},
                      {"shooter_prop_barrel_minion3_3", 100}}),
            Row(1258, {{"shooter_prop_barrel_upgrade1", 0}}),
            Row(1357, {{"shooter_prop_barrel_minion3_1", -100}, {"shooter_prop_fence_2", 100}}),
            Row(1858, {{"shooter_prop_barrel_minion2_1", -100}, {"shooter_prop_fence_3", 0},
                       {"shooter_prop_barrel_minion2_2", 100}}),
            Row(2162, {{"shooter_prop_barrel_minion1_2", 0}}),
            Row(2753, {{"shooter_prop_barrel_minion2_2", -100}, {"shooter_prop_barrel_minion2_1", 0},
                       {"shooter_prop_barrel_minion2_3", 100}}),
            Row(3155, {{"shooter_prop_barrel_minion3_2", -100}, {"shooter_prop_barrel_minion2_1", 0},
                       {"shooter_prop_fence_4", 100}}),
        },
    };
}

// Also the source of number 20, through Mirrored.
Layout Forest17() {
    // The Rats and Zombies of the last formation have x bounds 30 wide, -95 to -65 and 65 to 95,
    // where the groups in the middle, at -5 to 5, have 10. Both kinds share the range from 3267 to
    // 3467, so one edit moves or stretches the whole closing wave. The row at 1963 has
    // shooter_prop_barrel_minion2_1 on both sides of a fence, so left and right give the same and
    // only the middle differs.
    return {
        .Roster = {Rat, Slime, Skeleton, Zombie, Snake, SnakeBoss, ZombieBoss, SlimeBoss, SlimeKing, ZombieKing},
        .Props = {
            Barrel("shooter_prop_barrel_minion1_1", 3, Minion1),
            Barrel("shooter_prop_barrel_minion1_2", 1, Minion1),
            Barrel("shooter_prop_barrel_minion1_3", 5, Minion1),
            Barrel("shooter_prop_barrel_minion2_1", 100, Minion2),
            Barrel("shooter_prop_barrel_minion2_2", 120, Minion2),
            Barrel("shooter_prop_barrel_minion3_1", 180, Minion3),
            Barrel("shooter_prop_barrel_minion3_2", 220, Minion3),
            Barrel("shooter_prop_barrel_minion3_3", 198, Minion3),
            Fence("shooter_prop_fence_1", -1),
            Fence("shooter_prop_fence_2", -5),
            Fence("shooter_prop_fence_3", -2),
            Fence("shooter_prop_fence_4", -110),
            Barrel("shooter_prop_barrel_upgrade1", 20, Upgrade),
            Barrel("shooter_prop_barrel_upgrade2", 280, Upgrade),
        },
        .Formations = {
            Row(1075, {{Rat, 0}, {Rat, 80}}),
            Row(1173, {{Rat, -80}, {Slime, 0}, {Rat, 80}}),
            At(Skeleton, 0, 1293),
            Times(5, {{Slime, Drawn(-85, -75), Drawn(1685, 1715)}, {Rat, Drawn(-5, 5), Drawn(1685, 1715)},
                      {Skeleton, Drawn(75, 85), Drawn(1685, 1715)}}),
            At(ZombieBoss, 0, 1898),
            Times(5, {{Snake, Drawn(-5, 5), Drawn(2378, 2450)}}),
            Times(5, {{Slime, Drawn(-5, 5), Drawn(2662, 2762)}}),
            Column(Rat, Drawn(-95, -65), {2684, 2784}, 10),
            At(SlimeBoss, 0, 3083),
            Row(3165, {{ZombieBoss, -80}, {ZombieBoss, 80}}),
            Rows({3267, 3467}, 20, {{Rat, Drawn(-95, -65)}, {Zombie, Drawn(65, 95)}}),
            Row(790, {{"shooter_prop_barrel_minion1_1", -100}, {"shooter_prop_barrel_minion1_2", 100}}),
            Row(863, {{"shooter_prop_fence_1", -100}, {"shooter_prop_fence_2", 0}, {"shooter_prop_fence_3", 100}}),
            Row(1463, {{"shooter_prop_barrel_upgrade1", -100}, {"shooter_prop_barrel_minion1_3", 0}}),
            Row(1963, {{"shooter_prop_barrel_minion2_1", -100}, {"shooter_prop_fence_4", 0},
                       {"shooter_prop_barrel_minion2_1", 100}}),
            Row(2463, {{"shooter_prop_barrel_minion2_2", -100}, {"shooter_prop_barrel_upgrade2", 0},
                       {"shooter_prop_barrel_minion3_1", 100}}),
            Row(2860, {{"shooter_prop_barrel_minion3_2", 0}, {"shooter_prop_barrel_minion3_3", 100}}),
        },
    };
}

}  // namespace

// Numbers start at 1, and each call builds its layout afresh, so a mirrored result never affects
// the layout it was made from. Numbers 7 to 12 mirror 1 to 6 in order, six apart; above that the
// mapping is irregular. Unlike the campaign layouts, these keep the DamagePercent their props were
// made with.
Layout ForestLayout(int32_t number) {
    switch (number) {
        case 1: return Forest1();
        case 2: return Forest2();
        case 3: return Forest3();
        case 4: return Forest4();
        // The Rats' column comes first, left of the middle with bounds -45 and -26, then the
        // Slimes' column on the right with 25 and 46.
        case 5: return Forest5(Drawn(-45, -26), Drawn(25, 46));
        case 6: return Forest6();
        // Editing Forest1 changes this number as well; a change meant for 7 alone needs a builder
        // of its own.
        case 7: return Forest1().Mirrored();
        case 8: return Forest2().Mirrored();
        case 9: return Forest3().Mirrored();
        case 10: return Forest4().Mirrored();
        // Uses the plain numbers -40 and 40 where number 5 draws its columns, so 11 isn't an exact
        // mirror image of 5. Mirrored is applied after these values are in place.
        case 11: return Forest5(-40, 40).Mirrored();
        case 12: return Forest6().Mirrored();
        case 13: return Forest13();
        case 14: return Forest14();
        case 15: return Forest15();
        case 16: return Forest16();
        case 17: return Forest17();
        // The last three mirror 14, 15 and 17, so the distance to the source is 4, 4 and 3.
        // Numbers 13 and 16 are passed over, and a formula in place of these cases would have to
        // allow for that.
        case 18: return Forest14().Mirrored();
        case 19: return Forest15().Mirrored();
        case 20: return Forest17().Mirrored();
        // Reached by 0, negative numbers and anything above 20: asking for 21 throws "There is no
        // forest layout 21". A caller that counts upwards has to stop or wrap around by itself.
        default: throw std::out_of_range("There is no forest layout " + std::to_string(number));
    }
}
// clang-format on

}  // namespace battle::shooter
