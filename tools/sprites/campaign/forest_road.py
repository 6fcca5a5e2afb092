#!/usr/bin/env python3
"""Draws the forest run into assets/sprites/battle: a stretch of its road, and the woods that stand beside it.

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


if __name__ == "__main__":
    folder = Path("assets/sprites/battle")
    save(folder / "road_forest.svg", WIDTH, HEIGHT, road())
    for number in range(3):
        save(folder / f"road_woods_{number}.svg", 500, 570, woods(number))
