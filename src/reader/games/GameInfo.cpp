/*
 * Runs the window that explains a game's task. Load gives it the page and the text; once the
 * animator reports that it is shown, the task is spoken, and the end of the voice starts a delayed
 * Hide. Hide tells listeners at once but only starts the animation: the object is switched off in
 * a later frame, when the state is "hidden".
 */
#include "reader/games/GameInfo.h"

#include "animation/Animator.h"
#include "book_runtime/player/AudioEffect.h"
#include "book_runtime/player/BookSettings.h"
#include "book_runtime/player/Config.h"
#include "reader/games/GameText.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Button.h"

REGISTER_COMPONENT(GameInfo);

void GameInfo::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("textInfo", mTextInfo)("buttonClose", mButtonClose)("backgroundClose", mBackgroundClose);
    fields.Operation("Hide", &GameInfo::Hide);
}

void GameInfo::OnCreate() {
    mAnimator = GetObject().Get<Animator>();
    for (const auto& button : {mButtonClose, mBackgroundClose}) {
        if (button) button->onClick.Add(this, &GameInfo::Hide);
    }
}

void GameInfo::Load(Page* aPage) {
    mPage = aPage;
    GameText::Show(mTextInfo, *aPage, aPage->GetData()->GameDescription());
}

void GameInfo::OnEnable() {
    // A trigger left from the last closing would hide the window as soon as it opens.
    mAnimator->ResetTrigger("hide");
    mWasOpened = false;
}

void GameInfo::OnFrame() {
    if (mAnimator->GetState() == "hidden") return GetObject().SetActive(false);
    // The state stays "shown" for many frames; the exchange lets only the first of them start the
    // voice.
    if (mAnimator->GetState() == "shown" && !std::exchange(mWasOpened, true)) OnOpened();
}

void GameInfo::OnOpened() {
    // Without narration or a sound no delayed call is made, and the window stays until something
    // calls Hide.
    if (!mPage || !BookSettings::GetGameNarration()) return;
    mEffect = mPage->GetAudioEffect(mPage->GetData()->gamefxdesc);
    if (!mEffect) return;
    mEffect->EventStop.Add(this, &GameInfo::OnEffectStopped);
    mEffect->Play();
}

void GameInfo::OnEffectStopped() {
    mEffect->EventStop.Remove(this, &GameInfo::OnEffectStopped);
    CallLater("Hide", Config::Instance ? Config::Instance->mGameInfoCloseDelay : 2);
}

void GameInfo::Hide() {
    StopSpeaking();
    // A window closed before it was fully shown must not begin to speak afterwards.
    mWasOpened = true;
    mAnimator->SetTrigger("hide");
    EventClosed();
}

// A voice that was only paused would go on with the page.
void GameInfo::StopSpeaking() {
    // A call still waiting could otherwise close the window after it has been opened again.
    CancelCalls("Hide");
    const Ref<AudioEffect> effect = std::exchange(mEffect, nullptr);
    if (!effect) return;
    // The listener goes before the voice stops. Otherwise the stop could reach OnEffectStopped,
    // which uses mEffect, already null here, and would plan another Hide.
    effect->EventStop.Remove(this, &GameInfo::OnEffectStopped);
    effect->Stop();
}
