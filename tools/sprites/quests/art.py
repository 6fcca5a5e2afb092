#!/usr/bin/env python3
"""Draws assets/sprites/quest_scenes and assets/sprites/quests: the places of quests, bounties and the bootcamp.

Run it from the top of the tree and commit what it wrote.
"""
import math
import sys
from pathlib import Path
from random import Random

sys.path[:0] = [str(Path(__file__).parent.parent / name) for name in ("campaign", "social")]
from scenes import *

PAPER, STONE, FIR, VIOLET = "#FFF1CE", "#B9B4CC", "#2F9160", "#9A62EE"


def chest(color=WOOD):
    return (shadow(oval(0, 0, 92, 14)) + solid(box(-76, -66, 152, 66), color) + solid("M-78-62C-80-110-60-122-40-122H40C60-122 80-110 78-62Z", color)
            + both(solid(box(36, -123, 20, 123), GOLD, 5)) + solid(box(-82, -72, 164, 16), GOLD, 5) + solid("M-18-76H18v26Q18-36 0-30-18-36-18-50Z", GOLD, 5))


def note(seal):
    return (shadow(box(-42, -50, 96, 118)) + solid("M-48-58H48V44L32 60H-48Z", PAPER, 5) + line("M-30-26H30M-30-6H30M-30 14H4", WOOD, 5, .7)
            + solid(oval(20, 36, 13), seal, 4) + solid(oval(0, -54, 8), RED, 4))


def poster(face):
    return (shadow(box(-50, -62, 112, 140)) + solid("M-56-70H56V70L30 62 8 72-24 62-56 70Z", PAPER, 5) + line("M-34-48H34", RED, 9)
            + at(0, 30, face, size=.56) + line("M-26 48H26", WOOD, 6) + solid(oval(0, -68, 7), STONE, 4))


def notice_board(roof, *pinned):
    return (shadow(oval(0, 0, 270, 22)) + both(solid(box(176, -300, 30, 300), dim(WOOD, .15))) + solid(box(-220, -290, 440, 226), WOOD)
            + flat(box(-200, -272, 400, 190), dim(WOOD, .3)) + line("M-200-224H200M-200-176H200M-200-128H200", INK, 3, .35) + "".join(pinned)
            + solid("M-262-280-206-350H206L262-280Z", roof) + line("M-232-314H232M-120-348-140-282M0-348v66M120-348 140-282", dim(roof), 4, .7))


def signpost():
    return (solid(box(-11, -230, 22, 230), WOOD) + at(0, -190, solid("M-60-24H60L92 0 60 24H-60Z", "#E2A765"), line("M-36 0H44", INK, 6, .5), turn=-6)
            + at(0, -126, solid("M60-24H-60L-92 0-60 24H60Z", "#E2A765"), line("M-44 0H36", INK, 6, .5), turn=5))


def house(wall, roof):
    return (solid(box(-110, -220, 220, 220), wall) + line("M-108-120H108M-40-218v96M40-218v96M-108-218-40-122M108-218 40-122", WOOD, 9)
            + solid("M-136-212 0-340 136-212Z", roof) + solid(oval(0, -256, 20), LAMP, 5) + solid(arch(-44, 0, 62, 98), WOOD) + solid(box(24, -92, 56, 50), LAMP, 5))


def quest_green(top, low, roof, is_late):
    yield from meadow(570, 800, top, low)
    yield glow(860, 440, 340, "#FFF0B0", .85) + at(170, 400, cloud(mix(WHITE, low, .3)), size=.8) + at(900, 370, cloud(mix(WHITE, low, .3)), size=.7)
    yield from tufts(Random(4), 34, 590, 760)
    yield roads(("M-40 690Q540 630 1120 700", 80))
    yield at(820, 600, fence(294)) + standing(30, 610, tree(LEAF), 1.25) + standing(1050, 620, pine(FIR), 1.1)
    notes = [at(x, y, note(seal), turn=turn) for x, y, seal, turn in ((-128, -176, BLUE, -7), (0, -182, GOLD, 3), (128, -172, LEAF, 8))]
    yield at(570, 640, notice_board(roof, *notes), size=.95)
    yield glow(900, 610, 130, LAMP, .7) + at(900, 668, chest(), size=.9) + at(1000, 690, bush(LEAF), size=.7)
    if is_late:
        yield mist(box(0, 0, 1080, 800), "#5A2E8C", .3) + at(336, 640, lantern()) + at(806, 640, lantern())


