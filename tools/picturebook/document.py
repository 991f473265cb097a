"""Writes a book folder: book.xml, resources.xml and words.json beside the pictures and sounds."""

import json
import math
import shutil
import uuid
import xml.etree.ElementTree as ET
from dataclasses import replace
from itertools import groupby
from pathlib import Path

from .narration import read_times, sound_length
from .outline import Mistake

# Numbers with which the documents name their kinds.
IMAGE_LAYER, TEXT_LAYER, CARD_LAYER = 1, 2, 4
IMAGE_FILE, SOUND_FILE = 0, 2
ACTIVATION_TRACK, ANIMATION_TRACK, AUDIO_TRACK = 0, 1, 2
PRESS, HOLD, DRAG = 1, 2, 3
OCCASIONS = {"touched": (0, PRESS), "held": (1, HOLD), "released": (2, HOLD), "taken": (3, DRAG), "missed": (5, DRAG),
             "landed": (6, DRAG), "turned": (8, None), "shown": (9, None)}
WHEN_SHOWN, WHEN_MOTION_ENDS = 9, 12
DEEDS = {"show": 0, "hide": 1, "move": 2, "stop": 3, "hear": 4, "hush": 5, "raise": 6, "lower": 8, "flip": 9,
         "turn to": 10, "always": 16, "turn on": 17}
PROPERTIES = {"right": 0, "up": 1, "turn": 2, "wide": 5, "tall": 6, "seen": 103}
EVERY_TEXT, PLAIN_TEXT, SYLLABLE_TEXT = -1, 1, 2

PINS = {"centre": (0.5, 0.5), "top": (0.5, 0), "bottom": (0.5, 1), "left": (0, 0.5), "right": (1, 0.5)}
LINE_SPACING = 1.05
ALL_THE_TIME = 999


class Document:
    def __init__(self, book, sounds):
        self.book = book
        self.sounds = sounds
        self.resources = {}
        self.copies = {}
        self.texts = []

    def guid(self, *names):
        return str(uuid.uuid5(uuid.NAMESPACE_URL, "/".join(("picturebook", self.book.folder.name, *names))))

    def resource(self, kind, file, source=None):
        if source:
            self.copies[file] = source
        self.resources[file] = {"guid": self.guid("file", file), "type": kind, "name": Path(file).stem, "path": file}
        return self.resources[file]["guid"]

    def sound_file(self, name, line):
        """A sound of the book itself, or of the shelf that all books share."""
        for folder in (self.book.folder / "sounds", self.sounds):
            if (folder / f"{name}.ogg").exists():
                return folder / f"{name}.ogg"
        raise line.mistake(f"there is no sound '{name}'")

    def write(self, folder, pages):
        book = {"id": self.guid("book"), "pages": ("page", [
            PageDocument(self, page, cuttings, text).record() for page, (cuttings, text) in pages])}
        for file, source in self.copies.items():
            shutil.copyfile(source, folder / file)
        for file, resource in self.resources.items():
            resource["size"] = round((folder / file).stat().st_size / 1024 / 1024, 4)
        write_xml(folder / "book.xml", "book", book)
        write_xml(folder / "resources.xml", "resources", {"list": ("resource", list(self.resources.values()))})
        meanings = [{"w": word, "e": meaning, "wc": kind} for word, kind, meaning in self.book.meanings]
        words = {"texts": [{"layerGuid": guid, "data": meanings} for guid in self.texts]}
        (folder / "words.json").write_text(json.dumps(words, ensure_ascii=False, indent=1), encoding="utf-8")


