#!/usr/bin/env python3
"""Draws the forest run into assets/sprites/battle: a stretch of its road, the woods beside it, and the glade at its end.

Run it from the top of the tree and commit what it wrote.
"""
from math import sin, tau
from pathlib import Path
from random import Random

from scenery import *

# 9 by 5 units of ground. The camera sees it at a slant, so what is to look round is drawn that much longer.
WIDTH, HEIGHT, MIDDLE, STRETCH = 864, 480, 432, 2.37
GRASS, EARTH = "#58A84E", "#E3B87C"
GREENS = ("#2F8A4E", "#3F9E52", "#277A52", "#5DB04A")


def ribbon(half, sway, phase):
    """Along the road. Its edges wind, and meet those of the next stretch."""
    def edge(side):
        return [(MIDDLE + side * half + sway * (sin(tau * y / HEIGHT + phase + side) + .5 * sin(2 * tau * y / HEIGHT + phase * side)), y)
                for y in range(-16, HEIGHT + 17, 8)]
    return polygon(edge(-1) + edge(1)[::-1])


def lying(x, y, *parts):
    return f'<g transform="translate({x:.0f} {y:.0f}) scale(1 {STRETCH})">{"".join(parts)}</g>'


def road():
    chance = Random(4)

    def places(count, near, far):
        return [(MIDDLE + (-1) ** i * chance.uniform(near, far), 44 + (i + chance.random()) * (HEIGHT - 70) / count) for i in range(count)]

    yield flat(box(0, 0, WIDTH, HEIGHT), dim(GRASS, .22))
    for half, sway, phase, color in ((250, 8, 1, GRASS), (182, 6, 0, dim(GRASS, .18)), (176, 6, 0, dim(EARTH, .14)),
                                     (164, 6, .3, EARTH), (92, 12, 2, lit(EARTH, .14))):
        yield flat(ribbon(half, sway, phase), color)
    for x, y in places(7, 0, 140):
        yield lying(x, y, flat(oval(0, 0, 16, 3), dim(EARTH, .2), .35))
    for x, y in places(8, 20, 150):
        yield lying(x, y, flat(oval(0, 1, 5, 2.5), dim(EARTH, .25), .6), flat(oval(0, 0, 4, 2), lit(EARTH, .5)))
    for x, y in places(22, 172, 235):
        yield lying(x, y, line("M-4 0l-3-6M0 0v-9M4 0l3-6", dim(GRASS, .3), 2.5))
    for x, y in places(10, 188, 230):
        yield lying(x, y, flat(spokes(0, 0, (5.5, 3), 5), chance.choice((WHITE, "#FFB0D0"))), flat(oval(0, 0, 1.8), GOLD))


def woods(seed):
    """What stands to the right of one stretch, from the farthest to the nearest."""
    chance = Random(seed)

    def any_tree():
        return chance.choice((pine, pine, tree))(chance.choice(GREENS))

    things = [(chance.uniform(x, x + 30), y + chance.uniform(-14, 14), any_tree(), chance.uniform(.68, .8))
              for x, y in ((250, 270), (390, 300), (130, 320), (260, 420), (385, 470), (120, 490))]
    things += [(chance.uniform(48, 58), 400, bush(lit(GREENS[seed], .15)), .44),
               (50, 545, *((mushroom("#E0484C"), .22), (rock("#A8A4B8"), .36), (tree("#F2A53C"), .36))[seed])]
    for x, y, thing, size in sorted(things, key=lambda one: one[1]):
        yield at(x, y, shadow(oval(0, 0, 90, 24)), thing, size=size)


def glade(has_won):
    """Behind the results. The team stands at y 1080; a phone of 9:16 shows 360 to 2280."""
    chance = Random(9)
    yield fading(box(0, 0, 1080, 920), "#2F8CF5", "#F4FFD0") + glow(540, 760, 460, "#FFF6C8")
    yield from (at(x, chance.uniform(880, 910), pine("#6FB89A"), size=chance.uniform(.5, .75)) for x in range(20, 1100, 80))
    yield fading(box(0, 880, 1080, 1760), lit(GRASS, .2), dim(GRASS, .3)) + line("M0 880H1080", dim(GRASS), 6)
    way = "M470 880H610Q640 960 900 1020 1120 1100 940 1260 760 1420 900 2640H180Q320 1420 140 1260-40 1100 180 1020 440 960 470 880Z"
    yield line(way, dim(GRASS, .2), 22) + flat(way, EARTH) + glow(540, 1100, 520, "#FFF6C8", .7, 130)
    yield "".join(flat(f"M{x} {y}h40v18h-40Z", INK if (x // 40 + y // 18) % 2 else WHITE, .8) for x in range(260, 820, 40) for y in (1908, 1926, 1944))
    yield at(540, 1962, both(at(286, 0, flag(RED, 170))))
    for _ in range(34):
        yield at(chance.uniform(290, 790), chance.uniform(1250, 2600), flat(oval(0, 3, 15, 7), dim(EARTH), .6), flat(oval(0, 0, 12, 7), lit(EARTH, .5)))
    trees = [(250, 930, pine, 1), (830, 930, pine, 1), (130, 960, tree, 1.25), (950, 960, tree, 1.25), (-10, 1040, pine, 1.9), (1090, 1040, pine, 1.9)]
    yield from (at(x, y, shadow(oval(0, 0, 80, 18)), kind(GREENS[i % 4]), size=size) for i, (x, y, kind, size) in enumerate(trees))
    for y in range(1290, 2700, 190):
        for x in (chance.uniform(0, 50), chance.uniform(1030, 1080)):
            yield at(x, y, bush(chance.choice(GREENS)), size=1.5) + at(x + (90 if x < 540 else -90), y + 60, mushroom("#E0484C"), size=chance.uniform(.2, .32))
    yield crown(GREENS[0], [(x, 60 + (x - 540) ** 2 / 1100, chance.uniform(110, 140)) for x in range(-20, 1150, 140)] + [(x, 40, 200) for x in (0, 260, 820, 1080)])
    yield mist(box(0, 1300, 1080, 1340), "#17204A", .95)
    if not has_won:
        yield flat(box(0, 0, 1080, 2640), "#1B1F55", .62)
        yield line("".join(f"M{chance.uniform(0, 1090):.0f} {chance.uniform(0, 2640):.0f}l-12 54" for _ in range(170)), "#A8C1FF", 4, .35)


if __name__ == "__main__":
    folder = Path("assets/sprites/battle")
    save(folder / "road_forest.svg", WIDTH, HEIGHT, road())
    for name, has_won in (("Victory", True), ("Defeat", False)):
        save(folder / f"resultsForest{name}.svg", 1080, 2640, glade(has_won), ' data-scale="0.6"')
    for number in range(3):
        save(folder / f"road_woods_{number}.svg", 500, 570, woods(number))
