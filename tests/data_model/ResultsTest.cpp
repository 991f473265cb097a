/*
 * Checks the results of games and readings: which class a record becomes, which stored records are
 * dropped, how success is measured and what is left out of a copy. Records from the server and
 * from the device go through one converter by separate entries, and the type of game picks the
 * class. The rate of a book is built on the success of the single results.
 */
#include <gtest/gtest.h>

#include "data_model/results/BookReadingData.h"
#include "data_model/results/GamePlayResultConverter.h"

namespace {

using Model::GamePlayResult;

// Wraps the members of one object in the array that the converter expects. A record that the
// converter drops makes at(0) throw, so this suits only those that are kept.
std::shared_ptr<GamePlayResult> Read(const std::string& members) {
    return GamePlayResultConverter::ConvertApiResponse("[{" + members + "}]").at(0);
}

TEST(GamePlayResult, IsOfTheKindOfItsGame) {
    // The type of game is matched without regard to case but kept as it was spelled. An unknown
    // game is still kept, as an ApiResponse.
    const std::pair<const char*, const std::type_info&> cases[] = {
        {"Quiz", typeid(Model::CorrectAndWrongResult)},
        {"unjumblesentences", typeid(Model::CorrectAndWrongResult)},
        {"wordfinder", typeid(Model::WordFinderResult)},
        {"wordordering", typeid(Model::WordOrderingResult)},
        {"LABELLING", typeid(Model::LabellingResult)},
        {"audio", typeid(Model::VoiceRecordingResult)},
        {"maze", typeid(GamePlayResult)},
        {"flashcards", typeid(GamePlayResultConverter::ApiResponse)},
    };
    for (const auto& [game, kind] : cases) {
        const auto result = Read(R"("id": 5, "gameTypeId": ")" + std::string(game) + "\"");
        EXPECT_EQ(typeid(*result), kind) << game;
        EXPECT_EQ(result->gameTypeId, game);
        EXPECT_EQ(result->id, "5");
    }
    EXPECT_EQ(Json::Write(Read(R"("gameTypeId": "flashcards")"), {.hasNulls = false}),
              R"({"beginsAt":"0001-01-01T00:00:00","duration":0,"gameTypeId":"flashcards","pageNumber":0,)"
              R"("status":false,"type":"GamePlayResult"})");
    // Without a type of game there is no class to choose, so the record is dropped.
    EXPECT_TRUE(GamePlayResultConverter::ConvertApiResponse(R"([{"duration": 5}])").empty());
}

TEST(GamePlayResult, AStoredVoiceRecordingKeepsItsLink) {
    Model::VoiceRecordingResult recording;
    recording.gameTypeId = GamePlayResult::audio;
    recording.audio = "recordings/1";
    recording.numberOfAttempts = 2;
    const std::vector<JsonText> stored{{Json::Write(recording)}};
    const auto read = GamePlayResultConverter::ConvertStored(stored);
    ASSERT_EQ(read.size(), 1u);
    // Comparing the whole text shows that no member, the link included, is lost on the way.
    EXPECT_EQ(Json::Write(*read[0]), stored[0].text);
}

TEST(GamePlayResult, AStoredResultThatIsOfNoUseIsLeftOut) {
    // The first record lacks the number of attempts and the second names no game, so both go. The
    // last one has the member with a null, which is enough to keep it.
    const auto read = GamePlayResultConverter::ConvertStored({
        {R"({"gameTypeId": "labelling", "numberOfElements": 3})"},
        {R"({"gameTypeId": ""})"},
        {R"({"gameTypeId": "maze"})"},
        {R"({"gameTypeId": "labelling", "numberOfElements": 3, "numberOfAttempts": null})"},
    });
    ASSERT_EQ(read.size(), 2u);
    EXPECT_EQ(read[0]->gameTypeId, "maze");
}

