#!/usr/bin/env python3
"""Draws the scenes, posters and cards of the summons into assets/sprites/summon and summon_scenes."""
import math
import random
from pathlib import Path

SPRITES = Path(__file__).resolve().parents[2] / "assets" / "sprites"
INK = "#2A2348"
LINE = f'stroke="{INK}" stroke-width="6" stroke-linejoin="round" stroke-linecap="round"'


def save(name, width, height, parts, extra=""):
    body = "\n  ".join(parts)
    (SPRITES / f"{name}.svg").write_text(
        f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}"{extra}>\n  {body}\n</svg>\n')


def stops(colors):
    return "".join(f'<stop offset="{i / (len(colors) - 1):.2f}" stop-color="{c}"/>' for i, c in enumerate(colors))


def fall(name, *colors):
    return f'<linearGradient id="{name}" x2="0" y2="1">{stops(colors)}</linearGradient>'


def shine(name, color, strength):
    return (f'<radialGradient id="{name}"><stop offset="0" stop-color="{color}" stop-opacity="{strength}"/>'
            f'<stop offset="1" stop-color="{color}" stop-opacity="0"/></radialGradient>')


def box(x, y, width, height, fill, radius=0, extra=LINE):
    return f'<rect x="{x}" y="{y}" width="{width}" height="{height}" rx="{radius}" fill="{fill}" {extra}/>'


def oval(x, y, rx, ry, fill, extra=""):
    return f'<ellipse cx="{x:.0f}" cy="{y:.0f}" rx="{rx:.1f}" ry="{ry:.1f}" fill="{fill}" {extra}/>'


def path(way, fill, extra=LINE):
    return f'<path d="{way}" fill="{fill}" {extra}/>'


def stroke(way, color, width, opacity=1):
    return path(way, "none", f'stroke="{color}" stroke-width="{width}" stroke-linecap="round" opacity="{opacity}"')


def polar(x, y, radius, turn):
    return f"{x + radius * math.sin(turn * math.tau):.0f} {y - radius * math.cos(turn * math.tau):.0f}"


def star(x, y, radius, fill, extra="", points=5, waist=0.48):
    corners = [polar(x, y, radius * (waist if i % 2 else 1), i / points / 2) for i in range(points * 2)]
    return path("M" + " ".join(corners) + "Z", fill, extra)


def rays(x, y, count, opacity):
    way = "".join(f"M{x} {y} {polar(x, y, 1500, i / count)} {polar(x, y, 1500, (i + 0.45) / count)}Z" for i in range(count))
    return path(way, "#FFFFFF", f'opacity="{opacity}"')


def stars(seed, count, width, height):
    dice = random.Random(seed)
    for i in range(count):
        x, y, faint = dice.uniform(0, width), dice.uniform(0, height), f'opacity="{dice.uniform(0.35, 0.95):.2f}"'
        size = dice.uniform(1.5, 4)
        yield star(x, y, size * 5, "#FFF3B0", faint, 4, 0.28) if i % 6 == 0 else oval(x, y, size, size, "#FFFFFF", faint)


def trophy(x, y):
    return (f'<g transform="translate({x} {y})">' + stroke("M-24-66C-52-66-46-34-18-34M24-66C52-66 46-34 18-34", INK, 7)
            + path("M-28-76H28C28-40 18-28 6-24V-12H20V0H-20V-12H-6V-24C-18-28-28-40-28-76Z", "#FFC53A")
            + stroke("M-16-66Q-16-48-10-40", "#FFFFFF", 5, 0.8) + "</g>")


def shirt(x, y, color):
    return (box(x - 72, y - 76, 144, 160, "#B9763F", 10) + box(x - 56, y - 60, 112, 128, "#FFF4E1", 4)
            + f'<g transform="translate({x} {y})">'
            + path("M-14-42Q0-30 14-42L46-26 38-2 26-8V50H-26V-8L-38-2-46-26Z", color) + star(0, 8, 16, "#FFFFFF") + "</g>")


