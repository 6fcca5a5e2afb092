#!/usr/bin/env python3
"""Draws the places of battles into assets/sprites/battle: a pitch and its surroundings for each row of PLACES.

Run it from the top of the tree and commit what it wrote. A pitch is calm, and lighter or darker than the enemies that
are at home there; what tells the place at a glance stands around it.
"""
from dataclasses import dataclass
from pathlib import Path
from random import Random
from typing import Callable

from scenery import *

# The pitch: 5 by 13 tiles, seen from above at a slant.
LEFT, TOP, COLUMNS, ROWS, TILE_WIDTH, TILE_HEIGHT = 30, 37, 5, 13, 150, 124.35
RIGHT, BOTTOM, MIDDLE = LEFT + COLUMNS * TILE_WIDTH, TOP + ROWS * TILE_HEIGHT, 405
# The surroundings. The pitch covers x 264 to 696 and y 286 to 1188; a phone shows 130 more at each side.
WIDTH, HEIGHT, HORIZON = 960, 1520, 226
SKINS, HAIRS = ("#F6C9A0", "#E0A878", "#A9693F"), ("#4A3040", "#8A4A2A", "#E0B04A")


def slab(x, y, width, height, color, round_by=12):
    return f'<rect x="{x:.0f}" y="{y:.0f}" width="{width:.0f}" height="{height:.0f}" rx="{round_by}" fill="{color}"/>'


def tiles():
    for row in range(ROWS):
        for column in range(COLUMNS):
            yield LEFT + column * TILE_WIDTH, TOP + row * TILE_HEIGHT, row, column


def spots(count, chance):
    return [(chance.uniform(LEFT + 50, RIGHT - 50), TOP + 40 + (i + chance.random()) * (BOTTOM - TOP - 200) / count) for i in range(count)]


def bands(color):
    return flat("".join(box(LEFT, TOP + row * TILE_HEIGHT, RIGHT - LEFT, TILE_HEIGHT) for row in range(0, ROWS, 2)), lit(color, .1))


def crack(x, y, chance):
    return f"M{x:.0f} {y:.0f}" + "".join(f"l{chance.uniform(8, 26):.0f} {way * chance.uniform(4, 18):.0f}" for way in (1, -1, 1, -1))


def lawn(color, chance):
    yield bands(color)
    for x, y in spots(46, chance):
        yield line(f"M{x:.0f} {y:.0f}l-6-11m13 11v-15m7 15l6-11", dim(color, .3), 4, .3)
    for x, y in spots(12, chance):
        yield flat(spokes(x, y, (9, 5), 5), WHITE, .55) + flat(oval(x, y, 3), GOLD)


def flagstones(color, chance):
    yield flat(box(LEFT, TOP, RIGHT - LEFT, BOTTOM - TOP), dim(color, .14))
    for row in range(ROWS):
        edges = [LEFT, *range(LEFT + (75 if row % 2 else 150), RIGHT, TILE_WIDTH), RIGHT]
        for x, end in zip(edges, edges[1:]):
            y, tone = TOP + row * TILE_HEIGHT, lit(color, chance.uniform(0, .08))
            yield slab(x + 3, y + 3, end - x - 6, TILE_HEIGHT - 6, lit(tone, .1)) + slab(x + 3, y + 8, end - x - 6, TILE_HEIGHT - 11, tone)
    yield line("".join(crack(x - 30, y, chance) for x, y in spots(12, chance)), dim(color, .25), 3, .6)


def basalt(color, chance):
    yield from flagstones(color, chance)
    for x, y in spots(9, chance):
        way = crack(x - 30, y, chance)
        yield glow(x, y, 70, "#FF6A2E", .22, 40) + line(way, "#FF7A2E", 5, .6) + line(way, LAMP, 2, .6)


def mossy(color, chance):
    yield from flagstones(color, chance)
    for x, y in spots(16, chance):
        yield flat(oval(x, y, 30, 12) + oval(x + 22, y + 9, 20, 9), "#3F8A72", .22)


