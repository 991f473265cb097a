#pragma once

#include "scene/Component.h"

// Begins a mail to an address that is one of the translated texts.
class URLOpener : public Component {
public:
    void Describe(Fields& fields) override;

    void OpenEmail(const std::string& aTextId);
};
