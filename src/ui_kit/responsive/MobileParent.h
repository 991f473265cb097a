#pragma once

#include "screens/layout/MobileOverride.h"

// Gives its object another parent, or another place among its siblings, on phones or tablets. The object
// keeps its anchors, position and size; what isn't named is as the scene file has it.
class MobileParent : public MobileOverride {
public:
    void Describe(Fields& fields) override;

protected:
    void OnCreate() override;
    void ApplyTabletViewDerived() override { Move(mTablet); }
    void ApplyMobileViewDerived() override { Move(mMobile); }

private:
    struct Place {
        Ref<SceneObject> parent;
        int order = -1;
    };

    void Move(const Place& place);

    Place mTablet;
    Place mMobile;
    Place mAuthored;
};
