#pragma once

#include <string>

// All components with their fields and operations, as a page for those who write scene files.
std::string ListComponents();
