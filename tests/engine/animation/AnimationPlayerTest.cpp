/*
 * Drives AnimationPlayer over small scenes written as text and compares what it did to the objects
 * after a known number of frames. Clips change fields through tracks and make operation calls, and
 * the tests follow them through playing, looping, stopping and being cut short by another clip, a
 * deactivation or the end of their object. The outcome is read from the fields themselves and from
 * the notes of Probe. Those notes are shared, so tests that compare them whole empty them first.
 * Faulty clip and animator elements are checked by the error that loading reports.
 */
#include "AnimationTest.h"
#include "animation/AnimationPlayer.h"
#include "scene/ComponentType.h"
#include "scene/Member.h"

REGISTER_COMPONENT(Probe);

using AnimationPlayerTest = AnimationTest;

// Samples are taken before each frame, at 0, 0.25, 0.5 and 0.75 seconds. A track without a key at
// 0 sets out from the value the object has: opacity 1 with the key 0.5:0 gives 1, 0.5, 0, 0. In
// squares the share of the way, so halfway it stands at 1 - 0.5 * 0.5 = 0.75, and Out mirrors it
// with 90 * 0.75 = 67.5. Labels and flags have nothing in between and hold the old value until the
// next key is reached.
TEST_F(AnimationPlayerTest, MovesFieldsFromKeyToKey) {
    struct Case {
        const char* track;
        const char* values;  // after each frame
    };
    // Two easings, as in In Step, belong to the stretches between the keys in turn. A space inside
    // a value starts no new key, since a key needs a time and a colon, so two words stays one
    // label.
    const Case cases[] = {
        {"field='opacity' keys='0:1 0.5:0'", "1 0.5 0 0"},
        {"field='opacity' keys='0.5:0 0.75:1'", "1 0.5 0 1"},
        {"field='opacity' keys='0.5:0' ease='In'", "1 0.75 0 0"},
        {"field='Probe.label' keys='0.5:late'", "early|early|late|late"},
        {"field='opacity' keys='0:0 0.5:1 0.75:0' ease='In Step'", "0 0.25 1 0"},
        {"field='position' keys='0:0 -60 0.5:10 0'", "0 -60|5 -30|10 0|10 0"},
        {"field='rotation' keys='0:0 0.5:90' ease='Out'", "0 67.5 90 90"},
        {"field='Probe.label' keys='0:one 0.5:two words'", "one|one|two words|two words"},
        {"field='active' keys='0:true 0.5:false'", "true true false false"},
    };
    for (const Case& each : cases) {
        Load(std::string("<object name='Root'><clip name='go'><track target='Leaf' ") + each.track +
             "/></clip><object name='Leaf'><Probe label='early'/></object></object>");
        // The message is evaluated only when the check fails, so errors[0] is not touched while
        // the list is empty.
        ASSERT_TRUE(errors.empty()) << errors[0];
        const std::string track = each.track;
        // The name stands after the seven characters of field=' and ends at the next quote, so a
        // track in the table has to begin with its field.
        const std::string field = track.substr(7, track.find('\'', 7) - 7);
        // Positions and some labels contain spaces themselves, so their samples are divided by a
        // bar.
        const char separator = std::string(each.values).find('|') == std::string::npos ? ' ' : '|';
        auto& player = *Find("Root").Get<AnimationPlayer>();
        player.Play("go");
        std::string values;
        for (int i = 0; i < 4; ++i) {
            if (i) values += separator;
            values += Member::FindField(Find("Leaf"), field).Get().ToText().value();
            RunFrames(1);
        }
        EXPECT_EQ(values, each.values) << each.track;
        // The fourth frame brings the time to 1 second, past the latest key in the table, which is
        // at 0.75.
        EXPECT_FALSE(player.IsPlaying());
    }
}

