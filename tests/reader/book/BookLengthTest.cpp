/*
 * Checks the summary of a book's length for pages with and without a game.
 */
#include <gtest/gtest.h>

#include "book_runtime/document/BookDocument.h"
#include "reader/book/BookLengthDisplay.h"

TEST(BookLengthTest, CountsTheTimeOfStoryPagesAlone) {
    Xml::Book book;
    const std::tuple<float, bool, const char*> pages[] = {
        {10, true, ""}, {12, false, "Default"}, {0, true, ""}, {30, true, "quiz"}};
    for (const auto& [length, hasEndDelay, game] : pages) {
        const auto page = std::make_shared<Xml::Page>();
        page->length = length;
        page->hasenddelay = hasEndDelay;
        page->gametype = game;
        book.pages.push_back(page);
    }
    // 10 + 3 for the end delay, plus 12 without one, makes 25. The empty page adds no delay,
    // "Default" is no game, and the quiz counts only as 1 game among 4 pages.
    EXPECT_EQ(BookLengthDisplay::Format(book, 3), "25s (4 / 1)");
}
