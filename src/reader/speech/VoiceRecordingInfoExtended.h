#pragma once

#include "reader/speech/VoiceRecordingInfo.h"

class Animator;
class Book;

// Sends the recording to the service. The game is won when it has arrived.
class VoiceRecordingInfoExtended : public VoiceRecordingInfo {
public:
    void Describe(Fields& fields) override;

protected:
    void OnCreate() override;
    void OnDisable() override;

    void OnSendStarted() override;
    void Close() override;
    void OnErrorClosed() override;

private:
    void OnMediaUploadSuccess(const std::string& aAnswer);
    void OnUploadFailed();
    void OnCloseButtonClicked();
    Routine Leave(void (Book::*aNextStep)());
    Routine ReturnFromError();

    Ref<Button> closeButton;  // goes on without sending
    std::vector<Ref<SceneObject>> mRenderObjectsResult;
    std::vector<Ref<SceneObject>> mRenderObjectsError;
    Ref<Animator> mAnimator;      // trigger "hide", state "hidden"
    Ref<Animator> errorAnimator;  // trigger "exit", state "hidden"
};
