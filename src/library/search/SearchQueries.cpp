/*
 * Supplies the search screen with its shelf and its topics. The shelf is made from what is known
 * already, and the search that `ShelfSearch` starts runs the query again from `Search::EndSearch`
 * once it has a newer result.
 */
#include "library/search/SearchQueries.h"

#include <algorithm>
#include <unordered_set>

#include "data_model/providers/ITermProvider.h"
#include "library/search/Search.h"
#include "local_db/LocalData.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/framework/translation/TranslationManager.h"
#include "screens/models/library/ShelfBook.h"
#include "session/Topics.h"

namespace Query {

ShelfPointer ShelfSearch() {
    const auto& found = Search::lastSearchResult;
    // An empty result is not the same as none: a search that found nothing gives a shelf passed
    // through `ApplyNoBookText`, while before the first search the whole catalogue is shown.
    auto shelf =
        found ? ApplyNoBookText(MakeShelf(*found), TranslationManager::GetTranslation("no_books_found_text"))
              : MakeShelf(LocalData::bookTable().GetAll());
    Search::StartSearch();
    return shelf;
}
REGISTER_QUERY(ShelfSearch, ScreenModel::ShelfBook);

std::shared_ptr<ScreenModel::SearchInput> SearchInput() {
    const SearchCriteria criteria = Search::GetCriteria();
    const LevelFilter level(criteria.level);
    // "All" is put in beforehand, so a topic with that id stays in the list even if no book holds
    // it.
    std::unordered_set<std::string> termsOfLevel{"All"};
    for (const auto& book : LocalData::bookTable().GetAll()) {
        // Gathers every term of the accepted books, not only topics; the loop below picks the
        // topics out.
        if (level.Accepts(book->terms)) termsOfLevel.insert(book->terms.begin(), book->terms.end());
    }

    auto input = std::make_shared<ScreenModel::SearchInput>();
    for (const auto& term : Topics::GetByTitle()) {
        if (!term->id || !termsOfLevel.contains(*term->id)) continue;
        auto& topic = input->AddItem<ScreenModel::SearchTopic>();
        topic.id = *term->id;
        topic.title = term->title.value_or("");
        topic.image = DynamicImage(term->imageUrls);
        topic.isSelected = topic.id == criteria.topic;
    }
    return input;
}
REGISTER_QUERY(SearchInput, ScreenModel::SearchTopic);

}  // namespace Query
