"""The recorded narration of a page: how long it is, and when each word is said."""

import struct
from dataclasses import dataclass

from .outline import Mistake


@dataclass
class SpokenWord:
    text: str
    syllables: list[float]

    @property
    def start(self):
        return self.syllables[0]


class Narration:
    """Kept beside the text as PAGE.ogg, and PAGE.times with a line for each word and a second for each syllable. A text
    that nobody reads out says itself when its words light up."""

    def __init__(self, book, page):
        self.file = page.folder / "voice" / f"{page.name}.ogg"
        self.words = []
        self.length = 0
        if not page.text or page.game:
            return
        if page.lit:
            return self.take_moments(book, page)
        times = self.file.with_suffix(".times")
        if not times.exists():
            raise page.text_line.mistake("nobody has read this out yet: run tools/narrate")
        for line in times.read_text(encoding="utf-8").splitlines():
            word, *syllables = line.split(" ")
            self.words.append(SpokenWord(word, [float(time) for time in syllables]))
        text = page.shown_text
        if [word.text for word in self.words] != [text[start:end] for start, end in book.words(text)]:
            raise page.text_line.mistake("this has changed since it was read out: run tools/narrate")
        self.length = sound_length(self.file)

    def take_moments(self, book, page):
        spans = book.words(page.shown_text)
        if len(spans) != len(page.lit):
            raise page.text_line.mistake(f"{len(spans)} words are written here, but {len(page.lit)} light up")
        self.words = [SpokenWord(page.shown_text[start:end], [moment]) for (start, end), moment in zip(spans, page.lit)]
        self.length = page.lit[-1]

    def moment(self, cue):
        """The second at which the narrator comes to a word; 'pond 2' means its second time."""
        if cue.moment.replace(".", "", 1).isdigit():
            return float(cue.moment)
        wanted, _, nth = cue.moment.partition(" ")
        if nth and not nth.isdigit():
            raise cue.line.mistake(f"'{cue.moment}' is more than one word: name the first")
        said = [word.start for word in self.words if word.text.lower() == wanted.lower()]
        if not said and not wanted.isascii() and wanted in "".join(word.text for word in self.words):
            raise cue.line.mistake(f"each character is a word of its own: name the first of '{wanted}'")
        if len(said) < int(nth or 1):
            raise cue.line.mistake(f"'{cue.moment}' isn't said on this page")
        return said[int(nth or 1) - 1]


def sound_length(path):
    """Seconds of an Ogg Vorbis file: the sample position of its last page over the sampling rate of its first."""
    data = path.read_bytes()
    head, last = data.find(b"\x01vorbis"), data.rfind(b"OggS")
    if head < 0:
        raise Mistake(path, 0, "this is no Ogg Vorbis sound")
    return struct.unpack_from("<q", data, last + 6)[0] / struct.unpack_from("<I", data, head + 12)[0]
