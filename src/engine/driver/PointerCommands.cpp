/*
 * Turns targets into pointer events and runs frames between them, so that a gesture unfolds over
 * time. PressAt, MoveTo and LiftUp are the steps; tap and drag join them in one command, while
 * press, move and release let a script do other things in between. A move starts from wherever the
 * pointer was left.
 */
#include <stdexcept>

#include "base/Clock.h"
#include "base/Numbers.h"
#include "device/Device.h"
#include "driver/Command.h"
#include "driver/Driver.h"
#include "driver/Target.h"
#include "ui/Pointer.h"

// Pointer events, with the frames that a person takes for them.
namespace {

struct GestureFrames {
    int hover, press, move;
    int settle;  // a release, and the exit that follows it
};

// A hurried run drops the hover and shortens the rest, but keeps at least one frame between press
// and release.
GestureFrames GetGestureFrames() {
    return Driver::IsHurried() ? GestureFrames{0, 1, 3, 1} : GestureFrames{1, 3, 8, 2};
}

void PressAt(Vec2 point, std::optional<double> time = {}) {
    const Vec2 screen = Device::Get().screenSize;
    // Checked before the pointer moves, so a refused press leaves it where it was.
    if (!Rect{0, 0, screen.x, screen.y}.Contains(point))
        throw std::invalid_argument("that is off the screen");
    Pointer::Move(point);
    Driver::RunFrames(GetGestureFrames().hover);
    Pointer::Press(point, Pointer::mouse, time);
    Driver::RunFrames(GetGestureFrames().press);
}

void MoveTo(Vec2 point) {
    const Vec2 start = Pointer::GetPosition();
    const int moveFrames = GetGestureFrames().move;
    for (int i = 1; i <= moveFrames; ++i) {
        // Equal steps from the start: 8 frames from x 100 to 180 go to 110, 120 and so on up to
        // 180.
        Pointer::Move(start + (point - start) * (static_cast<float>(i) / moveFrames));
        Driver::RunFrames(1);
    }
}

void LiftUp() {
    Pointer::Release();
    Driver::RunFrames(GetGestureFrames().settle);
}

void Press(const Command::Words& words) { PressAt(FindPoint(words[0])); }
void Move(const Command::Words& words) { MoveTo(FindPoint(words[0])); }
void Release(const Command::Words&) { LiftUp(); }

void Tap(const Command::Words& words) {
    PressAt(FindPoint(words[0]));
    LiftUp();
}

void DoubleTap(const Command::Words& words) {
    // Found once, so the second tap hits the same place even if the first one moves or closes the
    // target.
    const Vec2 point = FindPoint(words[0]);
    const double start = Clock::GetTime();
    // The presses carry times 0.2 s apart, however long the frames between them take.
    for (const double time : {start, start + 0.2}) {
        PressAt(point, time);
        LiftUp();
    }
}

void Drag(const Command::Words& words) {
    PressAt(FindPoint(words[0]));
    // Looked up only after the press has run its frames, so the goal may be something that the
    // press brings up.
    MoveTo(FindPoint(words[1]));
    LiftUp();
}

void Wheel(const Command::Words& words) {
    const auto steps = Numbers::ParseFinite(words[1]);
    if (!steps) throw std::invalid_argument(words[1] + " is no number");
    Pointer::Scroll(FindPoint(words[0]), {0, *steps});
    Driver::RunFrames(1);
}

const Command tap("tap", "TARGET", Tap);
const Command doubleTap("doubletap", "TARGET", DoubleTap);
const Command press("press", "TARGET", Press);
const Command move("move", "TARGET", Move);
const Command release("release", "", Release);
const Command drag("drag", "TARGET TARGET", Drag);
const Command wheel("wheel", "TARGET STEPS", Wheel);

}  // namespace
