/*
 * Shows a button with a picture and a caption colour for each of the states Normal, Active and
 * Disabled. `Load` finds the child objects of the states and reads the book's variables; once the
 * pictures are there, `LoadFinished` fills the gaps and shows the normal state. `SetState` then
 * switches at once or starts a fade that `OnFrame` carries on, and both ways end in
 * `OnStateChanged`, which also settles whether the button can be touched. When a variable changes
 * later, `UpdateFromVariable` renews the part that depends on it.
 */
#include "book_runtime/layers/ButtonLayer.h"

#include "base/Clock.h"
#include "base/Logging.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/CanvasGroup.h"
#include "ui/Layout.h"
#include "ui/LineLayout.h"
#include "ui/SizeFitter.h"

REGISTER_COMPONENT(ButtonLayer);

using Xml::VariableType;

namespace {

// Names of the child objects. This array, `stateColors` and `mStates` are read with the same
// index, so they keep one order.
constexpr const char* stateNames[] = {"Normal", "Active", "Disabled"};

struct StateColors {
    VariableType background;
    VariableType text;
};
constexpr StateColors stateColors[] = {{VariableType::BgColor, VariableType::Color},
                                       {VariableType::BgColorActive, VariableType::ColorActive},
                                       {VariableType::BgColorDisabled, VariableType::ColorDisabled}};

// A part of 0.25 on the way from 0.2 to 1.0 gives 0.4. The part is not limited here; `Fade` does
// that.
Color Mix(Color from, Color to, float part) {
    const auto mix = [part](float a, float b) { return a + (b - a) * part; };
    return {mix(from.r, to.r), mix(from.g, to.g), mix(from.b, to.b), mix(from.a, to.a)};
}

}  // namespace

// The look of a state

ButtonLayer::StateContent::StateContent(const SceneObject& aObject)
    : mImage(aObject.Get<Image>()), mGroup(aObject.Get<CanvasGroup>()) {}

// A state may lack its child object or image, so the methods of this type test before use and then
// do nothing.
std::shared_ptr<Sprite> ButtonLayer::StateContent::GetSprite() const {
    return mImage ? mImage->GetSprite() : nullptr;
}

void ButtonLayer::StateContent::SetSprite(std::shared_ptr<Sprite> aSprite) {
    if (mImage) mImage->SetSprite(std::move(aSprite));
}

void ButtonLayer::StateContent::SetAlpha(float aAlpha) {
    // A state without a sprite stays invisible even when it is the current one.
    const float alpha = GetSprite() ? aAlpha : 0;
    if (mGroup && mGroup->GetAlpha() != alpha) mGroup->SetAlpha(alpha);
}

void ButtonLayer::StateContent::SetImageType(Image::Type aType) {
    if (mImage) mImage->SetType(aType);
}

void ButtonLayer::StateContent::SetColor(Color aColor) {
    // The colour is remembered so that `ResetStateColor` can return to it after a passing tint.
    mColor = aColor;
    SetImageColor(aColor);
}

void ButtonLayer::StateContent::SetImageColor(Color aColor) {
    if (mImage) mImage->SetColor(aColor);
}

// Loading

void ButtonLayer::Describe(Fields& fields) {
    CaptionedLayer::Describe(fields);
    fields("fadeTime", mFadeTime);
    fields.Value("state", &ButtonLayer::GetState).Operation("DebugDisable", &ButtonLayer::DebugDisable);
}

void ButtonLayer::Load(Page* aPage, std::shared_ptr<Xml::Layer> aData) {
    Layer::Load(aPage, std::move(aData));
    mLayoutGroup = GetObject().Get<HorizontalLayout>();
    mFitter = GetObject().Get<SizeFitter>();
    for (std::size_t i = 0; i < mStates.size(); ++i) {
        const SceneObject* child = GetObject().FindChild(stateNames[i]);
        // A missing child leaves an empty content, and the button works on without that picture.
        mStates[i] = child ? StateContent(*child) : StateContent();
    }
    ApplyPadding();
    ApplyFit();
    LoadCaption();
    ReadStateColors();
    ReadBorder();
    // A press, a hold and a drag are alike to the button: each start goes to one handler, and each
    // end to another.
    for (LayerCallback* start : {&EventDragStart, &EventHoldStart, &EventPointerDown}) {
        start->Add(this, &ButtonLayer::OnInteractStart);
    }
    for (LayerCallback* end : {&EventDragEnd, &EventHoldEnd, &EventPointerUp}) {
        end->Add(this, &ButtonLayer::OnInteractEnd);
    }
    LoadAllResources();
}

