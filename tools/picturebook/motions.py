"""Named motions of pieces: how far they go from where they were drawn, and when.

    motion hop
      up    0 at 0   60 at 0.2 slowing   0 at 0.4 speeding
"""

import re
from dataclasses import dataclass

CHANNELS = ("right", "up", "turn", "wide", "tall", "wider", "taller", "pin-across", "pin-up", "seen", "colour",
            "red", "green", "blue", "alpha", "sign", "sign-seen", "glow", "glow-seen")
COLOURS = ("colour", "sign", "glow")
PACES = {"even": 0, "soft": 1, "slowing": 2, "speeding": 3, "bouncing": 4, "landing": 5, "springing": 6, "recoiling": 7}
KEY = re.compile(r"(-?\d*\.?\d+|#[0-9A-Fa-f]{6}) at (\d*\.?\d+)(?: (%s))?" % "|".join(PACES))


@dataclass
class Key:
    value: float | str  # a colour is written as #FF8800
    time: float
    pace: int


@dataclass
class Motion:
    name: str
    channels: dict[str, list[Key]]

    @property
    def length(self):
        return max(keys[-1].time for keys in self.channels.values())

    def at_pace(self, factor):
        """The same motion, taking `factor` times as long."""
        return Motion(self.name, {
            channel: [Key(key.value, round(key.time * factor, 3), key.pace) for key in keys]
            for channel, keys in self.channels.items()})


def read_motion(line):
    channels = {}
    for channel in line.below:
        if channel.keyword not in CHANNELS:
            raise channel.mistake(f"'{channel.keyword}' can't move; known are {', '.join(CHANNELS)}")
        if KEY.sub("", channel.rest).strip():
            raise channel.mistake("write keys as '60 at 0.2', with a pace after them if you like: " + ", ".join(PACES))
        if any(value.startswith("#") != (channel.keyword in COLOURS) for value, _, _ in KEY.findall(channel.rest)):
            raise channel.mistake(f"{', '.join(COLOURS)} take colours such as #FF8800, all others take numbers")
        keys = [Key(value if value.startswith("#") else float(value), float(time), PACES[pace or "soft"])
                for value, time, pace in KEY.findall(channel.rest)]
        if not keys or any(a.time >= b.time for a, b in zip(keys, keys[1:])):
            raise channel.mistake("a motion needs keys whose times rise")
        channels[channel.keyword] = keys
    if not channels:
        raise line.mistake(f"motion '{line.rest}' moves nothing")
    return Motion(line.rest, channels)
