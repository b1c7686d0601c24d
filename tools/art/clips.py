"""Write the game's moving clips: python3 clips.py FOLDER

Each row of the motion table is a part of a clip, the lowest first. The first row of a clip also gives its size and its
length. `motion` holds keys as share of the length : value, as in "fade 0:0 .2:100 1:0; turn none 0:0 1:360"; the word
before the keys chooses how the part moves between them. `copies` scatters a part over an area and over time.
"""
import csv
import random
import re
import sys
from pathlib import Path

from clip_parts import PARTS
from data import ART, DATA, parameters_of, rows_of
from lottie import EASES, RATE, layer, moving, still, write

LOOPS = "loop"


def motion_of(text, frames, place, start=0, still_turn=0):
    """The table's words as Lottie's values; right, down and turn count from where and how the part stands."""
    found = {}
    for track in filter(None, (words.split() for words in text.split(";"))):
        name, keys = track[0], track[1:]
        ease = keys.pop(0) if keys[0] in EASES else "out"
        steps = [(start + round(float(share) * frames), float(value)) for share, value in (key.split(":") for key in keys)]
        if name == "grow":
            found[name] = moving([(frame, [value, value]) for frame, value in steps], ease, 2)
        elif name == "flip":
            found |= flipping(steps)
        else:
            origin = {"right": place[0], "down": place[1], "turn": still_turn}.get(name, 0)
            found[name] = moving([(frame, origin + value) for frame, value in steps], ease)
    return found


def flipping(steps):
    """A disc that turns about its upright axis, by half turns: it narrows, and is there only while it shows its face."""
    widths, there = [], []
    for (first, begin), (last, end) in zip(steps, steps[1:]):
        for frame in range(first, last):
            share = 1 - (1 - (frame - first) / (last - first)) ** 2
            half = (begin + (end - begin) * share) % 2                   # 0 faces us, 1 shows the back
            face = half < .5 or half >= 1.5
            widths.append((frame, [100 * max(.04, abs(1 - 2 * (half % 1))), 100]))
            there.append((frame, 100 if face else 0))
    return {"grow": moving(widths, "none", 2), "fade": held(there)}


def held(steps):
    """Values that jump."""
    changes = [step for step, before in zip(steps, [(0, None), *steps]) if step[1] != before[1]]
    return {"a": 1, "k": [{"t": frame, "s": [value], "h": 1} for frame, value in changes]} if len(changes) > 1 else still(changes[0][1])


def layers_of(row, frames, loops, chance):
    """One part, or its copies. In a loop, a late copy begins the round before, so that nothing jumps."""
    name, _, words = row["part"].partition(" ")
    parameters, copies = parameters_of(words), parameters_of(row["copies"])
    x, y = (float(value) for value in row["at"].split(","))
    if not copies:
        return [layer(PARTS[name](**parameters), (x, y), motion_of(row["motion"], frames, (x, y)), 0, frames)]
    found, (width, height) = [], (float(value) for value in copies["area"].split("x"))
    for number in range(copies["count"]):
        share = (number + .5) / copies["count"]
        place = (x + chance.uniform(-.5, .5) * width, y + chance.uniform(-.5, .5) * height)
        if width > 2 * height:                           # in a row they stand side by side
            place = (x + (share - .5) * width, place[1])
        size = parameters["size"] * chance.uniform(.7, 1.2) if copies.get("vary", 1) else parameters["size"]
        picture = PARTS[name](**{**parameters, "size": size})
        turn = chance.uniform(-40, 40) if copies.get("vary", 1) else 0
        start = round((copies.get("from", 0) + share * copies.get("late", 1)) * frames)
        for begin in (start, start - frames) if loops and start else (start,):
            motion = motion_of(row["motion"], frames, place, begin, turn)
            found.append(layer(picture, place, motion, max(0, begin), min(frames, begin + frames)))
    return found


def table():
    """The motion table's rows; those of a clip with {speaker} in its name come once for each hero who speaks in a dialog."""
    speakers = sorted(set(re.findall(r'"HeroId": (\d+)', (DATA / "documents" / "dialogDefs.json").read_text())))
    for row in rows_of(ART / "clips.csv"):
        for speaker in speakers if "{speaker}" in row["clip"] else [None]:
            yield {name: text.replace("{speaker}", speaker or "") for name, text in row.items()}


def main(folder):
    folder = Path(folder)
    folder.mkdir(parents=True, exist_ok=True)
    clips = {}
    for row in table():
        if row["clip"]:
            current = clips.setdefault(row["clip"], (row, []))
        current[1].append(row)
    with open(folder / "manifest.csv", "w", newline="") as file:
        manifest = csv.writer(file, lineterminator="\n")
        manifest.writerow(("name", "width", "height", "pack", "file"))
        for name, (head, parts) in clips.items():
            width, height = int(head["width"]), int(head["height"])
            frames, chance = round(float(head["seconds"]) * RATE), random.Random(name)
            layers = [member for row in parts for member in layers_of(row, frames, head["plays"] == LOOPS, chance)]
            (folder / name).parent.mkdir(exist_ok=True)
            write(folder / f"{name}.clip", width, height, frames, layers)
            manifest.writerow((name.rpartition("/")[2], width, height, f"assets/swf/{name}".rpartition("/")[0], f"{name}.clip"))


if __name__ == "__main__":
    main(*sys.argv[1:])
