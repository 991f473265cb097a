#pragma once

#include <vector>

#include <SDL_render.h>

// Lets the outline of triangles on the screen fade out over one pixel, since the renderer draws hard steps
// there. Upright edges stay sharp.
void SmoothOutline(std::vector<SDL_Vertex>& vertices, std::vector<int>& indices, std::size_t firstVertex,
                   std::size_t firstIndex);
