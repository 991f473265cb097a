"""Indented text files, in which books and motions are written.

    page garden
      piece frog
        touched hop; hear croak

A line belongs to the nearest line above it that is indented less. Lines that start with # are notes.
"""

from dataclasses import dataclass, field
from pathlib import Path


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


def read_outline(path):
    top = []
    open_lines = [(-1, top)]
    for number, raw in enumerate(path.read_text(encoding="utf-8").splitlines(), 1):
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
