/*
 * Checks how Animator moves between states through triggers, bools, the end of clips and direct
 * calls, and what it leaves behind when its object is deactivated. Most tests share the Window
 * scene, set their conditions and compare the state after each frame. A condition is looked at
 * during a frame, while Play changes the state at once. StateProbe records the enter, update and
 * exit calls in one text, whose order shows how a change of state runs.
 */
#include "AnimationTest.h"
#include "animation/Animator.h"
#include "animation/StateBehaviour.h"
#include "scene/ComponentType.h"

namespace {

// Writes down what it is told.
class StateProbe : public StateBehaviour {
public:
    static inline std::string told;

    void OnStateEnter(Animator& animator) override { told += "+" + animator.GetState(); }
    void OnStateUpdate(Animator& animator) override { told += animator.GetTime() >= 1 ? "!" : "."; }
    void OnStateExit(Animator& animator) override { told += "-" + animator.GetState(); }
};
REGISTER_COMPONENT(StateProbe);

class AnimatorTest : public AnimationTest {
protected:
    // The state shown comes first and is where the animator starts. From there hide leads through
    // a clip to hidden, which has no way on for that trigger, while tapped needs tap on and busy
    // off and returns to shown by itself.
    void LoadWindow() {
        Load(R"xml(<object name='Root'><object name='Window'>
            <clip name='hide'><track field='opacity' keys='0:1 0.5:0'/></clip>
            <clip name='tap'><track field='rotation' keys='0:0 0.5:20'/></clip>
            <animator>
                <state name='shown'/>
                <state name='hiding' on='hide' from='shown' clip='hide' next='hidden'/>
                <state name='hidden'/>
                <state name='tapped' on='tap !busy' clip='tap' next='shown'/>
            </animator>
        </object></object>)xml");
        // A failed ASSERT leaves only this function, and animator then stays unset.
        ASSERT_TRUE(errors.empty()) << errors[0];
        animator = Find("Window").Get<Animator>();
    }

    // The states after each frame.
    std::string Run(int frames) {
        std::string states;
        for (int i = 0; i < frames; ++i) {
            RunFrames(1);
            states += (i ? " " : "") + animator->GetState();
        }
        return states;
    }

    Ref<Animator> animator;
};

}  // namespace

// The first frame enters hiding at time 0, the next brings it to half of its 0.5 seconds, and the
// third completes it and goes on to hidden.
TEST_F(AnimatorTest, ATriggerLeadsThroughAClipToTheStateThatFollows) {
    LoadWindow();
    animator->SetTrigger("hide");
    EXPECT_EQ(Run(4), "hiding hiding hidden hidden");
    EXPECT_EQ(OpacityOf("Window"), 0);

    // It waits for a state from which it leads on.
    animator->SetTrigger("hide");
    EXPECT_EQ(Run(2), "hidden hidden");
    // The trigger set in hidden has been kept and acts in the first frame after shown is back.
    // ResetTrigger below takes such a waiting trigger away.
    animator->Play("shown");
    EXPECT_EQ(Run(1), "hiding");
    animator->Play("hidden");
    animator->SetTrigger("hide");
    animator->ResetTrigger("hide");
    animator->Play("shown");
    EXPECT_EQ(Run(2), "shown shown");
}

// After tapped has returned to shown, tap is still on but has been used up. It has to be seen off,
// here for one frame, before it leads on again.
TEST_F(AnimatorTest, ABoolThatStaysOnLeadsOnOnce) {
    LoadWindow();
    animator->SetBool("tap", true);
    animator->SetBool("busy", true);
    EXPECT_EQ(Run(1), "shown");
    animator->SetBool("busy", false);
    EXPECT_EQ(Run(5), "tapped tapped shown shown shown");
    animator->SetBool("tap", false);
    RunFrames(1);
    animator->SetBool("tap", true);
    EXPECT_EQ(Run(1), "tapped");
}

