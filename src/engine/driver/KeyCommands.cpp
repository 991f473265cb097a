#include "base/FieldType.h"
#include "driver/Command.h"
#include "driver/Driver.h"
#include "scene/NearestName.h"
#include "ui/Keys.h"

namespace {

void Type(const Command::Words& words) {
    Keys::Type(words[0]);
    Driver::RunFrames(1);
}

void PressKey(const Command::Words& words) {
    Key key{};
    const auto& names = EnumNames<Key>::names;
    if (!field_types::Plain<Key>().Set(&key, Value(words[0]))) {
        FailUnknown("key", words[0], {names.begin(), names.end()});
    }
    Keys::Press(key);
    Driver::RunFrames(1);
    Keys::Release(key);
    Driver::RunFrames(1);
}

const Command type("type", "TEXT", Type);
const Command key("key", "NAME", PressKey);

}  // namespace
