/*
 * Hooks the scene modules into the frame loop through static objects, whose construction registers
 * one function for a step of the frame. No other code has to call these functions for a frame to
 * run them.
 */
#include "base/Background.h"
#include "scene/ComponentFrames.h"
#include "scene/DelayedCalls.h"
#include "scene/FrameLoop.h"
#include "scene/ObjectLife.h"
#include "scene/Routines.h"
#include "scene/SceneChange.h"
#include "scene/ShapeValues.h"

namespace {

const FrameLoop::Registration firstScene(FrameStep::FirstScene, SceneChange::Apply);
const FrameLoop::Registration answers(FrameStep::BackgroundWork, Background::DeliverAnswers);
const FrameLoop::Registration shape(FrameStep::DeviceShape, ShapeValues::FollowWindow);
const FrameLoop::Registration frames(FrameStep::Objects, ComponentFrames::Run);
const FrameLoop::Registration dueCalls(FrameStep::DelayedCalls, DelayedCalls::RunDue);
const FrameLoop::Registration routineSteps(FrameStep::Routines, Routines::Advance);
const FrameLoop::Registration endOfFrame(FrameStep::EndOfFrame, Routines::AdvanceEndOfFrame);
const FrameLoop::Registration freeing(FrameStep::Free, ObjectLife::FreeDestroyed);
// The same function as for the first scene. It returns at once while no scene is asked for or the
// one asked for is still being read.
const FrameLoop::Registration nextScene(FrameStep::NextScene, SceneChange::Apply);

}  // namespace
