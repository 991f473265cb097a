"""The layers with the words of a page, and when each word lights up."""

from .records import variables

TEXT_LAYER = 2
EVERY_TEXT, PLAIN_TEXT, SYLLABLE_TEXT = -1, 1, 2
UPPER_LEFT, MIDDLE_CENTRE, LOWER_CENTRE = 0, 4, 7
LINE_SPACING = 1.05
MARGIN = 48  # of a sign around its words
DRAWN_TEXT = 5  # the place of the picture of a right-to-left text among the resources


def text_layers(page):
    text = page.book.typeset(page.page.shown_text)
    if not text:
        return []
    if not page.text:
        raise page.page.text_line.mistake('the drawing needs a <rect id="text"> for these words')
    if page.page.words:
        page.timeline.cue_motions(page.page.words)
        page.timeline.cue_spans(page.page.words)
    spans = page.book.words(text)
    plain = [(word.start, *span) for span, word in zip(spans, page.narration.words)]
    if not page.book.syllables:
        return [text_layer(page, "text", EVERY_TEXT, text, plain)]
    return [text_layer(page, "text", PLAIN_TEXT, text, plain),
            text_layer(page, "syllables", SYLLABLE_TEXT, *in_syllables(page.book, text, spans, page.narration.words))]


def text_layer(page, name, kind, text, highlights):
    page.document.texts.append(page.guid(name))
    x, y = page.text.point(0.5, 0.5)
    settings = look(page) | {"text": text, "texttype": kind}
    resources = []
    if page.page.right_to_left:
        picture, settings["arabicmeasures"] = page.document.add_right_to_left_text(
            page.page, settings["fontsize"], page.text.width)
        settings["isarabic"] = "true"
        resources = [""] * DRAWN_TEXT + [picture]
    return {
        "guid": page.guid(name), "type": TEXT_LAYER, "name": name,
        "position": {"x": x, "y": 0 - y, "z": 0}, "size": {"x": page.text.width, "y": page.text.height},
        "resources": ("string", resources), "variables": variables(**settings),
        "animations": ("animation", page.timeline.animations("text", {"right": x, "up": 0 - y}, None)),
        "texttimers": ("textblock", [{"time": time, "start": units(text[:start]), "end": units(text[:end])}
                                     for time, start, end in highlights])}


def look(page):
    settings = {"color": page.book.ink, "highlightcolor": page.book.glow, "fontstyle": 0, "linespacing": LINE_SPACING,
                "fontsize": page.page.letters or page.book.letters,
                "textalignment": MIDDLE_CENTRE if page.page.centred else UPPER_LEFT}
    if page.document.font:
        settings["textfont"] = page.document.font
    if page.page.sign:
        settings |= {"textbackgroundint": 1, "textbackgroundcolor": page.page.sign, "textbackgroundborder": MARGIN}
    return settings


def in_syllables(book, text, spans, words):
    """The text with every other syllable in the second ink, and when each syllable is said."""
    written, highlights, at, count = "", [], 0, 0
    for (start, end), word in zip(spans, words):
        written += text[at:start]
        parts = split(text[start:end], book.syllables)
        places = []
        for part in parts:
            opening, closing = (f"<color={book.second_ink}>", "</color>") if count % 2 else ("", "")
            places.append((len(written + opening), len(written + opening + part)))
            written += opening + part + closing
            count += 1
        if len(word.syllables) == len(parts):
            highlights += [(time, *place) for time, place in zip(word.syllables, places)]
        else:
            highlights.append((word.start, places[0][0], places[-1][1]))
        at = end
    return written + text[at:], highlights


def split(word, syllables):
    parts, at = [], 0
    for part in syllables.get(word.lower(), [word]):
        parts.append(word[at:at + len(part)])
        at += len(part)
    return parts


def units(text):
    """Texts are counted in UTF-16 units."""
    return len(text.encode("utf-16-le")) // 2
