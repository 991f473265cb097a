/*
 * Switches narration off and on and compares the exact order of the events that highlight and page
 * turning raise along with it. The settings belong to the namespace and not to an object, so the
 * test also has to put them back.
 */
#include "book_runtime/player/BookSettings.h"

#include <gtest/gtest.h>

#include <string>

// Who stores the settings writes down every event: the last of each kind must be the value to come back to.
TEST(BookSettings, HighlightAndPageTurningGoAndComeWithNarration) {
    using namespace BookSettings;
    std::string events;
    const Subscriber subscriber;
    const std::pair<BoolCallback*, const char*> all[] = {{&OnEnableNarration(), "narration"},
                                                         {&OnEnabaleHighlight(), "highlight"},
                                                         {&OnChangeHighlightOriginalVal(), "old highlight"},
                                                         {&OnChangeTurnPage(), "turn"},
                                                         {&OnChangeTurnPageOriginalVal(), "old turn"}};
    for (const auto& [event, name] : all) {
        event->Add(subscriber, [&events, name = name](bool isOn) {
            events += std::string(name) + (isOn ? " on, " : " off, ");
        });
    }
    const auto takeEvents = [&] { return std::exchange(events, ""); };

    SetOriginalValuesLoaded(true);
    SetNarration(true);
    EXPECT_EQ(takeEvents(), "");
    SetNarration(false);
    // Switching highlight off also overwrites its old value, so the old value is sent once more as
    // on. Page turning does the same.
    EXPECT_EQ(takeEvents(),
              "narration off, old highlight off, highlight off, old highlight on, old turn off, turn off, "
              "old turn on, ");
    SetNarration(true);
    EXPECT_EQ(takeEvents(), "narration on, highlight on, turn on, ");

    SetNarration(false);
    takeEvents();
    // Without narration the highlight can't be turned on.
    SetTextHighlight(true);
    EXPECT_FALSE(GetTextHighlight());
    EXPECT_EQ(takeEvents(), "old highlight off, highlight off, ");

    // Narration comes first here, because the highlight stays off without it.
    SetNarration(true);
    SetTextHighlight(true);
    SetOriginalValuesLoaded(false);
}