def office():
    parts = [fall("wall", "#1F5670", "#3E9BA0"), fall("sky", "#58AEF5", "#D9F1FF"), fall("wood", "#C98548", "#8A4F2C"),
             shine("lamp", "#FFE988", 0.6), box(0, 0, 1080, 800, "url(#wall)", 0, "")]
    parts += [box(x, 0, 30, 600, "#FFFFFF", 0, 'opacity=".05"') for x in range(10, 1080, 70)]
    parts += [box(-10, 540, 1100, 110, "#8A4F2C"), *[box(x, 562, 100, 66, "#A5643A", 6, "") for x in range(10, 1080, 120)],
              box(-10, 640, 1100, 170, "#D9A066"), *[stroke(f"M{540 + i * 90} 644 {540 + i * 150} 800", "#A5643A", 4) for i in range(-6, 7)],
              path("M330 560V350Q330 230 540 230T750 350V560Z", "#FFF4E1"), path("M352 540V352Q352 252 540 252T728 352V540Z", "url(#sky)"),
              oval(440, 330, 52, 18, "#FFFFFF"), oval(650, 360, 44, 15, "#FFFFFF"),
              path("M355 420Q540 480 725 420V500H355Z", "#7186D8", ""), path("M355 470Q540 510 725 470V537H355Z", "#5CC94A", ""),
              stroke("M540 254V538M354 400H726", INK, 16), stroke("M540 254V538M354 400H726", "#FFF4E1", 7),
              shirt(100, 370, "#FF6A4D"), shirt(980, 370, "#4CC4F5"), trophy(250, 400), trophy(830, 400),
              box(190, 400, 120, 18, "#C98548", 6), box(770, 400, 120, 18, "#C98548", 6),
              oval(540, 690, 420, 50, "#C8384F", LINE), oval(540, 690, 385, 36, "none", 'stroke="#FFC53A" stroke-width="5"'),
              box(350, 560, 380, 140, "url(#wood)", 10), box(322, 538, 436, 36, "#E2A566", 12),
              oval(540, 625, 38, 38, "#24316B", LINE), star(540, 627, 27, "#FFC53A"),
              box(372, 514, 96, 24, "#FFF4E1", 4), box(380, 494, 96, 22, "#FFFFFF", 4),
              path("M520 538 536 452H626L610 538Z", "#FFF4E1"), stroke("M550 474H606M546 492H600M543 510H572", "#675873", 5), oval(592, 518, 11, 11, "#DF3053"),
              oval(690, 470, 150, 150, "url(#lamp)"), box(684, 470, 12, 68, "#FFC53A", 4), path("M648 478Q690 410 732 478Z", "#5CC94A")]
    save("summon_scenes/sceneTransferOffice", 1080, 800, parts)


def observatory():
    parts = [fall("night", "#0D1230", "#2B1F6E", "#8A4BC9", "#8A4BC9"), fall("floor", "#4A3B94", "#1B1847"), fall("stone", "#6C5BC0", "#3A2F80"),
             shine("mist", "#4CC4F5", 0.4), shine("rose", "#FF7AD0", 0.35), shine("flame", "#FFE988", 0.7), box(0, 0, 1080, 1920, "url(#night)", 0, ""),
             oval(300, 560, 520, 330, "url(#mist)"), oval(830, 820, 480, 380, "url(#rose)"), *stars(3, 170, 1080, 1200),
             path("M0 1130 150 1010 290 1110 430 1040 620 1130 800 990 950 1090 1080 1030V1300H0Z", "#2B2468", ""),
             box(-10, 1150, 1100, 30, "#6C5BC0"), *[box(x, 1180, 30, 90, "url(#stone)", 12) for x in range(15, 1080, 68)],
             box(-10, 1264, 1100, 670, "url(#floor)")]
    parts += [oval(540, 1420, r, r * 0.24, "none", 'stroke="#FFD86A" stroke-width="5" opacity=".45"') for r in (380, 500, 660)]
    for x in (-30, 1030):
        parts += [box(x, -10, 80, 1330, "url(#stone)"), box(x - 18, 1280, 116, 56, "#6C5BC0", 8), stroke(f"M{x + 40} 0V1270", "#FFFFFF", 8, 0.14)]
    for x in (130, 950):
        parts += [oval(x, 1240, 120, 120, "url(#flame)"), box(x - 16, 1260, 32, 80, "#FFF4E1", 6), oval(x, 1344, 42, 13, "#FFB21E", LINE),
                  path(f"M{x} 1208Q{x + 26} 1248 {x} 1254Q{x - 26} 1248 {x} 1208Z", "#FFC53A", "")]
    save("summon_scenes/sceneStargazing", 1080, 1920, parts, ' data-scale="0.75"')


