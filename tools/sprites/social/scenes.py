#!/usr/bin/env python3
"""Draws assets/sprites/social_scenes: the club's grounds, the post office and the friends' picnic; the small pictures
of assets/sprites/social; and the symbols of guild badges.

Run it from the top of the tree and commit what it wrote.
"""
import re
import sys
from pathlib import Path
from random import Random

sys.path.insert(0, str(Path(__file__).parent.parent / "campaign"))
from landscapes import cloud, standing
from scenery import *

GRASS, SAND, WATER, PINK, LEAF = "#6CC850", "#F6DFA8", "#4CC4F5", "#FF9EC4", "#4FBA4E"


def tufts(chance, count, top, bottom):
    for _ in range(count):
        x, y = chance.uniform(0, 1080), chance.uniform(top, bottom)
        if chance.random() < .35:
            yield flat(spokes(x, y, (11, 6), 5), chance.choice((WHITE, PINK, LAMP))) + flat(oval(x, y, 3), GOLD)
        else:
            yield at(x, y, flat("M-18 0-22-20-8-8 0-30 8-8 22-22 18 0Z", chance.choice((dim(GRASS, .3), lit(GRASS, .3))), .6), size=.7)


def meadow(horizon, height, top="#2F8CF5", low="#CFF0FF"):
    """Sky, two rows of hills and the grass before them."""
    yield fading(box(0, 0, 1080, horizon + 40), top, low)
    yield fading(f"M0 {horizon - 110}q150-190 330-40 170-210 400-30 190-170 350-20v240H0Z", mix("#6FB8C8", low, .4), low)
    yield fading(f"M0 {horizon - 50}q200-130 420-10 330-170 660-20v130H0Z", "#6FC49A", mix("#6FC49A", low, .4))
    edge = f"M-20 {horizon + 14}Q540 {horizon - 60} 1100 {horizon + 14}"
    yield fading(edge + f"V{height}H-20Z", lit(GRASS, .3), dim(GRASS, .14)) + line(edge, dim(GRASS, .55), 6)


def roads(*ways):
    return "".join(line(d, color, width + more) for color, more in ((dim(GRASS, .4), 20), (dim(SAND, .14), 10), (SAND, -8))
                   for d, width in ways)


def bunting(x0, x1, y, sag):
    steps = round((x1 - x0) / 56)
    pennants = "".join(at(x0 + (x1 - x0) * t, y + 4 * sag * t * (1 - t), solid("M-19 0H19L0 42Z", (RED, GOLD, BLUE, WHITE)[i % 4], 4),
                          turn=(.5 - t) * 40) for i in range(1, steps) for t in [i / steps])
    return line(f"M{x0} {y}Q{(x0 + x1) / 2} {y + 2 * sag} {x1} {y}", INK, 5) + pennants


def fence(width):
    return (rod(f"M0-22H{width}M0-52H{width}", BONE, 5)
            + "".join(solid(f"M{x - 10} 0v-68l10-14 10 14V0Z", BONE, 5) for x in range(0, width + 1, 42)))


def bench():
    return rod("M-56 0v-86M56 0v-86", "#4A4470", 6) + "".join(solid(box(-w, y, 2 * w, 18), "#D98F4E", 5) for w, y in ((72, -92), (72, -68), (80, -38)))


def balloon():
    return (line("M-30 96-18 140M30 96 18 140", INK, 4) + solid(box(-22, 138, 44, 32), WOOD, 5)
            + solid("M-32 98C-150-10-80-104 0-104S150-10 32 98Z", RED) + solid("M-13 98C-66-10-40-104 0-104S66-10 13 98Z", BONE, 4))


