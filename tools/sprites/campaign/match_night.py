#!/usr/bin/env python3
"""Draws the full stadium of the intro and of the pause between two battles, and its scoreboard.

Run it from the top of the tree and commit what it wrote.
"""
from pathlib import Path
from random import Random

from crowds import crowd
from scenery import *


def firework(x, y, radius, color):
    sparks = "".join(at(0, 0, line(f"M0 {radius * .45:.0f}V{radius * .8:.0f}", color, 6), flat(oval(0, radius, 5), lit(color, .6)), turn=turn)
                     for turn in range(0, 360, 24))
    return at(x, y, glow(0, 0, radius * 1.6, color, .35), sparks)


def floodlight():
    lamps = "".join(flat(oval(x, y, 16), "#FFFBE8") for x in (-57, -19, 19, 57) for y in (-36, 0, 36))
    return (mist("M330 450 470 430 240 1500H-420Z", "#FFF6C8", .2, rising=False)
            + glow(400, 430, 300, "#FFF6C8", .6) + at(400, 430, solid(box(-88, -66, 176, 132), "#5A67A8"), lamps, glow(0, 0, 130, WHITE, .6), turn=-8))


def stadium_at_night():
    chance = Random(11)
    yield fading(box(0, 0, 1080, 800), "#131B45", "#4B5FC9")
    yield "".join(flat(spokes(chance.uniform(0, 1080), chance.uniform(0, 600), (chance.uniform(4, 10), 2), 4), WHITE, .7) for _ in range(60))
    yield firework(400, 300, 110, "#FFC233") + firework(690, 210, 80, "#FF7AB8") + firework(620, 470, 62, "#6FE0FF")
    for x in range(-10, 1080, 100):
        top, gable = chance.randrange(610, 670), chance.choice((0, 40))
        yield flat(f"M{x} 800V{top}l46 {-gable} 46 {gable}V800Z", "#2B3680") + at(x + 18, top + 14, windows(x % 7, 0, 3, 3, 22))
    yield at(540, 0, both(rod("M400 480V760", "#6A76B8", 16)))
    stand = "M-20 690Q540 790 1100 690V1160H-20Z"
    yield flat(stand, "#33418F") + crowd(810, 856, 1096, 5, .86) + mist(stand, "#17204A", .55, rising=False)
    yield from (at(x, 738 - (x - 540) ** 2 / 6300, flag(color, 90)) for x, color in ((250, BLUE), (400, GOLD), (640, WHITE), (790, RED)))
    yield rod("M-20 690Q540 790 1100 690", "#E8ECFF", 16)
    yield fading(box(0, 1140, 1080, 780), "#5CC258", "#1F6A48")
    yield "".join(flat(f"M{540 + x} 1140h70L{540 + (x + 70) * 3.6:.0f} 1920h-252Z", WHITE, .08) for x in range(-560, 560, 140))
    for i, color in enumerate((BLUE, BONE, "#24316B", BONE, RED)):
        emblem = at(0, 24, ball(), size=.75) if color == BONE else "".join(flat(spokes(x, 0, (20, 9), 5), LAMP) for x in (-56, 0, 56))
        yield solid(box(i * 216, 1084, 216, 70), color) + at(i * 216 + 108, 1120, emblem)
    yield glow(540, 1400, 620, "#FFF6C8", .35, 220) + line(oval(540, 1470, 330, 110) + "M540 1160V1920", WHITE, 10, .45)
    yield at(540, 0, both(floodlight()))


if __name__ == "__main__":
    save(Path("assets/sprites/backgrounds/backgroundMatchNight.svg"), 1080, 1920, stadium_at_night(), ' data-scale="0.8"')
    folder = Path("assets/sprites/popups")
    board = '<rect x="{0}" y="{0}" width="{1}" height="{1}" rx="{2}" fill="{3}" stroke="' + INK + '" stroke-width="6"/>'
    bulbs = "".join(solid(oval(x, y, 8), LAMP, 3) for x in (28, 172) for y in (28, 172))
    save(folder / "scoreboard.svg", 200, 200, [board.format(4, 192, 44, "url(#lit6A76B8)"), board.format(26, 148, 44, "#17204A"), bulbs], ' data-border="76"')
    save(folder / "scoreboardDigit.svg", 220, 220, [board.format(4, 212, 34, "url(#litFFFFFF)"), line("M7 110H213", INK, 4, .35)])
