/*
 * Lets a script change what the program believes about its device and microphone. The command
 * looks the fact up in a table of setters, each of which reads the value from text and says
 * whether it could. A refused value becomes an error; an accepted one is followed by a frame, so
 * that the program can react before the next command.
 */
#include <cstdio>
#include <map>
#include <stdexcept>

#include "base/MarginsForm.h"
#include "base/Words.h"
#include "device/Device.h"
#include "driver/Command.h"
#include "driver/Driver.h"
#include "media/Microphone.h"
#include "scene/NearestName.h"

namespace {

using FactSetter = bool (*)(const std::string& value);  // false when the value can't be read

template <class T>
bool SetField(T& field, const std::string& value) {
    // Reads the text in the way of the field's type, so numbers, flags and enums need no parsers
    // of their own here.
    return field_types::Plain<T>().Set(&field, Value(value));
}

bool SetSize(const std::string& value) {
    Vec2 size;
    // Both numbers are needed: "2048x" fills just one and is refused, as is a side below 1.
    if (std::sscanf(value.c_str(), "%fx%f", &size.x, &size.y) != 2 || size.x < 1 || size.y < 1) return false;
    // Size and safe area are set together, so each of the two setters passes the other's present
    // value along.
    Device::Get().SetScreen(size, Device::Get().safeArea);
    return true;
}

bool SetSafeArea(const std::string& value) {
    // Read into a local first, so that a value that can't be read leaves the device unchanged.
    Margins area;
    if (!SetField(area, value)) return false;
    Device::Get().SetScreen(Device::Get().screenSize, area);
    return true;
}

// What the microphone hears from now on.
bool SetMicrophone(const std::string& file) {
    const auto sound = file == "none" ? nullptr : AudioClip::Read(file);
    Microphone::SetHeard(sound);
    // The sound is null both for "none" and for a file that can't be read; only the second is a
    // failure.
    return sound || file == "none";
}

bool SetMicrophoneNames(const std::string& list) {
    const auto names = SplitList(list, ';');
    Microphone::SetDeviceNames({names.begin(), names.end()});
    return !names.empty();
}

bool SetPermission(const std::string& value) {
    using enum Microphone::Permission;
    // "granted" holds at once, while the other two settle how a later request will be answered.
    const std::map<std::string, Microphone::Permission> known{
        {"granted", Granted}, {"grant", WillGrant}, {"refuse", WillRefuse}};
    if (known.contains(value)) Microphone::SetPermission(known.at(value));
    return known.contains(value);
}

// Setters are plain function pointers, so the lambdas can't capture anything. The names also serve
// as the list of known facts when one is misspelt.
const std::map<std::string, FactSetter> facts{
    {"permission", SetPermission},        // for the microphone: granted, or what the user says when asked
    {"microphone", SetMicrophone},        // a WAV file, or none
    {"microphones", SetMicrophoneNames},  // "Built-in; Headset", which all hear that file
    {"size", SetSize},                    // 2048x1536
    {"safearea", SetSafeArea},            // "left right top bottom", in pixels that belong to the system
    {"platform", [](const std::string& value) { return SetField(Device::Get().platform, value); }},
    {"dpi", [](const std::string& value) { return SetField(Device::Get().dotsPerInch, value); }},
    {"touch", [](const std::string& value) { return SetField(Device::Get().hasTouch, value); }},
    {"keyboard", [](const std::string& value) { return SetField(Device::Get().isKeyboardShown, value); }},
    {"network", [](const std::string& value) { return SetField(Device::Get().hasNetwork, value); }},
    {"memory", [](const std::string& value) { return SetField(Device::Get().memoryMegabytes, value); }},
};

void SetFact(const Command::Words& words) {
    const auto fact = facts.find(words[0]);
    if (fact == facts.end()) {
        std::vector<std::string> known;
        for (const auto& [name, set] : facts) known.push_back(name);
        // Has to throw, since `fact` points past the end here and is used below.
        FailUnknown("fact", words[0], known);
    }
    if (!fact->second(words[1])) throw std::invalid_argument(words[0] + " can't be " + words[1]);
    Driver::RunFrames(1);
}

const Command device("device", "FACT VALUE", SetFact);

}  // namespace
