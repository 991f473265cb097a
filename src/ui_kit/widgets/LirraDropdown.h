#pragma once

#include "ui/Dropdown.h"

// A dropdown whose list has the children "ArrowUp" and "ArrowDown", shown while more options lie that way.
class LirraDropdown : public Dropdown {
public:
    void Describe(Fields& f) override;

    void Show() override;

protected:
    void OnFrame() override;

private:
    void OnScrollRectChanged(Vec2 position);

    Ref<RectTransform> mBackground;  // behind the control and its open list
};
