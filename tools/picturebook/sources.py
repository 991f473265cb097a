"""Tells whether the sources of something have changed. It goes by their content, so a copied build folder stays valid."""

import hashlib
import re
from functools import cache
from pathlib import Path

OWN_CODE = Path(__file__).resolve().parent
BORROWED_DRAWING = re.compile(rb'href="(\.\./[^"#]+)#')
BORROWED_PAGE = re.compile(rb"^borrow +(\S+)", re.MULTILINE)


def digest_with_tools(folder):
    """Of a folder, of all that it borrows from others, and of the code that works on them."""
    places, waiting = set(), [folder.resolve()]
    while waiting:
        place = waiting.pop()
        if place not in places:
            places.add(place)
            waiting += survey(place)[1]
    return hashlib.sha256("".join(sorted(map(digest, {*places, OWN_CODE}))).encode()).hexdigest()


def digest(place):
    return survey(place)[0]


@cache
def survey(place):
    """The digest of a file or folder, and the places that it borrows from."""
    content, borrowed = hashlib.sha256(), []
    for file in [place] if place.is_file() else sorted(place.rglob("*")):
        if file.suffix == ".pyc" or not file.is_file():
            continue
        data = file.read_bytes()
        content.update(file.name.encode() + data)
        if file.suffix == ".svg":
            borrowed += [(file.parent / name.decode()).resolve().parent for name in set(BORROWED_DRAWING.findall(data))]
        elif file.name == "story.txt":
            shelf = file.parent.parent
            borrowed += [shelf / "sounds", shelf / "motions.txt", *(shelf / name.decode() for name in BORROWED_PAGE.findall(data))]
    return content.hexdigest(), borrowed
