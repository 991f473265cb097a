/*
 * Ties a session of the system's media controls to the time that this component is enabled.
 * `OnEnable` builds it with the track and the callbacks, `OnDisable` ends it, and in between the
 * player's events and a newly loaded cover are passed on. Commands from the system go the other
 * way, straight to the audio book.
 */
#include "desktop/MediaSession.h"
#include "reader/audio/AudioBook.h"
#include "scene/ComponentType.h"
#include "screens/framework/pictures/ImagePresenter.h"
#include "screens/framework/pictures/Pictora.h"
#include "screens/framework/presenters/ValuePresenters.h"

// Mirrors the audio book's player in the system's media controls while its screen is shown.
class MobileMediaControls : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("audioBook", audioBook)("imageHolder", imageHolder);
        f("titlePresenter", titlePresenter)("authorPresenter", authorPresenter);
    }

protected:
    void OnCreate() override {
        imageHolder->OnLoaded.Add(this, &MobileMediaControls::OnImageLoaded);
        audioBook->EventPlayingChanged.Add(*this, [this](bool isPlaying) {
            // The listeners are added once and outlast each session, so an event can come while
            // there is none.
            if (mSession) mSession->SetPlaying(isPlaying);
        });
        audioBook->EventSeekEnded.Add(*this, [this] {
            if (mSession) mSession->TellSeek();
        });
    }

    // Not only once the cover is there: the keys must work without one, too.
    void OnEnable() override {
        mSession.emplace(GetTrack(),
                         MediaSession::Player{.play = [this] { audioBook->OnResumeClicked(); },
                                              .pause = [this] { audioBook->OnPauseClicked(); },
                                              .seek = [this](float seconds) { audioBook->Seek(seconds); },
                                              .getPosition = [this] { return audioBook->GetPosition(); }});
        // A new session hasn't heard the earlier events, so it is told the present state; later
        // changes come through `EventPlayingChanged`.
        mSession->SetPlaying(audioBook->IsPlaying());
    }

    void OnDisable() override { mSession.reset(); }

private:
    void OnImageLoaded() {
        // Gives the whole track again, as the session may have begun before the cover's file was
        // known.
        if (mSession) mSession->SetTrack(GetTrack());
    }

    MediaSession::Track GetTrack() const {
        const std::string& cover = imageHolder->GetLoadedImageUrl();
        return {titlePresenter->GetValue(), authorPresenter->GetValue(), audioBook->GetLength(),
                cover.empty() ? "" : Pictora::GetCachedFile(cover)};
    }

    Ref<AudioBook> audioBook;  // stands before this component
    Ref<ImagePresenter> imageHolder;
    Ref<StringPresenter> titlePresenter;
    Ref<StringPresenter> authorPresenter;
    std::optional<MediaSession> mSession;
};

REGISTER_COMPONENT(MobileMediaControls);
