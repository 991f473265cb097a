"""Draws a right-to-left text into a picture, and measures where each of its letters stands."""

import ctypes
import json
from ctypes import c_char_p, c_int, c_void_p

from .drawing import ARGB, cairo, library, save

FONT = "Harmattan"
SCALE = 1024  # pango's units in a pixel
START, CENTRE = 0, 1  # pango's alignments; a right-to-left line starts on the right
PADDING = 24
WHITE = {"r": 255, "g": 255, "b": 255, "a": 255}


class Box(ctypes.Structure):
    _fields_ = [(name, c_int) for name in ("x", "y", "width", "height")]


pango = library(
    "libpangocairo-1.0.so.0",
    pango_cairo_create_layout=(c_void_p, c_void_p),
    pango_cairo_show_layout=(None, c_void_p, c_void_p),
    pango_layout_set_text=(None, c_void_p, c_char_p, c_int),
    pango_layout_set_width=(None, c_void_p, c_int),
    pango_layout_set_alignment=(None, c_void_p, c_int),
    pango_layout_set_font_description=(None, c_void_p, c_void_p),
    pango_layout_get_pixel_size=(None, c_void_p, c_void_p, c_void_p),
    pango_layout_index_to_pos=(None, c_void_p, c_int, c_void_p),
    pango_font_description_from_string=(c_void_p, c_char_p))


def draw_text(text, letters, centred, width, file):
    """White letters, which take any colour. Returns the measures as the reader wants them."""
    height = measure(text, letters, centred, width).height + 2 * PADDING
    surface = cairo.cairo_image_surface_create(ARGB, int(width), height)
    context = cairo.cairo_create(surface)
    layout = Layout(context, text, letters, centred, width)
    cairo.cairo_set_source_rgba(context, 1, 1, 1, 1)
    cairo.cairo_translate(context, 0, PADDING)
    pango.pango_cairo_show_layout(context, layout.layout)
    cairo.cairo_destroy(context)
    save(surface, file, "-z", "3")
    return json.dumps({
        "fontId": FONT, "fontSize": letters, "lineHeight": layout.height / (text.count("\n") + 1),
        "alignment": 1 if centred else 2, "vertAlignment": 0, "pagePadding": 0, "width": int(width), "height": height,
        "plainText": text, "textColor": WHITE, "highlightColor": WHITE, "characterBoundings": layout.boxes(text),
        "plainPaddingTop": PADDING, "plainPaddingBottom": PADDING, "kerning": True, "RTL": True}, ensure_ascii=False)


def measure(text, letters, centred, width):
    surface = cairo.cairo_image_surface_create(ARGB, 1, 1)
    return Layout(cairo.cairo_create(surface), text, letters, centred, width)


class Layout:
    def __init__(self, context, text, letters, centred, width):
        self.layout = pango.pango_cairo_create_layout(context)
        font = pango.pango_font_description_from_string(f"{FONT} {letters}px".encode())
        pango.pango_layout_set_font_description(self.layout, font)
        pango.pango_layout_set_width(self.layout, int(width) * SCALE)
        pango.pango_layout_set_alignment(self.layout, CENTRE if centred else START)
        pango.pango_layout_set_text(self.layout, text.encode(), -1)
        size = (c_int * 2)()
        pango.pango_layout_get_pixel_size(self.layout, ctypes.byref(size, 0), ctypes.byref(size, 4))
        self.height = size[1]

    def boxes(self, text):
        """One for each letter; line breaks have none."""
        boxes = []
        for place, letter in enumerate(text):
            box = Box()
            pango.pango_layout_index_to_pos(self.layout, len(text[:place].encode()), ctypes.byref(box))
            left, right = sorted((box.x, box.x + box.width))
            boxes += [None if letter == "\n" else {
                "x": left / SCALE, "y": box.y / SCALE + PADDING, "width": (right - left) / SCALE,
                "height": box.height / SCALE}] * (len(letter.encode("utf-16-le")) // 2)
        return boxes
