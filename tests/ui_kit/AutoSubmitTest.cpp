/*
 * Checks that a button is pressed by itself after three seconds in view, once for each showing.
 */
#include "WidgetTest.h"
#include "ui/Button.h"

namespace {

using AutoSubmitTest = WidgetTest;

TEST_F(AutoSubmitTest, PressesOnceAShowingUnlessTheUserWasQuicker) {
    Load("<object name='Go'><Image/><Button/><AutoSubmit targetDeltaTime='3' targetButton='Go'/></object>");
    int presses = 0;
    Subscriber owner;
    Get<Button>("Go").onClick.Add(owner, [&] { ++presses; });
    Run(2.8f);
    EXPECT_EQ(presses, 0);
    Run(5);
    EXPECT_EQ(presses, 1);

    // Showing it again starts a new wait. The tap after one second is the second press, and the
    // five seconds that follow add none.
    Find("Go").SetActive(false);
    Find("Go").SetActive(true);
    Run(1);
    Tap("Go");
    Run(5);
    EXPECT_EQ(presses, 2);
}

}  // namespace
