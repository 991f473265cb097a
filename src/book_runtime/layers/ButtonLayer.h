#pragma once

#include <array>

#include "book_runtime/layers/CaptionedLayer.h"

class HorizontalLayout;
class SizeFitter;

// A button with a look for each of its states, which follows the touches on it.
class ButtonLayer : public CaptionedLayer {
public:
    enum class State { Normal, Active, Disabled };

    // One state's picture, on a child of the button named like the state.
    class StateContent {
    public:
        StateContent() = default;
        explicit StateContent(const SceneObject& aObject);

        bool hasResource = false;  // a picture of its own
        Color textcolor{0, 0, 0, 1};

        std::shared_ptr<Sprite> GetSprite() const;
        void SetSprite(std::shared_ptr<Sprite> aSprite);
        void SetAlpha(float aAlpha);  // without a picture always 0
        void SetImageType(Image::Type aType);
        void SetColor(Color aColor);       // kept and shown
        void SetImageColor(Color aColor);  // only shown
        Color GetColor() const { return mColor; }

    private:
        Ref<Image> mImage;
        Ref<CanvasGroup> mGroup;
        Color mColor;
    };

    void Describe(Fields& fields) override;

    void Load(Page* aPage, std::shared_ptr<Xml::Layer> aData) override;
    Vec2 GetDefaultSize() const override;
    void UpdateFromVariable(Xml::VariableType aType) override;
    void SetInteractionEnabled(bool aIsEnabled) override;

    State GetState() const { return mCurrentState; }
    void SetState(State aState);  // fades over
    void OnStateChanged(State aState, bool aForce);
    void DebugDisable() { OnStateChanged(State::Disabled, false); }
    void SetStateColor(State aState, Color aColor);  // until it is reset; the button's own colour is kept
    void ResetStateColor(State aState);
    void AdjustSpriteBorders();
    void AdjustingTiling();
    Event<State> EventStateChanged;

protected:
    void OnFrame() override;
    void LoadResource(const std::string& aGuid, int aIndex) override;
    void LoadFinished() override;
    SceneObject* GetCaptionContent() const override;
    Color GetArabicColor(const TextMeasuresAdapter&) const override { return GetColor(); }

private:
    void OnInteractStart(Layer*) { SetState(State::Active); }
    void OnInteractEnd(Layer*) { SetState(State::Normal); }
    void ApplyPadding();
    void ApplyFit();
    void ReadStateColors();
    void Fade();
    void ShowState(State aState);
    void ShareNormalSprite();
    StateContent& GetContent(State aState) { return mStates[static_cast<std::size_t>(aState)]; }

    std::array<StateContent, 3> mStates;
    State mCurrentState = State::Normal;
    State mTargetState = State::Normal;
    float mFadeTime = 0.5f;  // seconds; 0 changes at once
    float mFadeTimer = 0;
    bool mIsFading = false;
    Ref<HorizontalLayout> mLayoutGroup;
    Ref<SizeFitter> mFitter;
};
