#!/usr/bin/env python3
"""Draws the gauntlet's keep: its sky, roof and halls into assets/sprites/competition_scenes, its pieces into competition.

Run it from the top of the tree and commit what it wrote.
"""
from pathlib import Path
from random import Random

from scenery import *

STONE, IRON, CLOTH = "#8D88B0", "#4A4470", "#B8323F"
# A hall is seen from its floor upwards; only tall screens show what is above 190.
WIDTH, HEIGHT, FLOOR = 1032, 480, 396


def bricks(color, width, height, chance):
    """Repeats without a seam at multiples of 120 by 96."""
    yield flat(box(0, 0, width, height), dim(color, .3))
    for row in range(height // 48 + 1):
        shades = [mix(color, chance.choice((INK, WHITE)), chance.uniform(0, .09)) for _ in range(width // 120)]
        for i, x in enumerate(range(-60 * (row % 2), width, 120)):
            yield f'<rect x="{x + 2}" y="{row * 48 + 2}" width="116" height="44" rx="7" fill="{shades[i % len(shades)]}"/>'


def torch(color):
    return glow(0, -50, 150, color, .45) + at(0, -24, flame(color), size=.4) + solid("M-16-28H16L6 22H-6Z", IRON, 5)


def hanging(color):
    return (solid("M-36 0H36V170L0 146-36 170Z", color, 5) + flat(spokes(0, 96, (22, 10), 4), GOLD) + rod("M-44 0H44", GOLD, 4))


def barrel():
    return solid("M-34 0Q-48-46-34-92H34Q48-46 34 0Z", WOOD, 5) + line("M-39-24H39M-39-68H39", IRON, 7)


def arms(color):
    sword = solid("M-6 50V-58L0-74 6-58V50Z", "#DDE3F5", 4) + rod("M-16 46H16M0 48V68", GOLD, 3)
    return both(at(0, 0, sword, turn=40)) + solid("M-30-30H30V6Q30 32 0 44-30 32-30 6Z", color, 5) + flat(spokes(0, 2, (17, 8), 5), GOLD)


def window(sky):
    return solid(arch(0, 0, 76, 120), STONE, 5) + flat(arch(0, -9, 56, 101), sky) + line("M-10-10v-98M10-10v-98M-27-54h54", IRON, 5)


def hall(wall, fire, ornament, *furniture):
    yield from bricks(wall, 1080, FLOOR, Random(wall))
    yield mist(box(0, 0, WIDTH, FLOOR), INK, .5, rising=False)
    yield from (at(x, 130, window("#FFB27A")) for x in (280, 580, 880))
    yield solid(box(-10, 150, WIDTH + 20, 22), dim(WOOD, .3), 5)
    # The stairs from the floor below come up through this door.
    yield solid(arch(104, FLOOR, 160, 196), lit(wall, .25)) + fading(arch(104, FLOOR, 120, 174), INK, dim(fire, .4))
    yield "".join(flat(box(44 + step * 20, FLOOR - 22 - step * 22, 120 - step * 20, 20), lit(wall, .3), .8 - step * .15) for step in range(5))
    yield from (at(x, 262, torch(fire)) for x in (346, 646))
    yield from (at(x, 0, ornament) for x in (496, 790))
    yield from furniture
    yield fading(box(0, FLOOR, WIDTH, HEIGHT - FLOOR), lit(wall, .2), dim(wall, .2)) + line(f"M0 {FLOOR}H{WIDTH}", INK, 5)
    yield flat(box(0, FLOOR + 10, WIDTH, 30), CLOTH) + line(f"M0 {FLOOR + 10}H{WIDTH}M0 {FLOOR + 40}H{WIDTH}", GOLD, 4)
    yield flat(box(0, FLOOR + 42, WIDTH, 42), INK, .55)


def halls():
    throne = (glow(0, -130, 220, LAMP, .6) + solid("M-84 0V-190L-48-160 0-214 48-160 84-190V0Z", GOLD) + solid(arch(0, 0, 116, 160), "#B02A48", 5))
    yield "Cellar", hall("#4F8078", "#FF9A2E", at(0, 300, window("#1F3F4A"), size=.85), at(996, FLOOR, barrel()), at(214, FLOOR, barrel(), size=.7))
    yield "Armoury", hall("#9A7458", "#FF9A2E", at(0, 246, arms(BLUE), size=.85), at(1000, FLOOR, barrel()))
    yield "Crypt", hall("#5E5A9E", "#4FE0C8", at(0, 296, flat(arch(0, 0, 76, 96), INK, .7), at(0, -4, skull(), size=.42)),
                        at(1000, FLOOR, grave(STONE), size=.7), at(216, FLOOR, grave(STONE), size=.55))
    yield "Throne", hall("#96486A", "#FFB21E", at(0, 176, hanging("#5B3AA8"), size=.8), at(910, FLOOR, throne))


def sky():
    chance = Random(3)
    yield fading(box(0, 0, 1080, 560), "#2A1A56", "#F0705A") + flat(box(0, 558, 1080, 1400), "#5A2A5E")
    yield "".join(flat(spokes(chance.uniform(0, 1080), chance.uniform(0, 330), (chance.uniform(4, 9), 2), 4), WHITE, .7) for _ in range(36))
    yield glow(620, 400, 300, "#FFE0A0", .7) + flat(oval(620, 400, 96), "#FFEFC0")
    yield flat("M0 470 130 370 260 460 400 390 560 500 760 410 900 470 1080 380V700H0Z", "#6A3068")


def roof():
    far = mix(STONE, "#6A3068", .45)
    yield at(290, 260, tower(far, CLOTH, 84, 130)) + at(500, 260, tower(far, CLOTH, 64, 104)) + at(730, 260, tower(far, CLOTH, 76, 120))
    yield solid("M-10 310V160" + "h70v36h44v-36" * 10 + "V310Z", STONE) + line("".join(f"M{x} 169h52" for x in range(-1, 1080, 114)), WHITE, 4, .35)
    yield solid(box(-10, 282, 1100, 30), dim(STONE, .2), 5)


if __name__ == "__main__":
    folder = Path("assets/sprites/competition_scenes")
    save(folder / "gauntletSky.svg", 1080, 1920, sky(), ' data-scale="0.5"')
    save(folder / "gauntletRoof.svg", 1080, 300, roof())
    for name, parts in halls():
        save(folder / f"gauntlet{name}.svg", WIDTH, HEIGHT, parts)
    folder = Path("assets/sprites/competition")
    save(folder / "gauntletMasonry.svg", 240, 192, bricks(STONE, 240, 192, Random(1)))
    save(folder / "gauntletFrame.svg", 60, 60, [line("M4 4H56V56H4Z", INK, 7)], ' data-border="20"')
    save(folder / "gauntletFrameLit.svg", 90, 90, [line("M14 14H76V76H14Z", LAMP, 28, .35), rod("M14 14H76V76H14Z", GOLD, 8)], ' data-border="36"')
    save(folder / "gauntletFlag.svg", 110, 140, [rod("M22 130V12", BONE, 4), solid("M24 14Q60 4 104 18L92 48 104 78Q60 64 24 76Z", "#4FBA4E", 5),
                                                 line("M42 44 54 57 77 30", WHITE, 9), at(22, 136, rock(STONE), size=.28)])
