"""Cuts a page's drawing into its pieces.

A drawing is an SVG file of 2560 x 1536 units with 0,0 in its middle. Every group at its top is a piece that can
move; the rectangle named "text" says where the words stand. `<use href="cast.svg#frog"/>` brings in what another
drawing of the book defines.
"""

import base64
import ctypes
import math
import os
import re
import subprocess
import xml.etree.ElementTree as ET
from ctypes import POINTER, byref, c_char_p, c_double, c_int, c_size_t, c_void_p
from dataclasses import dataclass
from pathlib import Path
from urllib.parse import unquote

from .outline import Mistake

WIDTH, HEIGHT = 2560, 1536
# What moves may come in from outside the page.
WINGS = 400
STAGE_WIDTH, STAGE_HEIGHT = WIDTH + 2 * WINGS, HEIGHT + 2 * WINGS
SVG = "{http://www.w3.org/2000/svg}"
XLINK = "{http://www.w3.org/1999/xlink}href"
ET.register_namespace("", SVG[1:-1])

NOT_DRAWN = {SVG + tag for tag in ("defs", "title", "desc", "style", "metadata", "linearGradient", "radialGradient", "clipPath", "mask")}
# Small pieces are drawn finer than a tablet shows them, since they get turned and stretched.
FINE, FINE_UP_TO = 1.5, 900
COARSE = 4
ARGB, RGB = 0, 1
GROUND = (WINGS, WINGS, WINGS + WIDTH, WINGS + HEIGHT)
# While a page turns, it is small and moves.
TURNING = 0.5
# A piece that can be touched is at least this wide and high, with empty space around it if need be.
FINGER = 120


class Rectangle(ctypes.Structure):
    _fields_ = [("x", c_double), ("y", c_double), ("width", c_double), ("height", c_double)]


def library(name, **functions):
    loaded = ctypes.CDLL(name)
    for function, (result, *arguments) in functions.items():
        getattr(loaded, function).restype = result
        getattr(loaded, function).argtypes = arguments
    return loaded


cairo = library(
    "libcairo.so.2",
    cairo_image_surface_create=(c_void_p, c_int, c_int, c_int),
    cairo_image_surface_create_from_png=(c_void_p, c_char_p),
    cairo_surface_write_to_png=(c_int, c_void_p, c_char_p),
    cairo_image_surface_get_data=(c_void_p, c_void_p),
    cairo_image_surface_get_width=(c_int, c_void_p),
    cairo_image_surface_get_height=(c_int, c_void_p),
    cairo_image_surface_get_stride=(c_int, c_void_p),
    cairo_surface_destroy=(None, c_void_p),
    cairo_create=(c_void_p, c_void_p),
    cairo_destroy=(None, c_void_p),
    cairo_scale=(None, c_void_p, c_double, c_double),
    cairo_translate=(None, c_void_p, c_double, c_double),
    cairo_save=(None, c_void_p),
    cairo_restore=(None, c_void_p),
    cairo_set_source_surface=(None, c_void_p, c_void_p, c_double, c_double),
    cairo_set_source_rgba=(None, c_void_p, c_double, c_double, c_double, c_double),
    cairo_paint=(None, c_void_p),
    cairo_rectangle=(None, c_void_p, c_double, c_double, c_double, c_double),
    cairo_fill=(None, c_void_p),
    cairo_select_font_face=(None, c_void_p, c_char_p, c_int, c_int),
    cairo_set_font_size=(None, c_void_p, c_double),
    cairo_text_extents=(None, c_void_p, c_char_p, c_void_p),
    cairo_move_to=(None, c_void_p, c_double, c_double),
    cairo_show_text=(None, c_void_p, c_char_p))
rsvg = library(
    "librsvg-2.so.2",
    g_memory_input_stream_new_from_data=(c_void_p, c_char_p, c_size_t, c_void_p),
    g_object_unref=(None, c_void_p),
    rsvg_handle_new_from_stream_sync=(c_void_p, c_void_p, c_void_p, c_int, c_void_p, POINTER(c_void_p)),
    rsvg_handle_get_geometry_for_layer=(
        c_int, c_void_p, c_char_p, POINTER(Rectangle), POINTER(Rectangle), POINTER(Rectangle), c_void_p),
    rsvg_handle_render_layer=(c_int, c_void_p, c_void_p, c_char_p, POINTER(Rectangle), c_void_p))
