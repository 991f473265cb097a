/*
 * Checks routines, delayed calls and messages on probes through the shared call log. RunFrames
 * advances by frames of 0.1 seconds and writes a bar before the calls of each, so an expected
 * string shows in which frame a call came.
 */
#include "Probe.h"
#include "base/Clock.h"
#include "scene/FrameLoop.h"

using TimedWorkTest = SceneTest;

namespace {

Routine CountUp(Ref<Probe> probe) {
    probe->Note("1");
    co_await NextFrame();
    probe->Note("2");
    co_await Seconds(0.25f);
    probe->Note("3");
    co_await EndOfFrame();
    probe->Note("4");
}

Routine Outer(Ref<Probe> probe) {
    co_await CountUp(probe);
    probe->Note("done");
}

// Switching off its own object does not cut the routine short at once: it runs on to its next
// co_await and is not resumed after that.
Routine Switch(Ref<Probe> probe) {
    probe->GetObject().SetActive(false);
    probe->Note("off");
    co_await NextFrame();
    probe->Note("never");
}

std::string RunFrames(int count) {
    std::string text;
    for (int i = 0; i < count; ++i) {
        FrameLoop::RunFrame(0.1f);
        text += "|" + Probe::TakeCalls();
    }
    return text;
}

}  // namespace

TEST_F(TimedWorkTest, RoutineGoesOnWhenItsWaitIsOver) {
    Probe& probe = AddProbe("A");
    probe.SetEnabled(false);
    Probe::TakeCalls();
    probe.StartRoutine(Outer(&probe));
    EXPECT_EQ(Probe::TakeCalls(), "A.1");
    // Frame 1 ends the first wait and starts the one of 0.25 s. Frames 2 to 4 add 0.3 s, so A.3
    // comes in frame 4, with A.4 and A.done still in the same frame.
    EXPECT_EQ(RunFrames(5), "|A.2|||A.3 A.4 A.done|");
}

TEST_F(TimedWorkTest, RoutineEndsWithItsObject) {
    Probe& deactivated = AddProbe("A");
    Probe& destroyed = AddProbe("B");
    deactivated.StartRoutine(Switch(&deactivated));
    destroyed.StartRoutine(CountUp(&destroyed));
    destroyed.GetObject().Destroy();
    // Switching the object on again before the next frame does not bring back the routine that
    // ended with it.
    deactivated.GetObject().SetActive(true);
    deactivated.SetEnabled(false);
    deactivated.StartRoutine(CountUp(&deactivated));
    deactivated.GetObject().SetActive(false);
    deactivated.GetObject().SetActive(true);
    Probe::TakeCalls();
    EXPECT_EQ(RunFrames(2), "||");

    deactivated.GetObject().SetActive(false);
    // An inactive object accepts no routine: the result is 0, and not even the part before the
    // first wait runs.
    EXPECT_EQ(deactivated.StartRoutine(CountUp(&deactivated)), 0u);
    EXPECT_EQ(Probe::TakeCalls(), "");
}

TEST_F(TimedWorkTest, DelayedCallsRunInOrderAlsoOnInactiveObjects) {
    Probe& probe = AddProbe("A");
    probe.GetObject().SetActive(false);
    probe.CallLater("Note", 0.15f, "late");
    probe.CallLater("Note", 0.05f, "early");
    probe.CallLater("Fail", 0.05f);
    probe.CallLater("Note", 0.5f, "never");
    Probe::TakeCalls();
    // The first frame reaches 0.1 s and runs what was due at 0.05 s, the second reaches 0.2 s. The
    // failing call only adds an error; the later call still comes.
    EXPECT_EQ(RunFrames(2), "|A.early|A.late");
    EXPECT_EQ(errors.size(), 1u);
    EXPECT_TRUE(probe.IsCallPending("Note"));
    probe.CancelCalls("Note");
    EXPECT_EQ(RunFrames(5), "|||||");
    EXPECT_THROW(probe.CallLater("Nope", 1), std::invalid_argument);
}

TEST_F(TimedWorkTest, MessageReachesAllThatHaveTheOperation) {
    Probe& parent = AddProbe("A");
    AddProbe("B", &parent.GetObject());
    Probe::TakeCalls();
    parent.GetObject().Send("Note", {"hello"});
    EXPECT_EQ(Probe::TakeCalls(), "A.hello B.hello");
}
