/*
 * Commands that type, compose and press keys through Keys. Each runs a frame after its input, so
 * that the program has handled it before the next command.
 */
#include <sstream>

#include "base/FieldType.h"
#include "base/Utf16.h"
#include "driver/Command.h"
#include "driver/Driver.h"
#include "scene/NearestName.h"
#include "ui/Keys.h"

namespace {

void Type(const Command::Words& words) {
    Keys::Type(words[0]);
    Driver::RunFrames(1);
}

void Compose(const Command::Words& words) {
    // Counted in UTF-16 units, not bytes: "é" is 1 and an emoji such as 😀 is 2.
    Keys::Compose(words[0], static_cast<int>(ToUtf16(words[0]).size()));
    Driver::RunFrames(1);
}

Key FindKey(const std::string& name) {
    Key key{};
    const auto& names = EnumNames<Key>::names;
    if (!field_types::Plain<Key>().Set(&key, Value(name))) {
        // The list of all key names goes along for the message.
        FailUnknown("key", name, {names.begin(), names.end()});
    }
    return key;
}

// One key, or several together: Control+A.
void PressKey(const Command::Words& words) {
    std::vector<Key> keys;
    std::istringstream names(words[0]);
    for (std::string name; std::getline(names, name, '+');) keys.push_back(FindKey(name));
    // All go down before any is released, with a frame between, so that in Control+A the program
    // sees A while Control is held.
    for (Key key : keys) Keys::Press(key);
    Driver::RunFrames(1);
    for (Key key : keys) Keys::Release(key);
    Driver::RunFrames(1);
}

const Command type("type", "TEXT", Type);
const Command compose("compose", "TEXT", Compose);
const Command key("key", "NAME", PressKey);

}  // namespace
