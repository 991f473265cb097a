#pragma once

#include <memory>
#include <vector>

#include <SDL_render.h>

#include "base/Affine.h"
#include "draw/Mesh.h"

// Draws meshes on the window, or without one into a picture of any size.
class Renderer {
public:
    Renderer(SDL_Window* window, bool isHidden);
    ~Renderer();

    void UploadPrepared();  // pictures that will soon be drawn
    void Begin(Vec2 size);  // of the screen, in pixels
    // Places are screen pixels from the lower left corner; nothing is drawn outside `clip`.
    void Draw(const Mesh& mesh, const Affine& toScreen, float alpha, Rect clip);
    void Finish();
    void Show();
    std::shared_ptr<Texture> ReadPixels();

    static SDL_BlendMode GetBlending();

private:
    void Resize(Vec2 size);
    void FreeTarget();
    void UseTexture(SDL_Texture* texture);
    void UseClip(Rect clip);
    void AddTriangles(const Mesh& mesh, std::size_t first, std::size_t end, const Affine& toScreen,
                      float alpha);
    void Flush();

    SDL_Renderer* mRenderer = nullptr;
    SDL_Texture* mTarget = nullptr;  // without a window
    bool mIsHidden = false;
    Vec2 mSize;

    // What has the same texture and clip goes to the driver in one piece.
    std::vector<SDL_Vertex> mVertices;
    std::vector<int> mIndices;
    SDL_Texture* mTexture = nullptr;
    SDL_Rect mClip{};
};
