#!/usr/bin/python3
"""The picture books: what the packer writes holds together, and an author's mistakes are named."""

import base64
import json
import re
import shutil
import sys
import tempfile
import unittest
import xml.etree.ElementTree as ET
from pathlib import Path

ROOT = Path(__file__).resolve().parent.parent.parent
sys.path.insert(0, str(ROOT / "tools"))

from picturebook import mandarin
from picturebook.english import speak
from picturebook.outline import Mistake
from picturebook.packing import pack
from picturebook.script import read_book
from picturebook.soundtrack import read
from picturebook.sources import survey
from picturebook.speech import split

DRAWING = """<svg xmlns="http://www.w3.org/2000/svg" viewBox="-1280 -768 2560 1536">
  <g id="sky"><rect x="-1280" y="-768" width="2560" height="1536" fill="#fff"/></g>
  <g id="ball"><circle r="90"/></g>
  <g id="box"><rect x="-60" y="-60" width="300" height="300"/></g>
</svg>"""
# 16 x 8 pixels, and the note that the camera was held upright
PHOTO = ("/9j/4QAiRXhpZgAASUkqAAgAAAABABIBAwABAAAABgAAAAAAAAD/2wBDACgcHiMeGSgjISMtKygwPGRBPDc3PHtYXUlkkYCZlo+AjIqgtObDoKrarYqM"
         "yP/L2u71////m8H////6/+b9//j/wAALCAAIABABAREA/8QAFQABAQAAAAAAAAAAAAAAAAAAAAX/xAAUEAEAAAAAAAAAAAAAAAAAAAAA/9oACAEBAAA/AIo//9k=")
MOTIONS = "motion hop\n  up  0 at 0  60 at 0.2  0 at 0.4\n"


class Shelf:
    """A shelf with one book of one page, in a folder of its own."""

    def __enter__(self):
        self.folder = tempfile.TemporaryDirectory()
        self.source = Path(self.folder.name, "book")
        (self.source / "art").mkdir(parents=True)
        (self.source / "art/yard.svg").write_text(DRAWING)
        (self.source.parent / "motions.txt").write_text(MOTIONS)
        return self

    def __exit__(self, *_):
        self.folder.cleanup()

    def pack(self, script, name="packed"):
        (self.source / "story.txt").write_text(script)
        target = Path(self.folder.name, name)
        pack(self.source, target)
        return target


class SampleBooks(unittest.TestCase):
    def test_every_reference_leads_somewhere(self):
        for script in sorted((ROOT / "samples").glob("*/story.txt")):
            folder = ROOT / "build/books" / script.parent.name
            pack(script.parent, folder)
            book = ET.parse(folder / "book.xml").getroot()
            resources = {item.findtext("guid"): folder / item.findtext("path")
                         for item in ET.parse(folder / "resources.xml").iter("resource")}
            for file in resources.values():
                self.assertTrue(file.is_file(), file)
            texts = {entry["layerGuid"] for entry in json.loads((folder / "words.json").read_text())["texts"]}
            pages = {page.findtext("guid") for page in book.iter("page")}
            for page in book.iter("page"):
                with self.subTest(book=folder.name, page=page.findtext("name")):
                    self.check_page(page, resources, pages)
                    texts -= {layer.findtext("guid") for layer in page.iter("layer")}
            self.assertFalse(texts)

    def check_page(self, page, resources, pages):
        layers = {layer.findtext("guid"): {animation.findtext("guid") for animation in layer.iter("animation")}
                  for layer in page.iter("layer")}
        effects = {effect.findtext("guid") for effect in page.iter("effect")}
        known = {""} | layers.keys() | effects | pages
        self.assertIn(page.findtext("narration"), effects | {""})
        for picture in [*page.findall(".//resources/string"), *page.findall(".//effect/resource")]:
            if picture.text:
                self.assertIn(picture.text, resources)
        if page.find("layers/layer") is not None:
            self.assertIn(page.findtext("loadingscreen"), resources)
            self.assertEqual([side.text for side in page.find("layers/layer/size")], ["2560", "1536"],
                             "the loading picture takes the place of the first layer")
        for step in [*page.iter("LayerAction"), *page.iter("track")]:
            target = step.findtext("target")
            self.assertIn(target, known)
            for value in [step.findtext("value") or "", *(key.findtext("value") for key in step.iter("Key"))]:
                if not value.isdigit():  # a second of a film, or a place among the layers
                    self.assertIn(value, pages | layers.get(target, set()) | {""})
        for layer in page.iter("layer"):
            text = "".join(v.get("value") for v in layer.iter("Variable") if v.get("name") == "text")
            blocks = [(float(block.findtext("time")), int(block.findtext("start")), int(block.findtext("end")))
                      for block in layer.iter("textblock")]
            self.assertEqual(blocks, sorted(blocks))
            for _, start, end in blocks:
                self.assertTrue(text[start:end].strip(), (text, start, end))

    def test_every_voice_can_be_heard(self):
        for recording in sorted((ROOT / "samples").glob("*/voice/*.ogg")):
            samples, _ = read(recording)
            self.assertGreater(max(map(abs, samples)), 0.3, recording)