def pond():
    shore = "M-150 0C-160-70-50-84 20-76S170-60 160 6 40 84-40 74-144 50-150 0Z"
    duck = solid("M-26-16Q-26 8 0 8T24-14Q4-8-26-16Z", LAMP, 4) + solid("M26-34l16 5-16 5Z", RED, 3) + solid(oval(16, -28, 13), LAMP, 4) + flat(oval(19, -31, 3), INK)
    return (line(shore, SAND, 30) + solid(shore, WATER) + line("M-100-20h50M-60 36h70M70-36h40", WHITE, 6, .6) + at(20, 0, duck)
            + solid(oval(96, 26, 24, 11), LEAF, 4) + flat(spokes(96, 19, (11, 6), 5), PINK) + at(-130, 44, reeds("#3FA85A"), size=.45))


def grounds():
    """ClubMenuView.xml puts the buildings at the ends of the roads; a screen of 9:16 begins at y = 664."""
    yield from meadow(1130, 2400)
    yield glow(930, 800, 380, "#FFF6C8", .8) + at(330, 420, balloon())
    for x, y, size in ((140, 860, 1), (960, 930, .8), (820, 480, 1.3), (80, 300, 1.1), (560, 760, .7), (640, 170, .9)):
        yield at(x, y, cloud("#F6FCFF"), size=size)
    yield at(340, 1122, stadium(), size=.52)
    yield from tufts(Random(4), 130, 1170, 2400)
    yield roads(("M340 1128Q340 1250 560 1270", 34), ("M690 1180C690 1290 330 1230 300 1420S760 1560 600 1760 540 1960 540 2440", 62),
                ("M180 2190Q230 2000 545 2020 860 2010 900 2230", 56), ("M560 1880H730", 56))
    yield at(850, 1490, pond()) + at(-10, 1190, fence(168)) + at(900, 1180, fence(210))
    for x, y, thing, size in ((70, 1140, pine("#2F9160"), .6), (940, 1136, tree(PINK), .55), (1040, 1160, pine("#2F9160"), .75),
                              (905, 1330, tree(LEAF), .55), (170, 1330, tree(LEAF), .7), (1060, 1400, tree(LEAF), .85),
                              (30, 1480, pine("#2F9160"), .9), (210, 1560, tree(PINK), .7), (60, 1640, bush("#3FA85A"), .8), (220, 1800, tree(LEAF), .8), (350, 1850, bench(), .8),
                              (740, 1380, bush("#3FA85A"), .5), (800, 1640, bench(), .7), (1010, 1720, tree(PINK), .85),
                              (950, 1850, bush("#3FA85A"), .6), (1070, 1940, pine("#2F9160"), .9), (10, 1960, bush("#3FA85A"), .9),
                              (385, 2110, lantern(), .62), (710, 2110, lantern(), .62), (40, 2410, bush("#3FA85A"), 1.3),
                              (250, 2400, bush(LEAF), .8), (1050, 2420, bush("#3FA85A"), 1.1), (800, 2410, bush(LEAF), .6)):
        yield standing(x, y, thing, size)
    yield mist(box(0, 2280, 1080, 120), "#17204A", .3)


def letter():
    return solid(box(-44, -30, 88, 60), "#FFFDF4", 5) + line("M-44-30 0 6 44-30", INK, 4) + solid(oval(0, 6, 9), RED, 3)


def parcel(color, ribbon):
    return (solid(box(-46, -76, 92, 76), color) + solid(box(-54, -96, 108, 26), color) + solid(box(-10, -96, 20, 96), ribbon, 4)
            + both(solid("M0-96C20-140 62-112 0-96Z", ribbon, 5)))


