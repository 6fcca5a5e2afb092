#!/usr/bin/env python3
"""Draws assets/sprites/chapters: a landscape for each row of CHAPTERS.

Run it from the top of the tree and commit what it wrote. A screen of 9:16 shows all but the top; the team stands just
below the horizon, and the landmark rises behind it.
"""
from pathlib import Path
from random import Random

from scenery import *

WIDTH, HEIGHT, HORIZON = 1080, 1920, 990


def sun(color="#FFF6C8", x=850, y=600):
    return glow(x, y, 420, color, .75) + flat(oval(x, y, 84), "#FFFDF0")


def moon(color="#E8ECFF", x=250, y=620):
    craters = oval(x - 26, y - 16, 16) + oval(x + 26, y + 24, 22) + oval(x + 20, y - 42, 9)
    return glow(x, y, 300, color, .45) + flat(oval(x, y, 86), color) + flat(craters, dim(color, .15))


def aurora():
    return "".join(mist(f"M-40 {y}Q260 {y - 230} 560 {y - 60}T1120 {y - 170}V{y - 400}Q860 {y - 140} 560 {y - 300}T-40 {y - 240}Z", color, .6)
                   for y, color in ((640, "#B07BFF"), (780, "#5CFFC0")))


# Sky from top to horizon, its light, far land and its shape, ground, clearing, landmark, what grows there (large and
# small), and what floats in the air.
CHAPTERS = [
    ("#2F8CF5 #CFF0FF", sun(), "#6FB8C8 hills", "#6CC850", "#9BDD62", clubhouse(), tree("#4FBA4E"), bush("#3FA85A"), "#FFFFFF"),
    ("#8A2F6A #FFC070", sun("#FFD08A"), "#C8605A hills", "#B8683F", "#E09A56", burning_hills(), dead_tree("#5A3A48"), flame(), "#FFC53A"),
    ("#171A4A #7A58B8", moon(), "#453A86 peaks", "#3F4478", "#6A64A0", dark_gate(), dead_tree("#453A68"), at(0, 0, lantern(), size=.7), "#C9A8FF"),
    ("#1B2470 #F08AC0", moon(x=860), "#6A58B8 roofs", "#4A5298", "#7A84C8", city(), lantern("#8FF0FF"), crystal("#FFD84A"), "#8FF0FF"),
    ("#2F8A86 #E4F5A8", sun("#F4FFC0"), "#5FA886 hills", "#4F8A4E", "#8AB05A", stilt_hut(), tree("#5F9A3F"), reeds("#9BD04F"), "#D8FF9A"),
    ("#3F78D8 #E0F6FF", sun(WHITE, 220), "#9AC0F0 peaks", "#B4D8F8", "#F0FAFF", glacier(), pine("#3F8F96", WHITE), crystal("#8FDCFF"), "#FFFFFF"),
    ("#2FA8D8 #FFF0C0", sun(), "#EBBE80 dunes", "#E8B05E", "#FAD98E", viper(), palm("#4FB04E"), rock("#C98A5A"), "#FFF4D0"),
    ("#3F7AF0 #FFE8D0", sun(x=200), "#9AA8E0 peaks", "#8ABE62", "#EBDDB8", temple(), column("#F6EEDD"), bush("#5FA060"), "#FFFFFF"),
    ("#14204A #4FA89A", moon("#E0FFE8", 840), "#2F6078 hills", "#35666A", "#5A8A80", church(), dead_tree("#3F3F62"), grave("#9A9CC0"), "#9FFFC8"),
    ("#4A3FB8 #FFC8E0", sun("#FFE0F0", 190), "#A89AE0 peaks", "#A8BCF0", "#E8EEFF", fortress(), crystal("#A8D8FF"), rock("#E0ECFF"), "#FFFFFF"),
    ("#F0683F #FFF0A0", sun("#FFF0A0", 530, 800), "#F0A060 dunes", "#E8944A", "#FFC878", mesas(), cactus("#5FA84E"), rock("#C8683F"), "#FFE8A0"),
    ("#3F8A9A #FFDCA0", sun("#FFE8B0"), "#A8968A roofs", "#8A6E6A", "#C4A488", clock_tower(), lantern(), cog("#E0A04A"), "#FFE27A"),
    ("#2A1B60 #C870C8", moon("#FFE0FA", 860), "#6A3F9A hills", "#3F5A86", "#5F8FA0", toadstools(), mushroom("#9A62EE"), at(0, 0, mushroom("#4FD8D0"), size=.5), "#9FFFF0"),
    ("#0D1240 #2F62A0", aurora(), "#35508F peaks", "#5A78B8", "#9AB8E8", night_camp(), pine("#28587A", WHITE), rock("#A8C0E8"), "#FFFFFF"),
    ("#1FA8C0 #FFF4B8", "", "#5FBE9A hills", "#4FB05A", "#D8C878", pyramid(), palm("#2FA05A"), bush("#2F9A62"), "#FFF0A0"),
    ("#23204F #9A86C8", "", "#554A8F roofs", "#62568A", "#A08CA8", market(), lantern("#FF9A5C"), rock("#8A7EB0"), "#FFE04A"),
    ("#14586A #B8F5C0", sun("#E8FFC8", 200), "#3F9A8A hills", "#2F8A5A", "#6FC070", elder_tree(), pine("#1F7A5A"), at(0, 0, mushroom(RED), size=.42), "#F0FF9A"),
    ("#2A1038 #F0502E", "", "#7A2840 peaks", "#48304E", "#7A4A58", mouth_of_fire(), crystal("#FF6A3D"), flame(), "#FFA83A"),
    ("#5A3F9A #FFC098", moon("#FFF0E0", 860), "#C88A96 dunes", "#C0906E", "#E8C498", bones(), dead_tree("#8A6A62"), at(0, 0, skull(), size=.7), "#FFE8D0"),
    ("#141B58 #8A62E0", "", "#4A3FA0 roofs", "#2F9A52", "#5CC860", stadium(), flag(RED, 250), ball(), "#FFE27A"),
]


