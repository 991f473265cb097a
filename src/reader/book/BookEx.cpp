#include "reader/book/BookEx.h"

#include "book_runtime/player/BookSettings.h"
#include "book_runtime/player/Page.h"
#include "data_model/providers/IStatisticsProvider.h"
#include "local_db/LocalData.h"
#include "media/Microphone.h"
#include "scene/ComponentType.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "session/Users.h"

REGISTER_COMPONENT(BookEx);

void BookEx::Describe(Fields& fields) {
    Book::Describe(fields);
    fields("rewardScreenDelay", mRewardScreenDelay);
    fields
        .Operation("MicrophonePermissionExplanationContinued",
                   &BookEx::MicrophonePermissionExplanationContinued)
        .Operation("MicrophonePermissionExplanationCancelled",
                   &BookEx::MicrophonePermissionExplanationCancelled);
}

void BookEx::OnDataLoaded() {
    ChooseFirstPage();
    Book::OnDataLoaded();
}

// A book that was left on its last page begins anew.
void BookEx::ChooseFirstPage() {
    const int lastVisited = LocalData::statisticsProvider().GetLastPageVisited(GetBookID());
    if (lastVisited <= 0 || !BookSettings::GetResumeReading()) return;
    mLoadIndex = IsLastPage(lastVisited) ? 0 : lastVisited;
}

bool BookEx::MayRecord() const {
    const auto child = Users::GetActiveChild();
    return child && child->isVoiceRecordingEnabled.value_or(false);
}

// Grown-ups, and children of whom nothing is said, may still practise a word.
bool BookEx::IsVoiceOff() const {
    const auto child = Users::GetActiveChild();
    return child && !child->isVoiceRecordingEnabled.value_or(true);
}

void BookEx::OnFrame() {
    Book::OnFrame();
    if (HasLingeredOnLastPage()) ShowNextPage();
}

// Only where nothing is left to do: no game to play, nothing more to hear, and nobody who turns the pages.
bool BookEx::HasLingeredOnLastPage() const {
    if (!IsPlaying() || IsPaused() || !IsLastPage(GetPageIndex()) || !BookSettings::GetTurnPage())
        return false;
    const Page& page = *GetCurrentPage();
    return !page.HasGame() && !page.IsNarrationPlaying() && !page.IsPlayedWith() &&
           page.GetTime() >= mRewardScreenDelay;
}

// The microphone

void BookEx::AskForMicrophone() {
    StopRoutines();
    StartRoutine(IRequestPermission());
}

// A refusal costs only the games' voice.
Routine BookEx::IRequestPermission() {
    permissionExplanationOpened = true;
    PresenterNavigator::OpenScreen("AndroidMicrophonePermissionModal");
    co_await Until{[this] { return !permissionExplanationOpened; }};
    if (permissionDialogContinued) {
        Book::AskForMicrophone();
    } else {
        OnDataLoaded();
    }
}

void BookEx::CloseExplanation(bool aIsContinued) {
    permissionExplanationOpened = false;
    permissionDialogContinued = aIsContinued;
}

void BookEx::OnReset() { StopRoutines(); }
