/*
 * Runs short scripts against a scene with three objects of the same name and compares all that the
 * driver prints, down to the line numbers in its errors. The fixture writes the scene file, and
 * its Run method loads that file anew before each script, so changes made by one script don't
 * reach the next. Probe is the component whose fields and calls the scripts use, and a command
 * defined here logs errors on demand.
 */
#include "driver/Command.h"
#include "driver/Driver.h"

#include <sstream>

#include "base/Files.h"
#include "engine/scene/Probe.h"
#include "scene/ComponentType.h"

REGISTER_COMPONENT(Probe);

// Scripts on a small scene, with what they print.
class DriverTest : public SceneTest {
protected:
    // The path is initialized before this body runs, though it is declared further down. The first
    // cat in the file is inactive, which matters for the order in which targets are found.
    DriverTest() {
        Files::Write(mScene, R"xml(<scene>
            <object name="Pond">
                <Canvas/>
                <object name="cat" active="false"><Probe label="asleep"/></object>
                <object name="Boat"><object name="cat"><Probe label="sailing" speed="1.5"/></object></object>
                <object name="cat"><Probe label="fishing"/></object>
            </object>
        </scene>)xml");
    }

    // What the script prints, then the error that ends it.
    std::string Run(const std::string& script, bool isStrict = false) {
        std::istringstream input("scene " + mScene + "\n" + script);
        std::ostringstream output;
        std::ostringstream problems;
        const bool isDone = Driver::Run(input, "test", output, problems, isStrict);
        // A script that fails has to say why, and one that succeeds has to report no problem.
        EXPECT_EQ(isDone, problems.str().empty());
        return output.str() + problems.str();
    }

private:
    const std::string mScene = testing::TempDir() + "driver_test.xml";
};

// The words passed in start after the command's own name, so words[0] is the text to log.
const Command complain("complain", "TEXT", [](const Command::Words& words) { LogError(words[0]); });

TEST_F(DriverTest, FailsAStrictScriptOnAnErrorThatNobodyAnnounced) {
    EXPECT_EQ(Run("complain \"the boat leaks\""), "");
    EXPECT_EQ(Run("allow leaks\ncomplain \"the boat leaks\"\ncomplain sunk", true),
              "test:4: complain sunk\n  logged: sunk\n");
}

TEST_F(DriverTest, FindsTargetsByNamePathAndNumber) {
    EXPECT_EQ(
        Run("get cat label\nget cat#2 label\nget cat#3 Probe.label\nget Boat/cat label\nget Pond/cat label"),
        "sailing\nfishing\nasleep\nsailing\nfishing\n");
    EXPECT_EQ(Run("get dog label"), "test:2: get dog label\n  there is no object dog\n");
    EXPECT_EQ(Run("get cat#4 label"), "test:2: get cat#4 label\n  there are only 3 objects cat\n");
}

TEST_F(DriverTest, ReadsSetsCallsAndCompares) {
    EXPECT_EQ(Run(R"(
        set cat label "a b"
        get cat label
        expect cat speed 1.509
        call cat Note hello
        set Boat active false
        get Boat/cat isActiveInTree
        set Boat position "10 -5"
        expect Boat position "10.001 -5")"),
              "a b\nfalse\n");
    EXPECT_NE(Probe::TakeCalls().find("cat.hello"), std::string::npos);
    // The scene is loaded again, so Boat is active once more and its cat is the first one found.
    EXPECT_EQ(Run("expect cat speed 1.6"), "test:2: expect cat speed 1.6\n  expected 1.6, it is 1.5\n");
    EXPECT_EQ(Run("set cat speed fast"), "test:2: set cat speed fast\n  speed can't be set to fast\n");
    EXPECT_EQ(Run("get cat lable"), "test:2: get cat lable\n  unknown field lable, did you mean label?\n");
}

TEST_F(DriverTest, RunsFramesOfTheLengthAskedFor) {
    // Loads the scene, so that the test can hook into its cat before the next script runs.
    Run("");
    Probe& cat = *Scene::GetRoots()[0]->FindNear("Boat")->GetBelow<Probe>();
    float passed = 0;
    cat.onCall = [&](const std::string& call) {
        // The speed field counts the frames, which gives the until commands below something to
        // wait for.
        if (call == "frame") passed += 1, cat.speed = passed;
    };
    std::istringstream script(
        "frames 2\nframes 3 0.1\nrun 0.5\nuntil 1 cat speed 25\nuntil 0.1 cat speed 30\n");
    std::ostringstream problems;
    EXPECT_FALSE(Driver::Run(script, "test", problems, problems));
    EXPECT_EQ(passed, 28);
    EXPECT_EQ(problems.str(), "test:5: until 0.1 cat speed 30\n  expected 30, it is 28\n");
}

TEST_F(DriverTest, ShowsTheTreeAndTheLog) {
    EXPECT_EQ(Run("tree\ncall cat Fail"),
              "Pond  0,0 1280x800  Canvas\n"
              "  cat (inactive)  590,350 100x100  Probe\n"
              "  Boat  590,350 100x100 \n"
              "    cat  590,350 100x100  Probe\n"
              "  cat  590,350 100x100  Probe\n"
              "test:3: call cat Fail\n  failed on purpose\n");
    Run("log");
    EXPECT_EQ(Run("scene nowhere\n"), "test:2: scene nowhere\n  the scene can't be read; see the log\n");
    // The error itself only points to the log, which has to name the scene that failed.
    EXPECT_NE(Run("log").find("nowhere"), std::string::npos);
}

TEST_F(DriverTest, RefusesWhatItDoesNotKnow) {
    const std::pair<const char*, const char*> cases[] = {
        {"dance", "there is no such command"},
        {"frames", "usage: frames COUNT [SECONDS]"},
        {"frames 1 2 3", "usage: frames COUNT [SECONDS]"},
        {"run soon", "soon is no time in seconds"},
        {"device colour red", "unknown fact colour"},
        {"device size big", "size can't be big"},
        {"device microphone missing.wav", "microphone can't be missing.wav"},
    };
    for (const auto& [line, reason] : cases) {
        EXPECT_EQ(Run(line), "test:2: " + std::string(line) + "\n  " + reason + "\n");
    }
}
