#pragma once

#include <string>

// Whether a promotion is meant for the active user: "Parent && !Teacher && Lang == 5". It can name `Always`,
// `Never`, `Registered`, `Teacher`, `Parent` (any grown-up), `Child`, `OnIosOrAndroid` and `Lang`. One that
// is empty or can't be read doesn't hold.
bool ParseCondition(const std::string& condition);
