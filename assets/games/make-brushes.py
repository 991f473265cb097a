#!/usr/bin/env python3
"""Makes the brushes of the colouring game, brush-SIZE.png beside this file.

They have no soft edge: paint replaces what is below it, so half-transparent pixels would show as a seam where one touch
of the brush meets the next. Their rim is rough instead, as that of a crayon, which also hides that a quick stroke is made
of touches half a brush apart.
"""

import math
import random
import struct
import zlib
from pathlib import Path

SIZES = (36, 84, 180)
ROUGHNESS = 0.2  # part of the radius


def main():
    random.seed(7)
    for size in SIZES:
        rows = b"".join(b"\0" + bytes(part for x in range(size) for part in (255, 255, 255, shape(size, x, y)))
                        for y in range(size))
        header = struct.pack(">IIBBBBB", size, size, 8, 6, 0, 0, 0)
        file = Path(__file__).with_name(f"brush-{size}.png")
        file.write_bytes(b"\x89PNG\r\n\x1a\n" + chunk(b"IHDR", header) + chunk(b"IDAT", zlib.compress(rows, 9)) +
                         chunk(b"IEND", b""))


def shape(size, x, y):
    distance = math.hypot(*(2 * (place + 0.5) / size - 1 for place in (x, y)))
    return 255 if distance < 1 - random.random() * ROUGHNESS else 0


def chunk(kind, data):
    return struct.pack(">I", len(data)) + kind + data + struct.pack(">I", zlib.crc32(kind + data))


main()
