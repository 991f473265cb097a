/*
 * Decides whether a marked block of the report is shown, from its flags, the facts its caller
 * passes in and the presenters on the same object. A single unmet need hides the block, and one
 * without flags depends on the presenters alone.
 */
#include "dashboard/statistics/DashboardStatHider.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/presenters/VisibilityPresenters.h"
#include "session/Restrictions.h"

REGISTER_COMPONENT(DashboardStatHider);

void DashboardStatHider::Describe(Fields& f) {
    Component::Describe(f);
    f("internetSpecific", internetSpecific)("levelSpecific", levelSpecific);
    f("canStartLexileOrLevelAvailable", canStartLexileOrLevelAvailable)("dataModifiable", dataModifiable);
}

void DashboardStatHider::HideIfNeeded(bool isNotInternet, bool canShowLevelSpecific, bool canStartLexile) {
    const bool isHidden = (internetSpecific && isNotInternet) || (levelSpecific && !canShowLevelSpecific) ||
                          (canStartLexileOrLevelAvailable && !canShowLevelSpecific && !canStartLexile) ||
                          (dataModifiable && !Restrictions::IsUserDataModifiable());
    // This overwrites the object's active state, so the presenters must be asked too, or a block
    // that they hide would reappear.
    GetObject().SetActive(!isHidden && IsAllowedByPresenters());
}

bool DashboardStatHider::IsAllowedByPresenters() const {
    const auto* compound = GetObject().Get<VisibilityCompoundPresenter>();
    const auto* single = GetObject().Get<VisibilityPresenter>();
    return (!compound || compound->GetCompoundValue()) && (!single || single->GetCompoundValue());
}
