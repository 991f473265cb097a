#pragma once

#include <string>

#include "base/Event.h"
#include "base/Geometry.h"

// What the system tells the program, and what the program asks of the system.
namespace Application {

Event<bool>& EventFocus();
Event<bool>& EventPause();  // true when minimised, false on return
Event<>& EventQuit();       // while every object lives
Event<>& EventLowMemory();

// Tells it and ends the program, at the end of this frame.
void Quit();
void QuitNow();  // what the system asks for: told at once
bool HasQuit();

// Says in a box of the system's own what keeps the program from starting, and waits until it is closed.
void TellFailure(const std::string& title, const std::string& reason);

// Opens an http or https address in the system browser, a mailto address in the mail program.
bool OpenAddress(const std::string& address);
// From now on an address counts as opened, and no other program is started: for runs that nobody watches.
void KeepAddresses();

}  // namespace Application
