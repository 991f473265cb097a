#pragma once

#include <string>

// What docks and task switchers know the window by.
namespace WindowIdentity {

void SetClass(const std::string& name);  // before the window opens
void SetIcon(const std::string& path);   // after it

}  // namespace WindowIdentity