def cloud(color):
    return flat("M-130 0a34 34 0 0 1 20-62 52 52 0 0 1 84-40 62 62 0 0 1 112 28 38 38 0 0 1 34 74Z", color, .85) + flat(
        "M-130 0Q0-34 120 0Z", dim(color, .12), .7)


def sky(top, low, light, chance):
    yield fading(box(0, 0, WIDTH, HORIZON + 40), top, low)
    is_night = sum(int(top[i:i + 2], 16) for i in (1, 3, 5)) < 190
    for _ in range(70 if is_night else 0):
        r = chance.choice((4, 4, 6, 12))
        yield flat(spokes(chance.uniform(0, WIDTH), chance.uniform(0, 820), (r, r * .4), 4), WHITE, chance.uniform(.4, .95))
    yield light
    color = mix(top, low, .5) if is_night else lit(low, .8)
    for x, y, size in ((130, 500, 1.1), (990, 730, .9), (60, 760, .7), (880, 380, 1.3), (430, 220, 1)):
        yield at(x + chance.uniform(-50, 50), y, cloud(color), size=size, flip=chance.random() < .5)


def ridge(shape, height, chance):
    d, x = f"M-100 {HORIZON + 40}V{HORIZON - height * .4:.0f}", -100
    while x < WIDTH:
        step = chance.uniform(50, 100) if shape == "roofs" else chance.uniform(220, 360)
        top, foot = HORIZON - height * chance.uniform(.6, 1), HORIZON - height * chance.uniform(.2, .45)
        d += {"hills": f"Q{x + step / 2:.0f} {2 * top - foot:.0f} {x + step:.0f} {foot:.0f}",
              "dunes": f"Q{x + step * .4:.0f} {foot:.0f} {x + step * .6:.0f} {top + 50:.0f}Q{x + step * .8:.0f} {foot:.0f} {x + step:.0f} {foot:.0f}",
              "peaks": f"L{x + step * .3:.0f} {top + 20:.0f}l20 14L{x + step * .55:.0f} {top - 60:.0f} {x + step:.0f} {foot:.0f}",
              "roofs": f"V{top + chance.uniform(-30, 80):.0f}H{x + step:.0f}"}[shape]
        x += step
    return d + f"V{HORIZON + 40}Z"


def standing(x, y, thing, size):
    return at(x, y, shadow(oval(6, 0, 78, 17)), thing, size=size, flip=x > WIDTH / 2)


def ground(color, clearing, chance):
    edge = f"M-20 {HORIZON + 14}Q540 {HORIZON - 50} 1100 {HORIZON + 14}"
    yield fading(edge + f"V{HEIGHT}H-20Z", lit(color, .2), dim(color, .3))
    yield line(edge, dim(color, .55), 6)
    # Wherever the club comes, it chalks a centre circle.
    yield flat(oval(540, 1290, 520, 232), dim(color, .2), .5)
    yield fading(oval(540, 1274, 500, 220), lit(clearing, .15), clearing)
    yield line(oval(540, 1274, 400, 166) + "M46 1274H1034", WHITE, 9, .45)
    yield flat(oval(540, 1274, 26, 11), WHITE, .55)
    for _ in range(64):
        x, y = chance.uniform(0, WIDTH), chance.uniform(HORIZON + 40, HEIGHT)
        size = .5 + (y - HORIZON) / 800
        if ((x - 540) / 520) ** 2 + ((y - 1280) / 240) ** 2 < 1:
            yield flat(oval(x, y, 20 * size, 6 * size), dim(clearing), .16)
        else:
            yield at(x, y, flat("M-18 0-22-20-8-8 0-30 8-8 22-22 18 0Z", chance.choice((dim(color, .35), lit(color, .25))), .7), size=size)


def landscape(number, colors, light, far, color, clearing, landmark, large, small, air):
    chance = Random(number)
    top, low = colors.split()
    far_color, shape = far.split()
    yield from sky(top, low, light, chance)
    yield fading(ridge(shape, 290, chance), mix(far_color, low, .4), low)
    yield fading(ridge(shape, 180, chance), far_color, mix(far_color, low, .45))
    yield at(540, HORIZON - 8, landmark, size=.9)
    yield mist(box(0, HORIZON - 130, WIDTH, 150), low, .4)
    yield from ground(color, clearing, chance)
    for x, y, thing, size in ((150, 1016, large, .7), (935, 1020, large, .76), (250, 1020, small, .5), (840, 1022, small, .55),
                              (30, 1110, large, 1.25), (1056, 1130, large, 1.35), (70, 1400, small, .95), (1020, 1380, small, .8),
                              (10, 1640, small, 1.3), (1060, 1760, small, 1.5)):
        yield standing(x, y, thing, size)
    for _ in range(22):
        x, y, r = chance.uniform(0, WIDTH), chance.uniform(560, 1500), chance.uniform(3, 6)
        yield glow(x, y, r * 4, air, .5) + flat(oval(x, y, r), air, .85)
    yield mist(box(0, 1560, WIDTH, 360), "#17204A", .6)


if __name__ == "__main__":
    for number, row in enumerate(CHAPTERS, 1):
        save(Path(f"assets/sprites/chapters/chapter_bg_{number}.svg"), WIDTH, HEIGHT, landscape(number, *row), ' data-scale="0.615"')
