// A child with 1,000 unread messages of all kinds: from opening a screen until it is drawn at 1280 x 800.

#include <benchmark/benchmark.h>

#include "InApp.h"
#include "base/Clock.h"
#include "data_model/children/Notification.h"
#include "notifications/Inbox.h"

namespace {

// How many messages the service hands out, and how many must have arrived before anything is
// measured.
constexpr std::size_t messageCount = 1000;
const std::string childId = "12";

// The eight links take turns, so each kind occurs 125 times: messages 0, 8 and 16 lead to a book,
// while 7, 15 and 23 have an empty link.
std::string MakeRules() {
    constexpr std::array links{"book://12?exp=2030-01-01",
                               "playlist://42",
                               "bookbadge://11",
                               "streakbadge://5",
                               "test://",
                               "comptest://502",
                               "analizedVoice://601",
                               ""};
    std::vector<Model::Notification> messages(messageCount);
    for (std::size_t i = 0; i < messages.size(); ++i) {
        messages[i].id = std::to_string(i);
        messages[i].from = "Ms Lindqvist";
        messages[i].link = links[i % links.size()];
        messages[i].message =
            "Who is sitting in lamp number " + std::to_string(i) + "? Find out and tell me!";
        // A random multiple of ten minutes ago, so the messages don't come sorted by time: a draw
        // of 144 means 86,400 seconds, a day ago.
        messages[i].createdAt = Clock::GetUtcNow().AddSeconds(-600.0 * Clock::GetRandom(10'000));
    }
    return InApp::AnswerWith("GET mobile/notifications", Json::Write(messages));
}

void Open(benchmark::State& state, const char* screen) {
    // An inbox that isn't full yet would open faster and give a number that means nothing, so the
    // run ends with an error.
    if (Inbox::GetAll(childId).size() < messageCount)
        return state.SkipWithError("the messages didn't arrive");
    for (auto _ : state) InApp::Show(screen);
}
// The first to be registered, and so the first to open the center. The ten runs after it show what
// opening costs once that has been done.
BENCHMARK_CAPTURE(Open, CenterAtFirst, "NotificationCenter")->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Open, CenterAgain, "NotificationCenter")->Iterations(10)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Open, LibraryWithPopups, "Library")->Iterations(10)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int argc, char** argv) {
    benchmark::Initialize(&argc, argv);
    return InApp::Run({.rules = MakeRules()});
}
