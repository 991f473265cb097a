// The driver's options for the service, seen from outside.
#include <gtest/gtest.h>

#include "base/Files.h"
#include "base/Folders.h"
#include "local_db/core/LocalFileLoader.h"

namespace {

// Each test works in one data folder, which the destructor removes so that no tables pass from one
// test to the next.
class DriverTest : public testing::Test {
protected:
    ~DriverTest() override { Files::Remove(mFolder); }

    // Writes the script to a file first, then runs the driver through the shell; true means that
    // it ended with status zero. The options stay unquoted, so that one string can hold several of
    // them.
    bool Drive(const std::string& options, const std::string& script = "") {
        Files::Write(mFolder + "/script", script);
        const std::string command =
            "'" DRIVE "' --strict --data '" + mFolder + "' " + options + " '" + mFolder + "/script'";
        return std::system(command.c_str()) == 0;
    }
    // A table without a file reads as empty text, so asking for a word in it gives false.
    bool Holds(const std::string& table, const std::string& text) {
        return LocalFileLoader::GetData(mFolder + "/" + table + ".json").value_or("").find(text) !=
               std::string::npos;
    }

private:
    const std::string mFolder = Folders::GetData() + "/driven";
};

TEST_F(DriverTest, LeavesASignInAndItsTablesAndKeepsThem) {
    ASSERT_TRUE(Drive("--as theo --language cn --time 2026-03-18",
                      R"(rules [{"call": "GET mobile/faq", "status": 500}])"));
    EXPECT_TRUE(Holds("TableUser", "theo.park"));
    EXPECT_TRUE(Holds("TableTerm", "动物"));
    EXPECT_TRUE(Holds("TableNotification", "book://12?exp=2026-03-19"));

    // The second run shares the folder, so the saved sign-in wins: Theo stays although Ines is
    // asked for.
    ASSERT_TRUE(Drive("--as ines"));
    EXPECT_TRUE(Holds("TableUser", "theo.park"));
    EXPECT_FALSE(Holds("TableUser", "ines.park"));
}

TEST_F(DriverTest, KeepsTheScreenThatAScriptBeginsWith) {
    EXPECT_TRUE(Drive("--as theo", R"(rules [{"call": "PUT oauth/token", "wait": 1}]
screen Help
run 2
expect Navigator activeScreen Help)"));
}

TEST_F(DriverTest, FailsOnWhatItCannotDo) {
    EXPECT_FALSE(Drive("--as nobody"));
    EXPECT_FALSE(Drive("--service", R"(rules [{"status": 500}])"));
    EXPECT_FALSE(Drive("", "sent"));
}

}  // namespace
