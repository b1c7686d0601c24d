"""Make the game's sounds and music: python3 sounds.py FOLDER

data/sounds.csv names them all; effects.csv says what an effect is made of, tunes.csv and melodies.csv hold the music.
"""
import sys
import zlib
from pathlib import Path

import numpy as np

from data import ART, DATA, rows_of
from effects import effect
from music import perform
from recording import save
from stock import Order, keep

MUSIC_PEAK = -6                                 # in dB below the loudest; the client plays music at about a third of that


def make(order, folder):
    name = order.row["name"]
    words, peak = order.details
    chance = np.random.default_rng(zlib.crc32(name.encode()))
    return save(effect(words, chance) if words else perform(name, chance), peak, folder / f"{name}.mp3")


def main(folder):
    effects = {row["effect"]: (row["sounds"], float(row["peak"])) for row in rows_of(ART / "effects.csv")}
    orders = []
    for row in rows_of(DATA / "sounds.csv"):
        music = row["kind"] == "music"
        orders.append(Order({"name": row["name"], "pack": f"assets/{row['kind']}"}, "music" if music else "effects",
                            ("", MUSIC_PEAK) if music else effects[row["name"]]))
    keep(Path(folder) / "sounds" / "manifest.csv", "files", orders, make, "recording")


if __name__ == "__main__":
    main(*sys.argv[1:])
