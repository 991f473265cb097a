#include "animation/AnimatorState.h"

#include <algorithm>
#include <iterator>
#include <sstream>

#include "scene/NearestName.h"
#include "scene/SceneFile.h"

namespace {

std::vector<std::string> SplitWords(std::string_view text) {
    std::istringstream stream{std::string(text)};
    return {std::istream_iterator<std::string>(stream), {}};
}

}  // namespace

AnimatorState AnimatorState::Read(const XmlElement& element) {
    CheckKnown("element", element.GetName(), {"state"});
    SceneFile::CheckAttributes(element, {"name", "on", "from", "clip", "next"});
    AnimatorState state;
    state.name = element.GetAttribute("name");
    state.clip = element.GetAttribute("clip");
    state.next = element.GetAttribute("next");
    state.from = SplitWords(element.GetAttribute("from"));
    for (std::string& word : SplitWords(element.GetAttribute("on"))) {
        const bool isWanted = !word.starts_with('!');
        state.on.push_back({isWanted ? word : word.substr(1), isWanted});
    }
    return state;
}

bool AnimatorState::CanFollow(const std::string& state) const {
    return from.empty() || std::find(from.begin(), from.end(), state) != from.end();
}
