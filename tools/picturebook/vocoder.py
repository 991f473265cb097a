"""Turns the two halves of a voice, its pitch and its timbre, back into sound.

Pitch comes as the logarithm of a frequency for each frame, or less than 0 where nothing hums; timbre as mel-cepstra.
Between the two, a reader can be given her liveliness.
"""

import array
import math
import random
import subprocess

RATE, FRAME = 32000, 160
FRAMES_A_SECOND = RATE / FRAME
ORDER, ALPHA = 44, 0.45
MELT = "/usr/libexec/sptk/bin/mglsadf"
SEMITONE = math.log(2) / 12
# Above this frequency a voice is more air than hum. A hum alone buzzes.
AIR = 4500
# A melody that goes down as far as it goes up ends in a creak.
DOWNWARDS = 0.75


def speak(voice, pitch, timbre_file):
    """The samples of a voice, between -1 and 1 or nearly so."""
    hum = array.array("f", breathe(pitch, voice.breath)).tobytes()
    sound = subprocess.run([MELT, "-m", str(ORDER), "-a", str(ALPHA - voice.smaller), "-c", "0", "-P", "5",
                            "-p", str(FRAME), timbre_file], input=hum, check=True, capture_output=True).stdout
    return array.array("h", (int(max(-32767, min(32767, sample))) for sample in array.array("f", sound)))


def breathe(pitch, breath):
    """What the throat gives: pulses below and air above, or air alone where nothing hums or in a whisper."""
    chance = random.Random(1)
    share = 1 - math.exp(-2 * math.pi * AIR * (1 - breath) / RATE)
    since_pulse = low_hum = low_air = 0.0
    for height in pitch:
        if height < 0 or breath >= 1:
            since_pulse = 0.0
            for _ in range(FRAME):
                yield chance.gauss(0, 1 - 0.5 * breath)
            continue
        gap = RATE / math.exp(height)
        for _ in range(FRAME):
            since_pulse += 1
            pulse = 0.0
            if since_pulse >= gap:
                since_pulse -= gap
                pulse = math.sqrt(gap)
            air = chance.gauss(0, 1)
            low_hum += share * (pulse - low_hum)
            low_air += share * (air - low_air)
            yield low_hum + air - low_air


def lively(pitch, voice, text, last_word):
    """Widens the melody as a storyteller does, lifts the end of a question, and lowers what only says who speaks."""
    hummed = [height for height in pitch if height > 0]
    middle = sum(hummed) / len(hummed)
    width, height_of_voice = voice.lively, voice.higher
    if text[0].islower():
        width, height_of_voice = width * 0.8, height_of_voice - 1.5
    end = max(frame for frame, height in enumerate(pitch) if height > 0)
    start = min(last_word * FRAMES_A_SECOND, end - 1)
    asks = text.rstrip("\"”").endswith("?") and not text.lstrip("\"“").startswith(("Wh", "How"))

    def lift(frame):
        return 8 * max(0, (frame - start) / (end - start)) ** 1.5 if asks else 0

    def widen(distance):
        return distance * width * (1 if distance > 0 else DOWNWARDS)

    return [height if height < 0 else
            middle + widen(height - middle) + (height_of_voice + lift(frame)) * SEMITONE
            for frame, height in enumerate(pitch)]