def asphalt(color, chance):
    for x, y, row, column in tiles():
        yield slab(x + 3, y + 3, TILE_WIDTH - 6, TILE_HEIGHT - 6, lit(color, .03 + .05 * ((row + column) % 2)), 6)
    for x, y in ((180, 560), (630, 1160)):
        yield flat(oval(x, y, 44, 36), dim(color, .3)) + line(oval(x, y, 34, 27) + f"M{x - 18} {y - 9}h36m-36 18h36", lit(color, .14), 4)


def planks(color, chance):
    for row in range(ROWS * 2):
        y, joint = TOP + row * TILE_HEIGHT / 2, chance.uniform(200, 610)
        for x, end in ((LEFT, joint), (joint, RIGHT)):
            yield slab(x, y, end - x, TILE_HEIGHT / 2, dim(color, .16), 0) + slab(x + 2, y + 2, end - x - 4, TILE_HEIGHT / 2 - 5, lit(color, chance.uniform(0, .13)), 6)
            yield flat(oval(x + 20, y + 30, 4) + oval(end - 20, y + 30, 4), dim(color, .3))
            yield line(f"M{chance.uniform(x + 40, end - 130):.0f} {y + chance.uniform(20, 42):.0f}q40-7 90 0", dim(color), 3, .35)


def ice(color, chance):
    for y, width in ((420, 130), (600, 36), (1010, 190), (1250, 44), (1500, 90)):
        yield flat(polygon(((LEFT, y), (RIGHT, y - 370), (RIGHT, y - 370 + width), (LEFT, y + width))), "#BFF0FF", .09)
    yield line("".join(crack(x - 30, y, chance) for x, y in spots(16, chance)), "#BFF0FF", 3, .3)
    yield flat("".join(spokes(x, y, (12, 3), 4) for x, y in spots(12, chance)), WHITE, .4)


def sand(color, chance):
    for y in range(TOP + 60, round(BOTTOM) - 80, 124):
        wave = f"M{LEFT} {y}q62 {chance.choice((-26, 26))} 125 0" + "t125 0" * 5
        yield flat(wave + f"v34H{LEFT}Z", lit(color), .35) + line(wave, dim(color), 4, .2)
    yield flat("".join(oval(x, y, 8, 5) for x, y in spots(24, chance)), dim(color), .3)


def mosaic(color, chance):
    for x, y, row, column in tiles():
        cx, cy = x + TILE_WIDTH / 2, y + TILE_HEIGHT / 2
        yield slab(x + 2, y + 2, TILE_WIDTH - 4, TILE_HEIGHT - 4, lit(color, .04 + .07 * ((row + column) % 2)), 4)
        if (row + column) % 2 == 0:
            yield line(polygon(((cx, cy - 36), (cx + 44, cy), (cx, cy + 36), (cx - 44, cy))), GOLD, 4, .22)


@dataclass
class Place:
    surface: Callable
    color: str
    chalk: str
    rim: str
    land: str
    sky: str
    landmark: str
    large: str
    small: str
    club: str = BLUE  # what the fans wear
    stream: str = ""  # what flows around the pitch


def brazier():
    return solid("M-30 0-16-70H16L30 0Z", "#6A6490") + at(0, -92, flame()) + solid("M-56-104H56Q48-60 0-60T-56-104Z", GOLD)


def banner(color):
    return (rod("M0 0V-270M-58-250H58", GOLD, 8) + solid("M-50-248H50V-90L0-124-50-90Z", color) + flat(spokes(0, -186, (30, 13), 5), GOLD))


def keep(stone, roof):
    return both(at(290, 0, tower(stone, roof, 110, 240))) + solid("M-250 0V-190" + "h36v26h30v-26" * 7 + "h38V0Z", stone) + at(0, 0, tower(stone, roof, 150, 320))


