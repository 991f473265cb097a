#pragma once

#include "scene/Component.h"

// One of several choices: a click selects it, and whoever owns the group deselects the others.
class SelectableButton : public Component {
public:
    Event<SelectableButton*> EventClicked;  // before it is selected

    void Describe(Fields& f) override;

    bool IsSelected() const;
    void SetSelected(bool isSelected);

protected:
    void OnStart() override;

private:
    void OnPress();

    Ref<SceneObject> mRootDeselected;
    Ref<SceneObject> mRootSelected;
};
