"""The team that a player has at each stage of the campaign, and how hard the stages press it. `bot --days` tells whether it is so."""
import json
from pathlib import Path

from growth import TIERS

# Stage and level of the heroes, which is that of the enemies. Beyond the campaign's end it goes on for the towers.
LEVELS = [(1, 1), (3, 1), (10, 7), (20, 17), (26, 30), (40, 48), (65, 70), (110, 100), (175, 132), (245, 163), (300, 185), (480, 240)]
# The stages from which heroes have a tier, and from which gear of a tier is found.
HERO_TIERS = {"C": 1, "R": 11, "Rx": 16, "E": 21, "Ex": 33, "L": 60, "Lx": 100, "M": 150, "Mx": 210, "A": 280, "A2": 380}
GEAR_TIERS = {"C": 5, "R": 16, "Rx": 45, "E": 80, "Ex": 120, "L": 165, "Lx": 210, "M": 260}
# Stage and the enemies' share of the strength at which that team would lose. Above 1 it takes more than
# that team has: a better order, heroes who suit the stage, enhanced gear. Who has trained their
# heroes once, and not again, loses the first chapter's last stage.
PRESSURE = [(1, 0.5), (2, 0.35), (5, 0.6), (8, 0.95), (10, 1.03), (11, 1), (14, 1.1), (20, 1.3), (32, 1.2), (135, 1.2), (200, 1.38), (300, 1.64), (480, 1.2)]

# Written by balance.py: for each stage the strength of its enemies, in percent, at which that team loses.
LIMITS_FILE = Path(__file__).with_name("limits.json")
LIMITS = json.loads(LIMITS_FILE.read_text())


def between(points, x):
    for (x0, y0), (x1, y1) in zip(points, points[1:]):
        if x <= x1:
            return y0 + (y1 - y0) * (x - x0) / (x1 - x0)
    return points[-1][1]


def level(step):
    return round(between(LEVELS, step))


def reached(tiers, step):
    return max((TIERS.index(name) for name, first in tiers.items() if first <= step), default=0)


def hero_tier(step):
    return reached(HERO_TIERS, step)


def gear_tier(step):
    return reached(GEAR_TIERS, step)


def enemies_mult(mode, stage_id, step):
    limits = LIMITS.get(mode, [])
    return round((limits[stage_id - 1] if stage_id <= len(limits) else 200) * between(PRESSURE, step))
