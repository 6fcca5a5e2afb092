#!/usr/bin/env python3
"""Seats the pitches' fans in the stadiums that are drawn by hand: in each, it writes the line that holds <g id="crowd">.

Run it from the top of the tree and commit what it wrote.
"""
import re
from pathlib import Path
from random import Random

from drawing import gradient, lit
from pitches import BLUE, RED, fan

KINDS = 14
# The drawing; where the back row sits at the edge and in the middle; where the front row does; rows; the fans' size.
STANDS = {
    "setup/_field": (318, 346, 424, 3, .6),
    "battle/_results": (772, 832, 912, 4, .6),
    "backgrounds/scenes/_stadium": (398, 448, 528, 3, .58),
    "backgrounds/_background": (968, 912, 1136, 5, .68),
}


def crowd(edge, middle, front, rows, size):
    chance = Random(rows)
    # Few kinds, so that the file stays small; one club sits on the left, and looks at the other.
    kinds = "".join(f'<g id="fan{side}{kind}">{fan(chance.choice((shirt, shirt, lit(shirt, .35))), chance)}</g>'
                    for side, shirt in (("L", BLUE), ("R", RED)) for kind in range(KINDS))
    seats, width = [], round(88 * size)
    for row in range(rows):
        for x in range(row % 2 * width // 2, 1080 + width, width):
            back = middle + (edge - middle) * (x / 540 - 1) ** 2
            y = back + (front - back) * row / (rows - 1)
            side, flip = ("L", 1) if x < 540 else ("R", -1)
            if chance.random() < .93:
                seats.append(f'<use href="#fan{side}{chance.randrange(KINDS)}" transform="translate({x} {y:.0f}) scale({flip * size} {size})"/>')
    gradients = "".join(gradient(name) for name in sorted(set(re.findall(r"url\(#(\w+)\)", kinds))))
    return f'<g id="crowd" stroke-linejoin="round" stroke-linecap="round"><defs>{gradients}{kinds}</defs>{"".join(seats)}</g>'


if __name__ == "__main__":
    for name, stand in STANDS.items():
        path = Path(f"assets/sprites/{name}.svg")
        path.write_text(re.sub(r'<g id="crowd".*', crowd(*stand), path.read_text()))
