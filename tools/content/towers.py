"""The world tower, and the floors that the towers of the factions share. Both reach higher than the campaign."""
import random

import campaign
import waves
from enemies import KINDS
from rewards import currency, hours, item

WORLD_FLOORS, FACTION_FLOORS = 200, 160
# A new one with every few floors, in this order.
ENEMIES = [name for name, kind in KINDS.items() if not kind.is_boss]
BOSSES = [name for name, kind in KINDS.items() if kind.is_boss]


def world_step(floor):
    """The stage of the campaign whose team a floor is made for."""
    return round(8 + 1.5 * floor + 0.0043 * floor**2)


def faction_step(floor):
    """Teams of one faction are the second choice, and short of heroes. In the first month the day's tries end a climb, not the enemies."""
    return round(8 + floor + 0.007 * floor**2)


def floors(mode, count, step_of, factions, prizes):
    result = []
    for floor in range(1, count + 1):
        chance = random.Random(f"{mode} {floor}")
        step = step_of(floor)
        faction = factions[(floor - 1) % len(factions)]
        enemies = [f"{name}_{faction}" for name in ENEMIES[: 4 + step // 12]]
        plan = waves.drawn(chance, 2, list(waves.FORMATIONS)[: 3 + step // 20], enemies)
        if floor % 5 == 0:
            plan[1] = waves.with_boss(f"{chance.choice(BOSSES[: 2 + step // 25])}_{faction}", chance.choice(enemies))
        rewards = [currency("soft", 300 + 80 * floor), currency("hero-exp", 150 + 40 * floor), currency("hard", 10)]
        if floor % 5 == 0:
            rewards += prizes[(floor // 5 - 1) % len(prizes)]
        result.append({"Id": floor, "Chapter": 0, "Stage": floor} | campaign.battle(mode, floor, step, "tower", plan) | {"Rewards": rewards})
    return result


def world():
    scrolls = item("scroll_hero_common", 1)
    prizes = [[scrolls], [scrolls, item("shard_elite", 20)], [scrolls, hours("oxireward", 2)], [scrolls, item("rare_enhancement_token", 5)]]
    return floors("WorldTowerStages", WORLD_FLOORS, world_step, ["nature", "fire", "ice", "electro"], prizes)


def factions():
    prizes = [[item("scroll_hero_faction", 1)], [item("summon_card_rare_%s", 1)]]  # of the tower's own faction
    return floors("FactionTowerStages", FACTION_FLOORS, faction_step, ["neutral", "light", "dark"], prizes)
