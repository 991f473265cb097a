#pragma once

#include "base/Color.h"
#include "scene/Component.h"

class Text;
class Toggle;

// One answer of a test, beside its `Toggle`. It is never chosen when it appears.
class AICompOptionButton : public Component {
public:
    Ref<Toggle> toggle;
    Ref<Text> textUI;
    Color selectedFontColor;
    Color unselectedFontColor;

    void Describe(Fields& f) override;

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    void PaintLabel(bool isOn);
};
