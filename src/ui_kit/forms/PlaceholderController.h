#pragma once

#include "base/Align.h"
#include "scene/Component.h"
#include "screens/layout/IMobileRefreshEvent.h"
#include "ui/Keys.h"

class RectTransform;
class TextInput;

// The floating label of a text field: while the field is edited or holds text, a small copy of its
// placeholder stands above the text, which moves down.
class PlaceholderController : public Component, public IFocusHandler, public IMobileRefreshEvent {
public:
    void Describe(Fields& f) override;

    void MakeSelection();
    void ResetPlaceholder();

    void OnFocus(bool) override { MakeSelection(); }
    void OnMobileRefresh() override { MakeSelection(); }

protected:
    void OnCreate() override;
    void OnEnable() override { MakeSelection(); }
    void OnFrame() override;

private:
    bool ShouldFloat() const;
    RectTransform& GetTextArea() const;

    Vec2 mMinOffsetPlaceholderNew{26, 0};  // of the copy
    Vec2 mMaxOffsetPlaceholderNew{0, -6};
    Vec2 mMinOffsetInputText{26, 0};  // of the text below it
    Vec2 mMaxOffsetInputText{0, -35};
    float mPlaceholderFontSize = 24;
    Align mPlaceholderTextAlignment = Align::UpperLeft;
    bool mIsFloating = true;  // false where there is room for one line only

    Ref<TextInput> mInputField;  // none unless it has a label and a placeholder
    Ref<SceneObject> mUpperPlaceholder;
    Vec2 mMinOffsetOriginal;
    Vec2 mMaxOffsetOriginal;
};
