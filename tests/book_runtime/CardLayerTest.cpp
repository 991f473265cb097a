/*
 * Turns a card over on a page and then tries the animator behaviours on a small scene of their
 * own. The card starts with its back up, and its flip takes time, so each check of a side first
 * runs enough frames for the turn to end. Its events are collected in one string to show how many
 * turns really happened.
 */
#include "BookTest.h"
#include "animation/Animator.h"
#include "book_runtime/layers/CardLayer.h"

TEST_F(BookTest, ACardTurnsOverAndBack) {
    // Named like a part of the template, which must not confuse its clips.
    OpenLayers(
        "<layer guid='it' name='Front' type='4'><resources><string>picture</string><string>picture</string>"
        "</resources></layer>");
    auto& card = Get<CardLayer>("it");
    std::string events;
    const Subscriber subscriber;
    card.EventFlipStart.Add(subscriber, [&](Layer*) { events += "turns "; });
    card.EventFlippedToFront.Add(subscriber, [&](Layer*) { events += "front "; });
    card.EventFlippedToBack.Add(subscriber, [&](Layer*) { events += "back "; });

    EXPECT_TRUE(card.IsBackVisible());
    card.FlipCard();
    // The second call comes during the turn and is ignored, which is why the events below hold one
    // "turns" for it.
    card.FlipCard();
    EXPECT_FALSE(card.IsBackVisible() || card.IsFrontVisible());
    Run(1);
    EXPECT_TRUE(card.IsFrontVisible());
    card.FlipCard();
    Run(1);
    EXPECT_TRUE(card.IsBackVisible());
    EXPECT_EQ(events, "turns front turns back ");

    Page& page = *card.GetPage();
    card.FlipCard();
    Run(1);
    // A pause keeps the side that is up, while stopping and playing again goes back to the start.
    page.Pause();
    page.Resume();
    EXPECT_TRUE(card.IsFrontVisible());
    card.FlipCard();
    Run(0.1f);
    // The turn is stopped midway, so the sides must also get their full scale back.
    page.Stop(false);
    page.Play();
    EXPECT_TRUE(card.IsBackVisible());
    EXPECT_EQ(card.GetObject().FindBelow("Sides")->GetRect().GetScale(), Vec2(1, 1));
}

// The behaviours that templates attach to animators.
TEST_F(BookTest, AnimatorBehavioursTellByBoolsWhatHappens) {
    const std::string path = testing::TempDir() + "animator.xml";
    Files::Write(path, R"xml(<scene><object name='Card'>
        <clip name='turn' length='0.5'><track field='rotation' keys='0:0 0.5:180'/></clip>
        <animator><state name='rest'/><state name='turning' on='go' clip='turn'/><state name='away' on='leave'/></animator>
        <CardLayerHelper state='turning'/>
        <SetEndParamOnExitState state='turning'/>
        <SetParamOnState state='turning'>
            <enterParams><item name='entered' value='true'/><item name='' value='true'/></enterParams>
            <endParams><item name='over' value='true'/></endParams>
            <exitParams><item name='entered' value='false'/></exitParams>
        </SetParamOnState>
        <DestroyAnimWhenExitState state='away'/>
    </object></scene>)xml");
    Scene::LoadFile(path);
    RunFrames(2);
    // The reference becomes empty once the animator is destroyed, which the last check relies on.
    const Ref<Animator> animator = Scene::GetRoots().back()->Get<Animator>();
    const auto bools = [&] {
        std::string names;
        for (const char* name : {"can_flip", "flip_finished", "ended", "entered", "over"}) {
            if (animator->GetBool(name)) names += std::string(name) + " ";
        }
        return names;
    };
    animator->SetTrigger("go");
    Run(0.3f);
    // The clip lasts 0.5 s, so after 0.3 s just the parameters for entering are set.
    EXPECT_EQ(bools(), "entered ");
    Run(0.5f);
    // By 0.8 s the clip has ended but the state is not left, as "entered" is still true. The item
    // without a name has done no harm.
    EXPECT_EQ(bools(), "can_flip flip_finished ended entered over ");
    animator->SetTrigger("leave");
    RunFrames(1);
    // Leaving runs the exit parameters, which clear "entered". The animator itself goes in the
    // frames after.
    EXPECT_EQ(bools(), "can_flip flip_finished ended over ");
    RunFrames(2);
    EXPECT_FALSE(animator);
}