def quest_road():
    yield from meadow(570, 800, "#3FA7E8", "#E4F8E0")
    yield at(300, 390, cloud(WHITE), size=.8) + at(960, 380, cloud(WHITE), size=.6) + glow(700, 450, 300, "#FFF6C8", .8)
    yield at(700, 556, tower(STONE, RED, 90, 130), at(-90, 0, tower(STONE, BLUE, 66, 96)), at(90, 0, tower(STONE, BLUE, 66, 96)), solid(arch(0, 0, 44, 44), WOOD, 5), size=.95)
    yield from tufts(Random(5), 34, 590, 760)
    yield solid("M682 558H718C760 600 560 620 760 800H300C360 640 700 610 682 558Z", SAND, 5)
    yield standing(500, 570, pine(FIR), .5) + standing(880, 574, pine(FIR), .6) + standing(30, 620, pine(FIR), 1.2) + standing(1050, 620, tree(LEAF), 1.2)
    yield at(410, 660, signpost(), size=.95) + at(880, 676, chest(), size=.8) + at(780, 620, flag(RED))


def bounty_square():
    yield fading(box(0, 0, 1080, 620), "#4A3F9E", "#FFB27A") + glow(540, 540, 520, "#FFE0A0", .8)
    for x, size, wall, roof in ((300, .66, "#D9C2D8", "#6C5BA8"), (800, .7, "#D9C2D8", "#6C5BA8"), (60, .95, PAPER, RED), (1010, 1, PAPER, BLUE)):
        yield at(x, 596, house(wall, roof), size=size)
    yield fading(box(0, 590, 1080, 210), "#B9A0A8", "#7A6688") + line("M0 590H1080", INK, 6)
    chance = Random(6)
    yield "".join(flat(oval(x + chance.uniform(-10, 10) + row % 2 * 45, 612 + row * 32, 34, 10), WHITE, .16) for row in range(6) for x in range(0, 1100, 90))
    yield bunting(-20, 1100, 300, 40)
    posters = [at(x, y, poster(face), turn=turn) for x, y, face, turn in ((-130, -176, skull(), -6), (0, -178, flame(), 2), (130, -174, skull("#9BD36A"), 7))]
    yield at(560, 650, notice_board("#C7602A", *posters), size=.98) + at(318, 650, lantern()) + at(802, 650, lantern())


def bootcamp():
    yield from meadow(560, 800, "#2F8CF5", "#DFF6FF")
    yield at(200, 360, cloud(WHITE), size=.8) + at(880, 340, cloud(WHITE), size=.9)
    yield from tufts(Random(7), 24, 580, 760)
    yield standing(30, 590, pine(FIR), 1.1) + standing(1060, 590, pine(FIR), 1.1) + bunting(40, 1050, 320, 36)
    yield at(370, 580, tent(BLUE), size=.72) + at(560, 596, tent(RED), size=1.05)
    yield line("M-40 690Q540 610 1120 690", INK, 104) + line("M-40 690Q540 610 1120 690", "#E2724A", 94) + line("M-40 674Q540 594 1120 674M-40 706Q540 626 1120 706", WHITE, 4, .8)
    rings = "".join(solid(oval(0, -140, r), color, 5) for r, color in ((72, RED), (50, WHITE), (26, RED)))
    yield at(800, 610, rod("M-44 0 0-130 44 0", WOOD, 10), rings, rod("M2-140 70-176", BONE, 3), solid("M62-172 72-196 94-186 86-166Z", GOLD, 4), size=.95)
    cone = solid("M-22-8-8-70H8L22-8Z", "#FF8A2E", 5) + flat("M-14-34-11-48H11L14-34Z", WHITE) + solid(box(-32, -10, 64, 10), "#FF8A2E", 5)
    yield at(950, 676, both(rod("M56 0V-84", BONE, 6)), solid(box(-72, -98, 144, 28), WHITE, 5), flat(box(-44, -95, 26, 22) + box(16, -95, 26, 22), RED))
    yield at(400, 660, cone) + at(700, 660, cone) + at(770, 676, ball(), size=.9)


