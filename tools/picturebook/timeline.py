"""What moves and sounds on a page at its time: the motions that its pieces know, and the tracks that start them."""

from itertools import groupby

from .narration import sound_length
from .script import Cue

ACTIVATION, ANIMATION, AUDIO = 0, 1, 2
# What can be so for a span of time, and the kind of its track. A film plays on another track than a flip book.
SPANS = {"seen": 0, "touchable": 3, "playing": 6, "glowing": 5, "plain": 7}
FILM = 4
PROPERTIES = {"right": 0, "up": 1, "turn": 2, "pin-across": 3, "pin-up": 4, "wide": 5, "tall": 6, "wider": 7, "taller": 8,
              "red": 9, "green": 10, "blue": 11, "alpha": 12, "colour": 100, "sign": 101, "glow": 102, "seen": 103,
              "glow-seen": 104, "sign-seen": 105}
BOUNCES, BOUNCE = (4, 5), 0.4


class Timeline:
    def __init__(self, page):
        self.page = page
        self.tracks = []
        self.motions = {name: {} for name in (*page.cuttings, "text")}

    def motion(self, name, motion, line):
        """The guid of a piece's motion, which thereby becomes one that it knows."""
        if name not in self.motions:
            raise line.mistake(f"the drawing has no '{name}'")
        if motion not in self.page.book.motions:
            raise line.mistake(f"no motion is called '{motion}'")
        self.motions[name][motion] = self.page.book.motions[motion]
        return self.motion_guid(motion)

    def motion_guid(self, motion):
        """The same for every piece, since a game names one motion for all that make it."""
        return self.page.guid("motion", motion)

    def cue_motions(self, piece):
        if not piece.cues:
            return
        if piece.always:
            raise piece.line.mistake("a piece that always moves can't wait for a word too")
        keys = []
        for cue in piece.cues:
            motion = self.motion(piece.name, cue.what, cue.line)
            keys.append((self.page.narration.moment(cue), self.page.book.motions[cue.what].length, motion))
        self.add_track(ANIMATION, self.page.guid(piece.name), piece.name, sorted(keys))

    def cue_spans(self, piece):
        for what in sorted({span.what for span in piece.spans}):
            spans = [span for span in piece.spans if span.what == what]
            moments = [[self.page.narration.moment(Cue(span.line, moment, "")) for moment in (span.start, span.end)]
                       for span in spans]
            kind = FILM if what == "playing" and piece.look and piece.look.keyword == "film" else SPANS[what]
            self.add_track(kind, self.page.guid(piece.name), piece.name,
                           sorted((start, round(end - start, 3), "") for start, end in moments))

    def cue_sounds(self, cues):
        """A track hushes its sound outside its keys, so it gets one that touches don't use."""
        for sound, same in groupby(sorted(cues, key=lambda cue: cue.what), lambda cue: cue.what):
            same = list(same)
            line = same[0].line
            length = sound_length(self.page.document.find_sound(sound, line)) - 0.05
            moments = sorted(self.page.narration.moment(cue) for cue in same)
            gaps = [later - earlier for earlier, later in zip(moments, moments[1:])] + [length]
            self.add_track(AUDIO, self.page.effect(sound, line, f"{sound} on time"), sound,
                           [(moment, min(length, gap), "") for moment, gap in zip(moments, gaps)])

    def add_track(self, kind, target, name, keys):
        guid = self.page.guid
        self.tracks.append({"guid": guid("track", name, str(kind)), "type": kind, "target": target, "keys": ("Key", [
            {"guid": guid("key", name, str(kind), str(number)), "start": start, "length": length, "value": value}
            for number, (start, length, value) in enumerate(keys)])})

    def animations(self, name, rest, always):
        """`rest` says where a piece stands and how large it is when it rests."""
        return [self.animation(name, self.varied(motion, name) if motion.name == always else motion, rest)
                for motion in self.motions[name].values()]

    def varied(self, motion, name):
        """Neighbours that always move alike would march in step."""
        return motion.at_pace(0.85 + sum(name.encode()) % 30 / 100)

    def animation(self, name, motion, rest):
        guid = self.page.guid

        def value(channel, key):
            if isinstance(key.value, str):
                return {"value_color": colour(key.value)}
            return {"value": 0 - key.value if channel == "turn" else round(rest.get(channel, 0) + key.value, 2)}

        return {"guid": self.motion_guid(motion.name), "name": motion.name, "length": motion.length,
                "properties": ("property", [
                    {"guid": guid(name, motion.name, channel), "type": PROPERTIES[channel], "keys": ("key", [
                        {"guid": guid(name, motion.name, channel, str(number)), "time": key.time,
                         **value(channel, key), "interpolation": key.pace,
                         "weight": BOUNCE if key.pace in BOUNCES else 0} for number, key in enumerate(keys)])}
                    for channel, keys in motion.channels.items()])}


def colour(text):
    return {channel: round(part / 255, 4) for channel, part in zip("rgba", bytes.fromhex(text[1:] + "FF"))}
