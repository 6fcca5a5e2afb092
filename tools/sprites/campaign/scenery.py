"""What stands in the chapters' landscapes. Everything stands on (0, 0); y grows downwards."""
from drawing import *

WOOD, BONE, GOLD, LAMP, RED, BLUE = "#A8693F", "#F4EBD3", "#FFC233", "#FFE27A", "#E8473F", "#3F8CF0"


def crown(color, balls):
    """Foliage or a cloud of smoke: balls with one outline around them all."""
    return ("".join(line(oval(*ball), INK, 12) for ball in balls)
            + "".join(flat(oval(*ball), dim(color, .18)) for ball in balls)
            + "".join(flat(oval(x - r * .08, y - r * .14, r * .84), color) for x, y, r in balls)
            + "".join(flat(oval(x - r * .28, y - r * .45, r * .36, r * .24), lit(color), .8) for x, y, r in balls))


def tree(color):
    return (solid("M-26 0Q-12-50-16-130H16Q12-50 28 0Z", WOOD)
            + crown(color, [(0, -232, 66), (-58, -170, 58), (58, -172, 56), (0, -150, 58)]))


def pine(color, snow=None):
    tiers = ""
    for y, r in ((-34, 96), (-106, 76), (-176, 54)):
        tiers += solid(f"M0 {y - 124}L{r} {y}Q0 {y + 26} {-r} {y}Z", color) + shadow(f"M0 {y - 124}L{r} {y}L14 {y + 12}Z")
    cap = flat("M0-296 27-236 12-244 0-228-12-244-27-236Z", snow) if snow else ""
    return solid(box(-14, -40, 28, 40), WOOD) + tiers + cap


def dead_tree(color):
    return (rod("M0-110Q-50-130-74-200M-52-156-98-160M4-150Q50-170 62-240M44-190 88-204M0-170Q-14-230-4-280", color, 12)
            + solid("M-32 0Q-8-50-14-180H12Q12-50 36 0Z", color))


def palm(color):
    leaves = "".join(at(24, -232, solid("M0 0Q60-56 130 6Q64-14 0 0Z", color), turn=turn, flip=flip)
                     for turn, flip in ((-40, False), (0, False), (34, False), (40, True), (0, True), (-34, True)))
    return solid("M-18 0Q-16-130 14-232H34Q10-130 18 0Z", WOOD) + leaves


def cactus(color):
    return rod("M-56-150v36q0 26 50 26M56-186v40q0 28-50 28", color, 28) + solid(arch(0, 0, 54, 230), color) + line(
        "M-8-196V-24M10-180V-40", dim(color), 4, .6)


def rock(color):
    return solid("M-70 0-58-48-18-78 36-66 72-22 66 0Z", color) + shadow("M36-64 70-22 64-2H4L18-36Z")


def bush(color):
    return crown(color, [(0, -50, 46), (-50, -28, 34), (50, -28, 36), (0, -24, 32)])


def crystal(color):
    def shard(x, height, turn):
        return at(x, 0, solid(f"M-24 0-32 {40 - height} 0 {-height} 32 {40 - height} 24 0Z", color),
                  flat(f"M0 {6 - height}-26 {42 - height}-20-4H-2Z", WHITE, .45), turn=turn)
    return shard(-34, 130, -22) + shard(36, 150, 20) + shard(0, 230, 0)


def mushroom(color):
    spots = "".join(flat(oval(*spot), WHITE, .85) for spot in ((-52, -176, 16, 12), (6, -208, 20, 13), (58, -170, 14, 11)))
    return (glow(0, -150, 170, color, .45) + solid("M-34 0Q-14-70-22-150H22Q16-70 36 0Z", BONE)
            + solid("M-108-142C-100-270 100-270 108-142Q0-112-108-142Z", color) + spots)


def flame(color="#FF7A2E"):
    return (glow(0, -50, 120, color, .7) + solid("M0 0C-64 0-56-62-30-88Q-28-66-16-62-26-112 10-146 12-104 38-76 66-10 0 0Z", color)
            + flat("M0-6C-34-8-24-46 0-76 30-44 32-8 0-6Z", LAMP))


def lantern(color=LAMP):
    return (glow(0, -214, 130, color, .8) + rod("M0 0V-180M-18 0H18", "#4A4470", 8)
            + solid("M-16-184-26-240H26L16-184Z", color) + solid("M-34-240 0-266 34-240Z", "#4A4470"))