def stage():
    parts = [fall("night", "#0D1230", "#2B2276", "#17204A"), fall("cloth", "#8F1F45", "#D83A55"), fall("boards", "#4A3B94", "#17204A"),
             '<linearGradient id="beam" x2="0" y2="1"><stop offset="0" stop-color="#FFF3B0" stop-opacity=".3"/><stop offset="1" stop-color="#FFF3B0" stop-opacity="0"/></linearGradient>',
             shine("pool", "#FFE988", 0.45), box(0, 0, 1080, 1920, "url(#night)", 0, ""), *stars(8, 90, 1080, 1450),
             path("M60 0H160L900 1560H300Z", "url(#beam)", ""), path("M1020 0H920L180 1560H780Z", "url(#beam)", ""),
             oval(540, 1800, 900, 330, "url(#boards)", LINE), oval(540, 1600, 460, 110, "url(#pool)")]
    parts += [oval(540 + 900 * math.sin(i * 0.085), 1812 - 322 * math.cos(i * 0.085), 10, 8, "#FFE988") for i in range(-8, 9)]
    for side in ("", ' transform="matrix(-1 0 0 1 1080 0)"'):
        parts.append(f"<g{side}>" + path("M-10-10H190Q170 520 30 900Q70 1250 60 1600H-10Z", "url(#cloth)")
                     + stroke("M130 60Q110 520 16 860M60 60Q56 500 4 800M20 960Q34 1300 24 1580", INK, 7, 0.35) + box(-10, 884, 58, 30, "#FFB21E", 14) + "</g>")
    parts += [oval(x, 20, 150, 130, "#B02A4E", LINE) + stroke(f"M{x - 118} 76Q{x} 190 {x + 118} 76", "#FFB21E", 8) for x in (0, 1080, 270, 810, 540)]
    save("summon_scenes/sceneSummonStage", 1080, 1920, parts, ' data-scale="0.75"')


def peak():
    parts = [fall("dawn", "#5B3FC4", "#F27AA8", "#FFD98A"), shine("sun", "#FFFFFF", 0.9), box(0, 0, 1080, 800, "url(#dawn)", 0, ""), rays(780, 470, 16, 0.1),
             oval(780, 470, 330, 330, "url(#sun)"), *stars(5, 40, 1080, 330),
             path("M0 560 130 430 260 540 400 460 560 590 940 470 1080 400V800H0Z", "#9A62C8", "")]
    parts += [oval(x, 660 + 14 * (x % 3), 130, 60, "#FFF4F4") for x in range(0, 1180, 131)]
    for step in range(4):
        x, y = 140 + step * 150, 680 - step * 24
        parts += [box(x, y, 1020 - x, 200, "#C9BCE8", 10), box(x - 8, y - 6, 1036 - x, 22, "#FFF4E1", 8)]
    save("summon_scenes/sceneHeroGrowth", 1080, 800, parts)


def poster(name, light, middle, dark):
    parts = [fall("ground", light, middle, dark), shine("sun", "#FFFFFF", 0.8), f'<clipPath id="inside">{box(8, 8, 784, 924, "#000", 46, "")}</clipPath>',
             '<g clip-path="url(#inside)">', box(0, 0, 800, 940, "url(#ground)", 0, ""), rays(400, 480, 18, 0.13), oval(400, 480, 360, 340, "url(#sun)"),
             *stars(len(name), 42, 800, 680), oval(400, 800, 560, 150, dark, LINE), oval(400, 720, 330, 44, "#FFFFFF", 'opacity=".16"'),
             box(0, 750, 800, 200, INK, 0, 'opacity=".5"'), "</g>",
             box(14, 14, 772, 912, "none", 42, f'stroke="{INK}" stroke-width="26"'), box(14, 14, 772, 912, "none", 42, 'stroke="#FFD86A" stroke-width="12"')]
    save(f"summon_scenes/poster{name}", 800, 940, parts, ' data-scale="0.75"')


