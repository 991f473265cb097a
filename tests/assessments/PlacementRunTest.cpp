#include "assessments/placement/PlacementRun.h"

#include <gtest/gtest.h>

#include <set>

namespace {

void Add(PlacementRun::Bank& bank, int level, const char* skill, int count) {
    for (int i = 0; i < count; ++i) {
        Model::AssessmentQuestion question;
        question.id = static_cast<int>(bank.size());
        question.level = level;
        question.skill = skill;
        question.options = {"right", "wrong"};
        question.correctAnswer = 1;
        bank.push_back(std::make_shared<const Model::AssessmentQuestion>(question));
    }
}

PlacementRun::Bank MakeBank(int ofEachSkill, int levels = 9) {
    PlacementRun::Bank bank;
    for (int level = 1; level <= levels; ++level) {
        for (const char* skill : {"reading", "grammar", "listening"}) Add(bank, level, skill, ofEachSkill);
    }
    return bank;
}

TEST(PlacementRun, FollowsTheAnswersAndEndsWithTheLastOfThem) {
    const struct {
        std::optional<int> age;
        std::string answers;
        std::string levels;  // after each
    } cases[] = {
        {7, "++++++++++++++++", "6667778889999999"},
        {6, "-------", "1111111"},
        {{}, "---+-+-+-", "443333333"},
        {7, "++-++-+", "6666666"},
        {7, "+--+++--+++--+++--+++--+++--++", "665556655566555665556655566555"},
    };
    for (const auto& [age, answers, levels] : cases) {
        PlacementRun run(MakeBank(10), PlacementRun::GetStartLevel(age), {});
        EXPECT_NE(run.GetQuestion()->skill, "listening");
        std::string reached;
        for (const char answer : answers) {
            ASSERT_TRUE(run.GetQuestion()) << answers;
            EXPECT_EQ(run.GetQuestion()->level, run.GetLevel());
            run.Answer(answer == '+' ? 0 : 1);
            reached += std::to_string(run.GetLevel());
        }
        EXPECT_EQ(reached, levels);
        EXPECT_FALSE(run.GetQuestion()) << answers;
    }
}

TEST(PlacementRun, TakesTheNearestLevelInPlaceOfAQuestionThatWasSeen) {
    PlacementRun run(MakeBank(1, 2), 2, {});
    std::set<int> seen;
    std::string levels;
    while (const auto question = run.GetQuestion()) {
        ASSERT_TRUE(seen.insert(question->id).second);
        levels += std::to_string(question->level);
        run.Answer(1);
    }
    EXPECT_EQ(levels, "211122");
    EXPECT_FALSE(PlacementRun({}, 5, {}).GetQuestion());
}

TEST(PlacementRun, NeedsTenQuestionsOnEachLevel) {
    for (const auto& [listening, isComplete] : {std::pair{0, false}, {1, false}, {2, true}}) {
        auto bank = MakeBank(3, 8);
        Add(bank, 9, "reading", 8);
        Add(bank, 9, "grammar", 3);
        Add(bank, 9, "listening", listening);
        EXPECT_EQ(PlacementRun::IsComplete(bank), isComplete) << listening;
    }
}

}  // namespace
