// The search by ticks: a category for each taxonomy that the server offers for it, and a part of the title.

#include <algorithm>

#include "base/Culture.h"
#include "base/Logging.h"
#include "base/Unicode.h"
#include "collections/Terms.h"
#include "data_model/catalogue/Taxonomy.h"
#include "data_model/providers/ITermProvider.h"
#include "library/shelves/ShelfBuilders.h"
#include "local_db/LocalData.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/framework/translation/TranslationManager.h"
#include "screens/models/library/SelectCategories.h"
#include "screens/models/library/ShelfBook.h"

using ScreenModel::SelectCategory;
using ScreenModel::SelectItem;

namespace {

using Filter = std::shared_ptr<SelectSourceCategories>;

// The id of the item that heads the list of each category. It is no term, so `FindBooks` treats it
// apart.
const std::string any = "any";

// Makes a category of each taxonomy whose order is above 0, in that order. Its items are "any" and
// then the taxonomy's terms.
Filter SearchScreenTaxonomySelectSource() {
    const auto isOffered = [](const Model::Taxonomy& taxonomy) { return taxonomy.searchScreenOrder > 0; };
    // Fetched once, as each of the taxonomies goes through the whole list.
    const auto terms = LocalData::termProvider().GetPlainTermTable().GetAll();
    auto filter = std::make_shared<SelectSourceCategories>();
    for (const auto& taxonomy : LocalData::taxonomyTable().SelectItems(
             isOffered, By<Model::Taxonomy>(&Model::Taxonomy::searchScreenOrder))) {
        auto& category = *filter->categories.emplace_back(std::make_shared<SelectSourceCategory>());
        category.id = taxonomy->GetId();
        category.displayTitle =
            TranslationManager::GetTranslation("select") + " " + taxonomy->title.value_or("");
        category.items.push_back({any, TranslationManager::GetTranslation("any")});
        for (const auto& term : terms) {
            if (term->taxonomyId == taxonomy->id)
                category.items.push_back({term->GetId(), term->title.value_or("")});
        }
    }
    return filter;
}

// The one that a screen has sent, else one without ticks, which stays in the parameters for later runs.
Filter GetFilter(QueryParams& params, const std::string& caller) {
    // Done even when the screen has sent its own filter, so a later run without one finds this in
    // the parameters. It is built only if it isn't there yet, which keeps the one that earlier
    // runs have handed out.
    if (!params.Has("selectSourceCategories"))
        params.Set("selectSourceCategories", SearchScreenTaxonomySelectSource());
    const Filter sent = params.GetShared<SelectSourceCategories>("categories");
    if (!sent) return params.GetShared<SelectSourceCategories>("selectSourceCategories");
    LogInfo("[" + caller + " Query] categories arrived");
    LogInfo("[" + caller + " Query] Selected Items: " + sent->ToString());
    return sent;
}

// Takes the ticks along, so the items show the state of the filter they come from.
void Fill(SelectCategory& model, const SelectSourceCategory& category) {
    model.id = category.id;
    model.displayTitle = category.displayTitle;
    for (const SelectSourceItem& source : category.items) {
        auto& item = model.AddItem<SelectItem>();
        item.id = source.id;
        item.displayTitle = source.displayTitle;
        item.selected = source.selected;
    }
}

// Within a category one ticked term is enough, but a book must satisfy every category and have the
// text in its title. The result is sorted by title in the order of the culture.
Records<Model::Book> FindBooks(const SelectSourceCategories& filter, const std::string& text) {
    // `all_of` is true for an empty list, so without this line a filter that has no categories
    // would let through each book whose title fits.
    if (filter.categories.empty()) return {};
    std::vector<Terms::Ids> ticks;
    for (const auto& category : filter.categories) {
        // Added for a category without ticks, too, so that `isMet` is asked about it like the
        // others.
        Terms::Ids& ids = ticks.emplace_back();
        for (const SelectSourceItem& item : category->items) {
            if (item.selected) ids.push_back(item.id);
        }
    }
    // Both sides are put in upper case, so the case doesn't count. An empty text is found in every
    // title and shuts out nothing.
    const std::string upperText = Unicode::ToUpper(text);
    const auto isMatch = [&](const Model::Book& book) {
        const auto isMet = [&](const Terms::Ids& ids) {
            // A ticked "any" outweighs other ticks beside it: with "any" and one term ticked, a
            // book that holds only some other term still passes. A book with no terms doesn't.
            return Terms::Holds(ids, any) ? !book.terms.empty() : Terms::HoldsAny(book.terms, ids);
        };
        return std::ranges::all_of(ticks, isMet) &&
               Unicode::ToUpper(book.title.value_or("")).find(upperText) != std::string::npos;
    };
    const auto byTitle = [](const Model::Book& a, const Model::Book& b) {
        return Culture::Compare(a.title.value_or(""), b.title.value_or("")) < 0;
    };
    return LocalData::bookTable().SelectItems(isMatch, byTitle);
}

}  // namespace

namespace Query {

// Works on constant parameters and so leaves no filter behind in them, unlike the two queries
// below. The single shelf is added even when no book is found.
std::shared_ptr<ScreenModel::ScreenShelves> SearchScreenShelves(const QueryParams& params) {
    Filter filter = params.GetShared<SelectSourceCategories>("categories");
    if (!filter) filter = SearchScreenTaxonomySelectSource();
    // A term among the parameters goes before the one kept in the filter.
    const std::string text = params.Has("searchTerm") ? params.GetText("searchTerm") : filter->searchTerm;
    auto shelves = std::make_shared<ScreenModel::ScreenShelves>();
    shelves->items.push_back(
        MakeShelf(FindBooks(*filter, text), TranslationManager::GetTranslation("results")));
    return shelves;
}
REGISTER_QUERY(SearchScreenShelves, ScreenModel::Shelf, ScreenModel::ShelfBook);

// The model holds the filter twice: as `sourceCategories`, the form in which this code reads it,
// and as items to be shown.
std::shared_ptr<ScreenModel::SelectCategories> SearchScreenSelectCategories(QueryParams& params) {
    auto model = std::make_shared<ScreenModel::SelectCategories>();
    const Filter filter = GetFilter(params, "SelectCategories");
    if (!filter) return model;
    // A new filter object, so that the text can be set without touching the one in the parameters.
    // The categories themselves are shared pointers: a tick changed through one filter is seen in
    // the other.
    model->sourceCategories = std::make_shared<SelectSourceCategories>(
        SelectSourceCategories{params.GetText("searchTerm"), filter->categories});
    LogInfo("[SelectCategories Query] categories to sourceCategories");
    for (const auto& category : filter->categories) Fill(model->AddItem<SelectCategory>(), *category);
    return model;
}
REGISTER_QUERY(SearchScreenSelectCategories, SelectCategory, SelectItem);

// One category out of the same filter, found by its id. Without an id, or with one that no
// category has, the model comes back empty; of two with the same id the first counts.
std::shared_ptr<SelectCategory> SearchScreenSelectCategory(QueryParams& params) {
    auto model = std::make_shared<SelectCategory>();
    const Filter filter = GetFilter(params, "SelectCategory");
    const std::string id = params.GetText("categoryId");
    if (!filter || id.empty()) return model;
    const auto category = std::ranges::find(filter->categories, id, &SelectSourceCategory::id);
    if (category != filter->categories.end()) Fill(*model, **category);
    return model;
}
REGISTER_QUERY(SearchScreenSelectCategory, SelectItem);

}  // namespace Query
