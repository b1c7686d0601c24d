"""Music from the table of tunes.

A bar is written as degrees of the scale, which share its length equally: ' and _ are an octave up and down, - holds
the note, . is a rest. Chords are degrees too, one a bar. `form` names the sections in the order in which they are
played. Every tune rises from silence and ends in it within its last bar, so that a loop begins again without a jump.
"""
import numpy as np

from data import ART, rows_of
from tones import RATE, band, drum, music_box, pluck, strings, wood

SCALES = {"major": (0, 2, 4, 5, 7, 9, 11), "minor": (0, 2, 3, 5, 7, 8, 10), "dorian": (0, 2, 3, 5, 7, 9, 10),
          "mixolydian": (0, 2, 4, 5, 7, 9, 10), "lydian": (0, 2, 4, 6, 7, 9, 11)}
LEVELS = {"melody": .4, "echo": .12, "harp": .3, "pad": .19, "beat": .16}
LEAD = .02                                      # seconds of silence before the first note


def semitones(degree, scale):
    octave, step = divmod(degree - 1, 7)
    return 12 * octave + scale[step]


def notes_of(bar):
    """(place, length, degree) of each note, in parts of the bar."""
    marks, found = bar.split(), []
    for number, mark in enumerate(marks):
        if mark == "-" and found:
            found[-1][1] += 1
        elif mark not in "-.":
            found.append([number, 1, int(mark[0]) + 7 * (mark.count("'") - mark.count("_"))])
    return [(place / len(marks), length / len(marks), degree) for place, length, degree in found]


class Band:
    """Plays notes into a stereo recording."""

    def __init__(self, tune, bars, chance):
        self.root, self.scale, self.chance = float(tune["root"]), SCALES[tune["scale"]], chance
        self.bar = 60 / float(tune["tempo"]) * int(tune["beats"])
        self.tape = np.zeros((2, int((LEAD + bars * self.bar) * RATE)))

    def play(self, voice, when, seconds, degree, level, side=0, octave=0):
        """`when` counts in bars, `side` from -1, left, to 1, right."""
        pitch = self.root * 2 ** (octave + semitones(degree, self.scale) / 12)
        self.put(voice(pitch, seconds, self.chance) * level, when, side)

    def put(self, note, when, side=0):
        start = int((LEAD + when * self.bar) * RATE)
        note = note[:self.tape.shape[1] - start]
        for channel, share in enumerate((1 - side, 1 + side)):
            self.tape[channel, start:start + len(note)] += note * share


def accompany(players, tune, number, chord, last):
    """One bar of harp, pad and beat."""
    beats = int(tune["beats"])
    for degree, octave, level in ((chord, -2, 1), (chord + 4, -2, .6), (chord + 2, -1, .35)):
        degree = (degree - 1) % 7 + 1                    # close together, so that the pad moves little from chord to chord
        players.play(strings, number, players.bar * (1 if last else 1.12), degree, LEVELS["pad"] * level, (degree % 3 - 1) * .3, octave)
    if last:
        return players.play(pluck, number, players.bar, chord, LEVELS["harp"], -.2, -1)
    steps = {"waltz": (0, 2, 4), "walk": (0, 4, 2, 4), "ripple": (0, 2, 4, 7, 4, 2), "run": (0, 4, 7, 4, 2, 4, 7, 4)}[tune["harp"]]
    for place, step in enumerate(steps):
        level = LEVELS["harp"] * (1 if place == 0 else .62) * players.chance.uniform(.85, 1.1)
        players.play(pluck, number + place / len(steps), players.bar, chord + step, level, -.25, -1)
    for beat in range(beats) if tune["beat"] == "1" else ():
        if beat == 0:
            players.put(drum(78, .3, players.chance) * LEVELS["beat"] * 1.6, number)
        elif beat == beats - 1 or beats == 4 and beat == 2:
            players.put(wood(520, .06, players.chance) * LEVELS["beat"] * .5, number + beat / beats, .3)


def room(tape, chance):
    """The theatre around the band: a short, dark echo."""
    length = int(1.1 * RATE)
    fade = np.exp(-np.arange(length) * 6.9 / length)
    size = 2 ** int(np.ceil(np.log2(tape.shape[1] + length)))
    wet = []
    for channel in tape:
        walls = band(chance.standard_normal(length), 180, 2600) * fade
        walls /= np.sqrt((walls ** 2).sum())
        wet.append(np.fft.irfft(np.fft.rfft(channel, size) * np.fft.rfft(walls, size), size)[:tape.shape[1]])
    return tape + .22 * np.array(wet)


def perform(name, chance):
    """The whole tune, left and right."""
    tune = next(row for row in rows_of(ART / "tunes.csv") if row["tune"] == name)
    sections = {row["section"]: row for row in rows_of(ART / "melodies.csv") if row["tune"] == name}
    bars = [(bar, int(chord), turn) for turn, section in enumerate(tune["form"].split())
            for bar, chord in zip(sections[section]["melody"].split("|"), sections[section]["chords"].split())]
    players = Band(tune, len(bars), chance)
    for number, (bar, chord, turn) in enumerate(bars):
        last = number == len(bars) - 1
        accompany(players, tune, number, chord, last)
        for place, length, degree in notes_of(bar):
            level = LEVELS["melody"] * chance.uniform(.85, 1) * (1 if place == 0 else .85)
            players.play(music_box, number + place, 3, degree, level, .12)
            if turn % 2 and length > .25 and not last:                 # the second time round, a higher box answers
                players.play(music_box, number + place + length / 2, 2, degree, LEVELS["echo"], .5, 1)
    tape = room(players.tape, chance)
    fade = int(min(1.6, players.bar * .8) * RATE)
    tape[:, -fade:] *= np.cos(np.linspace(0, np.pi / 2, fade)) ** 2
    return tape
