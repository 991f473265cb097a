// A day of reading without end, for tests that end it at a bad moment. What must not be lost is noted in a
// journal, after the frame in which it was done. It can end itself right after the frame of a sign-in or a
// sign-out. With "finish" the program signs in the family and sends what is left.
#include <fcntl.h>
#include <unistd.h>

#include <csignal>
#include <iostream>
#include <thread>

#include "api/engine/ServiceSettings.h"
#include "base/Background.h"
#include "base/Clock.h"
#include "base/Folders.h"
#include "book_runtime/game_base/BookStatistics.h"
#include "data_model/results/GameResultKinds.h"
#include "device/Application.h"
#include "device/Device.h"
#include "local_db/DatabaseTableManager.h"
#include "local_db/DatabaseTables.h"
#include "program/QuitHandlerManager.h"
#include "scene/FrameLoop.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"

namespace {

// Each line goes to the system in one write with no buffer in the program, so it outlasts a
// SIGKILL. Appending keeps the lines of earlier runs when several share a journal.
class Journal {
public:
    explicit Journal(const std::string& path)
        : mFile(open(path.c_str(), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, 0600)) {}

    // At once, since the program may end after any line.
    void Write(const std::string& line) {
        const std::string text = line + "\n";
        // A failed write ends the program rather than leave a gap in the journal.
        if (write(mFile, text.data(), text.size()) < 0) std::abort();
    }

private:
    int mFile;
};

// Finish takes the last one by its index, 2, while ChangeUser draws among all three, so the order
// matters.
struct Person {
    const char* name;
    const char* password;
};
constexpr Person people[] = {
    {"mila.park", "Mila-reads4"}, {"theo.park", "Theo-reads7"}, {"family@demo.example", "Picture-books1"}};

class Day {
public:
    Day(const std::string& journal, const std::string& run) : mJournal(journal), mRun(run) {
        SceneObject::Create("Services").Add<DatabaseTableManager>();
        SceneObject::Create("Quitting").Add<Model::QuitHandlerManager>();
        // A frame passes before the account is read, so "starts" names whoever is signed in after
        // the services' first frame.
        RunFrame();
        mAccount = GetAccount();
        mJournal.Write("starts " + mAccount);
        // "turns" is written the moment the state changes, even in the middle of a frame, whereas
        // "is" from NoteAccount follows the finished frame.
        DatabaseTables::userProvider().InnerStateChanged().Add(
            mOwner, [this](UsertableInnerState) { mJournal.Write("turns " + GetAccount()); });
    }

    // Never returns: the run ends by a kill from outside or by NoteAccount. Of 100 draws, 0 to 4
    // change the user, 5 to 11 pause, 12 to 19 flip the network, 20 to 59 read and 60 to 99 play.
    // While nobody is signed in, each round goes to ChangeUser.
    void Live() {
        while (true) {
            const int chance = Clock::GetRandom(100);
            if (chance < 5 || GetAccount() == "nobody") {
                ChangeUser();
            } else if (chance < 12) {
                Application::EventPause()(true);
            } else if (chance < 20) {
                Device::Get().hasNetwork = !Device::Get().hasNetwork;
            } else if (chance < 60) {
                Read();
            } else {
                Play();
            }
            RunFrame();
            // Written only after the frame, so a kill during it leaves no claim about work that
            // may not have been stored yet. The exchange empties mMade for the next round.
            for (const std::string& made : std::exchange(mMade, {})) mJournal.Write("made " + made);
            NoteAccount();
            std::this_thread::sleep_for(std::chrono::milliseconds(Clock::GetRandom(5)));
        }
    }

    // Answers whether everything was sent.
    bool Finish() {
        const auto& tables = DatabaseTables::Get();
        LogIn(people[2]);
        // Waits at least 30 seconds in all, 3000 rounds of 10 ms, before it gives up.
        for (int i = 0; i < 3000; ++i) {
            RunFrame();
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
            const bool isSent = tables.mBookReadingDataTable.GetQueue().empty() &&
                                tables.mGamePlayResultSenderTable.GetQueue().empty();
            // Empty queues count only while the family's account is the one signed in.
            if (isSent && GetAccount() == "Robin Park") return true;
            // Asks again in rounds 99, 199 and so on, about once a second.
            if (i % 100 == 99) DatabaseTables::Get().FrequentItemQuery();
        }
        return false;
    }

private:
    static void RunFrame() { FrameLoop::RunFrame(0.03f); }