// A clip that can't go on because its object is inactive or its player disabled jumps to its last
// keys, so that the objects don't stay halfway.
TEST_F(AnimationPlayerTest, EndsWithItsLastKeyOnAnObjectThatIsNotActive) {
    Load(R"xml(<object name='Root'>
        <object name='Panel'>
            <clip name='hide' length='1'>
                <track field='opacity' keys='0:1 1:0'/>
                <track target='Mark' field='active' keys='0:false 0.9:true'/>
                <track field='active' keys='0:true'/>
                <call time='0.9' target='Mark' operation='Note' argument='late'/>
            </clip>
            <clip name='turn' loop='true'><track field='rotation' keys='0:0 1:90'/></clip>
            <object name='Mark' active='false'><Probe/></object>
        </object>
    </object>)xml");
    auto& player = *Find("Panel").Get<AnimationPlayer>();
    player.Play("hide");
    RunFrames(2);
    EXPECT_TRUE(player.IsPlayingClip("hide"));

    // At 0.5 seconds the clip is cut short and puts opacity to 0 and Mark to active. Two things
    // are left out of the jump: the track for the Panel's own active field, whose true would undo
    // the deactivation, and the call at 0.9, which line "late" below proves was not made.
    Find("Panel").SetActive(false);
    EXPECT_FALSE(player.IsPlaying());
    EXPECT_FALSE(Find("Panel").IsActive());
    EXPECT_TRUE(Find("Mark").IsActive());
    EXPECT_EQ(OpacityOf("Panel"), 0);

    Find("Panel").Get<CanvasGroup>()->SetAlpha(1);
    // Alpha is put back to 1 first, so that the 0 below can only come from the second Play. With
    // the player disabled, Play sets the last keys at once, also for the looping turn, which would
    // otherwise have no end.
    player.SetEnabled(false);
    Find("Panel").SetActive(true);
    player.Play("hide");
    EXPECT_FALSE(player.IsPlaying());
    EXPECT_EQ(OpacityOf("Panel"), 0);
    EXPECT_EQ(Probe::TakeCalls().find("late"), std::string::npos);
    player.Play("turn");
    EXPECT_EQ(Find("Panel").GetRect().GetRotation(), 90);
}

// The first frame reaches 0.25 and switches the Panel off from within its own clip. The call due
// at that same time is still made, opacity jumps to its last key, and the call at 1 is dropped.
TEST_F(AnimationPlayerTest, CanDeactivateItsOwnObject) {
    Load(R"xml(<object name='Root'><object name='Panel'>
        <clip name='leave'>
            <track field='active' keys='0:true 0.25:false'/>
            <track field='opacity' keys='0:1 1:0'/>
            <call time='0.25' target='Bell' operation='Note' argument='gone'/>
            <call time='1' target='Bell' operation='Note' argument='never'/>
        </clip>
        </object><object name='Bell'><Probe enabled='false'/></object></object>)xml");
    Probe::TakeCalls();
    Find("Panel").Get<AnimationPlayer>()->Play("leave");
    RunFrames(4);
    EXPECT_FALSE(Find("Panel").IsActive());
    EXPECT_EQ(OpacityOf("Panel"), 0);
    EXPECT_EQ(Probe::TakeCalls(), "Bell.gone");
}

// Stop in the middle of a clip goes back to the first key, here 0.2, and not to the opacity of 1
// from before the clip. After the clip has ended by itself, Stop changes nothing and the last key
// remains.
TEST_F(AnimationPlayerTest, StopsAtItsFirstKeyAndGivesWayToAnotherClip) {
    Load(R"xml(<object name='Root'>
        <clip name='show'><track field='opacity' keys='0:0.2 1:1'/></clip>
        <clip name='turn'><track field='rotation' keys='0:0 1:50'/></clip>
    </object>)xml");
    auto& player = *Find("Root").Get<AnimationPlayer>();
    player.Play("show");
    RunFrames(2);
    player.Stop();
    EXPECT_FLOAT_EQ(OpacityOf("Root"), 0.2f);

    player.Play("show");
    RunFrames(4);
    EXPECT_FALSE(player.IsPlaying());
    player.Stop();
    EXPECT_EQ(OpacityOf("Root"), 1);

    player.Play("show");
    // A new clip stops the running one in the same way, so opacity returns to 0.2 while turn
    // reaches 50 * 0.25 = 12.5. An unknown name also ends what is playing.
    player.Play("turn");
    RunFrames(1);
    EXPECT_TRUE(player.IsPlayingClip("turn"));
    EXPECT_FLOAT_EQ(OpacityOf("Root"), 0.2f);
    EXPECT_FLOAT_EQ(Find("Root").GetRect().GetRotation(), 12.5f);

    player.Play("nothing");
    EXPECT_FALSE(player.IsPlaying());
}

