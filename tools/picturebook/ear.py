"""Hears what the vocoder needs to say a sound again: for each frame its pitch and its timbre."""

import subprocess

import numpy

from .vocoder import ALPHA, FRAME, ORDER, RATE

PITCH = "/usr/libexec/sptk/bin/pitch"
LOWEST, HIGHEST = 90, 500
SPECTRUM = 2048
CEPSTRUM = 400
NO_PITCH = 250


def hear(samples):
    sound = numpy.array(samples, dtype=numpy.float64)
    answer = subprocess.run([PITCH, "-a", "1", "-s", str(RATE // 1000), "-p", str(FRAME), "-L", str(LOWEST),
                             "-H", str(HIGHEST), "-o", "1"], input=sound.astype(numpy.float32).tobytes(),
                            check=True, capture_output=True).stdout
    pitch = numpy.frombuffer(answer, numpy.float32).astype(numpy.float64)
    padded = numpy.pad(sound, SPECTRUM)
    cepstra = [cepstrum(padded, SPECTRUM + number * FRAME, height or NO_PITCH) for number, height in enumerate(pitch)]
    return pitch, numpy.array(cepstra) @ warping().T


def cepstrum(sound, middle, pitch):
    """The smooth outline of the spectrum, without the ripples that the pitch itself makes in it."""
    reach = 1.5 * RATE / pitch
    offsets = numpy.arange(-int(reach), int(reach) + 1)
    window = 0.5 + 0.5 * numpy.cos(numpy.pi * offsets / reach)
    piece = sound[middle + offsets[0]:middle + offsets[-1] + 1] * window
    piece = (piece - window * piece.sum() / window.sum()) / numpy.sqrt((window ** 2).sum())
    power = numpy.abs(numpy.fft.rfft(piece, SPECTRUM)) ** 2 + 1

    width = pitch * 2 / 3 / (RATE / SPECTRUM)
    mirrored = numpy.concatenate([power[:0:-1], power, power[-2::-1]])
    sums = numpy.concatenate([[0], numpy.cumsum(mirrored)])
    places = numpy.arange(len(power)) + len(power) - 0.5
    steps = numpy.arange(len(sums))
    smooth = (numpy.interp(places + width / 2, steps, sums) - numpy.interp(places - width / 2, steps, sums)) / width

    lags = numpy.arange(CEPSTRUM + 1) / RATE
    lifter = numpy.sinc(pitch * lags) * (1.18 - 0.18 * numpy.cos(2 * numpy.pi * lags * pitch))
    outline = numpy.fft.irfft(numpy.log(smooth))[:CEPSTRUM + 1] * lifter
    outline[0] /= 2
    return outline


def warping():
    """Takes a cepstrum to one whose frequencies lie as an ear hears them: closer together, the higher they are."""
    matrix = numpy.zeros((ORDER + 1, CEPSTRUM + 1))
    for column in range(CEPSTRUM + 1):
        warped = numpy.zeros(ORDER + 1)
        for row in range(column, -1, -1):
            before = warped.copy()
            warped[0] = (row == column) + ALPHA * before[0]
            warped[1] = (1 - ALPHA ** 2) * before[0] + ALPHA * before[1]
            for order in range(2, ORDER + 1):
                warped[order] = before[order - 1] + ALPHA * (before[order] - warped[order - 1])
        matrix[:, column] = warped
    return matrix
