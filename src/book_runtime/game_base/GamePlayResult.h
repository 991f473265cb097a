/*
 * Defines the records in which games report a play. The base holds what every kind shares, and a
 * kind's record is constructed from a filled base record, after which its counts are set. Records
 * travel as pointers to the base, so `ToString` is virtual and a receiver finds the kind by a
 * dynamic cast. Several kinds add no fields and differ by their type alone.
 */
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "base/DateTime.h"

// What a game reports of one play. A kind's own record is made as a copy of the base record, to which the
// game adds its counts.
struct GamePlayResult {
    GamePlayResult() = default;
    // Makes it valid to delete a kind's record through a pointer to the base.
    virtual ~GamePlayResult() = default;

    // Empty as long as the game has not begun a play.
    std::optional<DateTime> mStarted;
    // Empty when the game has no page. Sums of durations become empty too if one part is.
    std::optional<float> mDuration;  // seconds that the page played
    std::string mUserId;
    std::string mBookId;
    std::string mGameTypeId;
    // Stays -1 for a game without a page.
    int mPageNumber = -1;
    std::string mPageGuid;
    // Also false for a play that was stopped before its end.
    bool mStatus = false;  // the game was won

    virtual std::string ToString() const;  // for logs
};

// Shared by the kinds that tell right from wrong attempts. The constructor copies the base fields
// and leaves the counts at 0, so a game has to set them afterwards.
struct CorrectAndWrongResult : GamePlayResult {
    explicit CorrectAndWrongResult(const GamePlayResult& base) : GamePlayResult(base) {}
    int mNumberOfElements = 0;
    int mNumberOfCorrectAttempts = 0;
    int mNumberOfWrongAttempts = 0;
    std::string ToString() const override;
};

// The inherited constructor is the one that takes a base record, so this kind cannot be made
// without one either. The same holds for the kinds below that inherit it.
struct DragAndGroupResult : CorrectAndWrongResult {
    using CorrectAndWrongResult::CorrectAndWrongResult;
};
struct ListeningResult : CorrectAndWrongResult {
    using CorrectAndWrongResult::CorrectAndWrongResult;
};
struct QuizResult : CorrectAndWrongResult {
    using CorrectAndWrongResult::CorrectAndWrongResult;
};
struct TextCompletionResult : CorrectAndWrongResult {
    using CorrectAndWrongResult::CorrectAndWrongResult;
};
struct DragAndDropResult : CorrectAndWrongResult {
    using CorrectAndWrongResult::CorrectAndWrongResult;
};
// Is a `DragAndDropResult` as well: code that tells the kinds apart by casts has to test for this
// one first.
struct WordPairingResult : DragAndDropResult {
    using DragAndDropResult::DragAndDropResult;
};
struct LabellingWithWrongResult : CorrectAndWrongResult {
    using CorrectAndWrongResult::CorrectAndWrongResult;
};
struct UnjumbleSentencesResult : CorrectAndWrongResult {
    using CorrectAndWrongResult::CorrectAndWrongResult;
};
struct NewListeningResult : CorrectAndWrongResult {
    using CorrectAndWrongResult::CorrectAndWrongResult;
};
struct WordConnectResult : CorrectAndWrongResult {
    using CorrectAndWrongResult::CorrectAndWrongResult;
};

// This kind and the next three have no counts, so their log text is the base one with id and
// status.
struct MemoryGameResult : GamePlayResult {
    explicit MemoryGameResult(const GamePlayResult& base) : GamePlayResult(base) {}
};
struct PhotoAlbumResult : GamePlayResult {
    explicit PhotoAlbumResult(const GamePlayResult& base) : GamePlayResult(base) {}
};
struct MazeResult : GamePlayResult {
    explicit MazeResult(const GamePlayResult& base) : GamePlayResult(base) {}
};
struct ColoringBookResult : GamePlayResult {
    explicit ColoringBookResult(const GamePlayResult& base) : GamePlayResult(base) {}
};

// Counts attempts without telling right from wrong, unlike `LabellingWithWrongResult`.
struct LabellingResult : GamePlayResult {
    explicit LabellingResult(const GamePlayResult& base) : GamePlayResult(base) {}
    int mNumberOfAttempts = 0;
    int mNumberOfElements = 0;
    std::string ToString() const override;
};

struct WordOrderingResult : GamePlayResult {
    explicit WordOrderingResult(const GamePlayResult& base) : GamePlayResult(base) {}
    int mNumberOfAttempts = 0;
    int mNumberOfElements = 0;
    std::string ToString() const override;
};

// Holds the right attempts only; wrong ones have no place in this record.
struct WordFinderResult : GamePlayResult {
    explicit WordFinderResult(const GamePlayResult& base) : GamePlayResult(base) {}
    int mNumberOfCorrectAttempts = 0;
    int mNumberOfElements = 0;
    std::string ToString() const override;
};

struct VoiceRecordingResult : GamePlayResult {
    explicit VoiceRecordingResult(const GamePlayResult& base) : GamePlayResult(base) {}
    int mNumberOfAttempts = 0;
    float mVoiceLength = 0;  // seconds
    std::string audio;       // where the recording was stored
    std::string ToString() const override;
};
