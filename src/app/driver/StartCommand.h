#pragma once

// Runs frames until the app shows its first real screen, or plainly waits for somebody.
void WaitForFirstScreen();
