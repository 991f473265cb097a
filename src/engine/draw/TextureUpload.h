#pragma once

#include <array>
#include <memory>

#include "draw/Texture.h"

struct SDL_Renderer;
struct SDL_Texture;

// A texture on the graphics side. Colours are premultiplied there, so that no dark fringe appears where a
// picture meets its transparent pixels. A picture shown much smaller than it is comes from a halved copy: it
// would shimmer otherwise.
class TextureUpload {
public:
    // For a picture of which `density` pixels fall on one of the screen, in each direction. Good for this
    // frame; none when the graphics side has no room.
    static SDL_Texture* Get(SDL_Renderer* renderer, Texture& texture, float density);

    // Uploads a picture in one of the next frames, a few milliseconds in each, so that it is there when a
    // whole page of them is shown at once.
    static void Prepare(const std::shared_ptr<Texture>& texture);
    static void UploadPrepared(SDL_Renderer* renderer);

    // Frees what belongs to textures that are gone, and copies that were not drawn for a while.
    static void FreeUnused();
    static void FreeAll();  // before the renderer ends

private:
    struct Copy {
        SDL_Texture* texture = nullptr;
        unsigned lastDrawn = 0;
    };

    void Update(SDL_Renderer* renderer, Texture& texture);
    void FreeCopies(std::size_t first = 0);

    std::array<Copy, 6> mCopies;  // by the number of times halved
    bool mIsOnlyCopy = false;     // of pixels that would have to be read from their file again
    bool mIsRefused = false;
};