def shore():
    yield fading(box(0, 0, 1080, 520), "#2C62D8", "#FFD9B8") + glow(800, 480, 380, "#FFF0B0", .9) + at(140, 330, cloud("#FFF0E4"), size=.8)
    yield fading("M860 500q50-110 110-60 50-80 130 60Z", "#7FA6C8", "#C9C2C8") + fading(box(0, 496, 1080, 304), "#7FDCF0", "#2A8FD8") + line("M0 496H1080", WHITE, 4, .6)
    yield line("".join(f"M{x} {y}q16-12 32 0 16-12 32 0" for x, y in ((560, 530), (980, 560), (640, 610), (900, 640))), WHITE, 5, .7)
    yield at(800, 600, rod("M0-40V-190", WOOD, 8), solid("M-70-170H70Q92-120 70-70H-70Q-48-120-70-170Z", PAPER), flat(spokes(8, -120, (28, 11), 4), RED),
             solid("M-130-56H140Q110 6 70 8H-80Q-120 0-130-56Z", WOOD), line("M-120-34H124", GOLD, 6), size=.85)
    yield line("M-40 540Q420 500 600 620T1120 700", WHITE, 26, .6) + solid("M-40 550Q420 510 590 630T1120 712V820H-40Z", SAND)
    yield standing(40, 640, palm(LEAF), 1.5) + glow(300, 440, 260, "#FFF6C8", .6) + at(520, 660, rock(STONE), size=.6) + at(1020, 730, palm(LEAF), size=1.1, flip=True)


# The island has a province for each banner, five by three. In each, the banner and a landmark take turns in standing on top.
COAST = ("M22 130Q10 30 120 34T270 22 440 34 600 20 750 30Q846 36 828 160T838 330 824 500 822 660Q820 780 690 762T520 772 350 760 170 772"
         "Q20 790 28 650T18 470 30 300 22 130Z")
PROVINCES = [("#EAF6FF", pine("#7FB8C8", WHITE), .38), ("#D4ECFA", crystal("#9FE0FF"), .46), (GRASS, tent(RED), .42), ("#8FD460", tower(STONE, BLUE, 110, 140), .44),
             ("#A8867A", volcano("#7A5A66"), .17), ("#5DB85A", tree(LEAF), .38), ("#8FD460", house(PAPER, RED), .36), (GRASS, mushroom(VIOLET), .44),
             ("#B4D870", temple(), .2), ("#C9A67A", dead_tree("#7A5A66"), .4), (SAND, palm(LEAF), .4), ("#8FD460", rock(STONE), .8),
             ("#C8DC78", pine(FIR), .38), ("#F2CF82", pyramid(), .17), (SAND, cactus(LEAF), .44)]


def banner_place(index):
    row, column = divmod(index, 5)
    return 108 + column * 158, 100 + row * 242 + column % 2 * 104


