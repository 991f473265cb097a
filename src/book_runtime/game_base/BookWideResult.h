#pragma once

#include "book_runtime/game_base/GamePlayResult.h"

// The sum of one kind of game over a whole book.
struct SumGameplayResult : GamePlayResult {
    explicit SumGameplayResult(const GamePlayResult& base) : GamePlayResult(base) {}
    // For pages of that kind that reported nothing.
    virtual void AddEmpty(int) {}
};

struct SumFlashCardsResult : SumGameplayResult {
    explicit SumFlashCardsResult(const GamePlayResult& base) : SumGameplayResult(base) {}
    int mNumberOfAttempts = 0;
    int mNumberOfElements = 0;
    void AddEmpty(int gameTypecount) override;
    std::string ToString() const override;
};

// A result that is merged for each page, and summed when the child leaves the book.
struct BookWideResult : GamePlayResult {
    explicit BookWideResult(const GamePlayResult& base) : GamePlayResult(base) {}

    // Takes in a later report of the same page.
    virtual void Combine(const BookWideResult& b);
    // This page added to the sum so far, if any.
    virtual std::shared_ptr<SumGameplayResult> SumValue(const SumGameplayResult* prev) const;
};

struct FlashCardsResult : BookWideResult {
    explicit FlashCardsResult(const GamePlayResult& base) : BookWideResult(base) {}
    bool mLeftUpside = false;  // has been turned to the front
    bool mRightUpside = false;
    void Combine(const BookWideResult& b) override;
    std::shared_ptr<SumGameplayResult> SumValue(const SumGameplayResult* prev) const override;
};
