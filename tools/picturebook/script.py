"""A book's script, story.txt: its pages, the words on them, and what the pieces of a picture do."""

import re
from dataclasses import dataclass, field
from pathlib import Path

from .motions import read_motion
from .outline import Line, Mistake, read_outline

LONGEST_LINE = 45

# What can happen to a piece, by the word that a script uses for it.
OCCASIONS = ("touched", "held", "released", "taken", "dropped", "landed", "missed", "shown", "gone", "turning", "turned",
             "turned-back")
# What a piece can be besides a picture; kinds.py knows how.
LOOKS = ("film", "button", "framed", "tiled", "flip-book")
SPAN = re.compile(r"(.+) to (.+) (seen|touchable|playing|glowing|plain)")

SPEECH = re.compile(r"\{(\w+) ([^{}]*)\}")
WORD = re.compile(r"\S*\w\S*")
CHINESE_WORD = re.compile(r"\w")

# What can have lines below it: the parts of a book, and those of a page.
HOLDERS = {"page", "say", "words", "syllables", "motion"}, {"text", "game", "piece"}


@dataclass
class Deed:
    """One thing that a piece does on an occasion: `hop`, `frog hop`, `hear plop`, `show moon`."""
    line: Line
    verb: str
    piece: str = ""
    what: str = ""


@dataclass
class Cue:
    """What happens when the narrator comes to a word, or at a second of the page."""
    line: Line
    moment: str
    what: str


@dataclass
class Span:
    """From one moment to another something is so."""
    line: Line
    start: str
    end: str
    what: str


@dataclass
class Piece:
    line: Line
    name: str
    pin: tuple[str, ...] = ("centre",)
    hidden: bool = False
    always: str = ""
    goal: str = ""
    front: str = ""
    symbol: str = ""
    look: Line | None = None
    touches: int = 0
    carrier: str = ""
    caption: str | None = None  # "" when a game brings the words
    letters: int = 0
    cues: list["Cue"] = field(default_factory=list)
    spans: list["Span"] = field(default_factory=list)
    deeds: dict[str, list[Deed]] = field(default_factory=dict)
    before: dict[str, list[Deed]] = field(default_factory=dict)
    after: dict[str, list[Deed]] = field(default_factory=dict)

    @property
    def sides(self):
        """The pieces of the drawing that this one shows instead of its own picture, such as the front of a card."""
        pressed = self.look.rest.split() if self.look and self.look.keyword == "button" else []
        return [name for name in (self.front, self.symbol, *pressed) if name]


@dataclass
class Page:
    line: Line
    name: str
    drawing: str
    folder: Path  # of the book that has its drawings and voices
    text: str = ""
    text_line: Line | None = None
    letters: int = 0
    centred: bool = False
    linger: float = 3
    sign: str = ""
    right_to_left: bool = False
    lit: list[float] = field(default_factory=list)
    words: Piece | None = None
    hums: list[tuple[str, float]] = field(default_factory=list)
    sounds: list[Cue] = field(default_factory=list)
    pieces: dict[str, Piece] = field(default_factory=dict)
    game: Line | None = None

    @property
    def drawing_file(self):
        return self.folder / "art" / f"{self.drawing}.svg"

    @property
    def shown_text(self):
        return SPEECH.sub(r"\2", self.text)

    @property
    def sayings(self):
        """What is said before, in and after its game, each as a text of its own."""
        return [self.saying(line) for line in (self.game.below if self.game else [])]

    def saying(self, line):
        if line.keyword != "says":
            name, text = line.keyword, line.rest
        elif len(name_and_text := line.rest.split(maxsplit=1)) == 2:
            name, text = name_and_text
        else:
            raise line.mistake("write a name and what is said: 'says hat Where is the hat?'")
        return Page(line, f"{self.name}-{name}", "", self.folder, text=text, text_line=line)


@dataclass
class Voice:
    pace: float = 1
    higher: float = 0
    smaller: float = 0
    breath: float = 0
    lively: float = 1.7