def province(index):
    def corner(column, row):
        chance = Random(column * 7 + row)
        return (-20 if column == 0 else 870 if column == 5 else 29 + column * 158 + chance.uniform(-10, 10),
                -20 if row == 0 else 810 if row == 3 else 32 + row * 242 + chance.uniform(-12, 12))

    def border(start, end):
        (x0, y0), (x1, y1), sway = corner(*start), corner(*end), 1 if start < end else -1
        return [(x0 + (x1 - x0) * t + wave, y0 + (y1 - y0) * t + wave) for t in (i / 12 for i in range(12)) for wave in [7 * sway * math.sin(t * math.tau)]]

    row, column = divmod(index, 5)
    corners = [(column, row), (column + 1, row), (column + 1, row + 1), (column, row + 1)]
    return polygon(point for i in range(4) for point in border(corners[i], corners[(i + 1) % 4]))


def land(index, ground):
    x, y = banner_place(index)
    _, landmark, size = PROVINCES[index]
    shape = f'{flat(province(index), ground)}<g stroke-dasharray="10 9">{line(province(index), WOOD, 3, .5)}</g>'
    return shape, at(x, y + (-54 if index % 5 % 2 else 160), landmark, size=size)


def inland(*parts):
    return f'<clipPath id="the-coast"><path d="{COAST}"/></clipPath><g clip-path="url(#the-coast)">{"".join(parts)}</g>'


def island():
    """The map as it is once explored; the treasures lie in the sea to its right and below."""
    chance = Random(8)
    yield fading(box(0, 0, 1008, 1016), "#5CC6EC", "#2F8FD8")
    yield line("".join(f"M{chance.uniform(0, 960):.0f} {chance.uniform(0, 1016):.0f}q10-9 20 0 10-9 20 0" for _ in range(110)), WHITE, 3, .45)
    yield line(COAST, "#A8ECF8", 64, .5) + line(COAST, WHITE, 40, .7) + line(COAST, SAND, 24)
    lands = [land(index, ground) for index, (ground, _, _) in enumerate(PROVINCES)]
    yield inland(*(shape for shape, _ in lands), *(landmark for _, landmark in lands))


def uncharted(index):
    """Lies on a province until it is explored: paper, with a sketch of what is there."""
    shape, landmark = land(index, mix("#F6E3B4", "#E4C68A", Random(index).random()))
    sepia = ".14 .44 .04 0 .42 .17 .55 .05 0 .22 .16 .52 .05 0 .08 0 0 0 1 0"
    sketch = f'<filter id="in-sepia" color-interpolation-filters="sRGB"><feColorMatrix values="{sepia}"/></filter><g filter="url(#in-sepia)">{landmark}</g>'
    row, column = divmod(index, 5)
    return [at(-column * 158, -row * 242, inland(shape, sketch))]


def trails():
    """Over the provinces: the shore, and the ways from the banners to the treasures of their row and column."""
    yield line(COAST, INK, 7)
    ways = ""
    for row in range(3):
        stops = [banner_place(row * 5 + column) for column in range(5)] + [(920, 150 + row * 242)]
        ways += "M{} {}".format(*stops[0]) + "".join(f"C{x0 + 90} {y0} {x - 90} {y} {x} {y}" for (x0, y0), (x, y) in zip(stops, stops[1:]))
    down = "".join(f"M{banner_place(column)[0]} 786v50" for column in range(5))
    yield f'<g stroke-dasharray="9 16">{line(ways, "#C8323F", 8)}{line(down, WHITE, 7)}</g>'


def assembly():
    yield '<clipPath id="panel-edge"><rect x="4" y="4" width="872" height="332" rx="30"/></clipPath><g clip-path="url(#panel-edge)">'
    yield fading(box(0, 0, 880, 340), "#35206E", "#A660ED") + glow(440, 230, 360, "#FFE9A8", .7)
    yield "".join(at(440, 300, flat("M0 0-40-520H40Z", WHITE, .1), turn=turn) for turn in range(-72, 73, 24))
    yield fading(box(0, 270, 880, 70), "#5B3AA8", "#35206E") + line("M0 270H880", INK, 5) + at(50, 290, column("#D9C8FF", 190)) + at(830, 290, column("#D9C8FF", 190))
    yield solid(box(150, 306, 580, 40), "#D9C8FF", 5) + solid(box(340, 286, 200, 60), GOLD, 5)
    yield f'</g><rect x="4" y="4" width="872" height="332" rx="30" fill="none" stroke="{INK}" stroke-width="7"/>'


