#pragma once

#include "scene/Component.h"

// Passes opacity, interactability and pointer blocking down to all that is below.
class CanvasGroup final : public Component {
public:
    void Describe(Fields& fields) override;

    float GetAlpha() const { return mAlpha; }
    void SetAlpha(float alpha);
    bool IsInteractable() const { return mIsInteractable; }
    void SetInteractable(bool isInteractable) { mIsInteractable = isInteractable; }
    bool IsBlockingPointers() const { return mIsBlockingPointers; }
    void SetBlockingPointers(bool isBlocking);

    // What all groups above an object and on it come to.
    static float AlphaOf(const SceneObject& object);
    static bool IsInteractable(const SceneObject& object);
    static bool IsBlockingPointers(const SceneObject& object);

protected:
    void OnFieldsSet() override { SetDirty(); }

private:
    void SetDirty();

    float mAlpha = 1;
    bool mIsInteractable = true;
    bool mIsBlockingPointers = true;
};
