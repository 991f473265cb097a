#include "draw/Renderer.h"

#include <SDL.h>

#include "draw/SmoothOutline.h"
#include "draw/TextureUpload.h"

namespace {

SDL_Color Premultiply(Color color, float alpha) {
    alpha = std::clamp(color.a * alpha, 0.0f, 1.0f);
    const auto toByte = [alpha](float part) {
        return Uint8(std::clamp(part, 0.0f, 1.0f) * alpha * 255 + 0.5f);
    };
    return {toByte(color.r), toByte(color.g), toByte(color.b), toByte(1)};
}

// The texture's pixels for one of the screen, in each direction, taken from the part's first triangle.
float MeasureDensity(const Mesh& mesh, const Mesh::Part& part, float screenArea) {
    const auto area = [](Vec2 a, Vec2 b, Vec2 c) {
        return std::abs((b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x));
    };
    const Vertex& a = mesh.vertices[mesh.indices[part.firstIndex]];
    const Vertex& b = mesh.vertices[mesh.indices[part.firstIndex + 1]];
    const Vertex& c = mesh.vertices[mesh.indices[part.firstIndex + 2]];
    const float shown = area(a.position, b.position, c.position) * screenArea;
    const float used =
        area(a.uv, b.uv, c.uv) * float(part.texture->GetWidth()) * float(part.texture->GetHeight());
    return shown > 0 ? std::sqrt(used / shown) : 1;
}

}  // namespace

SDL_BlendMode Renderer::GetBlending() {
    static const SDL_BlendMode premultiplied = SDL_ComposeCustomBlendMode(
        SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
        SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
    return premultiplied;
}

Renderer::Renderer(SDL_Window* window, bool isHidden) : mIsHidden(isHidden) {
    mRenderer = SDL_CreateRenderer(window, -1, isHidden ? 0 : SDL_RENDERER_PRESENTVSYNC);
    if (!mRenderer) throw std::runtime_error(std::string("No way to draw: ") + SDL_GetError());
    SDL_SetRenderDrawBlendMode(mRenderer, GetBlending());
}

Renderer::~Renderer() {
    TextureUpload::FreeAll();
    FreeTarget();
    SDL_DestroyRenderer(mRenderer);
}

void Renderer::Resize(Vec2 size) {
    if (size == mSize) return;
    mSize = size;
    if (!mIsHidden) return;
    FreeTarget();
    mTarget = SDL_CreateTexture(mRenderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_TARGET, int(size.x),
                                int(size.y));
    SDL_SetRenderTarget(mRenderer, mTarget);
}

void Renderer::FreeTarget() {
    SDL_SetRenderTarget(mRenderer, nullptr);
    if (mTarget) SDL_DestroyTexture(std::exchange(mTarget, nullptr));
}

void Renderer::UploadPrepared() { TextureUpload::UploadPrepared(mRenderer); }

void Renderer::Begin(Vec2 size) {
    Resize(size);
    TextureUpload::FreeUnused();
    mClip = {0, 0, int(mSize.x), int(mSize.y)};
    SDL_RenderSetClipRect(mRenderer, nullptr);
    SDL_SetRenderDrawColor(mRenderer, 0, 0, 0, 255);
    SDL_RenderClear(mRenderer);
}

void Renderer::Draw(const Mesh& mesh, const Affine& toScreen, float alpha, Rect clip) {
    if (mesh.IsEmpty() || alpha <= 0) return;
    UseClip(clip);
    if (mClip.w <= 0 || mClip.h <= 0) return;

    const float area = std::abs(toScreen.x.x * toScreen.y.y - toScreen.x.y * toScreen.y.x);
    for (std::size_t i = 0; i < mesh.parts.size(); ++i) {
        const Mesh::Part& part = mesh.parts[i];
        const std::size_t end =
            i + 1 < mesh.parts.size() ? mesh.parts[i + 1].firstIndex : mesh.indices.size();
        if (part.firstIndex == end) continue;
        SDL_Texture* texture = nullptr;
        if (part.texture) {
            texture = TextureUpload::Get(mRenderer, *part.texture, MeasureDensity(mesh, part, area));
            if (!texture) continue;
        }
        UseTexture(texture);
        AddTriangles(mesh, part.firstIndex, end, toScreen, alpha);
    }
}

void Renderer::AddTriangles(const Mesh& mesh, std::size_t first, std::size_t end, const Affine& toScreen,
                            float alpha) {
    const auto [lowest, highest] = std::minmax_element(&mesh.indices[first], mesh.indices.data() + end);
    const std::size_t firstVertex = mVertices.size();
    const std::size_t firstIndex = mIndices.size();
    for (std::size_t i = *lowest; i <= *highest; ++i) {
        const Vertex& vertex = mesh.vertices[i];
        const Vec2 place = toScreen(vertex.position);
        if (!std::isfinite(place.x + place.y)) return mVertices.resize(firstVertex);  // from a book's numbers
        mVertices.push_back({{place.x, mSize.y - place.y},
                             Premultiply(vertex.color, alpha),
                             {std::clamp(vertex.uv.x, 0.0f, 1.0f), std::clamp(1 - vertex.uv.y, 0.0f, 1.0f)}});
    }
    for (std::size_t i = first; i < end; ++i) {
        mIndices.push_back(int(mesh.indices[i] - *lowest + firstVertex));
    }
    const bool isTurned = toScreen.x.y != 0 || toScreen.y.x != 0;
    if (mesh.isSmoothed && (isTurned || mesh.hasSlantedEdges)) {
        SmoothOutline(mVertices, mIndices, firstVertex, firstIndex);
    }
}

void Renderer::UseTexture(SDL_Texture* texture) {
    if (texture == mTexture) return;
    Flush();
    mTexture = texture;
}

void Renderer::UseClip(Rect clip) {
    const auto toPixel = [](float edge, float last) {
        return edge > 0 ? int(std::min(edge, last) + 0.5f) : 0;
    };
    const int left = toPixel(clip.x, mSize.x);
    const int right = toPixel(clip.Right(), mSize.x);
    const int top = toPixel(mSize.y - clip.Top(), mSize.y);
    const int bottom = toPixel(mSize.y - clip.y, mSize.y);
    const SDL_Rect area{left, top, right - left, bottom - top};
    if (SDL_RectEquals(&area, &mClip)) return;
    Flush();
    mClip = area;
    if (area.w > 0 && area.h > 0) SDL_RenderSetClipRect(mRenderer, &mClip);
}

void Renderer::Flush() {
    if (!mIndices.empty()) {
        SDL_RenderGeometry(mRenderer, mTexture, mVertices.data(), int(mVertices.size()), mIndices.data(),
                           int(mIndices.size()));
    }
    mVertices.clear();
    mIndices.clear();
}

void Renderer::Finish() {
    Flush();
    SDL_RenderFlush(mRenderer);
}

void Renderer::Show() {
    if (!mIsHidden) SDL_RenderPresent(mRenderer);
}

std::shared_ptr<Texture> Renderer::ReadPixels() {
    const int width = int(mSize.x);
    const int height = int(mSize.y);
    std::vector<std::uint8_t> pixels(std::size_t(width) * height * 4);
    if (SDL_RenderReadPixels(mRenderer, nullptr, SDL_PIXELFORMAT_RGBA32, pixels.data(), width * 4) != 0) {
        throw std::runtime_error(std::string("The screen can't be read: ") + SDL_GetError());
    }
    return std::make_shared<Texture>(width, height, std::move(pixels));
}
