#pragma once

#include <optional>
#include <string>
#include <vector>

class Fields;

struct SpeechaceScore {
    int pronunciation = 0;

    void Describe(Fields& fields);
};

// What the scoring service answers to a recording.
struct SpeachaceResponse {
    struct WordScore {
        std::string word;
        int quality_score = 0;

        void Describe(Fields& fields);
    };
    struct TextScore {
        std::string text;
        std::optional<SpeechaceScore> speechace_score;
        std::vector<WordScore> word_score_list;

        void Describe(Fields& fields);
        int GetQualityScore() const { return speechace_score ? speechace_score->pronunciation : 0; }
    };
    struct ScoreIssueList {
        std::string source;  // "overall" for the verdict on the whole recording
        std::string short_message;

        void Describe(Fields& fields);
    };

    std::string status;  // "error" when it could not be scored
    std::string short_message;
    int quota_remaining = 0;
    std::optional<TextScore> text_score;
    std::optional<std::vector<ScoreIssueList>> score_issue_list;
    std::string version;

    void Describe(Fields& fields);

    // "CORRECT", "NO_SPEECH", "INCOMPLETE" or "FREE_SPEAK"; "" when the service came to none of these.
    std::string GetFidelityClass() const;
};
