/*
 * Checks which log files are left after a run, by filling the folder, logging one entry, firing
 * the quit event and listing the names.
 */
#include "content_log/Log.h"

#include <gtest/gtest.h>

#include "base/Files.h"
#include "base/Folders.h"
#include "device/Application.h"
#include "scene/SceneObject.h"

namespace {

TEST(LogTest, TheListsOfTheLastTwentyRunsStay) {
    const std::string folder = Folders::GetData() + "/logs";
    Files::Remove(folder);
    for (int day = 1; day <= 25; ++day) {
        const std::string number = std::to_string(100 + day).substr(1);
        Files::Write(folder + "/log_2020-01-" + number + "_16-00-00.json", "{}");
    }
    Log& log = SceneObject::Create("Log").Add<Log>();
    log.AddEntry("no such picture", "a layer");
    Application::EventQuit()();
    const auto names = Files::List(folder);
    // The 25 old files and this run's own make 26, so days 01 to 06 go and 07 comes first.
    ASSERT_EQ(names.size(), 20u);
    EXPECT_EQ(names.front(), "log_2020-01-07_16-00-00.json");
    EXPECT_NE(Files::Read(folder + "/" + names.back())->find("no such picture"), std::string::npos);
}

}  // namespace
