"""Speaks Mandarin: espeak-ng says it and tells when each syllable begins; then its metallic voice is softened."""

import array
import ctypes
import math
import re
import subprocess
import wave

from . import vocoder
from .outline import Mistake

SYNCHRONOUS, UTF8, AT_CHARACTER = 2, 1, 1
ALL_DONE, WORD = 0, 1
SPEED, PITCH, RANGE = 1, 3, 4
VOICE = b"cmn-latn-pinyin+f4"
SYLLABLES_A_MINUTE = 125
# How the timbre of the English narrator differs from that of this voice, on average and in broad strokes.
SOFTER = (-0.4, -1.1, 1.0, -0.6, 0.1, -0.1, 0.25, 0.1, -0.2, 0.45, -0.2, 0.1)
HEIGHT = math.log(210)
PAUSES = str.maketrans("，。！？：；、—…", ",.!?,;,,,")
SYLLABLE = r"[a-zü]+\d"


class Event(ctypes.Structure):
    _fields_ = [("type", ctypes.c_int), ("message", ctypes.c_uint), ("text_position", ctypes.c_int),
                ("length", ctypes.c_int), ("milliseconds", ctypes.c_int), ("sample", ctypes.c_int),
                ("user_data", ctypes.c_void_p), ("id", ctypes.c_char * 8)]


Callback = ctypes.CFUNCTYPE(ctypes.c_int, ctypes.POINTER(ctypes.c_short), ctypes.c_int, ctypes.POINTER(Event))


def speak(book, parts, scratch):
    """For each part its samples, and the second at which each character begins."""
    for number, part in enumerate(parts):
        voice = book.voice(part.speaker)
        sound, starts = say(voice, read(book, part.text), scratch / f"{number}.wav")
        yield soften(voice, sound, scratch / f"{number}.timbre"), [[start] for start in starts]


def read(book, text):
    """The text in pinyin, as the book says that its words are read."""
    for word, sound in book.said_as.items():
        if not re.fullmatch(f"({SYLLABLE}){{{len(word)}}}", sound):
            raise Mistake(book.folder / "story.txt", 0, f"'{word} {sound}' should have a syllable and its tone for each character, "
                                                        "without blanks: 月亮 yue4liang5")
    known = "|".join(sorted(map(re.escape, book.said_as), key=len, reverse=True))
    if unknown := re.search(r"\w", re.sub(known, "", text)):
        raise Mistake(book.folder / "story.txt", 0, f"how is '{unknown.group()}' read? Add it under 'say'")
    pinyin = re.sub(known, lambda word: re.sub(r"(\d)", r"\1 ", book.said_as[word.group()]), text.translate(PAUSES))
    pinyin = re.sub(r"[^\x00-\x7fü]", "", pinyin)  # brackets and quotes
    return re.sub(r" ([,.!?;])", r"\1 ", pinyin)


def say(voice, pinyin, file):
    library = ctypes.CDLL("libespeak-ng.so.1")
    own_rate = library.espeak_Initialize(SYNCHRONOUS, 0, None, 0)
    samples, starts = array.array("h"), {}

    def collect(sound, count, event):
        if sound and count:
            samples.frombytes(ctypes.string_at(sound, count * samples.itemsize))
        at = 0
        while event[at].type != ALL_DONE:
            if event[at].type == WORD:
                starts.setdefault(event[at].text_position, event[at].milliseconds / 1000)
            at += 1
        return 0

    callback = Callback(collect)
    library.espeak_SetSynthCallback(callback)
    library.espeak_SetVoiceByName(VOICE)
    library.espeak_SetParameter(SPEED, int(SYLLABLES_A_MINUTE * voice.pace), 0)
    library.espeak_SetParameter(RANGE, 99, 0)
    data = pinyin.encode()
    library.espeak_Synth(data, len(data) + 1, 0, AT_CHARACTER, 0, UTF8, None, None)
    with wave.open(str(file), "wb") as target:
        target.setparams((1, 2, own_rate, 0, "NONE", ""))
        target.writeframes(samples.tobytes())
    converted = subprocess.run(["sox", "-G", file, "-t", "raw", "-r", str(vocoder.RATE), "-"],
                               check=True, capture_output=True)
    syllables = [match.start() + 1 for match in re.finditer(SYLLABLE, pinyin)]
    return array.array("h", converted.stdout), [starts[at] for at in syllables]


def soften(voice, samples, timbre_file):
    """Says the sound again with a rounder timbre, smoother changes and a wider melody."""
    from .ear import hear, numpy
    pitch, timbre = hear(samples)
    timbre[:, :len(SOFTER)] += SOFTER
    weights = numpy.exp(-0.5 * (numpy.arange(-4, 5) / 1.5) ** 2)
    padded = numpy.pad(timbre, ((4, 4), (0, 0)), "edge")
    smooth = sum(weight * padded[at:at + len(timbre)] for at, weight in enumerate(weights)) / weights.sum()
    timbre_file.write_bytes(smooth.astype(numpy.float32).tobytes())
    heights = numpy.log(numpy.maximum(pitch, 1))
    middle = heights[pitch > 0].mean()
    heights = HEIGHT + (heights - middle) * voice.lively + voice.higher * vocoder.SEMITONE
    return vocoder.speak(voice, numpy.where(pitch > 0, heights, -1).tolist(), timbre_file)
