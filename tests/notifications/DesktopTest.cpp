/*
 * Runs the reminder program as a process of its own and reads back what the notification daemon
 * recorded. The two sides share only files: the fixture empties a data folder and queues two
 * reminders in it, and each command is given that folder through XDG_DATA_HOME. The folder named
 * to SetData must therefore be the one the started program derives from XDG_DATA_HOME.
 */
#include <gtest/gtest.h>

#include <cstdlib>

#include "base/Files.h"
#include "base/Folders.h"
#include "base/Json.h"
#include "notifications/reminders/PendingReminders.h"

namespace {

// As `dunstctl history` prints it.
struct History {
    struct Text {
        std::string data;
        void Describe(Fields& f) { f("data", data); }
    };
    struct Entry {
        Text summary, body, category;
        void Describe(Fields& f) { f("summary", summary)("body", body)("category", category); }
    };
    std::vector<std::vector<Entry>> data;
    void Describe(Fields& f) { f("data", data); }
};

class DesktopTest : public testing::Test {
protected:
    const std::string home = testing::TempDir() + "/desktop";

    DesktopTest() {
        Files::Remove(home);
        Folders::SetData(home + "/picture-books");
        PendingReminders::Schedule({"Story time!", "<b>Bo</b> & 你", DateTime::FromDate(2026, 3, 11, 8)});
        PendingReminders::Schedule({"Later", "Not yet", DateTime::FromDate(2026, 3, 11, 18)});
    }

    // With a screen and a session bus of its own.
    bool RunOnDesktop(const std::string& times) const {
        const std::string command =
            "XDG_DATA_HOME='" + home + "' tests/notifications/remind-with-dunst '" READER "' " + times;
        return std::system(command.c_str()) == 0;
    }
};

TEST_F(DesktopTest, WhatIsDueIsPostedOnceAsPlainText) {
    // A damaged file beside the queued ones must neither hold up the 08:00 reminder nor be counted
    // by GetAll.
    Files::Write(home + "/picture-books/reminders/0.json", "{cut off");
    // A minute early, on time and an hour late: the last run must not post again, hence the single
    // entry below.
    ASSERT_TRUE(RunOnDesktop("2026-03-11T07:59:00 2026-03-11T08:00:00 2026-03-11T09:00:00"));

    const auto posted = Json::Read<History>(Files::Read(home + "/history.json").value()).data.at(0);
    ASSERT_EQ(posted.size(), 1u);
    EXPECT_EQ(posted[0].summary.data, "Story time!");
    EXPECT_EQ(posted[0].body.data, "&lt;b&gt;Bo&lt;/b&gt; &amp; 你");
    EXPECT_EQ(posted[0].category.data, "reader");  // known by its desktop file
    EXPECT_EQ(PendingReminders::GetAll().size(), 1u);
}

TEST_F(DesktopTest, WithoutADesktopRemindersGoOnWaiting) {
    // No bus can be reached here, though both reminders are due by April. WIFEXITED tells an
    // orderly exit with 1 from a crash.
    const std::string command = "XDG_DATA_HOME='" + home +
                                "' DBUS_SESSION_BUS_ADDRESS=disabled: '" READER
                                "' --remind --time 2026-04-01";
    const int status = std::system(command.c_str());
    EXPECT_TRUE(WIFEXITED(status) && WEXITSTATUS(status) == 1);
    EXPECT_EQ(PendingReminders::GetAll().size(), 2u);
}

}  // namespace