@dataclass
class Book:
    folder: Path
    title: str = ""
    language: str = "en"
    letters: int = 60
    ink: str = "#2B2A4C"
    second_ink: str = ""
    glow: str = "#FFC53D80"
    voices: dict[str, Voice] = field(default_factory=dict)
    said_as: dict[str, str] = field(default_factory=dict)
    meanings: list[tuple[str, str, str]] = field(default_factory=list)
    lettering: Line | None = None
    syllables: dict[str, list[str]] = field(default_factory=dict)
    motions: dict = field(default_factory=dict)
    pages: list[Page] = field(default_factory=list)

    def voice(self, speaker):
        return self.voices.get(speaker or "Narrator", Voice())

    def words(self, text):
        """Where the words of a text stand, without the punctuation around them."""
        spans = []
        for match in (CHINESE_WORD if self.language == "zh" else WORD).finditer(text):
            word = match.group()
            start = match.start() + len(word) - len(word.lstrip("\"'“”‘’(…—"))
            end = match.end() - len(word) + len(word.rstrip("\"'“”‘’().,;:!?…—"))
            spans.append((start, end))
        return spans

    def typeset(self, text):
        """An English text as it is printed: with “ ” and ’ for the quotes of a keyboard, letter by letter."""
        if self.language != "en":
            return text
        for typed, opening, closing in (('"', "“", "”"), ("'", "‘", "’")):
            text = re.sub(rf"(?<![^\s(“—]){typed}", opening, text).replace(typed, closing)
        return text

    def unseen(self, page):
        """The pieces of a page's drawing that aren't there to see when it opens."""
        return sorted({piece.name for piece in page.pieces.values() if self.starts_unseen(piece)} |
                      {side for piece in page.pieces.values() for side in piece.sides})

    def starts_unseen(self, piece):
        return piece.hidden or self.fades_in(piece)

    def fades_in(self, piece):
        motion = self.motions.get(piece.always)
        return bool(motion) and "seen" in motion.channels and motion.channels["seen"][0].value == 0


def read_book(folder):
    path = folder / "story.txt"
    if not path.exists():
        raise Mistake(path, 0, "a book needs this file")
    book = Book(folder)
    shared_motions = folder.parent / "motions.txt"
    files = [shared_motions] if shared_motions.exists() else []
    for file in [*files, path, *sorted(folder.glob("pages/*.txt"))]:
        for line in read_outline(file):
            refuse_strays(line, *HOLDERS)
            read_part(book, line)
    if not book.pages:
        raise Mistake(path, 0, "a book needs at least one page")
    return book


def refuse_strays(line, holders=(), *deeper):
    for below in line.below:
        if line.keyword not in holders:
            raise below.mistake("nothing can stand below the line before this one: indent both alike")
        refuse_strays(below, *deeper)


def read_part(book, line):
    match line.keyword:
        case "title" | "language":
            setattr(book, line.keyword, line.rest)
        case "ink" | "glow" | "second-ink":
            setattr(book, line.keyword.replace("-", "_"), line.colour(line.rest))
        case "lettering":
            book.lettering = line
        case "letters":
            book.letters = line.amount(line.rest, int)
        case "voice":
            name, *settings = line.rest.split() or [""]
            if not name or len(settings) % 2:
                raise line.mistake("write who speaks and how: 'voice Frog  pace 0.8  higher -6'")
            if unknown := set(settings[::2]) - set(Voice.__annotations__):
                raise line.mistake(f"a voice has no '{unknown.pop()}'; known are {', '.join(Voice.__annotations__)}")
            book.voices[name] = Voice(**{key: line.amount(value) for key, value in zip(settings[::2], settings[1::2])})
        case "say":
            for entry in line.below:
                words = entry.text.split()
                book.said_as.update(zip(words[::2], words[1::2]))
        case "motion":
            book.motions[line.rest] = read_motion(line)
        case "words":
            for entry in line.below:
                parts = [part.strip() for part in entry.text.split("|")]
                if len(parts) != 3:
                    raise entry.mistake("write 'word | kind | what it means'")
                book.meanings.append(tuple(parts))
        case "syllables":
            for entry in line.below:
                for word in entry.text.split():
                    book.syllables[word.replace("-", "").lower()] = word.split("-")
        case "page":
            add_page(book, read_page(line, book.folder), line)
        case "borrow":
            borrow_pages(book, line)
        case other:
            raise line.mistake(f"'{other}' is no part of a book")


def add_page(book, page, line):
    if any(other.name == page.name for other in book.pages):
        raise line.mistake(f"there are two pages '{page.name}'")
    book.pages.append(page)


def borrow_pages(book, line):
    name, *wanted = line.rest.split() or [""]
    pages = {page.name: page for page in read_book(book.folder.parent / name).pages}
    for page in wanted:
        if page not in pages:
            raise line.mistake(f"'{name}' has no page '{page}'")
        add_page(book, pages[page], line)


