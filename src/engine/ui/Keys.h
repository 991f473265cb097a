#pragma once

#include <string>

#include "base/Event.h"
#include "base/FieldType.h"

class SceneObject;

// The keys that mean something by themselves; all others only type text.
enum class Key {
    Back,
    Enter,
    Tab,
    Space,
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
    X,
    H,
    T
};
template <>
struct EnumNames<Key> {
    static constexpr std::array names{"Back",   "Enter", "Tab",   "Space", "Shift", "Control", "Backspace",
                                      "Delete", "Left",  "Right", "Up",    "Down",  "Home",    "End",
                                      "A",      "C",     "V",     "X",     "H",     "T"};
};

// Implemented by components. A key goes to every enabled handler on the nearest object, from the focused one
// upwards, that has one.
struct IKeyHandler {
    virtual ~IKeyHandler() = default;
    virtual void OnKey(Key key) = 0;  // pressed, or repeated while held
    virtual void OnType(const std::string&) {}
    // What an input method shows of a text that it has yet to type, with its caret in UTF-16 units.
    virtual void OnCompose(const std::string&, int) {}
};

// Implemented by components that take the focus when they are pressed. They lose it when they are hidden.
struct IFocusHandler {
    virtual ~IFocusHandler() = default;
    virtual void OnFocus(bool hasFocus) = 0;
};

namespace Keys {

SceneObject* GetFocus();  // none when that object is gone or hidden
void SetFocus(SceneObject* object);
void DropFocus(const SceneObject& object);  // if it has it

// Raised before the focused object hears of a key, for what lies over everything else.
Event<Key>& EventKey();
// The key has done its work: no further handler is told, and it no longer counts as pressed in this frame.
void Consume(Key key);

// Something that lies over everything and takes all touches. While it is shown it takes the keys too: none
// reaches another object, or counts as pressed.
void AddCover(SceneObject& object);

// The raw state, for those who poll it.
bool IsDown(Key key);
bool IsPressedNow(Key key);   // went down in this frame
bool IsReleasedNow(Key key);  // went up in this frame

// What the window or the driver reports; told to handlers in the next frame's input step. `Back` is the back
// key of a phone and Escape elsewhere.
void Press(Key key);
void Release(Key key);
void SetHeld(Key key, bool isHeld);  // where its press or release may have been missed
void Type(std::string text);
void Compose(std::string text, int caret);

}  // namespace Keys
