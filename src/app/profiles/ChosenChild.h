#pragma once

#include "data_model/users/Child.h"

class StringPresenter;

// The child for whom a button has opened a screen.
class ChosenChild {
public:
    void Choose(const StringPresenter* idPresenter);  // any other id than a child's changes nothing
    std::string GetId() const { return mChild ? mChild->GetId() : ""; }

private:
    Record<Model::Child> mChild;
};
