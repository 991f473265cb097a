/*
 * Plays quizzes on a page with text and button layers and checks questions, marks, colours, scores
 * and the list of answers. `OpenQuiz` starts a quiz, a tap on an answer layer answers the current
 * question, and after a delay with a fade the next one appears. Several tests break into that
 * delay with a pause, a stop or a replay. Further tests cover the rows that list the answers and
 * the choice of texts by language.
 */
#include "book_runtime/layers/ButtonLayer.h"
#include "book_runtime/text/TextLayer.h"
#include "draw/Image.h"
#include "games/common/GameTest.h"
#include "games/quiz/ItemQuizResult.h"
#include "games/quiz/Quiz.h"
#include "text/Text.h"
#include "ui/CanvasGroup.h"

namespace {

using Texts = std::vector<std::string>;

class QuizTest : public GameTest {
protected:
    // The right answers are "no" on layer b and then "yes" on layer a. The second question has two
    // answers for three layers, so c has nothing to show there.
    static constexpr const char* twoQuestions = R"({
        "questionlayer": "question", "answerlayer1": "a", "answerlayer2": "b", "answerlayer3": "c",
        "colorwronganswer": {"r": 1, "g": 0, "b": 0, "a": 1},
        "questions": [{"question": "One?", "answers": ["yes", "no", "maybe"], "validanswer": 1},
                      {"question": "Two?", "answers": ["yes", "no"], "validanswer": 0}]})";

    Quiz& OpenQuiz(const std::string& data = twoQuestions) {
        // The question layer has a text of its own, "own", which tells whether the quiz gives it
        // back when it stops.
        return OpenGame<Quiz>(
            "quiz", data,
            WriteLayer("question", 2, 0, "<variables><Variable name='text' value='own'/></variables>") +
                WriteLayer("a", 3, 1) + WriteLayer("b", 3, 2) + WriteLayer("c", 3, 3));
    }
    static std::string GetQuestion() { return Get<TextLayer>("question").GetTextComponent()->GetText(); }
    static Color GetColor(const char* answer) {
        // The tint sits on the child "Normal" of the button, not on the layer itself.
        return Get(answer).GetObject().FindChild("Normal")->Get<Image>()->GetColor();
    }
};

TEST_F(QuizTest, CountsTheFirstAnswerToEachQuestion) {
    Quiz& quiz = OpenQuiz();
    EXPECT_EQ(GetQuestion(), "One?");
    // The score text gives the number of the current question, so it reads 1 before anything is
    // answered.
    EXPECT_EQ(quiz.GetScoreText(), "1/2");
    Tap("a");
    // The first tap was the answer. This one must not count or tint its layer, although it is the
    // right one.
    Tap("b");
    EXPECT_EQ(GetColor("a"), Color(1, 0, 0));
    EXPECT_EQ(GetColor("b"), Color());
    Run(1.2f);
    EXPECT_TRUE(Get("a").GetObject().FindChild("QuizMark"));
    Run(1.6f);
    EXPECT_EQ(GetQuestion(), "Two?");
    // The next question uses the same layers, so mark and tint have to be taken off again.
    EXPECT_FALSE(Get("a").GetObject().FindChild("QuizMark"));
    EXPECT_EQ(GetColor("a"), Color());

    Tap("c");  // has no answer to this question
    // A layer without an answer is made transparent, and a tap on it is not taken as an answer.
    EXPECT_EQ(Get("c").GetCanvasGroup().GetAlpha(), 0);
    EXPECT_EQ(quiz.GetAnswers().size(), 1u);
    Tap("a");
    Run(2);
    EXPECT_EQ(results, Texts{"quiz : Succes / 1 / 1 / 2"});
    EXPECT_EQ(quiz.UserRating, Game::Rating::Average);
    EXPECT_EQ(quiz.GetAnswers()[0].useranswer, "yes");
    EXPECT_EQ(quiz.GetAnswers()[0].correctanswer, "no");
}

