#!/usr/bin/env python3
"""Plays stages of content/ with the teams that players have by then, and prints how the battles end.

    cmake --build --preset dev --target battle && tools/content/balance.py [CampaignStages|WorldTowerStages|FactionTowerStages]

Ultimates are fired as soon as they are ready. The last column is the strength of the enemies (see tables.py) at which the
expected team would lose: a stage at a fair pace has some 60 to 85 percent of it.
"""
import json
import subprocess
import sys
import tempfile
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

import house_style as content

BATTLE = Path(__file__).resolve().parents[2] / "build/dev/bin/battle"
TIERS = ["X", "C", "R", "Rx", "E", "Ex", "L", "Lx", "M", "Mx", "A", "A1", "A2", "A3", "A4", "A5"]
MATCH_TYPE = {"CampaignStages": 0x400, "WorldTowerStages": 0x800, "FactionTowerStages": 0x80000}

hero, skill, chains, patterns, gear = (content.read(name) for name in ["hero", "skill", "attack_chain", "attack_pattern", "gear"])
buffs, gameplay = content.read("gameplay_buffs"), content.read("gameplay")
HEROES = {entry["Id"]: entry["Metadata"] for entry in hero["Heroes"]}
ENEMIES = {entry["Id"]: entry["Metadata"] for entry in hero["Enemies"]}
GEARS = {entry["Id"]: entry["Metadata"] for entry in gear["Gears"]}
FACTIONS = hero["Factions"]["Factions"]


def dice(tier, level, faction):
    ladder = hero["Tiers"]["lightDarkFactions" if faction in ("light", "dark") else "commonFactions"]
    return int(next(row for row in ladder if row["Id"] == tier)["AscMult"] * hero["LevelMult"][level])


def match_hero(key, level, tier, gear_tier):
    data = HEROES[key]
    flat = [0] * 9
    if gear_tier:
        for slot in gear["Slots"]:
            for index, value in enumerate(GEARS[f"gear_{data['Type']}_{slot}_{gear_tier}"]["Stats"]):
                flat[index] += value
    skills = []
    for slot, name in enumerate(data["Skills"]):
        reached = sum(1 for unlock in hero["SkillUnlockLevel"][data["Rarity"]][slot] if unlock <= level)
        skills += [entry for entry in skill["Skills"] if (entry["Metadata"]["Id"], entry["Metadata"]["Level"]) == (name, reached)]
    effects = {"Effects": [], "EffectsChance": [], "EffectsDuration": [], "EffectsValue": []}
    return {
        "Class": data["Class"], "HeroKey": key, "AssetKey": data["AssetKey"], "Level": level, "TierNum": TIERS.index(tier), "HeroType": data["Type"],
        "Role1": data["Role1"], "PowerATK": 0, "PowerDEF": 0, "Faction": data["Faction"], "FactionIndex": FACTIONS.index(data["Faction"]),
        "FactionAffinity": hero["Factions"]["FactionsAffinity"][FACTIONS.index(data["Faction"])], "AtkTeamBonus": 0, "DefTeamBonus": 0,
        "Stats": data["Stats"], "FlatStats": flat, "DiceRollFactor": dice(tier, level, data["Faction"]), "DiceRollAttemptFactor": 1.0, "Skills": skills,
        "AttackPattern": [{"Item1": tile["X"], "Item2": tile["Y"]} for tile in patterns[data["AttackPatternId"]]],
        "AttackChain": [effects | block for block in chains[data["AttackChainId"]]],
        "AutoAttackChain": data["AutoAttackChain"], "UltimateChain": data["UltimateChain"],
    }


