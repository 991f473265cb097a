#pragma once

#include "data_model/catalogue/ImageUrlV2.h"

namespace Model {

// A question of the placement test.
struct AssessmentQuestion {
    int id = 0;
    int level = 0;
    Text skill;
    Text question;
    Text text;
    int type = 0;
    Record<ImageUrlV2> image;
    Text audio;  // link of a sound
    std::vector<std::string> options;
    int correctAnswer = 0;  // the right option, counted from 1

    void Describe(Fields& f) {
        f("id", id)("level", level)("skill", skill)("question", question)("text", text);
        f("type", type)("image", image)("audio", audio)("options", options);
        f("correctAnswer", correctAnswer);
    }
};

}  // namespace Model