def read_page(line, folder):
    if not line.rest:
        raise line.mistake("a page needs a name: write 'page garden'")
    if "/" in line.rest:
        raise line.mistake("files are named after a page, so its name can't have a '/'")
    page = Page(line, line.rest, line.rest, folder)
    for part in line.below:
        match part.keyword:
            case "drawing":
                page.drawing = part.rest
            case "text":
                if page.text_line:
                    raise part.mistake("a page has one text: put these words below the other")
                read_text(page, part)
            case "hum":
                sound, _, volume = part.rest.partition(" ")
                page.hums.append((sound, part.amount(volume or 0.5)))
            case "at":
                moment, _, sound = part.rest.partition(" hear ")
                page.sounds.append(Cue(part, moment, sound))
            case "sign":
                page.sign = part.colour(part.rest)
            case "lit":
                page.lit = [part.amount(moment) for moment in part.rest.split()]
            case "linger":
                page.linger = part.amount(part.rest)
            case "game":
                page.game = part
            case "piece":
                if part.rest in page.pieces:
                    raise part.mistake(f"there are two pieces '{part.rest}': put all that it does below one")
                page.pieces[part.rest] = read_piece(part)
            case other:
                raise part.mistake(f"'{other}' is no part of a page")
    page.words = page.pieces.pop("text", None)
    return page


def read_text(page, line):
    for setting in line.rest.split():
        if setting == "centred":
            page.centred = True
        elif setting == "right-to-left":
            page.right_to_left = True
        elif setting.isdigit():
            page.letters = int(setting)
        else:
            raise line.mistake(f"'{setting}' is unknown; a text can be 'centred', 'right-to-left' and have a size of letters")
    for row in line.below:
        if len(SPEECH.sub(r"\2", row.text)) > LONGEST_LINE:
            raise row.mistake(f"this line has more than {LONGEST_LINE} letters")
        if re.search(r"[{}]", SPEECH.sub("", row.text)):
            raise row.mistake('write what somebody else says as {Frog "No,"}, on one line')
    page.text = "\n".join(row.text for row in line.below)
    page.text_line = line


def read_piece(line):
    if not line.rest:
        raise line.mistake("name the piece as the drawing does: write 'piece frog'")
    piece = Piece(line, line.rest)
    for part in line.below:
        match part.keyword:
            case "pinned":
                piece.pin = tuple(part.rest.split())
            case "hidden":
                piece.hidden = True
            case "always":
                piece.always = part.rest
            case "carry":
                piece.goal = part.rest.removeprefix("to ")
            case "on":
                piece.carrier = part.rest
            case "caption":
                size, _, words = part.rest.partition(" ")
                piece.letters, piece.caption = part.amount(size, int), words.strip()
            case "front":
                piece.front, _, piece.symbol = part.rest.partition(" ")
            case "times":
                piece.touches = part.amount(part.rest, int)
            case look if look in LOOKS:
                piece.look = part
            case "from":
                span = SPAN.fullmatch(part.rest)
                if not span:
                    raise part.mistake("write 'from WORD to WORD seen', or touchable, playing, glowing, plain")
                piece.spans.append(Span(part, *span.groups()))
            case "at":
                moment, _, motion = part.rest.rpartition(" ")
                piece.cues.append(Cue(part, moment, motion))
            case "before" | "after":
                motion, _, deeds = part.rest.partition(" ")
                getattr(piece, part.keyword).setdefault(motion, []).extend(read_deeds(part, deeds))
            case occasion if occasion in OCCASIONS:
                piece.deeds.setdefault(occasion, []).extend(read_deeds(part, part.rest))
            case other:
                raise part.mistake(f"'{other}' is nothing that a piece can do; known are "
                                   f"pinned, hidden, always, on, carry, caption, front, times, at, from, before, after, "
                                   f"{', '.join(LOOKS + OCCASIONS)}")
    return piece


def read_deeds(line, text):
    deeds = []
    for deed in filter(None, (part.strip() for part in text.split(";"))):
        words = deed.split()
        match words:
            case ["hear" | "hush" as verb, sound]:
                deeds.append(Deed(line, verb, what=sound))
            case ["show-task" | "show-help" as verb]:
                deeds.append(Deed(line, verb))
            case ["put" | "wind" as verb, piece, "to", what]:
                deeds.append(Deed(line, verb, piece, what))
            case ["show" | "hide" | "raise" | "lower" | "flip" | "play" | "pause" as verb, piece]:
                deeds.append(Deed(line, verb, piece))
            case ["turn", "to", page]:
                deeds.append(Deed(line, "turn to", what=page))
            case ["turn", "on"]:
                deeds.append(Deed(line, "turn on"))
            case [piece, "always", motion]:
                deeds.append(Deed(line, "always", piece, motion))
            case [piece, "stop", motion]:
                deeds.append(Deed(line, "stop", piece, motion))
            case [piece, motion]:
                deeds.append(Deed(line, "move", piece, motion))
            case [motion]:
                deeds.append(Deed(line, "move", "", motion))
            case _:
                raise line.mistake(f"'{deed}' is nothing that can be done")
    return deeds
