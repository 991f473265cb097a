"""Speaks English: festival tells the sounds of each word, hts_engine how they are said, and the vocoder says them."""

import array
import re
import subprocess

from . import vocoder
from .outline import Mistake

VOICE = "/usr/share/festival/voices/us/cmu_us_slt_arctic_hts/hts/cmu_us_slt_arctic_hts.htsvoice"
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


def speak(book, parts, scratch):
    """For each part its samples, and for each of its words the seconds at which its syllables begin."""
    script = LABELS
    for number, part in enumerate(parts):
        if foreign := re.search(r"[^\W\d_a-zA-ZÀ-ɏ]", part.text):
            raise Mistake(book.folder / "story.txt", 0, f"the English voice can't read '{foreign.group()}' out; "
                          "above the first page of a Chinese book stands 'language zh'")
        text = re.sub(r"[\"“”]", "", part.text).replace("’", "'").replace("…", ".")
        for word, sound in book.said_as.items():
            text = re.sub(rf"\b{word}\b", sound, text)
        script += f'(label "{text}" "{scratch}/{number}.lab")\n(format t "end\\n")\n'
    (scratch / "labels.scm").write_text(script)
    answer = subprocess.run(["festival", "-b", scratch / "labels.scm"], check=True, capture_output=True, text=True)
    for number, (part, counts) in enumerate(zip(parts, answer.stdout.split("end\n"))):
        words = [[int(count) for count in word.split()] for word in counts.splitlines() if word]
        yield speak_part(book.voice(part.speaker), part.text, scratch / f"{number}.lab", words)


def speak_part(voice, text, labels, words):
    timed, pitch_file, timbre = (labels.with_suffix(suffix) for suffix in (".timed", ".pitch", ".timbre"))
    subprocess.run(["hts_engine", "-m", VOICE, "-r", str(voice.pace), "-od", timed, "-of", pitch_file, "-om", timbre,
                    labels], check=True)
    sounds = read_sounds(timed)
    coming = iter(sounds)
    times = [[[next(coming) for _ in range(count)][0][0] for count in syllables] for syllables in words]
    pitch = array.array("f", pitch_file.read_bytes())
    samples = vocoder.speak(voice, vocoder.lively(pitch, voice, text, times[-1][-1]), timbre)
    first, last = max(0, sounds[0][0] - 0.04), sounds[-1][1] + 0.06
    return (samples[int(first * vocoder.RATE):int(last * vocoder.RATE)],
            [[time - first for time in word] for word in times])


def read_sounds(timed):
    """Start and end of each sound, without the pauses."""
    sounds = []
    for line in timed.read_text().splitlines():
        start, end, label = line.split(" ", 2)
        if re.search(r"-(\w+)\+", label).group(1) != "pau":
            sounds.append((int(start) / 1e7, int(end) / 1e7))
    return sounds
