/*
 * Names the fields of a quiz's data for Fields and picks the texts of a question for the page's
 * language. Plain answers and their right-to-left forms are kept in lists side by side, matched by
 * index. The setters fill the forms, and the getters leave the choice among them to the page.
 */
#include "games/quiz/QuizData.h"

#include "base/Fields.h"
#include "book_runtime/document/BookDocument.h"

void QuizData::Describe(Fields& fields) {
    fields("questionlayer", questionlayer)("readbuttonlayer", readbuttonlayer)("answerlayer1", answerlayer1)(
        "answerlayer2", answerlayer2)("answerlayer3", answerlayer3)("answerlayer4", answerlayer4)(
        "animgoodanswer", animgoodanswer)("animbadanswer", animbadanswer)("colorgoodanswer", colorgoodanswer)(
        "colorwronganswer", colorwronganswer)("effectGoodAnswer", effectGoodAnswer)(
        "effectBadAnswer", effectBadAnswer)("questions", questions);
}

void QuizData::Question::Describe(Fields& fields) {
    fields("question", question)("questionLang", questionLang)("audio", audio)("answers", answers)(
        "answersLangA", answersLangA)("answersLangAWOT", answersLangAWOT)("validanswer", validanswer);
}

std::string QuizData::Question::GetQuestion(const Xml::Page& aPage) const {
    return aPage.GetLangString(question, questionLang);
}

QuizData::Question::Texts QuizData::Question::GetAnswers(const Xml::Page& aPage) const {
    Texts texts;
    for (std::size_t i = 0; i < answers.size(); ++i) {
        // A list that is too short falls back to the plain answer: with three answers and two
        // forms, the third gives answers[2]. The result is as long as answers, so validanswer
        // means the same place in both.
        const auto find = [&](const Texts& langs) { return i < langs.size() ? langs[i] : answers[i]; };
        texts.push_back(aPage.GetLangString(answers[i], {find(answersLangA), find(answersLangAWOT)}));
    }
    return texts;
}

void QuizData::Question::SetLangArabicString(Texts& aLangs, std::string aText,
                                             std::string aTextWithoutTashkeel) {
    Xml::Page::SetLangArabicString(aLangs, std::move(aText), std::move(aTextWithoutTashkeel));
}

void QuizData::Question::SetLangArabicAnswerString(int aIndex, std::string aText,
                                                   std::string aTextWithoutTashkeel) {
    if (aIndex < 0) return;
    const auto index = static_cast<std::size_t>(aIndex);
    const auto set = [index](Texts& langs, std::string text) {
        // Grows and never shrinks: index 2 in an empty list makes three entries, the first two
        // empty.
        langs.resize(std::max(langs.size(), index + 1));
        langs[index] = std::move(text);
    };
    set(answersLangA, std::move(aText));
    set(answersLangAWOT, std::move(aTextWithoutTashkeel));
}
