/*
 * Checks buttons, toggles, toggle groups and sliders through touches and keys on a live scene. The
 * things are built by each test under the root canvas, touched with the helpers of the fixture,
 * and then asked for their state or for what their events reported. Since those helpers run
 * frames, an animation has already moved on a little when a touch returns. Handlers write to
 * locals of the test, so those have to outlive the last event.
 */
#include "TouchTest.h"

#include "ui/Button.h"
#include "ui/CanvasGroup.h"
#include "ui/Keys.h"
#include "ui/ScrollView.h"
#include "ui/Slider.h"
#include "ui/Toggle.h"
#include "ui/ToggleGroup.h"

using SelectableTest = TouchTest;

TEST_F(SelectableTest, TouchedThingDipsAtOnceAndSpringsBack) {
    SceneObject& object = AddPlate("button", root, {0, 0, 100, 100});
    // A scale other than 1 shows that the dip multiplies the object's own scale, 2 * 0.96 = 1.92,
    // and that the way back ends at 2 and not at 1.
    object.GetRect().SetScale({2, 2});
    object.Add<Button>();
    Press({50, 50});
    Frames(2);
    EXPECT_NEAR(object.GetRect().GetScale().x, 2 * 0.96f, 0.02f);
    Release();
    Frames(15);
    EXPECT_EQ(object.GetRect().GetScale(), (Vec2{2, 2}));

    Press({50, 50});
    // No frame runs after this, so the scale has to be restored at once and not by the animation,
    // which would leave a hidden object dipped.
    object.SetActive(false);
    EXPECT_EQ(object.GetRect().GetScale(), (Vec2{2, 2}));
}

TEST_F(SelectableTest, ButtonIsClickedByTapAndKeyUnlessSwitchedOff) {
    SceneObject& object = AddPlate("button", root, {0, 0, 100, 100});
    Button& button = object.Add<Button>();
    CanvasGroup& group = root.Add<CanvasGroup>();
    int clicks = 0;
    button.onClick.Add(button, [&] { ++clicks; });

    // Gives 2 when both the tap and the Enter key click, and resets the counter first so that
    // rounds don't add up.
    const auto count = [&] {
        clicks = 0;
        Tap({50, 50});
        Keys::Press(Key::Enter);
        Keys::Release(Key::Enter);
        Frames();
        return clicks;
    };
    EXPECT_EQ(count(), 2);
    button.SetInteractable(false);
    EXPECT_EQ(count(), 0);
    button.SetInteractable(true);
    // The group sits on the root, so it switches off the button below it although the button's own
    // setting is on.
    group.SetInteractable(false);
    EXPECT_EQ(count(), 0);
    EXPECT_EQ(button.GetState(), Selectable::State::Disabled);

    // The group is still off for the first press and is switched on after it. The second press
    // follows 0.2 seconds later in the same place, so the times are given by hand, and it must
    // count as a first tap. `clicks` is 0 from the last `count()`.
    for (const double time : {1.0, 1.2}) {
        Pointer::Press({50, 50}, finger, time);
        Frames();
        Release();
        group.SetInteractable(true);
    }
    EXPECT_EQ(clicks, 1) << "a press on what is switched off makes the next one no second tap";
}

TEST_F(SelectableTest, GroupReportsOffBeforeOn) {
    ToggleGroup& group = root.Add<ToggleGroup>();
    std::string heard;
    std::vector<Toggle*> toggles;
    for (float x : {0.0f, 100.0f, 200.0f}) {
        // The name is made before the toggle is added to the list, so the toggles are called 0, 1
        // and 2.
        SceneObject& object = AddPlate(std::to_string(toggles.size()), root, {x, 0, 100, 100});
        // The list holds pointers, so its growth doesn't disturb the toggles, and the handler
        // below refers to the toggle itself and not to a variable of this round.
        Toggle& toggle = *toggles.emplace_back(&object.Add<Toggle>());
        toggle.SetGroup(&group);
        toggle.onValueChanged.Add(toggle,
                                  [&](bool isOn) { heard += toggle.GetName() + (isOn ? "on " : "off "); });
    }
    Tap({50, 50});
    Tap({250, 50});
    Tap({250, 50});  // a tap can't leave the group without one that is on
    EXPECT_EQ(heard, "0on 0off 2on ");
    EXPECT_EQ(group.GetOn(), toggles[2]);

    heard.clear();
    // Silence covers the whole group: toggle 2 goes off as well, without an event.
    toggles[1]->SetOnSilently(true);
    EXPECT_EQ(heard, "");
    EXPECT_EQ(group.GetOn(), toggles[1]);
    // A destroyed toggle leaves the group by itself. No other one takes its place, so the group
    // may then have none that is on.
    toggles[1]->GetObject().Destroy();
    EXPECT_EQ(group.GetToggles().size(), 2u);
    EXPECT_EQ(group.GetOn(), nullptr);
}

