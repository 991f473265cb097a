#pragma once

#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "book_runtime/game_base/BookWideResult.h"
#include "book_runtime/player/BookReadingData.h"
#include "scene/Component.h"

namespace Xml {
struct Book;
}

// Hands on what is counted while a child reads: the results of games, summed over the book for some kinds,
// and the records of readings. It keeps nothing itself.
class BookStatistics : public Component {
public:
    static inline Ref<BookStatistics> Instance;

    static constexpr float secondsToKeepAgain = 60;  // for a reading that goes on

    static Event<std::shared_ptr<GamePlayResult>>& ResultSent();
    static Event<const BookReadingData&>& ReadingDataSent();
    static Event<const BookReadingData&>& ReadingDataKept();

    void AddResult(std::shared_ptr<GamePlayResult> result);  // handed on in the next frame
    void AddToBookResult(std::shared_ptr<BookWideResult> result);
    void SendBookData(const Xml::Book& aCurrentBook);  // when the child leaves the book
    void SendReadingData(const BookReadingData& data);
    void KeepReadingData(const BookReadingData& data);  // so far, in case the program never sees its end
    void SendResults();                                 // those that wait for the next frame, now

protected:
    void OnCreate() override;
    void OnFrame() override { SendResults(); }

private:
    std::deque<std::shared_ptr<GamePlayResult>> mResults;
    OrderedMap<int, std::shared_ptr<BookWideResult>> mBookResults;  // by page
    std::vector<std::string> mGames;                                // ids of the games among them
};