class PageDocument:
    def __init__(self, document, page, cuttings, text):
        self.document = document
        self.book = document.book
        self.page = page
        self.text = text
        fronts = {piece.front for piece in page.pieces.values() if piece.front}
        self.fronts = {cutting.name: cutting for cutting in cuttings if cutting.name in fronts}
        self.cuttings = {cutting.name: cutting for cutting in cuttings if cutting.name not in fronts}
        self.effects = {}
        self.tracks = []
        self.motions = {name: {} for name in self.cuttings}
        self.times = read_times(self.book, page)
        for piece in page.pieces.values():
            if piece.name not in self.cuttings:
                raise piece.line.mistake(f"the drawing has no '{piece.name}'")
            if piece.front and piece.front not in self.fronts:
                raise piece.line.mistake(f"the drawing has no '{piece.front}'")
        for piece in page.pieces.values():
            if piece.carrier:
                self.ride(piece)
        self.check_touches()

    def guid(self, *names):
        return self.document.guid(self.page.name, *names)

    def record(self):
        narration = self.narrate()
        for sound, volume in self.page.hums:
            self.effect(sound, self.page.line, autoplay=True, loop=True, volume=volume)
        actions = {piece.name: self.actions(piece) for piece in self.page.pieces.values()}
        layers = self.starter() + [
            self.picture(cutting, self.page.pieces.get(name), actions.get(name, []))
            for name, cutting in self.cuttings.items()] + self.text_layers()
        self.cue_sounds()
        return {
            "guid": self.guid(), "name": self.page.name,
            "length": round(self.length + self.page.linger, 2) if narration else 0,
            "layers": ("layer", layers),
            "effects": ("effect", list(self.effects.values())),
            "tracks": ("track", self.tracks),
            "narration": narration}

    # Sounds

    def narrate(self):
        voice = self.book.folder / "voice" / f"{self.page.name}.ogg"
        if not self.page.text:
            return ""
        self.length = sound_length(voice)
        resource = self.document.resource(SOUND_FILE, f"voice-{self.page.name}.ogg", voice)
        self.effects["voice"] = {"guid": self.guid("voice"), "name": "voice", "resource": resource}
        return self.effects["voice"]["guid"]

    def effect(self, sound, line, name=None, **settings):
        name = name or sound
        if name not in self.effects:
            file = self.document.sound_file(sound, line)
            resource = self.document.resource(SOUND_FILE, f"sound-{sound}.ogg", file)
            self.effects[name] = {"guid": self.guid("sound", name), "name": name, "resource": resource, **settings}
        return self.effects[name]["guid"]

    def cue_sounds(self):
        # A track hushes its sound outside its keys, so it needs one that touches don't use.
        for sound, cues in groupby(sorted(self.page.sounds, key=lambda cue: cue.what), lambda cue: cue.what):
            cues = list(cues)
            length = sound_length(self.document.sound_file(sound, cues[0].line)) - 0.05
            moments = sorted(self.moment(cue) for cue in cues)
            gaps = [later - earlier for earlier, later in zip(moments, moments[1:])] + [length]
            self.track(AUDIO_TRACK, self.effect(sound, cues[0].line, f"{sound} on time"), sound,
                       [(moment, min(length, gap), "") for moment, gap in zip(moments, gaps)])

    # Time

    def moment(self, cue):
        """The second at which the narrator comes to a word; 'pond 2' means its second time."""
        if cue.moment.replace(".", "").isdigit():
            return float(cue.moment)
        word, _, nth = cue.moment.partition(" ")
        spoken = [time.start for text, time in self.spoken_words() if text.lower() == word.lower()]
        if len(spoken) < int(nth or 1):
            raise cue.line.mistake(f"'{cue.moment}' isn't said on this page")
        return spoken[int(nth or 1) - 1]

    def spoken_words(self):
        text = self.page.shown_text
        return [(text[start:end], time) for (start, end), time in zip(self.book.words(text), self.times)]

    def track(self, kind, target, name, keys):
        self.tracks.append({"guid": self.guid("track", name, str(kind)), "type": kind, "target": target, "keys": ("Key", [
            {"guid": self.guid("key", name, str(kind), str(number)), "start": start, "length": length, "value": value}
            for number, (start, length, value) in enumerate(keys)])})

    # Motions

    def motion(self, name, motion, line):
        """The guid of a piece's motion, which thereby becomes one that it knows."""
        if name not in self.cuttings:
            raise line.mistake(f"the drawing has no '{name}'")
        if motion not in self.book.motions:
            raise line.mistake(f"no motion is called '{motion}'")
        self.motions[name][motion] = self.book.motions[motion]
        return self.guid(name, motion)

    def starter(self):
        """An empty layer that starts everything that moves all the time, as soon as the page plays."""
        loops = []
        for piece in self.page.pieces.values():
            if piece.always:
                motion = self.motion(piece.name, piece.always, piece.line)
                loops.append(self.action(f"start {piece.name}", WHEN_SHOWN, "always", self.guid(piece.name), motion))
        if not loops:
            return []
        self.track(ACTIVATION_TRACK, self.guid("start"), "start", [(0, ALL_THE_TIME, "")])
        return [{"guid": self.guid("start"), "type": IMAGE_LAYER, "startactive": False, "name": "start",
                 "size": {"x": 1, "y": 1}, "actions": ("LayerAction", loops)}]

    def animation(self, name, motion, x, y, is_loop):
        if is_loop:
            # Neighbours that move alike would march in step.
            motion = motion.at_pace(0.85 + sum(name.encode()) % 30 / 100)
        rest = {"right": x, "up": y}

        def value(channel, key):
            return 0 - key.value if channel == "turn" else round(rest.get(channel, 0) + key.value, 2)

        return {"guid": self.guid(name, motion.name), "name": motion.name, "length": motion.length,
                "properties": ("property", [
                    {"guid": self.guid(name, motion.name, channel), "type": PROPERTIES[channel], "keys": ("key", [
                        {"guid": self.guid(name, motion.name, channel, str(number)), "time": key.time,
                         "value": value(channel, key), "interpolation": key.pace} for number, key in enumerate(keys)])}
                    for channel, keys in motion.channels.items()])}

    # What a piece does

    def ride(self, piece):
        """Eyelids, say, go where their face goes, and a touch on them is a touch on the face."""
        carrier = self.page.pieces.get(piece.carrier)
        if not carrier:
            raise piece.line.mistake(f"'{piece.carrier}' does nothing on this page")
        if carrier.cues or carrier.goal:
            raise piece.line.mistake(f"'{carrier.name}' can't take anything along when it waits for a word or is carried")
        place = self.cuttings[carrier.name]
        piece.pin = tuple(map(str, place.point(*self.pin(carrier, place))))
        for other in self.page.pieces.values():
            for deeds in (*other.deeds.values(), *other.after.values()):
                deeds += [replace(deed, piece=piece.name) for deed in deeds
                          if deed.verb in ("move", "always", "stop") and (deed.piece or other.name) == carrier.name]
        piece.deeds = {occasion: [replace(deed, piece=deed.piece or carrier.name) for deed in deeds]
                       for occasion, deeds in carrier.deeds.items()}

    def actions(self, piece):
        actions = []

        def add(event, deeds, condition=""):
            for deed in deeds:
                target, value = self.aim(piece, deed)
                actions.append(self.action(f"{piece.name} {len(actions)}", event, deed.verb, target, value, condition))

        for occasion, deeds in piece.deeds.items():
            add(OCCASIONS[occasion][0], deeds)
        if piece.always and piece.after:
            raise piece.line.mistake("a piece that always moves can't wait for the end of a motion")
        if len(piece.after) > 1:
            raise piece.line.mistake("a piece can wait for the end of one motion only")
        for motion, deeds in piece.after.items():
            add(WHEN_MOTION_ENDS, deeds, self.motion(piece.name, motion, piece.line))
        if piece.always:
            for motion in self.interruptions(piece):
                actions.append(self.action(
                    f"{piece.name} again {motion}", WHEN_MOTION_ENDS, "always", self.guid(piece.name),
                    self.motion(piece.name, piece.always, piece.line), self.guid(piece.name, motion)))
        return actions

    def interruptions(self, piece):
        """The motions after which a piece goes back to what it always does."""
        return sorted({
            deed.what for other in self.page.pieces.values()
            for deeds in (*other.deeds.values(), *other.after.values()) for deed in deeds
            if deed.verb == "move" and (deed.piece or other.name) == piece.name})

    def aim(self, piece, deed):
        match deed.verb:
            case "hear" | "hush":
                return self.effect(deed.what, deed.line), ""
            case "move" | "always" | "stop":
                name = deed.piece or piece.name
                return self.guid(name), self.motion(name, deed.what, deed.line)
            case "turn to":
                if not any(page.name == deed.what for page in self.book.pages):
                    raise deed.line.mistake(f"there is no page '{deed.what}'")
                return "", self.document.guid(deed.what)
            case "turn on":
                return "", ""
            case _:
                if deed.piece not in self.cuttings:
                    raise deed.line.mistake(f"the drawing has no '{deed.piece}'")
                return self.guid(deed.piece), ""

    def action(self, name, event, verb, target, value="", condition=""):
        return {"guid": self.guid("action", name), "eventtype": event, "eventcondition": condition,
                "actiontype": DEEDS[verb], "target": target, "value": value}

    def interaction(self, piece):
        kinds = {OCCASIONS[occasion][1] for occasion in piece.deeds} - {None}
        if piece.goal:
            kinds.add(DRAG)
        if len(kinds) > 1:
            raise piece.line.mistake("a piece can be touched, held or carried, but only one of them")
        return kinds.pop() if kinds else 0

    def check_touches(self):
        """What lies on top gets the touch, also where it is transparent."""
        order = list(self.cuttings.values())
        for piece in self.page.pieces.values():
            if not self.interaction(piece):
                continue
            box = self.cuttings[piece.name]
            above = order[order.index(box) + 1:] + ([self.text] if self.text and self.page.text else [])
            points = [box.point(across / 8, down / 8) for across in range(1, 8) for down in range(1, 8)]
            for other in above:
                covered = sum(other.x < x < other.x + other.width and other.y < y < other.y + other.height
                              for x, y in points)
                if covered > len(points) * 0.4 and not (other.name in self.page.pieces
                                                       and self.interaction(self.page.pieces[other.name])):
                    raise piece.line.mistake(f"'{other.name}' lies on '{piece.name}' and would take its touches")

    # Layers

    def picture(self, cutting, piece, actions):
        across, down = self.pin(piece, cutting) if piece else PINS["centre"]
        x, y = cutting.point(across, down)
        name = cutting.name
        if piece and piece.cues:
            if piece.always:
                raise piece.line.mistake("a piece that always moves can't wait for a word too")
            motions = [(cue, self.motion(name, cue.what, cue.line)) for cue in piece.cues]
            keys = sorted((self.moment(cue), self.book.motions[cue.what].length, motion) for cue, motion in motions)
            self.track(ANIMATION_TRACK, self.guid(name), name, keys)
        layer = {
            "guid": self.guid(name), "type": IMAGE_LAYER, "startactive": not (piece and piece.hidden), "name": name,
            "resources": ("string", [self.document.resource(IMAGE_FILE, cutting.file)]),
            "position": {"x": round(x, 2), "y": round(-y, 2) + 0, "z": 0},
            "pivot": {"x": round(across, 4), "y": round(1 - down, 4)},
            "size": {"x": cutting.width, "y": cutting.height},
            "interacttype": self.interaction(piece) if piece else 0,
            "target": self.guid(piece.goal) if piece and piece.goal else "",
            "actions": ("LayerAction", actions),
            "variables": variables(type=0, color="#FFFFFF" + ("00" if self.starts_unseen(piece) else "FF")),
            "animations": ("animation", [
                self.animation(name, motion, round(x, 2), round(-y, 2), bool(piece) and motion.name == piece.always)
                for motion in self.motions[name].values()])}
        if piece and piece.front:
            layer["type"] = CARD_LAYER
            layer["resources"][1].append(self.document.resource(IMAGE_FILE, self.fronts[piece.front].file))
        return layer

    def starts_unseen(self, piece):
        motion = piece and piece.always and self.book.motions[piece.always]
        return bool(motion) and "seen" in motion.channels and motion.channels["seen"][0].value == 0

    def pin(self, piece, cutting):
        """Where a piece is fixed, as a part of its width and height: it turns and grows around this point."""
        match piece.pin:
            case [place] if place in PINS:
                return PINS[place]
            case [x, y]:
                return (float(x) - cutting.x) / cutting.width, (float(y) - cutting.y) / cutting.height
            case _:
                raise piece.line.mistake(f"a piece is pinned at {', '.join(PINS)} or at a point of the drawing")

    def text_layers(self):
        if not self.page.text:
            return []
        if not self.text:
            raise self.page.text_line.mistake('the drawing needs a <rect id="text"> for these words')
        if not self.book.syllables:
            return [self.text_layer("text", EVERY_TEXT, self.page.shown_text, self.highlights())]
        return [self.text_layer("text", PLAIN_TEXT, self.page.shown_text, self.highlights()),
                self.text_layer("syllables", SYLLABLE_TEXT, *self.syllables())]

    def text_layer(self, name, kind, text, highlights):
        self.document.texts.append(self.guid(name))
        place = self.text
        x, y = place.point(0.5, 0.5)
        return {
            "guid": self.guid(name), "type": TEXT_LAYER, "name": name,
            "position": {"x": x, "y": 0 - y, "z": 0}, "size": {"x": place.width, "y": place.height},
            "variables": variables(
                text=text, color=self.book.ink, highlightcolor=self.book.glow,
                fontsize=self.page.letters or self.book.letters, fontstyle=0, linespacing=LINE_SPACING,
                textalignment=4 if self.page.centred else 0, texttype=kind),
            "texttimers": ("textblock", [
                {"time": time, "start": units(text[:start]), "end": units(text[:end])}
                for time, start, end in highlights])}

    def highlights(self):
        return [(time.start, *span) for span, time in zip(self.book.words(self.page.shown_text), self.times)]

    def syllables(self):
        """The text with every other syllable in the second ink, and when each syllable is said."""
        text = self.page.shown_text
        written, highlights, at, count = "", [], 0, 0
        for (start, end), time in zip(self.book.words(text), self.times):
            written += text[at:start]
            parts = self.split_word(text[start:end])
            moments = time.syllables if len(time.syllables) == len(parts) else [time.start]
            word_start = len(written)
            for number, part in enumerate(parts):
                opening, closing = (f"<color={self.book.second_ink}>", "</color>") if count % 2 else ("", "")
                written += opening
                if len(moments) > 1:
                    highlights.append((moments[number], len(written), len(written) + len(part)))
                written += part + closing
                count += 1
            if len(moments) == 1:
                highlights.append((moments[0], word_start, len(written)))
            at = end
        return written + text[at:], highlights

    def split_word(self, word):
        parts, at = [], 0
        for part in self.book.syllables.get(word.lower(), [word]):
            parts.append(word[at:at + len(part)])
            at += len(part)
        return parts


def units(text):
    """Texts are counted in UTF-16 units."""
    return len(text.encode("utf-16-le")) // 2


def variables(**values):
    return "Variable", [Attributes(name=name, value=str(value)) for name, value in values.items()]


class Attributes(dict):
    """Written as attributes instead of elements."""


def write_xml(path, name, record):
    root = element(name, record)
    ET.indent(root)
    ET.ElementTree(root).write(path, encoding="utf-8", xml_declaration=True)


def element(name, value):
    if isinstance(value, Attributes):
        return ET.Element(name, value)
    node = ET.Element(name)
    match value:
        case dict():
            node.extend(element(key, child) for key, child in value.items())
        case (item, list() as children):
            node.extend(element(item, child) for child in children)
        case bool():
            node.text = str(value).lower()
        case float() if math.isfinite(value):
            node.text = f"{value:.6g}"
        case _:
            node.text = str(value)
    return node
