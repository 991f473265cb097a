/*
 * Runs the table manager, the quit handlers and the user manager in a scene with simulated frames,
 * and checks what reaches the service and the disk. The long test plays one day in sequence:
 * settings are read, readings are made signed out, signed in and offline, the account is fetched
 * again and a pause saves the settings. Its upload counts build on each other, so its steps can't
 * be reordered. The quit handler tests record calls as letters in a log, upper case for leaving
 * and lower case for returning.
 */
#include "local_db/DatabaseTableManager.h"

#include "api/ServiceTest.h"
#include "base/Clock.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "book_runtime/game_base/BookStatistics.h"
#include "book_runtime/player/BookSettings.h"
#include "device/Application.h"
#include "device/Device.h"
#include "local_db/DatabaseTables.h"
#include "local_db/core/LocalFileLoader.h"
#include "local_db/users/UserManager.h"
#include "scene/FrameLoop.h"
#include "scene/SceneObject.h"

namespace {

class DatabaseTableManagerTest : public ServiceTest {
protected:
    // The settings file must be written after this, and before the manager is added.
    DatabaseTableManagerTest() { Files::Remove(Folders::GetData()); }

    // Counts only what was sent since the last call, because TakeWhole hands over each request
    // once. That is why 2 can be followed by 0 below.
    int Count(const std::vector<std::string>& endings) {
        int count = 0;
        for (const Sent& sent : TakeWhole()) {
            for (const std::string& ending : endings) count += sent.target.ends_with(ending);
        }
        return count;
    }
    int CountUploads() { return Count({"/readBook", "/gamePlayResult"}); }

    // Raises one reading and one game result, so each call is worth two uploads.
    static void Read() {
        BookReadingData data;
        data.bookId = "1";
        data.startedAt = Clock::GetNow().ToIso();
        data.pagesVisited = {0};
        BookStatistics::ReadingDataSent()(data);
        BookStatistics::ResultSent()(std::make_shared<MazeResult>(GamePlayResult()));
    }
};

TEST_F(DatabaseTableManagerTest, KeepsTheProgramsDataOverAWholeDay) {
    const std::string settings = Folders::GetData() + "/AppSettingsString.json";
    Files::Write(settings, R"({"autoNarration": false, "turnPage": false})");
    SceneObject::Create("Database").Add<DatabaseTableManager>();
    SceneObject::Create("Quitting").Add<Model::QuitHandlerManager>();
    SceneObject& copy = SceneObject::Create("Copy");
    // Only one manager may live, so a second one takes its own object down at once.
    copy.Add<DatabaseTableManager>();
    EXPECT_FALSE(copy.IsAlive());
    RunFrames();
    EXPECT_FALSE(BookSettings::GetNarration());
    EXPECT_TRUE(BookSettings::GetTextHighlight());

    Read();
    RunFrames();
    EXPECT_EQ(CountUploads(), 0) << "nobody is signed in";
    DatabaseTables::userProvider().Login([](auto&&...) {}, "mila.park", "Mila-reads4");
    RunFrames();
    Read();
    RunFrames();
    // Two and not four: the reading made before the sign-in isn't sent afterwards.
    EXPECT_EQ(CountUploads(), 2);

    // What was done without a connection is sent within a minute after it is back.
    Device::Get().hasNetwork = false;
    Read();
    Device::Get().hasNetwork = true;
    // 160 frames of 0.25 s are 40 s, too early for the next attempt; the 80 frames further down
    // complete the minute.
    for (int i = 0; i < 160; ++i) FrameLoop::RunFrame(0.25f);
    RunFrames();
    EXPECT_EQ(CountUploads(), 0);
    for (int i = 0; i < 80; ++i) FrameLoop::RunFrame(0.25f);
    RunFrames();
    EXPECT_EQ(CountUploads(), 2);

    // The account is fetched anew every three minutes.
    SceneObject::Create("Users").Add<UserManager>();
    Clock::SetDate(Clock::GetNow());
    // 800 frames are 200 s, enough for one fetch at three minutes and too few for a second at six.
    for (int i = 0; i < 800; ++i) FrameLoop::RunFrame(0.25f);
    Clock::UseSystemDate();
    RunFrames();
    EXPECT_EQ(Count({"/users/me"}), 1);

    BookSettings::SetResumeReading(false);
    // The pause itself has to write the file, as no frame runs before it is read. The value loaded
    // at the start must survive beside the changed one.
    Application::EventPause()(true);
    const std::string stored = LocalFileLoader::GetData(settings).value_or("");
    EXPECT_NE(stored.find(R"("resumeReading": false)"), std::string::npos);
    EXPECT_NE(stored.find(R"("autoNarration": false)"), std::string::npos);
}

struct Handler : Model::IQuitHandler {
    Handler(std::string& all, char ownName) : log(all), name(ownName) {}
    void OnMyAppQuit() override {
        log += name;
        // Thrown after logging, to show that the handlers behind it are still called.
        if (name == 'B') throw std::runtime_error("a handler that fails");
    }
    void OnMyAppReturned() override { log += static_cast<char>(std::tolower(name)); }

    std::string& log;
    char name;
};

TEST(QuitHandlerManagerTest, TellsAllInTheirOrder) {
    std::string log;
    Handler first(log, 'A'), second(log, 'B'), third(log, 'C'), last(log, 'D');
    using Model::QuitHandlerManager;
    SceneObject& object = SceneObject::Create("Quitting");
    object.Add<QuitHandlerManager>();
    QuitHandlerManager::AddNewHandlerLast(last);
    QuitHandlerManager::AddNewHandlerMiddle(second);
    QuitHandlerManager::AddNewHandlerMiddle(third);
    QuitHandlerManager::AddNewHandlerPrio(first);
    // Added twice and removed once, the handler is still called, and only once.
    QuitHandlerManager::AddNewHandlerPrio(first);
    QuitHandlerManager::Remove(first);
    Application::EventPause()(true);
    Application::EventPause()(false);
    Application::EventFocus()(true);
    Application::EventQuit()();
    Application::EventFocus()(true);
    EXPECT_EQ(log, "ABCDabcdabcdABCD") << "a focus is a return, but not to a program that ends";
    // The handlers are locals registered through static calls, so they must be taken out before
    // they go out of scope.
    for (Handler* handler : {&first, &second, &third, &last}) QuitHandlerManager::Remove(*handler);
    object.Destroy();
}

// The computer sleeps between two frames; its window keeps the focus all the time.
TEST(QuitHandlerManagerTest, WakingUpIsAReturnUnlessTheProgramIsPaused) {
    std::string log;
    Handler handler(log, 'A');
    SceneObject& object = SceneObject::Create("Quitting");
    object.Add<Model::QuitHandlerManager>();
    Model::QuitHandlerManager::AddNewHandlerMiddle(handler);
    // The clock jumps between two frames, so the second one is the first to see the gap.
    const auto sleep = [](double seconds) {
        FrameLoop::RunFrame(0.25f);
        Clock::SetDate(Clock::GetNow().AddSeconds(seconds));
        FrameLoop::RunFrame(0.25f);
    };
    sleep(5);
    EXPECT_EQ(log, "") << "that was only a long frame";
    sleep(8 * 60 * 60);
    EXPECT_EQ(log, "a");
    Application::EventPause()(true);
    // A wake-up while paused adds nothing; the return is left to the end of the pause.
    sleep(8 * 60 * 60);
    EXPECT_EQ(log, "aA");
    Model::QuitHandlerManager::Remove(handler);
    object.Destroy();
    Clock::UseSystemDate();
}

}  // namespace
