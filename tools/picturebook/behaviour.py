"""What the pieces of a page do when they are touched, held, carried, shown, or at the end of a motion."""

from dataclasses import replace

from .timeline import ACTIVATION

PRESS, HOLD, DRAG = 1, 2, 3
# The number of each event, and the kind of touch that it needs.
OCCASIONS = {"touched": (0, PRESS), "held": (1, HOLD), "released": (2, HOLD), "taken": (3, DRAG), "missed": (5, DRAG),
             "landed": (6, DRAG), "dropped": (4, DRAG), "turning": (13, None), "turned": (8, None),
             "turned-back": (7, None), "shown": (9, None), "gone": (10, None)}
WHEN_SHOWN, WHEN_MOTION_STARTS, WHEN_MOTION_ENDS = 9, 11, 12
DEEDS = {"show": 0, "hide": 1, "move": 2, "stop": 3, "hear": 4, "hush": 5, "raise": 6, "put": 7, "lower": 8, "flip": 9,
         "turn to": 10, "show-task": 11, "show-help": 12, "play": 13, "pause": 14, "wind": 15, "always": 16,
         "turn on": 17}
ALL_THE_TIME = 999


class Behaviour:
    def __init__(self, page):
        self.page = page
        self.pieces = page.page.pieces
        for piece in self.pieces.values():
            if piece.carrier:
                self.ride(piece)
        self.check_touches()

    def starter(self):
        """An empty layer that starts everything that moves all the time, as soon as the page plays."""
        loops = [self.action(f"start {piece.name}", WHEN_SHOWN, "always", self.page.guid(piece.name),
                             self.page.timeline.motion(piece.name, piece.always, piece.line))
                 for piece in self.pieces.values() if piece.always]
        if not loops:
            return []
        guid = self.page.guid("start")
        self.page.timeline.add_track(ACTIVATION, guid, "start", [(0, ALL_THE_TIME, "")])
        return [{"guid": guid, "type": 1, "startactive": False, "name": "start", "size": {"x": 1, "y": 1},
                 "actions": ("LayerAction", loops)}]

    def ride(self, piece):
        """Eyelids, say, go where their face goes, and a touch on them is a touch on the face."""
        carrier = self.pieces.get(piece.carrier)
        if not carrier:
            raise piece.line.mistake(f"'{piece.carrier}' does nothing on this page")
        if carrier.cues or carrier.goal:
            raise piece.line.mistake(f"'{carrier.name}' waits for a word or is carried: nothing can ride on it")
        place = self.page.cuttings[carrier.name]
        piece.pin = tuple(map(str, place.point(*self.page.pin(carrier, place))))
        for other, deeds in self.all_deeds():
            deeds += [replace(deed, piece=piece.name) for deed in deeds
                      if deed.verb in ("move", "always", "stop") and (deed.piece or other.name) == carrier.name]
        piece.deeds = {occasion: [replace(deed, piece=deed.piece or carrier.name) for deed in deeds]
                       for occasion, deeds in carrier.deeds.items()}

    def all_deeds(self):
        for piece in self.pieces.values():
            for deeds in (*piece.deeds.values(), *piece.before.values(), *piece.after.values()):
                yield piece, deeds

    def actions(self, piece):
        if piece.always and piece.after:
            raise piece.line.mistake("a piece that always moves can't wait for the end of a motion")
        if len(piece.before) > 1 or len(piece.after) > 1:
            raise piece.line.mistake("a piece can wait for the start of one motion only, and for the end of one")
        motion = self.page.timeline.motion
        occasions = [(OCCASIONS[occasion][0], deeds, "") for occasion, deeds in piece.deeds.items()]
        occasions += [(event, deeds, motion(piece.name, name, piece.line))
                      for event, motions in ((WHEN_MOTION_STARTS, piece.before), (WHEN_MOTION_ENDS, piece.after))
                      for name, deeds in motions.items()]
        steps = [(event, deed, condition) for event, deeds, condition in occasions for deed in deeds]
        actions = [self.action(f"{piece.name} {number}", event, deed.verb, *self.aim(piece, deed), condition)
                   for number, (event, deed, condition) in enumerate(steps)]
        if piece.always:
            guid = self.page.guid
            always = motion(piece.name, piece.always, piece.line)
            actions += [self.action(f"{piece.name} again {name}", WHEN_MOTION_ENDS, "always", guid(piece.name), always,
                                    self.page.timeline.motion_guid(name)) for name in self.interruptions(piece)]
        return actions

    def interruptions(self, piece):
        """The motions after which a piece goes back to what it always does."""
        return sorted({deed.what for other, deeds in self.all_deeds() for deed in deeds
                       if deed.verb == "move" and (deed.piece or other.name) == piece.name})

    def aim(self, piece, deed):
        """The target and the value of a deed."""
        match deed.verb:
            case "hear" | "hush":
                return self.page.effect(deed.what, deed.line), ""
            case "move" | "always" | "stop":
                name = deed.piece or piece.name
                return self.page.guid(name), self.page.timeline.motion(name, deed.what, deed.line)
            case "turn to":
                if not any(page.name == deed.what for page in self.page.book.pages):
                    raise deed.line.mistake(f"there is no page '{deed.what}'")
                return "", self.page.document.guid(deed.what)
            case "turn on":
                return "", ""
            case "show-task" | "show-help":
                return self.page.guid(piece.name), ""
            case _:
                if deed.piece not in self.page.cuttings:
                    raise deed.line.mistake(f"the drawing has no '{deed.piece}'")
                return self.page.guid(deed.piece), deed.what

    def action(self, name, event, verb, target, value="", condition=""):
        return {"guid": self.page.guid("action", name), "eventtype": event, "eventcondition": condition,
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
        order = list(self.page.cuttings.values())
        if self.page.text and self.page.page.text:
            order.append(self.page.text)
        reacting = {piece.name for piece in self.pieces.values() if self.interaction(piece)}
        for number, box in enumerate(order):
            points = [box.point(across / 8, down / 8) for across in range(1, 8) for down in range(1, 8)]
            for other in order[number + 1:]:
                covered = sum(other.x < x < other.x + other.width and other.y < y < other.y + other.height
                              for x, y in points)
                if box.name in reacting and other.name not in reacting and covered > len(points) * 0.4:
                    raise self.pieces[box.name].line.mistake(
                        f"'{other.name}' lies on '{box.name}' and would take its touches")