def banner(cloth, *emblem):
    return [at(70, 0, solid("M-52 24H52V180L0 152-52 180Z", cloth), line("M-39 34V158L0 137 39 158V34", lit(cloth, .6), 4), shadow(box(-49, 26, 98, 14)),
               rod("M-56 20H56", WOOD, 8), both(solid(oval(58, 20, 9), GOLD, 4)), *emblem)]


def rounded(size, radius, fill, stroke, width, more=""):
    return f'<rect x="5" y="5" width="{size - 10}" height="{size - 10}" rx="{radius}" fill="{fill}" stroke="{stroke}" stroke-width="{width}"{more}/>'


if __name__ == "__main__":
    folder = Path("assets/sprites/quest_scenes")
    save(folder / "sceneQuestsMorning.svg", 1080, 800, quest_green("#2F8CF5", "#DFF6FF", BLUE, False))
    save(folder / "sceneQuestsEvening.svg", 1080, 800, quest_green("#4A3F9E", "#FFB9A0", VIOLET, True))
    save(folder / "sceneQuestsRoad.svg", 1080, 800, quest_road())
    save(folder / "sceneBounties.svg", 1080, 800, bounty_square())
    save(folder / "sceneBootcamp.svg", 1080, 800, bootcamp())
    save(folder / "sceneExploration.svg", 1080, 800, shore())
    save(folder / "explorationMap.svg", 1008, 1016, island())
    save(folder / "explorationTrails.svg", 1008, 1016, trails())
    for index in range(len(PROVINCES)):
        save(folder / f"explorationUncharted{index + 1}.svg", 220, 310, uncharted(index))
    save(folder / "bannerAssembly.svg", 880, 340, assembly())
    folder = Path("assets/sprites/quests")
    save(folder / "questPoints.svg", 128, 128, [solid(spokes(64, 64, (60, 50), 12), "#FF8A2E"), solid(oval(64, 64, 42), GOLD, 4),
                                                flat(spokes(64, 66, (34, 15), 5), LAMP), line("M36 50Q42 34 58 31", WHITE, 5, .8)])
    save(folder / "questTrack.svg", 120, 120, [rounded(120, 32, "url(#from3D5AC424316B)", INK, 6), line("M36 16H84", WHITE, 4, .3)], ' data-border="44"')
    save(folder / "explorationBanner.svg", 140, 190, banner(BLUE))
    save(folder / "explorationBannerDone.svg", 140, 190, banner(GOLD, rod("M-22 90-6 108 24 68", WHITE, 12)))
    save(folder / "explorationFlag.svg", 90, 100, [at(14, 92, flag(RED, 80))])
    save(folder / "explorationIsle.svg", 170, 96, [flat(oval(85, 50, 84, 44), WHITE, .45), solid(oval(85, 48, 72, 34), SAND, 5)])
    save(folder / "bountySeat.svg", 124, 124, [rounded(124, 22, "#E6CFA4", "#A8855A", 5, ' stroke-dasharray="14 11"'), rod("M62 40V84M40 62H84", LEAF, 12)])
    save(folder / "bountySeatGlow.svg", 148, 148, [rounded(148, 30, LAMP, "#FF8A2E", 7)])
    save(folder / "bountyStripes.svg", 960, 36, [flat("".join(f"M{x} 36l24-36h24l-24 36Z" for x in range(0, 960, 48)), WHITE, .16)])
    save(folder / "bountyPaper.svg", 160, 160, [solid("M8 8H152V126L128 152H8Z", "#FBE3AE", 5), solid("M152 126H128V152Z", "#E2BC7A", 4), solid(oval(22, 20, 9), RED, 4)], ' data-border="44"')
