#include <algorithm>

#include "base/Logging.h"
#include "data_model/catalogue/Book.h"
#include "data_model/providers/IBookUserDataTable.h"
#include "library/details/BookUserRows.h"
#include "local_db/LocalData.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/models/EmptyResult.h"
#include "screens/models/books/Recommend.h"
#include "session/UserModels.h"
#include "session/Users.h"

namespace Query {
namespace {

bool IsRecommended(const std::string& bookId, const std::string& childId) {
    const auto row = FindBookUserData(bookId, childId);
    return row && row->parentRecommended.value_or(false);
}

std::shared_ptr<ScreenModel::RecommendChild> ConvertChildToRecommendChild(const Record<Model::Child>& child,
                                                                          const std::string& bookId) {
    const auto profile = CreateProfileFromUser(child);
    auto item = std::make_shared<ScreenModel::RecommendChild>();
    item->id = child->GetId();
    item->name = child->GetName();
    item->selected = IsRecommended(bookId, child->GetId());
    item->monogram = profile->monogram;
    item->hasAvatar = profile->hasAvatar;
    item->avatarImage = profile->avatarImage;
    return item;
}

}  // namespace

// The children of the account, and to whom of them the book is recommended.
std::shared_ptr<ScreenModel::Recommend> Recommend(const QueryParams& params) {
    auto model = std::make_shared<ScreenModel::Recommend>();
    if (!UserIsTeacherOrParent(Users::GetActive())) return model;
    const std::string bookId = params.GetText("bookId");
    LogInfo("Recommend query run Id:" + bookId);
    if (!LocalData::bookTable().GetById(bookId)) return model;

    model->bookId = bookId;
    for (const auto& child : Users::GetChildren()) {
        if (child) model->items.push_back(ConvertChildToRecommendChild(child, bookId));
    }
    return model;
}
REGISTER_QUERY(Recommend, ScreenModel::RecommendChild);

// Recommends the book to the selected children, and takes it back from the others. Where that changes
// nothing, nothing is sent: the row holds the child's heart and bookmark, too, which may be newer on its own
// device.
std::shared_ptr<ScreenModel::EmptyResult> RecommendReq(const QueryParams& params) {
    const auto result = std::make_shared<ScreenModel::EmptyResult>();
    const std::string bookId = params.GetText("bookId");
    LogInfo("RecommendReq query run Id:" + bookId);
    if (!LocalData::bookTable().GetById(bookId) || params.Get("userIdSelections").IsNothing()) return result;

    const auto selection = params.GetTexts("userIdSelections");
    for (const auto& child : Users::GetChildren()) {
        if (!child) continue;
        const bool isSelected = std::ranges::count(selection, child->GetId()) > 0;
        if (isSelected == IsRecommended(bookId, child->GetId())) continue;
        Model::BookUserData row = CopyBookUserData(bookId, child->GetId());
        row.parentRecommended = isSelected;
        LocalData::bookUserDataTable().Save(row);
    }
    return result;
}
REGISTER_REQUEST(RecommendReq);

}  // namespace Query
