#include "screens/framework/queries/QueryConstants.h"

#include <span>

#include "base/Clock.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/layout/Mobile.h"

int Query::GetPathType(int position, bool isArrow) {
    if (position <= 0) return -1;
    std::span<const int> types = isArrow ? pathArrowMappingTablet : pathMappingTablet;
    if (Mobile::IsMobile()) types = isArrow ? pathArrowMappingMobile : pathMappingMobile;
    return types[static_cast<std::size_t>(position) % types.size()];
}

DateTime Query::GetNow() { return Clock::GetUtcNow(); }

bool Query::LibraryHasLevelSelector() {
    const PresenterScreen* library = PresenterNavigator::GetPresenterScreen("Library");
    const PresenterTab* tab = library ? library->GetActivePresenterTab() : nullptr;
    return !tab || std::ranges::count(noLevelSelectorTabs, tab->GetName()) == 0;
}
