/*
 * Collects the results of games and passes them on to listeners and the content log. Single
 * results wait in a queue until `SendResults` empties it. Book-wide results are held by page
 * number instead, until `SendBookData` adds them up per game type and queues the sums, so
 * `SendResults` must follow for these to go out. Reading data isn't stored here but goes straight
 * to its events.
 */
#include "book_runtime/game_base/BookStatistics.h"

#include "base/Logging.h"
#include "book_runtime/document/BookDocument.h"
#include "book_runtime/game_base/Game.h"
#include "book_runtime/player/Book.h"
#include "book_runtime/player/Page.h"
#include "content_log/Log.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(BookStatistics);

// Made at the first call and shared by all, so listeners can subscribe before any `BookStatistics`
// exists.
Event<std::shared_ptr<GamePlayResult>>& BookStatistics::ResultSent() {
    static Event<std::shared_ptr<GamePlayResult>> event;
    return event;
}

Event<const BookReadingData&>& BookStatistics::ReadingDataSent() {
    static Event<const BookReadingData&> event;
    return event;
}

Event<const BookReadingData&>& BookStatistics::ReadingDataKept() {
    static Event<const BookReadingData&> event;
    return event;
}

void BookStatistics::OnCreate() {
    // The first instance stays; a later one removes its own object and leaves `Instance` alone.
    if (Instance) return GetObject().Destroy();
    Instance = this;
}

void BookStatistics::SendResults() {
    while (!mResults.empty()) {
        const auto result = mResults.front();
        // Taken off before the listeners run, so one that adds a result finds a consistent queue,
        // and the loop sends that result too.
        mResults.pop_front();
        const std::string text = result->ToString();
        LogInfo(text);
        ResultSent()(result);
        if (Log::Instance) Log::Instance->AddEntry(text, "");
    }
}

void BookStatistics::AddResult(std::shared_ptr<GamePlayResult> result) {
    mResults.push_back(std::move(result));
}

void BookStatistics::AddToBookResult(std::shared_ptr<BookWideResult> result) {
    // Looking at one result is enough, since those held are all of the same book.
    const bool isOtherBook =
        !mBookResults.empty() && mBookResults.begin()->second->mBookId != result->mBookId;
    if (isOtherBook) {
        mBookResults.clear();
        mGames.clear();
    }
    const auto held = mBookResults.find(result->mPageNumber);
    // A page played again is merged into its earlier result, so each page counts once in the sum.
    if (held != mBookResults.end()) return held->second->Combine(*result);
    if (std::find(mGames.begin(), mGames.end(), result->mGameTypeId) == mGames.end()) {
        mGames.push_back(result->mGameTypeId);
    }
    // The move happens in the assignment itself, after the page number has been read from
    // `result`.
    mBookResults[result->mPageNumber] = std::move(result);
}

void BookStatistics::SendBookData(const Xml::Book& aCurrentBook) {
    // The page on show stops after this, when its result would come too late for the sum.
    const Page* page = Book::Instance ? Book::Instance->GetCurrentPage() : nullptr;
    if (Game* game = page ? page->GetGame() : nullptr; game && game->IsPlaying()) {
        // Only a book-wide game is stopped; any other plays on.
        if (std::dynamic_pointer_cast<BookWideResult>(game->GetGamePlayResult())) game->Stop();
    }

    for (const std::string& id : mGames) {
        // Starts as the number of pages with this game and drops by one for each result, which
        // leaves the pages not played. With 5 pages and 3 results, 2 remain: the status becomes
        // false and 2 empty results are added.
        auto count = std::count_if(aCurrentBook.pages.begin(), aCurrentBook.pages.end(),
                                   [&](const auto& each) { return each->gametype == id; });
        std::shared_ptr<SumGameplayResult> sum;
        for (const auto& [number, result] : mBookResults) {
            if (result->mGameTypeId != id) continue;
            // The first result gets null and starts the sum; each later one builds on the sum so
            // far.
            sum = result->SumValue(sum.get());
            --count;
        }
        if (!sum) continue;
        if (count > 0) sum->mStatus = false;
        // More results than matching pages would make the count negative, so it stops at 0.
        sum->AddEmpty(static_cast<int>(std::max<std::ptrdiff_t>(count, 0)));
        AddResult(std::move(sum));
    }
    // Emptied so that the next reading of the book starts from nothing and no result is summed
    // twice.
    mBookResults.clear();
    mGames.clear();
}

void BookStatistics::SendReadingData(const BookReadingData& data) { ReadingDataSent()(data); }
void BookStatistics::KeepReadingData(const BookReadingData& data) { ReadingDataKept()(data); }
