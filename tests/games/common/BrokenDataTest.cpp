/*
 * Feeds games data that is missing, has the wrong shape or asks for far too much, and checks that
 * the page still works or that exactly one message is reported. Each case opens its own book
 * through OpenGame and ends with Reset, so the next round of the loop starts afresh.
 */
#include "games/common/GameTest.h"

// Whatever its data holds, a page can be touched and left.
TEST_F(GameTest, BrokenDataLeavesAPageWithoutAGame) {
    const char* kinds[] = {"quiz",        "listening",    "labelling",      "labellingwithwrong",
                           "photoalbum",  "memorygame",   "textcompletion", "draganddrop",
                           "dragtogroup", "wordordering", "wordfinder",     "maze"};
    const char* data[] = {"", "[1]", R"({"items": 7})", R"({"items": [], "questions": [], "pairs": []})"};
    for (const char* kind : kinds) {
        for (const char* each : data) {
            SCOPED_TRACE(std::string(kind) + " " + each);
            OpenGame(kind, each, WritePictures({"a"}));
            Tap("a");
            Book::Instance->ShowNextPage();
            Run(0.5f);
            // OpenGame puts a blank page after the one with the game, so a turn that worked ends
            // at index 1, counted from 0.
            EXPECT_EQ(Book::Instance->GetPageIndex(), 1);
            Book::Instance->Reset();
        }
    }
}

TEST_F(GameTest, AWordFinderRefusesAnImpossibleNumberOfLetters) {
    for (const std::string count : {"-65536", "65536"}) {
        errors.clear();
        // Rows times columns is 4294967296 for both values, which wraps to 0 in 32 bits, so a
        // check of the product alone could miss it.
        OpenGame("wordfinder",
                 R"({"target": "a", "words": [{"end": 1}], "rowcount": )" + count + R"(, "colcount": )" +
                     count + "}",
                 WritePictures({"a"}));
        EXPECT_EQ(errors, std::vector<std::string>{"word finder: an impossible number of letters"});
        Book::Instance->Reset();
    }
}

TEST_F(GameTest, ListsThatWouldFillTheMemoryAreCut) {
    const auto repeat = [](const std::string& entry, const std::string& between = ",") {
        std::string list = entry;
        // The list starts with one entry, so it ends up with 20001.
        for (int i = 0; i < 20000; ++i) list += between + entry;
        return list;
    };
    struct Case {
        const char* kind;
        std::string data;
        // Ends the expected message and need not be the key in the data: passability is reported
        // as cells.
        const char* error;
    };
    const Case cases[] = {
        {"wordconnect", R"({"rounds": [)" + repeat("{}") + "]}", "rounds"},
        {"unjumblesentences", R"({"sentences": [)" + repeat("{}") + "]}", "sentences"},
        {"unjumblesentences", R"({"sentences": [{"text": ")" + repeat("a", " ") + R"("}]})", "words"},
        {"newlistening", R"({"rounds": [{"options": [)" + repeat("{}") + "]}]}", "options"},
        {"coloringbook", R"({"colors": [)" + repeat("{}") + "]}", "colours"},
        {"maze", R"({"passability": [)" + repeat("1") + "]}", "cells"}};
    for (const Case& each : cases) {
        errors.clear();
        OpenGame(each.kind, each.data);
        EXPECT_EQ(errors, std::vector{std::string("game data: too many ") + each.error});
        Book::Instance->Reset();
    }
}
