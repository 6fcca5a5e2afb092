"""Reads and writes content/*.json: what fits into a line stands in one, the rest is indented by two."""
import json
from pathlib import Path

CONTENT = Path(__file__).resolve().parents[2] / "content"
WIDTH = 170


def read(name):
    return json.loads((CONTENT / f"{name}.json").read_text())


def write(name, value):
    (CONTENT / f"{name}.json").write_text(text(value) + "\n")


def text(value, indent=0, before=0):
    line = json.dumps(value, ensure_ascii=False)
    if indent > 0 and indent + before + len(line) <= WIDTH or not isinstance(value, (dict, list)) or not value:
        return line
    if isinstance(value, dict):
        items = [json.dumps(key, ensure_ascii=False) + ": " + text(item, indent + 2, len(key) + 5) for key, item in value.items()]
        short = 60 if indent > 2 else 0
        brackets = "{}"
    else:
        items = [text(item, indent + 2, 1) for item in value]
        short = 20 if isinstance(value[0], dict) else 60
        brackets = "[]"
    margin = " " * (indent + 2)
    return brackets[0] + "\n" + ",\n".join(margin + row for row in rows(items, short, WIDTH - len(margin))) + "\n" + " " * indent + brackets[1]


def rows(items, short, width):
    """Neighbours that are short share a line."""
    lines = []
    shared = False
    for item in items:
        fits = len(item) <= short and "\n" not in item
        if fits and shared and len(lines[-1]) + 2 + len(item) < width:
            lines[-1] += ", " + item
        else:
            lines.append(item)
        shared = fits
    return lines
