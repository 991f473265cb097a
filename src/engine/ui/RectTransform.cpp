#include "ui/RectTransform.h"
#include "scene/ComponentType.h"
REGISTER_COMPONENT(RectTransform);
void RectTransform::Describe(Fields& f) { Component::Describe(f); f("anchoredPosition", mAnchoredPosition)("sizeDelta", mSizeDelta); }
Vec2 RectTransform::GetSizeDelta() const { return mSizeDelta; }
Vec2 RectTransform::GetAnchoredPosition() const { return mAnchoredPosition; }
void RectTransform::SetAnchors(Vec2 a, Vec2 b) { mAnchorMin=a; mAnchorMax=b; }
void RectTransform::SetPivot(Vec2 a) { mPivot=a; }
void RectTransform::SetSizeDelta(Vec2 a) { mSizeDelta=a; }
void RectTransform::SetAnchoredPosition(Vec2 a) { mAnchoredPosition=a; }
void RectTransform::SetScale(Vec2 a) { mScale=a; }
void RectTransform::SetRotation(float a) { mRotation=a; }
RectTransform::Place RectTransform::GetPlace() const { return {}; }
void RectTransform::SetPlace(const Place&) {}
void RectTransform::OnEnable() {}
void RectTransform::OnDisable() {}
void RectTransform::OnDestroy() {}
void RectTransform::OnFieldsSet() {}
void RectTransform::OnPlaceChanged() {}
void RectTransform::OnComponentsChanged() {}