// Deactivation returns to the first state and takes back what the hide clip did to opacity. The
// bool tap survives it and acts in the first frame after the object is active again, whereas Reset
// clears the bool too.
TEST_F(AnimatorTest, DeactivationLeadsBackToTheStart) {
    LoadWindow();
    animator->SetTrigger("hide");
    RunFrames(4);
    animator->SetBool("tap", true);
    Find("Window").SetActive(false);
    EXPECT_EQ(animator->GetState(), "shown");
    EXPECT_EQ(OpacityOf("Window"), 1);

    Find("Window").SetActive(true);
    EXPECT_EQ(animator->GetState(), "shown");
    EXPECT_EQ(Run(1), "tapped");

    animator->Reset();
    EXPECT_EQ(animator->GetState(), "shown");
    EXPECT_FALSE(animator->GetBool("tap"));
    EXPECT_EQ(Find("Window").GetRect().GetRotation(), 0);
}

// The return to the start gives opacity back its 1, yet it must not apply the first key of active,
// or the window would reappear right after the clip has hidden it.
TEST_F(AnimatorTest, AClipCanDeactivateTheObjectForGood) {
    Load(R"xml(<object name='Root'><object name='Window'>
        <clip name='leave'>
            <track field='active' keys='0:true 0.5:false'/>
            <track field='opacity' keys='0:1 0.5:0'/>
        </clip>
        <animator><state name='shown'/><state name='leaving' on='leave' clip='leave'/></animator>
    </object></object>)xml");
    Find("Window").Get<Animator>()->SetTrigger("leave");
    RunFrames(4);
    EXPECT_FALSE(Find("Window").IsActive());
    EXPECT_EQ(OpacityOf("Window"), 1);
}

// Time is a share of the clip: 0.25 of 0.5 seconds is 0.5. Play on the current state doesn't
// restart it, PlayFrom does, and an unknown name changes nothing.
TEST_F(AnimatorTest, PlaysAStateByName) {
    LoadWindow();
    animator->Play("tapped");
    RunFrames(1);
    EXPECT_FLOAT_EQ(animator->GetTime(), 0.5f);
    animator->Play("tapped");
    EXPECT_FLOAT_EQ(animator->GetTime(), 0.5f);
    animator->PlayFrom("tapped", 0);
    EXPECT_FLOAT_EQ(animator->GetTime(), 0);
    animator->Play("nowhere");
    EXPECT_EQ(animator->GetState(), "tapped");

    // Set up while inactive, it is seen from its start when the object appears.
    Find("Window").SetActive(false);
    // The three frames pass without effect on the inactive window, so it appears at half of the
    // clip, with a rotation of 20 * 0.5 = 10.
    animator->PlayFrom("tapped", 0.5f);
    RunFrames(3);
    Find("Window").SetActive(true);
    EXPECT_EQ(animator->GetState(), "tapped");
    EXPECT_FLOAT_EQ(Find("Window").GetRect().GetRotation(), 10);

    animator->SetSpeed(0);
    RunFrames(5);
    EXPECT_FLOAT_EQ(animator->GetTime(), 0.5f);
}

TEST_F(AnimatorTest, TellsBehavioursOfTheirStates) {
    LoadWindow();
    auto& behaviour = Find("Window").Add<StateProbe>();
    animator->SetTrigger("tap");
    RunFrames(5);
    // The frame that changes the state first updates the old one, then exits it and enters the new
    // one. A state without a clip counts as ended, hence the exclamation marks for shown.
    EXPECT_EQ(std::exchange(StateProbe::told, ""), "!-shown+tapped.!-tapped+shown!!");

    // Bound to one state, the behaviour hears nothing of shown, neither when it is left nor when
    // the deactivation leads back to it.
    behaviour.SetState("tapped");
    animator->SetTrigger("tap");
    RunFrames(2);
    Find("Window").SetActive(false);
    Find("Window").SetActive(true);
    EXPECT_EQ(std::exchange(StateProbe::told, ""), "+tapped.-tapped");
}

// Five frames are 1.25 seconds, which is 2.5 times the clip's length of 0.5 seconds.
TEST_F(AnimatorTest, TimeRunsOnPastTheEndOfAClip) {
    Load(R"xml(<object name='Root'>
        <clip name='in'><track field='opacity' keys='0:0 0.5:1'/></clip>
        <animator><state name='in' clip='in'/></animator>
    </object>)xml");
    animator = Find("Root").Get<Animator>();
    RunFrames(5);
    EXPECT_FLOAT_EQ(animator->GetTime(), 2.5f);
    EXPECT_FLOAT_EQ(animator->GetLength(), 0.5f);
}
