/*
 * Checks how a pronunciation score becomes a percentage and a band, and which error is read out of
 * a Speachace answer. Both tests walk through a table of inputs and print the failing input beside
 * the mismatch. The band is taken from the percentage, not from the points.
 */
#include <gtest/gtest.h>

#include "base/Json.h"
#include "games/flash_cards/SpeachaceResponse.h"
#include "reader/speech/FlashCardInfo.h"

namespace {

TEST(FlashCardInfoTest, ShowsThePointsAboveSeventyAsAPercentage) {
    const std::tuple<int, int, ScoreBand> cases[] = {
        {69, 0, ScoreBand::Bad},   {70, 0, ScoreBand::Bad},      {71, 3, ScoreBand::Bad},
        {79, 30, ScoreBand::Bad},  {80, 33, ScoreBand::Average}, {89, 63, ScoreBand::Average},
        {90, 67, ScoreBand::Good}, {100, 100, ScoreBand::Good},  {2000000000, 100, ScoreBand::Good}};
    // Only the 30 points above 70 count: 79 gives 9 / 30, so 30 percent, and 90 gives 20 / 30,
    // rounded to 67. Up to 70 points the result stays 0, and beyond 100 points it stays 100.
    for (const auto& [points, percent, band] : cases) {
        EXPECT_EQ(FlashCardInfo::ReQuantization(points), percent) << points;
        EXPECT_EQ(GetScoreBand(percent), band) << points;
    }
}

TEST(FlashCardInfoTest, FindsWhatWentWrong) {
    using enum FlashCardInfo::ErrorType;
    const auto issue = [](const std::string& message) {
        return R"({"score_issue_list":[{"source":"overall","short_message":")" + message + R"("}]})";
    };
    const std::pair<std::string, std::optional<FlashCardInfo::ErrorType>> cases[] = {
        {R"({"text_score":{"speechace_score":{"pronunciation":71}}})", std::nullopt},
        {R"({"text_score":{"speechace_score":{"pronunciation":70}}})", UnderScore},
        {"{}", NoResponse},
        {issue("response_no_speech"), NoSpeech},
        {issue("response_incomplete"), Incomplete},
        {issue("response_free_speak"), FreeSpeech},
        {R"({"status":"error"})", NoResponse},
        {R"({"status":"error","short_message":"no_microphone"})", NoMic},
        {R"({"status":"error","short_message":"ERROR_NO_SPEECH"})", BackgroundNoise},
        {R"({"status":"error","short_message":"error_quota"})", ApiHandlingError},
    };
    // The response is made anew for each answer, so no field of an earlier case can carry over.
    for (const auto& [answer, error] : cases) {
        SpeachaceResponse response;
        Json::Read(answer, response);
        EXPECT_EQ(FlashCardInfo::FindError(&response), error) << answer;
    }
    EXPECT_EQ(FlashCardInfo::FindError(nullptr), NetworkError);
}

}  // namespace
