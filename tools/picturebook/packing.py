"""Makes a book folder out of a book's source folder, and again only what has changed."""

import hashlib
import json
from concurrent.futures import ThreadPoolExecutor
from dataclasses import asdict

from .document import Document
from .drawing import Cutting, cut, loading_picture, read_drawing
from .script import read_book
from .sources import digest_with_tools


def pack(source, target):
    """Returns the book, or nothing when its folder was up to date."""
    shelf = source.parent
    made_file = target / ".made"
    made = json.loads(made_file.read_text()) if made_file.exists() else {}
    stamp = digest_with_tools(source)
    if made.get("stamp") == stamp:
        return None
    book = read_book(source)
    target.mkdir(parents=True, exist_ok=True)
    made_file.unlink(missing_ok=True)
    with ThreadPoolExecutor() as workers:
        drawn = dict(zip((page.name for page in book.pages), workers.map(
            lambda page: draw_page(book, target, page, made.get("pages", {}).get(page.name)), book.pages)))
    made_file.write_text(json.dumps({"pages": drawn}))  # a mistake in the script shouldn't cost the pictures
    document = Document(book, shelf / "sounds")
    document.write(target, [(page, restore(drawn[page.name])) for page in book.pages])
    for file in target.iterdir():
        if file.name not in {"book.xml", "resources.xml", "words.json", *document.resources}:
            file.unlink()
    made_file.write_text(json.dumps({"stamp": stamp, "pages": drawn}))
    return book


def draw_page(book, target, page, before):
    path = page.drawing_file
    if page.game and not path.exists():
        return {"mark": "", "pieces": [], "text": None}  # some games bring all that there is to see
    svg = read_drawing(path)
    touchable = sorted(piece.name for piece in page.pieces.values() if piece.deeds or piece.goal)
    unseen = book.unseen(page)
    exact = sorted(piece.name for piece in page.pieces.values()
                   if piece.look and piece.look.keyword in ("framed", "tiled"))
    mark = hashlib.sha256(repr((svg, touchable, unseen, exact)).encode()).hexdigest()
    files = [loading_picture(page.name), *(piece["file"] for piece in before["pieces"])] if before else []
    if before and before["mark"] == mark and all((target / file).exists() for file in files):
        return before
    pieces, text = cut(svg, path, target, page.name, touchable, unseen, exact)
    return {"mark": mark, "pieces": [asdict(piece) for piece in pieces], "text": text and asdict(text)}


def restore(drawn):
    return [Cutting(**piece) for piece in drawn["pieces"]], drawn["text"] and Cutting(**drawn["text"])
