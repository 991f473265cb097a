"""The game on a page: its data, in which names of pictures, sounds and pieces become those of the packed book."""

import json
import re
from functools import cache
from pathlib import Path

from .narration import Narration
from .outline import COLOUR, Mistake, read_words

# Its table of games says what the data of each must have and can have.
AUTHORS_PAGE = Path(__file__).resolve().parents[2] / "samples/SOURCES.md"
ROW = re.compile(r"^\| `(\w+)`(?:, each of `(\w+)`)? \|([^|\n]*)\|([^|\n]*)\|$", re.MULTILINE)

# The members of the page's record that hold a saying and its sound.
SAYINGS = {"task": ("gamedescription", "gamefxdesc"), "good": ("gameresultgood", "gamefxgood"),
           "okay": ("gameresultokay", "gamefxokay"), "bad": ("gameresultbad", "gamefxbad")}

CARDS = re.compile(r"((?:`\w+` )+)pieces with a front")
# The member that names the right answer, by the list that it stands in.
RIGHT_ANSWERS = {"answers": "validanswer", "layeroptions": "validanswer", "options": "correctanswer"}
QUIZ_ANSWERS = ("answerlayer1", "answerlayer2", "answerlayer3", "answerlayer4")

# The members that are shown or said as they stand. Texts elsewhere name a thing, with its kind before it.
WORDS = {"question", "questionLang", "answers", "answersLangA", "answersLangAWOT", "text", "text1", "text2", "answer",
         "clueText", "plusLetters", "textFont", "clueTextFont", "apLetterTextFont", "cplFont"}


def game_record(page):
    """What the page's record says of its game."""
    game = page.page.game
    if not game:
        return {}
    path = game.file.with_name(f"{page.page.name}.json")
    try:
        data = json.loads(read_words(path))
    except FileNotFoundError:
        raise game.mistake(f"the game needs its data in {path.name}") from None
    except json.JSONDecodeError as error:
        raise Mistake(path, error.lineno, explain(error)) from None
    check_members(data, page.page, path)
    if game.rest == "quiz":
        check_quiz(data, page.page)
    teach_motions(data, page)
    record = {"gametype": game.rest, "gamedata": json.dumps(fill_in(data, page), ensure_ascii=False)}
    for saying in page.page.sayings:
        if saying.line.keyword == "says":
            continue
        if saying.line.keyword not in SAYINGS:
            raise saying.line.mistake(f"a game has no '{saying.line.keyword}'; known are {', '.join(SAYINGS)}, says")
        text, sound = SAYINGS[saying.line.keyword]
        record[text] = page.book.typeset(saying.text)
        record[sound] = say(saying, page)
    return record


def explain(error):
    line = error.doc.split("\n")[error.lineno - 1]
    if error.doc[error.pos:error.pos + 1] in set("“”„‘’'") or re.search('"[^"“]*”', line):
        return 'names and texts stand between straight quotes: "cat", not “cat”'
    return f"the data can't be read ({error.msg})"


@cache
def read_table():
    """For each game, and for each list in its data: the members that it must have, all that it can have, and the cards."""
    games = {}
    for game, entries, *columns in ROW.findall(AUTHORS_PAGE.read_text(encoding="utf-8")):
        needed, possible = (set(re.findall(r"`(\w+)`", column)) for column in columns)
        cards = re.findall(r"\w+", "".join(CARDS.findall(columns[0])))
        games.setdefault(game, {})[entries] = needed, needed | possible, cards
    return games


