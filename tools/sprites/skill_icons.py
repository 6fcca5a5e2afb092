#!/usr/bin/env python3
"""Draws assets/sprites/skills: one icon for each row of ICONS, put together from the motifs below.

A new skill gets a row; then run this from the top of the tree and commit what it wrote.
"""
import math
from pathlib import Path

INK = "#2A2348"

# Ground (light, dark), then what motifs are painted with (light, main).
PALETTES = {
    "fire": ("#E8573F", "#7A2140", "#FFF0A8", "#FF9F2E"),
    "ice": ("#3FA4E8", "#23408F", "#FFFFFF", "#9FE6FF"),
    "nature": ("#3FA552", "#1B5545", "#EFFFB8", "#9BE04F"),
    "electro": ("#D98A1E", "#5B3470", "#FFFFFF", "#FFE04A"),
    "light": ("#E9C77B", "#9A6240", "#FFFFFF", "#FFE9A0"),
    "dark": ("#7B4BD0", "#271B58", "#F5DFFF", "#C78BFF"),
    "might": ("#D9466B", "#5E1F52", "#FFF4E1", "#FFC53A"),
    "guard": ("#5F7FD8", "#28306E", "#FFFFFF", "#C3CFEA"),
    "spirit": ("#2FB5A6", "#1C4A70", "#FFFFFF", "#FFE27A"),
}
BODY, STEEL, WOOD, GOLD, RED = "url(#body)", "url(#steel)", "#B9773F", "#FFC53A", "#F2564A"


def shape(path, fill=BODY):
    return f'<path d="{path}" fill="{fill}"/>'


def disc(x, y, radius, fill=BODY):
    return f'<circle cx="{x}" cy="{y}" r="{radius}" fill="{fill}"/>'


def plain(path, fill="#FFFFFF", opacity=1):
    return f'<path d="{path}" fill="{fill}" fill-opacity="{opacity}" stroke="none"/>'


def line(path, color=INK, width=4):
    return f'<path d="{path}" fill="none" stroke="{color}" stroke-width="{width}"/>'


def rod(path, color=BODY, width=7):
    return line(path, INK, width + 10) + line(path, "LIGHT" if color == BODY else color, width)


def spikes(count, outer, inner):
    corners = []
    for i in range(2 * count):
        radius, angle = inner if i % 2 else outer, math.pi * i / count
        corners.append(f"{radius * math.sin(angle):.1f} {-radius * math.cos(angle):.1f}")
    return "M" + " ".join(corners) + "Z"


FLAKE = "".join(f"M0 0 {40 * s:.0f} {40 * c:.0f}M{36 * s + 12 * c:.0f} {36 * c - 12 * s:.0f} {24 * s:.0f} {24 * c:.0f} "
                f"{36 * s - 12 * c:.0f} {36 * c + 12 * s:.0f}"
                for s, c in ((math.sin(i * math.pi / 3), math.cos(i * math.pi / 3)) for i in range(6)))

