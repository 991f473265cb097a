/*
 * Merges repeated reports of one page and then adds the pages up to a sum for the book. `Combine`
 * takes a later report into the stored one, while `SumValue` leaves its page untouched and returns
 * a new sum made from the page and the sum so far. The two differ in the status: a page is won if
 * one of its reports was won, a sum only if the pages in it were all won. The cards' overrides run
 * the base step first and then correct or add what is theirs.
 */
#include "book_runtime/game_base/BookWideResult.h"

namespace {

constexpr int cardsOfPage = 2;

// One unknown duration makes the total unknown: 12.5 and 4 give 16.5, but 12.5 and none give none.
std::optional<float> AddDurations(const GamePlayResult& a, const GamePlayResult& b) {
    return a.mDuration && b.mDuration ? std::optional(*a.mDuration + *b.mDuration) : std::nullopt;
}

// The start of `a` when it is the earlier of two known ones, else that of `b`.
std::optional<DateTime> ChooseStart(const GamePlayResult& a, const GamePlayResult& b) {
    return a.mStarted && b.mStarted && *a.mStarted < *b.mStarted ? a.mStarted : b.mStarted;
}

}  // namespace

void BookWideResult::Combine(const BookWideResult& b) {
    mStarted = ChooseStart(*this, b);
    mDuration = AddDurations(*this, b);
    mStatus = mStatus || b.mStatus;
}

std::shared_ptr<SumGameplayResult> BookWideResult::SumValue(const SumGameplayResult* prev) const {
    // Without a previous sum the copy of this page is already the whole sum.
    auto sum = std::make_shared<SumGameplayResult>(*this);
    if (prev) {
        sum->mStarted = ChooseStart(*this, *prev);
        sum->mDuration = AddDurations(*this, *prev);
        sum->mStatus = mStatus && prev->mStatus;
    }
    return sum;
}

void FlashCardsResult::Combine(const BookWideResult& b) {
    BookWideResult::Combine(b);
    if (const auto* cards = dynamic_cast<const FlashCardsResult*>(&b)) {
        mLeftUpside = mLeftUpside || cards->mLeftUpside;
        mRightUpside = mRightUpside || cards->mRightUpside;
        // Replaces the status that the base merged: one report with the left card turned and
        // another with the right one count together as won.
        mStatus = mLeftUpside && mRightUpside;
    }
}

std::shared_ptr<SumGameplayResult> FlashCardsResult::SumValue(const SumGameplayResult* prev) const {
    auto sum = std::make_shared<SumFlashCardsResult>(*BookWideResult::SumValue(prev));
    sum->mNumberOfAttempts = (mLeftUpside ? 1 : 0) + (mRightUpside ? 1 : 0);
    sum->mNumberOfElements = cardsOfPage;
    // The cast gives null for a null `prev`, so the first page starts the count. A page with one
    // card turned, added to 3 of 4, gives 4 of 6.
    if (const auto* cards = dynamic_cast<const SumFlashCardsResult*>(prev)) {
        sum->mNumberOfAttempts += cards->mNumberOfAttempts;
        sum->mNumberOfElements += cards->mNumberOfElements;
    }
    return sum;
}

// Adds elements but no attempts: 3 silent pages raise the total by 6.
void SumFlashCardsResult::AddEmpty(int gameTypecount) { mNumberOfElements += cardsOfPage * gameTypecount; }

std::string SumFlashCardsResult::ToString() const {
    return GamePlayResult::ToString() + " / " + std::to_string(mNumberOfAttempts) + " / " +
           std::to_string(mNumberOfElements);
}
