#pragma once

#include "base/Clock.h"
#include "scene/Component.h"

namespace Model {

// A service with work to do when the program is paused or ends, and when somebody returns to it. A return may
// be told more than once, and without a pause before it.
class IQuitHandler {
public:
    virtual ~IQuitHandler() = default;
    virtual void OnMyAppQuit() = 0;
    virtual void OnMyAppReturned() = 0;
};

// Tells them in a fixed order, whatever scene is shown: first who keeps the state of the run, last the
// database, which saves what the others did.
class QuitHandlerManager : public Component {
public:
    static void AddNewHandlerPrio(IQuitHandler& handler);
    static void AddNewHandlerMiddle(IQuitHandler& handler);
    static void AddNewHandlerLast(IQuitHandler& handler);
    static void Remove(IQuitHandler& handler);

    static void InvokeQuit();

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void OnPause(bool isPaused);
    void OnFocus(bool hasFocus);
    void OnQuit();

    DateTime mLastFrame = Clock::GetUtcNow();
    bool mIsPaused = false;
};

}  // namespace Model
