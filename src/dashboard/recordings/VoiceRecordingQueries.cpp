/*
 * Builds the lists of voice recordings for the dashboard's target child from the local tables.
 * Both queries go through FindRecordings and AddRow, which turns a recording and its book into
 * texts, colours and flags. The full list marks the selected row, while the limited one is cut to
 * a few rows, gives each its id and adds a title with their number.
 */
#include <charconv>

#include "collections/tiles/LevelColors.h"
#include "collections/tiles/SuccessRate.h"
#include "collections/tiles/Tiles.h"
#include "data_model/catalogue/Book.h"
#include "data_model/children/AnalizedVoices.h"
#include "local_db/LocalData.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/framework/translation/TranslationManager.h"
#include "screens/framework/translation/Wording.h"
#include "screens/layout/Mobile.h"
#include "screens/models/dashboard/VoiceRecordingDetailsList.h"
#include "session/DashboardChild.h"
#include "session/Users.h"

using ScreenModel::VoiceRecordingDetailsList;
using ScreenModel::VoiceRecordingResultModel;

namespace {

Records<Model::AnalizedVoices> FindRecordings() {
    // Without a target child the list is empty, so callers need no check of their own to loop over
    // it.
    const auto target = DashboardChild::GetTarget();
    if (!target) return {};
    return LocalData::analizedVoicesTable().SelectItems(
        [&](const Model::AnalizedVoices& recording) { return recording.userId == target->id; });
}

// With three digits: "87.5%" or "60%", and never "87.34219%".
std::string ToPercent(float score) {
    std::array<char, 32> text;
    // The score is a share, so 1 gives "100%". The general format drops trailing zeros, and
    // to_chars writes no terminator, hence the string built from the two ends.
    const auto end =
        std::to_chars(text.data(), text.data() + text.size(), score * 100, std::chars_format::general, 3).ptr;
    return std::string(text.data(), end) + "%";
}

// Returns the new row itself, so that each query can add the field that only it fills.
VoiceRecordingResultModel& AddRow(VoiceRecordingDetailsList& list, const Model::AnalizedVoices& recording) {
    auto& row = list.AddItem<VoiceRecordingResultModel>();
    row.voiceRecordingResult = ToPercent(recording.result);
    row.voiceRecordingExcellent = recording.result >= 1;
    row.colorVoiceRecordingResult = Query::GetScoreColor(recording.result);
    // A missing or unreadable time leaves the date unset, and the row is still shown.
    if (const auto date = DateTime::Parse(recording.recordTime.value_or("")))
        row.dateOfRecording = Wording::Date("date_long", date->ToLocal());
    row.evaluationAI = recording.AIGenerated;
    row.evaluationTeacher = !recording.AIGenerated;
    row.textOrTopicToRead = recording.gameDescription.value_or("");
    row.recordingUrl = recording.voiceUrl.value_or("");
    row.bookId = recording.bookId.value_or("");

    const auto book = LocalData::bookTable().GetById(row.bookId);
    const std::string title =
        book ? book->title.value_or("") : TranslationManager::GetTranslation("voice_details_unknown_book");
    row.bookTitleAndPage = Wording::Fill("voice_details_page", {title, std::to_string(recording.pageNumber)});
    if (book) row.coverImage = Query::GetCoverImage(*book);
    row.BookTypeColor = Query::GetBookLevelColor(book ? *book : Model::Book());
    return row;
}

}  // namespace

namespace Query {

std::shared_ptr<VoiceRecordingDetailsList> VoiceRecordingDetails(const QueryParams& params) {
    auto model = std::make_shared<VoiceRecordingDetailsList>();
    const std::string selectedId = params.GetText("selectedVoiceRecordingId");
    // A recording without an id is never the selected one, since an empty optional equals no
    // string.
    for (const auto& recording : FindRecordings())
        AddRow(*model, *recording).SeletectedItem = recording->recordingId == selectedId;
    model->hasVoiceRecordings = !model->items.empty();
    return model;
}

std::shared_ptr<VoiceRecordingDetailsList> VoiceRecordingDetailsLimited() {
    auto model = std::make_shared<VoiceRecordingDetailsList>();
    // Leaves early without a child, so the tab title stays unset instead of announcing zero
    // recordings.
    if (!DashboardChild::GetTarget()) return model;
    auto recordings = FindRecordings();
    // Keeps the first two or three in the table's order. The minimum matters because resize would
    // pad a shorter list with empty entries, which the loop then dereferences.
    recordings.resize(std::min<std::size_t>(recordings.size(), Mobile::IsMobile() ? 2 : 3));
    for (const auto& recording : recordings)
        AddRow(*model, *recording).voiceRecordingId = recording->recordingId.value_or("");
    model->hasVoiceRecordings = !recordings.empty();
    model->childAndHasVoiceRecordings = model->hasVoiceRecordings && Users::GetActiveChild();
    // Counts the rows after the cut: of ten recordings, a mobile device names 2.
    model->voiceRecordingTabTitle = TranslationManager::GetTranslation("voice_details_last ") +
                                    std::to_string(recordings.size()) +
                                    TranslationManager::GetTranslation(" voice_details_voice_ratings");
    return model;
}

}  // namespace Query

REGISTER_QUERY(VoiceRecordingDetails, VoiceRecordingResultModel);
REGISTER_QUERY(VoiceRecordingDetailsLimited, VoiceRecordingResultModel);
