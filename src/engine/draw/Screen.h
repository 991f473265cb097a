#pragma once

#include <memory>
#include <string>

#include "draw/Texture.h"

struct SDL_Window;

// The window; without a display, a picture of the same size.
namespace Screen {

void Open(const std::string& title, Vec2 size, bool isHidden);
void Close();
bool IsOpen();
SDL_Window* GetWindow();

void Minimize();
void Raise();  // in front of the windows of other programs

// Pixels for one of the points in which the window system measures the window and the mouse.
float GetPixelDensity();

// From now on frames only get ready what is to be drawn, which takes a fraction of the time: for those who
// look at a few frames of many. Said before a hidden screen opens, it also puts off loading the graphics
// driver until something is drawn.
void DrawOnRead(bool isOn = true);

// What is on the screen at this moment, also at the end of a frame.
std::shared_ptr<Texture> Read();

}  // namespace Screen
