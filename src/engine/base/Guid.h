#pragma once

#include <string>

// A new identifier: 36 lower-case characters in the groups 8-4-4-4-12.
std::string CreateGuid();
