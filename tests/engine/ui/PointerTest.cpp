/*
 * Checks which objects hear of presses, moves, drags and scrolling, and in which order. Small
 * components pass their events to Hear, which appends them to the shared text heard and then calls
 * onCall, where a test can interfere in the middle of an event. Take returns the text and empties
 * it, so each expectation covers what happened since the last one. Calls to Pointer itself wait
 * for Frames, whereas the fixture's Press, Move and Release are followed directly by what was
 * heard.
 */
#include "TouchTest.h"

#include "ui/Handlers.h"
#include "ui/PointerEvents.h"

namespace {

std::string heard;
std::function<void(const std::string& call)> onCall;

void Hear(const Component& component, const std::string& event) {
    // Put together before onCall, which may destroy the component. Nothing here touches the
    // component afterwards.
    const std::string call = event + " " + component.GetName();
    heard += (heard.empty() ? "" : ", ") + call;
    if (onCall) onCall(call);
}

struct Tapped : Component, IPointerDownHandler, IPointerUpHandler, IPointerClickHandler {
    void OnPointerDown(const PointerEvent&) override { Hear(*this, "down"); }
    void OnPointerUp(const PointerEvent&) override { Hear(*this, "up"); }
    void OnPointerClick(const PointerEvent&) override { Hear(*this, "click"); }
};

struct Dragged : Component, IBeginDragHandler, IDragHandler, IEndDragHandler {
    void OnBeginDrag(const PointerEvent&) override { Hear(*this, "begin"); }
    void OnDrag(const PointerEvent&) override { Hear(*this, "drag"); }
    void OnEndDrag(const PointerEvent&) override { Hear(*this, "end"); }
};

struct Entered : Component, IPointerEnterHandler, IPointerExitHandler {
    void OnPointerEnter(const PointerEvent&) override { Hear(*this, "enter"); }
    void OnPointerExit(const PointerEvent&) override { Hear(*this, "exit"); }
};

struct Wheeled : Component, IScrollHandler {
    void OnScroll(const PointerEvent& event) override {
        // to_string writes six decimals, hence "scroll 2.000000" in the expectations.
        Hear(*this, "scroll " + std::to_string(event.scroll.y));
    }
};

// A list that can be dragged, with a tile to tap and a piece that is dragged by itself.
class PointerTest : public TouchTest {
protected:
    PointerTest() {
        list.Add<Dragged>();
        list.Add<Entered>();
        tile.Add<Tapped>();
        tile.Add<Entered>();
        piece.Add<Tapped>();
        piece.Add<Dragged>();
        // heard is shared by all tests in the file, so leftovers of the one before must go.
        heard.clear();
    }
    // The function may refer to locals of a test that has ended, so it must not stay behind for
    // the next one.
    ~PointerTest() override { onCall = {}; }

    static std::string Take() { return std::exchange(heard, {}); }

    // The order of these members matters, as the list must exist before tile and piece are put on
    // it.
    SceneObject& list = AddPlate("list", root, {0, 0, 400, 400});
    SceneObject& tile = AddPlate("tile", list, {0, 0, 100, 100});
    SceneObject& piece = AddPlate("piece", list, {200, 0, 100, 100});
};

}  // namespace

TEST_F(PointerTest, TheSecondTapOfADoubleTapIsDropped) {
    struct Row {
        double time;
        Vec2 place;
        bool isHeard;
        const char* why;
    };
    // The time is passed in, so the rows need no waiting. A tap counts as heard if a down arrived.
    const auto tap = [](double time, Vec2 place) {
        Pointer::Press(place, finger, time);
        Frames();
        Release();
        return Take().find("down") != std::string::npos;
    };
    // A tap is dropped if it comes 0.3 after a heard one and about 11 away from it. The tap at 1.6
    // passes because it is measured from the one at 1.0, not from the dropped one. The one at 3.0
    // lies beside the tile, which ends at 100, and as nobody heard it, it doesn't block the next.
    for (const Row& row :
         {Row{1.0, {50, 50}, true, "the first"}, Row{1.3, {60, 55}, false, "the second"},
          Row{1.6, {50, 50}, true, "tapping on gets through"}, Row{1.7, {90, 90}, true, "another spot"},
          Row{2.2, {90, 90}, true, "after a pause"}, Row{3.0, {110, 50}, false, "a miss"},
          Row{3.2, {95, 50}, true, "the second try after a miss"}}) {
        EXPECT_EQ(tap(row.time, row.place), row.isHeard) << row.why;
    }
    // Lets the next tap through although it comes 0.1 after the last on the same spot.
    Pointer::AllowDoubleTap();
    EXPECT_TRUE(tap(3.3, {95, 50}));

    SceneObject& window = AddPlate("window", root, {0, 0, 400, 400});
    AddPlate("button", window, {0, 0, 400, 400}).Add<Tapped>();
    // The button has only just appeared under the finger, but place and time still count from the
    // tap at 3.3.
    EXPECT_FALSE(tap(3.6, {95, 50})) << "on what a tap has brought";
    EXPECT_TRUE(tap(3.9, {95, 50})) << "a dropped one renews nothing";
}

