/*
 * Starts the reading program as a separate process day after day against the test service, kills
 * every second one at a random moment, and lets the service fail in between. The program notes in
 * a journal what it made and who was there, and the requests that reached the service are compared
 * with it. After a day has ended, its files must be readable and its requests are collected into
 * arrived. A last run without failures has to send the rest before the journal is checked, as the
 * check uses up arrived.
 */
#include <fcntl.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <fstream>
#include <set>
#include <thread>

#include "api/ServiceTest.h"
#include "base/Clock.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "base/Json.h"
#include "local_db/core/LocalFileLoader.h"

namespace {

// Ends days of reading at random moments, while the service fails now and then. SUDDEN_ENDS says how many,
// for those who have the time.
class SuddenEndTest : public ServiceTest {
protected:
    SuddenEndTest() { Files::Remove(Folders::GetData()), Files::CreateFolder(Folders::GetData()); }

    // Returns at once with the process id, so the caller has to wait for the process. It is a real
    // process, as a kill must not take the test with it.
    int Start(const std::string& run) {
        const int process = fork();
        if (process == 0) {
            // Has the kernel end the day when the test itself dies, and stays in force across
            // execl.
            prctl(PR_SET_PDEATHSIG, SIGKILL);
            dup2(open("/dev/null", O_WRONLY), STDERR_FILENO);
            execl(READING_DAY, READING_DAY, Folders::GetData().c_str(), address.c_str(), journal.c_str(),
                  run.c_str(), nullptr);
            // Reached only if execl failed. Plain exit would run the exit handlers and flush the
            // buffers that fork copied from the test.
            _exit(1);
        }
        return process;
    }

    // After some more lines of the journal, however slow the machine is.
    void WaitForAMoment() const {
        const auto getSize = [&] {
            std::error_code error;
            const auto size = std::filesystem::file_size(journal, error);
            return error ? 0 : size;
        };
        const auto wanted = getSize() + static_cast<std::uintmax_t>(Clock::GetRandom(2000));
        // Gives up after about ten seconds, in case the program has ended or writes no more.
        for (int i = 0; i < 10'000 && getSize() < wanted; ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        std::this_thread::sleep_for(std::chrono::microseconds(Clock::GetRandom(20'000)));
    }

    void FailNowAndThen() {
        static constexpr const char* failures[] = {
            R"({"call": "POST mobile/*", "status": 500, "times": 4})",  // not done
            R"({"call": "POST mobile/*", "cut": 5, "times": 4})",       // done, but nobody hears of it
            R"({"call": "GET mobile/children", "status": 429})",        // an account without its children
            R"({"call": "GET mobile/users/me", "wait": 0.3, "times": 2})",
            R"({"call": "POST oauth/*", "cut": 20})",
        };
        SetRules("[" + std::string(failures[Clock::GetRandom(std::size(failures))]) + "]");
    }

    static std::string GetChildId(const std::string& target) {
        const auto start = target.find("child/") + 6;
        return target.substr(start, target.find('/', start) - start);
    }

    void CollectArrivals() {
        constexpr std::string_view mark = R"("bookId":")";
        for (const Sent& sent : TakeWhole()) {
            // The service takes a child's records only with the token of the child or of its grown-ups.
            if (sent.method != "POST" || sent.status >= 400) continue;
            const std::string body = WithoutBlanks(sent.body);
            for (auto at = body.find(mark); at != std::string::npos; at = body.find(mark, at + 1)) {
                const auto start = at + mark.size();
                // A body {"bookId":"42"} sent to mobile/child/12/readBook becomes "42 by 12", the
                // form of the journal's made lines. A record that is sent twice stays one entry of
                // the set.
                arrived.insert(body.substr(start, body.find('"', start) - start) + " by " +
                               GetChildId(sent.target));
            }
        }
    }

    static void CheckFiles() {
        for (const std::string& name : Files::List(Folders::GetData())) {
            if (!name.ends_with(".json")) continue;
            const auto text = LocalFileLoader::GetData(Folders::GetData() + "/" + name).value_or("");
            EXPECT_NO_THROW(Json::Read<JsonText>(text)) << name << " can't be read";
        }
    }

    // A day starts with whoever was signed in after the last whole frame, or became so in the frame that was
    // cut off. Anybody else has asked for it since: a token of another account would bring that one in.
    void CheckJournal() {
        const std::map<std::string, std::string> names{
            {"mila.park", "Mila"}, {"theo.park", "Theo"}, {"family@demo.example", "Robin Park"}};
        std::set<std::string> stored{"nobody"};
        std::set<std::string> wanted;
        std::ifstream lines(journal);
        for (std::string kind, text; lines >> kind && std::getline(lines >> std::ws, text);) {
            if (kind == "made") {
                ++made;
                EXPECT_TRUE(arrived.erase(text)) << text << " was lost";
                // With "42 by 12" just erased, this looks for another entry that begins with "42
                // ", such as "42 by 11". The blank keeps 421 from matching.
                const auto other = arrived.lower_bound(text.substr(0, text.find(' ') + 1));
                EXPECT_FALSE(other != arrived.end() && other->starts_with(text.substr(0, text.find(' ') + 1)))
                    << text << " arrived as " << *other;
            } else if (kind == "wants") {
                wanted.insert(names.at(text));
            } else if (kind == "turns") {
                // Added to the earlier name, as the program may be killed before or after the
                // change is on disk. Both may start the next day until a later line settles on
                // one.
                stored.insert(text);
            } else if (kind == "starts") {
                EXPECT_TRUE(stored.contains(text))
                    << "a day starts with " << text << " for " << *stored.begin();
                stored = {text};
                wanted = {text, "nobody"};
            } else {
                EXPECT_TRUE(wanted.contains(text)) << text << " never signed in";
                stored = {text};
            }
        }
    }

    std::string journal = Folders::GetData() + "-journal";
    std::set<std::string> arrived;
    int made = 0;
};

TEST_F(SuddenEndTest, LosesNothing) {
    const char* wanted = std::getenv("SUDDEN_ENDS");
    const int count = wanted ? std::atoi(wanted) : 8;
    for (int i = 0; i < count; ++i) {
        FailNowAndThen();
        const std::string end = std::array{"sign-in", "", "sign-out", ""}[i % 4];
        const int process = Start(end + std::to_string(i));
        if (end.empty()) {
            WaitForAMoment();
            kill(process, SIGKILL);
        }
        // Needed after a kill too: the files and the journal must not change any more while they
        // are checked.
        waitpid(process, nullptr, 0);
        CheckFiles();
        CollectArrivals();
    }
    SetRules("[]");
    int status = 0;
    waitpid(Start("finish"), &status, 0);
    EXPECT_EQ(status, 0) << "not everything was sent";
    CollectArrivals();
    CheckJournal();
    // Keeps the test from passing on days in which nothing was made: 8 days need at least 9
    // records.
    EXPECT_GT(made, count);
    std::cout << made << " readings and games in " << count << " days\n";
    std::remove(journal.c_str());
}

}  // namespace
