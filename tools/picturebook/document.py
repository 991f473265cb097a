"""Writes a book folder: book.xml, resources.xml and words.json beside the pictures and sounds."""

import json
import shutil
import uuid
from pathlib import Path

from .drawing import draw_picture
from .page import PageDocument
from .records import write_xml

IMAGE_FILE, SOUND_FILE = 0, 2


class Document:
    def __init__(self, book, shelf_of_sounds):
        self.book = book
        self.sound_folders = (book.folder / "sounds", shelf_of_sounds)
        self.resources = {}
        self.sounds = {}
        self.drawings = {}
        self.texts = []

    def guid(self, *names):
        """The same names always give the same one."""
        return str(uuid.uuid5(uuid.NAMESPACE_URL, "/".join(("picturebook", self.book.folder.name, *names))))

    def add_picture(self, file):
        return self.add(IMAGE_FILE, file)

    def add_sound(self, file, source):
        self.sounds[file] = source
        return self.add(SOUND_FILE, file)

    def add_drawing(self, name, line):
        """A picture that isn't part of a page: a game shows it where it likes."""
        source = self.book.folder / "art" / f"{name}.svg"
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

    def write(self, folder, pages):
        book = {"id": self.guid("book"), "pages": ("page", [
            PageDocument(self, page, cuttings, text).record() for page, (cuttings, text) in pages])}
        for file, source in self.sounds.items():
            shutil.copyfile(source, folder / file)
        for file, source in self.drawings.items():
            draw_picture(source, folder / file)
        for file, resource in self.resources.items():
            resource["size"] = round((folder / file).stat().st_size / 1024 / 1024, 4)
        write_xml(folder / "book.xml", "book", book)
        write_xml(folder / "resources.xml", "resources", {"list": ("resource", list(self.resources.values()))})
        meanings = [{"w": word, "e": meaning, "wc": kind} for word, kind, meaning in self.book.meanings]
        words = {"texts": [{"layerGuid": guid, "data": meanings} for guid in self.texts]}
        (folder / "words.json").write_text(json.dumps(words, ensure_ascii=False, indent=1), encoding="utf-8")
