/*
 * Runs the page's clock and everything that follows it. `OnFrame` adds up the time and calls
 * `SetTime`, which first checks whether the page is over and then passes the time to narration,
 * texts, videos and tracks. A paused page still counts as playing, so it takes both flags to tell
 * whether it runs. `Hold` works on top of this: a held page doesn't start, but remembers in
 * `mPlaysLater` that it should. Loops that call into layers or effects use a copy of the list, so
 * a reaction that changes the list can't break them.
 */
#include "base/Clock.h"
#include "book_runtime/layers/VideoLayer.h"
#include "book_runtime/player/AudioEffect.h"
#include "book_runtime/player/Book.h"
#include "book_runtime/player/BookSettings.h"
#include "book_runtime/player/Config.h"
#include "book_runtime/player/Page.h"
#include "book_runtime/player/Track.h"
#include "book_runtime/text/TextLayer.h"
#include "scene/SceneObject.h"

void Page::OnFrame() {
    // Comes before the return below, since a page has to finish loading even when it isn't playing
    // yet.
    if (mIsLoading && IsLoadingFinished()) OnLoaded();
    if (!mIsPlaying || mIsPaused) return;

    const float delta = Clock::GetDelta();
    // Once the page is over its clock stands still, but the layers below still get their delta and
    // go on moving.
    if (!mIsFinished) {
        mCurrentTime += delta;
        mElapsedTime += delta;
        mLastElapsedTime = mElapsedTime;
    }
    for (const auto& layer : std::vector(mLayers)) {
        if (layer) layer->UpdateDeltaTime(delta);
    }
    // An animation that ended may have turned the page.
    if (mIsPlaying && !mIsPaused && !mIsFinished) SetTime(mCurrentTime, false);
}

bool Page::IsPlayedWith() const {
    return std::ranges::any_of(mLayers, [](const Ref<Layer>& layer) { return layer && layer->IsCarried(); });
}

// A page with a game, or without data, has length 0. The delay is added only for a narrated page
// that asks for it: 20 seconds become 23 when there is no `Config` to say otherwise.
float Page::GetLength() const {
    if (!mData || HasGame()) return 0;
    const float endDelay = Config::Instance ? Config::Instance->mPageEndDelay : 3;
    return mData->length + (HasNarration() && mData->hasenddelay ? endDelay : 0);
}

void Page::SetTime(float aTime, bool aJumping) {
    // Worked out anew on each call, so a jump back before the end makes the page unfinished again.
    // A length of 0 never ends by time, and a figure being carried puts the end off.
    mIsFinished = !HasGame() && mData->length > 0 && mCurrentTime >= GetLength() && !IsPlayedWith();
    if (mIsFinished) {
        for (TextLayer* text : GetTextLayers()) text->ClearHighlight();
        // Returns before the time is passed on, so tracks stay as they were last set. `OnFrame`
        // doesn't call again while the page is finished, so it doesn't repeat the event.
        return EventPageFinished();
    }
    if (mAudioNarration) mAudioNarration->SetTime(mCurrentTime);
    for (const auto& layer : std::vector(mLayers)) {
        if (auto text = layer.As<TextLayer>()) text->SetHighlight(aTime, aJumping);
        // Videos are moved only by jumps, not by each frame. One without autoplay goes back to its
        // start.
        if (auto video = layer.As<VideoLayer>(); video && aJumping) {
            video->JumpToTime(video->GetVariableValue<bool>(Xml::VariableType::Autoplay) ? aTime : 0);
        }
    }
    // Those who turn the pages themselves, or still play, go on looking at what the end of this one shows.
    const bool isKeptInView = !HasGame() && mData->length > 0 && aTime >= mData->length &&
                              (!BookSettings::GetTurnPage() || IsPlayedWith());
    // With a length of 20 and an end delay of 3, a page kept in view leaves its other tracks alone
    // from 20 on, while audio tracks still follow the clock.
    for (const auto& track : mTracks) {
        if (!isKeptInView || track->GetType() == Xml::TrackType::Audio) track->SetTime(aTime, aJumping);
    }
    OnTimeChanged();
}

void Page::OnTimeChanged() { EventTimeChanged(mCurrentTime); }

// `mCurrentTime` has to be set first, because `SetTime` checks for the end by it and not by its
// argument.
void Page::JumpToTime(float aTime) {
    mCurrentTime = aTime;
    SetTime(aTime, true);
}

// Serves both as first start and as return from a pause.
void Page::Play() {
    if (mIsHeld) {
        mPlaysLater = true;
        return;
    }
    mIsPlaying = true;
    for (const auto& layer : std::vector(mLayers)) {
        if (!layer || layer->IsLocked()) continue;
        if (layer->GetInteractionType() != Layer::InteractType::Disabled) layer->SetInteractionEnabled(true);
    }
    for (const auto& effect : std::vector(mAudioEffects)) {
        if (!effect) continue;
        // Autoplay effects that aren't playing are started; the rest are only resumed.
        effect->GetData() && effect->GetData()->autoplay && !effect->IsPlaying() ? effect->Play()
                                                                                 : effect->Resume();
    }
    if (mAudioNarration && !mIsFinished) mAudioNarration->Play();
    // Reads and clears the pause in one step, so that a start and a return raise different events.
    if (std::exchange(mIsPaused, false)) {
        EventPageResume();
    } else {
        EventPagePlay();
    }
    ShowTextVariant();
}

