"""Instruments of the theatre's small band: soft wood, paper, brass, bells, a music box and a low string pad.

Each gives one note as samples from -1 to 1, beginning and ending at zero.
"""
import numpy as np

RATE = 44100


def times(seconds):
    return np.arange(int(seconds * RATE)) / RATE


def eased(samples, attack=.002, release=.012):
    """Without a click at either end."""
    rise, fall = (min(max(1, int(length * RATE)), len(samples) // 2) for length in (attack, release))
    samples[:rise] *= np.sin(np.linspace(0, np.pi / 2, rise)) ** 2
    samples[-fall:] *= np.cos(np.linspace(0, np.pi / 2, fall)) ** 2
    return samples


def struck(pitch, seconds, partials):
    """Something struck: each partial is ratio, strength and how long it rings, as a share of the whole."""
    time = times(seconds)
    sound = sum(strength * np.sin(2 * np.pi * pitch * ratio * time) * np.exp(-time * 6.9 / (seconds * ring))
                for ratio, strength, ring in partials if pitch * ratio < 15000)
    return eased(sound / sum(strength for _, strength, _ in partials))


def band(noise, low, high):
    """Noise between two frequencies, with soft slopes."""
    waves, pitch = np.fft.rfft(noise), np.fft.rfftfreq(len(noise), 1 / RATE)
    waves *= 1 / np.sqrt(1 + (low / np.maximum(pitch, 1)) ** 6) / np.sqrt(1 + (pitch / high) ** 6)
    sound = np.fft.irfft(waves, len(noise))
    return sound / max(1e-9, np.abs(sound).max())


# ---- for effects: pitch and length come first

def wood(pitch, seconds, chance):
    return struck(pitch, seconds, ((1, 1, 1), (3.9, .28, .35), (9.2, .08, .12)))


def bell(pitch, seconds, chance):
    return struck(pitch, seconds, ((1, 1, 1), (2, .35, .7), (2.76, .22, .5), (5.4, .1, .25)))


def metal(pitch, seconds, chance):
    """A small thing of brass or steel: nothing in it agrees."""
    return struck(pitch, seconds, ((1, .8, .8), (1.51, .6, 1), (2.33, .5, .6), (3.47, .25, .4), (4.83, .15, .25)))


def drum(pitch, seconds, chance):
    """A hand on a frame drum: the pitch falls a little."""
    time = times(seconds)
    phase = 2 * np.pi * pitch * (time + .35 * (1 - np.exp(-time * 30)) / 30)
    return eased(np.sin(phase) * np.exp(-time * 6.9 / seconds), .003)


def brass(pitch, seconds, chance):
    """A muted horn: it brightens as it swells."""
    time = times(seconds)
    swell = np.sin(np.pi * np.minimum(1, time / seconds) ** .6)
    return eased(sum(swell ** (1 + .5 * order) * np.sin(2 * np.pi * pitch * order * time) / order ** 1.5 for order in range(1, 8)) / 2, .02, .05)


def paper(pitch, seconds, chance):
    """Rustling: noise around a pitch, in small grains that die away."""
    time = times(seconds)
    grains = np.repeat(chance.uniform(.15, 1, len(time) // 180 + 1) ** 2, 180)[:len(time)]
    grains = np.convolve(grains, np.hanning(120) / 60, "same")
    return eased(band(chance.standard_normal(len(time)), pitch * .6, pitch * 1.7) * grains * np.exp(-time * 5 / seconds), .003, .02)


def air(pitch, seconds, chance):
    """A breath of wind that rises and falls."""
    time = times(seconds)
    return eased(band(chance.standard_normal(len(time)), pitch * .7, pitch * 1.4) * np.sin(np.pi * time / seconds) ** 2, .01, .03)


# ---- for music

def music_box(pitch, seconds, chance):
    ring = min(seconds, 2.6 * (440 / pitch) ** .5)
    note = struck(pitch, ring, ((1, 1, 1), (2, .1, .6), (3, .07, .4), (6.3, .06, .08)))
    note[:90] += .03 * chance.standard_normal(90) * np.hanning(90)
    return note


def pluck(pitch, seconds, chance):
    """A small harp."""
    return struck(pitch, min(seconds, 1.8), tuple((order, order ** -1.7, order ** -.8) for order in range(1, 7)))


def strings(pitch, seconds, chance):
    """A low pad: three players who do not quite agree."""
    time, sound = times(seconds), 0
    for cents in (-5, 0, 4):
        start = chance.uniform(0, 2 * np.pi)
        drift = 1 + .0012 * np.sin(2 * np.pi * chance.uniform(.15, .3) * time + start)
        phase = 2 * np.pi * np.cumsum(pitch * 2 ** (cents / 1200) * drift) / RATE + start
        sound = sound + sum(np.sin(order * phase) / order ** 2.1 for order in range(1, 6))
    return eased(sound / 4.5, min(.9, seconds * .3), min(1.1, seconds * .35))


EFFECTS = {voice.__name__: voice for voice in (wood, bell, metal, drum, brass, paper, air)}