// Six frames are 1.5 seconds, two rounds of 0.75. The call at 0 is made again whenever a round
// begins, so the third start is heard exactly at the end of the second round.
TEST_F(AnimationPlayerTest, CallsOperationsInEveryRoundUntilACallEndsIt) {
    Load(R"xml(<object name='Root'><object name='Wheel'>
        <clip name='spin' length='0.75' loop='true'>
            <track field='rotation' keys='0:0 0.75:30'/>
            <call time='0' target='Bell' operation='Note' argument='start'/>
            <call time='0.5' target='Bell' operation='Probe.Note' argument='ring'/>
        </clip>
        <clip name='leave'>
            <call time='0.25' operation='Destroy'/>
            <call time='0.25' target='Bell' operation='Note' argument='never'/>
        </clip>
        <object name='Bell'><Probe enabled='false'/></object>
    </object></object>)xml");
    Probe::TakeCalls();
    auto& player = *Find("Wheel").Get<AnimationPlayer>();
    player.Play("spin");
    RunFrames(6);
    EXPECT_EQ(Probe::TakeCalls(), "Bell.start Bell.ring Bell.start Bell.ring Bell.start");
    EXPECT_TRUE(player.IsPlaying());

    // The Ref turns false once the object is destroyed, where a plain reference would dangle.
    // Destroy stands before the other call of the same time and ends the clip, so Bell notes only
    // its own destruction.
    const Ref<SceneObject> wheel = &Find("Wheel");
    player.Play("leave");
    RunFrames(2);
    EXPECT_FALSE(wheel);
    EXPECT_EQ(Probe::TakeCalls(), "Bell.destroy");
}

// With speed 0 the frames leave the time alone and SetTime alone decides the position, forwards
// and backwards. Standing at the end, at 2 seconds, doesn't finish the clip. The path is 100 in 2
// seconds, hence 50 for each second.
TEST_F(AnimationPlayerTest, StandsAtAnyTimeWithoutSpeed) {
    Load("<object name='Root'><clip name='slide'><track field='position' keys='0:0 2:100'/></clip></object>");
    auto& player = *Find("Root").Get<AnimationPlayer>();
    player.SetSpeed(0);
    player.Play("slide");
    for (float time : {0.5f, 2.0f, 0.0f}) {
        player.SetTime(time);
        RunFrames(3);
        EXPECT_TRUE(player.IsPlaying());
        EXPECT_FLOAT_EQ(Find("Root").GetRect().GetAnchoredPosition().x, time * 50);
    }
}

// The target of a track is found by name below the player's own object, so a copied Card fades its
// own Front and leaves that of the original at 1.
TEST_F(AnimationPlayerTest, CopiesMoveTheirOwnParts) {
    Load(R"xml(<object name='Root'><object name='Card'>
        <clip name='fade'><track target='Front' field='opacity' keys='0:1 0.25:0'/></clip>
        <object name='Front'/>
    </object></object>)xml");
    SceneObject& copy = Find("Card").Copy(&Find("Root"));
    copy.Get<AnimationPlayer>()->Play("fade");
    RunFrames(1);
    EXPECT_EQ(copy.FindChild("Front")->Get<CanvasGroup>()->GetAlpha(), 0);
    EXPECT_EQ(OpacityOf("Front"), 1);

    // Parts that were built anew since are found again.
    copy.FindChild("Front")->Destroy();
    SceneObject::Create("Front", &copy);
    copy.Get<AnimationPlayer>()->Play("fade");
    RunFrames(1);
    EXPECT_EQ(copy.FindChild("Front")->Get<CanvasGroup>()->GetAlpha(), 0);
}

// Each element has one mistake and must give exactly one error, with the line it stands on and,
// where a known name is close, a suggestion.
TEST_F(AnimationPlayerTest, FilesThatNameWhatThereIsNotAreRefused) {
    struct Case {
        const char* element;
        const char* problem;
    };
    const Case cases[] = {
        {"<clip name='a' lenght='1'/>", "unknown attribute lenght, did you mean length?"},
        {"<clip name='a' loop='often'/>", "not a flag: often"},
        {"<clip name='a'><track field='rotation' keys='90'/></clip>", "keys are written time:value, not 90"},
        {"<clip name='a'><track field='rotation' keys='0:1 1:2' ease='Inn'/></clip>",
         "unknown easing Inn, did you mean In?"},
        {"<clip name='a'><track field='rotaton' keys='0:1'/></clip>",
         "unknown field rotaton, did you mean rotation?"},
        {"<clip name='a'><track field='rotation' keys='0:left'/></clip>", "not a number: left"},
        {"<clip name='a'><track target='Bal' field='rotation' keys='0:1'/></clip>",
         "unknown object Bal, did you mean Ball?"},
        {"<clip name='a'><call time='0' operation='Destory'/></clip>",
         "unknown operation Destory, did you mean Destroy?"},
        {"<animator><state name='b' next='c'/></animator>", "unknown state c, did you mean b?"},
        {"<animator><state name='b' clip='turn'/></animator>", "unknown clip turn"},
    };
    for (const Case& each : cases) {
        errors.clear();
        Load(std::string("<object name='Root'><object name='Ball'/>\n") + each.element + "</object>");
        ASSERT_EQ(errors.size(), 1u) << each.element;
        EXPECT_NE(errors[0].find(std::string(":3: ") + each.problem), std::string::npos) << errors[0];
    }
}
