#!/usr/bin/env python3
"""Writes build/books/largest-en and largest-cn: every game with as much as a book may give it."""
import json
import struct
import sys
import uuid
import zlib
from pathlib import Path

ROOT = Path(__file__).resolve().parent.parent.parent
sys.path.insert(0, str(ROOT / "tools"))

from picturebook.records import variables, write_xml

IMAGE, TEXT, BUTTON, CARD = 1, 2, 3, 4
INK, PAPER, WHITE = "#2B2A4CFF", "#FFF8ECFF", "#FFFFFFFF"
TINTS = "#BFE0F0FF", "#FFEFC2FF", "#DFF1DFFF", "#ECE6FCFF", "#FDE6E1FF", "#E1EEF9FF"

TEXTS = {
    "en": {
        "task": "Listen to every question with both ears, look at all of the answers that stand below it, and then touch "
                "the only one that is right. Take as much time as you need, because nobody is in a hurry here.",
        "result": "You have found every single word, and that was a very long list of very long words. Shall we read on now?",
        "question": "Why did the little fox go all alone to the old lighthouse on the hill in the middle of the night?",
        "answers": ["Because he wanted to see the sea by moonlight", "Because he was looking for his mother",
                    "Because the lighthouse keeper had lost his spectacles", "Because he could not sleep after the thunderstorm had blown away the roof of his den and all of his leaves"],
        "sentence": "In the middle of the night the little fox went all alone to the lighthouse because he wanted to see the "
                    "silver sea and the big ships that were sailing home from faraway countries",
        "options": ["The cat sleeps on the mat in front of the fire.", "The dog has hidden all of its bones in the garden.",
                    "The bird sings on the roof of the old lighthouse.", "The fish swims under the bridge.",
                    "The horse runs over the hill to the sea."],
        "clue": "A room or building where scientists work: they mix things, heat them, weigh them, look at them through a "
                "microscope and write down everything that happens",
        "answer": "LABORATORIES", "letter": "M", "word": "lighthouse", "card": "the little fox went all alone to the lighthouse in the middle of the night"},
    "cn": {
        "task": "先用两只耳朵认真听完每一个问题，再看看下面所有的答案，然后点一下唯一正确的那一个。不用着急，你想要多少时间都可以，"
                "因为在这里谁也不赶时间，想好了再点也来得及。",
        "result": "你把每一个词都找到了，这可是一张很长很长的单子，上面全是很长很长的词。我们现在接着往下读，好不好？",
        "question": "半夜里，小狐狸为什么要一个人走那么远的路，到海边的灯塔去呢？",
        "answers": ["因为它想在月光下看一看大海", "因为它在到处找它的妈妈", "因为看灯塔的老爷爷把眼镜弄丢了", "因为昨天晚上的大风把它家的屋顶和它攒了一整个秋天的树叶全都吹走了，它又冷又难过，怎么也睡不着觉"],
        "sentence": "半夜里 小狐狸 一个人 走到 海边的 灯塔 去， 因为 它 很想 看一看 银色的 大海， 还有 那些 从 很远 很远的 地方 "
                    "开回家来的 大轮船",
        "options": ["小猫在火炉前面的垫子上睡觉。", "小狗把骨头都藏在花园里了。", "小鸟在老灯塔的屋顶上唱歌。", "小鱼在桥下游来游去。",
                    "小马跑过山坡，跑到海边去。"],
        "clue": "科学家工作的地方：他们在这里把东西混合、加热、称重，用显微镜仔细观察，然后把看到的一切都写下来，好让别人也能明白",
        "answer": "有志者事竟成水滴石穿啊", "letter": "木", "word": "灯塔", "card": "小狐狸走到海边的灯塔去"},
}


def guid(name):
    return str(uuid.uuid5(uuid.NAMESPACE_OID, name))


def colour(text):
    return {part: value / 255 for part, value in zip("rgba", bytes.fromhex(text[1:]))}


def png(width, height, rgba):
    def chunk(kind, data):
        return struct.pack(">I", len(data)) + kind + data + struct.pack(">I", zlib.crc32(kind + data))
    rows = (b"\0" + bytes(rgba) * width) * height
    return (b"\x89PNG\r\n\x1a\n" + chunk(b"IHDR", struct.pack(">IIBBBBB", width, height, 8, 6, 0, 0, 0))
            + chunk(b"IDAT", zlib.compress(rows)) + chunk(b"IEND", b""))


