#!/usr/bin/env python3
"""Draws assets/sprites/campaign: the marks of the stages, the reward pile in its five heights, and the tab's icons.

Run it from the top of the tree and commit what it wrote.
"""
from pathlib import Path
from random import Random

from scenery import *

GREEN, GREY, PLUM = "#4FC24E", "#8F94C0", "#C8305A"


def gleam(d):
    return line(d, WHITE, 5, .7)


def disc(color, r):
    return solid(oval(0, 4, r), dim(color, .35)) + solid(oval(0, -2, r), color)


def check(size):
    return at(0, -2, rod("M-12 0-3 10 13-10", WHITE, 7), size=size)


def boss(color):
    horns = both(solid("M14-26Q40-28 40-50 54-18 30-8Z", BONE, 5))
    return horns + disc(color, 38) + at(0, 24, skull(), size=.46)


def swords():
    return both(at(0, 0, solid("M-7 18V-34L0-46 7-34V18Z", "#EEF2FF", 5), rod("M-15 18H15M0 20V36", GOLD, 5), turn=42))


def plate(color, emblem):
    body = "M-112-52H112L152 0 112 52H-112L-152 0Z"
    return (glow(0, 0, 190, LAMP, .75, 100) + at(0, 9, solid(body, dim(GOLD, .4))) + solid(body, GOLD)
            + solid("M-104-39H104L134 0 104 39H-104L-134 0Z", color, 4) + flat("M-102-35H102L120-10H-120Z", WHITE, .18) + at(-76, 0, emblem))


def cup():
    return (both(rod("M28-30Q58-34 50-8 44 8 22 10", GOLD, 6)) + solid(box(-8, 14, 16, 24), GOLD, 5) + solid(box(-26, 34, 52, 16), WOOD, 5)
            + solid("M-34-42H34Q36 22 0 22T-34-42Z", GOLD, 5) + flat(oval(0, -10, 22), PLUM) + gleam("M-26-34Q-27-18-23-8"))


def coin(x, y, turn):
    return at(x, y, solid(oval(0, 4, 19, 12), "#D8922A", 4), solid(oval(0, 0, 19, 12), GOLD, 4), line(oval(0, 0, 9, 5), "#D8922A", 3), turn=turn)


