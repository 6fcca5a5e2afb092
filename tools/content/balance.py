#!/usr/bin/env python3
"""Plays stages with the teams that players have by then (pace.py), and notes in limits.json how strong their enemies could be.

    cmake --build --preset dev --target battle
    tools/content/balance.py [CampaignStages|WorldTowerStages|FactionTowerStages [FIRST LAST]] && tools/content/tables.py

Ultimates are fired every five seconds. All stages take a few minutes.
"""
import json
import subprocess
import sys
import tempfile
from concurrent.futures import ProcessPoolExecutor
from functools import partial
from pathlib import Path
from statistics import geometric_mean

import house_style as content
import pace
import towers
from growth import GEAR_TIERS, TIERS

BATTLE = Path(__file__).resolve().parents[2] / "build/dev/bin/battle"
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


def match_hero(key, level, tier, gear_tier, enhanced=0, team_bonus=0):
    data = HEROES[key]
    flat = [0] * 9
    if gear_tier:
        for slot in gear["Slots"]:
            for index, value in enumerate(GEARS[f"gear_{data['Type']}_{slot}_{gear_tier}"]["Stats"]):
                flat[index] += value * (100 + enhanced) // 100
    skills = []
    for slot, name in enumerate(data["Skills"]):
        reached = sum(1 for unlock in hero["SkillUnlockLevel"][data["Rarity"]][slot] if unlock <= level)
        skills += [entry for entry in skill["Skills"] if (entry["Metadata"]["Id"], entry["Metadata"]["Level"]) == (name, reached)]
    effects = {"Effects": [], "EffectsChance": [], "EffectsDuration": [], "EffectsValue": []}
    return {
        "Class": data["Class"], "HeroKey": key, "AssetKey": data["AssetKey"], "Level": level, "TierNum": TIERS.index(tier), "HeroType": data["Type"],
        "Role1": data["Role1"], "PowerATK": 0, "PowerDEF": 0, "Faction": data["Faction"], "FactionIndex": FACTIONS.index(data["Faction"]),
        "FactionAffinity": hero["Factions"]["FactionsAffinity"][FACTIONS.index(data["Faction"])], "AtkTeamBonus": team_bonus, "DefTeamBonus": team_bonus,
        "Stats": data["Stats"], "FlatStats": flat, "DiceRollFactor": dice(tier, level, data["Faction"]), "DiceRollAttemptFactor": 1.0, "Skills": skills,
        "AttackPattern": [{"Item1": tile["X"], "Item2": tile["Y"]} for tile in patterns[data["AttackPatternId"]]],
        "AttackChain": [effects | block for block in chains[data["AttackChainId"]]],
        "AutoAttackChain": data["AutoAttackChain"], "UltimateChain": data["UltimateChain"],
    }


def match(kind, stage, team):
    broods = stage.get("DynamicEnemies", [])
    level, tier = stage["Waves"][0]["HomeLevel"], stage["Waves"][0]["HomeTier"]
    enemies = []
    for key in sorted({row["EnemyId"] for row in stage["Waves"]} | {row["DynamicEnemyId"] for row in broods}):
        data = ENEMIES[key]
        strength = int(dice(TIERS[tier], level, data["Faction"]) * stage["EnemiesMult"] / 100 + 0.5)
        enemies.append({"EnemyKey": key, "Level": level, "TierNum": tier, "FactionIndex": FACTIONS.index(data["Faction"]), "DiceRollFactor": strength} | data)
    return {
        "Seed": 0, "MatchId": "balance", "SceneId": stage["SceneId"], "MatchType": MATCH_TYPE[kind], "MatchTitle": "", "MatchIndex": 0,
        "MatchDurationSeconds": stage["MatchDurationSeconds"], "IsPlayerInputEnabled": True, "IsBuffsInputEnabled": False, "IsVisitorsEnabled": False,
        "IsContinuousWavesEnabled": True, "HomeClub": {"Name": "Home", "BadgeId": 1}, "HomeHeroes": team, "HomePower": 0, "VisitorPower": 0,
        "InitialEnergy": stage["InitialEnergy"], "HomePlayerId": "", "Configs": gameplay, "BuffsConfig": buffs, "HeroFactions": FACTIONS[1:5],
        "HeroClasses": [], "HeroTypes": [], "HomeUnionBarrierHP": 0, "VisitorUnionBarrierHP": 0, "Enemies": enemies,
        "Waves": [{"InitialDelay": 0} | row for row in stage["Waves"]],
        "DynamicEnemies": broods, "Props": [], "HeroTargetSpawns": [], "BuffInputsData": [],
    }


def play(kind, stage, team):
    with tempfile.NamedTemporaryFile("w", suffix=".json") as file:
        json.dump(match(kind, stage, team), file)
        file.flush()
        ultimates = [part for tick in range(49, 1200, 50) for index in range(len(team)) for part in ("--input", f"{tick}:{index}")]
        result = subprocess.run([BATTLE, file.name, *ultimates], capture_output=True, text=True)
    if result.returncode:
        raise RuntimeError(f"{kind} {stage['Id']}: {result.stderr}")
    return json.loads(result.stdout.splitlines()[-1])["OnMatchEndEvent"]


