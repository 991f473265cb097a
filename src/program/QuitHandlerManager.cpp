#include "program/QuitHandlerManager.h"

#include "base/Guard.h"
#include "device/Application.h"
#include "scene/ComponentType.h"

namespace Model {

namespace {

using Handlers = std::vector<IQuitHandler*>;

std::array<Handlers, 3> lists;  // first, middle and last

constexpr double shortestSleep = 60;  // seconds between two frames; no work takes so long

// One handler that fails must not keep the others from saving.
void Tell(const char* what, void (IQuitHandler::*operation)()) {
    Handlers all;
    for (const Handlers& list : lists) all.insert(all.end(), list.begin(), list.end());
    for (IQuitHandler* handler : all) {
        RunGuarded(what, [&] { (handler->*operation)(); });
    }
}

}  // namespace

REGISTER_COMPONENT(QuitHandlerManager);

void QuitHandlerManager::OnCreate() {
    Application::EventPause().Add(this, &QuitHandlerManager::OnPause);
    Application::EventFocus().Add(this, &QuitHandlerManager::OnFocus);
    Application::EventQuit().Add(this, &QuitHandlerManager::OnQuit);
}

void QuitHandlerManager::AddNewHandlerPrio(IQuitHandler& handler) { lists[0].push_back(&handler); }
void QuitHandlerManager::AddNewHandlerMiddle(IQuitHandler& handler) { lists[1].push_back(&handler); }
void QuitHandlerManager::AddNewHandlerLast(IQuitHandler& handler) { lists[2].push_back(&handler); }

void QuitHandlerManager::Remove(IQuitHandler& handler) {
    for (Handlers& list : lists) {
        const auto entry = std::ranges::find(list, &handler);
        if (entry != list.end()) list.erase(entry);
    }
}

void QuitHandlerManager::InvokeQuit() { Tell("quit", &IQuitHandler::OnMyAppQuit); }

// A computer that sleeps with the program open tells of no pause, and its window may keep the focus.
void QuitHandlerManager::OnFrame() {
    const DateTime now = Clock::GetUtcNow();
    const bool hasSlept = now.SecondsSince(std::exchange(mLastFrame, now)) > shortestSleep;
    if (hasSlept && !mIsPaused) OnPause(false);
}

void QuitHandlerManager::OnPause(bool isPaused) {
    mIsPaused = isPaused;
    if (isPaused) {
        InvokeQuit();
    } else {
        Tell("return", &IQuitHandler::OnMyAppReturned);
    }
}

// Nor does one whose screen was locked.
void QuitHandlerManager::OnFocus(bool hasFocus) {
    if (hasFocus) OnPause(false);
}

// The window may still get the focus, and nobody returns to a program that ends.
void QuitHandlerManager::OnQuit() {
    Application::EventFocus().Remove(this, &QuitHandlerManager::OnFocus);
    InvokeQuit();
}

}  // namespace Model
