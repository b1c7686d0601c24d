"""Moving clips as Lottie files: painted shapes, and layers that move them. Lengths are game units."""
import json
import math
from pathlib import Path

from palette import channels
from paths import curves

RATE = 30                                        # frames a second
EASES = {"out": ((.2, .6), (.4, 1)), "both": ((.4, 0), (.6, 1)), "none": ((.33, .33), (.67, .67))}


def still(value):
    return {"a": 0, "k": value}


def colour_of(text):
    """Parts from 0 to 1 of #RRGGBB or #RGB."""
    return [round(value / 255, 4) for value in channels(text if len(text) == 7 else "#" + "".join(2 * digit for digit in text[1:]))]


# ---- painted shapes; a picture is a list of them, the lowest first

def outline(path):
    return shapes_of(curves(path))


def shapes_of(subpaths):
    """Curves as bezier shapes."""
    shapes = []
    for start, parts, closed in subpaths:
        points = [start] + [end for _, _, end in parts]
        into, out = [(0, 0)] + [(b[0] - end[0], b[1] - end[1]) for _, b, end in parts], []
        for point, (a, _, _) in zip(points, parts):
            out.append((a[0] - point[0], a[1] - point[1]))
        out.append((0, 0))
        if closed and math.dist(points[0], points[-1]) < .01:
            into[0] = into.pop()
            points.pop()
            out.pop()
        def rounded(pairs):
            return [[round(value, 2) for value in pair] for pair in pairs]
        shapes.append({"ty": "sh", "ks": still({"c": closed, "v": rounded(points), "i": rounded(into), "o": rounded(out)})})
    return shapes


def painted(shapes, *paints):
    """Shapes with their paints, the lowest paint first."""
    where = {"ty": "tr", "p": still([0, 0]), "a": still([0, 0]), "s": still([100, 100]), "r": still(0), "o": still(100)}
    return {"ty": "gr", "it": [*shapes, *reversed(paints), where]}


def fill(colour, opacity=1):
    return {"ty": "fl", "c": still([*colour_of(colour), 1]), "o": still(100 * opacity), "r": 1}


def line(colour, width, opacity=1):
    return {"ty": "st", "c": still([*colour_of(colour), 1]), "o": still(100 * opacity), "w": still(width), "lc": 2, "lj": 2}


def gradient(stops, start, end, radial=False):
    """Stops are (offset, colour) or (offset, colour, opacity). A radial one runs from its centre to its edge."""
    tones = [value for offset, colour, *_ in stops for value in (offset, *colour_of(colour))]
    clear = [value for offset, _, *opacity in stops for value in (offset, *(opacity or [1]))]
    return {"ty": "gf", "t": 2 if radial else 1, "s": still(list(start)), "e": still(list(end)), "o": still(100), "r": 1,
            "g": {"p": len(stops), "k": still(tones + clear)}}


# ---- layers

def moving(keys, ease, size=1):
    """Keys are (frame, value); a value may be a list of `size` numbers."""
    if len(keys) == 1:
        return still(keys[0][1])
    (out_x, out_y), (in_x, in_y) = EASES[ease]
    values = [(frame, value if size > 1 else [value]) for frame, value in keys]
    found = [{"t": frame, "s": value, "e": after, "o": {"x": out_x, "y": out_y}, "i": {"x": in_x, "y": in_y}}
             for (frame, value), (_, after) in zip(values, values[1:])]
    return {"a": 1, "k": [*found, {"t": values[-1][0], "s": values[-1][1]}]}


def layer(picture, place, motion, first, last):
    """A picture around 0, 0, put at `place` and there from the first frame until before the last."""
    x, y = place
    turn, fade, across, down, scale = (motion.get(name, still(value)) for name, value in
                                       (("turn", 0), ("fade", 100), ("right", x), ("down", y), ("grow", [100, 100])))
    return {"ty": 4, "ddd": 0, "st": 0, "ip": first, "op": last, "shapes": list(reversed(picture)),
            "ks": {"a": still([0, 0]), "p": {"s": True, "x": across, "y": down}, "s": scale, "r": turn, "o": fade}}


def write(path, width, height, frames, layers):
    """Layers come lowest first."""
    clip = {"v": "5.7.0", "fr": RATE, "ip": 0, "op": frames, "w": width, "h": height,
            "layers": [{"ind": number, **member} for number, member in enumerate(reversed(layers), 1)]}
    Path(path).write_text(json.dumps(clip, separators=(",", ":")))
