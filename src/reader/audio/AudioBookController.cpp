/*
 * Gets the soundtrack of the chosen book onto the device and opens the player with it.
 * CheckAudioStatus() settles the book and its file name, which the later steps rely on. A download
 * is polled in each frame, its file is moved into place, and Play() loads it as a clip. The loaded
 * clip goes to AudioBook::next, and submitting then leads on.
 */
#include "reader/audio/AudioBookController.h"

#include "base/Files.h"
#include "base/Folders.h"
#include "book_delivery/AudioEndpoint.h"
#include "book_delivery/LrrHandler.h"
#include "data_model/catalogue/Book.h"
#include "local_db/LocalData.h"
#include "media/AudioClip.h"
#include "reader/audio/AudioBook.h"
#include "scene/ComponentType.h"
#include "screens/framework/forms/SubmitController.h"
#include "screens/framework/presenters/ValuePresenters.h"
#include "session/ReadingEvents.h"

REGISTER_COMPONENT(AudioBookController);

void AudioBookController::Describe(Fields& f) {
    DownloadControls::Describe(f);
    f("submitController", submitController);
    f.Operation("CheckAudioStatus", &AudioBookController::CheckAudioStatus);
}

std::string AudioBookController::PathBase() { return Folders::GetData() + "/audios"; }

std::string AudioBookController::AudioBookFileName(const std::string& bookId, const std::string& version) {
    // No folder name for this book and version means no file name either, and OnDownloaded()
    // refuses an empty one.
    if (LrrHandler::LrrFolderName(bookId, version).empty()) return "";
    return PathBase() + "/" + LrrHandler::BookName(bookId, version) + "_audio.mp3";
}

void AudioBookController::CheckAudioStatus() {
    if (!mBookIdPresenter) return;
    mBookId = mBookIdPresenter->GetValue();
    const auto book = LocalData::bookTable().GetById(mBookId);
    // The version is part of the name, so a soundtrack stored for an older version isn't found for
    // a new one.
    mFileName = AudioBookFileName(mBookId, book ? book->lrrVersion.value_or("") : "");
    Show(Files::Exists(mFileName), AudioEndpoint::IsDownloading());
}

void AudioBookController::Download() {
    const auto book = LocalData::bookTable().GetById(mBookId);
    AudioEndpoint::StartDownloadAudio(book ? book->soundTrackUrl.value_or("") : "");
    Show(State::Downloading);
}

void AudioBookController::OnFrame() {
    // While the download runs, just its progress is shown; the result is asked for in the frames
    // after that.
    if (AudioEndpoint::IsDownloading()) return OnProgressRecived(AudioEndpoint::GetProgress());
    AudioEndpoint::GetResult(
        [this](const DownloadResult& result) { OnDownloaded(result.file); },
        [this](const std::string& message, auto code) { OnErrorRecived(message, code); });
}

void AudioBookController::OnDisable() {
    AudioEndpoint::StopDownload();
    // Also lets a later Play() load again, since it does nothing while mLoading is set.
    mLoading.reset();
}

void AudioBookController::OnDownloaded(const std::string& file) {
    // Has to come before the move, or the new file would be removed along with the folder.
    Files::Remove(PathBase());
    if (mFileName.empty() || !Files::Move(file, mFileName))
        return OnErrorRecived("the soundtrack can't be written", Model::ErrorCode::Exception);
    OnProgressRecived(1);
    Play();
}

void AudioBookController::Play() {
    // A second request while the clip is loading is ignored, so the player is not opened twice.
    if (mLoading) return;
    mLoading = std::make_unique<Subscriber>();
    AudioClip::Load(*mLoading, mFileName, [this](auto clip) { OnClipLoaded(std::move(clip)); });
}

void AudioBookController::OnClipLoaded(std::shared_ptr<AudioClip> clip) {
    mLoading.reset();
    // A clip without frames is treated like one that failed to load, as there is nothing to play.
    if (!clip || clip->GetFrameCount() == 0) {
        Files::Remove(mFileName);  // so that it can be downloaded anew
        return OnErrorRecived("the soundtrack can't be played", Model::ErrorCode::InvalidData);
    }
    Show(State::Stored);
    const auto book = LocalData::bookTable().GetById(mBookId);
    // A book that isn't in the table gives 0 pages and 0 seconds of narration; the player then
    // goes by the length of the clip.
    AudioBook::next = {mBookId, book ? book->numberOfPages : 0, book ? book->GetNarrationTime() : 0,
                       std::move(clip)};
    ReadingEvents::audioFileName = mFileName;
    // Comes last, because the player reads next as soon as it is enabled.
    submitController->Submit();
}
