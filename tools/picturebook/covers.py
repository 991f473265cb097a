"""Covers and banners, each a part of the drawing of a page."""

import textwrap
import xml.etree.ElementTree as ET
from dataclasses import dataclass
from pathlib import Path

from .drawing import (HEIGHT, NOT_DRAWN, RGB, SVG, WIDTH, WINGS, open_drawing, paint, read_drawing, write_png)
from .script import read_book

SIZES = {"large": 1080, "medium": 720, "small": 360}
# The width of each shape, as a part of the square's, and its height as a part of its own width.
SHAPES = {"square": (1, 1), "tall": (0.94, 5 / 4), "short": (1.25, 3 / 4)}
# Banners show what a phone shows of the page, less its sides.
BANNER_WIDTH, BANNER_RATIO, BANNER_ZOOM = 2200, 480 / 936, 1.4
TITLE_LETTERS, TITLE_LINE = 132, 13
BANNER_DOWN = 10
# A piece of this name lies behind the title, and is left out with it. A banner shows the whole of it.
SIGN = "sign"
SIGN_MARGIN = 90


@dataclass
class Cover:
    name: str
    book: Path
    page: str
    part: list[float]  # the middle and the width of the square cover
    titles: dict[str, str] | None = None  # a banner for each language; none: one, with the words of the page


def draw_covers(cover, folder):
    """NAME-SHAPE-SIZE.png, for the three shapes, "top", which is wide, and "banner", which has the title too."""
    book = read_book(cover.book)
    page = next(page for page in book.pages if page.name == cover.page)
    path = page.drawing_file
    root = ET.fromstring(read_drawing(path))
    unseen = book.unseen(page)
    seen = [group.get("id") for group in root if group.tag not in NOT_DRAWN and group.get("id") not in (*unseen, "text")]
    untitled = [name for name in seen if name != SIGN]

    if cover.titles is None:
        banners = {"banner": (page.shown_text.split("\n"), page.letters)}
    else:
        banners = {f"banner-{language}": (textwrap.wrap(title, TITLE_LINE), TITLE_LETTERS)
                   for language, title in cover.titles.items()}
    for name, (lines, letters) in banners.items():
        add_title(root, name, lines, letters, page.centred, book.ink)
    drawing = open_drawing(ET.tostring(root), path)

    def draw(shape, pieces, across, down, width, ratio, zoom=1):
        for size, pixels in SIZES.items():
            surface = paint(drawing, pieces, box(across, down, width, width * ratio), round(pixels * zoom) / width, RGB)
            write_png(surface, folder / f"{cover.name}-{shape}-{size}.png")

    across, down, width = cover.part
    for shape, (share, ratio) in SHAPES.items():
        draw(shape, untitled, across, down, width * share, ratio)
    width = BANNER_WIDTH
    if SIGN in seen:
        width = max(width, 2 * (BANNER_DOWN + SIGN_MARGIN - float(find_title_place(root).get("y"))) / BANNER_RATIO)
    for name in banners:
        draw(name, [*seen, name], 0, BANNER_DOWN, width, BANNER_RATIO, BANNER_ZOOM)
    if cover.titles is not None:
        draw("top", untitled, 0, 0, BANNER_WIDTH, 3 / 5, BANNER_ZOOM)


def box(across, down, width, height):
    """On the stage, and moved so that it shows nothing beyond the page."""
    left = min(max(0, across + (WIDTH - width) / 2), WIDTH - width - 4) + WINGS
    top = min(max(0, down + (HEIGHT - height) / 2), HEIGHT - height - 4) + WINGS
    return left, top, left + width, top + height


def find_title_place(root):
    return next(element for element in root if element.get("id") == "text")


def add_title(root, name, lines, letters, centred, ink):
    place = find_title_place(root)
    x, y, width, height = (float(place.get(key)) for key in ("x", "y", "width", "height"))
    letters, spacing = letters * 0.94, letters * 1.2  # bold letters are wider
    x += width / 2 if centred else 0
    y += (height - spacing * len(lines)) / 2 - letters * 0.12
    title = ET.SubElement(root, SVG + "g", {
        "id": name, "fill": ink, "font-family": "Andika, WenQuanYi Micro Hei", "font-weight": "bold",
        "font-size": str(letters), "text-anchor": "middle" if centred else "start"})
    for number, line in enumerate(lines):
        ET.SubElement(title, SVG + "text", x=str(x), y=str(y + letters + number * spacing)).text = line
