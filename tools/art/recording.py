"""Sound files, written and read: arrays with a row for each channel, from -1 to 1."""
import io
import subprocess
import wave

import numpy as np

from tones import RATE

MARGIN = .4                                     # dB by which packing may raise a peak


def save(sound, peak, path):
    """Pack a recording whose loudest moment is `peak` dB below the most there can be, and return the file's name."""
    sound = sound * 10 ** ((peak - MARGIN) / 20) / np.abs(sound).max()
    recording = io.BytesIO()
    with wave.open(recording, "wb") as file:
        file.setparams((len(sound), 2, RATE, 0, "NONE", None))
        file.writeframes(np.round(sound.T * 32767).astype("<i2").tobytes())
    quality = "5" if len(sound) == 1 else "7"       # music stays in the background
    subprocess.run(["lame", "--silent", "-V", quality, "--resample", str(RATE / 1000), "-", path], input=recording.getvalue(), check=True)
    return path.name


def load(path):
    unpacked = subprocess.run(["lame", "--silent", "--decode", path, "-"], capture_output=True, check=True).stdout
    with wave.open(io.BytesIO(unpacked)) as file:
        channels = file.getnchannels()
    return np.frombuffer(unpacked[44:], "<i2").reshape(-1, channels).T / 32768
