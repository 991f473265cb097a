/*
 * Blends two colours over time, one for the panel and one for the shuffle icon. The public methods
 * only set the direction; OnFrame moves both fades and applies the colours.
 */
#include "games/word_connect/WordConnectCP.h"

#include "base/Clock.h"
#include "draw/Image.h"
#include "games/common/MixColors.h"
#include "games/word_connect/WordConnectData.h"
#include "scene/ComponentType.h"
#include "ui/Button.h"

REGISTER_COMPONENT(WordConnectCP);

void WordConnectCP::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("background", background)("shuffleIcon", shuffle)("shuffleButton", shuffleButton)(
        "backgroundFadeSpeed", bgFadeSpeed)("shuffleFadeSpeed", shuffleFadeSpeed);
}

void WordConnectCP::Init(const WordConnectData& aData) {
    aData.cpBg.Show(background.Get());
    // Assigning a whole Fade also puts pos and isFade back to their start.
    mBackground = {aData.cpBg.color, aData.cpWrongBgColor};
    mShuffle = {aData.cplShuffleColor, aData.cplShuffleColor.WithAlpha(0)};
    if (shuffle) shuffle->SetColor(aData.cplShuffleColor);
}

void WordConnectCP::WrongFade() { mBackground.isFade = true; }

void WordConnectCP::ShuffleHide() {
    mShuffle.isFade = true;
    // The button is blocked at once, while the icon still fades.
    if (shuffleButton) shuffleButton->SetInteractable(false);
}

void WordConnectCP::ShuffleShow() {
    mShuffle.isFade = false;
    if (shuffleButton) shuffleButton->SetInteractable(true);
}

void WordConnectCP::OnFrame() {
    mBackground.Update(background.Get(), bgFadeSpeed, true);
    mShuffle.Update(shuffle.Get(), shuffleFadeSpeed, false);
}

void WordConnectCP::Fade::Update(Image* targetImage, float speed, bool autoFadeOut) {
    const float step = Clock::GetDelta() * speed;
    if (isFade) {
        pos = std::min(pos + step, 1.0f);
        // Turns a fade into a flash: at speed 6 it takes a sixth of a second there and as long
        // back. The comparison is exact because std::min returns 1 itself.
        if (pos == 1 && autoFadeOut) isFade = false;
    } else {
        pos = std::max(pos - step, 0.0f);
    }
    if (targetImage) targetImage->SetColor(MixColors(originalColor, targetColor, pos));
}
