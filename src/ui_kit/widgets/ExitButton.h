#pragma once

#include "scene/Component.h"

class Button;

// Lets a button end the program.
class ExitButton : public Component {
public:
    void Describe(Fields& fields) override;

protected:
    void OnCreate() override;

private:
    Ref<Button> button;
};