# The first two chapters are played with the heroes that they give. Later players have all sorts, so in the campaign two teams share the verdict.
STARTERS = {
    1: "nat_missile nat_archer",
    2: "fir_meteorite nat_archer nat_missile",
    4: "fir_meteorite nat_archer nat_missile ice_frostnova",
    5: "fir_meteorite nat_archer nat_missile ice_frostnova fir_flamesphere",
    7: "fir_meteorite ele_bolt nat_missile ice_frostnova fir_flamesphere",
}
TEAMS = ["nat_missile fir_draco ele_strike ice_frostbrow fir_meteorite", "nat_fairy fir_draco ice_icicle ice_frostbrow ele_bard"]
# Then a summon has brought the first elite hero, one of these or another: no team is the usual one yet, so their mean counts.
NEWCOMERS = [f"fir_meteorite ele_bolt ice_frostnova fir_flamesphere {elite}" for elite in ["nat_fairy", "fir_draco", "ele_bard"]]
# The heroes that the game hands out make these the teams that most players have from a stage on. A stage whose enemies are just wrong for
# them would hold everybody up for days, so it counts as at most this much harder than they can bear.
USUAL_TEAMS = {
    31: ["ele_strike fir_meteorite nat_fairy fir_draco ice_frostbrow"],
    135: ["ele_strike ele_bard nat_fairy fir_draco ice_frostbrow", "nat_fairy fir_meteorite ice_frostbrow ele_bard fir_draco"],
}
MOST_ABOVE_USUAL = 1.08
# PRESSURE asks for more than a limit, so a floor counts as at most this share of what the weakest faction can ever bear.
MOST_OF_FACTION = 0.55
STEPS = {"CampaignStages": lambda stage_id: stage_id, "WorldTowerStages": towers.world_step, "FactionTowerStages": towers.faction_step}


def latest(teams, step):
    return teams[max(first for first in teams if first <= step)]


def team_at(step, names):
    # Gear of a tier takes a while to gather.
    gear_tier = pace.gear_tier(step - 10)
    return [match_hero(f"hero_{name}", pace.level(step), TIERS[pace.hero_tier(step)], gear_tier and gear_tier + 1) for name in names.split()]


def faction_team(faction):
    """All that a faction has: an elite hero, two rare ones, a common one, and an empty place. Most of them can't grow for ever.

    This is how far they are after some three months, when a club comes to the upper floors, in the best gear.
    """
    team = []
    for key in sorted((key for key, data in HEROES.items() if data["Faction"] == faction), key=lambda key: -HEROES[key]["Rarity"]):
        if HEROES[key]["Collectable"] != "true":
            continue
        last_tier = next(rarity["LastTier"] for rarity in hero["Rarities"] if rarity["Id"] == HEROES[key]["Rarity"])
        last_level = next(tier["MaxLevel"] for tier in hero["Tiers"]["commonFactions"] if tier["Id"] == last_tier)
        tier = min("Mx", last_tier, key=TIERS.index)
        team.append(match_hero(key, min(220, last_level), tier, len(GEAR_TIERS), enhanced=50, team_bonus=hero["Factions"]["TeamBonusAtk"][2]))
    elite, rare, *others = team
    return ([rare, elite, *others] + [None])[:5]


def strength_limit(kind, stage, team):
    low, high = 40, 800
    while high > low * 1.05:
        middle = (low * high) ** 0.5
        if play(kind, stage | {"EnemiesMult": middle}, team)["HomeVictory"]:
            low = middle
        else:
            high = middle
    return low


def measure(kind, stage):
    step = STEPS[kind](stage["Id"])

    def limit(names):
        return strength_limit(kind, stage, team_at(step, names))

    if kind == "WorldTowerStages":
        return round(limit(TEAMS[0]))
    if kind == "FactionTowerStages":
        bearable = min(strength_limit(kind, stage, faction_team(faction)) for faction in ["nature", "fire", "ice", "electro"])
        return round(min(limit(TEAMS[0]), MOST_OF_FACTION * bearable))
    if step <= 20:
        return round(limit(latest(STARTERS, step)))
    if step < min(USUAL_TEAMS):
        usual = geometric_mean(map(limit, NEWCOMERS))
    else:
        usual = min(map(limit, latest(USUAL_TEAMS, step)))
    return round(min(geometric_mean(map(limit, TEAMS)), MOST_ABOVE_USUAL * usual))


def main():
    all_stages = content.read("stages")
    for kind in sys.argv[1:2] or STEPS:
        stages = all_stages[kind]
        first, last = map(int, sys.argv[2:4] or (1, len(stages)))
        with ProcessPoolExecutor(4) as pool:
            pace.LIMITS.setdefault(kind, [])[first - 1 : last] = pool.map(partial(measure, kind), stages[first - 1 : last])
        pace.LIMITS_FILE.write_text(content.text(pace.LIMITS) + "\n")


if __name__ == "__main__":
    main()