def card_back(name, rim, ground, emblem=("#FFE988", "#E8961A")):
    parts = [fall("rim", *rim), fall("ground", *ground), fall("emblem", *emblem), shine("light", "#FFFFFF", 0.4),
             f'<clipPath id="inside">{box(24, 24, 272, 400, "#000", 20, "")}</clipPath>',
             box(4, 4, 312, 440, "url(#rim)", 36, f'stroke="{INK}" stroke-width="8"'), box(24, 24, 272, 400, "url(#ground)", 20),
             f'<g clip-path="url(#inside)">{rays(160, 224, 14, 0.09)}{oval(160, 224, 170, 200, "url(#light)")}</g>',
             path("M160 70 270 224 160 378 50 224Z", "none", f'stroke="{emblem[0]}" stroke-width="4" opacity=".7"'),
             oval(160, 224, 80, 80, "url(#emblem)", LINE), oval(160, 224, 62, 62, ground[1], LINE), star(160, 227, 54, "url(#emblem)", LINE),
             *[star(x, y, 20, emblem[0], "", 4, 0.3) for x in (58, 262) for y in (60, 388)], stroke("M16 70V44Q16 16 44 16H90", "#FFFFFF", 5, 0.8)]
    save(f"summon/summonCardBack{name}", 320, 448, parts, ' data-scale="1.5"')


def cards():
    gold = ("#FFE988", "#E8961A")
    card_back("", gold, ("#3B55C9", "#1B2460"))
    card_back("Common", ("#C9DCCD", "#6E9679"), ("#4C6E66", "#263B45"), ("#E9EEF2", "#9AA6B5"))
    card_back("Rare", ("#C9F4FF", "#2F9BE8"), ("#2C8DF0", "#1A3FA0"))
    card_back("Elite", gold, ("#C064FF", "#5A1FB0"))
    save("summon/summonCardFrame", 320, 448, [box(14, 14, 292, 420, "none", 28, f'stroke="{INK}" stroke-width="28"'),
                                              box(15, 15, 290, 418, "none", 27, 'stroke="#FFFFFF" stroke-width="15"')], ' data-scale="1.5"')
    save("summon/summonCardAura", 372, 468, ['<filter id="soft" x="-50%" y="-50%" width="200%" height="200%"><feGaussianBlur stdDeviation="18"/></filter>',
                                             box(54, 54, 264, 360, "#FFFFFF", 36, 'filter="url(#soft)"')], ' data-scale="0.5"')


def crystal():
    save("summon_scenes/crystalBall", 560, 720, [
        fall("gold", "#FFE988", "#D98214"), f'<radialGradient id="glass" cy=".6">{stops(["#C9F4FF", "#6F8CF5", "#4A2FB0"])}</radialGradient>',
        oval(280, 690, 230, 26, INK, 'opacity=".45"'), box(90, 640, 380, 54, "#6C5BC0", 18), path("M130 644Q220 610 200 520H360Q340 610 430 644Z", "url(#gold)"),
        oval(280, 280, 268, 268, "url(#glass)", LINE), '<g transform="translate(110 100)">', *stars(2, 30, 340, 340), "</g>",
        path("M70 440Q280 590 490 440Q480 520 380 562H180Q80 520 70 440Z", "url(#gold)"), star(280, 596, 30, "#4CC4F5", LINE, 4, 0.55),
        stroke("M62 220Q90 96 210 56", "#FFFFFF", 20, 0.7), stroke("M500 300Q496 360 466 400", "#FFFFFF", 10, 0.35)])


if __name__ == "__main__":
    for draw in (office, observatory, stage, peak, cards, crystal):
        draw()
    poster("Default", "#3B2C9E", "#7A52E0", "#2B2276")
    poster("Friend", "#C42F76", "#FF7FAE", "#8A2460")
    poster("Nature", "#1F7A4A", "#6FD052", "#1B5E3A")
    poster("Fire", "#B0243A", "#FF8040", "#7A1F35")
    poster("Ice", "#1C5FC4", "#5CD0F8", "#1B4690")
    poster("Electro", "#C46A10", "#FFCB3A", "#7A4420")