def post_office():
    yield from meadow(560, 800, "#4A9BF5", "#FFF0D0")
    yield at(130, 230, cloud(WHITE), size=1.1) + at(960, 190, cloud(WHITE), size=.9) + glow(900, 330, 300, "#FFF6C8", .7)
    yield from tufts(Random(2), 30, 590, 760)
    yield roads(("M-40 700Q540 640 1120 700", 90), ("M540 600V680", 110))
    yield at(-10, 600, fence(252)) + at(830, 600, fence(252)) + standing(90, 590, tree(LEAF), 1.1) + standing(1010, 590, pine("#2F9160"), 1.15)
    awning = "".join(solid(f"M{x} -196h50v44q-25 28-50 0Z", (RED, WHITE)[i % 2], 4) for i, x in enumerate(range(-225, 225, 50)))
    yield at(540, 612, shadow(oval(0, 0, 280, 24)), solid(box(-215, -260, 430, 260), "#FFE6A8"), solid(box(110, -400, 52, 90), "#C7602A"),
             solid("M-256-244-190-360H190L256-244Z", BLUE), line("M-226-284H226M-204-322H204", dim(BLUE), 4, .7),
             shadow(box(-215, -190, 430, 62)), solid(arch(0, 0, 100, 140), RED), flat(oval(28, -60, 6), LAMP),
             both(solid(box(96, -124, 88, 76), "#9FE0FF"), line("M140-124v76M96-86h88", INK, 4), solid(box(88, -50, 104, 18), WOOD, 5)),
             awning, solid(oval(0, -310, 84), GOLD), at(0, -310, letter(), size=1.25))
    yield at(880, 680, shadow(oval(0, 0, 80, 14)), solid(box(-56, -22, 112, 22), "#4A4470"), solid(arch(0, -20, 100, 200), RED),
             flat(box(-30, -164, 60, 14), INK), at(0, -96, letter(), size=.62))
    yield at(990, 690, parcel("#D9A066", BLUE), size=.9) + at(775, 672, parcel(BLUE, GOLD), size=.62)
    for x, y, turn in ((860, 380, 18), (790, 280, -12), (250, 330, -20)):
        yield at(x, y, both(solid("M40-10Q70-56 104-40 90-6 44 8Z", WHITE, 5)), letter(), size=.7, turn=turn)


def picnic():
    yield from meadow(520, 800, "#5A7DF0", "#FFDDB0")
    yield glow(540, 430, 420, "#FFF0B0", .9) + at(300, 270, cloud("#FFF4EA"), size=.8) + at(800, 230, cloud("#FFF4EA"))
    yield at(540, 492, clubhouse(), size=.4)
    yield from tufts(Random(3), 44, 540, 760)
    yield bunting(90, 990, 240, 70) + standing(50, 640, tree(PINK), 1.7) + standing(1040, 640, tree(LEAF), 1.7)
    yield solid("M330 580H750L830 700H250Z", "#FFF6E4") + line("M400 586 356 694M494 586 478 694M586 586 602 694M680 586 724 694M320 614H760M290 660H790", RED, 22, .5)
    yield at(540, 640, parcel(RED, GOLD), size=.95) + at(452, 650, parcel(BLUE, WHITE), size=.55) + at(630, 652, ball(), size=.9)


def lawn():
    return shadow(oval(180, 250, 160, 22)) + solid(oval(180, 240, 150, 26), GRASS)


