#include <gtest/gtest.h>

#include <csignal>
#include <cstdio>

#include "base/Files.h"

namespace {

std::string Repeat(const std::string& lines, int count) {
    return count == 0 ? "" : lines + Repeat(lines, count - 1);
}

// Runs the script as Ines, and kills the program after its last line. Answers what it has printed.
std::string DriveAndKill(const std::string& script) {
    const std::string folder = testing::TempDir() + "/killed";
    Files::Write(folder + "/script",
                 "start\nuntil 30 Library active true\n" + script + "get Navigator name\nrun 86400\n");
    const std::string command =
        "echo $$; exec '" DRIVE "' --as ines --data '" + folder + "' '" + folder + "/script'";
    FILE* output = popen(command.c_str(), "r");
    char line[4096];
    const int process = std::fgets(line, sizeof line, output) ? std::atoi(line) : 0;
    std::string printed;
    bool hasRunThrough = false;
    while (!hasRunThrough && std::fgets(line, sizeof line, output)) {
        printed += line;
        hasRunThrough = printed.ends_with("Navigator\n");
    }
    if (hasRunThrough) kill(process, SIGKILL);
    pclose(output);
    EXPECT_TRUE(hasRunThrough);
    return printed;
}

TEST(KilledProgram, SendsAllThreeTestsAtItsNextStart) {
    DriveAndKill(R"(rules [{"call": "PUT mobile/child/*", "status": 500, "times": -1},)"
                 R"({"call": "POST mobile/child/*", "status": 500, "times": -1},)"
                 R"({"call": "POST levels/*", "status": 500, "times": -1}])"
                 "\nscreen PlacementTest\nrun 0.5\nset PlacementTest questionCountAllowed 1\ncall "
                 "PlacementTest Begin\n"
                 "until 30 PlacementTest/Safe/Questions active true\ntap AnswerA\ntap Next\n"
                 "screen LexileStart\ntap Start\n" +
                 Repeat("tap AnswerB\ntap Next\n", 10) +
                 "screen CompTest AICompTest.testId=504\ntap Start\n" + Repeat("tap AnswerB\ntap Next\n", 6));

    const std::string sent = DriveAndKill("until 30 Assessments childCount 0\nframes 260 0.25\nsent\n");
    for (const char* call :
         {"PUT /api/mobile/child/13/level 200", "\"numberCorrect\":3", "PUT /api/mobile/child/13 200",
          "POST /api/mobile/child/13/comprehensionTests 200"})
        EXPECT_NE(sent.find(call), std::string::npos) << call;
}

}  // namespace
