/*
 * Copies reading sessions and game results field by field into new Model objects, filling some
 * gaps with defaults. For a game, ConvertCounters first picks the Model class by the result's
 * runtime type and copies its counters; ConvertGameplayResult then adds the fields that all kinds
 * share. The source stays untouched.
 */
#include "local_db/ModelConverters.h"

#include "base/Clock.h"
#include "data_model/results/GameResultKinds.h"

namespace {

// Kinds of games that the server knows no counters of send what all have.
std::shared_ptr<Model::GamePlayResult> ConvertCounters(const GamePlayResult& result) {
    // The casts look at the real type, so the result has to arrive as a reference to the derived
    // object; a copy made as the base class would match none of them. A further kind with counters
    // needs a branch here too, or they are left behind.
    if (const auto* counted = dynamic_cast<const CorrectAndWrongResult*>(&result)) {
        auto converted = std::make_shared<Model::CorrectAndWrongResult>();
        converted->numberOfElements = counted->mNumberOfElements;
        converted->numberOfCorrectAttempts = counted->mNumberOfCorrectAttempts;
        converted->numberOfWrongAttempts = counted->mNumberOfWrongAttempts;
        return converted;
    }
    if (const auto* labelling = dynamic_cast<const LabellingResult*>(&result)) {
        auto converted = std::make_shared<Model::LabellingResult>();
        converted->numberOfElements = labelling->mNumberOfElements;
        converted->numberOfAttempts = labelling->mNumberOfAttempts;
        return converted;
    }
    if (const auto* finder = dynamic_cast<const WordFinderResult*>(&result)) {
        auto converted = std::make_shared<Model::WordFinderResult>();
        converted->numberOfCorrectAttempts = finder->mNumberOfCorrectAttempts;
        converted->numberOfElements = finder->mNumberOfElements;
        return converted;
    }
    if (const auto* ordering = dynamic_cast<const WordOrderingResult*>(&result)) {
        auto converted = std::make_shared<Model::WordOrderingResult>();
        converted->numberOfElements = ordering->mNumberOfElements;
        converted->numberOfAttempts = ordering->mNumberOfAttempts;
        return converted;
    }
    if (const auto* recording = dynamic_cast<const VoiceRecordingResult*>(&result)) {
        auto converted = std::make_shared<Model::VoiceRecordingResult>();
        converted->numberOfAttempts = recording->mNumberOfAttempts;
        converted->audio = recording->audio;
        return converted;
    }
    return std::make_shared<Model::GamePlayResult>();
}

}  // namespace

std::shared_ptr<Model::BookReadingData> ModelConverters::ConvertBookReadingData(const BookReadingData& data) {
    auto converted = std::make_shared<Model::BookReadingData>();
    // A start that can't be parsed becomes a default DateTime, and the reading is still converted.
    converted->startedAt = DateTime::Parse(data.startedAt).value_or(DateTime());
    converted->duration = data.duration;
    converted->bookId = data.bookId;
    converted->lastPageVisited = data.lastPageVisited;
    converted->pagesVisited = data.pagesVisited;
    converted->userId = data.userId;
    return converted;
}

std::shared_ptr<Model::GamePlayResult> ModelConverters::ConvertGameplayResult(const GamePlayResult& result) {
    // The pointer is to the base class while the object keeps its derived type, so the counters
    // stay with it as the shared fields are filled in.
    auto converted = ConvertCounters(result);
    // A result without a start gets the time of this conversion, and one without a duration gets
    // 0.
    converted->beginsAt = result.mStarted.value_or(Clock::GetNow());
    converted->duration = result.mDuration.value_or(0);
    converted->gameTypeId = result.mGameTypeId;
    converted->bookId = result.mBookId;
    converted->pageNumber = result.mPageNumber;
    converted->pageGuid = result.mPageGuid;
    converted->status = result.mStatus;
    converted->readerId = converted->userId = result.mUserId;
    return converted;
}
