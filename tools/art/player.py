"""Plays a moving clip with the library that the game uses."""
from ctypes import CDLL, byref, c_char_p, c_size_t, c_void_p, create_string_buffer

from PIL import Image

library = CDLL("librlottie.so.0-1")
library.lottie_animation_from_data.restype = c_void_p
library.lottie_animation_get_totalframe.restype = c_size_t


class Player:
    def __init__(self, path):
        words = (c_char_p(path.read_bytes()), c_char_p(str(path).encode()), c_char_p(b""))
        self.clip = c_void_p(library.lottie_animation_from_data(*words))
        if not self.clip:
            raise ValueError(f"{path} is no clip")
        width, height = c_size_t(), c_size_t()
        library.lottie_animation_get_size(self.clip, byref(width), byref(height))
        self.size = width.value, height.value
        self.frames = library.lottie_animation_get_totalframe(self.clip)

    def frame(self, number):
        """One frame, counted from 0."""
        width, height = self.size
        pixels = create_string_buffer(width * height * 4)
        library.lottie_animation_render(self.clip, c_size_t(number), pixels, c_size_t(width), c_size_t(height), c_size_t(width * 4))
        return Image.frombuffer("RGBa", self.size, pixels.raw, "raw", "BGRa", 0, 1).convert("RGBA")
