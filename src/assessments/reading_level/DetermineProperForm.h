#pragma once

#include "data_model/users/Child.h"
#include "scene/Component.h"
#include "session/LevelTestLaunch.h"

// Chooses the form of the reading-level test for the active child, and where the test leads back to.
class DetermineProperForm : public Component {
public:
    static constexpr std::array formIds{"L2774", "L2777", "L2780", "L2801"};

    struct Choice {
        std::string formId;
        std::string backScreen;
        std::string skipOrQuitScreen;
    };

    void Describe(Fields& f) override;

    static void SelectProperTestForm(LevelTestLaunch::Origin origin);
    static Choice GetChoice();

    // By the last score, or else by the age; the first form without a child.
    static std::string FindForm(const Record<Model::Child>& child);

protected:
    void OnCreate() override;

private:
    void SelectFromDashboard() { SelectProperTestForm({}); }
    void SelectFromLibrary() { SelectProperTestForm({.isLibrary = true}); }
};
