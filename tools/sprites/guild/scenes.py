#!/usr/bin/env python3
"""Draws assets/sprites/guild_scenes: the hall, its council room, the guilds' square and the bosses' lairs; and the small
pictures of assets/sprites/guild.

Run it from the top of the tree and commit what it wrote.
"""
import sys
from pathlib import Path
from random import Random

sys.path.insert(0, str(Path(__file__).parent.parent / "campaign"))
from landscapes import cloud, standing
from scenery import *

STONE, PALE, VELVET, STEEL, JELLY = "#7468A8", "#C9B4E8", "#3B3F9E", "#C5CEE8", "#6FE0F5"


def masonry(chance, top, bottom, color):
    yield fading(box(0, top, 1080, bottom - top), dim(color, .55), color)
    for row, y in enumerate(range(top, bottom, 56)):
        for x in range(-60 * (row % 2), 1080, 120):
            yield flat(box(x + 4, y + 4, 112, 48), chance.choice((WHITE, WHITE, INK)), chance.uniform(.03, .11))


def planks(top, bottom):
    yield fading(box(0, top, 1080, bottom - top), dim(WOOD, .35), lit(WOOD, .15))
    yield line("".join(f"M{540 + i * 70} {top}L{540 + i * 135} {bottom}" for i in range(-8, 9)), INK, 4, .25)
    yield solid(box(-10, top - 20, 1100, 26), dim(WOOD, .2))


def night_window(width, height):
    stars = "".join(flat(spokes(x * width, -y * height, (8, 3), 4), WHITE) for x, y in ((-.25, .7), (.22, .3), (-.2, .2), (.2, .78)))
    return (solid(arch(0, 14, width + 36, height + 32), PALE) + fading(arch(0, 0, width, height), "#1B2C86", "#58A8F0") + stars
            + line(arch(0, 0, width, height) + f"M0 0V{-height}M{-width / 2} {-height / 2}h{width}", INK, 7)
            + solid(box(-width / 2 - 30, 4, width + 60, 22), PALE))


def torch():
    return glow(0, -60, 230, "#FFB24A", .5) + solid("M-22 0H22L8 76H-8Z", WOOD) + at(0, 0, flame(), size=.6) + solid(box(-30, -6, 60, 18), GOLD, 5)


def sword():
    return solid("M-10 50V-96L0-118 10-96V50Z", STEEL, 5) + rod("M0 56V90", WOOD, 7) + rod("M-24 54H24", GOLD, 7)


def arms(color):
    return at(0, 0, sword(), turn=42) + at(0, 0, sword(), turn=-42) + at(0, 0, shield(color), size=1.15)


def pennant(color):
    return (rod("M-58 0H58", WOOD, 7) + solid("M-46 0H46V170L0 136-46 170Z", color, 5) + line("M-32 14V140M32 14V140", GOLD, 4)
            + flat(spokes(0, 68, (24, 11), 5), LAMP))


def bunting(y, sag):
    yield line(f"M0 {y}Q270 {y + 2 * sag} 540 {y}Q810 {y + 2 * sag} 1080 {y}", INK, 5)
    for i in range(16):
        t = (i % 8 + .5) / 8
        yield at((i + .5) * 67.5, y + 4 * sag * t * (1 - t), solid("M-24 0H24L0 54Z", (RED, GOLD, BLUE, "#5CC94A")[i % 4], 4), turn=(.5 - t) * sag * .8)


def great_room(floor, height):
    yield from masonry(Random(4), 0, floor, STONE)
    yield from planks(floor, height)
    yield at(540, floor - 18, solid(arch(0, 0, 470, floor - 90), PALE), fading(arch(0, 0, 410, floor - 120), "#231C4E", "#6A3E7A"))
    yield glow(540, floor - 200, 300, "#FFC86A", .7)


def hall():
    floor = 660
    yield from great_room(floor, 960)
    yield at(540, 0, both(at(410, 470, night_window(130, 270)), at(266, floor + 10, column(PALE, 700)), at(266, 400, torch())))
    yield solid(f"M440 {floor + 4}H640L790 970H290Z", "#C8324A") + line(f"M458 {floor + 10} 326 960M622 {floor + 10} 754 960", GOLD, 7)
    yield solid(box(-10, 60, 1100, 44), WOOD)
    yield from bunting(104, 40)
    yield mist(box(0, 0, 1080, 160), INK, .6, rising=False)


