/*
 * Downloads into a file with a new name, then loads the clip from it. Both callbacks share one
 * `DownloadedSound`, and its last owner removes the file, whether a step failed or the clip is no
 * longer used.
 */
#include "media/SoundDownload.h"

#include "base/Files.h"
#include "base/Folders.h"
#include "base/Guid.h"
#include "base/Logging.h"
#include "media/AudioClip.h"
#include "net/HttpClient.h"

namespace {

constexpr float stallLimit = 30;

// Lasts as long as the clip is used, since a long one plays from the disk.
struct DownloadedSound {
    std::string path;
    std::shared_ptr<AudioClip> clip;

    ~DownloadedSound() { Files::Remove(path); }
};

std::string MakePath() {
    const std::string folder = Folders::GetData() + "/downloaded-sounds";
    static bool hasRemovedLeftovers = false;
    // Only the first call in a run clears the folder; later ones would remove files that clips
    // still play from.
    if (!std::exchange(hasRemovedLeftovers, true)) Files::Remove(folder);
    Files::CreateFolder(folder);
    return folder + "/" + CreateGuid();
}

}  // namespace

std::shared_ptr<HttpExchange> SoundDownload::Start(const Subscriber& owner, const std::string& address,
                                                   std::function<void(std::shared_ptr<AudioClip>)> answer) {
    const auto sound = std::make_shared<DownloadedSound>();
    sound->path = MakePath();
    HttpRequest request;
    request.address = address;
    request.timeLimit = 0;
    request.stallLimit = stallLimit;
    request.file = sound->path;
    return HttpClient::Send(owner, std::move(request), [&owner, sound, answer](const HttpAnswer& result) {
        if (!result.IsSuccess()) {
            LogWarning("Sound download failed: " + result.GetFailure());
            return answer(nullptr);
        }
        AudioClip::Load(owner, sound->path, [sound, answer](std::shared_ptr<AudioClip> clip) {
            sound->clip = std::move(clip);
            // This pointer leads to the clip but owns the whole `DownloadedSound`, so the file
            // stays until the last user of the clip lets go.
            answer(sound->clip ? std::shared_ptr<AudioClip>(sound, sound->clip.get()) : nullptr);
        });
    });
}
