"""A book to listen to: its narration, page after page, as MP3."""

import ctypes
from ctypes import POINTER, byref, c_char_p, c_float, c_int, c_int64, c_void_p

from .drawing import library
from .narration import Narration
from .outline import Mistake

# The player finds a moment in the file by its size, so the rate must be constant and this one.
KILOBITS, RATE = 128, 44100
PAUSE = 1.2
READ, MONO = 0x10, 3


class SoundInfo(ctypes.Structure):
    _fields_ = [("frames", c_int64), *((name, c_int) for name in ("rate", "channels", "format", "sections", "seekable"))]


sndfile = library(
    "libsndfile.so.1",
    sf_open=(c_void_p, c_char_p, c_int, POINTER(SoundInfo)),
    sf_read_float=(c_int64, c_void_p, c_void_p, c_int64),
    sf_close=(c_int, c_void_p))
lame = library(
    "libmp3lame.so.0",
    lame_init=(c_void_p,),
    **{f"lame_set_{name}": (c_int, c_void_p, c_int)
       for name in ("in_samplerate", "out_samplerate", "num_channels", "mode", "brate", "bWriteVbrTag", "quality")},
    lame_init_params=(c_int, c_void_p),
    lame_encode_buffer_ieee_float=(c_int, c_void_p, c_void_p, c_void_p, c_int, c_void_p, c_int),
    lame_encode_flush=(c_int, c_void_p, c_void_p, c_int),
    lame_close=(c_int, c_void_p))


def write_soundtrack(book, file):
    pages = [read(Narration(book, page).file) for page in book.pages if page.text and not page.game]
    encoder = lame.lame_init()
    settings = {"in_samplerate": pages[0][1], "out_samplerate": RATE, "num_channels": 1, "mode": MONO,
                "brate": KILOBITS, "bWriteVbrTag": 0, "quality": 7}
    for name, value in settings.items():
        getattr(lame, f"lame_set_{name}")(encoder, value)
    lame.lame_init_params(encoder)
    with open(file, "wb") as track:
        for samples, _ in pages:
            packed = ctypes.create_string_buffer(len(samples) * 2 + 7200)
            size = lame.lame_encode_buffer_ieee_float(encoder, samples, samples, len(samples), packed, len(packed))
            track.write(packed[:size])
        size = lame.lame_encode_flush(encoder, packed, len(packed))
        track.write(packed[:size])
    lame.lame_close(encoder)


def read(path):
    """The samples of a page with a pause after them, and their rate."""
    info = SoundInfo()
    sound = sndfile.sf_open(bytes(path), READ, byref(info))
    if not sound:
        raise Mistake(path, 0, "this sound can't be read")
    samples = (c_float * (info.frames + int(PAUSE * info.rate)))()
    sndfile.sf_read_float(sound, samples, info.frames)
    sndfile.sf_close(sound)
    return samples, info.rate
