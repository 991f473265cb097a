#include "device/SecretTyping.h"

#include <SDL.h>

#include <utility>

#include "ui/Keys.h"

namespace {

bool isOn = false;
bool isPastMethod = false;  // stays so: the next secret is typed with the same method
std::string untold;         // keys of which nothing has become a text yet

}  // namespace

void SecretTyping::Start() {
    isOn = true;
    untold.clear();
    SDL_EventState(SDL_SYSWMEVENT, SDL_ENABLE);
    if (isPastMethod) SDL_StopTextInput();
}

void SecretTyping::Stop() {
    isOn = false;
    SDL_EventState(SDL_SYSWMEVENT, SDL_IGNORE);
}

void SecretTyping::OnKey(const std::string& text) {
    if (!isOn || text.empty()) return;
    isPastMethod ? Keys::Type(text) : void(untold += text);
}

void SecretTyping::OnText() { untold.clear(); }

bool SecretTyping::EndsComposition(const std::string& text) {
    if (!isOn || text.empty() || untold.empty()) return false;
    isPastMethod = true;
    SDL_StopTextInput();
    Keys::Type(std::exchange(untold, {}));
    return true;
}
