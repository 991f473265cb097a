#pragma once

#include "scene/Component.h"

class AudioClip;
class AudioSource;
class Button;
class HttpExchange;
class Image;
class Text;

// The sound of a listening question: downloads it, and lets it be played three times.
class AudioStem : public Component {
public:
    void Describe(Fields& f) override;

    void Load(std::string address);  // in place of the one before; "" hides the player

protected:
    void OnFrame() override;
    void OnDisable() override { Drop(); }

private:
    enum class State { Loading, Failed, Ready };

    void Download();
    void OnDecoded(std::shared_ptr<AudioClip> clip);
    void Drop();
    void Show(State state);
    void PlayAudioIfAllowed();
    void ShowPlaysLeft();

    Ref<AudioSource> mSource;
    Ref<SceneObject> mPlayer;
    Ref<Button> mPlayButton;
    Ref<Image> mPosition;
    Ref<Text> mCounter;
    std::vector<Ref<SceneObject>> mListeningCircles;  // one for each play that is allowed
    Ref<SceneObject> mLoader;
    Ref<Image> mLoaderFill;
    Ref<SceneObject> mError;

    std::string mAddress;
    std::unique_ptr<Subscriber> mLoading;  // without it, late answers are dropped
    std::shared_ptr<HttpExchange> mExchange;
    int mPlayCount = 0;
};
