#pragma once

#include "reader/launch/DownloadControls.h"

class AudioClip;
class SubmitController;

// Downloads the soundtrack of the book that its screen shows, and opens the player with it. The device keeps
// one soundtrack at a time.
class AudioBookController : public DownloadControls {
public:
    void Describe(Fields& f) override;

    static std::string PathBase();
    // Empty for an id or version that can't name a file.
    static std::string AudioBookFileName(const std::string& bookId, const std::string& version);

    void CheckAudioStatus();
    void Download() override;
    void Play() override;

protected:
    void OnEnable() override { CheckAudioStatus(); }
    void OnFrame() override;
    void OnDisable() override;

private:
    void OnDownloaded(const std::string& file);
    void OnClipLoaded(std::shared_ptr<AudioClip> clip);

    Ref<SubmitController> submitController;  // opens the player
    std::string mBookId;
    std::string mFileName;
    std::unique_ptr<Subscriber> mLoading;  // owns the loading of the clip
};
