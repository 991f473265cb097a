#pragma once

// Begins the two longest jobs between the start and the first screen, for the time in which there is no
// window yet: reading the stored books, and building the main scene.
void TakeHeadStart();
