/*
 * Reads one settings file from several configuration folders and checks which value wins: the
 * user's folder first, then the system folders in their listed order, then the built-in default.
 */
#include "api/engine/SettingsFile.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "api/engine/ServiceSettings.h"
#include "base/Files.h"

TEST(SettingsFileTest, TheUsersFileHoldsOverTheSystemsAndABrokenOneChangesNothing) {
    const std::string data = Folders::GetData();
    const std::string root = testing::TempDir() + "/configuration/";
    setenv("XDG_CONFIG_HOME", (root + "user").c_str(), true);
    setenv("XDG_CONFIG_DIRS", (root + "school:" + root + "none:" + root + "broken:" + root + "maker").c_str(),
           true);
    // Comes after setenv so that the new folders can be seen; the data folder is put back next.
    Folders::UseDesktopFolders("books");
    Folders::SetData(data);
    const auto write = [&](const std::string& folder, const std::string& attributes) {
        Files::Write(root + folder + "/books/service.xml", "<service " + attributes + "/>");
    };
    write("maker", "clientSecret='maker' sideAddress='maker' appleAddress='maker'");
    // The port is no number, so the whole file is ignored. Its readable appleAddress must not hide
    // the maker's.
    write("broken", "appleAddress='broken' daytimePort='noon'");
    write("school", "clientSecret='school' sideAddress='school'");
    write("user", "clientSecret='user'");

    const auto settings = ReadSettings<ServiceSettings>("service");
    Files::Remove(root);

    EXPECT_EQ(settings.clientSecret, "user");
    EXPECT_EQ(settings.sideAddress, "school");
    EXPECT_EQ(settings.appleAddress, "maker");
    EXPECT_EQ(settings.appleServiceId, "demo.reader");
}
