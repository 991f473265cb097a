"""Speaks the words of a page and notes when each is said, as told by the synthesiser itself."""

import array
import re
import subprocess
import tempfile
import wave
from dataclasses import dataclass
from pathlib import Path

from . import mandarin
from .script import SPEECH, Voice

VOICE = "/usr/share/festival/voices/us/cmu_us_slt_arctic_hts/hts/cmu_us_slt_arctic_hts.htsvoice"
RATE = 32000
# Seconds of quiet: before the first word, after a part of a sentence, after a sentence, at the end.
BEFORE, AFTER_PART, AFTER_SENTENCE, AFTER_ALL = 0.5, 0.22, 0.62, 0.5

# Festival tells the sounds of each word; hts_engine then speaks them, and can change the voice more than festival does.
LABELS = """
(voice_cmu_us_slt_arctic_hts)
(define (counts word)
  (mapcar (lambda (syllable) (format t " %d" (length (item.daughters syllable))))
          (item.daughters (item.relation word 'SylStructure))))
(define (label text file)
  (let ((utt (utt.synth (eval (list 'Utterance 'Text text)))))
    (hts_dump_feats utt hts_feats_list file)
    (mapcar (lambda (token)
              (mapcar counts (item.daughters (item.relation token 'Token)))
              (format t "\\n"))
            (utt.relation.items utt 'Token))))
"""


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
    speak = speak_chinese if book.language == "zh" else speak_english
    with tempfile.TemporaryDirectory() as scratch:
        for part, (sound, words) in zip(parts, speak(book, parts, Path(scratch))):
            start = len(samples) / RATE
            times += [[start + time for time in word] for word in words]
            samples += sound
            samples.extend(bytes(int(part.pause * RATE)))
        samples.extend(bytes(int(AFTER_ALL * RATE)))
        finish(samples, Path(scratch), folder / f"{page.name}.ogg")
    text = page.shown_text
    spans = book.words(text)
    if len(spans) != len(times):
        raise page.text_line.mistake(f"{len(spans)} words are written here, but {len(times)} were said")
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


def voice_of(book, speaker):
    return book.voices.get(speaker or "Narrator", Voice())


def speak_english(book, parts, scratch):
    script = LABELS
    for number, part in enumerate(parts):
        text = re.sub(r"[\"“”]", "", part.text).replace("…", ".").replace(" —", ",").replace("—", ", ")
        for word, sound in book.said_as.items():
            text = re.sub(rf"\b{word}\b", sound, text)
        script += f'(label "{text}" "{scratch}/{number}.lab")\n(format t "end\\n")\n'
    (scratch / "labels.scm").write_text(script)
    answer = subprocess.run(["festival", "-b", scratch / "labels.scm"], check=True, capture_output=True, text=True)
    for number, (part, counts) in enumerate(zip(parts, answer.stdout.split("end\n"))):
        syllables = [[int(count) for count in word.split()] for word in counts.splitlines()]
        yield synthesise(voice_of(book, part.speaker), scratch / f"{number}.lab", syllables)


def synthesise(voice, labels, words):
    timed, sound = labels.with_suffix(".timed"), labels.with_suffix(".wav")
    subprocess.run(["hts_engine", "-m", VOICE, "-r", str(voice.pace), "-fm", str(voice.higher),
                    "-a", str(0.45 - voice.smaller), "-b", "0.2", "-u", str(0.5 + voice.breath / 2),
                    "-od", timed, "-ow", sound, labels], check=True)
    phones = []
    for line in timed.read_text().splitlines():
        start, end, label = line.split(" ", 2)
        if re.search(r"-(\w+)\+", label).group(1) != "pau":
            phones.append((int(start) / 1e7, int(end) / 1e7))
    with wave.open(str(sound)) as file:
        samples = array.array("h", file.readframes(file.getnframes()))
    first, last = max(0, phones[0][0] - 0.04), phones[-1][1] + 0.06
    coming = iter(phones)
    times = []
    for syllables in words:
        times.append([[next(coming) for _ in range(count)][0][0] - first for count in syllables])
    return samples[int(first * RATE):int(last * RATE)], [word for word in times if word]


def speak_chinese(book, parts, scratch):
    for number, part in enumerate(parts):
        yield mandarin.speak(voice_of(book, part.speaker), part.text, scratch / f"{number}.wav", RATE)


def finish(samples, scratch, target):
    """A little warmth and air, an even loudness, and a small file."""
    raw, warm = scratch / "raw.wav", scratch / "warm.wav"
    with wave.open(str(raw), "wb") as file:
        file.setparams((1, 2, RATE, 0, "NONE", ""))
        file.writeframes(samples.tobytes())
    subprocess.run(["sox", "-G", raw, warm, "gain", "-3", "highpass", "70", "bass", "+2", "180", "equalizer", "3200", "1.2q", "+1.5",
                    "treble", "-1.5", "9000", "reverb", "8", "60", "12", "100", "0", "-8"], check=True)
    subprocess.run(["ffmpeg", "-v", "error", "-y", "-i", warm, "-af", "loudnorm=I=-18:TP=-2:LRA=9", "-ar", str(RATE),
                    "-ac", "1", "-c:a", "libvorbis", "-b:a", "56k", "-fflags", "+bitexact", "-flags:a", "+bitexact",
                    target], check=True)