def grave(color):
    return at(0, 0, solid(arch(0, 0, 84, 120), color), line("M0-92V-36M-20-72H20", dim(color, .45), 9), turn=-6)


def reeds(color):
    stalks = ((-30, -120), (4, -160), (38, -110))
    return "".join(rod(f"M{x // 3} 0Q{x // 2} {y // 2} {x} {y}", color, 5) + solid(oval(x, y - 12, 10, 26), WOOD, 5)
                   for x, y in stalks)


def column(color, height=240):
    return (solid(box(-24, -height, 48, height), color) + line(f"M-8 {20 - height}V-20M9 {20 - height}V-20", dim(color), 4, .6)
            + solid(box(-36, -height - 8, 72, 22), color) + solid(box(-36, -20, 72, 20), color))


def cog(color, r=70):
    return solid(spokes(0, -r * .8, (r, r, r * .78, r * .78), 10), color) + solid(oval(0, -r * .8, r * .3), dim(color, .45))


def skull(color=BONE):
    return (solid("M-30 0V-20C-78-44-56-112 0-112S78-44 30-20V0Z", color) + both(flat(oval(23, -56, 15, 17), INK))
            + flat("M0-42 8-26H-8Z", INK) + line("M-10 0V-14M10 0V-14", INK, 4))


def flag(color, height=110):
    return rod(f"M0 0V{-height}", BONE, 3) + solid(f"M2 {-height}q30-6 66 20-36 6-66 24Z", color, 5)


def bolt(color=LAMP):
    return glow(0, -100, 150, color, .6) + solid("M14-210-46-92H-6L-24 0 50-124H8L44-210Z", color, 5)


def ball():
    return solid(oval(0, -32, 32), "#F4F6FF", 5) + flat(spokes(0, -32, (13,), 5), INK) + line(
        "M0-44V-62M12-36 29-42M8-22 19-8M-8-22-19-8M-12-36-29-42", INK, 4)


def windows(x, y, columns, rows, step=40):
    return flat("".join(box(x + c * step, y + r * step * 1.2, step / 2, step * .62)
                        for c in range(columns) for r in range(rows) if (c * 3 + r * 5 + x) % 7), LAMP)


def tower(color, roof, width, height):
    r = width / 2
    return (solid(box(-r, -height, width, height), color) + shadow(box(r * .4, -height, r * .6, height))
            + solid(f"M{-r - 16} {-height} 0 {-height - width * 1.1:.0f} {r + 16} {-height}Z", roof)
            + solid(arch(0, 84 - height, 30, 56), LAMP, 5))


def tent(color):
    stripes = flat("M0-228-62-120H-22ZM0-228 22-120H62Z", BONE)
    return (solid(box(-96, -122, 192, 122), BONE) + solid("M-44 0 0-104 44 0Z", "#FFB14A")
            + solid("M0-236Q50-160 118-122 80-92 40-116 0-92-40-116-80-92-118-122-50-160 0-236Z", color) + stripes
            + at(0, -232, flag(GOLD, 60)))


# The landmarks: about 430 high.

def clubhouse():
    return (at(-250, -10, tree("#3FA85A"), size=1.35) + at(260, -10, pine("#2F9160"), size=1.4)
            + solid(box(-210, -210, 420, 210), "#FFF0D2") + shadow(box(-210, -210, 420, 40))
            + solid("M-250-196-186-310H186L250-196Z", RED) + line("M-220-234H220M-200-272H200", dim(RED), 4, .7)
            + solid("M-84 0V-300L0-372 84-300V0Z", "#FFF6E4") + rod("M-104-286 0-378 104-286", RED, 18)
            + at(0, -226, ball(), size=1.25) + solid(arch(0, 0, 84, 140), BLUE) + at(0, -388, flag(BLUE, 66))
            + both(solid(box(116, -150, 62, 76), "#9FE0FF"), line("M147-150v76M116-112h62", INK, 4)))


def volcano(color, lava="#FF8A2E"):
    return (glow(0, -340, 300, lava, .8) + crown(mix(color, "#B9A8B8", .55), [(70, -480, 54), (10, -440, 46), (130, -500, 40), (-14, -392, 34)])
            + solid("M-420 0Q-170-130-84-350Q0-326 84-350 170-130 420 0Z", color) + shadow("M84-350Q170-130 420 0H90Q100-170 40-340Z")
            + solid("M-84-350Q0-380 84-350L108-290Q84-270 70-296 62-190 36-200 16-210 18-280-6-250-22-286-40-150-66-166-84-180-70-290-92-270-106-292Z", lava)
            + flat(oval(0, -348, 60, 10), LAMP))


