#include <sstream>

#include "api/Routes.h"

namespace {

constexpr int speechScore = 90;
constexpr std::size_t wavHeader = 44;
constexpr int quietest = 2;  // in the high byte of a 16-bit sample

bool IsSilent(const std::string& wav) {
    for (std::size_t high = wavHeader + 1; high < wav.size(); high += 2) {
        if (std::abs(static_cast<signed char>(wav[high])) >= quietest) return false;
    }
    return true;
}

// Nothing here listens: any sound gets the same score.
Answer ScoreSpeech(const Call& call) {
    const auto text = call.form.find("text"), voice = call.form.find("user_audio_file");
    if (call.form.size() != 2 || text == call.form.end() || voice == call.form.end()) {
        throw Refusal(422, "the form must have the parts text and user_audio_file");
    }
    Json answer{{"status", "success"}};
    if (IsSilent(voice->second.content)) {
        answer["score_issue_list"].push_back(
            {{"source", "overall"}, {"short_message", "response_no_speech"}});
        return Plain(answer);
    }
    Json& scores = answer["text_score"];
    scores["text"] = text->second.content;
    scores["speechace_score"]["pronunciation"] = speechScore;
    std::istringstream words(text->second.content);
    for (std::string word; words >> word;)
        scores["word_score_list"].push_back({{"word", word}, {"quality_score", speechScore}});
    return Plain(answer);
}

}  // namespace

void AddSpeechScoring(Router& router) {
    router.Add("GET speech/ready", Caller::anybody, [](const Call&) { return Plain(Json::object()); });
    router.Add("POST speech/api/scoring/text/v9/json key dialect user_id", Caller::anybody, ScoreSpeech,
               "form");
}
