#pragma once

#include <string>

// Keeps input methods out of passwords: one that composes would show them in its list of candidates, and type
// something else. What a key types by itself is told by X11 only. There, the first keys that a method
// composes with are taken back from it, and it never gets another one.
namespace SecretTyping {

void Start();
void Stop();

// What the system reports while a secret is typed. First what a key types by itself, "" for keys that don't.
void OnKey(const std::string& text);
void OnText();
// False when the composition may go on.
bool EndsComposition(const std::string& text);

}  // namespace SecretTyping
