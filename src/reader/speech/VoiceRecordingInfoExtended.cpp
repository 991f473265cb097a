/*
 * Uploads the recorded bytes and lets the answer decide what becomes of the game. OnSendStarted
 * captures the game, its result and the child before the upload. If that game is still set when
 * the answer comes, its path goes into the game, which is then won; otherwise the captured result
 * is completed and handed to the sender table. Both exits run as routines that wait for the hiding
 * animation before the book moves on.
 */
#include "reader/speech/VoiceRecordingInfoExtended.h"

#include "api/endpoints/uploads/MediaUploadEndpoint.h"
#include "base/FormatError.h"
#include "base/Json.h"
#include "base/Logging.h"
#include "book_runtime/game_base/GamePlayResult.h"
#include "book_runtime/player/Book.h"
#include "games/voice_recording/VoiceRecordingGame.h"
#include "local_db/DatabaseTables.h"
#include "local_db/ModelConverters.h"
#include "reader/parts/Parts.h"
#include "scene/ComponentType.h"
#include "session/Users.h"
#include "ui/Button.h"

REGISTER_COMPONENT(VoiceRecordingInfoExtended);

namespace {

// Where the recording was stored; none when the answer can't be read.
std::optional<std::string> ReadPath(const std::string& answer) {
    try {
        return Json::Read<MediaUploadEndpoint::MediaResponse>(answer).path;
    } catch (const FormatError& error) {
        LogInfo(std::string("The answer to a recording can't be read: ") + error.what());
        return {};
    }
}

// Somebody else may be reading by now.
void SendLateResult(VoiceRecordingResult& result, const std::string& answer) {
    const auto path = ReadPath(answer);
    // A late answer without a path is dropped after the log entry, as no view is waiting to show
    // the failure.
    if (!path) return;
    result.mStatus = true;
    result.audio = *path;
    DatabaseTables::Get().mGamePlayResultSenderTable.SendData(ModelConverters::ConvertGameplayResult(result));
}

}  // namespace

void VoiceRecordingInfoExtended::Describe(Fields& fields) {
    VoiceRecordingInfo::Describe(fields);
    fields("close", closeButton)("errorAnimator", errorAnimator);
    fields("objectsResult", mRenderObjectsResult)("objectsError", mRenderObjectsError);
}

void VoiceRecordingInfoExtended::OnCreate() {
    VoiceRecordingInfo::OnCreate();
    mAnimator = GetObject().Get<Animator>();
    closeButton->onClick.Add(this, &VoiceRecordingInfoExtended::OnCloseButtonClicked);
}

void VoiceRecordingInfoExtended::OnDisable() {
    VoiceRecordingInfo::OnDisable();
    // A trigger still pending would hide the window as soon as it is enabled again.
    if (mAnimator) mAnimator->ResetTrigger("hide");
    Parts::Show(mRenderObjectsResult, false);
    Parts::Show(mRenderObjectsError, false);
}

// Sending. An answer that comes after the page was left must not win another page's game, but the recording
// counts all the same.

void VoiceRecordingInfoExtended::OnSendStarted() {
    ShowWorking();
    // Each callback asks this before it touches the window: self fails when the window is gone,
    // and the comparison fails once SetGame has brought another game. The plain this they also
    // capture is used only after that.
    const auto isAwaited = [self = Ref<VoiceRecordingInfoExtended>(this), game = mGame] {
        return self && game && self->mGame == game;
    };
    const auto result = std::dynamic_pointer_cast<VoiceRecordingResult>(mGame->GetGamePlayResult());
    const auto child = Users::GetActiveChild();
    // Set before the upload, since the active child may be another one when the answer comes.
    if (result && child) result->mUserId = child->GetId();
    const std::vector<std::uint8_t>& audio = mGame->GetRecordedAudio();
    MediaUploadEndpoint::SendMedia(
        std::string(audio.begin(), audio.end()),
        [this, isAwaited, result, child](const std::string& answer) {
            if (isAwaited()) return OnMediaUploadSuccess(answer);
            if (result && child) SendLateResult(*result, answer);
        },
        [this, isAwaited](const std::string& message, Model::ErrorCode code) {
            LogInfo("-----" + message + " \n----\n" + Model::GetName(code));
            if (isAwaited()) OnUploadFailed();
        });
}

void VoiceRecordingInfoExtended::OnMediaUploadSuccess(const std::string& aAnswer) {
    const auto path = ReadPath(aAnswer);
    if (!path) return OnUploadFailed();
    // An empty path still counts as success: the game is won, and mediaPath keeps the value it
    // had.
    if (!path->empty()) mGame->mediaPath = *path;
    ShowResult();
    mGame->GameOver(true);
    Parts::Show(mRenderObjectsResult, true);
}

void VoiceRecordingInfoExtended::OnUploadFailed() {
    // The child reads the same text for every failed upload and every unreadable answer; the
    // details go only to the log.
    ShowError(ErrorType::NoResponse);
    Parts::Show(mRenderObjectsError, true);
}

// Closing

void VoiceRecordingInfoExtended::Close() {
    EventClosed();
    Parts::Dismiss(mRenderObjectsResult);
    StartRoutine(Leave(&Book::GoOnAfterGame));
}

void VoiceRecordingInfoExtended::OnCloseButtonClicked() { StartRoutine(Leave(&Book::ShowNextPage)); }

// Both exits share this routine and differ only in the member function of Book to call at the end.
Routine VoiceRecordingInfoExtended::Leave(void (Book::*aNextStep)()) {
    mAnimator->SetTrigger("hide");
    co_await Until{[this] { return mAnimator->GetState() == "hidden"; }};
    GetObject().SetActive(false);
    // The book is looked up after the wait, because it may have been closed in the meantime.
    if (Book::Instance) (*Book::Instance.*aNextStep)();
}

void VoiceRecordingInfoExtended::OnErrorClosed() {
    // A second press would otherwise leave two routines waiting for the same animation.
    StopRoutines();
    Parts::Dismiss(mRenderObjectsError);
    StartRoutine(ReturnFromError());
}

Routine VoiceRecordingInfoExtended::ReturnFromError() {
    // Without an animator the wait is over at once. The objects are switched off only after it, or
    // the animation would be cut short.
    co_await Until{[this] { return !errorAnimator || errorAnimator->GetState() == "hidden"; }};
    Parts::Show(mRenderObjectsError, false);
    ShowDefault();
}
