#include "device/SecretTyping.h"

#include <SDL.h>

#include <utility>

#include "ui/Keys.h"

namespace {

bool isOn = false;
bool isMethodBypassed = false;  // from then on, since the next secret would meet the same method
std::string pendingKeys;        // typed, and not reported as text yet

}  // namespace

void SecretTyping::Start() {
    isOn = true;
    pendingKeys.clear();
    SDL_EventState(SDL_SYSWMEVENT, SDL_ENABLE);
    if (isMethodBypassed) SDL_StopTextInput();
}

void SecretTyping::Stop() {
    isOn = false;
    SDL_EventState(SDL_SYSWMEVENT, SDL_IGNORE);
}

void SecretTyping::OnKey(const std::string& text) {
    if (!isOn || text.empty()) return;
    isMethodBypassed ? Keys::Type(text) : void(pendingKeys += text);
}

void SecretTyping::OnText() { pendingKeys.clear(); }

bool SecretTyping::EndsComposition(const std::string& text) {
    if (!isOn || text.empty() || pendingKeys.empty()) return false;
    isMethodBypassed = true;
    SDL_StopTextInput();
    Keys::Type(std::exchange(pendingKeys, {}));
    return true;
}