PLACES = {
    "forest": Place(lawn, "#A9D46C", WHITE, "#8A5A3A", "#3F9A4E", "#8FD0F8", clubhouse(), tree("#4FBA4E"), bush("#3FA85A")),
    "volcano": Place(basalt, "#554A60", "#FFB060", "#35283F", "#5A2C3A", "#F0602E", mouth_of_fire(), dead_tree("#3F2A3C"), flame(), GOLD, "#FF7A2E"),
    "graveyard": Place(mossy, "#7C9C98", "#D8FFE8", "#3F4468", "#27444F", "#3F8A88", church(), dead_tree("#4A4470"), grave("#9A9CC0"), "#8A62E0"),
    "city": Place(asphalt, "#A6C4D2", "#3A5A8C", "#E060B0", "#4A4A8F", "#C870B8", city(), lantern("#8FF0FF"), crystal("#FFD84A"), "#F070B0"),
    "swamp": Place(planks, "#C9A678", "#FFF6DC", "#6A4A38", "#35684A", "#A8D890", stilt_hut(), tree("#5F9A3F"), reeds("#9BD04F"), "#F09A3A", "#4FB89A"),
    "glacier": Place(ice, "#2F68B0", WHITE, "#F0FAFF", "#C8E2F8", "#6FA8E8", glacier(), pine("#3F8F96", WHITE), crystal("#8FDCFF"), RED),
    "desert": Place(sand, "#F2D296", "#B8683F", "#B8683F", "#DD9A52", "#7FD0E8", pyramid(), cactus("#5FA84E"), rock("#C8683F"), "#2FB5A6"),
    "temple": Place(mosaic, "#2A8088", LAMP, GOLD, "#DDCFAE", "#8FB8F8", temple(), column("#F6EEDD"), bush("#5FA060"), RED),
    "tower": Place(flagstones, "#A89C98", "#FFF0D2", "#A83048", "#453C68", "#2A2460", keep("#8A84B0", RED), banner(RED), brazier(), RED),
    "guild": Place(flagstones, "#5C9AA8", WHITE, "#2A4F60", "#2F4468", "#24344F", keep("#6A8AB8", BLUE), banner(BLUE), brazier()),
    "sandbox": Place(asphalt, "#8A86B8", WHITE, "#454170", "#5E5A90", "#2E2A50", stadium(), flag(RED, 250), ball()),
}
ARENA = Place(lawn, "#63B04A", WHITE, "#2C5A2A", "#2F6A3C", "", "", "", "")


def pitch(place):
    height = BOTTOM - TOP
    yield slab(2, TOP - 26, 806, height + 58, INK, 30) + slab(8, TOP - 20, 794, height + 46, dim(place.rim), 24)
    yield slab(8, TOP - 20, 794, height + 38, place.rim, 24) + slab(LEFT - 4, TOP - 4, RIGHT - LEFT + 8, height + 8, dim(place.color, .4), 8)
    yield flat(box(LEFT, TOP, RIGHT - LEFT, height), place.color)
    yield from place.surface(place.color, Random(place.color))
    half = TOP + 6 * TILE_HEIGHT
    yield line(box(LEFT + 14, TOP + 14, RIGHT - LEFT - 28, height - 28) + f"M{LEFT + 14} {half:.0f}H{RIGHT - 14}" + oval(MIDDLE, half, 172, 142)
               + oval(MIDDLE, half, 5) + f"M180 {TOP + 14}v170h450v-170", place.chalk, 7, .55)
    yield mist(box(LEFT, TOP, RIGHT - LEFT, 260), INK, .3, rising=False)
    for column in range(COLUMNS):
        x, y = LEFT + (column + .5) * TILE_WIDTH, BOTTOM - TILE_HEIGHT / 2
        yield flat(oval(x, y + 5, 66, 52), INK, .4) + flat(oval(x, y, 62, 48), "#3C6FCF") + flat(oval(x, y, 51, 38), "#5B95EA")
        yield line(oval(x, y, 51, 38), "#D6E8FF", 4, .8)


def fan(shirt, chance):
    """Sits on (0, 0) and looks to the right."""
    skin, mood = chance.choice(SKINS), chance.random()
    arms = rod("M-24-30-40-74M24-30 40-74", skin, 7) if mood < .35 else at(30, -24, flag(shirt, 96), size=.8, turn=10) if mood < .47 else ""
    top = chance.choice((*HAIRS, shirt, shirt))
    return (arms + solid("M-30 0Q-32-44 0-44T30 0Z", shirt) + line("M-16-36Q0-26 16-36", WHITE, 7, .9) + solid(oval(0, -64, 28, 26), skin)
            + solid("M-29-62C-36-106 34-106 29-70Q0-82-14-72Z", top, 5) + flat(oval(2, -60, 4, 5) + oval(17, -60, 3, 5) + oval(10, -47, 5, 4), INK))


