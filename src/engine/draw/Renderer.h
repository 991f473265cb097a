#pragma once

#include <memory>
#include <vector>

#include <SDL_render.h>

#include "base/Affine.h"
#include "draw/Mesh.h"
#include "draw/Occlusion.h"

// Draws meshes on the window, or without one into a picture of any size.
class Renderer {
public:
    Renderer(SDL_Window* window, bool isHidden);
    ~Renderer();

    // Places are screen pixels from the lower left corner; nothing is drawn outside `clip`.
    struct Item {
        const Mesh& mesh;
        Affine toScreen;
        float alpha = 1;
        Rect clip;
    };

    void UploadPrepared();  // pictures that will soon be drawn
    // A whole frame of `size` pixels, the last item on top.
    void Draw(Vec2 size, const std::vector<Item>& items);
    void Show();
    std::shared_ptr<Texture> ReadPixels();

    static SDL_BlendMode GetBlending();

private:
    void Resize(Vec2 size);
    void FreeTarget();
    void Begin(Vec2 size);
    void FindOccluders(const std::vector<Item>& items);
    std::optional<Occlusion::Shape> FindUprightPanel(const Item& item) const;
    SDL_Rect ToPixels(Rect clip) const;
    SDL_Texture* Upload(const Item& item, const Mesh::Part& part);
    void Draw(const Item& item, std::size_t order);
    void UseTexture(SDL_Texture* texture);
    void UseClip(const SDL_Rect& clip);
    bool AddTriangles(const Item& item, std::size_t first, std::size_t end);  // false when none can be seen
    void Flush();

    SDL_Renderer* mRenderer = nullptr;
    SDL_Texture* mTarget = nullptr;  // without a window
    bool mIsHidden = false;
    Vec2 mSize;
    Occlusion mOcclusion;

    // What has the same texture and clip goes to SDL in one piece.
    std::vector<SDL_Vertex> mVertices;
    std::vector<int> mIndices;
    SDL_Texture* mTexture = nullptr;
    SDL_Rect mClip{};
};
