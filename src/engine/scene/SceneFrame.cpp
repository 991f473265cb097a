#include "base/Background.h"
#include "scene/ComponentFrames.h"
#include "scene/DelayedCalls.h"
#include "scene/FrameLoop.h"
#include "scene/ObjectLife.h"
#include "scene/Routines.h"
#include "scene/SceneChange.h"

namespace {

// A scene asked for before the first frame is there in it.
const FrameLoop::Registration firstScene(FrameStep::Answers, SceneChange::Apply);
const FrameLoop::Registration answers(FrameStep::Answers, Background::DeliverAnswers);
const FrameLoop::Registration frames(FrameStep::Objects, ComponentFrames::Run);
const FrameLoop::Registration calls(FrameStep::Calls, DelayedCalls::RunDue);
const FrameLoop::Registration routines(FrameStep::Calls, Routines::Advance);
const FrameLoop::Registration endOfFrame(FrameStep::End, Routines::AdvanceEndOfFrame);
const FrameLoop::Registration freeing(FrameStep::Free, ObjectLife::FreeDestroyed);
const FrameLoop::Registration nextScene(FrameStep::Free, SceneChange::Apply);

}  // namespace
