#pragma once

// For what is opened without the app's start, where a person chooses a language: takes that of the desktop,
// or the default one if the desktop speaks none of ours.
void TakeDesktopLanguage();
