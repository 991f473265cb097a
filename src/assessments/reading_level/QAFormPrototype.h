#pragma once

#include <optional>
#include <string>
#include <vector>

enum class QAType { Picture, Sent_2, Sent_1, Native };

// An item of the reading-level test.
struct QAPrototype {
    QAType type = QAType::Picture;
    std::string passageText;
    std::string stem;  // "[[]]" marks its gap
    std::vector<std::string> foils;
    int correct = 0;
};

// A form of the reading-level test; assets/Lexile/README.md tells how it is written.
struct QAFormPrototype {
    std::string formId;
    std::vector<QAPrototype> qAList;

    // None when it is missing, empty, or has an item that is cut short: a part of a form can't be scored.
    static std::optional<QAFormPrototype> Load(const std::string& formId);
    static std::optional<QAFormPrototype> Parse(std::string_view text);

    std::string GetPicture(int itemIndex) const;  // its path below assets/
};
