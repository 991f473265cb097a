#pragma once

#include <algorithm>

#include "scene/Component.h"

// Passes opacity, interactability and pointer blocking down to all that is below.
class CanvasGroup final : public Component {
public:
    void Describe(Fields& fields) override;

    float GetAlpha() const { return mAlpha; }
    void SetAlpha(float alpha) { Change(mAlpha, std::clamp(alpha, 0.0f, 1.0f)); }
    bool IsInteractable() const { return mIsInteractable; }
    void SetInteractable(bool isInteractable) { mIsInteractable = isInteractable; }
    bool IsBlockingPointers() const { return mIsBlockingPointers; }
    void SetBlockingPointers(bool isBlocking) { Change(mIsBlockingPointers, isBlocking); }

    // What all groups above an object and on it come to.
    static float AlphaOf(const SceneObject& object);
    static bool IsInteractable(const SceneObject& object);
    static bool IsBlockingPointers(const SceneObject& object);

protected:
    void OnFieldsSet() override;

private:
    float mAlpha = 1;
    bool mIsInteractable = true;
    bool mIsBlockingPointers = true;
};
