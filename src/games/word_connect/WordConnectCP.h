#pragma once

#include "base/Color.h"
#include "scene/Component.h"

class Button;
class Image;
struct WordConnectData;

// The panel of the wheel: it flashes after a wrong word, and has the control that shuffles the letters, which
// goes away while they are being connected.
class WordConnectCP : public Component {
public:
    void Describe(Fields& fields) override;

    void Init(const WordConnectData& aData);
    void WrongFade();
    void ShuffleHide();
    void ShuffleShow();

protected:
    void OnFrame() override;

private:
    struct Fade {
        Color originalColor;
        Color targetColor;
        float pos = 0;        // 0: original, 1: target
        bool isFade = false;  // towards the target

        void Update(Image* targetImage, float speed, bool autoFadeOut);
    };

    Fade mBackground;
    Fade mShuffle;

    // Of the template; speeds are parts of the way in a second
    Ref<Image> background;
    Ref<Image> shuffle;
    Ref<Button> shuffleButton;
    float bgFadeSpeed = 6;
    float shuffleFadeSpeed = 6;
};
