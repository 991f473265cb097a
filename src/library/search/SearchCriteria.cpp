/*
 * Decides, book by book, whether the criteria are met. The constructor does once what is the same
 * for all books: it prepares the text and collects the tags and grammar points whose names contain
 * it. A matcher keeps what it was built with, so changed criteria need a new one.
 */
#include "library/search/SearchCriteria.h"

#include <algorithm>

#include "base/Unicode.h"
#include "data_model/providers/ITermProvider.h"
#include "local_db/LocalData.h"

namespace {

// The sought text and the texts of the books both pass through here, which makes them comparable.
// "Tom - Max!" becomes "tom  max" with two blanks, and then "tom max".
std::string ProcessRawString(std::string_view text) {
    std::string words = Unicode::Filter(Unicode::ToLower(text), [](char32_t character) {
        return Unicode::IsLetter(character) || Unicode::IsDigit(character) || Unicode::IsSpace(character);
    });
    // A title's dash leaves two blanks, and a child's thumb types two.
    const auto areBlanks = [](char one, char next) { return one == ' ' && next == ' '; };
    words.erase(std::ranges::unique(words, areBlanks).begin(), words.end());
    return words;
}

}  // namespace

SearchMatcher::SearchMatcher(const SearchCriteria& criteria)
    : mText(Unicode::Trim(ProcessRawString(criteria.text))),
      mTopic(criteria.topic),
      mType(Unicode::ToLower(criteria.type)),
      mLevel(criteria.level) {
    // An empty text is part of every name and would collect all terms. One of punctuation alone
    // ends up empty here as well, and so asks for nothing.
    if (mText.empty()) return;
    for (const TaxonomyType type : {TaxonomyType::grammar, TaxonomyType::tag}) {
        for (const auto& term : LocalData::termProvider().GetTermsByType(type)) {
            if (IsStringMatch(term->title)) mMatchedTerms.push_back(term->GetId());
        }
    }
}

bool SearchMatcher::IsBookMatch(const Model::Book& book) const {
    if (!mLevel.Accepts(book.terms)) return false;
    if (!mTopic.empty() && !Terms::Holds(book.terms, mTopic)) return false;
    if (!mType.empty() && Unicode::ToLower(book.type.value_or("")) != mType) return false;
    // The collected ids are tried first; title and description have to be processed anew for each
    // book.
    return mText.empty() || Terms::HoldsAny(book.terms, mMatchedTerms) || IsStringMatch(book.title) ||
           IsStringMatch(book.description);
}

bool SearchMatcher::IsStringMatch(const Model::Text& text) const {
    // Finds parts of words, too: "cat" is in "education". A text that isn't there never matches.
    return text && ProcessRawString(*text).find(mText) != std::string::npos;
}
