/*
 * Keeps the heard stretches of a soundtrack as spans and turns them into reading data. `JumpTo`
 * opens a span, `HearUpTo` stretches the last one, and `GetListenedTime` merges them all when
 * asked.
 */
#include "reader/audio/ListeningRecord.h"

namespace {

constexpr float enoughListening = 0.8f;  // of the narration's time

}  // namespace

ListeningRecord::ListeningRecord(int numberOfPages, float narrationTime)
    : numberOfPages(numberOfPages), narrationTime(narrationTime) {
    bookProgress.LoadBook(numberOfPages, narrationTime);
}

void ListeningRecord::HearUpTo(float position) {
    float& end = readingSessions.back().second;
    // The end never moves back, so a position before it leaves the span as it is.
    end = std::max(end, position);
}

float ListeningRecord::GetListenedTime() const {
    auto spans = readingSessions;
    std::ranges::sort(spans);
    float listened = 0;
    float coveredEnd = 0;
    for (const auto& [start, end] : spans) {
        // Sorted spans 0-30, 10-15 and 20-50 give 30, then nothing, then 20: 50 seconds in all.
        if (end <= coveredEnd) continue;
        listened += end - std::max(start, coveredEnd);
        coveredEnd = end;
    }
    return listened;
}

bool ListeningRecord::IsComplete() const { return GetListenedTime() >= enoughListening * narrationTime; }

BookReadingData ListeningRecord::MakeReading() const {
    const float listened = GetListenedTime();
    // A narration time of 0 counts as complete, so nothing is divided by it.
    const float pages = static_cast<float>(numberOfPages) * (IsComplete() ? 1 : listened / narrationTime);
    BookProgress progress = bookProgress;
    for (int i = 0; static_cast<float>(i) < pages; ++i)
        progress.LoadedPage(i, (listened - countedTime) / pages);
    return progress.GetReadingData(0);
}

void ListeningRecord::BeginAnew() {
    countedTime = GetListenedTime();
    bookProgress.LoadBook(numberOfPages, narrationTime);
}
