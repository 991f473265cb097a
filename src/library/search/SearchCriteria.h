#pragma once

#include "collections/Terms.h"
#include "data_model/catalogue/Book.h"
#include "session/ChosenLevels.h"

// What is sought. An empty member asks for nothing.
struct SearchCriteria {
    std::string text;   // as typed
    std::string topic;  // a term id
    std::string type;   // "book", "game" or "flashcard"
    std::string level;  // a term id, or "All"

    bool operator==(const SearchCriteria&) const = default;
};

// Tells the books that meet all criteria. The text may stand in the title, the description, or the name of a
// tag or grammar point, in any letter case and with any punctuation.
class SearchMatcher {
public:
    explicit SearchMatcher(const SearchCriteria& criteria);

    bool IsBookMatch(const Model::Book& book) const;

private:
    bool IsStringMatch(const Model::Text& text) const;

    std::string mText;
    std::string mTopic;
    std::string mType;
    LevelFilter mLevel;
    Terms::Ids mMatchedTerms;
};