TEST_F(QuizTest, APauseHoldsTheNextQuestionBack) {
    OpenQuiz();
    Page& page = *Book::Instance->GetCurrentPage();
    Tap("b");
    // The next question is still to come at 1.7 seconds. The three seconds of the pause don't
    // count, and it appears within one more second.
    Run(1.7f);
    page.Pause();
    Run(3);
    EXPECT_EQ(GetQuestion(), "One?");
    page.Resume();
    Run(1);
    EXPECT_EQ(GetQuestion(), "Two?");
}

TEST_F(QuizTest, BeginsAnewAfterItWasLeft) {
    Quiz& quiz = OpenQuiz();
    Page& page = *Book::Instance->GetCurrentPage();
    Tap("b");
    page.Stop(false);
    EXPECT_EQ(GetQuestion(), "own");
    // The tap had set the next question going. It must not turn up after the stop, nor when the
    // page plays again.
    Run(3);
    page.Play();
    RunFrames(1);
    EXPECT_EQ(GetQuestion(), "One?");
    EXPECT_TRUE(Get("a").IsLoaded());
    Tap("a");
    // The list of answers starts afresh: it would hold two entries if the first try were still in
    // it.
    EXPECT_EQ(quiz.GetAnswers().size(), 1u);
    Book::Instance->ShowNextPage();
    Run(2);
    EXPECT_EQ(results, (Texts{"quiz : Fail / 1 / 0 / 2", "quiz : Fail / 1 / 1 / 2"}));
}

TEST_F(QuizTest, PlayedAgainDuringAFadeItStaysOnTheFirstQuestion) {
    OpenQuiz();
    Tap("b");
    // Lands in the fade between the questions. Playing again must end that fade, or the answers
    // would stay half transparent and the second question would follow.
    Run(1.7f);
    Book::Instance->GetCurrentPage()->Play();
    Run(1);
    EXPECT_EQ(GetQuestion(), "One?");
    EXPECT_EQ(Get("a").GetCanvasGroup().GetAlpha(), 1);
}

TEST_F(QuizTest, TextsWithoutAnAnswerStayUnseenInAPause) {
    OpenGame("quiz", R"({"answerlayer1": "a", "answerlayer2": "b", "questions": [{"answers": ["yes"]}]})",
             WriteLayer("a", 2, 1) + WriteLayer("b", 2, 2));
    const auto isOneSeen = [] {
        return Get("a").GetCanvasGroup().GetAlpha() == 1 && Get("b").GetCanvasGroup().GetAlpha() == 0;
    };
    EXPECT_TRUE(isOneSeen());
    Book::Instance->Pause();
    RunFrames(2);
    Book::Instance->Resume();
    // Going on after a pause must not make the unused layer visible again.
    RunFrames(2);
    EXPECT_TRUE(isOneSeen());
}

TEST_F(QuizTest, EmptyTextsAtTheEndAreNoAnswers) {
    struct Case {
        const char* answers;
        int seen;
    };
    // Empty texts at the end take their layers out, with two exceptions. If all are empty, the
    // three layers stay. The list is also not cut short of the right answer: with "validanswer" 1
    // the empty text at index 1 stays and just the last one goes, so two are seen.
    for (const Case& each : {Case{R"(["yes", "no", ""], "validanswer": 0)", 2}, Case{R"(["", "", ""])", 3},
                             Case{R"(["neither", "", ""], "validanswer": 1)", 2}}) {
        OpenQuiz(
            R"({"answerlayer1": "a", "answerlayer2": "b", "answerlayer3": "c", "questions": [{"answers": )" +
            std::string(each.answers) + "}]}");
        int seen = 0;
        for (const char* answer : {"a", "b", "c"}) seen += Get(answer).GetCanvasGroup().GetAlpha() == 1;
        EXPECT_EQ(seen, each.seen) << each.answers;
        // Each case opens a quiz of its own, so the book is cleared first.
        Book::Instance->Reset();
    }
}