OF_ANY_SIZE = 1
pixbuf = library(
    "libgdk_pixbuf-2.0.so.0",
    gdk_pixbuf_new_from_file=(c_void_p, c_char_p, POINTER(c_void_p)),
    gdk_pixbuf_apply_embedded_orientation=(c_void_p, c_void_p),
    gdk_pixbuf_get_has_alpha=(c_int, c_void_p),
    gdk_pixbuf_save_to_bufferv=(
        c_int, c_void_p, POINTER(c_void_p), POINTER(c_size_t), c_char_p, c_void_p, c_void_p, POINTER(c_void_p)),
    g_free=(None, c_void_p),
    g_object_unref=(None, c_void_p))


@dataclass
class Cutting:
    """A piece as it was cut out: its place on the page (0,0 in the middle, y growing downwards) and its picture."""
    name: str
    x: float
    y: float
    width: float
    height: float
    file: str = ""

    def point(self, across, down):
        return self.x + self.width * across, self.y + self.height * down


def read_drawing(path):
    """The drawing with everything in it that it uses of others, as one SVG text."""
    root = parse(path)
    if root.get("viewBox") != f"{-WIDTH // 2} {-HEIGHT // 2} {WIDTH} {HEIGHT}":
        raise Mistake(path, 0, f'a page needs viewBox="{-WIDTH // 2} {-HEIGHT // 2} {WIDTH} {HEIGHT}"')
    for definitions in bring_in(root, path, {}).values():
        root.insert(0, definitions)
    root.set("viewBox", f"{-STAGE_WIDTH // 2} {-STAGE_HEIGHT // 2} {STAGE_WIDTH} {STAGE_HEIGHT}")
    for side in ("width", "height"):  # on paper, says the drawing program
        root.attrib.pop(side, None)
    return ET.tostring(root, encoding="unicode")


def parse(path):
    try:
        root = ET.parse(path).getroot()
    except FileNotFoundError:
        raise Mistake(path, 0, "this drawing is missing") from None
    except ET.ParseError as error:
        raise Mistake(path, error.position[0], f"the drawing can't be read ({error.msg})") from None
    for image in root.iter(SVG + "image"):
        image.set("href", take_in(image.attrib.pop(XLINK, None) or image.get("href", ""), path))
    return root


def take_in(address, drawing):
    """A picture that lies beside a drawing becomes a part of it, since a drawing can't look for files."""
    if address.startswith("data:"):
        return address
    file = drawing.parent / unquote(address.removeprefix("file://"))
    if not file.is_file():
        raise Mistake(drawing, 0, f"there is no picture '{address}'")
    kind, data = ("svg+xml", file.read_bytes()) if file.suffix.lower() == ".svg" else set_upright(file)
    if not data:
        raise Mistake(drawing, 0, f"the picture '{address}' can't be read: save it anew as JPEG or PNG")
    return f"data:image/{kind};base64,{base64.b64encode(data).decode()}"


def set_upright(photo):
    """A camera stores a photo as it was held, and only notes which side is up."""
    stored = pixbuf.gdk_pixbuf_new_from_file(os.fsencode(photo), byref(c_void_p()))
    if not stored:
        return "", b""
    upright = pixbuf.gdk_pixbuf_apply_embedded_orientation(stored)
    kind, options = ("png", [None, None]) if pixbuf.gdk_pixbuf_get_has_alpha(upright) else \
        ("jpeg", [(c_char_p * 2)(option) for option in (b"quality", b"95")])
    written, size = c_void_p(), c_size_t()
    pixbuf.gdk_pixbuf_save_to_bufferv(upright, byref(written), byref(size), kind.encode(), *options, byref(c_void_p()))
    data = ctypes.string_at(written, size.value)
    pixbuf.g_free(written)
    pixbuf.g_object_unref(upright)
    pixbuf.g_object_unref(stored)
    return kind, data


