#!/usr/bin/env python3
"""Makes the sounds of the interface, which stand beside this script. Needs oggenc (package vorbis-tools)."""

import math
import random
import struct
import subprocess
import wave
from pathlib import Path

RATE = 44100

# Loudness, and how fast the partials of one struck note fade: (multiple of its pitch, loudness, seconds)
MARIMBA = [(1, 1.0, 0.28), (3.93, 0.30, 0.07), (9.2, 0.08, 0.025)]
BELL = [(1, 1.0, 0.9), (2.0, 0.35, 0.5), (3.01, 0.18, 0.3), (5.43, 0.06, 0.12)]

C4, E4, G4, C5, E5, G5, C6, E6, G6 = 261.63, 329.63, 392.00, 523.25, 659.26, 783.99, 1046.50, 1318.51, 1567.98


def strike(track, start, pitch, partials, loudness=1.0):
    """Adds one note, with an attack short enough to be felt and soft enough not to click."""
    first = int(start * RATE)
    for multiple, strength, fade in partials:
        step = 2 * math.pi * pitch * multiple / RATE
        for i in range(min(int(fade * 7 * RATE), len(track) - first)):
            time = i / RATE
            attack = min(1.0, time / 0.003)
            track[first + i] += loudness * strength * attack * math.exp(-time / fade) * math.sin(step * i)


def notes(length, *played):
    track = [0.0] * int(length * RATE)
    for note in played:
        strike(track, *note)
    return track


def room(track, wetness=0.16):
    """A small room around the sound."""
    wet = [0.0] * len(track)
    for delay, feedback in ((1423, 0.62), (1747, 0.58), (2063, 0.55)):
        line = [0.0] * len(track)
        low = 0.0
        for i, dry in enumerate(track):
            low = 0.6 * low + 0.4 * (line[i - delay] if i >= delay else 0.0)
            line[i] = dry + feedback * low
            wet[i] += low / 3
    return [dry + wetness * 3 * echo for dry, echo in zip(track, wet)]


def paper(length):
    """A page that is lifted, slides and comes down: noise through a filter that opens and closes."""
    noise = random.Random(7)
    track, low, band, rustle, soft, softer = [], 0.0, 0.0, 0.0, 0.0, 0.0
    for i in range(int(length * RATE)):
        part = i / (length * RATE)
        if i % 90 == 0:
            rustle = 0.55 + 0.45 * noise.random()
        sweep = math.sin(math.pi * part ** 0.7)
        tune = 2 * math.sin(math.pi * (900 + 2600 * sweep) / RATE)
        low += tune * band
        band += tune * (noise.uniform(-1, 1) - low - 1.1 * band)
        soft += 0.35 * (band - soft)
        softer += 0.35 * (soft - softer)
        landing = 0.8 * math.exp(-((part - 0.62) / 0.03) ** 2)
        track.append(softer * rustle * (sweep ** 2 + landing))
    return track


def save(name, track, peak):
    fade = len(track) // 2
    for i in range(fade):
        track[-1 - i] *= math.sin(math.pi / 2 * i / fade) ** 2
    scale = peak * 32767 / max(map(abs, track))
    target = Path(__file__).with_name(name)
    with wave.open(str(target.with_suffix(".wav")), "wb") as file:
        file.setnchannels(1)
        file.setsampwidth(2)
        file.setframerate(RATE)
        file.writeframes(b"".join(struct.pack("<h", round(sample * scale)) for sample in track))
    subprocess.run(["oggenc", "--quiet", "--quality", "4", "--serial", "1", "--output", f"{target}.ogg",
                    target.with_suffix(".wav")], check=True)
    target.with_suffix(".wav").unlink()


save("tap", notes(0.18, (0, C5, [(1, 1.0, 0.035), (2.7, 0.25, 0.012)])), 0.45)
save("pop", notes(0.16, (0, G5, [(1, 1.0, 0.03), (1.5, 0.4, 0.02)])), 0.25)
save("note", room(notes(0.5, (0, C5, MARIMBA))), 0.45)
save("start", room(notes(1.0, (0, G4, MARIMBA, 0.7), (0.12, C5, MARIMBA, 0.8), (0.24, E5, MARIMBA))), 0.45)
save("shuffle", notes(0.5, *((0.05 * i, pitch, [(1, 1.0, 0.03), (2.7, 0.2, 0.012)], 0.5 + 0.08 * i)
                             for i, pitch in enumerate((C5, G4, E5, C5, G5, E5, C6)))), 0.35)
save("page", paper(0.42), 0.35)
save("right", room(notes(0.9, (0, G5, MARIMBA), (0.11, C6, MARIMBA), (0.11, C6, BELL, 0.25))), 0.6)
save("wrong", room(notes(0.8, (0, E4, MARIMBA), (0.15, C4, MARIMBA, 0.9))), 0.5)
save("reward", room(notes(2.2, (0, C5, MARIMBA), (0.1, E5, MARIMBA), (0.2, G5, MARIMBA), (0.3, C6, MARIMBA),
                          (0.3, C6, BELL, 0.5), (0.48, E6, BELL, 0.4), (0.6, G6, BELL, 0.35),
                          (0.48, C5, BELL, 0.4), (0.48, G5, BELL, 0.3))), 0.65)
