/*
 * Checks which life cycle calls components get, in what order and how often, also when a callback
 * destroys or switches objects. Probes write each call to one shared list. A test empties that
 * list with TakeCalls, acts or runs a frame, and compares the whole text, so an extra call fails
 * as surely as a missing one.
 */
#include "Probe.h"
#include "scene/AuthoredData.h"
#include "scene/FrameLoop.h"
#include "ui/RectTransform.h"

using LifeCycleTest = SceneTest;

TEST_F(LifeCycleTest, RunsStepsInTheOrderOfTheTree) {
    Probe& parent = AddProbe("A");
    AddProbe("B", &parent.GetObject());
    Probe::TakeCalls();
    // Every start comes before the first frame step, and the second frame has no starts.
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(Probe::TakeCalls(), "A.start B.start A.frame B.frame");
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(Probe::TakeCalls(), "A.frame B.frame");
}

// Creation happens at once even below an inactive object, while enable and start wait for it to
// become active.
TEST_F(LifeCycleTest, CreatesInactiveObjectsButStartsThemWhenTheyBecomeActive) {
    SceneObject& hidden = SceneObject::Create("Screen");
    hidden.SetActive(false);
    AddProbe("A", &hidden);
    EXPECT_EQ(Probe::TakeCalls(), "A.create");
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(Probe::TakeCalls(), "");
    hidden.SetActive(true);
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(Probe::TakeCalls(), "A.enable A.start A.frame");
}

TEST_F(LifeCycleTest, SwitchedOffComponentHasNoFramesButCanBeCalled) {
    Probe& probe = AddProbe("A");
    probe.SetEnabled(false);
    // Drops the calls from creation and switching off, so that only the frame and the direct call
    // count.
    Probe::TakeCalls();
    FrameLoop::RunFrame(0.1f);
    probe.Call("Note", {"called"});
    EXPECT_EQ(Probe::TakeCalls(), "A.called");
}

// References within the copied tree must lead to the copy's own parts, and authored handlers must
// work as soon as Copy returns, without a frame in between.
TEST_F(LifeCycleTest, CopyIsWholeBeforeTheCallReturns) {
    SceneObject& original = SceneObject::Create("Original");
    Probe& one = AddProbe("One", &original);
    Probe& two = AddProbe("Two", &original);
    one.label = "kept";
    one.other = &two;
    one.others = {&two, &original.GetRect()};
    // Stands for a handler from a scene file: the event onRung of One calls Note on Two.
    AuthoredData::Of(original).handlers.push_back({{&one, "onRung"}, &two, "Note"});
    // An inactive original gives an inactive copy, which is why only create is expected below.
    original.SetActive(false);
    Probe::TakeCalls();

    SceneObject& copy = original.Copy(nullptr);
    EXPECT_EQ(Probe::TakeCalls(), "One.create Two.create");
    Probe& copiedOne = *copy.GetBelow<Probe>();
    EXPECT_EQ(copiedOne.label, "kept");
    EXPECT_EQ(&copiedOne.other->GetObject(), &copy.GetChild(1));
    EXPECT_EQ(copiedOne.others[1], &copy.GetRect());

    // Only the copied Two has this callback, so the new name proves that the ring reached the copy
    // and not the original.
    copiedOne.other->onCall = [&](auto&) { copy.SetName("Rung"); };
    copiedOne.Ring(3);
    EXPECT_EQ(Probe::TakeCalls(), "Two.3");
    EXPECT_EQ(copy.GetName(), "Rung");
}

// Page destroys its parent in the middle of the frame. After is gone before its turn and gets no
// frame step, yet all three are disabled and then destroyed in tree order.
TEST_F(LifeCycleTest, ObjectCanDestroyItselfInItsOwnStep) {
    Probe& screen = AddProbe("Screen");
    Probe& page = AddProbe("Page", &screen.GetObject());
    AddProbe("After", &screen.GetObject());
    const Ref<Probe> reference(&page);
    page.onCall = [&](const std::string& call) {
        // In the other steps, the ending ones included, the reference still compares equal to the
        // page.
        if (call != "frame") {
            EXPECT_EQ(reference, &page);
            return;
        }
        screen.GetObject().Destroy();
        EXPECT_FALSE(reference);
        EXPECT_EQ(reference->GetName(), "Page");  // its memory lasts to the end of the frame
        // Page has already gone with Screen; destroying it again must add no calls.
        page.GetObject().Destroy();
    };
    Probe::TakeCalls();
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(Probe::TakeCalls(),
              "Screen.start Page.start After.start Screen.frame Page.frame Screen.disable Page.disable "
              "After.disable "
              "Screen.destroy Page.destroy After.destroy");
    EXPECT_THROW(reference->GetName(), NullReference);
}

TEST_F(LifeCycleTest, ComponentThatDestroysItselfWhenSwitchedOffEndsOnce) {
    Probe& probe = AddProbe("A");
    probe.onCall = [&](const std::string& call) {
        // Destroys the probe again while it is being destroyed, which must not start a second
        // round.
        if (call == "disable") probe.Destroy();
    };
    Probe::TakeCalls();
    probe.Destroy();
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(Probe::TakeCalls(), "A.disable A.destroy");
}

// The newcomer takes its whole object with it from OnCreate. It must not be enabled or started,
// while the Probe that was there before is ended properly.
TEST_F(LifeCycleTest, SecondInstanceThatDestroysItselfWhenCreatedIsCalledNoMore) {
    SceneObject& original = SceneObject::Create("Service");
    original.Add<Probe>();
    Probe::TakeCalls();
    struct Single : Component {
        void OnCreate() override { GetObject().Destroy(); }
        void OnEnable() override { ADD_FAILURE(); }
        void OnStart() override { ADD_FAILURE(); }
    };
    Ref<Component> second(&original.Add<Single>());
    FrameLoop::RunFrame(0.1f);
    EXPECT_FALSE(second);
    EXPECT_EQ(Probe::TakeCalls(), "Service.disable Service.destroy");
}

TEST_F(LifeCycleTest, EscapedErrorIsLoggedAndTheFrameGoesOn) {
    AddProbe("A").onCall = [](const std::string& call) {
        // Thrown after the probe has noted the call, so A.frame is still in the list. B.frame
        // behind it shows that the error stopped only A's step.
        if (call == "frame") throw std::runtime_error("oh");
    };
    Probe& other = AddProbe("B");
    Probe::TakeCalls();
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(Probe::TakeCalls(), "A.start B.start A.frame B.frame");
    // Errors in event handlers are caught as well: Ring returns normally and the log has the
    // component's name in front.
    other.eventRung.Add(other, [](int) { throw std::runtime_error("ah"); });
    other.Ring(1);
    EXPECT_EQ(errors, (std::vector<std::string>{"A:Probe: oh", "B:Probe: ah"}));
}

// A switches its object on again before B has heard of the change. The last state wins, and B,
// whose state is the same as before, gets no call.
TEST_F(LifeCycleTest, SwitchingBackInACallbackLeavesTheLastState) {
    Probe& parent = AddProbe("A");
    AddProbe("B", &parent.GetObject());
    parent.onCall = [&](const std::string& call) {
        if (call == "disable") parent.GetObject().SetActive(true);
    };
    Probe::TakeCalls();
    parent.GetObject().SetActive(false);
    EXPECT_TRUE(parent.IsRunning());
    EXPECT_EQ(Probe::TakeCalls(), "A.disable A.enable");
}