def match(kind, stage, team):
    wanted = {(row["EnemyId"], row["HomeLevel"]) for row in stage["Waves"]} | {(row["DynamicEnemyId"], row["DynamicLevel"]) for row in stage["DynamicEnemies"]}
    enemies = []
    for key, level in sorted(wanted):
        data = ENEMIES[key]
        strength = int(dice("C", level, data["Faction"]) * stage["EnemiesMult"] / 100 + 0.5)
        enemies.append({"EnemyKey": key, "Level": level, "TierNum": 1, "FactionIndex": FACTIONS.index(data["Faction"]), "DiceRollFactor": strength} | data)
    return {
        "Seed": 0, "MatchId": "balance", "SceneId": stage["SceneId"], "MatchType": MATCH_TYPE[kind], "MatchTitle": "", "MatchIndex": 0,
        "MatchDurationSeconds": stage["MatchDurationSeconds"], "IsPlayerInputEnabled": True, "IsBuffsInputEnabled": False, "IsVisitorsEnabled": False,
        "IsContinuousWavesEnabled": True, "HomeClub": {"Name": "Home", "BadgeId": 1}, "HomeHeroes": team, "HomePower": 0, "VisitorPower": 0,
        "InitialEnergy": stage["InitialEnergy"], "HomePlayerId": "", "Configs": gameplay, "BuffsConfig": buffs, "HeroFactions": FACTIONS[1:5],
        "HeroClasses": [], "HeroTypes": [], "HomeUnionBarrierHP": 0, "VisitorUnionBarrierHP": 0, "Waves": stage["Waves"], "Enemies": enemies,
        "DynamicEnemies": stage["DynamicEnemies"], "Props": [], "HeroTargetSpawns": [], "BuffInputsData": [],
    }


def play(kind, stage, team):
    with tempfile.NamedTemporaryFile("w", suffix=".json") as file:
        json.dump(match(kind, stage, team), file)
        file.flush()
        ultimates = [part for tick in range(20, 1800, 10) for index in range(len(team)) for part in ("--input", f"{tick}:{index}")]
        result = subprocess.run([BATTLE, file.name, *ultimates], capture_output=True, text=True, check=True)
    return json.loads(result.stdout.splitlines()[-1])["OnMatchEndEvent"]


STARTERS = ["hero_nat_missile", "hero_nat_archer", "hero_fir_flamesphere", "hero_ele_bolt", "hero_ice_frostnova"]


def expected_team(kind, stage):
    """The heroes of a player who comes to this stage: starters first, then two elite ones; gear from the fifth stage on."""
    step = stage["Id"] if kind == "CampaignStages" else stage["Id"] + 4
    keys = STARTERS[: min(5, step + 1)]
    if step > 10:
        keys = keys[2:] + ["hero_fir_draco", "hero_nat_fairy"]
    elif step > 6:
        keys = keys[:1] + keys[2:] + ["hero_nat_fairy"]
    enemy_level = stage["Waves"][0]["HomeLevel"]
    return keys, max(1, enemy_level), (2 if step > 5 else 0) + (1 if step > 13 else 0)


def strength_limit(kind, stage, team):
    low, high = 10, 4000
    while high - low > max(5, low * 0.04):
        middle = round((low * high) ** 0.5)
        if play(kind, stage | {"EnemiesMult": middle}, team)["HomeVictory"]:
            low = middle
        else:
            high = middle
    return low


def row(kind, stage):
    keys, level, gear_tier = expected_team(kind, stage)

    def team(own):
        return [match_hero(key, own, {1: "C", 2: "R", 3: "E"}[HEROES[key]["Rarity"]], gear_tier) for key in keys]

    cells = [f"{stage['Chapter']}-{stage['Stage']:<3} enemies {stage['Waves'][0]['HomeLevel']:3}"]
    for own in (max(1, level - 3), level, level + 3):
        end = play(kind, stage, team(own))
        cells.append(f"{own:3} {'won ' if end['HomeVictory'] else 'lost'} {end['BaseHPHome']:6} {end['FinalTick'] / 10:3.0f}s")
    cells.append(f"{stage['EnemiesMult']:4}% of {strength_limit(kind, stage, team(level)):4}%")
    return " | ".join(cells)


def main():
    for kind in sys.argv[1:] or ["CampaignStages"]:
        print(f"{kind}: level of the heroes, result, barrier left, seconds")
        with ThreadPoolExecutor(4) as pool:
            for line in pool.map(lambda stage: row(kind, stage), content.read("stages")[kind]):
                print(line, flush=True)


if __name__ == "__main__":
    main()
