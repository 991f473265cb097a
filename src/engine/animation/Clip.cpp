/*
 * Reads a clip element into plain data and throws on text that it can't use. Read hands each child
 * to ReadTrack or ReadCall and works out the length from their times as it goes. A track's keys
 * come first, since its easings are then written into them. Values stay text here: whether a
 * target, a field or a value fits is found out only when a ClipRun meets a real object.
 */
#include "animation/Clip.h"

#include <algorithm>
#include <stdexcept>

#include "base/Numbers.h"
#include "base/Words.h"
#include "scene/NearestName.h"
#include "scene/SceneFile.h"

namespace {

// Written as !(>= 0) because that also turns away NaN, for which < 0 would be false.
float ReadTime(std::string_view text) {
    const auto time = Numbers::ParseNumber(text);
    if (!time || !(*time >= 0)) throw std::runtime_error("not a time: " + std::string(text));
    return static_cast<float>(*time);
}

// "0:0 -60 0.25:0 0" has two keys, each with a value of two words.
std::vector<Clip::Key> ReadKeys(std::string_view text) {
    std::vector<Clip::Key> keys;
    std::string value;
    // A value may have several words, so it is complete only when the next key begins or the text
    // ends.
    const auto finish = [&] {
        if (!keys.empty()) keys.back().value = value;
    };
    for (const std::string_view word : SplitWords(text)) {
        const auto colon = word.find(':');
        // A colon alone doesn't begin a key: without a number before it, the word belongs to the
        // value of the key before.
        if (colon != std::string_view::npos && Numbers::ParseNumber(word.substr(0, colon))) {
            finish();
            keys.push_back({ReadTime(word.substr(0, colon)), {}, {}});
            value = word.substr(colon + 1);
        } else if (keys.empty()) {
            throw std::runtime_error("keys are written time:value, not " + std::string(word));
        } else {
            value += (value.empty() ? "" : " ") + std::string(word);
        }
    }
    finish();
    if (keys.empty()) throw std::runtime_error("a track without keys");
    // ClipTrackRun steps back from the first later key, so there must be one at 0. "0.5:1" gets an
    // empty key in front and moves from what the field holds to 1.
    if (keys.front().time > 0) keys.insert(keys.begin(), Clip::Key{});
    const auto isEarlier = [](auto& a, auto& b) { return a.time < b.time; };
    // Equal times pass: "0:0 1:5 1:8" goes towards 5 and jumps to 8 at 1.
    if (!std::is_sorted(keys.begin(), keys.end(), isEarlier))
        throw std::runtime_error("keys stand in the order of time");
    return keys;
}

// One for each gap between keys; the last goes for all that follow.
void ReadEasings(std::string_view text, std::vector<Clip::Key>& keys) {
    std::size_t gap = 0;
    for (const std::string_view word : SplitWords(text)) {
        Easing easing{};
        if (!field_types::Plain<Easing>().Set(&easing, Value(word))) {
            FailUnknown("easing", word, {EnumNames<Easing>::names.begin(), EnumNames<Easing>::names.end()});
        }
        // Each word overwrites the rest, so "In Out" on four keys leaves In, Out, Out, Out. Words
        // beyond the keys change nothing.
        for (std::size_t i = gap++; i < keys.size(); ++i) keys[i].easing = easing;
    }
}

Clip::Track ReadTrack(const XmlElement& element) {
    SceneFile::CheckAttributes(element, {"target", "field", "keys", "ease"});
    Clip::Track track{std::string(element.GetAttribute("target")), std::string(element.GetAttribute("field")),
                      ReadKeys(element.GetAttribute("keys"))};
    ReadEasings(element.GetAttribute("ease"), track.keys);
    return track;
}

Clip::Call ReadCall(const XmlElement& element) {
    SceneFile::CheckAttributes(element, {"time", "target", "operation", "argument"});
    Clip::Call call{ReadTime(element.GetAttribute("time")),
                    std::string(element.GetAttribute("target")),
                    std::string(element.GetAttribute("operation")),
                    {}};
    if (element.HasAttribute("argument")) call.argument = element.GetAttribute("argument");
    return call;
}

}  // namespace

std::shared_ptr<const Clip> Clip::Read(const XmlElement& element) {
    SceneFile::CheckAttributes(element, {"name", "length", "loop"});
    auto clip = std::make_shared<Clip>();
    clip->name = element.GetAttribute("name");
    if (element.HasAttribute("loop")) clip->isLooping = SceneFile::ParseFlag(element.GetAttribute("loop"));
    for (const XmlElement& child : element.GetChildren()) {
        CheckKnown("element", child.GetName(), {"track", "call"});
        if (child.GetName() == "track") {
            clip->tracks.push_back(ReadTrack(child));
            clip->length = std::max(clip->length, clip->tracks.back().keys.back().time);
        } else {
            clip->calls.push_back(ReadCall(child));
            clip->length = std::max(clip->length, clip->calls.back().time);
        }
    }
    // Replaces the length found above, also when it is shorter than the last key or call.
    if (element.HasAttribute("length")) clip->length = ReadTime(element.GetAttribute("length"));
    // Stable, so that calls of the same time are made in the order of the file.
    std::stable_sort(clip->calls.begin(), clip->calls.end(),
                     [](auto& a, auto& b) { return a.time < b.time; });
    return clip;
}
