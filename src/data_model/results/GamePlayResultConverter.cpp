/*
 * Turns JSON into game results of the right C++ type. Create picks the type from the game's name
 * by way of a table of factory functions, and both converters end up with lists of the common
 * base. Results from the server are taken as they are read, while stored ones must also pass
 * CheckClean.
 */
#include "data_model/results/GamePlayResultConverter.h"

#include "base/ForeignJson.h"
#include "base/Guard.h"
#include "base/Unicode.h"

using Model::GamePlayResult;

namespace {

using Make = std::unique_ptr<GamePlayResult> (*)();

// Gives every kind a factory of the same signature, so that plain function pointers fit in the
// table.
template <class Kind>
std::unique_ptr<GamePlayResult> MakeResult() {
    return std::make_unique<Kind>();
}

// Create looks names up in lower case, so a key with a capital letter would never be found. The
// table is filled during static initialization; Create must not be called from the initializers of
// other source files.
const std::unordered_map<std::string, Make> kinds{
    {GamePlayResult::Draganddrop, MakeResult<Model::CorrectAndWrongResult>},
    {GamePlayResult::newlistening, MakeResult<Model::CorrectAndWrongResult>},
    {GamePlayResult::wordconnect, MakeResult<Model::CorrectAndWrongResult>},
    {GamePlayResult::Quiz, MakeResult<Model::CorrectAndWrongResult>},
    {GamePlayResult::labellingwithwrong, MakeResult<Model::CorrectAndWrongResult>},
    {GamePlayResult::Listening, MakeResult<Model::CorrectAndWrongResult>},
    {GamePlayResult::Dragtogroup, MakeResult<Model::CorrectAndWrongResult>},
    {GamePlayResult::unjumblesentences, MakeResult<Model::CorrectAndWrongResult>},
    {GamePlayResult::Textcompletion, MakeResult<Model::CorrectAndWrongResult>},
    {GamePlayResult::Wordfinder, MakeResult<Model::WordFinderResult>},
    {GamePlayResult::Wordordering, MakeResult<Model::WordOrderingResult>},
    {GamePlayResult::Labelling, MakeResult<Model::LabellingResult>},
    {GamePlayResult::audio, MakeResult<Model::VoiceRecordingResult>},
    {"gameplayresult", MakeResult<GamePlayResult>},
    {GamePlayResult::Memorygame, MakeResult<GamePlayResult>},
    {GamePlayResult::Coloring_book, MakeResult<GamePlayResult>},
    {GamePlayResult::Photo_album, MakeResult<GamePlayResult>},
    {GamePlayResult::Maze, MakeResult<GamePlayResult>},
};

}  // namespace

std::unique_ptr<GamePlayResult> RecordKinds<GamePlayResult>::Create(std::string_view gameTypeId) {
    if (gameTypeId.empty()) return nullptr;
    const auto kind = kinds.find(Unicode::ToLower(gameTypeId));
    // A name outside the table, such as that of FlashCards, still gives a record. ApiResponse has
    // no counters, so CheckClean lets it through.
    return kind == kinds.end() ? MakeResult<GamePlayResultConverter::ApiResponse>() : kind->second();
}

namespace GamePlayResultConverter {

void ApiResponse::Describe(Fields& f) {
    GamePlayResult::Describe(f);
    f("type", type);
}

Results ConvertApiResponse(std::string_view answer) { return ForeignJson::Read<Results>(answer); }

Results ConvertStored(const std::vector<JsonText>& stored) {
    Results results;
    for (const JsonText& text : stored) {
        // Each text is read under a guard of its own, so one that fails costs only itself and the
        // loop goes on.
        RunGuarded("a stored game result", [&] {
            auto result = Json::Read<std::shared_ptr<GamePlayResult>>(text.text);
            // The check needs the text as well as the record: the record's kind names the
            // counters, and the text shows whether they were there.
            if (result && result->CheckClean(text)) results.push_back(std::move(result));
        });
    }
    return results;
}

}  // namespace GamePlayResultConverter
