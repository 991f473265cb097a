/*
 * Holds what a quiz is made of: names of layers, animations and sounds, the colours of the marks,
 * and the questions. Both structs describe themselves to Fields, and a question can give its texts
 * in the page's language.
 */
#pragma once

#include <string>
#include <vector>

#include "base/Color.h"

class Fields;
namespace Xml {
struct Page;
}

struct QuizData {
    struct Question {
        using Texts = std::vector<std::string>;

        std::string question;
        Texts questionLang;
        std::string audio;
        Texts answers;
        Texts answersLangA;     // right-to-left, with diacritics
        Texts answersLangAWOT;  // and without
        // Index into answers; at -1, no choice counts as right.
        int validanswer = -1;

        void Describe(Fields& fields);

        // As the page's language wants them.
        std::string GetQuestion(const Xml::Page& aPage) const;
        Texts GetAnswers(const Xml::Page& aPage) const;

        static void SetLangArabicString(Texts& aLangs, std::string aText, std::string aTextWithoutTashkeel);
        // A negative index changes nothing.
        void SetLangArabicAnswerString(int aIndex, std::string aText, std::string aTextWithoutTashkeel);
    };

    std::string questionlayer;
    std::string readbuttonlayer;
    // Answer 0 goes on this layer, answer 1 on the next, and so on.
    std::string answerlayer1;
    std::string answerlayer2;
    std::string answerlayer3;
    std::string answerlayer4;
    std::string animgoodanswer;
    std::string animbadanswer;
    Color colorgoodanswer{0, 1, 0};
    Color colorwronganswer{1, 0, 0};
    std::string effectGoodAnswer;
    std::string effectBadAnswer;
    std::vector<Question> questions;

    void Describe(Fields& fields);
};