def council_room():
    floor = 600
    yield from great_room(floor, 800)
    yield at(540, 0, both(at(266, floor + 10, column(PALE, 640)), at(266, 400, torch())))
    yield at(120, 350, arms(RED), size=.85) + at(960, 350, arms(BLUE), size=.85)
    yield solid(oval(540, 720, 500, 96), "#C8324A") + line(oval(540, 720, 468, 80), GOLD, 6)
    yield from bunting(170, 36)


def square():
    yield fading(box(0, 0, 1080, 600), "#2F8CF5", "#FFE6C0")
    yield at(170, 260, cloud(WHITE)) + at(900, 230, cloud(WHITE), size=.8)
    yield flat("M0 600V470Q200 380 420 470T820 450 1080 430V600Z", "#8FD08A")
    yield fading(box(0, 570, 1080, 230), "#E8CFA0", "#C9A474")
    chance = Random(2)
    for _ in range(70):
        yield flat(oval(chance.uniform(0, 1080), chance.uniform(600, 790), 26, 8), chance.choice((WHITE, INK)), .12)
    yield solid(box(-10, 440, 1100, 150), dim(PALE, .12)) + "".join(solid(box(x, 412, 44, 34), PALE) for x in range(8, 1080, 78))
    for x, color, height in ((90, RED, 230), (330, "#5CC94A", 270), (750, BLUE, 270), (990, "#9A62EE", 230)):
        yield at(x, 600, tower(PALE, color, 116, height), at(0, 100 - height, pennant(color), size=.7))
    yield solid(box(400, 330, 280, 270), PALE) + solid("M374 334 540 222 706 334Z", RED) + solid(arch(540, 600, 150, 170), WOOD)
    yield line("M540 432V598M502 444V598M578 444V598", INK, 4, .5) + at(540, 372, shield(BLUE))
    yield standing(10, 690, bush("#4FBA4E"), 1) + standing(1070, 690, bush("#4FBA4E"), 1)


def crags(chance, base, height, color):
    ridge = [(x, base - chance.uniform(.35, 1) * height * (.35 + abs(x - 540) / 700)) for x in range(-60, 1200, 100)]
    return solid(polygon([(-60, 1300), *ridge, (1140, 1300)]), color, 5)


def lair(top, low, cliff, floor, light):
    chance = Random(7)
    yield fading(box(0, 0, 1080, 900), top, low)
    yield glow(540, 620, 560, light, .9)
    yield crags(chance, 760, 620, mix(cliff, low, .45)) + mist(box(0, 480, 1080, 400), low, .7)
    yield crags(chance, 880, 440, cliff)
    yield solid("M-20 880Q540 800 1100 880V1260H-20Z", floor)
    yield solid(oval(540, 1034, 400, 92), dim(cliff, .3)) + solid(oval(540, 1010, 400, 86), lit(cliff, .35))
    yield line(oval(540, 1010, 340, 64), light, 7, .8) + glow(540, 1010, 330, light, .6, 70)


def quarry():
    yield from lair("#3A1E5E", "#FF9A55", "#8A5560", "#9A6A48", "#FFE08A")
    yield at(540, 0, both(standing(410, 890, dead_tree("#5A3A48"), 1.3), standing(470, 1120, rock("#8E8496"), 1.2),
                          at(420, 980, solid("M-40-50H40L20 0H-20Z", "#5A5470"), at(0, -50, flame(), size=.8))))
    yield at(200, 1130, skull(), size=.55, turn=-14) + at(890, 1090, sword(), size=.8, turn=196)


def grotto():
    yield from lair("#0F1240", "#2C74B8", "#3A4A96", "#35589E", "#9CF5FF")
    chance = Random(3)
    for x in range(-20, 1100, 74):
        length = chance.uniform(130, 250) + abs(x - 540) * .35
        yield solid(f"M{x - 52} -10 {x} {length:.0f} {x + 52} -10Z", chance.choice(("#2C3478", "#3A4A96")), 5)
    for _ in range(22):
        x, y, r = chance.uniform(60, 1020), chance.uniform(300, 860), chance.uniform(6, 20)
        yield flat(oval(x, y, r), JELLY, .25) + line(oval(x, y, r), WHITE, 2, .5)
    yield at(540, 0, both(at(440, 930, crystal(JELLY), size=1.3), at(490, 1130, crystal("#E08CFF")), at(320, 870, mushroom("#FF8CD0"), size=.45)))


