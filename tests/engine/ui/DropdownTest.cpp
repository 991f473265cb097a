/*
 * Drives a dropdown with taps, keys and frames and checks its list, its value and its notices. The
 * fixture builds an inactive list as the template. Opening shows a "Dropdown List" under the root,
 * and after closing the tests allow eight frames before they expect it and the "Blocker" to be
 * gone. The values told to listeners gather in heard.
 */
#include "TouchTest.h"
#include "draw/Image.h"
#include "ui/Dropdown.h"
#include "ui/DropdownItem.h"
#include "ui/ScrollView.h"
#include "ui/Toggle.h"

namespace {

// Its list has rows of 50 and shows at most three of them.
class DropdownTest : public TouchTest {
protected:
    DropdownTest() {
        RectTransform& place = list.GetRect();
        place.SetAnchors({0, 0}, {0, 0});
        // The list's upper left corner hangs on the lower left corner of the control. With the
        // control at y = 200 and a height of 150, the list's lower edge is at 50.
        place.SetPivot({0, 1});
        item.GetRect().SetAnchors({0, 1}, {0, 1});
        item.GetRect().SetPivot({0, 1});
        DropdownItem& row = item.Add<DropdownItem>();
        row.toggle = &item.Add<Toggle>();
        list.Add<ScrollView>().SetContent(&content.GetRect());
        list.SetActive(false);
        // The field is found by its name and handed over as an untyped pointer, so the cast has to
        // name its exact type.
        Fields::TableOf(dropdown).Find("template")->Write(&dropdown, [&](void* field) {
            *static_cast<Ref<SceneObject>*>(field) = &list;
            return true;
        });
        dropdown.SetOptions({{"ant"}, {"bee"}, {"cat"}, {"dog"}, {"emu"}});
        dropdown.onValueChanged.Add(dropdown, [this](int value) { heard.push_back(value); });
    }

    SceneObject* FindList() const { return root.FindChild("Dropdown List"); }

    SceneObject& control = AddPlate("control", root, {100, 200, 200, 50});
    SceneObject& list = AddPlate<Image>("list", control, {0, 0, 200, 150});
    SceneObject& content = AddPlate<Image>("content", list, {0, 0, 200, 50});
    SceneObject& item = AddPlate<Image>("item", content, {0, 0, 200, 50});
    Dropdown& dropdown = control.Add<Dropdown>();
    std::vector<int> heard;
};

}  // namespace

TEST_F(DropdownTest, ATappedRowIsChosen) {
    dropdown.SetValueSilently(1);
    Tap({150, 225});
    ASSERT_NE(FindList(), nullptr);
    EXPECT_TRUE(IsNear(FindList()->GetRect().GetScreenRect(), {100, 50, 200, 150}));
    EXPECT_TRUE(FindList()->FindChild("content/Item 1: bee")->Get<Toggle>()->IsOn());

    const Vec2 cat = FindList()->FindChild("content/Item 2: cat")->GetRect().GetScreenRect().Center();
    Tap(cat);
    EXPECT_EQ(dropdown.GetValue(), 2);
    // Only the tap was heard; the silent change to 1 left no notice.
    EXPECT_EQ(heard, std::vector{2});
    Frames(8);
    EXPECT_EQ(FindList(), nullptr);
    EXPECT_EQ(root.FindChild("Blocker"), nullptr);
}

TEST_F(DropdownTest, ClosesWithoutAChoice) {
    // Destroying the control has to be the last way, because each round begins by activating the
    // control and opening its dropdown.
    const std::function<void()> ways[] = {
        [] {
            Tap({900, 400});
        },
        [] {
            Keys::Press(Key::Back);
            Keys::Release(Key::Back);
            Frames();
        },
        [this] { control.SetActive(false); },
        [this] { control.Destroy(); },
    };
    for (const auto& close : ways) {
        control.SetActive(true);
        dropdown.Show();
        ASSERT_TRUE(dropdown.IsOpen());
        close();
        Frames(8);
        EXPECT_EQ(root.FindChild("Dropdown List"), nullptr);
        EXPECT_EQ(root.FindChild("Blocker"), nullptr);
    }
    EXPECT_TRUE(heard.empty());
}

TEST_F(DropdownTest, OpensUpwardsWhereThereIsNoRoomBelow) {
    control.GetRect().SetAnchoredPosition({100, 40});
    dropdown.Show();
    // Below the control there are 40 units for a list of 150, so it stands on the control's upper
    // edge, at 40 + 50 = 90.
    EXPECT_TRUE(IsNear(FindList()->GetRect().GetScreenRect(), {100, 90, 200, 150}));
    control.GetRect().SetAnchoredPosition({300, 200});  // as when the window is resized
    Frames();
    // With 200 units below, the list that is still open turns downwards within a frame, to 200 -
    // 150 = 50.
    EXPECT_TRUE(IsNear(FindList()->GetRect().GetScreenRect(), {300, 50, 200, 150}));
    dropdown.SetOptions({});
    dropdown.SetValue(3);
    // Without options the value stays 0, whatever is asked for.
    EXPECT_EQ(dropdown.GetValue(), 0);
}

TEST_F(DropdownTest, NewOptionsStartAtTheFirstWithoutNotice) {
    dropdown.SetValueSilently(1);
    dropdown.Show();
    dropdown.SetOptions({{"red", nullptr, "7"}, {"blue", nullptr, "9"}});
    // The earlier choice 1 is not carried over to "blue"; the value goes back to the first option,
    // and the open list closes.
    EXPECT_EQ(dropdown.GetChosen().value, "7");
    EXPECT_FALSE(dropdown.IsOpen());
    EXPECT_TRUE(heard.empty());
}
