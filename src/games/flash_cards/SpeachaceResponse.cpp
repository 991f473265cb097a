/*
 * Names the fields of the scoring service's answer for reading, and boils its list of issues down
 * to one verdict. The optional members matter to that verdict, as a missing list means something
 * other than an empty one.
 */
#include "games/flash_cards/SpeachaceResponse.h"

#include "base/Fields.h"

void SpeachaceResponse::Describe(Fields& fields) {
    fields("status", status)("short_message", short_message)("quota_remaining", quota_remaining)(
        "text_score", text_score)("score_issue_list", score_issue_list)("version", version);
}

void SpeachaceResponse::TextScore::Describe(Fields& fields) {
    fields("text", text)("speechace_score", speechace_score)("word_score_list", word_score_list);
}

void SpeachaceResponse::WordScore::Describe(Fields& fields) {
    fields("word", word)("quality_score", quality_score);
}

void SpeechaceScore::Describe(Fields& fields) { fields("pronunciation", pronunciation); }

void SpeachaceResponse::ScoreIssueList::Describe(Fields& fields) {
    fields("source", source)("short_message", short_message);
}

std::string SpeachaceResponse::GetFidelityClass() const {
    if (status == "error") return "";
    // No list at all means nothing was wrong, while an empty list falls through to "".
    if (!score_issue_list) return "CORRECT";
    constexpr std::pair<const char*, const char*> classes[] = {{"response_correct", "CORRECT"},
                                                               {"response_no_speech", "NO_SPEECH"},
                                                               {"response_incomplete", "INCOMPLETE"},
                                                               {"response_free_speak", "FREE_SPEAK"}};
    for (const ScoreIssueList& issue : *score_issue_list) {
        // Issues with another source are passed over. The first overall issue with a known message
        // decides: "response_incomplete" gives "INCOMPLETE", and an unknown message lets the
        // search go on.
        if (issue.source != "overall") continue;
        for (const auto& [message, name] : classes) {
            if (issue.short_message == message) return name;
        }
    }
    return "";
}
