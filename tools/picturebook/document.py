"""Writes a book folder: book.xml, resources.xml and words.json beside the pictures and sounds."""

import base64
import json
import shutil
import uuid
from pathlib import Path

from .drawing import draw_picture
from .lettering import draw_text
from .narration import Narration
from .page import PageDocument
from .records import variables, write_xml

IMAGE_FILE, FILM_FILE, SOUND_FILE, FONT_FILE = range(4)
FONTS = Path("/usr/share/fonts")
FONT_RECORD = "font.json"
LONGEST_END = 10  # seconds into its last page, the reader closes a book in which nobody is speaking
PLATFORMS = 7  # each could have a font of its own; the reader takes the first


class Document:
    def __init__(self, book, shelf_of_sounds):
        self.book = book
        self.sound_folders = (book.folder / "sounds", shelf_of_sounds)
        self.resources = {}
        self.copies = {}
        self.drawings = {}
        self.texts = []
        self.folder = None
        self.font = self.add_font() if book.lettering else ""  # by the name under which text layers ask for it

    def guid(self, *names):
        """The same names always give the same one."""
        return str(uuid.uuid5(uuid.NAMESPACE_URL, "/".join(("picturebook", self.book.folder.name, *names))))

    def add_picture(self, file):
        return self.add(IMAGE_FILE, file)

    def add_sound(self, file, source):
        self.copies[file] = source
        return self.add(SOUND_FILE, file)

    def add_film(self, name, line):
        source = self.book.folder / "films" / f"{name}.mp4"
        if not source.exists():
            raise line.mistake(f"there is no film '{name}'")
        self.copies[f"film-{name}.mp4"] = source
        return self.add(FILM_FILE, f"film-{name}.mp4")

    def add_font(self):
        guid = self.add(FONT_FILE, FONT_RECORD)
        self.resources[FONT_RECORD]["settings"] = variables(spacing_top=4, spacing_bottom=8)
        return "[ADDED]" + guid

    def write_font(self, folder):
        source = FONTS / self.book.lettering.rest
        if not source.is_file():
            raise self.book.lettering.mistake(f"there is no font {source}")
        fonts = [base64.b64encode(source.read_bytes()).decode()] + [""] * (PLATFORMS - 1)
        (folder / FONT_RECORD).write_text(json.dumps({"assetPath": source.stem, "assetBundles": fonts}))

    def add_right_to_left_text(self, page, letters, width):
        """A picture of the words, and the measures of its letters."""
        file = f"text-{page.name}.webp"
        measures = draw_text(page.shown_text, letters, page.centred, width, self.folder / file)
        return self.add_picture(file), measures

    def add_drawing(self, page, name, line):
        """A picture that isn't part of a page: a game shows it where it likes."""
        source = page.folder / "art" / f"{name}.svg"
        if not source.exists():
            raise line.mistake(f"there is no picture '{name}'")
        self.drawings[f"picture-{name}.webp"] = source
        return self.add_picture(f"picture-{name}.webp")

    def add(self, kind, file):
        guid = self.guid("file", file)
        self.resources[file] = {"guid": guid, "type": kind, "name": Path(file).stem, "path": file}
        return guid

    def find_sound(self, name, line):
        """A sound of the book itself, or of the shelf that all books share."""
        for folder in self.sound_folders:
            if (folder / f"{name}.ogg").exists():
                return folder / f"{name}.ogg"
        raise line.mistake(f"there is no sound '{name}'")

    def check_end(self, page):
        seconds = Narration(self.book, page).length
        if page.lit and seconds > LONGEST_END:
            raise page.text_line.mistake(f"this takes {seconds:.1f} s, but a book closes {LONGEST_END} s into its last page")

    def write(self, folder, pages):
        self.folder = folder
        if self.font:
            self.write_font(folder)
        self.check_end(pages[-1][0])
        book = {"id": self.guid("book"), "pages": ("page", [
            PageDocument(self, page, cuttings, text).record() for page, (cuttings, text) in pages])}
        for file, source in self.copies.items():
            shutil.copyfile(source, folder / file)
        for file, source in self.drawings.items():
            draw_picture(source, folder / file)
        for file, resource in self.resources.items():
            resource["size"] = round((folder / file).stat().st_size / 1024 / 1024, 4)
        write_xml(folder / "book.xml", "book", book)
        write_xml(folder / "resources.xml", "resources", {"list": ("resource", list(self.resources.values()))})
        meanings = [{"w": word, "e": self.book.typeset(meaning), "wc": kind} for word, kind, meaning in self.book.meanings]
        words = {"texts": [{"layerGuid": guid, "data": meanings} for guid in self.texts]}
        (folder / "words.json").write_text(json.dumps(words, ensure_ascii=False, indent=1), encoding="utf-8")
