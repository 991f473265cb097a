/*
 * Fills the model of the audio book player from the local book record, and gives a model without
 * book facts, never null, if the id is empty or unknown.
 */
#include "collections/tiles/Tiles.h"
#include "data_model/catalogue/Book.h"
#include "local_db/LocalData.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/models/books/AudioBookData.h"
#include "session/ReadingEvents.h"

namespace Query {

std::shared_ptr<ScreenModel::AudioBookData> AudioBookPlayer(const QueryParams& params) {
    auto model = std::make_shared<ScreenModel::AudioBookData>();
    const std::string bookId = params.GetText("bookId");
    if (bookId.empty()) return model;
    // Set before the lookup, so the series id is kept even if the book isn't found.
    model->bookSeriesId = params.GetText("bookSeriesId");
    const auto book = LocalData::bookTable().GetById(bookId);
    if (!book) return model;

    model->id = bookId;
    model->title = book->title.value_or("");
    model->author = book->author.value_or("");
    model->description = book->description.value_or("");
    model->coverImage = GetCoverImage(*book);
    // Comes from shared state in ReadingEvents, not from the book record, so it has to be set
    // before this query runs.
    model->audioFilePath = ReadingEvents::audioFileName;
    return model;
}
REGISTER_QUERY(AudioBookPlayer);

}  // namespace Query
