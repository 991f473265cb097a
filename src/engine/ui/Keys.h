#pragma once

#include <string>

#include "base/FieldType.h"

class SceneObject;

// The keys that mean something by themselves; all others only type text.
enum class Key {
    Back,
    Enter,
    Tab,
    Shift,
    Control,
    Backspace,
    Delete,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    A,
    C,
    V,
    X
};
template <>
struct EnumNames<Key> {
    static constexpr std::array names{"Back",   "Enter", "Tab",   "Shift", "Control", "Backspace",
                                      "Delete", "Left",  "Right", "Up",    "Down",    "Home",
                                      "End",    "A",     "C",     "V",     "X"};
};

// Implemented by components. A key goes to every enabled handler on the nearest object, from the focused one
// upwards, that has one.
struct IKeyHandler {
    virtual ~IKeyHandler() = default;
    virtual void OnKey(Key key) = 0;  // pressed, or repeated while held
    virtual void OnType(const std::string&) {}
};

// Implemented by components that take the focus when they are pressed.
struct IFocusHandler {
    virtual ~IFocusHandler() = default;
    virtual void OnFocus(bool hasFocus) = 0;
};

namespace Keys {

SceneObject* GetFocus();  // none when that object is gone or hidden
void SetFocus(SceneObject* object);

// The raw state, for those who poll it.
bool IsDown(Key key);
bool IsPressedNow(Key key);  // went down in this frame

// What the window or the driver reports; told to handlers in the next frame's input step. `Back` is the back
// key of a phone and Escape elsewhere.
void Press(Key key);
void Release(Key key);
void Type(std::string text);

}  // namespace Keys
