/*
 * Sends the events of leaving and coming back, or asks to quit, and runs one frame after it.
 * Return undoes Pause in reverse: focus is lost first and regained last.
 */
#include "device/Application.h"
#include "driver/Command.h"
#include "driver/Driver.h"

// What the system tells the program.
namespace {

void Pause(const Command::Words&) {
    Application::EventFocus()(false);
    Application::EventPause()(true);
    Driver::RunFrames(1);
}

void Return(const Command::Words&) {
    Application::EventPause()(false);
    Application::EventFocus()(true);
    Driver::RunFrames(1);
}

void Quit(const Command::Words&) {
    Application::Quit();
    Driver::RunFrames(1);
}

const Command pause("pause", "", Pause);
const Command comeBack("return", "", Return);
const Command quit("quit", "", Quit);

}  // namespace
