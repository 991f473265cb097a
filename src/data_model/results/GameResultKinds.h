/*
 * Defines the game results that carry counters. Each kind derives from CountedResult with itself
 * as the parameter, which gives it a Clone of its own type. It then lists its counters for
 * CheckClean and, where they allow it, rates a finished game through GetGrossSuccess.
 */
#pragma once

#include "data_model/results/GamePlayResult.h"

namespace Model {

// A kind of results with counters of its own.
template <class Kind>
struct CountedResult : GamePlayResult {
protected:
    std::shared_ptr<GamePlayResult> Clone() const override {
        // The cast holds only if Kind is the class that derives from this one. A class derived
        // further from a kind would be cut down to that kind when copied.
        return std::make_shared<Kind>(static_cast<const Kind&>(*this));
    }
};

struct CorrectAndWrongResult : CountedResult<CorrectAndWrongResult> {
    int numberOfElements = 0;
    int numberOfCorrectAttempts = 0;
    int numberOfWrongAttempts = 0;

    void Describe(Fields& f) override;
    std::optional<float> GetGrossSuccess() const override;

protected:
    std::vector<std::string> GetCounters() const override;
};

template <class Kind>
struct AttemptsResult : CountedResult<Kind> {
    int numberOfElements = 0;
    int numberOfAttempts = 0;

    void Describe(Fields& f) override {
        GamePlayResult::Describe(f);
        f("numberOfElements", numberOfElements)("numberOfAttempts", numberOfAttempts);
    }
    std::optional<float> GetGrossSuccess() const override {
        // The base depends on Kind, so the compiler would not find GetShare there without the
        // qualifier. 5 elements in 10 attempts give 0.5.
        return GamePlayResult::GetShare(numberOfElements, numberOfAttempts);
    }

protected:
    std::vector<std::string> GetCounters() const override { return {"numberOfElements", "numberOfAttempts"}; }
};

struct LabellingResult : AttemptsResult<LabellingResult> {};
struct WordOrderingResult : AttemptsResult<WordOrderingResult> {};

struct WordFinderResult : CountedResult<WordFinderResult> {
    int numberOfCorrectAttempts = 0;
    int numberOfElements = 0;

    void Describe(Fields& f) override;
    std::optional<float> GetGrossSuccess() const override {
        return GetShare(numberOfElements, numberOfCorrectAttempts);
    }

protected:
    std::vector<std::string> GetCounters() const override;
};

// Has no rating of its own, so GetGrossSuccess stays empty and recordings don't enter the average
// of a book.
struct VoiceRecordingResult : CountedResult<VoiceRecordingResult> {
    int numberOfAttempts = 0;
    Text audio;  // link of the recording

    void Describe(Fields& f) override;

protected:
    std::vector<std::string> GetCounters() const override { return {"numberOfAttempts"}; }
};

}  // namespace Model
