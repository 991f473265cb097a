/*
 * Builds the list behind the level selector, once for the library and once for the search. Both
 * queries run the same function and differ in the stored choice that they pass and in the text for
 * "all levels". The function also writes: a choice that was never made is set to "all" on the way.
 */
#include <algorithm>

#include "base/Culture.h"
#include "data_model/providers/ITermProvider.h"
#include "local_db/LocalData.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/framework/translation/TranslationManager.h"
#include "screens/framework/translation/Wording.h"
#include "screens/layout/Mobile.h"
#include "screens/models/library/LevelSelector.h"
#include "session/ChosenLevels.h"

using ScreenModel::LevelSelectorLevels;

namespace {

// `titleOfAll` is the text id of what the button says while no single level is chosen.
std::shared_ptr<LevelSelectorLevels> ListLevels(ChosenLevel& chosen, std::string_view titleOfAll) {
    auto list = std::make_shared<LevelSelectorLevels>();
    // Without a configured taxonomy the list is wholly empty, without even the entry for all
    // levels, and the stored choice is not touched.
    if (LocalData::GetStoredConfigValue("level_taxonomy_id").empty()) return list;
    if (!chosen.IsSet()) chosen.Set(ChosenLevel::all);
    // A level that is missing just now stays chosen.
    const std::string chosenId = chosen.Get();
    // A choice that is set but empty is shown as "all", without being written back.
    list->selectedLevelId = chosenId.empty() ? ChosenLevel::all : chosenId;

    auto& all = list->AddItem<ScreenModel::LevelSelector>();
    all.id = ChosenLevel::all;
    all.title = TranslationManager::GetTranslation("library_level_all");
    all.titleFull = TranslationManager::GetTranslation("library_all_levels");
    all.selected = all.id == list->selectedLevelId;
    if (all.selected) list->selectedLevelTitle = TranslationManager::GetTranslation(titleOfAll);

    auto terms = LocalData::termProvider().GetLevelTerms();
    // Sorts by the key of the current culture, with a missing title counting as empty. Levels with
    // equal keys keep the provider's order, so the list does not change between loads.
    std::ranges::stable_sort(terms, {},
                             [](const auto& term) { return Culture::GetSortKey(term->title.value_or("")); });
    for (const auto& term : terms) {
        const std::string number = term->title.value_or("");
        auto& level = list->AddItem<ScreenModel::LevelSelector>();
        level.id = term->GetId();
        level.titleFull = Wording::Fill("book_level", {number});
        // Phones show the bare title, while other devices show the full wording. The button's text
        // below is taken from here and follows the same rule.
        level.title = Mobile::IsMobile() ? number : level.titleFull;
        level.selected = level.id == list->selectedLevelId;
        // What follows is for the chosen level alone. It is the last item at this moment, so the
        // rotation brings it to the front and keeps the others in order: All, 1, 2 becomes 2, All,
        // 1, and level 3 is then added at the end.
        if (!level.selected) continue;
        list->selectedLevelTitle = level.title;
        // A dropdown begins with what its button says.
        if (!Mobile::IsMobile()) std::rotate(list->items.begin(), list->items.end() - 1, list->items.end());
    }
    return list;
}

}  // namespace

namespace Query {

std::shared_ptr<LevelSelectorLevels> LevelSelector() {
    return ListLevels(ChosenLevels::library, "library_level_all");
}
REGISTER_QUERY(LevelSelector, ScreenModel::LevelSelector);

std::shared_ptr<LevelSelectorLevels> LevelSelectorSearch() {
    // Only the wording for "all" depends on the device. On phones it is the same short text that
    // the library uses.
    return ListLevels(ChosenLevels::search, Mobile::IsMobile() ? "library_level_all" : "library_levels");
}
REGISTER_QUERY(LevelSelectorSearch, ScreenModel::LevelSelector);

}  // namespace Query
