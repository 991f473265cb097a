/*
 * Keeps all running routines in one list and advances them for their hosts. A routine ends by
 * finishing, by throwing, by being stopped or by losing its host. It is first marked as stopped
 * and removed afterwards, since its own code may be what stops it.
 */
#include "scene/Routines.h"

#include <algorithm>
#include <memory>
#include <vector>

#include "base/Logging.h"
#include "scene/CallGuarded.h"
#include "scene/SceneObject.h"

namespace {

struct RunningRoutine {
    RoutineId id = 0;
    Ref<Component> host;
    Routine routine;
    bool isStopped = false;
    bool isRunningNow = false;  // its own code is on the stack, so it can't be freed yet
};

std::vector<std::shared_ptr<RunningRoutine>> routines;
RoutineId lastId = 0;

// Destroying a coroutine that is on the stack is undefined, so one that stops itself stays until a
// later call finds it suspended.
void FreeEnded() {
    std::erase_if(routines, [](auto& each) { return each->isStopped && !each->isRunningNow; });
}

void AdvanceOne(RunningRoutine& running, bool isEndOfFrame) {
    const Ref<Component> host = running.host;
    // A running routine may cause another advance; it must not be resumed a second time in the
    // middle of its own code.
    if (!host || running.isStopped || running.isRunningNow) {
        running.isStopped |= !host;
        return;
    }
    running.isRunningNow = true;
    // Stays false if Advance throws, so a routine that failed isn't run again.
    bool goesOn = false;
    CallGuarded(*host, [&] { goesOn = running.routine.Advance(isEndOfFrame); });
    running.isRunningNow = false;
    running.isStopped |= !goesOn || !host;
}

void AdvanceAll(bool isEndOfFrame) {
    // Routines may start or stop others and so change the list during the pass. The copied
    // shared_ptrs keep each entry alive until the end; those newly started aren't in the copy, as
    // Start has advanced them already.
    const auto snapshot = routines;
    for (const auto& running : snapshot) AdvanceOne(*running, isEndOfFrame);
    FreeEnded();
}

template <class Condition>
void StopIf(const Condition& condition) {
    for (const auto& running : routines) running->isStopped |= condition(*running);
    FreeEnded();
}

}  // namespace

RoutineId Routines::Start(Component& host, Routine routine) {
    if (!host.GetObject().IsActiveInTree()) {
        LogWarning(host.GetPath() + ": a routine can't start on an inactive object");
        // Stands for no routine: ids are counted up before use and begin at 1.
        return 0;
    }
    const RoutineId id = ++lastId;
    const auto running = std::make_shared<RunningRoutine>(id, &host, std::move(routine));
    routines.push_back(running);
    // Runs to the first wait within this call. A routine that doesn't wait has ended when its id
    // is returned, and stopping it then finds nothing.
    AdvanceOne(*running, false);
    FreeEnded();
    return id;
}

void Routines::Stop(const Component& host, RoutineId id) {
    // The host must match too, so a component can't stop a routine of another one by its id.
    StopIf([&](auto& running) { return running.id == id && running.host == &host; });
}

void Routines::StopAll(const Component& host) {
    StopIf([&](auto& running) { return running.host == &host; });
}

void Routines::Advance() { AdvanceAll(false); }
void Routines::AdvanceEndOfFrame() { AdvanceAll(true); }
