"""Speaks the words of a page and notes when each is said, as told by the synthesiser itself."""

import array
import re
import subprocess
import tempfile
import wave
from dataclasses import dataclass
from pathlib import Path

from . import english, mandarin
from .script import SPEECH
from .vocoder import RATE

# Seconds of quiet: before the first word, after a part of a sentence, after a sentence, at the end.
BEFORE, AFTER_PART, AFTER_SENTENCE, AFTER_ALL = 0.5, 0.22, 0.62, 0.5
WARMTH = "gain -3 highpass 70 bass +2 180 equalizer 3200 1.2q +1.5 treble -1.5 9000 reverb 8 60 12 100 0 -8"


@dataclass
class Part:
    """Words that one speaker says in one breath."""
    speaker: str
    text: str
    pause: float


def read_out(book, page, folder):
    parts = split(page.text)
    samples = array.array("h", bytes(int(BEFORE * RATE) * 2))
    times = []
    speak = mandarin.speak if book.language == "zh" else english.speak
    with tempfile.TemporaryDirectory() as scratch:
        for part, (sound, words) in zip(parts, speak(book, parts, Path(scratch))):
            start = len(samples) / RATE
            times += [[start + time for time in word] for word in words]
            samples += without_clicks(sound)
            samples.extend(bytes(int(part.pause * RATE)))
        samples.extend(bytes(int(AFTER_ALL * RATE)))
        finish(samples, Path(scratch), folder / f"{page.name}.ogg")
    text = page.shown_text
    spans = book.words(text)
    if len(spans) != len(times):
        raise page.text_line.mistake(f"{len(spans)} words are written here, but {len(times)} were said: write signs such as & as words")
    (folder / f"{page.name}.times").write_text("".join(
        " ".join([text[start:end], *(f"{time:.2f}" for time in word)]) + "\n"
        for (start, end), word in zip(spans, times)), encoding="utf-8")
    return len(times), len(samples) / RATE


def split(text):
    parts = []
    at = 0
    for match in [*SPEECH.finditer(text), None]:
        parts += sentences("", text[at:match.start() if match else len(text)])
        if match:
            parts += sentences(match.group(1), match.group(2))
            at = match.end()
    return parts


def sentences(speaker, text):
    for sentence in re.findall(r".+?(?:[.!?…。！？]+[\"”’]*(?=\s|$|[^\s\"”’])|$)", text, re.DOTALL):
        if re.search(r"\w", sentence):
            ends = re.search(r"[.!?…。！？][\"”’]*\s*$", sentence)
            yield Part(speaker, " ".join(sentence.split()), AFTER_SENTENCE if ends else AFTER_PART)


def without_clicks(sound):
    """Sound that is cut off clicks, unless its first and last hundredth of a second fade."""
    edge = RATE // 100
    for n in range(edge):
        sound[n] = int(sound[n] * n / edge)
        sound[-1 - n] = int(sound[-1 - n] * n / edge)
    return sound


def finish(samples, scratch, target):
    """A little warmth and air, an even loudness, and a small file."""
    raw, warm = scratch / "raw.wav", scratch / "warm.wav"
    with wave.open(str(raw), "wb") as file:
        file.setparams((1, 2, RATE, 0, "NONE", ""))
        file.writeframes(samples.tobytes())
    subprocess.run(["sox", "-G", raw, warm, *WARMTH.split()], check=True)
    # What is shorter than three seconds isn't measured, and stays as quiet as it is.
    loudness = f"apad=whole_dur=4,loudnorm=I=-18:TP=-2:LRA=9,atrim=end={len(samples) / RATE}"
    subprocess.run(["ffmpeg", "-nostdin", "-v", "error", "-y", "-i", warm, "-af", loudness, "-ar", str(RATE),
                    "-ac", "1", "-c:a", "libvorbis", "-b:a", "56k", "-fflags", "+bitexact", "-flags:a", "+bitexact",
                    target], check=True)