def bring_in(root, path, borrowed):
    """Replaces references to other drawings by definitions, in which every name begins with its drawing's."""
    for use in root.iter(SVG + "use"):
        target = use.attrib.pop(XLINK, None) or use.get("href", "")
        file, _, name = target.partition("#")
        use.set("href", "#" + name)
        if not file:
            continue
        if file not in borrowed:
            other = parse(path.parent / file)
            borrowed[file] = ET.Element(SVG + "defs")
            rename(other, drawing_name(file))
            borrowed[file].extend(other)
            bring_in(borrowed[file], path.parent / file, borrowed)
        full_name = f"{drawing_name(file)}.{name}"
        use.set("href", "#" + full_name)
        if not any(element.get("id") == full_name for element in borrowed[file].iter()):
            raise Mistake(path, 0, f"{file} has no '{name}'")
    return borrowed


def drawing_name(file):
    """Books have drawings of the same name, and a page can borrow from several."""
    return re.sub(r"\W+", "-", file.removesuffix(".svg"))


def rename(root, prefix):
    for element in root.iter():
        for key, value in element.items():
            if key == "id":
                element.set(key, f"{prefix}.{value}")
            elif key in ("href", XLINK) and value.startswith("#"):
                element.set(key, f"#{prefix}.{value[1:]}")
            elif value.startswith("url(#"):
                element.set(key, f"url(#{prefix}.{value[5:]}")


def cut(svg, path, folder, prefix, touchable, unseen, exact):
    """Draws every piece of a page into a picture of its own, and all that is seen at first into another one, which
    covers the page while it is turned. Pictures of exact pieces have one pixel for each unit. Returns the pieces, and
    the place for the text."""
    root = ET.fromstring(svg)
    text = None
    pieces = []
    for element in root:
        name = element.get("id")
        if element.tag in NOT_DRAWN or not element.tag.startswith(SVG):
            continue  # drawing programs leave notes of their own
        if name is None:
            raise Mistake(path, 0, f"each group at the top needs an id; a <{element.tag.removeprefix(SVG)}> has none")
        if name == "text" and element.tag != SVG + "rect":
            raise Mistake(path, 0, "'text' should be a <rect>: the place for the words of story.txt")
        if name == "text":
            text = Cutting("text", *numbers(path, element, "x", "y", "width", "height"))
        elif name in pieces:
            raise Mistake(path, 0, f"two groups have the id '{name}'")
        else:
            pieces.append(name)
    if not pieces:
        raise Mistake(path, 0, "the drawing is empty")
    handle = open_drawing(svg.encode(), path)
    seen = [name for name in pieces if name not in unseen]
    save(paint(handle, seen, GROUND, TURNING, RGB), folder / loading_picture(prefix), "-q", "85", "-sharp_yuv")
    return [draw(handle, path, name, folder / f"{prefix}-{name}.webp", name == pieces[0], FINGER * (name in touchable),
                 name in exact) for name in pieces], text


def numbers(path, element, *names):
    try:
        return tuple(float(element.get(name, 0)) for name in names)
    except ValueError:
        raise Mistake(path, 0, f"{', '.join(names)} should be plain numbers") from None


def picture_size(path):
    return numbers(path, parse(path), "width", "height")


def draw_picture(path, file):
    save(paint_whole(path), file, "-z", "1")


def draw_png(path, file):
    write_png(paint_whole(path), file)


def paint_whole(path):
    """All of a drawing, as large as it says."""
    root = parse(path)
    for definitions in bring_in(root, path, {}).values():
        root.insert(0, definitions)
    width, height = picture_size(path)
    if width < 1 or height < 1:
        raise Mistake(path, 0, "a picture needs a width and a height")
    surface = cairo.cairo_image_surface_create(ARGB, math.ceil(width), math.ceil(height))
    context = cairo.cairo_create(surface)
    rsvg.rsvg_handle_render_layer(open_drawing(ET.tostring(root), path), context, None,
                                  byref(Rectangle(0, 0, width, height)), None)
    cairo.cairo_destroy(context)
    return surface


