/*
 * Drives one layer or audio effect of a page by the timed keys of a track. `SetTime` looks for the
 * key that covers the time: on entering one it calls `Activate`, inside one it calls `Update` each
 * time, and outside the keys it calls `Deactivate`. What these do depends on the track's type, and
 * without a target they leave the page alone. `Reset` returns the target to its state before
 * playing.
 */
#include "book_runtime/player/Track.h"

#include <limits>

#include "book_runtime/layers/ImageLayer.h"
#include "book_runtime/layers/VideoLayer.h"
#include "book_runtime/player/AudioEffect.h"
#include "book_runtime/player/Book.h"
#include "book_runtime/player/Page.h"
#include "book_runtime/text/TextLayer.h"

namespace {

// A pose of a single key has no length.
float Wrap(float time, float length) { return length > 0 ? std::fmod(time, length) : 0; }

// Without a book, highlighting counts as wanted.
bool IsHighlightWanted() { return !Book::Instance || Book::IsHiglightingEnabled(); }

}  // namespace

Track::Track(Page* aPage, std::shared_ptr<Xml::Track> aData)
    : mPage(aPage), mData(std::move(aData)), mGuid(mData->guid) {
    aPage->EventPagePlay.Add(this, &Track::OnPlay);
    // Has to come before `Reset`, which does nothing without a target.
    LoadTarget();
    Reset();
}

void Track::LoadTarget() {
    mTargetLayer = nullptr;
    mTargetEffect = nullptr;
    // At most one of the two targets is set, and the track's type decides which. That is why
    // `HasTarget` is enough of a check before the switches below use the one that fits their type.
    if (GetType() == Xml::TrackType::Audio) {
        mTargetEffect = mPage->GetAudioEffect(mData->target);
    } else if (mData->CanAdjustLength()) {
        mTargetLayer = mPage->GetLayer(mData->target);
    }
    EventTargetLoaded(mGuid);
}

bool Track::HasTarget() const { return mTargetLayer || mTargetEffect; }

void Track::SetTime(float aTime, bool aJump) {
    // While the layer is interacting, the track leaves it alone and keeps its own key and time as
    // they were.
    if (mTargetLayer && mTargetLayer->IsInteracting()) return;

    mActiveKey = mLastKey = -1;
    for (int i = 0; i < std::ssize(mData->keys) && mActiveKey < 0; ++i) {
        const auto& key = *mData->keys[static_cast<std::size_t>(i)];
        // A key covers its start but not its end: with start 2 and length 3 it is active from 2 to
        // just below 5, and at 5 it is the last key passed. The search stops at the first key that
        // covers the time.
        if (aTime >= key.start + key.length) {
            mLastKey = i;
        } else if (aTime >= key.start) {
            mActiveKey = i;
        }
    }
    // Counted from the start of the active key: at 6 a key that starts at 4 gives 2. Outside the
    // keys it is the unchanged time.
    mTrackTime = mActiveKey < 0 ? aTime : aTime - GetActiveKey().start;

    if (mActiveKey < 0) return Deactivate();
    // When one key follows directly on another, the track stays active and only `Update` sees the
    // change of key.
    if (!mIsActive) Activate();
    Update(aJump);
}

void Track::Activate() {
    mIsActive = true;
    if (!HasTarget()) return;
    switch (GetType()) {
        case Xml::TrackType::Activation:
            mTargetLayer->SetActive(true);
            break;
        case Xml::TrackType::Animation:
            mTargetLayer->SetAnimation(GetActiveKey().value, mTrackTime);
            break;
        case Xml::TrackType::Video:
            if (auto video = mTargetLayer.As<VideoLayer>()) video->OnTimelineActivate();
            break;
        case Xml::TrackType::EnableHighlight:
            if (auto text = mTargetLayer.As<TextLayer>(); text && mPage->CanHighlight()) {
                text->SetHighlightEnabled(IsHighlightWanted());
            }
            break;
        default:
            break;  // the others do all they do on every update
    }
    EventActivate(mGuid);
}

void Track::Update(bool aJump) {
    if (!HasTarget()) return;
    switch (GetType()) {
        case Xml::TrackType::Activation:
            // Something else may have hidden the layer since the key began.
            if (!mTargetLayer->IsActive()) mTargetLayer->SetActive(true);
            break;
        case Xml::TrackType::Animation:
            if (const auto animation = mTargetLayer->GetAnimation(GetActiveKey().value)) {
                // An animation shorter than its key repeats: at 5 an animation of length 2 stands
                // at 1.
                const bool isPast = mTrackTime > animation->length;
                mTargetLayer->SetAnimation(animation->guid,
                                           isPast ? Wrap(mTrackTime, animation->length) : mTrackTime);
            }
            break;
        case Xml::TrackType::Audio:
            // Setting the time on a page that is stopped or paused must not start the sound.
            if (mPage->IsPlaying() && !mPage->IsPaused()) {
                mTargetEffect->IsPlaying() ? mTargetEffect->Resume() : mTargetEffect->Play();
                const float length = mTargetEffect->GetLength();
                // A sound shorter than its key repeats as well: 7 into a sound of length 3 is 1.
                mTargetEffect->SetTime(mTrackTime > length ? Wrap(mTrackTime, length) : mTrackTime);
            }
            break;
        case Xml::TrackType::Interaction:
            if (!mTargetLayer->IsInteractionEnabled()) mTargetLayer->SetInteractionEnabled(true);
            break;
        case Xml::TrackType::Video:
            // The position is set only on a jump; ordinary updates leave the video to run.
            if (auto video = mTargetLayer.As<VideoLayer>(); video && aJump) video->JumpToTime(mTrackTime);
            break;
        case Xml::TrackType::EnableHighlight:
        case Xml::TrackType::DisableHighlight:
            if (auto text = mTargetLayer.As<TextLayer>(); text && mPage->CanHighlight()) {
                const bool isEnabled = GetType() == Xml::TrackType::EnableHighlight;
                if (text->IsHighlightEnabled() != isEnabled) text->SetHighlightEnabled(isEnabled);
            }
            break;
        case Xml::TrackType::ImageAnimation:
            if (auto image = mTargetLayer.As<ImageLayer>()) image->SetPlaying(true);
            break;
    }
    EventUpdate(mGuid);
}