# Each stands upright around (0, 0), about 90 high.
MOTIFS = {
    "arrow": rod("M0-20V38", WOOD, 5) + shape("M0 24-13 34V48L0 40 13 48V34Z") + shape("M0-50 16-18 0-24-16-18Z", STEEL),
    "sword": shape("M0-52 11-38V18H-11V-38Z", STEEL) + line("M0-34V12", "#8E9BC4", 3) + rod("M0 26V42", WOOD, 6)
    + rod("M-19 21H19", GOLD) + disc(0, 46, 6, GOLD),
    "knife": shape("M0-48C16-28 15-6 10 12H-10C-15-6-16-28 0-48Z", STEEL) + line("M0-28V8", "#8E9BC4", 3)
    + rod("M0 18V36", "MAIN", 7) + rod("M-13 14H13", GOLD, 5),
    "spear": shape("M0-54 14-24 7 30 0 52-7 30-14-24Z") + plain("M0-47 11-24 0 44Z", "MAIN") + line("M-12-23 0-16 12-23", INK, 3),
    "shard": shape("M0-44 22-10 12 34 0 44-12 34-22-10Z") + plain("M0-39 19-10 10 32 0 40Z", "MAIN") + line("M-20-10 0 0 20-10M0 0V42", INK, 3),
    "scythe": rod("M22-38 8 46", WOOD, 6) + shape("M28-42C0-52-36-36-46 2-28-18-4-24 25-20Z", STEEL) + disc(23, -32, 6),
    "hammer": rod("M0-12V44", WOOD, 8) + shape("M-32-42H32V-6H-32Z", STEEL) + shape("M-9-45H9V-3H-9Z"),
    "anvil": shape("M-46-22H38V-4C22-2 16 4 16 12L30 24V34H-26V24L-12 12C-12 2-36 0-46-22Z", STEEL) + line("M-24-13H28", "#FFFFFF"),
    "wrench": shape("M-9-46C-32-38-30-10-8-4V38A8 8 0 0 0 8 38V-4C30-10 32-38 9-46V-26H-9Z", STEEL) + line("M0 8V32", "MAIN", 5),
    "bullet": shape("M0-34C12-24 13-12 13-4H-13C-13-12-12-24 0-34Z", STEEL) + shape("M-13-4H13V32H-13Z") + line("M-13 23H13", INK, 3),
    "bolt": shape("M16-48-28 8H-4L-14 48 28-12H4Z"),
    "flame": shape("M2-46C8-22 36-12 33 16 31 35 16 44 0 44S-31 35-33 16C-34 0-25-6-21-20-14-15-12-9-11-3-1-13 5-27 2-46Z", "#FF8A2E")
    + plain("M1 0C4 14 18 16 16 29 15 37 8 40 0 40S-16 36-16 27C-16 17-2 13 1 0Z", "#FFF0A8"),
    "comet": shape("M-24-16C-28 8-16 22-20 42L-7 26 0 56 8 26 20 42C16 22 28 8 24-16Z", "MAIN") + disc(0, -20, 25)
    + line("M-14-24A15 15 0 0 1-2-35", "#FFFFFF", 5),
    "ball": disc(0, 0, 32) + line("M-21-6A22 22 0 0 1-5-21", "#FFFFFF", 6) + line("M6 20A22 22 0 0 0 20 6", "DEEP", 4),
    "flake": rod(FLAKE, BODY, 5),
    "peak": shape("M-46 36-8-42 10-8 20-20 46 36Z", "#8FB4E6") + shape("M-8-42 10-8 0 2-8-8-16 4-25-7Z", "#FFFFFF"),
    "wave": shape("M-46 34C-40-6-22-36 8-36 28-36 40-22 38-8 28-18 10-14 10 2 10 18 28 26 46 22V34Z", "#6FD3FF")
    + shape("M-22-20C-12-38 30-48 38-8 30-16 22-16 16-12 14-22 4-24-2-18-6-26-16-24-22-20Z", "#FFFFFF"),
    "leaf": shape("M0-46C34-22 36 22 0 34-36 22-34-22 0-46Z") + line("M0 48V-22M0 18 15 4M0 6-14-8"),
    "seed": shape("M0-20C-6-40 8-48 22-46 22-32 14-24 0-20Z") + shape("M0-22C26-10 28 32 0 38-28 32-26-10 0-22Z", "#D9A05B") + line("M-11 14Q-12 0-4-8", "#FFE9C4"),
    "vine": rod("M0 48C-30 22 28 4 12-24 4-38-16-32-12-18", "MAIN") + shape("M-7 24C-14 4-30 4-38 10-32 26-18 30-7 24Z") + shape("M15-4C22-22 36-22 44-16 38 0 26 2 15-4Z"),
    "flower": "".join(disc(round(23 * math.sin(i * 1.2566)), round(-23 * math.cos(i * 1.2566)), 17, "#FFB8DE") for i in range(5)) + disc(0, 0, 13, GOLD),
    "drop": shape("M0-42C12-18 28-4 28 14A28 28 0 0 1-28 14C-28-4-12-18 0-42Z", RED) + line("M-16 14Q-16 2-8-8", "#FFFFFF", 5),
    "spark": shape("M0-44Q7-7 40 0 7 7 0 44-7 7-40 0-7-7 0-44Z"),
    "star": shape(spikes(5, 44, 21)),
    "sun": shape(spikes(10, 47, 29), GOLD) + disc(0, 0, 23),
    "burst": shape(spikes(8, 48, 26), "MAIN") + plain(spikes(8, 29, 15), "LIGHT"),
    "beam": plain("M-9-50H9L30 60H-30Z", "#FFFFFF", .6) + plain("M-4-50H4L13 60H-13Z"),
    "slash": shape("M-44 20C-36-34 36-34 44 20 26-10-26-10-44 20Z"),
    "cloud": shape("M-26 20A18 18 0 0 1-26-15 24 24 0 0 1 18-19 20 20 0 0 1 26 20Z", STEEL),
    "swirl": rod("M0 0C8-8 16 4 6 13-8 24-26 6-18-11-8-32 26-30 33-3 38 20 18 40-8 38", BODY, 7),
    "eye": shape("M-44 0Q0-44 44 0 0 44-44 0Z", "#FFFFFF") + disc(0, 0, 17, "MAIN") + disc(0, 0, 5, INK),
    "bat": shape("M0-8 9-20 11-6C22-20 38-22 50-8 40-6 36 2 36 12 28 4 22 8 18 18 10 12 4 16 0 26-4 16-10 12-18 18-22 8-28 4-36 12-36 2-40-6-50-8-38-22-22-20-11-6L-9-20Z")
    + plain("M-7 0-2 3-7 5ZM7 0 2 3 7 5Z", INK),
    "skull": shape("M-17 36V22C-46 8-36-38 0-38S46 8 17 22V36Z") + disc(-13, -3, 7, INK) + disc(13, -3, 7, INK) + line("M-6 35V26M6 35V26"),
    "ghost": shape("M-28 38V-10A28 28 0 0 1 28-10V38L14 27 0 38-14 27Z") + disc(-10, -12, 3, INK) + disc(10, -12, 3, INK) + disc(0, 7, 5, INK),
    "note": shape("M-16-30 30-42V22H22V-22L-8-14V32H-16Z") + disc(-21, 31, 13) + disc(17, 21, 13),
    "sound": rod("M-14 14Q0 2 14 14M-27-4Q0-26 27-4M-38-22Q0-54 38-22", BODY, 5),
    "horn": shape("M-38-8H-20L26-34V34L-20 10H-38Z") + shape("M22-38H34V38H22Z", "#FFF4E1") + shape("M-24 10H-10L-6 32H-20Z", WOOD),
    "heart": shape("M0 40C-56 0-40-40-16-34-8-32-3-26 0-20 3-26 8-32 16-34 40-40 56 0 0 40Z", RED) + line("M-27-8Q-28-20-18-23", "#FFFFFF", 5),
    "cross": shape("M-11-32H11V-11H32V11H11V32H-11V11H-32V-11H-11Z", "#FFFFFF"),
    "shield": shape("M0-42 36-30V0C36 22 18 36 0 44-18 36-36 22-36 0V-30Z") + plain("M0-31 26-22V0C26 16 13 27 0 33Z", "DEEP", .35),
    "wall": shape("M-40 36V-32H-22V-20H-9V-32H9V-20H22V-32H40V36Z") + line("M-40-2H40M-40 17H40M-14-2V17M16-2V17M0 17V36", INK, 3),
    "target": disc(0, 0, 38, RED) + disc(0, 0, 25, "#FFF4E1") + disc(0, 0, 11, RED),
    "crown": shape("M-34 26-40-22-18-4 0-32 18-4 40-22 34 26Z", GOLD) + disc(0, 10, 6, RED),
    "haste": shape("M-38-32H-16L10 0-16 32H-38L-12 0Z") + shape("M-4-32H18L44 0 18 32H-4L22 0Z"),
    "flag": rod("M-22 46V-42", WOOD, 5) + shape("M-19-40C0-50 14-28 38-36L28-16 38 2C14 10 0-12-19-2Z"),
    "links": line("M-30 26-12-8 14 8 32-30", "#FFFFFF", 4),
}


