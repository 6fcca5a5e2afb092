"""Shapes in the game's style: lit from above, with an ink outline."""
import math
import re

INK = "#2A2348"
WHITE = "#FFFFFF"


def mix(a, b, share):
    pairs = [(int(a[i:i + 2], 16), int(b[i:i + 2], 16)) for i in (1, 3, 5)]
    return "#" + "".join(f"{round(x + (y - x) * share):02X}" for x, y in pairs)


def lit(color, share=.3):
    return mix(color, "#FFFBE8", share)


def dim(color, share=.25):
    return mix(color, INK, share)


def box(x, y, width, height):
    return f"M{x:.0f} {y:.0f}h{width:.0f}v{height:.0f}h{-width:.0f}Z"


def oval(x, y, rx, ry=None):
    ry = ry or rx
    return f"M{x - rx:.0f} {y:.0f}a{rx:.0f} {ry:.0f} 0 1 0 {2 * rx:.0f} 0a{rx:.0f} {ry:.0f} 0 1 0 {-2 * rx:.0f} 0Z"


def arch(x, y, width, height):
    """A door or window that stands on (x, y)."""
    r = width / 2
    return f"M{x - r:.0f} {y:.0f}v{r - height:.0f}a{r:.0f} {r:.0f} 0 0 1 {width:.0f} 0v{height - r:.0f}Z"


def polygon(points):
    return "M" + " ".join(f"{x:.0f} {y:.0f}" for x, y in points) + "Z"


def spokes(x, y, radii, count):
    """A star or a cog: goes round `count` times through the radii."""
    steps = count * len(radii)
    return polygon((x + radii[i % len(radii)] * math.sin(i * math.tau / steps),
                    y - radii[i % len(radii)] * math.cos(i * math.tau / steps)) for i in range(steps))


def flat(d, color, opacity=1):
    return f'<path d="{d}" fill="{color}"' + (f' opacity="{opacity:.2g}"/>' if opacity < 1 else "/>")


def solid(d, color, outline=6):
    return f'<path d="{d}" fill="url(#lit{color[1:]})" stroke="{INK}" stroke-width="{outline}"/>'


def line(d, color, width, opacity=1):
    return f'<path d="{d}" fill="none" stroke="{color}" stroke-width="{width}" opacity="{opacity:.2g}"/>'


def rod(d, color, width):
    return line(d, INK, width + 11) + line(d, color, width)


def fading(d, top, bottom):
    return f'<path d="{d}" fill="url(#from{top[1:]}{bottom[1:]})"/>'


def mist(d, color, opacity=1, rising=True):
    """Dense at the bottom and gone at the top, or the other way round."""
    return f'<path d="{d}" fill="url(#{"rise" if rising else "sink"}{color[1:]})" opacity="{opacity:.2g}"/>'


def glow(x, y, rx, color, opacity=1, ry=None):
    return f'<path d="{oval(x, y, rx, ry)}" fill="url(#glow{color[1:]})" opacity="{opacity:.2g}"/>'


def shadow(d):
    return flat(d, INK, .2)


def at(x, y, *parts, size=1, turn=0, flip=False):
    scale = f"{-size if flip else size:.2f} {size:.2f}"
    return f'<g transform="translate({x:.0f} {y:.0f}) rotate({turn:.0f}) scale({scale})">{"".join(parts)}</g>'


def both(*parts):
    """With its mirror image."""
    return "".join(parts) + at(0, 0, *parts, flip=True)


def gradient(name):
    kind, digits = re.fullmatch("([a-z]+)(.*)", name).groups()
    color = "#" + digits[:6]
    stops = {
        "lit": [(0, lit(color), 1), (.5, color, 1), (1, dim(color, .18), 1)],
        "from": [(0, color, 1), (1, "#" + digits[6:], 1)],
        "rise": [(0, color, 0), (1, color, 1)],
        "sink": [(0, color, 1), (1, color, 0)],
        "glow": [(0, color, 1), (.45, color, .5), (1, color, 0)],
    }[kind]
    body = "".join(f'<stop offset="{o}" stop-color="{c}" stop-opacity="{a}"/>' for o, c, a in stops)
    if kind == "glow":
        return f'<radialGradient id="{name}">{body}</radialGradient>'
    return f'<linearGradient id="{name}" x2="0" y2="1">{body}</linearGradient>'


def save(path, width, height, parts, attributes=""):
    body = "\n".join(part for part in parts if part)
    gradients = "".join(gradient(name) for name in sorted(set(re.findall(r"url\(#(\w+)\)", body))))
    path.write_text(f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}"{attributes} '
                    f'stroke-linejoin="round" stroke-linecap="round">\n{gradients}\n{body}\n</svg>\n')
