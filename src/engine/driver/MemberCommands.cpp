/*
 * Lets a script read, write, call and check the members of scene objects. The handlers look their
 * object up by its text on every use, so nothing is kept from one command to the next, and a
 * failure leaves as an exception.
 */
#include <ostream>
#include <stdexcept>

#include "driver/Command.h"
#include "driver/Driver.h"
#include "driver/MemberText.h"
#include "driver/Target.h"
#include "scene/Member.h"
#include "scene/SceneObject.h"

namespace {

Member FindField(const std::string& target, const std::string& name) {
    return Member::FindField(FindTarget(target), name);
}

void Get(const Command::Words& words) { Driver::Output() << ToText(FindField(words[0], words[1])) << "\n"; }

void Set(const Command::Words& words) {
    if (!FindField(words[0], words[1]).Set(Value(words[2]))) {
        throw std::invalid_argument(words[1] + " can't be set to " + words[2]);
    }
}

void Call(const Command::Words& words) {
    // An empty third word gives an empty list, so an operation can't be passed an empty text from
    // here.
    const auto arguments = words[2].empty() ? Value::List{} : Value::List{Value(words[2])};
    Member::FindOperation(FindTarget(words[0]), words[1]).Call(arguments);
}

void Expect(const Command::Words& words) {
    const std::string text = ToText(FindField(words[0], words[1]));
    if (!IsSameText(text, words[2])) throw std::runtime_error("expected " + words[2] + ", it is " + text);
}

// The object may come only with a later frame.
void Until(const Command::Words& words) {
    // Tests before it runs a frame, so 2 frames give three tests, and 0 frames still give one.
    for (int frames = Driver::ParseFrames(words[0]);; --frames) {
        try {
            return Expect({words[1], words[2], words[3]});
        } catch (const std::exception&) {
            // With no frames left the last failure goes out unchanged and tells what the field was
            // at the end.
            if (frames <= 0) throw;
        }
        Driver::RunFrames(1);
    }
}

const Command get("get", "TARGET FIELD", Get);
const Command set("set", "TARGET FIELD VALUE", Set);
const Command call("call", "TARGET OPERATION [ARGUMENT]", Call);
const Command expect("expect", "TARGET FIELD VALUE", Expect);
const Command until("until", "SECONDS TARGET FIELD VALUE", Until);

}  // namespace