def heap(x, y, width, height, chance):
    parts = solid(f"M{x - width} {y}Q{x - width * .4} {y - height} {x} {y - height}T{x + width} {y}Q{x} {y + 20} {x - width} {y}Z", GOLD, 5)
    spots = [(chance.uniform(-.8, .8), chance.uniform(0, .85)) for _ in range(width * height // 520)]
    return parts + "".join(coin(x + u * width, y - v * height * (1 - u * u), chance.uniform(-30, 30))
                           for u, v in sorted(spots, key=lambda spot: -spot[1]))


def gem(color):
    return solid("M-16-30H16L28-14 0 16-28-14Z", color, 5) + flat("M-14-27H14L9-14H-9Z", WHITE, .55)


def potion():
    return (solid("M-9-62H9V-42L26-12Q30 2 16 2H-16Q-30 2-26-12L-9-42Z", "#E9F4FF", 5) + flat("M-16-24H16L23-10Q25-2 15-2H-15Q-25-2-23-10Z", BLUE)
            + solid(box(-12, -70, 24, 11), WOOD, 4))


def pile(level):
    chance = Random(level)
    parts = [shadow(oval(0, -6, 130 + level * 20, 24)), solid("M-104-108-116-186Q0-232 116-186L104-108Z", GOLD),
             flat("M-90-110-99-177Q0-214 99-177L90-110Z", "#6A2F48"), flat(box(-94, -126, 188, 20), INK)]
    if level >= 4:
        parts += [both(heap(128, -16, 40 + level * 14, level * 22 - 26, chance))]
    if level >= 2:
        parts += [heap(0, -104, 98, 8 + level * 18, chance)]
    if level >= 3:
        parts += [at(58, -124, potion(), turn=18), at(-52, -130, gem("#E84FD0"), turn=-16)]
    parts += [solid("M-112-106H112L102-10H-102Z", "#B8683A"), line("M-106-72H106M-104-42H104", dim(WOOD, .4), 4),
              both(solid("M70-106H96L90-10H66Z", GOLD, 5)), solid(box(-118, -114, 236, 22), GOLD), gleam("M-106-105H-50"),
              solid("M-26-104H26V-70Q26-50 0-42-26-50-26-70Z", GOLD, 5), flat(oval(0, -80, 8) + box(-3, -78, 7, 20), INK)]
    if level >= 3:
        parts += [heap(-112, -4, 24 + level * 9, level * 9, chance), heap(118, -2, 18 + level * 9, level * 8, chance)]
    parts += [coin(x, y, x // 9) for x, y in ((-56, 0), (150, 4), (40, 4), (-176, 2), (206, -2))[:level]]
    if level == 5:
        parts += [at(-170, -60, potion(), turn=-20), at(170, -66, gem("#4CC4F5"), turn=14), at(0, -190, gem(RED))]
    return parts + [flat(spokes(x, y, (20, 5), 4), WHITE) for x, y in ((-70, -164), (84, -196), (-140, -90), (150, -116))[:level - 1]]


def stripe(y, height, color, opacity=1):
    return flat(box(-40, y - height / 2, 80, height), color, opacity)


def bar(width, color):
    return line(f"M{24 - width // 2} 0H{width // 2 - 24}", color, 48) + line(f"M{26 - width // 2}-13H{width // 2 - 26}", WHITE, 9, .3)


def world_map():
    return (solid("M-52-34-18-44 18-34 52-44V36L18 46-18 36-52 46Z", "#FFE9B8") + shadow("M-18-44 18-34V46L-18 36Z")
            + flat("M-44-10Q-30-34-8-18T-14 14-44-10ZM8 14Q30 0 42 16T8 14Z", GREEN)
            + '<path d="M-34 26Q0 30 20-2" fill="none" stroke="#E8473F" stroke-width="5" stroke-dasharray="2 10"/>'
            + solid("M22-6C-8-36 8-56 22-56S52-36 22-6Z", RED, 5) + flat(oval(22, -38, 6), WHITE))


def hourglass():
    return (solid("M-30-44H30Q30-12 8 0 30 12 30 44H-30Q-30 12-8 0-30-12-30-44Z", "#CFF0FF", 5) + flat("M-21-24H21L0-2ZM-26 42Q0 8 26 42Z", GOLD)
            + rod("M-36-48H36M-36 48H36", GOLD, 7) + gleam("M-21-34Q-20-26-17-21"))


SPRITES = {  # width, height, what is drawn around the middle
    "stageAhead": (56, 60, disc(GREY, 21)),
    "stagePassed": (64, 68, disc(GREEN, 26) + check(.85)),
    "stageBossAhead": (108, 108, boss(PLUM)),
    "stageBossPassed": (108, 108, boss(GOLD)),
    "stageCurrent": (380, 200, plate("#2F7FF0", at(0, 2, swords(), size=.8))),
    "stageBossCurrent": (380, 200, plate(PLUM, at(0, 30, skull(), size=.54))),
    "stageLast": (132, 132, at(0, 12, cup(), size=1.05)),
    "stageLastCurrent": (260, 260, glow(0, 0, 130, LAMP) + flat(spokes(0, 0, (124, 70), 12), LAMP, .8) + at(0, 18, cup(), size=1.75)),
    "stageWon": (140, 140, solid(spokes(0, 0, (66, 54), 12), GOLD) + disc(GREEN, 42) + check(1.7)),
    "stageBossWon": (140, 140, solid(spokes(0, 0, (66, 54), 12), GOLD) + at(0, 0, boss(GOLD))),
    "stageFriend": (64, 80, solid("M0 36C-50-10-24-36 0-36S50-10 0 36Z", "#2FB5C8", 5)),
    "stageRoad": (64, 96, stripe(6, 76, INK, .3) + stripe(0, 64, INK) + stripe(0, 52, "#3A4690") + stripe(-21, 8, WHITE, .16) + stripe(0, 16, "#17204A")),
    "stageRoadBehind": (64, 24, stripe(0, 16, GOLD) + stripe(-4, 5, WHITE, .45)),
    "chapterMedal": (220, 220, solid(spokes(0, 0, (106, 92), 16), GOLD) + solid(oval(0, 0, 76), PLUM)),
    "timerRewardFill": (204, 48, bar(204, "#3F8CF0")),
    "idleTimeFill": (786, 48, bar(786, "#FFA81E")),
    "iconWorldMap": (120, 120, world_map()),
    "iconHourglass": (120, 120, hourglass()),
    "iconFastRewards": (120, 120, at(-12, 0, hourglass(), turn=-12, size=.92) + at(32, 52, solid("M14-210-46-92H-6L-24 0 50-124H8L44-210Z", LAMP, 12), size=.42)),
}

if __name__ == "__main__":
    folder = Path("assets/sprites/campaign")
    for name, (width, height, drawing) in SPRITES.items():
        sharp = ' data-scale="2"' if name in ("iconHourglass", "stageLast") else ""
        save(folder / f"{name}.svg", width, height, [at(width / 2, height / 2, drawing)], sharp)
    for level in range(1, 6):
        save(folder / f"rewardPile{level}.svg", 520, 260, [at(260, 236, *pile(level))], ' data-scale="1.3"')
