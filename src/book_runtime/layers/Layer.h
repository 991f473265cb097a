#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "book_runtime/document/BookDocument.h"
#include "scene/Component.h"
#include "ui/PointerEvents.h"

class CanvasGroup;
class Page;
class Rotation;
class Texture;

// One visual element of a page. The base class has what all kinds share: record and page, visible state,
// transform, resources by index, touch interaction, event actions, variables and keyframe animation.
//
// Its source files: Layer.cpp (state, transform, resources), LayerInteraction.cpp, LayerActions.cpp (events
// and variables), LayerAnimationPlayback.cpp.
class Layer : public Component,
              public IPointerDownHandler,
              public IPointerUpHandler,
              public IPointerEnterHandler,
              public IPointerExitHandler,
              public IBeginDragHandler,
              public IDragHandler,
              public IEndDragHandler {
public:
    enum class LayerType { Video, Image, Text, Button, Card };
    enum class InteractType { Disabled, Press, Hold, DragAndDrop };
    enum class TransformType { Active, Position, Rotation, Pivot, Size, Scale };

    using Callback = Event<>;
    using LayerCallback = Event<Layer*>;
    using AnimationCallback = Event<Layer*, std::string>;

    // Resource index of the pre-rendered image of right-to-left text.
    static constexpr int ArabicResourceIndex = 5;

    void Describe(Fields& fields) override;

    // Loading
    virtual void Load(Page* aPage, std::shared_ptr<Xml::Layer> aData);
    virtual void OnPageLoaded();
    virtual void Reset() {}
    bool IsLoading() const { return mIsLoading; }
    bool IsLoaded() const { return mIsLoaded; }
    Callback EventLoaded;
    Callback EventResourceLoaded;

    // Record
    Page* GetPage() const { return mPage.Get(); }
    void SetPage(Page* aPage);
    const std::string& GetGuid() const { return mData->guid; }
    const std::shared_ptr<Xml::Layer>& GetData() const { return mData; }
    std::string GetLayerGuid() const;  // "" without a record
    std::string GetLayerName() const;
    void SetLayerName(const std::string& aName);
    LayerType GetType() const;
    void SetType(LayerType aType);
    int GetSiblingIndex() const;  // as the record says
    void SetSiblingIndex(int aIndex);
    bool CanUserDelete() const { return mCanUserDelete; }
    void SetUserDelete(bool aCanDelete) { mCanUserDelete = aCanDelete; }
    // Hooks for an editor.
    virtual void Select() {}
    virtual void Deselect() {}

    // Visible state. Setting it raises the event and runs the actions every time, changed or not.
    virtual bool IsActive() const { return mIsActive; }
    virtual void SetActive(bool aIsActive);
    bool IsStartActive() const;
    void SetStartActive(bool aIsActive);
    LayerCallback EventActivated;
    LayerCallback EventDeactivated;

    // Transform. Every setter raises `EventTransformChanged`.
    CanvasGroup& GetCanvasGroup() const { return *mCanvasGroup; }
    Vec2 GetPosition() const;  // on the screen
    void SetPosition(Vec2 aPosition);
    Vec2 GetLocalPosition() const;
    void SetLocalPosition(Vec2 aPosition);
    Vec2 GetAnchoredPosition() const;
    void SetAnchoredPosition(Vec2 aPosition);
    float GetRotation() const;
    void SetRotation(float aDegrees);
    Vec2 GetPivot() const;
    void SetPivot(Vec2 aPivot);
    Vec2 GetScale() const;
    void SetScale(Vec2 aScale);
    Vec2 GetSize() const;
    void SetSize(Vec2 aSize);
    virtual Vec2 GetDefaultSize() const { return {100, 100}; }
    virtual void ResetTransform();  // back to the record
    void UpdateFromTransform();     // into the record
    void UndoAnimations();          // the place, and the colour that they found
    Event<Layer*, TransformType> EventTransformChanged;

    virtual Color GetColor() const { return mColor; }
    virtual void SetColor(Color aColor) { mColor = aColor; }

    // Resources by index; "" where there is none.
    std::string GetResourceGuid(int aIndex) const;
    void SetResource(const std::string& aGuid, int aIndex);
    void ClearResource(const std::string& aGuid);
    void ResetResources();

    // Interaction. A piece that was dropped on its target follows it until its interaction is reset or
    // enabled again.
    virtual bool IsInteractionEnabled() const { return mInteractEnabled; }
    virtual void SetInteractionEnabled(bool aIsEnabled);
    virtual InteractType GetInteractionType() const;
    virtual void SetInteractionType(InteractType aType);
    int GetInteractionLimit() const;
    void SetInteractionLimit(int aLimit);
    Layer* GetInteractionTarget() const { return mInteractTarget.Get(); }
    void SetInteractionTarget(Layer* aTarget);
    bool IsInteracting() const { return mIsInteracing; }
    bool IsCarried() const { return mIsCarried; }
    bool IsPlaced() const { return mIsPlaced; }
    // For games that count placed pieces: the page doesn't free this one when it plays on.
    void LockWhenPlaced() { mLocksWhenPlaced = true; }
    bool IsLocked() const { return mIsPlaced && mLocksWhenPlaced; }
    bool IsInteractSuccessful() const { return mInteractSuccessful; }
    void SetInteractSuccessful(bool aIsSuccessful) { mInteractSuccessful = aIsSuccessful; }
    virtual void StopInteraction();
    virtual void ResetInteraction();
    static bool IsVectorInside(const RectTransform& aRect, Vec2 aScreenPoint);
    bool IsAboveLayer(const Layer* aTarget) const;
    void ValidateEndDrag(Layer* aTarget);
    bool HasLanded() const;  // and was neither taken up nor moved on since
    LayerCallback EventPointerDown;
    LayerCallback EventPointerUp;
    LayerCallback EventPressed;
    LayerCallback EventHoldStart;
    LayerCallback EventHoldEnd;
    LayerCallback EventDragStart;
    LayerCallback EventDragEnd;
    LayerCallback EventDragSuccess;
    LayerCallback EventDragFailed;
    Callback EventTargetChanged;

    void OnPointerDown(const PointerEvent& aPointer) override;
    void OnPointerUp(const PointerEvent& aPointer) override;
    void OnPointerEnter(const PointerEvent&) override {}
    void OnPointerExit(const PointerEvent& aPointer) override;
    void OnBeginDrag(const PointerEvent& aPointer) override;
    void OnDrag(const PointerEvent& aPointer) override;
    void OnEndDrag(const PointerEvent& aPointer) override;

    // Event actions of the book. A layer doesn't enter its actions of a type again while they run.
    bool HasEvent(Xml::LayerEventType aType, std::string_view aCondition = {}) const;
    void FireEventActions(Xml::LayerEventType aType);

    // Variables. Reading one that is missing adds it, empty; setting one that is missing does nothing.
    bool HasVariable(Xml::VariableType aType) const;
    bool HasVariable(std::string_view aName) const;
    Xml::Variable* GetVariable(Xml::VariableType aType, bool aCreate);
    Xml::Variable* GetVariable(std::string_view aName) const;
    template <class T>
    T GetVariableValue(Xml::VariableType aType) {
        return GetVariable(aType, true)->template Get<T>();
    }
    template <class T>
    void SetVariableValue(Xml::VariableType aType, const T& aValue, bool aUpdate) {
        if (!HasVariable(aType)) return;
        GetVariable(aType, true)->template Set<T>(aValue);
        OnVariableSet(aType, aUpdate);
    }
    virtual void UpdateFromVariable(Xml::VariableType aType);
    virtual std::string GetText();
    virtual void SetText(const std::string& aText);
    Event<Layer*, Xml::VariableType> EventVariableChanged;

    // Keyframe animation, one at a time
    void PlayAnimation(const std::string& aGuid, float aTime, float aSpeed, bool aLoop);
    void PlayAnimation(std::shared_ptr<Xml::LayerAnimation> aAnimation, float aTime, bool aLoop);
    void LoopAnimation(const std::string& aGuid);
    void SetAnimation(const std::string& aGuid, float aTime);  // poses without playing
    virtual void SetAnimationTime(float aTime);
    void StopAnimation(const std::string& aGuid, bool aSkipToEnd);
    void StopAnimation(bool aSkipToEnd);
    void UpdateDeltaTime(float aDelta);
    bool IsPlayingAnimation() const { return mIsPlayingAnimation; }
    bool HasAnimation(std::string_view aGuid) const { return GetAnimation(aGuid) != nullptr; }
    bool HasAnimationName(std::string_view aName) const;
    std::shared_ptr<Xml::LayerAnimation> GetAnimation(std::string_view aGuid) const;
    std::shared_ptr<Xml::LayerAnimation> GetAnimation(int aIndex) const;
    const Xml::ListOf<Xml::LayerAnimation>& GetAnimations() const { return mData->animations; }
    int GetAnimationCount() const { return static_cast<int>(mData->animations.size()); }
    std::vector<std::string> GetAnimationNames() const { return mData->GetAnimationNames(); }
    Xml::LayerAnimation& CreateAnimation(const std::string& aName);
    void AddAnimation(std::shared_ptr<Xml::LayerAnimation> aAnimation);
    void RemoveAnimation(const std::string& aGuid);
    AnimationCallback EventAnimationStart;
    AnimationCallback EventAnimationLooped;
    AnimationCallback EventAnimationEnd;

protected:
    void OnCreate() override;
    void OnFrame() override;

    virtual void LoadResource(const std::string& aGuid, int aIndex);
    virtual void OnResourceLoaded();
    virtual void LoadFinished();
    void StopInteractionAtEndOfFrame();
    // For kinds that load all their resources: finishes when each has reported, with or without content.
    void LoadAllResources();
    // Answered also when there is no such picture, with none.
    void LoadPicture(const std::string& aGuid, std::function<void(std::shared_ptr<Texture>)> aAnswer);

    std::shared_ptr<Xml::Layer> mData;
    bool mIsLoading = false;
    bool mIsLoaded = false;
    bool mCountsResources = false;
    int mLoadCounter = 0;  // resources that have reported
    int mLoadTarget = 0;   // and that were asked for

    bool mIsPlayingAnimation = false;
    std::string mAnimationId;
    std::shared_ptr<Xml::LayerAnimation> mAnimation;
    float mAnimationTime = 0;
    bool mAnimationLoop = false;
    std::optional<Color> mColorBeforeAnimations;

    bool mInteractEnabled = false;
    bool mIsInteracing = false;
    bool mIsCarried = false;  // until it is dropped
    int mInteractCount = 0;
    bool mInteractSuccessful = false;
    Vec2 mInteractOffset;
    Ref<Layer> mInteractTarget;
    bool mIsPlaced = false;
    bool mLocksWhenPlaced = false;
    bool mInteractStickToTarget = false;

    Color mColor{0, 0, 0, 0};

private:
    void OnVariableSet(Xml::VariableType aType, bool aUpdate);
    void BreakOffInteraction();

    Ref<Page> mPage;
    Ref<Rotation> mRotation;
    Ref<CanvasGroup> mCanvasGroup;
    bool mIsActive = true;
    bool mCanUserDelete = true;
    std::vector<Xml::LayerEventType> mRunningEvents;
};
