"""One page of book.xml: the layers of its pictures and words, in the order in which they were drawn."""

from .behaviour import Behaviour
from .drawing import loading_picture
from .games import game_record, say
from .kinds import IMAGE_LAYER, dress
from .narration import Narration
from .timeline import Timeline
from .words import text_layers

PINS = {"centre": (0.5, 0.5), "top": (0.5, 0), "bottom": (0.5, 1), "left": (0, 0.5), "right": (1, 0.5)}


class PageDocument:
    def __init__(self, document, page, cuttings, text):
        self.document = document
        self.book = document.book
        self.page = page
        self.text = text
        sides = {side for piece in page.pieces.values() for side in piece.sides}
        self.sides = {cutting.name: cutting for cutting in cuttings if cutting.name in sides}
        self.cuttings = {cutting.name: cutting for cutting in cuttings if cutting.name not in sides}
        for piece in page.pieces.values():
            for name in filter(None, (piece.name, piece.goal, *piece.sides)):
                if name not in self.cuttings and name not in self.sides:
                    raise piece.line.mistake(f"the drawing has no '{name}'")
        self.effects = {}
        self.narration = Narration(self.book, page)
        self.timeline = Timeline(self)
        self.behaviour = Behaviour(self)

    def guid(self, *names):
        return self.document.guid(self.page.name, *names)

    def record(self):
        voice = self.narrate()
        for sound, volume in self.page.hums:
            self.effect(sound, self.page.line, autoplay=True, loop=True, volume=volume)
        self.timeline.cue_sounds(self.page.sounds)
        starter = self.behaviour.starter()
        actions = {piece.name: self.behaviour.actions(piece) for piece in self.page.pieces.values()}
        game = game_record(self)
        pictures = [self.picture(cutting, self.page.pieces.get(name), actions.get(name, []))
                    for name, cutting in self.cuttings.items()]
        return {
            "guid": self.guid(), "name": self.page.name,
            "length": round(self.narration.length + self.page.linger, 2) if self.narration.words else 0,
            "loadingscreen": self.document.add_picture(loading_picture(self.page.name)) if self.cuttings else "",
            "layers": ("layer", pictures + starter + text_layers(self)),
            "effects": ("effect", list(self.effects.values())),
            "tracks": ("track", self.timeline.tracks),
            "narration": voice, "lang": int(self.page.right_to_left), **game}

    def narrate(self):
        if not self.narration.words or self.page.lit:
            return ""
        return self.voice("voice", f"voice-{self.page.name}.ogg", self.narration.file)

    def voice(self, name, file, source):
        self.effects[name] = {"guid": self.guid(name), "name": name, "resource": self.document.add_sound(file, source)}
        return self.effects[name]["guid"]

    def effect(self, sound, line, name=None, **settings):
        """The guid of a sound on this page, or of what its game says; it is added when it is first asked for."""
        for saying in self.page.sayings:
            if saying.name == f"{self.page.name}-{sound}":
                return say(saying, self)
        name = name or sound
        if name not in self.effects:
            resource = self.document.add_sound(f"sound-{sound}.ogg", self.document.find_sound(sound, line))
            self.effects[name] = {"guid": self.guid("sound", name), "name": name, "resource": resource, **settings}
        return self.effects[name]["guid"]

    def picture(self, cutting, piece, actions):
        across, down = self.pin(piece, cutting) if piece else PINS["centre"]
        x, y = cutting.point(across, down)
        position = {"x": round(x, 2), "y": 0 - round(y, 2), "z": 0}
        if piece:
            self.timeline.cue_motions(piece)
            self.timeline.cue_spans(piece)
        layer = {
            "guid": self.guid(cutting.name), "type": IMAGE_LAYER, "startactive": not (piece and piece.hidden),
            "name": cutting.name,
            "resources": ("string", [self.document.add_picture(cutting.file)]),
            "position": position,
            "pivot": {"x": round(across, 4), "y": round(1 - down, 4)},
            "size": {"x": cutting.width, "y": cutting.height},
            "interacttype": self.behaviour.interaction(piece) if piece else 0,
            "interactlimit": piece.touches if piece else 0,
            "target": self.guid(piece.goal) if piece and piece.goal else "",
            "actions": ("LayerAction", actions)}
        dress(layer, self, piece)
        rest = {"right": position["x"], "up": position["y"], "wider": layer["size"]["x"], "taller": layer["size"]["y"]}
        layer["animations"] = "animation", self.timeline.animations(cutting.name, rest, piece and piece.always)
        return layer

    def pin(self, piece, cutting):
        """Where a piece is fixed, as a part of its width and height: it turns and grows around this point."""
        match piece.pin:
            case [place] if place in PINS:
                return PINS[place]
            case [x, y]:
                return ((piece.line.amount(x) - cutting.x) / cutting.width,
                        (piece.line.amount(y) - cutting.y) / cutting.height)
            case _:
                raise piece.line.mistake(f"a piece is pinned at {', '.join(PINS)} or at a point of the drawing")
