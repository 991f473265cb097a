#pragma once

#include <optional>
#include <vector>

#include "book_runtime/player/BookProgress.h"

// Which parts of a soundtrack were heard, and the reading that they count as.
class ListeningRecord {
public:
    ListeningRecord(int numberOfPages, float narrationTime);

    // Positions in seconds.
    void JumpTo(float position) { readingSessions.emplace_back(position, position); }
    void HearUpTo(float position);

    float GetListenedTime() const;  // what was heard twice counts once
    bool IsComplete() const;
    BookReadingData MakeReading() const;  // of what was heard since the last `BeginAnew`, with all pages
    void BeginAnew();
    bool IsOfEarlierDay() const { return bookProgress.IsOfEarlierDay(); }

private:
    std::vector<std::pair<float, float>> readingSessions{{0, 0}};  // start and end; the last is still open
    float countedTime = 0;                                         // by the readings before
    BookProgress bookProgress;
    int numberOfPages;
    float narrationTime;
};
