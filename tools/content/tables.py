#!/usr/bin/env python3
"""Works out the regular tables of content/: the price and worth of hero levels, all gear, and every stage.

Change the rules here, run the script, and look at the difference; everything else in those files is written by hand
and stays as it is. `balance.py` plays the stages with the teams that players have by then.
"""
import house_style as content

TIERS = ["X", "C", "R", "Rx", "E", "Ex", "L", "Lx", "M"]
LAST_LEVEL = 240


def currency(kind, amount):
    return {"Category": "currency", "Type": kind, "Amount": amount}


def profile_exp(amount):
    return {"Category": "profile", "Type": "exp", "Amount": amount}


# ---- Levels of heroes ------------------------------------------------------------------------------------------------


def hero_levels():
    hero = content.read("hero")
    # Entry n is the price of leaving level n. Every twentieth level also asks for dust.
    levels = range(1, LAST_LEVEL + 1)
    hero["LevelUpCosts"] = {
        "soft": [0] + [round(18 * n**1.45) for n in levels],
        "hero-exp": [0] + [round(10 * n**1.45) for n in levels],
        "currency_dust": [0] + [0 if n % 20 else n // 2 for n in levels],
    }
    # Strength by level: a tenth more with each of the first levels, less later. Level 0 is the run through the forest.
    hero["LevelMult"] = [1] + [20 + 2 * (n - 1) + round(0.02 * (n - 1) ** 2, 2) for n in levels]
    content.write("hero", hero)


# ---- Gear ------------------------------------------------------------------------------------------------------------

# Share of health and damage by slot, and by the type of hero that wears it.
SLOTS = {"hand": (0, 100), "head": (60, 40), "body": (130, 0), "foot": (90, 20)}
TYPES = {"chaos": (0.8, 1.2), "order": (1.2, 0.8), "balance": (1.0, 1.0)}


def gear():
    config = content.read("gear")
    worth = [1, 2, 4, 6, 9, 13, 18, 25, 35]
    steps = [[0] * 5 if tier < 2 else [20 * worth[tier] * (step + 1) for step in range(5)] for tier in range(len(TIERS))]
    config["Enhancement"] = {
        "CostPerExp": {"Currency": "soft", "Amount": 10},
        "MaxLevelPerTier": [0 if tier < 2 else 5 for tier in range(len(TIERS))],
        "PointsPerTier": [10 * value for value in worth],
        "LevelUpExpPerTier": steps,
        "TotalLevelUpExpPerTier": [[sum(row[: level + 1]) for level in range(5)] for row in steps],
        "PointsPerToken": [
            {"TokenType": "currency_common_enhancement_token", "TokenPoints": 10},
            {"TokenType": "currency_rare_enhancement_token", "TokenPoints": 100},
        ],
    }
    config["Gears"] = [
        {
            "Id": f"gear_{hero_type}_{slot}_{tier + 1}",
            "Metadata": {
                "Tier": name,
                "HeroType": hero_type,
                "Slot": slot,
                "CanHaveFaction": tier >= 4,
                "Stats": [round(health * 8 * worth[tier] * tough), round(damage * worth[tier] * strong), 0, 0, 0, 0, 0],
            },
        }
        for tier, name in enumerate(TIERS)
        for hero_type, (tough, strong) in TYPES.items()
        for slot, (health, damage) in SLOTS.items()
    ]
    content.write("gear", config)


# ---- Stages ----------------------------------------------------------------------------------------------------------

# A wave is a list of groups, "4 slime_nature 13": four slimes of nature from portal 1 and four from portal 3.
# Portals are counted from 0, left to right. A bar begins the next wave.
# Columns: level of the enemies, their strength in percent, waves.
CAMPAIGN = [
    [  # Chapter 1: the wood behind the club.
        (1, 30, "8 slime_nature 1 | 6 slime_nature 02 | 10 slime_nature 1"),
        (1, 40, "6 slime_nature 13 | 8 rat_neutral 024"),
        (2, 65, "8 rat_neutral 13 | 8 slime_nature 024 | 10 rat_neutral 2"),
        (3, 100, "8 slime_nature 13 | 6 mushroom_nature 2, 8 rat_neutral 04 | 8 slime_nature 123"),
        (4, 95, "10 rat_nature 024 | 6 mushroom_nature 13 | 1 ogre_nature 2, 6 slime_nature 04"),
        (5, 155, "8 snake_nature 13 | 8 slime_electro 024 | 6 mushroom_nature 04, 10 rat_neutral 2"),
        (6, 195, "10 rat_electro 01234 | 8 snake_nature 13 | 6 skeleton_neutral 024"),
        (7, 190, "8 skeleton_neutral 13 | 8 mushroom_nature 04, 10 snake_nature 2 | 12 rat_electro 0123"),
        (8, 135, "10 wolf_nature 13 | 8 skeleton_neutral 024 | 8 wolf_nature 0134, 6 mushroom_electro 2"),
        (9, 165, "10 slime_nature 01234 | 8 wolf_nature 13, 6 mushroom_nature 2 | 1 slimeboss_nature 2, 8 rat_nature 04"),
    ],
    [  # Chapter 2: the burning hills.
        (10, 185, "10 imp_fire 13 | 10 slime_fire 024 | 12 rat_fire 0134"),
        (11, 255, "10 bat_fire 024 | 8 imp_fire 13, 10 slime_fire 2 | 12 bat_fire 0134"),
        (12, 160, "8 zombie_neutral 13 | 10 imp_fire 024 | 10 zombie_neutral 2, 12 bat_fire 04"),
        (13, 195, "12 wolf_fire 13 | 8 skeleton_fire 024, 8 imp_fire 13 | 10 wolf_fire 01234"),
        (14, 220, "10 skeleton_fire 024 | 10 imp_fire 13 | 1 ogre_fire 2, 12 rat_fire 0134"),
        (15, 270, "10 snake_ice 01234 | 8 zombie_fire 13 | 10 bat_ice 024, 8 imp_fire 13"),
        (16, 200, "3 golem_fire 13 | 12 wolf_fire 024 | 4 golem_fire 2, 10 imp_fire 04"),
        (17, 305, "12 bat_ice 01234 | 10 skeleton_ice 13, 8 mushroom_ice 2 | 4 golem_fire 13, 12 snake_ice 04"),
        (18, 170, "12 wolf_ice 024 | 10 zombie_fire 13, 8 imp_fire 04 | 4 golem_ice 13, 12 bat_fire 024"),
        (19, 175, "12 imp_fire 01234 | 5 golem_fire 13, 10 wolf_fire 04 | 1 ogre_fire 1, 1 ogre_ice 3, 12 bat_fire 024"),
    ],
    [  # Chapter 3: where the road ends so far.
        (20, 170, "12 skeleton_dark 01234 | 12 bat_dark 024, 10 zombie_dark 13 | 5 golem_dark 13, 12 imp_dark 04"),
    ],
]

# What the first victories bring besides money: a team of five, the first summons and the first gear.
FIRST_REWARDS = {
    1: [{"Category": "hero", "Type": "hero_fir_flamesphere", "Amount": 1, "Tier": "R"}],
    2: [{"Category": "hero", "Type": "hero_ele_bolt", "Amount": 1, "Tier": "R"}],
    3: [{"Category": "hero", "Type": "hero_ice_frostnova", "Amount": 1, "Tier": "R"}],
    4: [currency("currency_scroll_hero_common", 10)],
    5: [{"Category": "chest", "Type": "chest_randomgear_c", "Amount": 3}],
    7: [currency("currency_scroll_hero_common", 5)],
    8: [{"Category": "chest", "Type": "chest_gearset_r_chaos", "Amount": 2}],
    10: [currency("currency_scroll_hero_common", 10), currency("hard", 200)],
    13: [{"Category": "chest", "Type": "chest_randomgear_r", "Amount": 4}],
    15: [currency("currency_scroll_hero_faction", 10)],
    18: [{"Category": "chest", "Type": "chest_gearset_r_balance", "Amount": 2}],
    20: [currency("currency_scroll_stargazing", 5), currency("hard", 500)],
}

# Milliseconds between two enemies of a group.
SPAWN_DELAY = {"rat": 1100, "bat": 1100, "wolf": 1400, "zombie": 2600, "golem": 5000, "ogre": 4000, "slimeboss": 4000}


def spawn_delay(enemy):
    return SPAWN_DELAY.get(enemy.split("_")[0], 1800)


def waves(level, plan):
    rows = []
    for number, wave in enumerate(plan.split("|"), 1):
        for place, group in enumerate(wave.split(",")):
            quantity, enemy, portals = group.split()
            for portal in portals:
                rows.append({
                    "Slot": int(portal), "Wave": number, "InitialDelay": 1500 * place, "SpawnDelay": spawn_delay(enemy),
                    "HomeTier": 1, "HomeLevel": level, "Quantity": int(quantity), "EnemyId": enemy,
                })
    return rows


def brood(rows):
    """Slime bosses burst into slimes."""
    return [
        {
            "OriginEnemyId": row["EnemyId"], "OriginLevel": row["HomeLevel"], "OriginTier": 1, "DynamicEnemyId": row["EnemyId"].replace("boss", ""),
            "DynamicLevel": row["HomeLevel"], "DynamicTier": 1, "Quantity": 5, "Ability": "DeathSpawn",
        }
        for row in rows
        if row["EnemyId"].startswith("slimeboss")
    ]


def stage(number, chapter, place, level, strength, scene, plan, rewards, **more):
    rows = waves(level, plan)
    return {
        "Id": number, "Chapter": chapter, "Stage": place, "Boss": "boss" in plan or "ogre" in plan, "EnemiesMult": strength, "EnemiesAttemptMult": 97,
        "MatchDurationSeconds": 180, "InitialEnergy": 30, "SceneId": scene, "Rewards": rewards, **more, "Waves": rows, "DynamicEnemies": brood(rows),
    }


def campaign():
    stages = []
    for chapter, plans in enumerate(CAMPAIGN, 1):
        for place, (level, strength, plan) in enumerate(plans, 1):
            number = len(stages) + 1
            rewards = [currency("soft", 200 + 60 * number), currency("hero-exp", 120 + 35 * number), profile_exp(20 + 2 * number), currency("hard", 20)]
            idle = [
                currency("soft", 24 + 4 * number) | {"Cooldown": 60},
                currency("hero-exp", 14 + 2 * number) | {"Cooldown": 60},
                profile_exp(1 + number // 8) | {"Cooldown": 60},
                currency("currency_dust", 1 + number // 10) | {"Cooldown": 1200},
            ]
            if number >= 5:
                idle.append({"Category": "chest", "Type": "chest_randomgear_" + ("c" if number < 12 else "r"), "Amount": 1, "Cooldown": 14400})
            stages.append(stage(number, chapter, place, level, strength, "forest", plan, rewards + FIRST_REWARDS.get(number, []), TimerRewards=idle))
    return stages


# The towers draw their floors from these, again and again, with stronger enemies each time. "*" is the floor's faction.
# Columns: strength of the enemies in percent, waves.
FLOORS = [
    (400, "8 slime_* 13 | 10 rat_* 024"),
    (240, "10 rat_* 0134 | 6 mushroom_* 2, 8 slime_* 13"),
    (340, "8 snake_* 13 | 8 skeleton_* 024"),
    (320, "10 bat_* 024 | 8 imp_* 13, 10 slime_* 2"),
    (300, "8 wolf_* 13 | 1 ogre_* 2, 8 rat_* 04"),
    (270, "6 zombie_* 024 | 10 wolf_* 13"),
    (340, "10 skeleton_* 13 | 6 mushroom_* 04, 10 snake_* 2 | 10 bat_* 024"),
    (350, "3 golem_* 13 | 10 imp_* 024"),
    (280, "12 bat_* 01234 | 8 zombie_* 13 | 10 wolf_* 024"),
    (210, "10 imp_* 13 | 4 golem_* 2, 10 skeleton_* 04 | 1 slimeboss_* 2, 10 rat_* 04"),
]
WORLD_TOWER_FLOORS, FACTION_TOWER_FLOORS = 60, 40


def tower(floors, first_level, factions, prize):
    stages = []
    for floor in range(1, floors + 1):
        strength, plan = FLOORS[(floor - 1) % len(FLOORS)]
        strength = round(strength * min(1, 0.45 + 0.05 * floor))
        plan = plan.replace("*", factions[(floor - 1) % len(factions)])
        rewards = [currency("soft", 300 + 80 * floor), currency("hero-exp", 150 + 40 * floor), currency("hard", 20)]
        if floor % 5 == 0:
            rewards.append(prize)
        stages.append(stage(floor, 0, floor, round(first_level + 1.4 * floor), strength, "arena", plan, rewards))
    return stages


# Runs that the campaign could ask for, but doesn't. Players begin behind them.
CAMPAIGN_RUNS = 5
FOREST_RUNS = 21


def shooter():
    """Runs past targets: what stands along the road is part of the game itself, here are its length and its prizes."""

    def run(stage_id, chapter, number, rewards):
        return {
            "Id": stage_id, "Chapter": chapter, "Stage": number, "Boss": number % 5 == 0, "EnemiesMult": 100, "EnemiesAttemptMult": 100,
            "MatchDurationSeconds": 120, "InitialEnergy": 0, "SceneId": "forest_run", "Rewards": rewards,
            "HeroesCountToStar1": 1, "HeroesCountToStar2": 3 + number // 4, "HeroesCountToStar3": 6 + number // 2,
        }

    return [run(number, 1, number, []) for number in range(1, CAMPAIGN_RUNS + 1)] + [
        run(CAMPAIGN_RUNS + number, 1000, number, [currency("soft", 200 + 50 * number), currency("hard", 10)])
        for number in range(1, FOREST_RUNS + 1)
    ]


# The gauntlet puts its waves together from these: enemies by kind and number, and how far above the stage's level.
CLUSTERS = {
    "swarm": [("rat_neutral", 24, 1), ("bat_dark", 16, 1)],
    "slimes": [("slime_nature", 18, 1), ("slime_ice", 12, 2)],
    "pack": [("wolf_fire", 18, 3), ("snake_nature", 14, 3)],
    "throwers": [("imp_fire", 16, 3), ("mushroom_nature", 12, 3)],
    "wall": [("skeleton_dark", 18, 5), ("zombie_ice", 10, 5)],
    "brutes": [("golem_electro", 7, 5), ("wolf_dark", 18, 5)],
    "ogre": [("ogre_fire", 2, 6), ("rat_fire", 24, 4)],
    "slimeboss": [("slimeboss_ice", 2, 8), ("bat_ice", 24, 5)],
}


def clusters():
    return {
        name: [
            {"EnemyID": enemy, "InitialDelay": 1500 * place, "SpawnDelay": spawn_delay(enemy), "Quantity": quantity, "DeltaLevel": above, "DeltaTier": 0}
            for place, (enemy, quantity, above) in enumerate(groups)
        ]
        for name, groups in CLUSTERS.items()
    }


def stages():
    content.write("stages", {
        "CampaignStages": campaign(),
        "WorldTowerStages": tower(WORLD_TOWER_FLOORS, 4, ["nature", "fire", "ice", "electro"], currency("currency_scroll_hero_common", 2)),
        "FactionTowerStages": tower(FACTION_TOWER_FLOORS, 12, ["neutral", "light", "dark"], currency("currency_scroll_hero_faction", 2)),
        "ShooterStages": shooter(),
        "EnemyClusters": clusters(),
    })


if __name__ == "__main__":
    hero_levels()
    gear()
    stages()
