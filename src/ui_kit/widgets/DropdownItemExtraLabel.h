#pragma once

#include "scene/Component.h"

class Text;

// Leaves another label its first word and shows the rest in the `Text` of its own object: "+44" and " United
// Kingdom".
class DropdownItemExtraLabel : public Component {
public:
    void Describe(Fields& fields) override;

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    Ref<Text> mParentLabel;
    Ref<Text> mMyLabelText;
};
