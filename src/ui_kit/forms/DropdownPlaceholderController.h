#pragma once

#include <optional>

#include "base/Align.h"
#include "scene/Component.h"
#include "screens/framework/NameCheck.h"
#include "screens/layout/IMobileRefreshEvent.h"

class Dropdown;
class Text;

// The floating label of a dropdown: its caption says what is asked for until something is chosen, and then a
// copy of it says so above the choice.
class DropdownPlaceholderController : public Component, public IMobileRefreshEvent, public INameHolder {
public:
    void Describe(Fields& f) override;
    void TellNames(NameCheck& check) const override { check.TextId(mUpperLabelText); }

    void MakeSelection();
    void ResetLabel();
    void OnMobileRefresh() override;

protected:
    void OnCreate() override;
    void OnEnable() override { OnMobileRefresh(); }
    void OnDisable() override;

private:
    Ref<Text> mLabel;
    std::string mUpperLabelText = "child_age_placeholder";
    Vec2 mMinOffsetLabelNew{26, 0};  // of the copy
    Vec2 mMaxOffsetLabelNew{26, 0};
    Vec2 mMinOffsetInputText{26, 0};  // of the caption below it
    Vec2 mMaxOffsetInputText{26, -22};
    Align mLabelTextAlignment = Align::UpperLeft;
    float mLabelFontSize = 0;  // of the copy; 0 is that of the caption
    Color mLabelColor{0, 0, 0, 1};
    std::optional<Color> mHintColor;  // of the caption while nothing is chosen

    Ref<Dropdown> mDropdown;
    Ref<SceneObject> mUpperLabel;
    bool mHasFloated = false;
};
