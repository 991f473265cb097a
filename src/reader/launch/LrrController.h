#pragma once

#include "program/QuitHandlerManager.h"
#include "reader/launch/BookEnding.h"
#include "reader/launch/DownloadControls.h"

// The way into the book that its screen shows, and out of it: downloads the archive, unpacks it, opens the
// book screen, and records the reading when the book ends.
class LrrController : public DownloadControls, public Model::IQuitHandler {
public:
    Ref<StringPresenter> mBookSeriesIdPresenter;
    Ref<StringPresenter> mBookPlaylistsIdPresenter;
    bool invokePlay = false;  // opens the book as soon as it is downloaded

    void Describe(Fields& f) override;

    void CheckFor();  // whenever its screen has loaded
    void Download() override;
    void Play() override;

    void OnMyAppQuit() override;
    void OnMyAppReturned() override;

protected:
    void OnCreate() override;
    void OnDisable() override;
    void OnDestroy() override;

private:
    enum class Phase { Idle, Launching, Reading };

    void Watch(bool startsDownload);
    void OnDownloadCompleted();

    bool Unpack();
    std::string GetWordListJsonPath() const;
    void OnUnzipped();
    void OnWordListArrived(const std::string& wordListJsonText);
    void OpenBook();
    void OnBookDataLoaded();
    void Refuse(const std::exception& reason);

    void BookEnded(bool aFinished) { End(aFinished); }
    void OnBookLeft();
    void End(std::optional<bool> isFinished);  // nothing when no next screen is to be chosen
    BookReadingData GetReading() const;
    void HandInReading();
    void KeepReading();
    void OnPageLoaded(int);
    void CleanUp();
    void DeleteFolder();
    void DeleteFile();

    ChosenBook mBook;
    std::string mVersion;
    std::string mLrrFileName;
    std::string mFolderName;
    std::string mWordList;
    Phase mPhase = Phase::Idle;
    BookEnding::Achievement mAchievement;
    std::unique_ptr<Subscriber> mWordListRequest;  // its owner: without it, the request ends
};
