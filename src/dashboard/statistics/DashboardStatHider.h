#pragma once

#include "scene/Component.h"

// Marks a block of the report with what it needs in order to be shown.
class DashboardStatHider : public Component {
public:
    bool internetSpecific = false;                // the server's figures
    bool levelSpecific = false;                   // a level, or a result of the reading-level test
    bool canStartLexileOrLevelAvailable = false;  // the same, or that the test can be taken
    bool dataModifiable = false;                  // that the user may change the account

    void Describe(Fields& f) override;

    void HideIfNeeded(bool isNotInternet, bool canShowLevelSpecific, bool canStartLexile);

private:
    bool IsAllowedByPresenters() const;
};
