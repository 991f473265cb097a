/*
 * Checks small widgets through the clicks and drags a user would make: content behind a pair of
 * buttons, an object toggled by another button, and a slider with its printed value. The pointer
 * works in screen coordinates, and its presses and moves take effect in the frames run after them.
 * The fixture's tablet screen puts the slider's middle at half of the screen size.
 */
#include "LayoutKitTest.h"
#include "text/Text.h"
#include "ui/Button.h"
#include "ui/Pointer.h"
#include "ui_kit/widgets/SliderDrag.h"

using SmallWidgetsTest = LayoutKitTest;

TEST_F(SmallWidgetsTest, ContentIsShownAndHiddenByItsButtons) {
    Load(R"(<object name="Block">
        <ToggleContent content="More" buttonShow="Show" buttonHide="Hide" layoutTransform="Block" resetOnDisable="true"/>
        <object name="More"/><object name="Show"><Button/></object><object name="Hide"><Button/></object>
    </object>
    <object name="Flip"><Button/><ToggleObject target="Block"/></object>)");
    const auto listShown = [] {
        std::string names;
        // Looks at each child's own state and not at its parents', so the list can still be read
        // while Block is hidden.
        for (const SceneObject* child : Find("Block").GetChildren())
            names += child->IsActive() ? child->GetName() : "";
        return names;
    };
    // The scene text leaves all three children active; the component itself picks the closed state
    // on loading.
    EXPECT_EQ(listShown(), "Show");
    Get<Button>("Show").Click();
    EXPECT_EQ(listShown(), "MoreHide");
    Get<Button>("Flip").Click();
    EXPECT_FALSE(Find("Block").IsActive());
    // Because of resetOnDisable, the content is closed as soon as Block is hidden, not when it is
    // shown again.
    EXPECT_EQ(listShown(), "Show");
    Get<Button>("Flip").Click();
    EXPECT_TRUE(Find("Block").IsActive());
}

TEST_F(SmallWidgetsTest, ASliderPrintsItsValueAndTellsTheLastOneOnce) {
    Load(R"(<use template="Slider" name="Volume">
        <Slider value="0.5"/><SliderDrag/><SliderValueDisplay textValue="Value" decimals="2"/>
        <ProfileSelectorSelectButton selectImage="Pressed"/>
    </use>
    <object name="Value" position="0 400"><Text/></object><object name="Pressed" active="false"/>)");
    EXPECT_EQ(Get<Text>("Value").GetText(), "0.50");
    std::vector<float> told;
    Get<SliderDrag>("Volume").OnSlideFinished.Add(Find("Volume"),
                                                  [&](float value) { told.push_back(value); });

    // A press that only stops a list
    Pointer::Press(tablet / 2 + Vec2{100, 0});
    RunFrames(1);
    EXPECT_NE(Get<Text>("Value").GetText(), "0.50");
    // Takes the press away from the slider: the next move must not count, and the value that the
    // press had already changed goes back to 0.50.
    Pointer::DropClick();
    Pointer::Move(tablet / 2 + Vec2{200, 0});
    RunFrames(1);
    Pointer::Release();
    RunFrames(2);
    EXPECT_EQ(Get<Text>("Value").GetText(), "0.50");

    Pointer::Press(tablet / 2);
    RunFrames(2);
    // Two moves, the last one far to the right, where the value ends at 1. The listener must hear
    // of neither while the pointer is down.
    for (const float x : {1100.0f, 2000.0f}) {
        Pointer::Move({x, tablet.y / 2});
        RunFrames(1);
    }
    EXPECT_TRUE(Find("Pressed").IsActive());
    Pointer::Release();
    RunFrames(2);
    // One entry for the whole test: the dropped press told nothing, and the real drag told its
    // value once, on release.
    EXPECT_EQ(told, std::vector{1.0f});
    EXPECT_EQ(Get<Text>("Value").GetText(), "1.00");
    EXPECT_FALSE(Find("Pressed").IsActive());
}