void Page::Pause() {
    // Cleared even when nothing is playing, so that a pause during a hold cancels the play that
    // was to follow it.
    mPlaysLater = false;
    if (!mIsPlaying) return;
    // Before the pause, in which a piece under the finger could no longer end what it has begun.
    for (const auto& layer : std::vector(mLayers)) {
        if (layer && layer->GetInteractionType() != Layer::InteractType::Disabled)
            layer->SetInteractionEnabled(false);
    }
    mIsPaused = true;
    if (mAudioNarration) mAudioNarration->Pause();
    for (const auto& effect : std::vector(mAudioEffects)) {
        if (effect) effect->Pause();
    }
    EventPagePause();
}

void Page::Resume() {
    // Goes through `Play`, so on a held page this too is only remembered.
    if (mIsLoaded && mIsPlaying && mIsPaused) Play();
}

// The order matters. `Pause` clears `mPlaysLater`, so it is set only afterwards, and `mIsHeld` is
// cleared before `Play`, which would otherwise just put itself off again. Repeating the same value
// does nothing, which keeps the remembered state.
void Page::Hold(bool aIsHeld) {
    if (mIsHeld == aIsHeld) return;
    const bool isRunning = mIsPlaying && !mIsPaused;
    if (aIsHeld && isRunning) Pause();
    mIsHeld = aIsHeld;
    if (aIsHeld) {
        mPlaysLater = isRunning;
    } else if (std::exchange(mPlaysLater, false)) {
        Play();
    }
}

void Page::Stop(bool aFinished) {
    mIsPlaying = mIsPaused = mIsFinished = false;
    mCurrentTime = 0;
    for (const auto& layer : std::vector(mLayers)) {
        if (!layer) continue;
        if (layer->GetInteractionType() != Layer::InteractType::Disabled) layer->SetInteractionEnabled(false);
        if (auto text = layer.As<TextLayer>()) text->ClearHighlight();
        layer->ResetInteraction();
        layer->ResetTransform();
        layer->SetActive(layer->IsStartActive());
    }
    // Actions may have moved layers to the front or back while the page played.
    RefreshLayerOrder();
    for (const auto& effect : std::vector(mAudioEffects)) {
        if (effect) effect->Stop();
    }
    (aFinished ? EventPageFinished : EventPageStop)();
}

void Page::StopPassingSounds() {
    for (AudioEffect* sound : GetPassingSounds()) sound->Stop();
}

// Reading settings

void Page::EnableNarration(bool aEnable) {
    mCanNarrate = aEnable;
    // Muted rather than stopped, so `SetTime` can keep it in step with the clock and it can be
    // heard again at the right place.
    if (mAudioNarration) mAudioNarration->SetMuted(!aEnable);
}

void Page::EnableWordTooltip(bool aEnable) {
    for (TextLayer* text : GetTextLayers()) text->SetWordTooltipsEnabled(aEnable);
}

void Page::SetCanHighlight(bool aCanHighlight) {
    mCanHighlight = aCanHighlight;
    for (TextLayer* text : GetTextLayers()) text->SetHighlightEnabled(aCanHighlight);
}

void Page::EnableHiglighting(bool aEnable) {
    SetCanHighlight(aEnable);
    if (!aEnable) return;
    TextLayer* chosen = nullptr;
    float time = mCurrentTime;
    for (TextLayer* text : GetTextLayers()) {
        // Each text found moves `time` to its end, so a later one replaces it only if it begins
        // before that and ends after it: at 5, a text from 2 to 8 gives way to one from 4 to 10.
        if (text->GetFirstHighlightTime() < time && text->GetLastHighlightTime() > time) {
            chosen = text;
            time = text->GetLastHighlightTime();
        }
    }
    if (!chosen) return;
    chosen->SetHighlight(mCurrentTime, true);
    for (TextLayer* text : GetTextLayers()) {
        if (text != chosen) text->ClearHighlight();
    }
}

void Page::ShowTextVariant() {
    if (!Book::Instance) return;
    const auto type =
        Book::UseSyllabication() ? TextLayer::TextType::SyllableText : TextLayer::TextType::NormalText;
    SetTextType(static_cast<int>(type));
}

void Page::SetTextType(int aType) {
    // A page with a game shows normal text whatever the settings say.
    const auto type = HasGame() ? TextLayer::TextType::NormalText : static_cast<TextLayer::TextType>(aType);
    for (TextLayer* text : GetTextLayers()) text->UpdateVisibilityByType(type);
}

// Of the layers of one text variant, only one shows a highlight at a time.
void Page::OnTextHighlightChanged(Layer* aLayer) {
    if (!mCanHighlight) return;
    const int variant = aLayer->GetVariableValue<int>(Xml::VariableType::TextType);
    for (TextLayer* text : GetTextLayers()) {
        const int other = text == aLayer ? variant : text->GetVariableValue<int>(Xml::VariableType::TextType);
        // A variant of 0 or less goes with all others: a highlight in variant 1 clears texts of 0
        // and 1 and leaves those of 2.
        if (text != aLayer && (other <= 0 || other == variant)) text->ClearHighlight();
    }
}
