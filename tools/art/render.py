"""From a finished canvas to a picture file."""
import os
from pathlib import Path

os.environ["OMP_NUM_THREADS"] = "1"            # the studio draws on every core already
import gi  # noqa: E402

gi.require_version("Rsvg", "2.0")
import cairo  # noqa: E402
import numpy as np  # noqa: E402
from gi.repository import Gio, GLib, Rsvg  # noqa: E402
from PIL import Image  # noqa: E402

os.environ.setdefault("FONTCONFIG_FILE", str(Path(__file__).parent / "fonts.conf"))
LARGE = 30_000                                  # pixels, from which on a picture is packed closer: the client keeps all in memory


def render(canvas):
    """The canvas as an image with an alpha channel."""
    stream = Gio.MemoryInputStream.new_from_bytes(GLib.Bytes(canvas.svg().encode()))
    handle = Rsvg.Handle.new_from_stream_sync(stream, None, Rsvg.HandleFlags.FLAG_UNLIMITED, None)
    surface = cairo.ImageSurface(cairo.FORMAT_ARGB32, canvas.width, canvas.height)
    viewport = Rsvg.Rectangle()
    viewport.width, viewport.height = canvas.width, canvas.height
    handle.render_document(cairo.Context(surface), viewport)
    surface.flush()
    size = canvas.width, canvas.height
    return Image.frombuffer("RGBa", size, bytes(surface.get_data()), "raw", "BGRa", surface.get_stride(), 1).convert("RGBA")


def reduce_colours(image):
    """The 256 colours that suit the picture best. They make single opaque pixels clear, which get the nearest opaque colour."""
    reduced = image.quantize(256, method=Image.Quantize.LIBIMAGEQUANT)
    pixels, chosen = np.asarray(image).astype(int), np.array(reduced)
    colours = np.frombuffer(reduced.palette.palette, np.uint8).reshape(-1, 4).astype(int)
    holes, solid = (pixels[..., 3] == 255) & (colours[chosen, 3] < 255), np.flatnonzero(colours[:, 3] == 255)
    if solid.size:
        distances = np.abs(pixels[holes][:, None, :3] - colours[solid, :3]).sum(-1)
        chosen[holes] = solid[distances.argmin(1)]
    reduced.frombytes(chosen.tobytes())
    return reduced


def save(canvas, path):
    """Write the picture beside path, with the ending that suits it, and return the file's name.

    A large picture becomes JPEG, or keeps the 256 colours that suit it best if it has clear parts."""
    image = render(canvas)
    opaque, large = image.getextrema()[3][0] == 255, image.width * image.height > LARGE
    file = path.with_name(path.name + (".jpg" if opaque and large else ".png"))
    if opaque and large:
        image.convert("RGB").save(file, quality=90, subsampling=0)
    elif large:
        reduce_colours(image).save(file, compress_level=5)
    else:
        (image.convert("RGB") if opaque else image).save(file, compress_level=5)
    return file.name