// Runs on every `SetTime` outside the keys, not just on leaving one, so each case must bear
// repetition. Only the event is limited to the moment of leaving, by `mIsActive`.
void Track::Deactivate() {
    if (!HasTarget()) return;
    switch (GetType()) {
        case Xml::TrackType::Activation:
            mTargetLayer->SetActive(false);
            break;
        case Xml::TrackType::Animation:
            ShowAnimationOutsideKeys();
            break;
        case Xml::TrackType::Audio:
            if (mTargetEffect->IsPlaying()) mTargetEffect->Stop();
            break;
        case Xml::TrackType::Interaction:
            mTargetLayer->SetInteractionEnabled(false);
            break;
        case Xml::TrackType::Video:
            if (auto video = mTargetLayer.As<VideoLayer>()) video->OnTimelineDeactivate();
            break;
        case Xml::TrackType::EnableHighlight:
        case Xml::TrackType::DisableHighlight:
            if (auto text = mTargetLayer.As<TextLayer>(); text && mPage->CanHighlight()) {
                // Outside its keys an enabling track turns the highlight off, while a disabling
                // one turns it back on if it is wanted.
                const bool isEnabled = GetType() == Xml::TrackType::DisableHighlight && IsHighlightWanted();
                if (text->IsHighlightEnabled() != isEnabled) text->SetHighlightEnabled(isEnabled);
            }
            break;
        case Xml::TrackType::ImageAnimation:
            if (auto image = mTargetLayer.As<ImageLayer>()) image->SetPlaying(false);
            break;
    }
    if (!mIsActive) return;
    mIsActive = false;
    EventDeactivate(mGuid);
}

// The end state of the key passed last, or the state before the first one. An animation that an action
// started goes on.
void Track::ShowAnimationOutsideKeys() {
    if (mTargetLayer->IsPlayingAnimation() || mData->keys.empty()) return;
    // No key has been passed yet, so the first key's animation is shown at its beginning.
    if (mLastKey < 0) return mTargetLayer->SetAnimation(mData->keys.front()->value, 0);

    const auto& key = *mData->keys[static_cast<std::size_t>(mLastKey)];
    const auto animation = mTargetLayer->GetAnimation(key.value);
    if (!animation) return;
    const float rest = Wrap(key.length, animation->length);
    // A key that holds whole rounds leaves a rest of 0, which would show the beginning. With an
    // animation of length 2, a key of length 5 ends at 1, but one of length 4 ends at 2, not 0. A
    // key without length stays at 0.
    const bool isWhole = rest < std::numeric_limits<float>::min() && key.length > 0;
    mTargetLayer->SetAnimation(animation->guid, isWhole ? animation->length : rest);
}

void Track::Reset() {
    // Cleared without `EventDeactivate`, so listeners don't hear of a reset.
    mIsActive = false;
    if (!HasTarget()) return;
    switch (GetType()) {
        case Xml::TrackType::Activation:
            // Back to the layer's own start state, whereas `Deactivate` hides it.
            mTargetLayer->SetActive(mTargetLayer->IsStartActive());
            break;
        case Xml::TrackType::Animation:
            if (!mData->keys.empty()) mTargetLayer->SetAnimation(mData->keys.front()->value, 0);
            break;
        case Xml::TrackType::Audio:
            mTargetEffect->Stop();
            break;
        case Xml::TrackType::Interaction:
            mTargetLayer->SetInteractionEnabled(mTargetLayer->GetInteractionType() !=
                                                Layer::InteractType::Disabled);
            break;
        case Xml::TrackType::Video:
            if (auto video = mTargetLayer.As<VideoLayer>()) video->StopVideo();
            break;
        case Xml::TrackType::EnableHighlight:
        case Xml::TrackType::DisableHighlight:
            if (auto text = mTargetLayer.As<TextLayer>()) {
                text->SetHighlightEnabled(GetType() == Xml::TrackType::DisableHighlight &&
                                          IsHighlightWanted());
            }
            break;
        case Xml::TrackType::ImageAnimation:
            if (auto image = mTargetLayer.As<ImageLayer>()) image->SetPlaying(false);
            break;
    }
}
