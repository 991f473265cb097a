#pragma once

#include "book_runtime/player/Book.h"

// The open book of the program. It goes on where it was left, explains what it wants the microphone for
// before the system asks, and ends by itself a while into its last page.
class BookEx : public Book {
public:
    void Describe(Fields& fields) override;

    void OnDataLoaded() override;
    bool MayRecord() const override;
    bool IsVoiceOff() const override;

    void MicrophonePermissionExplanationContinued() { CloseExplanation(true); }
    void MicrophonePermissionExplanationCancelled() { CloseExplanation(false); }

protected:
    void OnFrame() override;
    void AskForMicrophone() override;
    void OnReset() override;

private:
    void ChooseFirstPage();
    Routine IRequestPermission();
    void CloseExplanation(bool aIsContinued);
    bool HasLingeredOnLastPage() const;

    float mRewardScreenDelay = 10;
    bool permissionExplanationOpened = false;
    bool permissionDialogContinued = false;
};