class Packing(unittest.TestCase):
    def test_the_same_source_gives_the_same_book(self):
        with Shelf() as shelf:
            script = "page yard\n  piece ball\n    always hop\n"
            first, second = shelf.pack(script, "first"), shelf.pack(script, "second")
            for file in first.iterdir():
                if file.name != ".made":
                    self.assertEqual(file.read_bytes(), (second / file.name).read_bytes(), file.name)

    def test_a_game_finds_what_its_data_names(self):
        with Shelf() as shelf:
            (shelf.source / "pages").mkdir()
            (shelf.source / "pages/yard.txt").write_text("page yard\n  game quiz\n")
            data = {"questionlayer": "piece:ball", "answerlayer1": "piece:ball", "answerlayer2": "piece:box",
                    "colorgoodanswer": "#FF000080", "questions": [{"question": "picture:hat", "validanswer": 0}]}
            (shelf.source / "pages/yard.json").write_text(json.dumps(data))
            (shelf.source / "art/hat.svg").write_text(
                '<svg xmlns="http://www.w3.org/2000/svg" width="30" height="20"><circle r="9"/></svg>')
            folder = shelf.pack("title Games")
            page = ET.parse(folder / "book.xml").find(".//page")
            data = json.loads(page.findtext("gamedata"))
            ball = next(layer for layer in page.iter("layer") if layer.findtext("name") == "ball")
            hat = next(item for item in ET.parse(folder / "resources.xml").iter("resource")
                       if item.findtext("path") == "picture-hat.webp")
            self.assertEqual(data["answerlayer1"], ball.findtext("guid"))
            self.assertEqual(data["questions"], [{"question": hat.findtext("guid"), "validanswer": 0}])
            self.assertEqual(data["colorgoodanswer"], {"r": 1, "g": 0, "b": 0, "a": 0.502})
            self.assertTrue((folder / "picture-hat.webp").is_file())
            self.assertEqual(page.findtext("gametype"), "quiz")

    def test_the_quotes_of_a_keyboard_become_those_of_a_book(self):
        with Shelf() as shelf:
            place = '<rect id="text" x="-900" y="-700" width="600" height="300"/></svg>'
            (shelf.source / "art/yard.svg").write_text(DRAWING.replace("</svg>", place))
            story = "page yard\n  text\n    {Bo \"It's 'my' hat,\"}\n    said Bo. \"No!\"\n  lit 1 2 3 4 5 6\n"
            for language, text, first in (("en", "“It’s ‘my’ hat,”\nsaid Bo. “No!”", "It’s"),
                                          ("de", "\"It's 'my' hat,\"\nsaid Bo. \"No!\"", "It's")):
                book = ET.parse(shelf.pack(f"language {language}\n{story}", language) / "book.xml")
                shown = book.find(".//Variable[@name='text']").get("value")
                self.assertEqual(shown, text)
                words = [shown[int(block.findtext("start")):int(block.findtext("end"))] for block in book.iter("textblock")]
                self.assertEqual(words, [first, "my", "hat", "said", "Bo", "No"])

    def test_a_photo_stands_upright_and_may_be_large(self):
        photo = base64.b64decode(PHOTO)
        large = "data:image/jpeg;base64," + base64.b64encode(photo + bytes(9_000_000)).decode()
        for address, is_tall in (("my%20cat.JPG", True), (large, False)):
            with self.subTest(address[:20]), Shelf() as shelf:
                (shelf.source / "art/my cat.JPG").write_bytes(photo)
                (shelf.source / "art/yard.svg").write_text(DRAWING.replace(
                    '<circle r="90"/>', f'<image href="{address}" x="-600" width="200" height="200"/>'))
                book = ET.parse(shelf.pack("page yard\n") / "book.xml")
                ball = next(layer for layer in book.iter("layer") if layer.findtext("name") == "ball")
                width, height = (float(side.text) for side in ball.find("size"))
                self.assertEqual(width < height, is_tall)

    def test_a_borrowed_page_follows_its_book(self):
        with Shelf() as shelf:
            shelf.pack("page yard\n")
            borrower, folder = shelf.source.with_name("borrower"), shelf.source.with_name("borrowed")
            borrower.mkdir()
            (borrower / "story.txt").write_text("borrow book yard\n")
            pack(borrower, folder)
            before = (folder / "yard-ball.webp").read_bytes()

            (shelf.source / "art/yard.svg").touch()
            survey.cache_clear()
            self.assertIsNone(pack(borrower, folder), "only the content counts")

            (shelf.source / "art/yard.svg").write_text(DRAWING.replace('r="90"', 'r="70"'))
            survey.cache_clear()
            pack(borrower, folder)
            self.assertNotEqual((folder / "yard-ball.webp").read_bytes(), before)

    def test_the_narrator_may_take_long_on_the_last_page(self):
        with Shelf() as shelf:
            (shelf.source / "art/yard.svg").write_text(DRAWING.replace("</svg>", '<rect id="text" width="600" height="200"/></svg>'))
            (shelf.source / "voice").mkdir()
            (shelf.source / "voice/yard.times").write_text("Hello 1\n")
            shutil.copy(ROOT / "samples/number-nine/voice/notebook.ogg", shelf.source / "voice/yard.ogg")
            self.assertTrue((shelf.pack("page yard\n  text\n    Hello\n") / "book.xml").is_file())

    def test_mistakes_are_named_with_file_and_line(self):
        cases = {
            "page yard\n  piece moon\n    touched hop\n": "story.txt:2: the drawing has no 'moon'",
            "page yard\n  piece box\n    touched fly\n": "story.txt:3: no motion is called 'fly'",
            "page yard\n  piece box\n    touched hear moo\n": "story.txt:3: there is no sound 'moo'",
            "page yard\n  piece ball\n    touched hop\n": "story.txt:2: 'box' lies on 'ball' and would take its touches",
            "page yard\n  text\n    Hello\n": "story.txt:2: nobody has read this out yet: run tools/narrate",
            "page yard\n  text\n    Hello\n  lit 10.5\n": "story.txt:2: this takes 10.5 s, but a book closes 10 s into its last page",
            "page yard\n\n  sing\n": "story.txt:3: 'sing' is no part of a page",
            "page yard\npage yard\n": "story.txt:2: there are two pages 'yard'",
            "page moon\n": "moon.svg: this drawing is missing",
            "page yard\n  game quiz\n": "story.txt:2: the game needs its data in yard.json",
            "page yard\n  text\n    Hello\n      you\n": "story.txt:4: nothing can stand below the line before this one: indent both alike",
            "page yard\n  piece box\n    film\n": "story.txt:3: there is no film ''",
            "borrow\n": "story.txt: a book needs this file",
            "motion go\n  colour #ff8800 at 0\n  up 0 at 1.5.1\n":
                "story.txt:3: write keys as '60 at 0.2', with a pace after them if you like: even, soft, slowing, speeding, bouncing, landing, springing, recoiling",
            "page yard\n  text big\n": "and have a size of letters",
            "page yard\n  linger long\n": "story.txt:2: 'long' should be a number",
            "voice Bo  higher\n": "story.txt:1: write who speaks and how: 'voice Frog  pace 0.8  higher -6'",
            "ink red\n": "story.txt:1: 'red' should be a colour such as #FF8800",
            "page\n": "story.txt:1: a page needs a name: write 'page garden'",
            "page day/night\n": "story.txt:1: files are named after a page, so its name can't have a '/'",
            "page yard\n  text\n    Hello\n  text\n    you\n": "story.txt:4: a page has one text: put these words below the other",
            "page yard\n  piece box\n  piece box\n": "story.txt:3: there are two pieces 'box': put all that it does below one",
            "page yard\n  piece box\n    carry to basket\n": "story.txt:2: the drawing has no 'basket'",
            "language zh\npage yard\n  text\n    睡觉\n  lit 1 2\n  piece box\n    at 睡觉 hop\n":
                "story.txt:7: each character is a word of its own: name the first of '睡觉'",
            "page yard\n  piece box\n    at good night hop\n": "story.txt:3: 'good night' is more than one word: name the first",
            "page yard\n  text\n    {Bo \"No.\n": "story.txt:3: write what somebody else says as {Frog \"No,\"}, on one line",
        }
        for script, message in cases.items():
            with self.subTest(message), Shelf() as shelf, self.assertRaises(Mistake) as caught:
                shelf.pack(script)
            self.assertTrue(str(caught.exception).endswith(message), caught.exception)

    def test_the_english_voice_says_what_it_cannot_read(self):
        with Shelf() as shelf:
            shelf.pack("page yard\n")
            with self.assertRaises(Mistake) as caught:
                next(speak(read_book(shelf.source), list(split("Zoë says: 你好")), shelf.source))
            self.assertIn("can't read '你' out", str(caught.exception))

    def test_a_piece_does_all_that_its_lines_say(self):
        with Shelf() as shelf:
            script = "page yard\n  piece box\n    touched hop\n    touched turn on\n"
            self.assertEqual(len(list(ET.parse(shelf.pack(script) / "book.xml").iter("LayerAction"))), 2)

    def test_the_chinese_voice_reads_what_the_book_tells_it(self):
        with Shelf() as shelf:
            for say, text, answer in (("小猫 xiao3mao1  说 shuo1", "《小猫》说——", "xiao3 mao1 shuo1, ,"),
                                      ("小猫 xiao3 mao1", "小猫", "'小猫 xiao3' should have a syllable and its tone for each character"),
                                      ("猫 mao1", "3猫", "how is '3' read? Add it under 'say'"),
                                      ("", "猫", "how is '猫' read? Add it under 'say'")):
                (shelf.source / "story.txt").write_text(f"language zh\nsay\n  {say}\npage yard\n")
                try:
                    said = mandarin.read(read_book(shelf.source), text)
                except Mistake as mistake:
                    said = str(mistake)
                self.assertIn(answer, said)

    def test_mistakes_outside_the_script_are_named_too(self):
        quiz = '{"questionlayer": "", "answerlayer1": "", "answerlayer2": "", "questions": [%s]}'
        two_answers = '{"question": "?", "answers": ["yes", "no"], "validanswer": 0}'
        cases = (
            ("yard.json", "[]", "yard.json: the data should stand in braces: {...}"),
            ("yard.json", "{}", "yard.json: the data needs 'answerlayer1'"),
            ("yard.json", quiz % '{"anwsers": []}', "yard.json: entry 1 of 'questions' can't have 'anwsers'; known are"),
            ("yard.json", quiz % '{"question": "?"}', "yard.json: entry 1 of 'questions' needs 'validanswer'"),
            ("yard.json", quiz % '{"question": "?", "answers": ["yes", "no"], "validanswer": 2}',
             "yard.json: 'validanswer' in entry 1 of 'questions' should be a place in 'answers', counted from 0"),
            ("yard.json", quiz.replace("[%s]", '{"question": "?", "validanswer": 0}'), "yard.json: 'questions' should stand in brackets: [...]"),
            ("yard.json", quiz % '{"question": "?", "answers": 2, "validanswer": 0}', "yard.json: 'answers' should stand in brackets: [...]"),
            ("yard.json", quiz.replace('1": "', '1": "ball') % '{"question": "?", "validanswer": 0}',
             "story.txt:2: 'answerlayer1' in the data can't be \"ball\""),
            ("yard.json", quiz.replace('1": "', '1": "piece:ball') % two_answers,
             "story.txt:2: the quiz writes answers on 'ball': write 'piece ball', and below it 'caption 72'"),
            ("yard.json", quiz.replace('r": "', 'r": "piece:text', 1) % '{"question": "?", "validanswer": 0}',
             "story.txt:2: the game needs the words of this page: write 'text'"),
            ("yard.json", quiz % two_answers, "story.txt:2: a question has 2 answers: the data needs 'answerlayer1' too"),
            ("yard.json", '{\n“questions”: []}', "yard.json:2: names and texts stand between straight quotes"),
            ("yard.json", '{"questions”: [],\n"readbuttonlayer": ""}', "yard.json:1: names and texts stand between straight quotes"),
            ("story.txt", "page yard\n  game quiz\n    says hat\n", "story.txt:3: write a name and what is said: 'says hat Where is the hat?'"),
            ("yard.json", '{"pairs": [{"layer1": "piece:ball", "layer2": "piece:box"}]}', "story.txt:2: the game turns 'ball' over: write"),
            ("story.txt", "title Zoë".encode("latin-1"), "story.txt: this isn't UTF-8: save it anew as UTF-8 text"),
            ("art/yard.svg", DRAWING.replace("<circle", '<image href="cat.jpg"/><circle'), "yard.svg: there is no picture 'cat.jpg'"),
            ("art/yard.svg", DRAWING.replace("<circle", '<image href="../story.txt"/><circle'),
             "yard.svg: the picture '../story.txt' can't be read: save it anew as JPEG or PNG"),
            ("art/yard.svg", DRAWING.replace("</svg>", '<text id="text"/></svg>'), "yard.svg: 'text' should be a <rect>"),
            ("art/yard.svg", DRAWING.replace("</svg>", '<rect id="text" x="9px"/></svg>'), "yard.svg: x, y, width, height should be plain numbers"),
            ("art/yard.svg", DRAWING.replace("box", "ball"), "yard.svg: two groups have the id 'ball'"),
        )
        for name, content, message in cases:
            with self.subTest(message), Shelf() as shelf, self.assertRaises(Mistake) as caught:
                game = "memorygame" if "pairs" in str(content) else "quiz"
                (shelf.source / "story.txt").write_text(f"page yard\n  game {game}\n")
                (shelf.source / "yard.json").write_text(quiz % '{"question": "?", "validanswer": 0}')
                (shelf.source / name).write_bytes(content if isinstance(content, bytes) else content.encode())
                pack(shelf.source, shelf.source.with_name("packed"))
            self.assertIn(message, str(caught.exception))

    def test_the_way_that_authors_are_shown_ends_in_a_book(self):
        page = (ROOT / "samples/SOURCES.md").read_text()
        files = re.findall(r"`samples/my-cat/([\w/-]+\.\w+)`[^\n]*\n\n```\n(.*?)```", page, re.DOTALL)
        with Shelf() as shelf:
            for name, text in files:
                (shelf.source / name).write_text(text)
            (shelf.source.parent / "sounds").symlink_to(ROOT / "samples/sounds")
            book, voice = read_book(shelf.source), shelf.source / "voice"
            voice.mkdir()
            for text in [text for page in book.pages for text in (page, *page.sayings)]:
                shown = text.shown_text
                (voice / f"{text.name}.times").write_text("".join(f"{shown[start:end]} 1\n" for start, end in book.words(shown)))
                shutil.copy(ROOT / "samples/the-other-sock/voice/cover.ogg", voice / f"{text.name}.ogg")
            folder = shelf.source.with_name("packed")
            self.assertEqual(len(pack(shelf.source, folder).pages), 4)
            self.assertIn("When does Mia sing?", (folder / "book.xml").read_text())


unittest.main()
