#pragma once

#include "ui/Selectable.h"

class Button : public Selectable, public IPointerClickHandler {
public:
    void Describe(Fields& fields) override;

    Event<> onClick;

    // As if it was tapped: does nothing while it can't interact.
    void Click();

    void OnPointerClick(const PointerEvent&) override { Click(); }

protected:
    void OnSubmit() override { Click(); }
};
