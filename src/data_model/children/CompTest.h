#pragma once

#include "data_model/DatabaseItem.h"

namespace Model {

// A question about one book of a playlist.
struct CompQuestion {
    int questionId = 0;
    int bookId = 0;
    Text question;
    std::vector<std::string> options;
    Text answer;  // the right one

    void Describe(Fields& f) {
        f("questionId", questionId)("bookId", bookId)("question", question)("options", options);
        f("answer", answer);
    }
};

struct CompResult {
    int questionId = 0;
    int answer = 0;  // index of the option that the child chose

    void Describe(Fields& f) { f("questionId", questionId)("answer", answer); }
};

// A comprehension test of one child.
struct CompTest : UserSpecificData {
    int testId = 0;
    Text exp;  // the day it ends; may carry a time of 00:00:00
    Text title;
    std::vector<CompQuestion> questions;
    std::optional<std::vector<CompResult>> results;  // once it was taken
    Text timeOfCompletion;
    Text playlistID;

    bool IsAnswered() const { return results && !results->empty(); }

    void Describe(Fields& f) override {
        UserSpecificData::Describe(f);
        f("testId", testId)("exp", exp)("title", title)("questions", questions)("results", results);
        f("timeOfCompletion", timeOfCompletion)("playlistID", playlistID);
    }
};

}  // namespace Model