TEST_F(PointerTest, APictureThatChangesWhenTouchedCanBeTouchedOn) {
    SceneObject& lit = AddPlate("lit", root, {500, 0, 100, 100});
    SceneObject& dark = AddPlate("dark", root, {500, 0, 100, 100});
    lit.Add<Tapped>();
    dark.Add<Tapped>();
    // dark covers lit, so each click that gets through changes which of the two lies under the
    // finger. The taps at 0.3 and 0.9 are dropped although they meet another object than the tap
    // before.
    onCall = [&](const std::string& call) {
        if (call.starts_with("click")) dark.SetActive(!dark.IsActive());
    };
    std::string clicks;
    for (const double time : {0.0, 0.3, 0.6, 0.9, 1.2}) {
        Pointer::Press({550, 50}, finger, time);
        Frames();
        Release();
        clicks += Take().find("click") == std::string::npos ? '-' : '+';
    }
    EXPECT_EQ(clicks, "+-+-+");
}

// Entering goes from the outer object to the inner one, leaving the other way round.
TEST_F(PointerTest, TapIsToldInOrderAndTheFingerLeavesAFrameLater) {
    Press({50, 50});
    EXPECT_EQ(Take(), "enter list, enter tile, down tile");
    Release();
    EXPECT_EQ(Take(), "up tile, click tile");
    Frames();
    EXPECT_EQ(Take(), "exit tile, exit list");
}

// A move of 7 is no drag yet, one of 20 is. When the list takes over the drag, the tile gets its
// up at once and no click. The piece handles both, so its up waits for the release, and it is
// clicked if the finger is still on it.
TEST_F(PointerTest, MovesDecideBetweenClickAndDrag) {
    struct Case {
        const char* what;
        std::vector<Vec2> path;
        const char* calls;
    };
    const Case cases[] = {
        {"a trembling finger still clicks", {{50, 50}, {57, 50}}, "down tile, up tile, click tile"},
        {"slid off the tile, but no drag", {{97, 50}, {104, 50}}, "down tile, exit tile, up tile"},
        {"the list takes the drag",
         {{50, 50}, {70, 50}, {50, 50}},
         "down tile, up tile, begin list, drag list, end list"},
        {"the piece drags itself and is clicked",
         {{250, 50}, {270, 50}, {280, 50}},
         "down piece, begin piece, drag piece, up piece, click piece, end piece"},
        {"dropped elsewhere, it still gets its up",
         {{250, 50}, {600, 50}},
         "down piece, exit list, begin piece, up piece, end piece"},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.what);
        Pointer::Press(each.path[0], finger);
        Frames();
        for (std::size_t i = 1; i < each.path.size(); ++i) Move(each.path[i]);
        Release();
        std::string calls = Take();
        // Which objects are entered is the same for each start, so it is cut off to keep the cases
        // short. The list has to come first, as it is entered first.
        for (const char* entering : {"enter list, ", "enter tile, "}) {
            if (calls.starts_with(entering)) calls.erase(0, std::string(entering).size());
        }
        EXPECT_EQ(calls, each.calls);
        // Lets the finger leave, so that its exits don't show up in the next case.
        Frames(2);
        Take();
    }
}

TEST_F(PointerTest, QuickTapLastsTwoFramesForThoseWhoPoll) {
    // Press and release arrive before the same frame. They are spread over two, or code that asks
    // once a frame would miss the tap.
    Pointer::Press({50, 50}, finger);
    Pointer::Release(finger);
    Frames();
    EXPECT_TRUE(Pointer::IsDown() && Pointer::IsPressedNow());
    Frames();
    EXPECT_TRUE(!Pointer::IsDown() && Pointer::IsReleasedNow());
    Frames();
    EXPECT_FALSE(Pointer::IsReleasedNow());
}

