#pragma once

#include "data_model/users/Child.h"

class Component;
class StringPresenter;

// The child for whom a button has opened a screen.
class ChosenChild {
public:
    void Choose(const StringPresenter* idPresenter);  // any other id than a child's changes nothing
    // Back to the dashboard when the child was removed on another device: the script's screen would go on as
    // that of a sibling.
    void LeaveWhenRemoved(Component& script);
    std::string GetId() const { return mChild ? mChild->GetId() : ""; }

private:
    Record<Model::Child> mChild;
};
