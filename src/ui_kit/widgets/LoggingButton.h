#pragma once

#include "ui/Button.h"

// A hidden way to the feedback screen: every fifth click.
class LoggingButton : public Button {
protected:
    void OnCreate() override;

private:
    void CountClick();

    int count = 0;
};