def banner():
    cloth = "M28 40H292V392L160 470 28 392Z"
    return [at(8, 10, shadow(cloth)), solid(cloth, VELVET), shadow(box(31, 43, 258, 26)), glow(160, 216, 140, "#9FB4FF", .6),
            line("M50 62V380L160 444 270 380V62", GOLD, 8), flat(spokes(160, 384, (24, 11), 5), GOLD),
            rod("M20 34H300", GOLD, 14), solid(oval(20, 34, 16), GOLD, 5), solid(oval(300, 34, 16), GOLD, 5), solid(oval(160, 478, 14), GOLD, 5)]


def round_table():
    chair = solid(arch(0, 0, 70, 130), WOOD) + solid(arch(0, -14, 42, 100), RED, 4)
    mug = solid(box(-12, -30, 24, 30), GOLD, 4) + solid(oval(0, -32, 15, 8), WHITE, 4)
    return [shadow(oval(160, 264, 146, 20)), at(66, 180, chair, turn=-5), at(254, 180, chair, turn=5), at(160, 160, chair, size=1.15),
            solid(box(66, 200, 26, 62), dim(WOOD)), solid(box(228, 200, 26, 62), dim(WOOD)), solid(oval(160, 196, 146, 46), dim(WOOD, .15)),
            solid(oval(160, 180, 146, 42), lit(WOOD, .2)), solid("M112 160H204L220 198H98Z", BONE, 4), line("M124 186Q150 160 168 180T198 172", RED, 4),
            at(62, 186, mug), at(256, 190, mug)]


def chest():
    return [glow(100, 100, 100, LAMP, .7), solid(box(24, 96, 152, 80), "#9A4FD0"), solid("M24 100V76Q24 36 64 36H136Q176 36 176 76V100Z", "#B46AEA"),
            solid(box(44, 38, 20, 138), GOLD, 5), solid(box(136, 38, 20, 138), GOLD, 5), solid(box(18, 90, 164, 16), GOLD, 5), at(100, 132, skull(), size=.5)]


def chains():
    links = "".join(line(oval(x, 0, 24, 14), INK, 17) + line(oval(x, 0, 24, 14), STEEL, 8) for x in range(-330, 331, 66))
    links += "".join(rod(f"M{x + 18} 0h30", lit(STEEL), 7) for x in range(-330, 330, 66))
    lock = (rod("M-40-30V-62a40 40 0 0 1 80 0V-30", STEEL, 16) + solid("M-56-36H56Q70-36 70-22V50Q70 72 48 72H-48Q-70 72-70 50V-22Q-70-36-56-36Z", GOLD)
            + flat(oval(0, 6, 16) + "M-7 10H7L11 48H-11Z", INK))
    return [at(360, 200, at(0, 0, links, turn=22), at(0, 0, links, turn=-22), lock)]


def props():
    yield "guildBanner", 320, 500, banner()
    yield "guildTable", 320, 288, round_table()
    yield "guildChest", 200, 200, chest()
    yield "guildChains", 720, 400, chains()
    yield "guildPoints", 96, 96, [solid(oval(48, 48, 42), RED), at(48, 72, solid("M0 0C-30 0-28-26-14-38Q-12-28-6-28-10-46 5-58 6-42 18-30 28-4 0 0Z", LAMP, 4))]
    yield "guildOwner", 96, 96, [solid("M16 78 8 28 32 48 48 16 64 48 88 28 80 78Z", GOLD), solid(oval(48, 60, 8), RED, 4)]
    yield "guildDeputy", 96, 96, [at(48, 46, shield(BLUE), size=.92)]


if __name__ == "__main__":
    for name, height, parts in (("sceneGuildHall", 960, hall()), ("sceneGuildCouncil", 800, council_room()), ("sceneGuildSquare", 800, square()),
                                ("sceneBossQuarry", 1240, quarry()), ("sceneBossGrotto", 1240, grotto())):
        save(Path(f"assets/sprites/guild_scenes/{name}.svg"), 1080, height, parts)
    for name, width, height, parts in props():
        save(Path(f"assets/sprites/guild/{name}.svg"), width, height, parts)