TEST(GamePlayResult, TellsHowWellAGameWent) {
    struct Case {
        const char* result;
        std::optional<float> success;
    };
    // A quiz divides the correct attempts by all attempts: 4 of 4 + 2 gives 4/6, and 4 correct of
    // 2 elements stays at 1. A word finder divides elements by correct attempts, so 6 / 3 gives 2
    // and is not cut to 1. Labelling gives 3 / 4. Without attempts, or for audio, there is no
    // value.
    const Case cases[] = {
        {R"("gameTypeId": "quiz", "numberOfElements": 4, "numberOfCorrectAttempts": 4, "numberOfWrongAttempts": 2)",
         4.0f / 6},
        {R"("gameTypeId": "quiz", "numberOfElements": 2, "numberOfCorrectAttempts": 4)", 1},
        {R"("gameTypeId": "quiz", "numberOfElements": 2)", {}},
        {R"("gameTypeId": "wordfinder", "numberOfElements": 6, "numberOfCorrectAttempts": 3)", 2},
        {R"("gameTypeId": "wordfinder", "numberOfElements": 6)", {}},
        {R"("gameTypeId": "labelling", "numberOfElements": 3, "numberOfAttempts": 4)", 0.75f},
        {R"("gameTypeId": "audio", "numberOfAttempts": 4)", {}},
    };
    for (const Case& c : cases) {
        const auto result = Read(std::string(R"("status": true, )") + c.result);
        EXPECT_EQ(result->GetGrossSuccess().has_value(), c.success.has_value()) << c.result;
        EXPECT_FLOAT_EQ(result->GetGrossSuccess().value_or(0), c.success.value_or(0)) << c.result;
        // A game that was not completed has no success, whatever its numbers say.
        result->status = false;
        EXPECT_FALSE(result->GetGrossSuccess()) << c.result;
    }
}

TEST(GamePlayResult, ABooksRateIsTheAverageOfItsPagesBest) {
    const auto result = [](int page, int attempts, const char* user = "7", const char* book = "1") {
        auto made = std::make_shared<Model::LabellingResult>();
        made->pageNumber = page, made->numberOfElements = 9, made->numberOfAttempts = attempts;
        made->userId = user, made->bookId = book, made->status = true;
        return made;
    };
    Model::Book book;
    book.id = "1";
    // Page 3 has 9/18 and 9/10, of which 0.9 counts; page 5 has 9/20, or 0.45. The results of user
    // 8 and book 2 would both give 1 on page 5 and must be passed over, as must the blank one.
    const Records<GamePlayResult> results{result(3, 18),          result(3, 10),
                                          result(5, 20),          result(5, 9, "8"),
                                          result(5, 9, "7", "2"), std::make_shared<GamePlayResult>()};
    EXPECT_FLOAT_EQ(*GamePlayResult::GetSuccessRateFromPlainDataFloat(book, "7", results),
                    (0.9f + 0.45f) / 2);
    // With no matching result the rate is missing, not zero.
    EXPECT_FALSE(GamePlayResult::GetSuccessRateFromPlainDataFloat(book, "9", results));
    EXPECT_FALSE(GamePlayResult::GetSuccessRateFromPlainDataFloat(book, "", results));
}

TEST(GamePlayResult, IsSentWithoutItsOwner) {
    Model::WordFinderResult result;
    result.id = "1", result.userId = "7", result.readerId = "7", result.numberOfElements = 3;
    const auto copy = result.Copy();
    EXPECT_FALSE(copy->id || copy->userId);
    EXPECT_EQ(copy->readerId, "7");
    // The cast to a reference throws if the copy has lost its own class.
    EXPECT_EQ(dynamic_cast<Model::WordFinderResult&>(*copy).numberOfElements, 3);
}

TEST(BookReadingData, CountsWhenPagesWereSeenAndTheClockWasRight) {
    struct Case {
        int year;
        std::vector<int> pages;
        int lastPage;
        bool isValid;
    };
    // The first case is valid, and each of the others spoils one thing: the year, the pages or the
    // last page. Page 0 is a real page, so only a negative number means none.
    for (const Case& c :
         {Case{2021, {0}, 0, true}, {2020, {0}, 0, false}, {2021, {}, 0, false}, {2021, {0}, -1, false}}) {
        Model::BookReadingData data;
        data.startedAt = DateTime::FromDate(c.year, 1, 1);
        data.pagesVisited = c.pages;
        data.lastPageVisited = c.lastPage;
        EXPECT_EQ(data.IsDataValid(), c.isValid) << c.year << ", last page " << c.lastPage;
    }
}

}  // namespace
