"""The recorded narration of a page: its length, and when each word is said."""

import struct
from dataclasses import dataclass, field

from .outline import Mistake


@dataclass
class WordTime:
    start: float
    syllables: list[float] = field(default_factory=list)


def read_times(book, page):
    """Voice times are kept as lines of 'word seconds', with one number for each syllable."""
    if not page.text:
        return []
    path = book.folder / "voice" / f"{page.name}.times"
    if not path.exists():
        raise page.text_line.mistake("nobody has read this out yet: run tools/narrate")
    spoken = [line.split(" ") for line in path.read_text(encoding="utf-8").splitlines()]
    text = page.shown_text
    written = [text[start:end] for start, end in book.words(text)]
    if [word for word, *_ in spoken] != written:
        raise page.text_line.mistake("this has changed since it was read out: run tools/narrate")
    return [WordTime(float(times[0]), [float(time) for time in times]) for _, *times in spoken]


def sound_length(path):
    """Seconds of an Ogg Vorbis file: the sample position of its last page over the sampling rate of its first."""
    data = path.read_bytes()
    head, last = data.find(b"\x01vorbis"), data.rfind(b"OggS")
    if head < 0:
        raise Mistake(path, 0, "this is no Ogg Vorbis sound")
    return struct.unpack_from("<q", data, last + 6)[0] / struct.unpack_from("<I", data, head + 12)[0]
