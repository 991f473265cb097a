#pragma once

#include "scene/Component.h"

// Begins a mail to the support in the system's mail program.
class SendEmail : public Component {
public:
    void Describe(Fields& fields) override;

    void Open();
    static std::string EscapeURL(const std::string& aText);

private:
    std::string mAddress;
    std::string mSubject;  // as it is read, not escaped
};