def burning_hills():
    hills = ((-290, 190, .9), (300, 220, 1), (0, 300, 1.35))
    return "".join(at(x, 6 - h, flame(), size=s) + solid(f"M{x - 300} 0Q{x - 110} {-h} {x} {-h}T{x + 300} 0Z", "#A04A48")
                   + shadow(f"M{x} {-h}Q{x + 110} {-h} {x + 300} 0H{x + 90}Q{x + 90} {-h * .7} {x} {-h}Z")
                   + at(x - 70, -h * .55, flame(), size=.45) for x, h, s in hills)


def mouth_of_fire():
    jaws = "M-110 0Q-120-150 0-150T110 0Z"
    return (volcano("#54405E", "#FF5A2E") + glow(0, -70, 220, "#FF7A2E") + solid(jaws, "#FF9A2E")
            + both(solid("M10-150 32-100 56-140 78-84 96-104Q70-152 10-150Z", BONE, 5), solid("M118-216 50-184 106-172Z", LAMP, 5)))


def dark_gate():
    stone = "#5A5490"
    return (glow(0, -150, 300, "#B07BFF", .7) + solid(box(-170, -290, 340, 290), stone) + solid(arch(0, 0, 190, 240), "#8A55E8")
            + line("M-56 0V-216M-19 0V-236M19 0V-236M56 0V-216M-92-170H92M-92-100H92", INK, 7)
            + both(at(200, 0, tower(stone, "#3A3068", 104, 320))) + at(0, -268, skull(), size=.8))


