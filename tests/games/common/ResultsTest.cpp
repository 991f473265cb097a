/*
 * Checks how results are written as text and how BookStatistics hands them on. Single results wait
 * in a queue until the next frame. Those of flash cards are gathered page by page instead, and go
 * out as one sum when SendBookData gets the book. The fixture keeps the text of what was sent, in
 * the order of arrival.
 */
#include <gtest/gtest.h>

#include "book_runtime/document/BookDocument.h"
#include "book_runtime/game_base/BookStatistics.h"
#include "engine/scene/Probe.h"
#include "scene/FrameLoop.h"

namespace {

GamePlayResult CreateBase(const std::string& type, bool isWon) {
    GamePlayResult base;
    base.mGameTypeId = type;
    base.mStatus = isWon;
    return base;
}

// The result counts as won only if both cards of the page were seen.
std::shared_ptr<FlashCardsResult> CreateCards(int page, bool isLeftSeen, bool isRightSeen,
                                              const std::string& book = "a") {
    auto result = std::make_shared<FlashCardsResult>(CreateBase("flashcards", isLeftSeen && isRightSeen));
    result->mPageNumber = page;
    result->mBookId = book;
    result->mDuration = 3;
    result->mLeftUpside = isLeftSeen;
    result->mRightUpside = isRightSeen;
    return result;
}

TEST(GamePlayResultTest, IsLoggedWithItsCounts) {
    QuizResult quiz(CreateBase("quiz", true));
    quiz.mNumberOfCorrectAttempts = 3;
    quiz.mNumberOfWrongAttempts = 1;
    quiz.mNumberOfElements = 4;
    // The order is correct attempts, wrong attempts, elements; other tests compare with such
    // lines, so a change of the format breaks them too.
    EXPECT_EQ(quiz.ToString(), "quiz : Succes / 3 / 1 / 4");

    LabellingResult labelling(CreateBase("labelling", false));
    labelling.mNumberOfAttempts = 2;
    labelling.mNumberOfElements = 5;
    EXPECT_EQ(labelling.ToString(), "labelling : Fail / 2 / 5");

    VoiceRecordingResult voice(CreateBase("audio", true));
    voice.mNumberOfAttempts = 1;
    voice.mVoiceLength = 2.5f;
    voice.audio = "a.wav";
    EXPECT_EQ(voice.ToString(), "audio : Succes / 1 / length: 2.5 / a.wav");
}

class BookStatisticsTest : public SceneTest {
protected:
    BookStatisticsTest() {
        BookStatistics::ResultSent().Add(mSubscriber, [this](const std::shared_ptr<GamePlayResult>& result) {
            sent.push_back(result->ToString());
        });
    }

    // Builds a book with this many pages of flash cards, sends its sum and runs the frame that
    // delivers it.
    std::vector<std::string> SendBook(int pages) {
        Xml::Book book;
        for (int i = 0; i < pages; ++i) {
            book.pages.push_back(std::make_shared<Xml::Page>());
            book.pages.back()->gametype = "flashcards";
        }
        statistics.SendBookData(book);
        FrameLoop::RunFrame(0.1f);
        // Hands over what has arrived and leaves the list empty, so a second call shows only what
        // is new.
        return std::exchange(sent, {});
    }

    BookStatistics& statistics = SceneObject::Create("Statistics").Add<BookStatistics>();
    std::vector<std::string> sent;

private:
    Subscriber mSubscriber;
};

using Texts = std::vector<std::string>;

TEST_F(BookStatisticsTest, HandsResultsOnInTheNextFrame) {
    statistics.AddResult(std::make_shared<MazeResult>(CreateBase("maze", true)));
    statistics.AddResult(std::make_shared<MazeResult>(CreateBase("maze", false)));
    EXPECT_EQ(sent, Texts{});
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(sent, (Texts{"maze : Succes", "maze : Fail"}));
    FrameLoop::RunFrame(0.1f);
    // Still two: what was sent has left the queue and isn't sent again.
    EXPECT_EQ(sent.size(), 2u);
}

TEST_F(BookStatisticsTest, SumsCardsOverTheBook) {
    statistics.AddToBookResult(CreateCards(1, true, false));
    statistics.AddToBookResult(CreateCards(1, false, true));  // the same page again: both were seen by now
    // One page has two cards. The first visit saw the left one and the second the right one, which
    // together make 2 of 2.
    EXPECT_EQ(SendBook(1), Texts{"flashcards : Succes / 2 / 2"});
    // Sending uses up what was gathered, so the same book has nothing more to report.
    EXPECT_EQ(SendBook(1), Texts{});

    statistics.AddToBookResult(CreateCards(1, true, true));
    statistics.AddToBookResult(CreateCards(2, true, true));
    // Three pages have 6 cards, of which 4 were seen on two pages; that isn't all, so the book
    // fails.
    EXPECT_EQ(SendBook(3), Texts{"flashcards : Fail / 4 / 6"});  // a page was left out
}

TEST_F(BookStatisticsTest, DoesNotMixBooks) {
    statistics.AddToBookResult(CreateCards(1, true, true, "a"));
    statistics.AddToBookResult(CreateCards(2, true, false, "b"));
    // The first result of another book drops what was gathered before. Had the two cards of book a
    // been kept, the sum would be 3 instead of 1.
    EXPECT_EQ(SendBook(1), Texts{"flashcards : Fail / 1 / 2"});
}

TEST_F(BookStatisticsTest, ASecondOneGoes) {
    SceneObject& second = SceneObject::Create("Second");
    const Ref<SceneObject> reference(&second);
    second.Add<BookStatistics>();
    // The second one removes its whole object while it is being added, with no frame in between,
    // and the first stays the shared instance.
    EXPECT_FALSE(reference);
    EXPECT_EQ(BookStatistics::Instance, &statistics);
}

}  // namespace