def at(motif, x=0, y=0, size=1.0, turn=0):
    # Outlines keep about their width however small the motif is.
    return (f'<g transform="translate({64 + x} {64 + y}) rotate({turn}) scale({size})" '
            f'stroke-width="{min(5 / size, 9):.1f}">{MOTIFS[motif]}</g>')


def fan(motif, count, spread, size):
    turns = sorted((spread * (i - (count - 1) / 2) for i in range(count)), key=abs, reverse=True)
    return "".join(at(motif, round(72 * math.sin(math.radians(t))), round(68 - 72 * math.cos(math.radians(t))), size, t) for t in turns)


def ring(motif, count, radius, size, turn=0):
    turns = (360 * i / count for i in range(count))
    return "".join(at(motif, round(radius * math.sin(math.radians(t))), round(-radius * math.cos(math.radians(t))), size, round(t + turn)) for t in turns)


# A hero's skills are named after its faction; those that heroes share say their palette.
FACTIONS = {"dar": "dark", "ele": "electro", "fir": "fire", "ice": "ice", "lig": "light", "nat": "nature"}
SHARED = {
    "blood_scent": ("might", at("drop", -8, 0, .95) + at("haste", 26, 26, .42)),
    "choir": ("spirit", at("note", -2, 4, .85) + at("spark", 34, -32, .3) + at("spark", -36, -28, .24)),
    "cold_breath": ("guard", at("cloud", 0, -14, .95) + at("flake", 0, 22, .55)),
    "first_strike": ("might", at("sword", -6, 0, .95, 35) + at("bolt", 28, 22, .5)),
    "last_stand": ("might", at("shield", 0, 12, .75) + at("flag", 16, -10, .75)),
    "mending_hands": ("spirit", at("heart", 0, 2, 1.05) + at("cross", 0, 2, .48)),
    "quick_hands": ("might", at("haste")),
    "spark_of_hope": ("spirit", at("spark", 0, 0, 1.1) + at("spark", 32, -30, .32) + at("spark", -32, 30, .26)),
    "steady_aim": ("guard", at("target", -4, 4) + at("arrow", 22, -22, .65, 225)),
    "stone_wall": ("guard", at("wall")),
    "war_cry": ("might", at("horn", -12, 4, .85, -15) + at("sound", 30, -8, .5, 75)),
    "weak_spot": ("might", at("shield", 0, 0, 1.02) + at("burst", 10, -4, .55)),
}
# The attack, then the ultimate.
ICONS = {
    "dar_dorian": (at("comet", 0, 2, .95, 45), at("bat", -24, -28, .5, -15) + at("bat", 28, -22, .45, 18) + at("bat", 0, 16, 1)),
    "dar_reaper": (at("scythe"), at("scythe", 4, -2, 1.02) + at("skull", -14, 20, .6)),
    "dar_shade": (at("knife", 0, 0, 1.15, 45), ring("knife", 3, 22, .75, 70)),
    "dar_warlock": (at("ghost", 0, 0, 1, 10), at("swirl", -4, -2, 1.15) + at("ghost", 24, 22, .52, 15)),
    "ele_bard": (at("note", -14, 8, .75) + at("sound", 26, -12, .55, 65), at("star", 0, 2, 1.2) + at("note", 0, 6, .55)),
    "ele_bolt": (at("bolt", 0, 0, 1.05, 25), ring("bolt", 4, 32, .45, 20) + at("ball", 0, 0, .75)),
    "ele_chainer": (at("wrench", 0, 0, 1.08, 40), at("burst", 0, 0, 1.12) + at("wrench", 0, 0, .75, -40)),
    "ele_strike": (at("bolt", 0, 16, .7) + at("cloud", 0, -20, .9), at("bolt", -24, 26, .48) + at("bolt", 24, 26, .48) + at("cloud", 0, -10, 1.12) + at("eye", 0, -10, .52)),
    "fir_draco": (at("flame", 0, 0, 1, 50), at("flame", -28, 14, .62, -18) + at("flame", 28, 14, .62, 18) + at("flame", 0, -2, 1)),
    "fir_flamesphere": (at("comet", 0, 0, .98, 65), at("comet", 4, -6, 1, 215) + at("star", -9, 12, .72, 15)),
    "fir_focuslaser": (at("bullet", -14, -10, .85, 45) + at("bullet", 16, 14, .85, 45), fan("bullet", 5, 16, .72)),
    "fir_meteorite": (at("hammer", 0, 2, 1, 35), at("burst", 0, 14, .85) + at("anvil", 2, -10, .95)),
    "ice_frostbrow": (at("ball", 8, -6, 1.05) + at("ball", -32, 30, .36), at("peak", 0, -6, 1.05) + at("ball", 24, 28, .52) + at("ball", -22, 32, .38)),
    "ice_frostnova": (at("shard", 0, 0, 1.08, 35), at("flake", 0, 0, 1.1)),
    "ice_icicle": (at("spear", 0, 0, 1.12, 45), fan("spear", 3, 22, .85)),
    "ice_merman": (at("wave", 0, 2, .98), at("wave", 6, -12, .92) + at("wave", -16, 22, .66) + at("wave", 24, 28, .5)),
    "lig_aurasword": (at("slash", 8, -14, 1, 30) + at("sword", -4, 6, .85, 30), at("sun", 0, -10, .92) + at("sword", 0, 2, .95)),
    "lig_cleric": (at("beam", 6, 8, 1, -30) + at("sun", -16, -18, .66), at("sun", 0, 0, 1.12) + at("heart", 0, 1, .36)),
    "lig_lionheart": (at("slash", -10, -10, .95, -45) + at("slash", 14, 14, .8, -45), fan("sword", 3, 21, .72) + at("crown", 0, 26, .7)),
    "lig_oracle": (at("beam", 0, 10) + at("star", 0, -6, .9), at("links") + at("star", -30, 26, .36) + at("star", -14, -10, .46) + at("star", 16, 12, .36) + at("star", 30, -28, .48)),
    "nat_archer": (at("arrow", 0, 0, 1.15, 45), at("arrow", -28, -6, .74, 195) + at("arrow", 30, -2, .74, 195) + at("arrow", 0, 4, .92, 195)),
    "nat_dryad": (at("leaf", 0, 0, 1.02, 35), at("vine", -18, 2, .85, -12) + at("vine", 16, 4, .8, 14)),
    "nat_fairy": (at("spark", -16, 14, .75) + at("spark", 20, -18, .62), ring("leaf", 5, 30, .48, 0) + at("flower", 0, 0, .8, 36)),
    "nat_missile": (at("seed", 0, 4, 1.05, 25), ring("seed", 5, 30, .5, 40) + at("spark", 0, 0, .3)),
}


