#pragma once

#include <optional>

#include "reader/speech/FlashCardWordScore.h"
#include "scene/Template.h"
#include "screens/framework/NameCheck.h"

struct SpeachaceResponse;

// The window that tells how the words of a flash card were said, or why nobody can tell.
class FlashCardInfo : public Component, public INameHolder {
public:
    enum class ErrorType {
        Unknown,
        NetworkError,
        NoResponse,
        NoSpeech,
        Incomplete,
        FreeSpeech,
        UnderScore,
        BackgroundNoise,
        ApiHandlingError,
        NoMic,
        SomethingWrong
    };

    void Describe(Fields& fields) override;
    void TellNames(NameCheck& check) const override;

    void ShowWorking();
    void ShowResult(const SpeachaceResponse* aResult);
    void ShowError(ErrorType aError);
    void Close();

    // None for an answer that has a score to show.
    static std::optional<ErrorType> FindError(const SpeachaceResponse* aResponse);
    static std::string GetErrorText(ErrorType aError);
    // The service gives 70 points to what it can hardly understand: that is 0 %.
    static int ReQuantization(int val);

protected:
    void OnDisable() override { ShowBand(std::nullopt); }

private:
    void ShowOnly(const Ref<SceneObject>& aState);
    void ShowBand(std::optional<ScoreBand> aBand);

    Ref<SceneObject> mRootWorking;
    Ref<SceneObject> mRootResult;
    Ref<SceneObject> mRootFailed;
    std::vector<Ref<SceneObject>> mObjectsGood;
    std::vector<Ref<SceneObject>> mObjectsAverage;
    std::vector<Ref<SceneObject>> mObjectsBad;
    std::vector<Ref<SceneObject>> mObjectsNotHeard;  // the child can do better
    std::vector<Ref<SceneObject>> mObjectsFailed;    // the child is not to blame
    Ref<Text> mTextScore;
    ScoreColors mColors;
    Template mItemPrefab;
    Ref<SceneObject> mItemRoot;
    std::vector<Ref<FlashCardWordScore>> mItems;
    Ref<Text> mTextFailedReason;
};