void ButtonLayer::ApplyPadding() {
    if (!mLayoutGroup) return;
    // Cuts off the fraction: 7.9 becomes 7.
    const float x = std::trunc(GetVariableValue<float>(VariableType::PaddingX));
    const float y = std::trunc(GetVariableValue<float>(VariableType::PaddingY));
    mLayoutGroup->SetPadding({x, x, y, y});
}

void ButtonLayer::ApplyFit() {
    if (!mFitter) return;
    const auto toFit = [](bool isFitting) {
        return isFitting ? SizeFitter::Fit::Preferred : SizeFitter::Fit::Unconstrained;
    };
    mFitter->SetHorizontalFit(toFit(GetVariableValue<bool>(VariableType::FitModeX)));
    mFitter->SetVerticalFit(toFit(GetVariableValue<bool>(VariableType::FitModeY)));
}

// States without colours of their own have those of the normal one, which are white unless the book says
// otherwise.
void ButtonLayer::ReadStateColors() {
    // Creates the base variables that are missing, so the fallback below has a value to read.
    for (const VariableType type : {VariableType::BgColor, VariableType::Color}) {
        if (!HasVariable(type)) GetVariable(type, true)->Set(Color());
    }
    // With only BgColor and ColorActive given, the active state takes its background from BgColor
    // and its text from ColorActive.
    for (std::size_t i = 0; i < mStates.size(); ++i) {
        const auto [background, text] = stateColors[i];
        mStates[i].SetColor(
            GetVariableValue<Color>(HasVariable(background) ? background : VariableType::BgColor));
        mStates[i].textcolor = GetVariableValue<Color>(HasVariable(text) ? text : VariableType::Color);
    }
    if (mText) mText->SetColor(mStates[0].textcolor);
}

void ButtonLayer::LoadResource(const std::string& aGuid, int aIndex) {
    mIsLoading = true;
    mIsLoaded = false;
    // Tested before the range check, which could otherwise take this index for one without a
    // picture.
    if (!aGuid.empty() && aIndex == ArabicResourceIndex) return LoadArabicResourcesIfNeeded();
    // Nothing to fetch still has to be reported as loaded, or the layer would go on waiting for
    // it.
    if (aGuid.empty() || aIndex >= std::ssize(mStates)) return OnResourceLoaded();
    LoadPicture(aGuid, [this, aIndex](std::shared_ptr<Texture> texture) {
        StateContent& content = mStates[static_cast<std::size_t>(aIndex)];
        // Has to be read before the texture is moved away. A picture that failed counts as none,
        // and `ShareNormalSprite` then fills in.
        content.hasResource = texture != nullptr;
        content.SetSprite(CreateSprite(std::move(texture)));
        OnResourceLoaded();
    });
}

void ButtonLayer::LoadFinished() {
    CaptionedLayer::LoadFinished();
    // Sprites are shared first, so that the image type and the alphas are set on the final
    // pictures.
    ShareNormalSprite();
    AdjustingTiling();
    // Forced, because the current state may already be Normal and the call would otherwise return
    // without showing anything.
    OnStateChanged(State::Normal, true);
}

SceneObject* ButtonLayer::GetCaptionContent() const { return mText ? &mText->GetObject() : nullptr; }

// The normal picture sets the size; without one it is zero.
Vec2 ButtonLayer::GetDefaultSize() const {
    const auto sprite = mStates[0].GetSprite();
    return sprite ? sprite->rect.Size() : Vec2();
}

// States

void ButtonLayer::SetState(State aState) {
    // A button that cannot be touched ignores requests, so it has to be enabled by other means
    // before it changes again.
    if (!IsInteractionEnabled() || aState == mCurrentState) return;
    // Also keeps `Fade` from dividing by zero.
    if (mFadeTime <= 0) return OnStateChanged(aState, false);
    // A new target during a fade keeps the time already run.
    if (!mIsFading) mFadeTimer = 0;
    mIsFading = true;
    mTargetState = aState;
}

void ButtonLayer::OnFrame() {
    CaptionedLayer::OnFrame();
    if (mIsFading) Fade();
}