TEST_F(SelectableTest, AToggleSlidesOnlyWhenItsChangeIsSeen) {
    struct Watched : Toggle {
        float shown = 0;
        void ShowProgress(float progress) override { shown = progress; }
    };
    SceneObject& object = AddPlate("toggle", root, {0, 0, 100, 100});
    auto& toggle = object.Add<Watched>();
    // Set before the first frame, so nobody has seen it off and it stands at 1 without sliding.
    toggle.SetOnSilently(true);  // as a screen does that fills it when it opens
    Frames();
    EXPECT_EQ(toggle.shown, 1);
    // A tap takes two frames, too few for the slide to end, so the progress is still above 0.
    Tap({50, 50});
    EXPECT_GT(toggle.shown, 0);
    Frames(10);
    EXPECT_EQ(toggle.shown, 0);
}

TEST_F(SelectableTest, SliderFollowsTheFinger) {
    struct Case {
        Slider::Direction direction;
        float atStart;  // of the track, left or below
    };
    for (auto [direction, atStart] :
         {Case{Slider::Direction::LeftToRight, 0}, Case{Slider::Direction::RightToLeft, 10},
          Case{Slider::Direction::BottomToTop, 0}, Case{Slider::Direction::TopToBottom, 10}}) {
        SceneObject& object = AddPlate("slider", root, {100, 100, 200, 200});
        SceneObject& handle = AddPlate("handle", object, {0, 0, 20, 20});
        Slider& slider = object.Add<Slider>();
        // The table takes the enum as its number.
        Fields::TableOf(slider).Find("direction")->Set(&slider, static_cast<int>(direction));
        Fields::TableOf(slider).Find("isWhole")->Set(&slider, true);
        slider.SetLimits(0, 10);
        std::vector<float> heard;
        slider.onValueChanged.Add(slider, [&](float value) { heard.push_back(value); });

        // The press lies 60 of 200 along both axes, which is 3 of 10, or 7 when the direction is
        // reversed. The moves then go past both ends, where the value stops at the limits.
        Press({160, 160});
        Move({400, 400});
        Move({0, 0});
        Release();
        const float pressed = atStart == 0 ? 3 : 7;
        EXPECT_EQ(heard, (std::vector<float>{pressed, 10 - atStart, atStart})) << static_cast<int>(direction);
        // Whole numbers are kept here too, 5.4 becoming 5, and the list of events stays at three.
        slider.SetValueSilently(5.4f);
        EXPECT_EQ(slider.GetValue(), 5);
        EXPECT_EQ(heard.size(), 3u);
        EXPECT_EQ(handle.GetParent(), &object);
        // The next round puts its slider in the same place, so this one must not be left there to
        // catch the touches.
        object.Destroy();
    }
}

TEST_F(SelectableTest, ADragAcrossASliderScrollsTheViewAroundIt) {
    SceneObject& view = AddPlate("view", root, {0, 0, 400, 400});
    SceneObject& content = AddPlate("content", view, {0, -400, 400, 800});
    view.Add<ScrollView>().SetContent(&content.GetRect());
    Slider& slider = AddPlate("slider", content, {100, 500, 200, 40}).Add<Slider>();
    AddPlate("handle", slider.GetObject(), {0, 0, 20, 20});
    slider.SetValue(0.2f);

    // A copy, since the slider moves with the content later on.
    const Rect before = slider.GetRect().GetScreenRect();
    const Vec2 start = before.Center();
    Press(start);
    // Mostly upwards, so the view takes the drag. The 60 sideways in the next move must then leave
    // the slider alone, and so must the press at its middle: the value stays 0.2. The view follows
    // by 90 - 40 = 50, which is more than the 40 asked for.
    Move(start + Vec2{5, 40});
    Move(start + Vec2{60, 90});
    Release();
    EXPECT_EQ(slider.GetValue(), 0.2f);
    EXPECT_GT(slider.GetRect().GetScreenRect().y, before.y + 40);
}