def stand(place, top, rows, chance, shirt):
    """A grandstand left of the pitch: few fans, large enough to be people, all in one club's colour."""
    steps, height = "#4A4480", rows * 50 + 14
    yield shadow(box(0, top + 8, 250, height + 6)) + solid(box(-10, top, 246, height), steps, 4)
    for tier in range(5):
        x = 190 - tier * 46
        yield flat(box(x, top + 2, 40, height - 4), lit(steps, .14))
        for row in range(rows):
            if chance.random() < .9:
                yield at(x + 20, top + 44 + row * 50 + tier % 2 * 12, fan(chance.choice((shirt, shirt, lit(shirt, .35))), chance), size=.52)
    yield solid(box(232, top - 2, 14, height + 4), shirt, 4) + flat("".join(box(234, y, 10, 25) for y in range(top + 22, top + height - 25, 50)), WHITE, .85)


def planted(x, y, thing, size):
    return at(x, y, shadow(oval(6, 0, 78, 20)), thing, size=size)


def side(place, chance):
    for x, y, thing, size in ((60, 300, place.large, .6), (168, 290, place.large, .52), (224, 330, place.small, .36), (90, 400, place.small, .5),
                              (190, 432, place.large, .5)):
        yield planted(x, y, thing, size)
    yield from stand(place, 466, 4, chance, place.club)
    for x, y, thing, size in ((70, 800, place.large, .5), (218, 748, place.small, .32), (180, 846, place.large, .5)):
        yield planted(x, y, thing, size)
    yield from stand(place, 876, 4, chance, place.club)
    for x, y, thing, size in ((214, 1160, place.small, .38), (60, 1220, place.large, .55), (164, 1246, place.large, .52), (230, 1400, place.small, .5),
                              (110, 1460, place.large, .65)):
        yield planted(x, y, thing, size)


def sides(draw):
    yield from draw(0)
    yield at(WIDTH, 0, *draw(1), flip=True)


def surroundings(place):
    chance = Random(place.land)
    yield fading(box(0, 0, WIDTH, HORIZON), dim(place.sky, .5), place.sky)
    yield fading(f"M0 {HORIZON}V150Q110 90 240 170T480 150 720 170 960 130V{HORIZON}Z", mix(place.sky, place.land, .6), dim(place.land, .15))
    yield flat(box(0, HORIZON, WIDTH, HEIGHT), place.land) + line(f"M0 {HORIZON}H{WIDTH}", dim(place.land, .45), 4)
    for _ in range(90):
        yield flat(oval(chance.uniform(0, WIDTH), chance.uniform(HORIZON + 20, HEIGHT), chance.uniform(14, 34), 7), chance.choice((lit, dim))(place.land, .14))
    if place.stream:
        moat = "M246 290V1206H714V290M246 720Q170 690 110 730T-20 720M714 720Q790 690 850 730T980 720"
        yield line(moat, place.stream, 70, .25) + line(moat, dim(place.land, .5), 46) + line(moat, place.stream, 38) + line(moat, lit(place.stream, .5), 9, .7)
    yield at(WIDTH / 2, HORIZON + 6, place.landmark, size=.56)
    yield from sides(lambda _: side(place, chance))
    yield mist(box(0, 1180, WIDTH, 340), "#17204A", .75)


def arena():
    """Stands from end to end: the visitors' fans at the far half."""
    chance = Random(0)
    yield flat(box(0, 0, WIDTH, HEIGHT), ARENA.land)
    for top, shirt in ((-10, RED), (300, RED), (610, BLUE), (920, BLUE), (1230, BLUE)):
        yield from sides(lambda _: stand(ARENA, top, 5, chance, shirt))
    yield mist(box(0, 1180, WIDTH, 340), "#17204A", .75)


if __name__ == "__main__":
    folder = Path("assets/sprites/battle")
    for name, place in PLACES.items():
        save(folder / f"pitch_{name}.svg", 810, 1691, pitch(place), ' data-scale="0.75"')
        save(folder / f"stadium_{name}.svg", WIDTH, HEIGHT, surroundings(place))
    save(folder / "stadium_arena.svg", WIDTH, HEIGHT, arena())
