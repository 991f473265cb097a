/*
 * Builds the model of the book details screen from local data. BookDetails finds the book, the
 * active user and, if that user is a child, the child; then one helper after another fills its
 * part of the same model. SetFacts has to run before SetSigns, which looks up the assignment by
 * model.id. Without a known book, the model holds only the series and playlist ids from the
 * parameters.
 */
#include <algorithm>
#include <cstdio>

#include "base/Logging.h"
#include "collections/Terms.h"
#include "collections/tiles/BookSigns.h"
#include "collections/tiles/LevelColors.h"
#include "collections/tiles/SuccessRate.h"
#include "collections/tiles/Tiles.h"
#include "data_model/providers/ITermProvider.h"
#include "library/details/BookUserRows.h"
#include "library/shelves/AssignmentData.h"
#include "local_db/LocalData.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/framework/translation/TranslationManager.h"
#include "screens/framework/translation/Wording.h"
#include "screens/models/books/BookDetails.h"
#include "session/BookRatingAPIManager.h"
#include "session/EarnedBadges.h"
#include "session/Users.h"

namespace Query {
namespace {

using Details = ScreenModel::BookDetails;

// Picks the wording by which names are known. The names are compared last, when neither is empty:
// if "Ann" both wrote and drew the book, "credits_same" is chosen. Both names are passed in each
// case.
std::string GetCredits(const std::string& author, const std::string& illustrator) {
    if (author.empty() && illustrator.empty()) return "";
    const char* id = illustrator.empty()     ? "credits_story"
                     : author.empty()        ? "credits_pictures"
                     : author == illustrator ? "credits_same"
                                             : "credits_both";
    return Wording::Fill(id, {author, illustrator});
}

std::string GetReadTime(float narrationTime) {
    // Converting a float beyond the range of int is undefined, so the time is limited first; 1e9
    // still fits.
    const int seconds = static_cast<int>(std::clamp(narrationTime, 0.0f, 1e9f));
    char text[24];
    // 125.7 seconds become 125 and give "02:05". Minutes aren't carried into hours: 6000 seconds
    // give "100:00". Even the upper limit needs only 8 digits for the minutes, so the buffer
    // suffices.
    std::snprintf(text, sizeof text, "%02d:%02d", seconds / 60, seconds % 60);
    return text;
}

void SetFacts(Details& model, const Model::Book& book) {
    model.id = book.GetId();
    model.title = book.title.value_or("");
    model.description = book.description.value_or("");
    model.author = book.author.value_or("");
    model.illustratorName = book.illustratorName.value_or("");
    model.credits = GetCredits(model.author, model.illustratorName);
    model.coverImage = GetCoverImage(book);
    model.readable = true;
    model.experiencePoints = std::to_string(book.experiencePoints);
    model.readTime = GetReadTime(book.GetNarrationTime());
    // The time is filled in for flashcards too; only this flag tells them apart.
    model.hasReadTime = book.type != "flashcard";
    // A score of 0 counts as none. A score of 650 gives "650L", and the flag ensures that there is
    // a value to read.
    model.hasLexileLevel = book.lexileScore.value_or(0) != 0;
    if (model.hasLexileLevel) model.lexileLevel = std::to_string(*book.lexileScore) + "L";
}

// Of several levels the lowest; the first one for a book without any.
void SetLevel(Details& model, const Model::Book& book) {
    // Without a stored taxonomy id no level is looked up, and the book is treated like one without
    // levels: the colours of "1" and the translated text for level one.
    const bool hasLevels = !LocalData::GetStoredConfigValue("level_taxonomy_id").empty();
    const auto level = hasLevels ? FindBookLevel(book) : std::nullopt;
    model.levelColor = GetLevelColorsFromConfig()[level.value_or("1")];
    model.level = level ? Wording::Fill("book_level", {*level})
                        : TranslationManager::GetTranslation("level_one_text_for_query");
}

void SetCefrLevel(Details& model, const Model::Book& book) {
    const auto terms = LocalData::termProvider().GetCefrLevelTerms();
    // The order of the provider's terms decides, not that of the book's. If the book holds
    // several, the first match is shown.
    const auto first = std::ranges::find_if(
        terms, [&](const auto& term) { return Terms::Holds(book.terms, term->GetId()); });
    if (first != terms.end()) model.cefrLevel = (*first)->title.value_or("");
    // Depends on the text, so a matching term without a title counts as no level.
    model.hasCefrLevel = !model.cefrLevel.empty();
}

void SetBadge(Details& model, const Model::Book& book, const Record<Model::Child>& child) {
    const std::string id = book.badges ? book.badges->GetId() : "";
    if (id.empty()) return;
    // Set before the badge is looked up: a book that names a badge missing from the table still
    // has one, but without title and image.
    model.hasBadge = true;
    if (const auto badge = LocalData::badgeTable().GetById(id)) {
        // Only a child can have claimed a badge; for other users the test stops before the child
        // is read.
        model.badgeClaimed = child && HasEarned(*child, *badge);
        model.badgeTitle = badge->title.value_or("");
        model.badgeImage = DynamicImage(badge->iconUrls, false, true);
    }
}

void SetSigns(Details& model, const Model::Book& book, const Record<Model::User>& user) {
    const BookSigns signs = HasSigns(book, user);
    model.hasAssignedSign = signs.assigned;
    model.hasReadSign = signs.read;
    SetupShelfBookSuccessRate(model, book, user);

    // The lookup is told whether the book is assigned, so the signs have to be known first.
    const AssignmentData assignment = GetAssignmentData(model.id, signs.assigned);
    model.assignedDaysDeadline = assignment.assignedDaysDeadline;
    model.hasAssignedDaysDeadline = !assignment.assignedDaysDeadline.empty();
    model.deadlineDistant = assignment.deadlineDistant;
    model.deadlineNear = assignment.deadlineNear;
    model.deadlineLate = assignment.deadlineLate;
}

}  // namespace

std::shared_ptr<ScreenModel::BookDetails> BookDetails(const QueryParams& params) {
    const std::string bookId = params.GetText("bookId");
    LogInfo("BookDetails query run Id:" + bookId);
    auto model = std::make_shared<Details>();
    model->bookSeriesId = params.GetText("bookSeriesId");
    model->bookPlaylistsId = params.GetText("bookPlaylistsId");
    const auto book = bookId.empty() ? nullptr : LocalData::bookTable().GetById(bookId);
    if (!book) return model;

    const auto user = Users::GetActive();
    // Empty if the active user isn't a child. The marks further down then keep the model's
    // defaults.
    const auto child = Users::AsChild(user);
    SetFacts(*model, *book);
    SetLevel(*model, *book);
    SetCefrLevel(*model, *book);
    SetBadge(*model, *book, child);
    SetSigns(*model, *book, user);
    model->avgRating = BookRatingAPIManager::GetAverage(bookId);

    // A child without a row for this book also keeps the defaults, and a mark that was never set
    // counts as off.
    if (const auto row = child ? FindBookUserData(bookId, child->GetId()) : nullptr) {
        model->isFavourite = row->favourite.value_or(false);
        model->isReadLater = row->readLater.value_or(false);
    }
    model->hasLearningMaterial = HasLearningMaterial(*book, user);
    // Reading the link relies on HasLearningMaterial being true only for a book that has one.
    if (model->hasLearningMaterial) model->learningMaterialLink = *book->learningMaterialLink;
    return model;
}
REGISTER_QUERY(BookDetails);

}  // namespace Query
