#pragma once

#include <string>

// What the desktop knows the program by.
namespace WindowIdentity {

// For people: the volume control, the media keys and who asks why the screen stays on show it.
void SetName(const std::string& name);  // before the window opens
const std::string& GetName();

// For docks and task switchers
void SetClass(const std::string& name);  // before the window opens
void SetIcon(const std::string& path);   // after it

}  // namespace WindowIdentity
