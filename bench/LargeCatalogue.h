/*
 * Makes up a catalogue in memory, so that benchmarks can work at full size without a server or
 * files. The books differ only in what is derived from their index, which makes each run work on
 * the same data. MakeBooks fills one vector in place, gets the covers from MakeCover and hands the
 * vector over to Share.
 */
#pragma once

#include "data_model/catalogue/Book.h"

// A library as large as it may become.
namespace LargeCatalogue {

constexpr int bookCount = 20'000;

inline Record<Model::ImageUrlV2> MakeCover(const std::string& id) {
    Model::ImageUrlV2 cover;
    cover.url = "https://media.example/covers/" + id;
    cover.versions = Model::ImageSizes{"_original", "_optimal", "_xl", "_m", "_s", "_wide"};
    cover.extension = "webp";
    return std::make_shared<const Model::ImageUrlV2>(cover);
}

inline Records<Model::Book> MakeBooks() {
    std::vector<Model::Book> books(bookCount);
    for (std::size_t i = 0; i < books.size(); ++i) {
        Model::Book& book = books[i];
        // Ids run from "0" to "19999", so other benchmarks can name a book by its number alone.
        book.id = std::to_string(i);
        book.title = "The umbrella that was much too large " + *book.id;
        book.description = "Rain falls on the meadow, and everybody who lives there wants to keep dry.";
        book.author = book.illustratorName = book.narratorName = "Somebody Wellknown";
        book.coverUrls = book.coverTallUrls = book.coverShortUrls = MakeCover(*book.id);
        // The first term goes round eight values, so book 10 gets "2" and each value has 2,500
        // books.
        book.terms = {std::to_string(i % 8), "34", "56", "78"};
        book.relatedBookIds = {"1", "2", "3"};
        book.numberOfPages = 24;
        book.experiencePoints = 10;
        book.narrationTime = 301.5f;
        book.wordCount = 420;
        book.lrrVersion = "3";
        book.mediaUrl = "https://media.example/books/" + *book.id + ".lrr";
        book.publishedAt = DateTime::FromDate(2024, 5, 1, 10, 0, 0, DateTime::Zone::Utc);
    }
    return Share(std::move(books));
}

}  // namespace LargeCatalogue
