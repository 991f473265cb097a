"""What a piece can be besides a picture: a card, a button, a film, a flip book, or a picture that grows in its middle."""

import re

from .drawing import picture_size
from .records import variables
from .words import LINE_SPACING, LOWER_CENTRE, MIDDLE_CENTRE

FILM_LAYER, IMAGE_LAYER, BUTTON_LAYER, CARD_LAYER = 0, 1, 3, 4
PLAIN, FLIP_BOOK, FRAMED, TILED = 0, 1, 3, 4
FLIP_BOOK_PARTS = re.compile(r"(\S+) +([1-9]\d*)x([1-9]\d*) +(\d+(?:\.\d+)?)")
WHITE, UNSEEN = "#FFFFFFFF", "#FFFFFF00"


def dress(layer, page, piece):
    """Completes the record of a picture with what the script says of its piece, if anything."""
    settings = {"type": PLAIN, "color": WHITE}
    if piece:
        settings |= fill_in(layer, page, piece)
    layer["variables"] = variables(**settings)


def fill_in(layer, page, piece):
    settings = {"color": UNSEEN} if page.book.fades_in(piece) else {}
    if piece.front or piece.caption is not None:
        layer["type"] = CARD_LAYER if piece.front else BUTTON_LAYER
    if piece.look:
        settings |= LOOKS[piece.look.keyword](layer, page, piece)
    if piece.caption is not None:
        settings |= {"text": page.book.typeset(piece.caption), "color": page.book.ink, "fontsize": piece.letters,
                     "linespacing": LINE_SPACING, "textalignment": LOWER_CENTRE if piece.front else MIDDLE_CENTRE,
                     "textfont": page.document.font}
    layer["resources"][1].extend(page.document.add_picture(page.sides[name].file) for name in piece.sides)
    return settings


def film(layer, page, piece):
    name, *again = piece.look.rest.split() or [""]
    layer["type"] = FILM_LAYER
    layer["resources"][1][:] = [page.document.add_film(name, piece.look)]
    return {"autoplay": False, "loop": again == ["again"]}


def button(layer, page, piece):
    layer["type"] = BUTTON_LAYER
    return {}


def framed(layer, page, piece):
    """`framed 60`: the edge keeps its look, that many units wide, when the piece grows."""
    edge = piece.look.amount(piece.look.rest, int)
    return {"type": FRAMED, "borderx": edge, "bordery": edge}


def tiled(layer, page, piece):
    return {"type": TILED}


def flip_book(layer, page, piece):
    """`flip-book butterfly 4x2 0.1`: rows of pictures in art/butterfly.svg, each shown for that many seconds."""
    parts = FLIP_BOOK_PARTS.fullmatch(piece.look.rest)
    if not parts:
        raise piece.look.mistake("write 'flip-book butterfly 4x2 0.1': a drawing, columns x rows, and seconds")
    name, (columns, rows), seconds = parts[1], map(int, parts.group(2, 3)), parts[4]
    layer["resources"][1][:] = [page.document.add_drawing(page.page, name, piece.look)]
    width, height = picture_size(page.document.drawings[f"picture-{name}.webp"])
    layer["size"] = {"x": width / columns, "y": height / rows}
    return {"type": FLIP_BOOK, "texturecols": columns, "texturerows": rows, "framecount": columns * rows,
            "speed": float(seconds), "autoplay": True, "loop": True}


LOOKS = {"film": film, "button": button, "framed": framed, "tiled": tiled, "flip-book": flip_book}