// `mCurrentState` remains the state that is faded from until the end. With a fade time of 0.2 and
// 0.05 run, the part is 0.25: the old state has alpha 0.75, the target 0.25 and the third 0.
void ButtonLayer::Fade() {
    const float part = std::clamp(mFadeTimer / mFadeTime, 0.0f, 1.0f);
    for (const State state : {State::Normal, State::Active, State::Disabled}) {
        const float alpha = state == mCurrentState ? 1 - part : state == mTargetState ? part : 0;
        GetContent(state).SetAlpha(alpha);
    }
    if (mText)
        mText->SetColor(Mix(GetContent(mCurrentState).textcolor, GetContent(mTargetState).textcolor, part));
    // Advanced after drawing, so the first frame still shows the old state in full.
    mFadeTimer += Clock::GetDelta();
    if (mFadeTimer < mFadeTime) return;
    mIsFading = false;
    // Sets the exact final alphas, whatever part the last frame had reached.
    OnStateChanged(mTargetState, false);
}

void ButtonLayer::OnStateChanged(State aState, bool aForce) {
    if (aState == mCurrentState && !aForce) return;
    ShowState(aState);
    // Comes after `ShowState`, because `SetInteractionEnabled` looks at the new state: Active on a
    // layer with an interact type of 0 falls back to Normal at once.
    SetInteractionEnabled(aState != State::Disabled && !IsPlaced() && mData->interacttype > 0);
}

// Changes only the look and tells the listeners. It leaves the interaction alone, so
// `SetInteractionEnabled` can call it without running in a circle.
void ButtonLayer::ShowState(State aState) {
    mCurrentState = aState;
    for (const State state : {State::Normal, State::Active, State::Disabled}) {
        GetContent(state).SetAlpha(state == aState ? 1 : 0);
    }
    SetCaptionColor(GetContent(aState).textcolor);
    EventStateChanged(aState);
}

// A button under the finger would stay lit: it no longer hears that the finger lifts.
void ButtonLayer::SetInteractionEnabled(bool aIsEnabled) {
    CaptionedLayer::SetInteractionEnabled(aIsEnabled);
    if (!aIsEnabled && mCurrentState == State::Active) ShowState(State::Normal);
}

void ButtonLayer::SetStateColor(State aState, Color aColor) {
    // Tints the picture without touching the remembered colour. Values past Disabled have no
    // content and are ignored.
    if (aState <= State::Disabled) GetContent(aState).SetImageColor(aColor);
}

void ButtonLayer::ResetStateColor(State aState) {
    if (aState <= State::Disabled) GetContent(aState).SetImageColor(GetContent(aState).GetColor());
}

// Active and Disabled borrow the normal sprite when they have no picture of their own, so such
// states differ by colour alone.
void ButtonLayer::ShareNormalSprite() {
    for (const State state : {State::Active, State::Disabled}) {
        if (!GetContent(state).hasResource)
            GetContent(state).SetSprite(GetContent(State::Normal).GetSprite());
    }
}

void ButtonLayer::AdjustingTiling() {
    for (StateContent& state : mStates) state.SetImageType(ImageType());
}

// Needs the new borders from `ReadBorder` first. Sprites of own pictures are made again from their
// textures; borrowed ones are skipped and then replaced by the new normal sprite.
void ButtonLayer::AdjustSpriteBorders() {
    for (StateContent& state : mStates) {
        const auto sprite = state.GetSprite();
        if (state.hasResource && sprite) state.SetSprite(CreateSprite(sprite->texture));
    }
    ShareNormalSprite();
    AdjustingTiling();
}

void ButtonLayer::UpdateFromVariable(VariableType aType) {
    CaptionedLayer::UpdateFromVariable(aType);
    // A variable that is not there leaves the present look unchanged.
    if (!HasVariable(aType)) return;
    switch (aType) {
        case VariableType::Color:
            GetContent(State::Normal).textcolor = GetColor();
            LogInfo("Text color : " + GetVariableValue<std::string>(aType));
            break;
        case VariableType::BorderX:
        case VariableType::BorderY:
            ReadBorder();
            AdjustSpriteBorders();
            break;
        case VariableType::Tiled:
            mTiled = GetVariableValue<bool>(aType);
            AdjustingTiling();
            break;
        case VariableType::PaddingX:
        case VariableType::PaddingY:
            ApplyPadding();
            // Has the new padding take effect in the layout right away; the fit below needs the
            // same.
            Layout::Rebuild(GetRect());
            break;
        case VariableType::FitModeX:
        case VariableType::FitModeY:
            ApplyFit();
            Layout::Rebuild(GetRect());
            break;
        default:
            // Looks the type up in the colour table. A type that is in neither column changes
            // nothing here.
            for (std::size_t i = 0; i < mStates.size(); ++i) {
                const auto [background, text] = stateColors[i];
                if (aType == background) mStates[i].SetColor(GetVariableValue<Color>(aType));
                if (aType == text) mStates[i].textcolor = GetVariableValue<Color>(aType);
            }
    }
}
