#pragma once

#include <string>

#include "scene/Component.h"
#include "ui/PointerEvents.h"

// Beside a text: tells which of its links, <link=target>…</link>, was tapped.
class TextLinks : public Component, public IPointerClickHandler {
public:
    Event<std::string> onLink;  // with the target

    void Describe(Fields& fields) override;
    void OnPointerClick(const PointerEvent& event) override;
};
