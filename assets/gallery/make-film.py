#!/usr/bin/env python3
"""Draws fish.mp4, a short film that loops: frames as SVG, through rsvg-convert and ffmpeg."""
import math
import pathlib
import subprocess
import tempfile

WIDTH, HEIGHT, RATE, SECONDS = 960, 600, 24, 6
FOLDER = pathlib.Path(__file__).parent


def fish(x, y, size, body, fin, beat, flip=1):
    tail = 12 * math.sin(beat)
    return f"""
  <g transform="translate({x:.1f} {y:.1f}) scale({size * flip} {size})">
    <path fill="{fin}" d="M-70 0 C-100 {-34 + tail:.1f} -128 {-44 + tail:.1f} -140 {-36 + tail:.1f}
      C-126 {-12 + tail:.1f} -126 {12 + tail:.1f} -140 {36 + tail:.1f} C-128 {44 + tail:.1f} -100 {34 + tail:.1f} -70 0 Z"/>
    <path fill="{fin}" d="M-20 -46 C-10 -84 30 -86 44 -70 C40 -56 34 -48 28 -42 Z"/>
    <path fill="{body}" d="M-84 0 C-56 -46 -6 -60 36 -50 C74 -42 96 -16 98 0 C96 16 74 42 36 50 C-6 60 -56 46 -84 0 Z"/>
    <path fill="{fin}" d="M-10 8 C-34 {20 + tail:.1f} -38 {34 + tail:.1f} -32 {42 + tail:.1f} C-14 40 6 30 14 14 Z"/>
    <circle cx="56" cy="-12" r="14" fill="#fff"/>
    <circle cx="60" cy="-12" r="8" fill="#2b2a4c"/>
    <path d="M72 18 C78 22 86 20 90 14" fill="none" stroke="#2b2a4c" stroke-width="5" stroke-linecap="round"/>
  </g>"""


def weed(x, height, color, turn):
    sway = 26 * math.sin(turn + x)
    return (f'<path d="M{x} 600 C{x - 20} {600 - height / 3:.0f} {x + 30 + sway / 2:.1f} {600 - height / 1.6:.0f} '
            f'{x + sway:.1f} {600 - height}" fill="none" stroke="{color}" stroke-width="22" stroke-linecap="round"/>')


def bubble(x, start, size, part):
    rise = (part + start) % 1
    return (f'<circle cx="{x + 14 * math.sin(6 * math.pi * rise):.1f}" cy="{620 - 660 * rise:.1f}" r="{size}" '
            f'fill="#fff" opacity="{0.45 * math.sin(math.pi * rise):.2f}"/>')


def frame(part):
    """The picture at a part of the film, from 0 to 1; both ends look the same."""
    turn = 2 * math.pi * part
    shapes = [
        '<rect width="960" height="600" fill="url(#water)"/>',
        '<path d="M120 0 L20 600 H220 L260 0 Z M480 0 L470 600 H700 L600 0 Z" fill="#fff" opacity="0.07"/>',
        '<path d="M0 540 C160 500 300 520 460 546 S780 560 960 516 V600 H0 Z" fill="#f2d7a0"/>',
        *(weed(x, h, c, turn) for x, h, c in
          [(90, 210, "#2a8f5d"), (140, 140, "#3aae74"), (850, 240, "#2a8f5d"), (800, 150, "#3aae74")]),
        fish(-200 + 1360 * part, 190 + 24 * math.sin(2 * turn), 1.25, "#ff9d3c", "#f0742b", 10 * turn),
        fish(-200 + 1360 * ((part + 0.42) % 1), 380 + 18 * math.sin(2 * turn + 1), 0.8, "#ffd25e", "#f2a93b", 14 * turn),
        fish(1160 - 1360 * ((part + 0.7) % 1), 300 + 20 * math.sin(turn), 0.95, "#e87bb0", "#cf5797", 12 * turn, -1),
        *(bubble(x, s, r, part) for x, s, r in
          [(180, 0, 12), (210, 0.3, 8), (430, 0.55, 15), (640, 0.15, 9), (690, 0.8, 13), (880, 0.45, 8)]),
    ]
    return f"""<svg xmlns="http://www.w3.org/2000/svg" width="{WIDTH}" height="{HEIGHT}" viewBox="0 0 960 600">
  <defs><linearGradient id="water" gradientUnits="userSpaceOnUse" x1="0" y1="0" x2="0" y2="600">
    <stop offset="0" stop-color="#56c4e8"/><stop offset="1" stop-color="#2169b8"/>
  </linearGradient></defs>
  {"".join(shapes)}
</svg>"""


with tempfile.TemporaryDirectory() as folder:
    count = RATE * SECONDS
    for i in range(count):
        subprocess.run(["rsvg-convert", "-o", f"{folder}/{i:03}.png"], input=frame(i / count).encode(), check=True)
    subprocess.run(["ffmpeg", "-y", "-loglevel", "error", "-framerate", str(RATE), "-i", f"{folder}/%03d.png",
                    "-c:v", "libx264", "-preset", "veryslow", "-crf", "24", "-pix_fmt", "yuv420p",
                    "-movflags", "+faststart", str(FOLDER / "fish.mp4")], check=True)
