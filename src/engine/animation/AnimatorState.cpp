/*
 * Reads a state element into an AnimatorState and decides whether that state may follow a given
 * one.
 */
#include "animation/AnimatorState.h"

#include <algorithm>

#include "base/Words.h"
#include "scene/NearestName.h"
#include "scene/SceneFile.h"

AnimatorState AnimatorState::Read(const XmlElement& element) {
    CheckKnown("element", element.GetName(), {"state"});
    SceneFile::CheckAttributes(element, {"name", "on", "from", "clip", "next"});
    AnimatorState state;
    state.name = element.GetAttribute("name");
    state.clip = element.GetAttribute("clip");
    state.next = element.GetAttribute("next");
    for (const std::string_view word : SplitWords(element.GetAttribute("from")))
        state.from.emplace_back(word);
    for (const std::string_view word : SplitWords(element.GetAttribute("on"))) {
        // "tap !end" gives {tap, true} and {end, false}: a leading ! is cut off the name and asks
        // for the opposite.
        const bool isWanted = !word.starts_with('!');
        state.on.push_back({std::string(word.substr(isWanted ? 0 : 1)), isWanted});
    }
    return state;
}

bool AnimatorState::CanFollow(const std::string& state) const {
    return from.empty() || std::find(from.begin(), from.end(), state) != from.end();
}