def check_members(data, page, path):
    game = page.game
    if game.rest not in read_table():
        raise game.mistake(f"there is no game '{game.rest}'; known are {', '.join(read_table())}")
    for name, (needed, known, cards) in read_table()[game.rest].items():
        records = read_list(data, name, path) if name else [data]
        for number, record in enumerate(records, 1):
            place = f"entry {number} of '{name}'" if name else "the data"
            if not isinstance(record, dict):
                raise Mistake(path, 0, f"{place} should stand in braces: {{...}}")
            if unknown := sorted(record.keys() - known):
                raise Mistake(path, 0, f"{place} can't have '{unknown[0]}'; known are {', '.join(sorted(known))}")
            if missing := sorted(needed - record.keys()):
                raise Mistake(path, 0, f"{place} needs '{missing[0]}'")
            for card in (str(record[member]).removeprefix("piece:") for member in cards):
                if card not in page.pieces or not page.pieces[card].front:
                    raise game.mistake(f"the game turns '{card}' over: write 'piece {card}', and below it 'front' with what is then seen")
            for choices, answer in RIGHT_ANSWERS.items():
                options = read_list(record, choices, path)
                if options and record[answer] not in range(len(options)):
                    raise Mistake(path, 0, f"'{answer}' in {place} should be a place in '{choices}', counted from 0")


def check_quiz(data, page):
    """A quiz writes its answers on pieces that can show words."""
    most = max((sum(answer != "" for answer in question.get("answers", [])) for question in data["questions"]), default=0)
    for member in QUIZ_ANSWERS[:most]:
        kind, _, name = str(data.get(member, "")).partition(":")
        if not kind:
            raise page.game.mistake(f"a question has {most} answers: the data needs '{member}' too")
        if kind == "piece" and name != "text" and (name not in page.pieces or page.pieces[name].caption is None):
            raise page.game.mistake(f"the quiz writes answers on '{name}': write 'piece {name}', and below it 'caption 72'")


def read_list(record, name, path):
    entries = record.get(name, [])
    if not isinstance(entries, list):
        raise Mistake(path, 0, f"'{name}' should stand in brackets: [...]")
    return entries


def say(saying, page):
    return page.voice(saying.name, f"voice-{saying.name}.ogg", Narration(page.book, saying).file)


def find_saying(name, page):
    for saying in page.page.sayings:
        if saying.name == f"{page.page.name}-{name}":
            return saying
    raise page.page.game.mistake(f"the game says no '{name}'")


def teach_motions(data, page):
    """A game can ask any of its pieces for the motions that it names."""
    names = re.findall(r'"(piece|motion):([^"]+)"', json.dumps(data, ensure_ascii=False))
    for piece in {name for kind, name in names if kind == "piece"} & page.cuttings.keys():
        for motion in (name for kind, name in names if kind == "motion"):
            page.timeline.motion(piece, motion, page.page.game)


def fill_in(value, page, member=""):
    match value:
        case dict():
            return {key: fill_in(item, page, key) for key, item in value.items()}
        case list():
            return [fill_in(item, page, member) for item in value]
        case str() if COLOUR.fullmatch(value):
            parts = bytes.fromhex(value[1:].ljust(8, "F"))
            return {key: round(part / 255, 4) for key, part in zip("rgba", parts)}
        case str():
            kind, _, name = value.partition(":")
            found = find(kind, name, page)
            if value and not found and member not in WORDS:
                raise page.page.game.mistake(f"'{member}' in the data can't be \"{value}\": its row in samples/SOURCES.md says "
                                             "what it should be; a piece, say, is written \"piece:ball\"")
            return found or value
    return value


def find(kind, name, page):
    line = page.page.game
    match kind:
        case "picture":
            return page.document.add_drawing(page.page, name, line)
        case "sound":
            return page.document.add_sound(f"sound-{name}.ogg", page.document.find_sound(name, line))
        case "effect":
            return page.effect(name, line)
        case "voice":
            return say(find_saying(name, page), page)
        case "recording":
            saying = find_saying(name, page)
            return page.document.add_sound(f"voice-{saying.name}.ogg", Narration(page.book, saying).file)
        case "motion":
            return page.timeline.motion_guid(name)
        case "piece":
            if name == "text" and not page.page.shown_text:
                raise line.mistake("the game needs the words of this page: write 'text', and below it what stands there first")
            if name not in page.cuttings and not (name == "text" and page.text):
                raise line.mistake(f"the drawing has no '{name}'")
            return page.guid(name)