def layer(name, kind, x, y, width, height, tint=WHITE, **settings):
    """All pictures are white, and tinted."""
    look = {"fontsize": 56, "textalignment": 4, "linespacing": 1.05}
    look |= {"color": tint} if kind == IMAGE else {"color": INK, "bgcolor": tint, "highlightcolor": "#FFC53D80"}
    return {"guid": guid(name), "type": kind, "name": name, "position": {"x": x, "y": y, "z": 0},
            "size": {"x": width, "y": height},
            "resources": ("string", [] if kind == TEXT else [guid("white")] * (2 if kind == CARD else 1)),
            "variables": variables(**look | settings)}


def grid(names, kind, columns, width, height, top=380, gap=36, **settings):
    """Layers in rows around the middle of the page."""
    return [layer(name, kind, (i % columns - (columns - 1) / 2) * (width + 36), top - height / 2 - i // columns * (height + gap),
                  width, height, TINTS[i % len(TINTS)], **settings) for i, name in enumerate(names)]


def names(what, count):
    return [f"{what}-{i}" for i in range(1, count + 1)]


def guids(names):
    return [guid(name) for name in names]


class Games:
    """A method for each game: the layers of its page, and its data."""

    def __init__(self, texts):
        self.texts = texts

    def quiz(self):
        answers = names("answer", 4)
        layers = [layer("question", TEXT, 0, 330, 1500, 240, fontsize=64)]
        layers += grid(answers, BUTTON, 2, 780, 190, top=160)
        questions = [{"question": self.texts["question"], "answers": self.texts["answers"], "validanswer": 1}] * 4
        return layers, {"questionlayer": guid("question"), "questions": questions, "colorgoodanswer": colour("#BFE6CDFF"),
                        "colorwronganswer": colour("#FACCC5FF"),
                        **{f"answerlayer{i}": guid(name) for i, name in enumerate(answers, 1)}}

    def newlistening(self):
        options = [{"text": text, "imgRes": guid("white"), "imgColor": colour(TINTS[i])}
                   for i, text in enumerate(self.texts["options"])]
        return [], {"type": 1, "optionWidth": 1500, "contentSpacingY": 20, "textFontSize": 64, "rounds": [{"options": options}]}

    def newlistening_pictures(self):
        return self.newlistening()[0], self.newlistening()[1] | {"type": 0, "contentSpacingX": 40, "optionWidth": 500}

    def newlistening_both(self):
        return self.newlistening()[0], self.newlistening()[1] | {
            "type": 2, "contentSpacingX": 30, "contentPositionY": -100, "bgImgRes": guid("night"), "textColor": colour(WHITE)}

    def unjumblesentences(self):
        return [], {"sentences": [{"text": self.texts["sentence"]}], "textFontSize": 84, "paddingX": 30, "textAlignment": 1,
                    "lineSpacing": 40, "textColor": colour(INK), "lineColor": colour(TINTS[3])}

    def wordconnect(self):
        rounds = [{"clueText": self.texts["clue"], "clueImgRes": picture, "answer": self.texts["answer"]}
                  for picture in (guid("white"), "")]
        return [], {"rounds": rounds, "clueTextFontSize": 72, "clueTextColor": colour(INK), "apLetterTextColor": colour(INK),
                    "cplFontColor": colour(INK)}

    def wordordering(self):
        words = self.texts["sentence"].split()[:18]
        layers = [layer("line", BUTTON, 0, 230, 1500, 300, TINTS[5], text=" ")]
        layers += [layer(f"word-{i}", BUTTON, (i % 6 - 2.5) * 330, 0 - i // 6 * 130, 310, 110, WHITE, text=word)
                   for i, word in enumerate(words)]
        return layers, {"target": guid("line"), "items": guids(f"word-{i}" for i in range(len(words))), "alignment": 4,
                        "spacingx": 12, "spacingy": 12}

    def wordfinder(self):
        letters = "\n".join([" ".join([self.texts["letter"]] * 14)] * 9)
        words = [{"start": 14 * row, "end": 14 * row + 13, "selectioncolor": colour(TINTS[row % 6])} for row in range(9)]
        return [layer("letters", BUTTON, 0, -20, 1400, 900, text=letters, fontsize=72)], {
            "target": guid("letters"), "rowcount": 9, "colcount": 14, "selectionsize": 70, "words": words}

    def textcompletion(self):
        words, gaps = names("word", 12), names("gap", 12)
        layers = grid(gaps, BUTTON, 4, 380, 110, text=" ") + grid(words, BUTTON, 4, 380, 110, top=-60, text=self.texts["word"])
        return layers, {"items": [{"source": guid(word), "target": guid(gap)} for word, gap in zip(words, gaps)]}

    def draganddrop(self):
        layers, data = self.textcompletion()
        return layers, data | {"successaction": 2}

    def dragtogroup(self):
        things = names("thing", 12)
        layers = [layer(name, BUTTON, x, 220, 820, 300, TINTS[5], text=self.texts["word"], textalignment=1)
                  for name, x in (("left", -440), ("right", 440))]
        return layers + grid(things, IMAGE, 6, 220, 220, top=20), {
            "group1": guid("left"), "group2": guid("right"), "alignment": 4, "spacing": 24,
            "items": [{"source": guid(name), "target": i % 2} for i, name in enumerate(things)]}

    def labelling(self):
        things = names("thing", 12)
        layers = grid(things, IMAGE, 4, 340, 220)
        found = grid([f"{name}-found" for name in things], IMAGE, 4, 340, 220)
        labels = grid([f"{name}-label" for name in things], BUTTON, 4, 340, 90, top=315, gap=166, text=self.texts["word"])
        return layers + found + labels, {"items": [
            {"layernormal": guid(name), "layeractive": guid(f"{name}-found"), "layerlabel": guid(f"{name}-label")} for name in things]}

    labellingwithwrong = labelling

    def listening(self):
        options = names("option", 12)
        return grid(options, IMAGE, 4, 340, 220), {"items": [{"layeroptions": guids(options), "validanswer": 3}] * 12}

    def memorygame(self):
        cards = names("card", 24)
        return grid(cards, CARD, 8, 190, 240), {"pairs": [
            {"layer1": guid(one), "layer2": guid(other)} for one, other in zip(cards[::2], cards[1::2])]}

    def photoalbum(self):
        photos = names("photo", 12)
        return [layer("album", BUTTON, 0, -440, 500, 150, text=self.texts["word"])] + grid(photos, IMAGE, 4, 340, 220), {
            "items": guids(photos), "layertoggle": guid("album")}

    def maze(self):
        return [layer("garden", IMAGE, 0, 0, 1500, 900, TINTS[2]), layer("player", IMAGE, 0, 0, 60, 60, TINTS[4])], {
            "targetlayer": guid("garden"), "player": guid("player"), "rowcount": 12, "colcount": 20, "start": 0, "end": 239,
            "passability": [1] * 240}

    def flashcards(self):
        cards = names("card", 2)
        says = names("say", 2)
        return grid(cards, CARD, 2, 500, 560) + grid(says, BUTTON, 2, 500, 130, top=-230, text=self.texts["word"]), {
            **{f"card{i}": guid(name) for i, name in enumerate(cards, 1)},
            **{f"recbutton{i}": guid(name) for i, name in enumerate(says, 1)},
            "text1": self.texts["card"], "text2": self.texts["card"]}

    def voicerecording(self):
        return [layer("words", TEXT, 0, 130, 1500, 560, textalignment=1, text=" ".join([self.texts["clue"]] * 4)),
                layer("record", BUTTON, -300, -330, 500, 150, text=self.texts["word"]),
                layer("stop", BUTTON, -300, -330, 500, 150, text=self.texts["word"]),
                layer("time", TEXT, 300, -330, 500, 150)], {
            "texttoreadlayer": guid("words"), "recordbutton": guid("record"), "stoprecordbutton": guid("stop"),
            "timerlayer": guid("time"), "recordingtime": 600}

    def coloringbook(self):
        parts = names("part", 12)
        colours = [{"r": i % 8 / 7, "g": i // 8 / 5, "b": 0.5, "a": 1} for i in range(48)]
        return grid(parts, IMAGE, 4, 340, 220), {"layers": guids(parts), "colors": colours}


def page(name, layers, data, texts):
    results = {f"gameresult{rating}": texts["result"] for rating in ("good", "okay", "bad")}
    ground = layer(f"ground-{name}", IMAGE, 0, 0, 2560, 1536, PAPER)
    layers = [each | {"index": index} for index, each in enumerate([ground, *layers])]
    return {"guid": guid(name), "name": name, "layers": ("layer", layers), "gametype": name.split("_")[0],
            "gamedata": json.dumps(data), "gamedescription": texts["task"], **results}


def write(language):
    folder = ROOT / f"build/books/largest-{language}"
    folder.mkdir(parents=True, exist_ok=True)
    pictures = {"white": (255, 255, 255, 255), "night": (20, 24, 60, 255)}
    for name, colour in pictures.items():
        (folder / f"{name}.png").write_bytes(png(64, 48, colour))
    games = Games(TEXTS[language])
    pages = [page(name, *getattr(games, name)(), TEXTS[language]) for name in dir(games) if callable(getattr(games, name)) and name[0] != "_"]
    write_xml(folder / "book.xml", "book", {"id": folder.name, "pages": ("page", [*pages, {"name": "end"}])})
    write_xml(folder / "resources.xml", "resources", {"list": ("resource", [
        {"guid": guid(name), "type": 0, "name": name, "path": f"{name}.png"} for name in pictures])})


for language in TEXTS:
    write(language)
