#pragma once

#include <string_view>

// At run time a name that matches nothing is no error. So that misspelt ones are found all the same, a test
// loads every screen and hears of the names that its components hold. Empty names are skipped.
class NameCheck {
public:
    virtual ~NameCheck() = default;

    virtual void TextId(std::string_view id) = 0;
    virtual void Screen(std::string_view name, int tab = -1) = 0;
    virtual void Query(std::string_view name) = 0;
};

// For components with fields that name texts, screens or queries. Bindings need none of this.
class INameHolder {
public:
    virtual ~INameHolder() = default;
    virtual void TellNames(NameCheck& check) const = 0;
};
