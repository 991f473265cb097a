/*
 * Sums up the open book as one line of text when the component is enabled. Without a text, a book
 * or its data, the text stays as it was.
 */
#include "reader/book/BookLengthDisplay.h"

#include <cmath>

#include "base/Unicode.h"
#include "book_runtime/player/Book.h"
#include "book_runtime/player/Config.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"

REGISTER_COMPONENT(BookLengthDisplay);

void BookLengthDisplay::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("text", mText);
}

void BookLengthDisplay::OnEnable() {
    if (!mText) mText = GetObject().Get<Text>();
    if (!mText || !Book::Instance || !Book::Instance->GetData()) return;
    mText->SetText(
        Format(*Book::Instance->GetData(), Config::Instance ? Config::Instance->mPageEndDelay : 3));
}

std::string BookLengthDisplay::Format(const Xml::Book& aBook, float aPageEndDelay) {
    float seconds = 0;
    int games = 0;
    for (const auto& page : aBook.pages) {
        if (!page->gametype.empty() && Unicode::ToLower(page->gametype) != "default") {
            ++games;
        } else {
            // Games add no time, and the delay only follows a page that has a length. With a delay
            // of 3, pages of 10 and 5 seconds that both have it, and one game, give "18s (3 / 1)".
            seconds += page->length + (page->length > 0 && page->hasenddelay ? aPageEndDelay : 0);
        }
    }
    return std::to_string(std::lrint(seconds)) + "s (" + std::to_string(aBook.pages.size()) + " / " +
           std::to_string(games) + ")";
}