def open_drawing(data, path):
    stream = rsvg.g_memory_input_stream_new_from_data(data, len(data), None)
    handle = rsvg.rsvg_handle_new_from_stream_sync(stream, None, OF_ANY_SIZE, None, byref(c_void_p()))
    rsvg.g_object_unref(stream)
    if not handle:
        raise Mistake(path, 0, "the drawing can't be drawn")
    return handle


def loading_picture(page):
    return f"loading-{page}.webp"


def draw(handle, path, name, file, is_ground, least, is_exact):
    left, top, right, bottom = GROUND if is_ground else visible_part(handle, path, name)
    if not is_ground:
        across, down = (max(1, math.ceil((least - size) / 2)) for size in (right - left, bottom - top))
        left, top, right, bottom = left - across, top - down, right + across, bottom + down
    detail = FINE if max(right - left, bottom - top) <= FINE_UP_TO and not is_exact else 1
    surface = paint(handle, [name], (left, top, right, bottom), detail, RGB if is_ground else ARGB)
    save(surface, file, "-z", "1")
    return Cutting(name, left - STAGE_WIDTH / 2, top - STAGE_HEIGHT / 2, right - left, bottom - top, file.name)


def save(surface, file, *quality):
    """WebP takes the reader a third of the time of PNG to load, and half the space."""
    drawn = file.with_suffix(".png")
    write_png(surface, drawn)
    subprocess.run(["cwebp", "-quiet", *quality, drawn, "-o", file], check=True)
    drawn.unlink()


def write_png(surface, file):
    cairo.cairo_surface_write_to_png(surface, str(file).encode())
    cairo.cairo_surface_destroy(surface)


def paint(handle, names, box, detail, colours):
    left, top, right, bottom = box
    surface = cairo.cairo_image_surface_create(
        colours, *(math.ceil(round(side * detail, 3)) for side in (right - left, bottom - top)))
    context = cairo.cairo_create(surface)
    stage = Rectangle(-left * detail, -top * detail, STAGE_WIDTH * detail, STAGE_HEIGHT * detail)
    for name in names:
        rsvg.rsvg_handle_render_layer(handle, context, f"#{name}".encode(), byref(stage), None)
    cairo.cairo_destroy(context)
    return surface


def visible_part(handle, path, name):
    """The box around what can be seen of a piece; its shapes may reach further, but be cut off there."""
    stage, ink, outline = Rectangle(0, 0, STAGE_WIDTH, STAGE_HEIGHT), Rectangle(), Rectangle()
    if not rsvg.rsvg_handle_get_geometry_for_layer(handle, f"#{name}".encode(), byref(stage), byref(ink), byref(outline), None):
        raise Mistake(path, 0, f"'{name}' can't be drawn")
    boxes = [box for box in (ink, outline) if box.width > 0 and box.height > 0]  # photos have no ink
    if not boxes:
        raise Mistake(path, 0, f"'{name}' is empty")
    left, top = (math.floor(min(getattr(box, side) for box in boxes)) for side in "xy")
    right, bottom = math.ceil(max(box.x + box.width for box in boxes)), math.ceil(max(box.y + box.height for box in boxes))
    surface = paint(handle, [name], (left, top, right, bottom), 1 / COARSE, ARGB)
    width = cairo.cairo_image_surface_get_stride(surface)
    pixels = ctypes.string_at(cairo.cairo_image_surface_get_data(surface),
                              width * cairo.cairo_image_surface_get_height(surface))
    cairo.cairo_surface_destroy(surface)
    rows = [pixels[at:at + width] for at in range(0, len(pixels), width)]
    full = [number for number, row in enumerate(rows) if any(row)]
    if not full:
        raise Mistake(path, 0, f"'{name}' is empty")
    first = min(width - len(rows[number].lstrip(b"\0")) for number in full) // 4
    last = max(len(rows[number].rstrip(b"\0")) for number in full) // 4 + 1
    return (max(left, left + (first - 1) * COARSE), max(top, top + (full[0] - 1) * COARSE),
            min(right, left + (last + 1) * COARSE), min(bottom, top + (full[-1] + 2) * COARSE))