TEST_F(PointerTest, FurtherFingersAreOnlyCounted) {
    Press({50, 50});
    Take();
    // The second finger lands on the piece and moves far enough for a drag, yet the piece must
    // hear nothing.
    Pointer::Press({250, 50}, 2);
    Pointer::Move({350, 350}, 2);
    Frames();
    EXPECT_EQ(Pointer::GetFingerCount(), 2);
    EXPECT_EQ(Pointer::GetPosition(), (Vec2{50, 50}));
    Release();
    EXPECT_EQ(Take(), "up tile, click tile");
    Pointer::Release(2);
    Frames();
    EXPECT_EQ(Take(), "exit tile, exit list");
    EXPECT_EQ(Pointer::GetFingerCount(), 0);
}

TEST_F(PointerTest, MouseHoversAndStays) {
    Pointer::Move({50, 50});
    Frames();
    EXPECT_EQ(Take(), "enter list, enter tile");
    Pointer::Press({50, 50});
    Pointer::Release();
    // Unlike a finger, the mouse is still there after the release, so no exit follows even after
    // four frames.
    Frames(4);
    EXPECT_EQ(Take(), "down tile, up tile, click tile");
    tile.GetRect().SetAnchoredPosition({0, 200});  // a thing can leave the pointer, too
    Frames();
    EXPECT_EQ(Take(), "exit tile");
}

TEST_F(PointerTest, SwitchedOffHandlersLetEventsThrough) {
    // With the list's handlers disabled, drag and scroll go on up to the root, which is called
    // Canvas.
    list.Get<Dragged>()->SetEnabled(false);
    root.Add<Dragged>();
    root.Add<Wheeled>();
    list.Add<Wheeled>().SetEnabled(false);
    Press({50, 50});
    Take();
    Move({90, 50});
    Pointer::Scroll({50, 50}, {0, 2});
    Release();
    EXPECT_EQ(Take(), "up tile, begin Canvas, scroll 2.000000 Canvas, end Canvas");
}

TEST_F(PointerTest, FindsHitsFromTheTop) {
    SceneObject& cover = AddPlate("cover", root, {0, 0, 60, 60});
    EXPECT_EQ(Pointer::FindHits({50, 50}), (std::vector{&cover, &tile, &list}));
    EXPECT_EQ(Pointer::FindHits({80, 50}), (std::vector{&tile, &list}));
    cover.Get<Graphic>()->SetHit(false);
    // Without any width the tile has no area left to hit.
    tile.GetRect().SetScale({0, 1});
    EXPECT_EQ(Pointer::FindHits({50, 50}), (std::vector{&list}));
}

TEST_F(PointerTest, PauseEndsADragWithoutAClick) {
    Press({250, 50});
    Move({280, 50});
    Take();
    // The piece gets its up and its end but no click, and the later release has nothing left to
    // tell it.
    Pointer::Cancel();
    Frames();
    EXPECT_EQ(Take(), "up piece, end piece");
    Release();
    EXPECT_EQ(Take(), "exit list");
}

// Whoever goes in the middle of an event hears no more of it, and nobody else minds.
TEST_F(PointerTest, ObjectsMayGoDuringAnyEvent) {
    const std::function<void(SceneObject&)> ways[] = {
        [](SceneObject& object) { object.Destroy(); },
        [](SceneObject& object) { object.SetActive(false); },
        [](SceneObject& object) {
            for (Component* component : object.GetComponents()) component->SetEnabled(false);
        },
    };
    // The events stand in the order in which the victim hears them. If it goes during one of them,
    // that one must be the last in the text.
    for (const auto& leave : ways) {
        for (const char* event : {"enter", "down", "begin", "drag", "up", "click", "end", "exit"}) {
            SCOPED_TRACE(event);
            // The reference turns empty when the object is destroyed, which the clean-up at the
            // end of the loop relies on.
            const Ref<SceneObject> victim = &AddPlate("victim", root, {500, 0, 100, 100});
            victim->Add<Entered>();
            victim->Add<Tapped>();
            victim->Add<Dragged>();
            const std::string last = std::string(event) + " victim";
            onCall = [&](const std::string& call) {
                if (call == last) leave(*victim);
            };
            Press({550, 50});
            Move({570, 50});
            Move({580, 50});
            Release();
            Frames(2);
            EXPECT_TRUE(Take().ends_with(last));
            if (victim) victim->Destroy();
        }
    }
}
