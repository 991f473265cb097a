/*
 * Script commands that report what is wrong on the screen, and one that prints a text. Both
 * reporting commands build the same list from four finders and leave out the targets they are
 * given. One prints the list and goes on; the other fails with it as its message, and passes
 * silently when it is empty.
 */
#include <algorithm>
#include <ostream>
#include <stdexcept>

#include "base/Replace.h"
#include "driver/Command.h"
#include "driver/Driver.h"
#include "driver/ScreenFaults.h"
#include "driver/Target.h"
#include "scene/SceneObject.h"
#include "text/Text.h"

namespace {

std::string NameWithText(const SceneObject& object) {
    const Text* text = object.Get<Text>();
    return object.GetPath() + (text ? " \"" + ReplaceAll(text->GetText(), "\n", " ") + "\"" : "");
}

// One a line. Nothing at or below a target counts, nor what collides with that.
std::string ListScreenFaults(const Command::Words& targets) {
    std::vector<ScreenFault> faults = FindTextFaults();
    for (const auto find : {FindControlFaults, FindFieldFaults, FindPictureFaults}) {
        std::ranges::copy(find(), std::back_inserter(faults));
    }
    for (const std::string& target : targets) {
        // Command::Run fills a left-out argument with "", which names no target.
        if (target.empty()) continue;
        const SceneObject& meant = FindTarget(target);
        std::erase_if(faults, [&](const ScreenFault& fault) {
            return fault.object->IsBelow(meant) || (fault.other && fault.other->IsBelow(meant));
        });
    }
    std::string list;
    for (const auto& [object, what, other] : faults) {
        list += NameWithText(*object) + " " + what + (other ? " " + NameWithText(*other) : "") + "\n";
    }
    return list;
}

void CheckScreen(const Command::Words& words) {
    std::string list = ListScreenFaults(words);
    if (list.empty()) return;
    // Without this the message would end in an empty indented line. "a\nb\n" becomes "a\n  b", in
    // line with the two spaces that Driver::Run prints before a message.
    list.pop_back();
    throw std::runtime_error(ReplaceAll(list, "\n", "\n  "));
}

const Command checkCommand("check", "[TARGET...]", CheckScreen);
const Command faultsCommand("faults", "[TARGET...]",
                            [](const Command::Words& words) { Driver::Output() << ListScreenFaults(words); });
const Command echoCommand("echo", "TEXT",
                          [](const Command::Words& words) { Driver::Output() << words[0] << "\n"; });

}  // namespace
