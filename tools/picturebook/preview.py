"""Composes the pages of a packed book into pictures, as a tablet and a phone show them."""

import subprocess
import tempfile
import xml.etree.ElementTree as ET

from .drawing import byref, cairo, ctypes, c_double

SCREENS = {"tablet": (2048, 1536, 1.0), "phone": (2400, 1080, 0.9375)}
FONTS = {"zh": b"WenQuanYi Micro Hei"}


class TextExtents(ctypes.Structure):
    _fields_ = [(name, c_double) for name in ("x_bearing", "y_bearing", "width", "height", "x_advance", "y_advance")]


def preview(book, folder, target):
    target.mkdir(parents=True, exist_ok=True)
    resources = {item.findtext("guid"): folder / item.findtext("path")
                 for item in ET.parse(folder / "resources.xml").iter("resource")}
    for number, page in enumerate(ET.parse(folder / "book.xml").iter("page"), 1):
        for screen, (width, height, scale) in SCREENS.items():
            surface = cairo.cairo_image_surface_create(1, width, height)
            context = cairo.cairo_create(surface)
            cairo.cairo_translate(context, width / 2, height / 2)
            cairo.cairo_scale(context, scale, scale)
            for layer in page.iter("layer"):
                if layer.findtext("startactive") != "false":
                    draw_layer(context, layer, resources, FONTS.get(book.language, b"Andika"))
            cairo.cairo_destroy(context)
            name = f"{number:02}-{page.findtext('name')}-{screen}.png"
            cairo.cairo_surface_write_to_png(surface, str(target / name).encode())
            cairo.cairo_surface_destroy(surface)


def load(picture):
    with tempfile.NamedTemporaryFile(suffix=".png") as file:
        subprocess.run(["dwebp", "-quiet", picture, "-o", file.name], check=True)
        return cairo.cairo_image_surface_create_from_png(file.name.encode())


def pair(layer, name):
    return float(layer.findtext(f"{name}/x")), float(layer.findtext(f"{name}/y"))


def draw_layer(context, layer, resources, font):
    x, y = pair(layer, "position")
    width, height = pair(layer, "size")
    across, up = pair(layer, "pivot") if layer.find("pivot") is not None else (0.5, 0.5)
    left, top = x - across * width, -y - (1 - up) * height
    variables = {variable.get("name"): variable.get("value") for variable in layer.iter("Variable")}
    picture = layer.findtext("resources/string")
    if picture and resources[picture].suffix == ".webp" and not variables["color"].endswith("00"):
        image = load(resources[picture])
        fine = cairo.cairo_image_surface_get_width(image) / width
        cairo.cairo_save(context)
        cairo.cairo_translate(context, left, top)
        cairo.cairo_scale(context, 1 / fine, 1 / fine)
        cairo.cairo_set_source_surface(context, image, 0, 0)
        cairo.cairo_paint(context)
        cairo.cairo_restore(context)
        cairo.cairo_surface_destroy(image)
    if "text" in variables and variables.get("texttype") != "2":
        draw_text(context, variables, left, top, width, height, font)


def draw_text(context, variables, left, top, width, height, font):
    size = float(variables["fontsize"])
    rows = variables["text"].split("\n")
    centred = variables["textalignment"] == "4"
    spacing = size * 1.35
    baseline = top + size + (max(0, height - spacing * len(rows)) / 2 if centred else 0)
    cairo.cairo_select_font_face(context, font, 0, 0)
    cairo.cairo_set_font_size(context, size)
    red, green, blue = (int(variables["color"][at:at + 2], 16) / 255 for at in (1, 3, 5))
    cairo.cairo_set_source_rgba(context, red, green, blue, 1)
    for row in rows:
        extents = TextExtents()
        cairo.cairo_text_extents(context, row.encode(), byref(extents))
        if extents.x_advance > width or baseline > top + height:
            cairo.cairo_set_source_rgba(context, 1, 0, 0, 1)
        cairo.cairo_move_to(context, left + ((width - extents.x_advance) / 2 if centred else 0), baseline)
        cairo.cairo_show_text(context, row.encode())
        baseline += spacing
