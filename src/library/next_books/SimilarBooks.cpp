/*
 * Finds books to offer beside or after a given one. Each search feeds a Selection in order of
 * preference, from the closest matches to the loosest, and the Selection turns away duplicates,
 * the book itself and whatever comes after it is full. Earlier steps therefore have first call on
 * the places, and later ones only fill what is left. Within a step the order is random, so the
 * same book can lead to different offers.
 */
#include "library/next_books/SimilarBooks.h"

#include <algorithm>

#include "api/side/AIBookRecommendationsManager.h"
#include "base/Shuffle.h"
#include "collections/Terms.h"
#include "data_model/providers/ITermProvider.h"
#include "library/order/Ordering.h"
#include "local_db/LocalData.h"
#include "session/Topics.h"
#include "session/Users.h"

namespace {

using Books = Records<Model::Book>;

constexpr int mostRelatedBooks = 2;

// Collects up to `limit` books, each once, and never the one that they are to resemble.
class Selection {
public:
    Selection(std::string targetId, int limit) : mTargetId(std::move(targetId)), mLimit(limit) {}

    // Tells whether the book was really taken, which FindForReader relies on to count related
    // books.
    bool Add(const Record<Model::Book>& book) {
        if (!book || IsFull() || book->GetId() == mTargetId) return false;
        if (std::ranges::count(mBooks, book->GetId(), &Model::Book::GetId) > 0) return false;
        mBooks.push_back(book);
        return true;
    }

    bool AddById(const std::string& id) { return !id.empty() && Add(LocalData::FindVisibleBook(id)); }

    // Works on its own copy, so the caller's list keeps its order and can be used again for the
    // next step.
    void AddAtRandom(Books books) {
        Shuffle(books);
        for (const auto& book : books) Add(book);
    }

    void AddWithAny(const Terms::Ids& terms, const Books& books) {
        // Only spares the search through the books, since Add would refuse them anyway.
        if (IsFull()) return;
        Books matches;
        for (const auto& book : books) {
            if (Terms::HoldsAny(book->terms, terms)) matches.push_back(book);
        }
        AddAtRandom(std::move(matches));
    }

    const Books& GetBooks() const { return mBooks; }

private:
    bool IsFull() const { return std::ssize(mBooks) >= mLimit; }

    std::string mTargetId;
    int mLimit;
    Books mBooks;
};

// The terms come in the provider's order, not in that of the book.
Terms::Ids GetTermsOfKind(const Model::Book& book, TaxonomyType kind) {
    Terms::Ids ids;
    for (const auto& term : LocalData::termProvider().GetTermsByType(kind)) {
        if (Terms::Holds(book.terms, term->GetId())) ids.push_back(term->GetId());
    }
    return ids;
}

Books GetBooksWithAny(const Terms::Ids& terms) {
    return LocalData::bookTable().SelectItems(
        [&](const Model::Book& book) { return Terms::HoldsAny(book.terms, terms); });
}

// The level of a child who has taken the reading-level test; else those of the book, or the first.
Terms::Ids GetLevelsToRead(const Record<Model::Child>& child, const Model::Book& book) {
    const auto visible = LocalData::termProvider().GetLevelTerms();
    if (child && child->ability) {
        const std::string title = Query::ConvertAbilityToLevel(child->ability, child->level);
        for (const auto& term : visible) {
            // If no visible level bears the title worked out from the child's ability, the search
            // goes on below with the levels of the book.
            if (term->title == title) return {term->GetId()};
        }
    }
    Terms::Ids levels = GetTermsOfKind(book, TaxonomyType::level);
    if (levels.empty() && !visible.empty()) levels.push_back(visible.front()->GetId());
    return levels;
}

}  // namespace

Books SimilarBooks::Find(const std::string& bookId, int limit) {
    const auto target = LocalData::bookTable().GetById(bookId);
    if (!target) return Query::RandomBooks(limit);

    const Books sameLevel = GetBooksWithAny(GetTermsOfKind(*target, TaxonomyType::level));
    Selection selection(bookId, limit);
    // With a limit of 4, a featured book and two matches by topic leave one place for the genre,
    // and the books that share only the level get none.
    selection.AddById(target->featuredBookId.value_or(""));
    selection.AddWithAny(GetTermsOfKind(*target, TaxonomyType::topic), sameLevel);
    selection.AddWithAny(GetTermsOfKind(*target, TaxonomyType::genre), sameLevel);
    selection.AddAtRandom(sameLevel);
    return selection.GetBooks();
}

Books SimilarBooks::FindForReader(const std::string& bookId, int limit) {
    const auto target = LocalData::bookTable().GetById(bookId);
    if (!target) return Query::RandomBooks(limit);

    Selection selection(bookId, limit);
    // The related books are considered only when the featured one was taken. If it is missing,
    // hidden or the book itself, they are skipped too.
    if (selection.AddById(target->featuredBookId.value_or(""))) {
        int related = 0;
        for (const std::string& id : target->relatedBookIds) {
            // Only books that were taken count towards the two, so a hidden or repeated id lets a
            // later one have its turn.
            if (related < mostRelatedBooks && selection.AddById(id)) ++related;
        }
    }

    const Terms::Ids interests = Topics::GetInterests();
    const Terms::Ids topics = GetTermsOfKind(*target, TaxonomyType::topic);
    Terms::Ids both = topics, either = topics;
    // With topics a, b and interests b, c, the first list becomes b alone, and the second a, b, b,
    // c. Books on a topic that the reader also likes thus come before those that meet either side.
    // Without interests both lists are simply the book's topics.
    if (!interests.empty()) std::erase_if(both, [&](const auto& id) { return !Terms::Holds(interests, id); });
    either.insert(either.end(), interests.begin(), interests.end());

    const Books atLevel = GetBooksWithAny(GetLevelsToRead(Users::GetActiveChild(), *target));
    selection.AddWithAny(both, atLevel);
    selection.AddWithAny(either, atLevel);
    selection.AddWithAny(GetTermsOfKind(*target, TaxonomyType::genre), atLevel);
    selection.AddAtRandom(atLevel);
    return selection.GetBooks();
}

Books SimilarBooks::FindRecommended(const std::string& bookId, int limit) {
    const auto& service = AIBookRecommendationsManager::Instance;
    // Without a service there is no list, and the result is empty. BookRecommend takes that as too
    // few and turns to FindForReader.
    auto named =
        service ? service->GetMyAIModelBookRecommendationsForced(LocalData::bookTable()) : std::nullopt;
    Selection selection(bookId, limit);
    if (named) {
        // Add refuses null but does not test visibility, so hidden books have to be removed here.
        // Doing so before the shuffle also keeps them from using up places.
        std::erase_if(*named,
                      [](const auto& book) { return !book || !LocalData::FindVisibleBook(book->GetId()); });
        selection.AddAtRandom(std::move(*named));
    }
    return selection.GetBooks();
}