def props():
    """Name, width, height and parts of each."""
    yield "emptyBench", 360, 280, [lawn(), at(272, 232, tree(LEAF), size=.7), at(150, 244, bench(), size=1.15), at(262, 258, ball(), size=.62)]
    yield "emptyMailbox", 360, 280, [
        lawn(), solid(box(168, 150, 26, 94), WOOD), solid("M120 50H240q44 0 44 52v60H120Z", RED), solid(arch(122, 162, 92, 112), "#5A2040"),
        solid("M76 162h92l-26 40H44Z", RED), rod("M220 128h72", BONE, 3), solid(box(266, 128, 30, 30), GOLD, 5),
        at(214, 48, solid("M-40-26-22-18Q-10-50 14-42T24-8Q0 12-24-6Z", "#9FE0FF", 5), solid("M24-34l16 6-14 7Z", GOLD, 3), flat(oval(10, -29, 3), INK))]
    yield "clubNameSign", 360, 280, [
        lawn(), rod("M92 240V100M268 240V100", WOOD, 14), solid(box(40, 66, 280, 120), BLUE), solid(box(58, 84, 244, 84), "#FFF6E4", 4),
        line("M84 140q16-50 24-22t22-4 20 6 24-2 26 4", RED, 8), solid(spokes(180, 50, (40, 20), 5), GOLD),
        at(214, 134, solid("M0 0 28-15H130v30H28Z", GOLD, 5), solid(box(116, -15, 24, 30), PINK, 5), flat("M0 0 14-8V8Z", INK), turn=-38)]
    yield "redemptionTicket", 360, 280, [
        at(250, 232, parcel(RED, GOLD), size=1.45),
        at(140, 176, solid("M-116-62H116v40a22 22 0 0 0 0 44v40H-116v-40a22 22 0 0 0 0-44Z", GOLD), line("M56-46v14m0 18v28m0 18v14", INK, 5, .5),
           solid(spokes(-22, 2, (42, 21), 5), "#FFFDF4", 5), turn=-12)]
    yield "letterStamp", 128, 128, [at(64, 64, solid(box(-46, -52, 92, 104), "#FFFDF4", 4), flat(box(-35, -41, 70, 82), "#9FE0FF"),
                                       flat(box(-35, 16, 70, 25), GRASS), at(0, 26, ball(), size=.8), turn=7)]
    edge = "".join(flat(polygon(((x, y), (x + 44, y), (x + 32, y + 18), (x - 12, y + 18))), (RED, BLUE)[i % 2])
                   for y in (7, 609) for i, x in enumerate(range(24, 790, 75)))
    yield "letterPaper", 828, 640, [shadow(box(8, 12, 816, 628)), flat(box(4, 4, 820, 626), "#FFFFFB"), edge,
                                    line(box(4, 4, 820, 626), INK, 5), line("M48 170H640", "#D8B98A", 4)]
    stripes = "".join(flat(polygon(((x, 6), (x + 60, 6), (x - 10, 258), (x - 70, 258))), WHITE, .07) for x in range(110, 800, 130))
    yield "profileBanner", 868, 270, [solid("M34 4H834q30 0 30 30V232q0 30-30 30H34Q4 262 4 232V34Q4 4 34 4Z", "#2F56C9"), stripes,
                                      glow(140, 132, 136, "#FFF6C8", .6, 126)]


GUILD_SYMBOLS = ("iconCrown iconSword iconShield iconBolt iconHeart star iconBall iconTrophy iconTarget iconEye iconWhistle iconMusic "
                 "iconGift iconHome iconFriends iconTimer iconSettings iconLock iconLanguage iconFast iconRanking iconBag iconChat "
                 "iconMail iconSearch iconLink iconPlus iconArrowUp iconWarning iconPlayer iconRefresh iconCamera").split()


def guild_symbol(icon):
    """A white icon in gold, outlined by copies of itself in ink."""
    body = re.search(r"<svg[^>]*>(.*)</svg>", Path(f"assets/sprites/ui/icons/{icon}.svg").read_text(), re.S)[1].strip()
    body = re.sub("(<mask.*?</mask>)|#fff(?:fff)?", lambda found: found[1] or "currentColor", body, flags=re.I | re.S)
    outline = "".join(f'<use href="#icon" x="{x}" y="{y}" color="{INK}"/>'
                      for x, y in ((5, 0), (3.5, 4.5), (0, 7), (-3.5, 4.5), (-5, 0), (-3.5, -3.5), (0, -5), (3.5, -3.5)))
    return [f'<defs><g id="icon" transform="translate(6 5)">{body}</g></defs>', outline, '<use href="#icon" color="#FFE988"/>']


if __name__ == "__main__":
    folder = Path("assets/sprites/social_scenes")
    save(folder / "sceneClubGrounds.svg", 1080, 2400, grounds(), ' data-scale="0.8"')
    save(folder / "scenePostOffice.svg", 1080, 800, post_office())
    save(folder / "scenePicnic.svg", 1080, 800, picnic())
    for name, width, height, parts in props():
        save(Path(f"assets/sprites/social/{name}.svg"), width, height, parts)
    for number, icon in zip([*range(2, 32), 33, 34], GUILD_SYMBOLS):
        Path(f"assets/sprites/badges/badgeSymbol{number}.sdf.svg").write_text(
            f'<svg xmlns="http://www.w3.org/2000/svg" width="108" height="108">{"".join(guild_symbol(icon))}</svg>\n')
