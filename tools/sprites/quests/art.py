#!/usr/bin/env python3
"""Draws assets/sprites/quest_scenes and assets/sprites/quests: the places of quests, bounties and the bootcamp.

Run it from the top of the tree and commit what it wrote.
"""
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


def island():
    """The map below the banners; the treasures lie in the sea to its right and below."""
    chance = Random(8)
    yield fading(box(0, 0, 1000, 1000), "#6FD0EE", "#3AA2E0")
    yield line("".join(f"M{chance.uniform(0, 960):.0f} {chance.uniform(0, 1000):.0f}q10-9 20 0 10-9 20 0" for _ in range(90)), WHITE, 3, .5)
    coast = "M40 120Q30 26 170 36T450 30 740 40Q830 60 806 200T816 440 800 660Q770 750 600 726T300 740 70 700Q10 640 36 480T40 120Z"
    yield line(coast, WHITE, 40, .45) + solid(coast, SAND) + at(26, 22, flat(coast, lit(GRASS, .15)), size=.94)
    yield flat(oval(680, 590, 120, 96), SAND) + flat(oval(170, 140, 104, 76), "#EAF6FF")
    river = "M250 190C330 290 210 380 330 470S400 640 360 738"
    yield line(river, dim(WATER, .3), 30) + line(river, lit(WATER), 22)
    yield f'<g stroke-dasharray="2 20">{line("M110 230H700C800 300 700 420 600 430S160 400 110 520 300 680 730 660", RED, 10)}</g>'
    things = [(120, 180, pine("#7FB8C8", WHITE), .42), (200, 170, crystal("#9FE0FF"), .4), (400, 170, tent(RED), .42), (540, 190, tower(STONE, BLUE, 90, 170), .46),
              (700, 190, volcano("#7A5A66"), .24), (110, 400, tree(LEAF), .42), (190, 420, tree(FIR), .36), (420, 400, house(PAPER, RED), .36),
              (560, 390, mushroom(VIOLET), .42), (720, 400, column(BONE), .4), (762, 410, column(BONE, 150), .4), (120, 640, palm(LEAF), .46),
              (250, 620, rock(STONE), .6), (490, 620, pine(FIR), .42), (630, 620, cactus(LEAF), .4), (730, 620, skull(), .5)]
    yield from (at(x, y, thing, size=size) for x, y, thing, size in things)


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


def fog():
    balls = [(110, 150, 84), (62, 72, 52), (156, 66, 56), (54, 150, 50), (168, 156, 50), (66, 228, 56), (156, 232, 54), (110, 56, 48), (110, 246, 48)]
    return [flat(oval(*ball), "#C9D4F2") for ball in balls] + [flat(oval(x - 2, y - 7, r - 6), "#EEF2FF") for x, y, r in balls]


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
    save(folder / "explorationMap.svg", 1000, 1000, island())
    save(folder / "bannerAssembly.svg", 880, 340, assembly())
    folder = Path("assets/sprites/quests")
    save(folder / "questPoints.svg", 128, 128, [solid(spokes(64, 64, (60, 50), 12), "#FF8A2E"), solid(oval(64, 64, 42), GOLD, 4),
                                                flat(spokes(64, 66, (34, 15), 5), LAMP), line("M36 50Q42 34 58 31", WHITE, 5, .8)])
    save(folder / "questTrack.svg", 120, 120, [rounded(120, 32, "url(#from3D5AC424316B)", INK, 6), line("M36 16H84", WHITE, 4, .3)], ' data-border="44"')
    save(folder / "explorationBanner.svg", 140, 190, banner(BLUE))
    save(folder / "explorationBannerDone.svg", 140, 190, banner(GOLD, rod("M-22 90-6 108 24 68", WHITE, 12)))
    save(folder / "explorationFlag.svg", 90, 100, [at(14, 92, flag(RED, 80))])
    save(folder / "explorationFog.svg", 220, 300, fog())
    save(folder / "explorationIsle.svg", 170, 96, [flat(oval(85, 50, 84, 44), WHITE, .45), solid(oval(85, 48, 72, 34), SAND, 5)])
    save(folder / "bountySeat.svg", 124, 124, [rounded(124, 22, "#E6CFA4", "#A8855A", 5, ' stroke-dasharray="14 11"'), rod("M62 40V84M40 62H84", LEAF, 12)])
    save(folder / "bountySeatGlow.svg", 148, 148, [rounded(148, 30, LAMP, "#FF8A2E", 7)])
    save(folder / "bountyStripes.svg", 960, 36, [flat("".join(f"M{x} 36l24-36h24l-24 36Z" for x in range(0, 960, 48)), WHITE, .16)])
    save(folder / "bountyPaper.svg", 160, 160, [solid("M8 8H152V126L128 152H8Z", "#FBE3AE", 5), solid("M152 126H128V152Z", "#E2BC7A", 4), solid(oval(22, 20, 9), RED, 4)], ' data-border="44"')