    static std::string GetAccount() {
        const auto user = DatabaseTables::userProvider().GetLoggedInUser();
        return user ? user->GetName() : "nobody";
    }

    void NoteAccount() {
        // The exchange stores the new name and gives back the old one to compare.
        const bool hasChanged = std::exchange(mAccount, GetAccount()) != GetAccount();
        mJournal.Write("is " + mAccount);
        // A run named "sign-out3" dies at the first change to "nobody", one named "sign-in3" at
        // the first change to a real account, including a direct change from one account to
        // another. The "is" line is written before that, and SIGKILL lets no cleanup run.
        if (hasChanged && mRun.starts_with(mAccount == "nobody" ? "sign-out" : "sign-in")) raise(SIGKILL);
    }

    void ChangeUser() {
        // One after another; an answer that comes after a sign-out is never heard of.
        if (Clock::GetFrame() < mNextSignIn) return;
        mNextSignIn = Clock::GetFrame() + 50;
        // Live may have switched the network off, and without it the sign-in could not be
        // answered.
        Device::Get().hasNetwork = true;
        const Person& person = people[Clock::GetRandom(3)];
        mJournal.Write(std::string("wants ") + person.name);
        // Half of the attempts sign in over the account that is still there.
        if (Clock::GetRandom(2) == 0) DatabaseTables::userProvider().LogOut();
        LogIn(person);
    }
    static void LogIn(const Person& person) {
        // The login state is ignored: whether there are children to choose from decides. One of
        // them, drawn at random, becomes the active user, which Read and Play need.
        const auto choose = [](LoginState, auto) {
            const auto children = DatabaseTables::userProvider().GetMyChildren();
            if (!children.empty())
                DatabaseTables::userProvider().SwitchUser(
                    children[Clock::GetRandom(children.size())]->GetId());
        };
        DatabaseTables::userProvider().Login(choose, person.name, person.password);
    }

    // A name that tells it from all others, which the service gets as the book's.
    std::string MakeName() { return mRun + "-" + std::to_string(++mCount); }

    void Read() {
        if (!IsChildActive()) return;
        BookReadingData data;
        // The third thing made in run "sign-in4" is called "sign-in4-3". Reading and playing share
        // the count, and runs need different names for the names to stay unique.
        data.bookId = MakeName();
        data.startedAt = Clock::GetNow().ToIso();
        data.duration = 60;
        data.pagesVisited = {0, 1, 2};
        BookStatistics::ReadingDataSent()(data);
        NoteMade(data.bookId);
    }
    void Play() {
        if (!IsChildActive()) return;
        auto result = std::make_shared<QuizResult>(GamePlayResult());
        result->mBookId = MakeName();
        result->mGameTypeId = Model::GamePlayResult::Quiz;
        result->mNumberOfElements = 5;
        BookStatistics::ResultSent()(result);
        NoteMade(result->mBookId);
    }
    void NoteMade(const std::string& name) {
        // The child is noted now, since the coming frame may change who is active.
        mMade.push_back(name + " by " + DatabaseTables::userProvider().GetActiveUser()->GetId());
    }
    static bool IsChildActive() {
        const auto user = DatabaseTables::userProvider().GetActiveUser();
        // The cast gives null both for an adult and for no user at all.
        return dynamic_cast<const Model::Child*>(user.get());
    }

    Subscriber mOwner;
    Journal mJournal;
    std::string mRun;
    int mCount = 0;
    std::string mAccount;
    std::int64_t mNextSignIn = 0;  // frame
    std::vector<std::string> mMade;
};

}  // namespace

int main(int count, char** arguments) {
    const std::vector<std::string> words(arguments + 1, arguments + count);
    if (words.size() != 4) {
        std::cerr << "Usage: reading_day DATA-FOLDER SERVICE-ADDRESS JOURNAL [sign-in|sign-out]RUN|finish\n";
        return 2;
    }
    // Folder, address and seed are set before Day, whose constructor already starts the services.
    Folders::SetData(words[0]);
    // The address must end in a slash, as "api/" is simply appended.
    ServiceSettings::Get().productionAddress = words[1] + "api/";
    Clock::SetSeed(std::hash<std::string>()(words[3]));
    Day day(words[2], words[3]);
    if (words[3] != "finish") day.Live();
    // Reached only with "finish", since Live does not return. The exit code is 0 if all was sent,
    // 1 if time ran out and 2 for wrong arguments.
    const bool isFinished = day.Finish();
    Background::Stop();
    Scene::Clear();
    return isFinished ? 0 : 1;
}
