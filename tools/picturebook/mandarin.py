"""Speaks Mandarin with espeak-ng, whose library tells the place of each word in the sound."""

import array
import ctypes
import subprocess
import wave

SYNCHRONOUS, UTF8, AT_CHARACTER = 2, 1, 1
ALL_DONE, WORD = 0, 1
SPEED, PITCH = 1, 3
WORDS_A_MINUTE = 170
VOICE = b"cmn+f4"
QUIET = 60


class Event(ctypes.Structure):
    _fields_ = [("type", ctypes.c_int), ("message", ctypes.c_uint), ("text_position", ctypes.c_int),
                ("length", ctypes.c_int), ("milliseconds", ctypes.c_int), ("sample", ctypes.c_int),
                ("user_data", ctypes.c_void_p), ("id", ctypes.c_char * 8)]


Callback = ctypes.CFUNCTYPE(ctypes.c_int, ctypes.POINTER(ctypes.c_short), ctypes.c_int, ctypes.POINTER(Event))


def speak(voice, text, file, rate):
    """The samples of a text at that rate, and a list with the starting second of each character."""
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
    library.espeak_SetParameter(SPEED, int(WORDS_A_MINUTE * voice.pace), 0)
    library.espeak_SetParameter(PITCH, int(50 + voice.higher), 0)
    data = text.encode()
    library.espeak_Synth(data, len(data) + 1, 0, AT_CHARACTER, 0, UTF8, None, None)

    while samples and abs(samples[-1]) < QUIET:
        samples.pop()
    with wave.open(str(file), "wb") as target:
        target.setparams((1, 2, own_rate, 0, "NONE", ""))
        target.writeframes(samples.tobytes())
    converted = subprocess.run(["sox", "-G", file, "-t", "raw", "-r", str(rate), "-"], check=True, capture_output=True)
    return array.array("h", converted.stdout), [[starts[at]] for at in sorted(starts) if text[at - 1].isalnum()]
