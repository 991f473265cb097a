#include <gtest/gtest.h>

#include <set>

#include "assessments/reading_level/DetermineProperForm.h"
#include "assessments/reading_level/QAFormPrototype.h"
#include "base/Files.h"
#include "base/Folders.h"

namespace {

TEST(ReadingForms, ReadsEachKindOfItem) {
    const std::string ending = "\",A, a\r\n\",B, b\r\n\",C, c\r\n\",D, d\r\n\",right,";
    const auto form = QAFormPrototype::Parse(
        "header\r\n"
        "7,1,,,Drawing,,,\r\n" +
        ending +
        "?\r\n"
        "7,2,,,1-sent,,, One [[]].\r\n" +
        ending +
        "B\r\n"
        "7,3,,,2-sent,, First.\r\n\", Second [[]].\r\n" +
        ending +
        "C\r\n"
        "7,4,,,Native,,\"Long, long ago.\",\r\n\", So [[]].\r\n" +
        ending + "D\r\n");
    ASSERT_TRUE(form);
    EXPECT_EQ(form->GetPicture(2), "Lexile/tests/L7/7-3.svg");
    std::vector<std::tuple<QAType, std::string, std::string, int>> items;
    for (const auto& item : form->qAList) {
        items.emplace_back(item.type, item.passageText, item.stem, item.correct);
        EXPECT_EQ(item.foils, (std::vector<std::string>{"a", "b", "c", "d"}));
    }
    EXPECT_EQ(items, (decltype(items){{QAType::Picture, "", "", 0},
                                      {QAType::Sent_1, "", "One [[]].", 1},
                                      {QAType::Sent_2, "First.", "Second [[]].", 2},
                                      {QAType::Native, "Long, long ago.", "So [[]].", 3}}));

    for (const char* broken : {"", "header\n", "header\n7,1,,,Native\n\",A, a\n"})
        EXPECT_FALSE(QAFormPrototype::Parse(broken)) << broken;
}

TEST(ReadingForms, ThePackedOnesAreWhole) {
    for (const char* id : DetermineProperForm::formIds) {
        const auto form = QAFormPrototype::Load(id);
        ASSERT_TRUE(form) << id;
        EXPECT_EQ(form->formId, id);
        ASSERT_EQ(form->qAList.size(), 10u) << id;
        std::set<QAType> kinds;
        for (int i = 0; i < 10; ++i) {
            const QAPrototype& item = form->qAList[i];
            SCOPED_TRACE(form->GetPicture(i));
            kinds.insert(item.type);
            EXPECT_EQ(std::set(item.foils.begin(), item.foils.end()).size(), 4u);
            EXPECT_TRUE(item.type == QAType::Picture ? Files::Exists(Folders::FindAsset(form->GetPicture(i)))
                                                     : item.stem.find("[[]]") != std::string::npos);
        }
        EXPECT_EQ(kinds.size(), 4u) << id;
    }
}

}  // namespace
