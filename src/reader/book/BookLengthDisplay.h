#pragma once

#include "scene/Component.h"

class Text;
namespace Xml {
struct Book;
}

// A text with the time that the open book takes to read, its pages and its games: "186s (14 / 3)".
class BookLengthDisplay : public Component {
public:
    void Describe(Fields& fields) override;

    static std::string Format(const Xml::Book& aBook, float aPageEndDelay);

protected:
    void OnEnable() override;

private:
    Ref<Text> mText;  // that of its own object, unless set
};