TEST_F(QuizTest, AnswersWithoutATextAreListedByTheirPictures) {
    // No "answers" are given, so the layers stand for themselves and the tap on a is wrong.
    Quiz& quiz = OpenQuiz(R"({"answerlayer1": "a", "answerlayer2": "b",
                              "questions": [{"question": "Which?", "validanswer": 1}]})");
    Tap("a");
    const Quiz::Answer answer = quiz.GetAnswers().at(0);
    SceneObject& row = SceneObject::Copy(Template::Find("games/QuizResultRow"), &Book::Instance->GetObject());
    row.Get<ItemQuizResult>()->Setup(false, answer.question, answer.useranswer, answer.correctanswer);
    // Comes after `Setup`, which fills in the texts; the pictures then take their place.
    row.Get<ItemQuizResult>()->ShowPictures(answer.userPicture, answer.correctPicture);
    for (const char* name : {"GoodAnswer", "BadAnswer"}) EXPECT_FALSE(row.FindBelow(name)->IsActive());
    for (const char* name : {"GoodPicture", "BadPicture"}) {
        EXPECT_TRUE(row.FindBelow(name)->IsActive());
        EXPECT_TRUE(row.FindBelow(name)->Get<Image>()->GetSprite());
    }
}

TEST_F(QuizTest, AnAnswerThatIsntThereIsAWrongOne) {
    // No answer has the index 99, so whatever is tapped is wrong. The same layer is named twice,
    // but one tap still makes one wrong answer.
    OpenQuiz(R"({"answerlayer1": "a", "answerlayer2": "a", "questions": [{"validanswer": 99}]})");
    Tap("a");
    Run(2);
    EXPECT_EQ(results, Texts{"quiz : Succes / 0 / 1 / 1"});
}

TEST(QuizTexts, FollowTheLanguageOfThePage) {
    Quiz::Question question;
    question.question = "international";
    question.answers = {"one", "two"};
    Quiz::Question::SetLangArabicString(question.questionLang, "with signs", "without");
    question.SetLangArabicAnswerString(1, "two with signs", "two without");
    struct Case {
        int language;
        const char* question;
        const char* answer;
    };
    // Language 0 takes the plain texts and language 2 those without signs. The first answer has no
    // text for that language, so "one" is kept.
    for (const Case& each : {Case{0, "international", "two"}, Case{2, "without", "two without"}}) {
        Xml::Page page;
        page.lang = each.language;
        EXPECT_EQ(question.GetQuestion(page), each.question);
        EXPECT_EQ(question.GetAnswers(page), (Texts{"one", each.answer}));
    }
}

TEST_F(GameTest, RowsOfAQuizResultShowLongTexts) {
    SceneObject& row = SceneObject::Copy(Template::Find("games/QuizResultRow"), &Book::Instance->GetObject());
    const auto getText = [&](const char* name) { return row.FindBelow(name)->Get<Text>()->GetText(); };
    auto& item = *row.Get<ItemQuizResult>();
    item.Setup(false, std::string(111, 'a'), "wrong", "right");
    // Of 111 characters the first 110 are kept and the dots are added to them.
    EXPECT_EQ(getText("Question"), std::string(110, 'a') + "...");
    EXPECT_EQ(getText("BadAnswer"), "wrong");
    EXPECT_EQ(getText("GoodAnswer"), "right");
    item.Setup(true, "short", "right", "right");
    // A right answer needs no second text beside it, so that one is hidden.
    EXPECT_FALSE(row.FindBelow("BadAnswer")->IsActive());
    EXPECT_TRUE(row.FindBelow("GoodMark")->IsActive());

    const std::string last(18, 'a'), first(18, 'b');  // each fills a line
    // With `true` at the end a line is read from its end: the last word comes first and the lines
    // are turned round to suit. Both texts have 130 characters, over the limit of 110, and still
    // begin with `first`, so the shortening doesn't touch that end. Paragraphs keep their order,
    // as the second text shows.
    item.Setup(true, std::string(92, 'a') + " " + last + " " + first, "", "", true);
    EXPECT_TRUE(getText("Question").starts_with(first + "\n")) << getText("Question");
    item.Setup(true, last + " " + first + "\n" + std::string(92, 'a'), "", "", true);
    EXPECT_TRUE(getText("Question").starts_with(first + "\n" + last + "\n")) << getText("Question");
}

}  // namespace
