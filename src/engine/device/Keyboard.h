#pragma once

#include <string>

#include "base/Geometry.h"

// The system's side of typing: its input method and its clipboard.
namespace Keyboard {

// Texts arrive only between these two, since an input method swallows the keys that it composes with.
// Stopping discards what it has composed so far. A secret is typed without it.
void StartTyping(bool isSecret = false);
void StopTyping();
// Where on the screen the caret is, for the input method's list of candidates.
void SetTypingPlace(Rect place);

std::string GetClipboard();
void SetClipboard(const std::string& text);

}  // namespace Keyboard