def city():
    houses = ((-330, 110, 230, "#5E6FD0"), (230, 120, 260, "#6A62C8"), (-220, 130, 330, "#7A6AD8"), (100, 130, 310, "#4F86D8"))
    return ("".join(solid(box(x, -h, w, h), c) + windows(x + 16, 22 - h, 3, h // 52, 36) for x, w, h, c in houses)
            + solid("M-80 0-26-350H26L80 0Z", "#8FA0E0") + line("M-66-90 52-170-40-250 28-320M66-90-52-170 40-250-28-320", INK, 5)
            + glow(0, -390, 190, "#8FF0FF") + solid(oval(0, -384, 48), "#9FF4FF")
            + both(line("M58-396 104-424 122-384 186-416", WHITE, 7)))


def stilt_hut():
    vines = "".join(rod(f"M{x} {y}q-10 50 0 {n}", "#7FC04E", 9) for x, y, n in ((-350, -250, 120), (-300, -230, 150), (-210, -240, 110)))
    bubbles = "".join(flat(oval(*b), "#D8FF9A", .6) + line(oval(*b), WHITE, 3, .8) for b in ((150, -400, 20), (190, -450, 28), (140, -490, 14)))
    return (vines + at(-280, 0, tree("#4F9A4A"), size=1.45) + rod("M-70 0V-140M170 0V-140M50 0V-140M-70-30 170-120", WOOD, 14)
            + solid(box(-90, -270, 280, 140), "#B98A52") + solid(box(124, -372, 44, 90), "#7A7490")
            + solid("M-136-250Q-20-310 40-410 110-310 234-250 50-216-136-250Z", "#C9B04E")
            + solid(oval(110, -184, 28), LAMP) + solid(arch(-6, -130, 64, 90), "#5A3A3A") + bubbles)


def glacier():
    peaks = ((-260, 190, 290), (270, 200, 320), (0, 240, 440))
    return "".join(at(x, 0, solid(f"M{-w} 0 {-w * .5:.0f} {-h * .62:.0f} {-w * .3:.0f} {-h * .56:.0f} 0 {-h} {w * .55:.0f} {-h * .55:.0f} {w} 0Z", "#A8E4FF"),
                      flat(f"M0 {6 - h} {w * .53:.0f} {-h * .55:.0f} {w - 6} 0H20L-14 {-h * .5:.0f}Z", "#4F8FE0", .5),
                      flat(f"M0 {8 - h} 46 {74 - h} 14 {62 - h}-6 {96 - h}-26 {76 - h}Z", WHITE))
                   for x, w, h in peaks) + line("M-380-400q90-40 170-6t60-40M150-430q80 30 150 0t70 20", WHITE, 8, .7)


def viper():
    stone = "#4FB89A"
    return (solid(box(-190, -60, 380, 60), "#D9A45E") + solid(oval(0, -92, 160, 44), stone) + solid(oval(0, -142, 118, 38), stone)
            + solid("M-44-150C-50-220-140-250-132-330S-40-420 0-420 124-410 132-330 50-220 44-150Z", stone)
            + solid("M-28-150Q-60-270-40-340H40Q60-270 28-150Z", GOLD, 5) + line("M-36-200H36M-42-236H42M-44-272H44", dim(GOLD), 5)
            + line("M0-310v40l-12 14M0-270l12 14", RED, 7) + solid("M-62-384Q0-450 62-384 54-320 0-304-54-320-62-384Z", stone)
            + both(solid("M44-388 14-370 40-360Z", RED, 4)))


def shield(color):
    return solid("M-34-40H34V0Q34 30 0 46-34 30-34 0Z", color, 5) + flat(spokes(0, -2, (20, 9), 5), GOLD)


def temple():
    marble = "#F6EEDD"
    return (flat(box(-230, -290, 460, 260), "#7A6494") + "".join(at(x, -44, column(marble)) for x in (-220, -132, -44, 44, 132, 220))
            + solid(box(-270, -48, 540, 26), marble) + solid(box(-300, -24, 600, 26), marble) + solid(box(-268, -322, 536, 36), marble)
            + solid("M-288-322 0-440 288-322Z", marble) + flat("M-200-336 0-418 200-336Z", BLUE) + at(0, -368, shield(RED))
            + both(at(176, -220, shield(BLUE), size=.8), at(88, -220, shield(RED), size=.8)))


def church():
    stone = "#8A88B8"
    return (solid(box(-60, -200, 320, 200), stone) + solid("M-70-196-30-296H236L284-196Z", "#4A3F7E")
            + "".join(solid(arch(x, -70, 44, 96), "#9FFFC8") for x in (50, 130, 206))
            + at(-110, 0, tower(stone, "#4A3F7E", 130, 290), solid(arch(0, 0, 70, 120), "#4A3048"))
            + glow(170, -380, 90, "#C8FFE8", .6)
            + solid("M136-336V-390a34 34 0 0 1 68 0v54l-17-12-17 14-17-14Z", "#EFFFF8", 5) + flat(oval(158, -390, 5, 8) + oval(182, -390, 5, 8), INK))


def fortress():
    ice = "#BFE8FF"
    return (at(0, 0, tower(ice, "#4F8FE8", 130, 300)) + solid("M-250 0V-190" + "h36v26h30v-26" * 7 + "h38V0Z", ice)
            + line("M-230-120h70M120-70h80M-190-56h70M100-124h50", "#6FA8E0", 5) + solid(arch(0, 0, 120, 140), "#3A58B0")
            + both(at(260, 0, tower(ice, "#4F8FE8", 96, 250))))


def mesas():
    stone = "#DD7A48"
    return (solid("M-330 0-290-300-240-370H150L220-310 270 0H130L104-190Q-20-300-150-190L-180 0Z", stone)
            + shadow("M150-368 218-310 266 0H196L170-290Z") + line("M-280-290H-110M40-320H190M-296-180h100M130-140h100M-306-90h110", dim(stone), 7, .6)
            + solid("M300 0 320-200H400L440 0Z", stone))


def clock_tower():
    brick = "#C98A5E"
    return (at(-170, -150, cog(GOLD, 120)) + at(170, -190, cog("#5FB8B0", 96))
            + both(solid(box(110, -180, 210, 180), "#A8706A"), solid("M96-180 140-240H290L336-180Z", "#3F8F96"), windows(138, -150, 4, 2, 44))
            + solid(box(-84, -350, 168, 350), brick) + shadow(box(44, -350, 40, 350)) + solid("M-106-350Q-30-380 0-452 30-380 106-350Z", "#3F8F96")
            + solid(oval(0, -266, 68), GOLD) + solid(oval(0, -266, 52), BONE, 4) + line("M0-302V-266L26-250", INK, 8))


def toadstools():
    return at(-230, 0, mushroom("#4FD8D0"), size=1.25, turn=-8) + at(240, 0, mushroom("#FF8A5C"), size=1.15, turn=9) + at(0, 0, mushroom("#E050C8"), size=1.8)


def night_camp():
    return (at(-230, 0, pine("#2F6A86", WHITE), size=1.3) + at(250, 0, pine("#2F6A86", WHITE), size=1.15) + glow(0, -140, 260, LAMP, .5)
            + solid("M-140 0V-200L0-310 140-200V0Z", WOOD) + line("M-138-50H138M-138-100H138M-138-150H138", dim(WOOD), 5)
            + rod("M-172-184 0-318 172-184", "#F0F6FF", 30) + solid(oval(0, -216, 30), LAMP) + both(solid(box(50, -140, 56, 60), LAMP)))


def pyramid():
    stone = "#E8B860"
    steps = "".join(solid(f"M{-w} {-y} {24 - w} {-y - 68}H{w - 24}L{w} {-y}Z", stone) + shadow(box(w - 76, -y - 66, 54, 64))
                    for y, w in ((0, 330), (68, 270), (136, 210), (204, 150)))
    return (glow(0, -380, 220, LAMP) + solid(spokes(0, -376, (82, 56), 12), GOLD) + solid(oval(0, -376, 44), "#FF8A2E") + steps
            + solid(box(-70, -334, 140, 62), stone) + flat(arch(0, -274, 44, 46), INK) + solid("M-70 0-40-272H40L70 0Z", lit(stone))
            + line("".join(f"M{-62 + i * 3} {-30 - i * 30}H{62 - i * 3}" for i in range(8)), dim(stone), 4))


def market():
    return (at(-250, -300, bolt(), turn=8) + at(240, -290, bolt(), size=.8, flip=True) + at(0, 0, tent("#8A55E8"), size=1.45)
            + at(-260, 0, tent(RED)) + at(260, 0, tent("#2FB5A6")))


def elder_tree():
    balls = [(0, -440, 100), (-140, -400, 92), (140, -400, 92), (-260, -330, 76), (260, -330, 76), (-110, -320, 70), (110, -320, 70), (0, -340, 70)]
    return (solid("M-200 0Q-80-50-84-180L-190-310H190L84-180Q80-50 200 0Z", "#8A5A3F") + line("M-56-230Q-40-120-90-30M56-220Q44-120 96-26", "#5A3A3A", 6)
            + glow(0, -170, 110, "#9FFFD8", .8) + line("M0-170a12 12 0 1 1 14-14 26 26 0 1 1-34-24", "#E8FFF4", 7) + crown("#2FA872", balls)
            + "".join(glow(x, y, 34, LAMP) + flat(oval(x, y, 8), WHITE) for x, y in ((-220, -236), (-140, -216), (170, -224), (270, -230))))


def bones():
    ribs = "".join(rod(f"M{x + 30} 0Q{x - 70} {-h * .6:.0f} {x + 20} {-h}Q{x + 90} {-h * .7:.0f} {x + 84} {-h * .4:.0f}", BONE, 20)
                   for x, h in ((-20, 350), (80, 340), (180, 290), (270, 210)))
    return (ribs + rod("M-120-290Q60-440 300-220L400-20", BONE, 26)
            + at(-210, 0, both(solid("M36-96Q96-100 84-164 74-124 24-112Z", "#C9B48A", 3)), skull(), size=2.5, turn=-7))


def stadium():
    mast = (flat("M290-400-60-150 190-60Z", WHITE, .16) + rod("M310 0V-380", "#8A94C8", 10) + glow(300, -404, 120, WHITE, .9)
            + at(300, -404, solid(box(-50, -30, 100, 60), "#FFF6C8"), line("M-17-30v60M17-30v60M-50 0H50", INK, 4), turn=-14))
    return (solid(oval(0, -270, 300, 62), "#5A4BC9") + flat(oval(0, -252, 250, 40), LAMP, .7) + both(mast)
            + solid("M-300-270Q0-170 300-270L262 0H-262Z", "#E8E4FA") + line("M-292-236Q0-140 292-236", RED, 20)
            + "".join(solid(arch(x, -50 - x * x / 1400, 46, 84), LAMP, 5) for x in range(-210, 211, 70))
            + glow(0, -330, 150, GOLD) + solid(spokes(0, -310, (84, 40), 5), GOLD))
