"""Indented text files, in which books and motions are written.

    page garden
      piece frog
        touched hop; hear croak

A line belongs to the nearest line above it that is indented less. Lines that start with # are notes.
"""

import re
from dataclasses import dataclass, field
from pathlib import Path

COLOUR = re.compile(r"#[0-9A-Fa-f]{6}([0-9A-Fa-f]{2})?")


class Mistake(Exception):
    """Something that the author of a book can put right."""

    def __init__(self, file, line, message):
        super().__init__(f"{file}:{line}: {message}" if line else f"{file}: {message}")


@dataclass
class Line:
    file: Path
    number: int
    text: str
    below: list["Line"] = field(default_factory=list)

    @property
    def keyword(self):
        return self.text.split(maxsplit=1)[0]

    @property
    def rest(self):
        return self.text[len(self.keyword):].strip()

    def mistake(self, message):
        return Mistake(self.file, self.number, message)

    def amount(self, text, kind=float):
        try:
            return kind(text)
        except ValueError:
            raise self.mistake(f"'{text}' should be a {'whole ' if kind is int else ''}number") from None

    def colour(self, text):
        if not COLOUR.fullmatch(text):
            raise self.mistake(f"'{text}' should be a colour such as #FF8800")
        return text


def read_words(path):
    try:
        return path.read_text(encoding="utf-8-sig")
    except UnicodeDecodeError:
        raise Mistake(path, 0, "this isn't UTF-8: save it anew as UTF-8 text") from None


def read_outline(path):
    top = []
    open_lines = [(-1, top)]
    for number, raw in enumerate(read_words(path).splitlines(), 1):
        text = raw.strip()
        if not text or text.startswith("#"):
            continue
        if "\t" in raw[:len(raw) - len(raw.lstrip())]:
            raise Mistake(path, number, "indent with blanks, not with tabs")
        indent = len(raw) - len(raw.lstrip())
        while open_lines[-1][0] >= indent:
            open_lines.pop()
        line = Line(path, number, text)
        open_lines[-1][1].append(line)
        open_lines.append((indent, line.below))
    return top