def gradient(name, top, bottom):
    return f'<linearGradient id="{name}" x2="0" y2="1"><stop stop-color="{top}"/><stop offset="1" stop-color="{bottom}"/></linearGradient>'


def draw(palette, picture, shines):
    ground, deep, light, main = PALETTES[palette]
    tile = 'x="3" y="3" width="122" height="122" rx="26"'
    behind = (f'<g transform="translate(64 64)">{plain(spikes(12, 110, 30), "#FFFFFF", .2)}</g>' if shines
              else '<circle cx="64" cy="64" r="48" fill="#FFFFFF" fill-opacity=".14"/>')
    picture = picture.replace("LIGHT", light).replace("MAIN", main).replace("DEEP", deep)
    return f'''<svg xmlns="http://www.w3.org/2000/svg" width="176" height="176" viewBox="0 0 128 128">
  <!-- Written by tools/sprites/skill_icons.py. -->
  {gradient("ground", ground, deep)}{gradient("body", light, main)}{gradient("steel", "#FFFFFF", "#A9B6DC")}
  <clipPath id="tile"><rect {tile}/></clipPath>
  <rect {tile} fill="url(#ground)"/>
  <g clip-path="url(#tile)">{behind}<g stroke="{INK}" stroke-linejoin="round" stroke-linecap="round">{picture}</g></g>
  <rect x="7" y="7" width="114" height="114" rx="22" fill="none" stroke="{GOLD if shines else "#FFFFFF"}" stroke-opacity="{1 if shines else .3}" stroke-width="4"/>
  <rect {tile} fill="none" stroke="{INK}" stroke-width="5"/>
</svg>
'''


def main():
    icons = {key: draw(palette, picture, False) for key, (palette, picture) in SHARED.items()}
    for hero, (attack, ultimate) in ICONS.items():
        icons[hero + "_attack"] = draw(FACTIONS[hero[:3]], attack, False)
        icons[hero + "_ultimate"] = draw(FACTIONS[hero[:3]], ultimate, True)
    for key, text in icons.items():
        Path(f"assets/sprites/skills/skill_{key}.svg").write_text(text)


if __name__ == "__main__":
    main()
