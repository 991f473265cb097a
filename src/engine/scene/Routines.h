#pragma once

#include "scene/Routine.h"

class Component;

// The routines that run, each hosted by a component.
namespace Routines {

RoutineId Start(Component& host, Routine routine);
void Stop(const Component& host, RoutineId id);
void StopAll(const Component& host);

void Advance();            // those that wait for a frame, a time or a condition
void AdvanceEndOfFrame();  // those that wait for the end of the frame

}  // namespace Routines
