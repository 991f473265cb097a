#pragma once

// Begins the two longest jobs between the start and the first screen: reading the stored books, and building
// the main scene.
void TakeHeadStart();
