/*
 * Draws a frame of meshes through SDL, batching triangles and leaving out what opaque panels hide.
 * `Draw` first passes over the items to collect those panels in `mOcclusion`, then turns each mesh
 * part into screen triangles at the end of `mVertices` and `mIndices`. A change of texture or clip
 * flushes the batch first, which keeps the items' order. Items count y from the bottom and SDL
 * from the top, so y is turned over on the way. Colours are multiplied by alpha, as `GetBlending`
 * expects.
 */
#include "draw/Renderer.h"

#include <SDL.h>

#include "draw/SmoothOutline.h"
#include "draw/TextureUpload.h"

namespace {

// White at half alpha gives 128 in all four bytes: 0.5 * 255 + 0.5. `toByte(1)` is the alpha
// itself.
SDL_Color Premultiply(Color color, float alpha) {
    alpha = std::clamp(color.a * alpha, 0.0f, 1.0f);
    const auto toByte = [alpha](float part) {
        return Uint8(std::clamp(part, 0.0f, 1.0f) * alpha * 255 + 0.5f);
    };
    return {toByte(color.r), toByte(color.g), toByte(color.b), toByte(1)};
}

// The texture's pixels for one of the screen, in each direction, taken from the part's first triangle.
float MeasureDensity(const Mesh& mesh, const Mesh::Part& part, float screenArea) {
    // Twice the triangle's area, which cancels out in the ratio below.
    const auto area = [](Vec2 a, Vec2 b, Vec2 c) {
        return std::abs((b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x));
    };
    const Vertex& a = mesh.vertices[mesh.indices[part.firstIndex]];
    const Vertex& b = mesh.vertices[mesh.indices[part.firstIndex + 1]];
    const Vertex& c = mesh.vertices[mesh.indices[part.firstIndex + 2]];
    const float shown = area(a.position, b.position, c.position) * screenArea;
    const float used =
        area(a.uv, b.uv, c.uv) * float(part.texture->GetWidth()) * float(part.texture->GetHeight());
    // A texture of 200 by 200 shown whole on 100 by 100 pixels gives the root of 40,000 / 10,000,
    // so 2. A triangle without area gives 1 instead of a division by zero.
    return shown > 0 ? std::sqrt(used / shown) : 1;
}

// Scaling and mirroring don't count as turning, since edges stay upright.
bool IsTurned(const Affine& toScreen) { return toScreen.x.y != 0 || toScreen.y.x != 0; }

}  // namespace

SDL_BlendMode Renderer::GetBlending() {
    // The source is added whole and what lies below is weighted by one minus alpha. With straight
    // colours, see-through edges would come out too bright.
    static const SDL_BlendMode premultiplied = SDL_ComposeCustomBlendMode(
        SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
        SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
    return premultiplied;
}

Renderer::Renderer(SDL_Window* window, bool isHidden) : mIsHidden(isHidden) {
    // A hidden renderer never presents, so it has no screen refresh to wait for.
    mRenderer = SDL_CreateRenderer(window, -1, isHidden ? 0 : SDL_RENDERER_PRESENTVSYNC);
    if (!mRenderer) throw std::runtime_error(std::string("No way to draw: ") + SDL_GetError());
    SDL_SetRenderDrawBlendMode(mRenderer, GetBlending());
}

Renderer::~Renderer() {
    // Textures belong to the SDL renderer and go with it, so they have to be freed before it.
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
    // The target stays set from frame to frame; drawing and `ReadPixels` both use it.
    SDL_SetRenderTarget(mRenderer, mTarget);
}

void Renderer::FreeTarget() {
    SDL_SetRenderTarget(mRenderer, nullptr);
    // The member is emptied at once, so a later call finds nothing to free twice.
    if (mTarget) SDL_DestroyTexture(std::exchange(mTarget, nullptr));
}

void Renderer::UploadPrepared() { TextureUpload::UploadPrepared(mRenderer); }

void Renderer::Draw(Vec2 size, const std::vector<Item>& items) {
    Begin(size);
    // Needs the whole list before anything is drawn, because what covers an item comes after it.
    FindOccluders(items);
    for (std::size_t order = 0; order < items.size(); ++order) Draw(items[order], order);
    Flush();
    SDL_RenderFlush(mRenderer);
}

void Renderer::Begin(Vec2 size) {
    Resize(size);
    TextureUpload::FreeUnused();
    // Has to match the clip SDL is given next, since `UseClip` skips a clip equal to this one.
    mClip = {0, 0, int(mSize.x), int(mSize.y)};
    SDL_RenderSetClipRect(mRenderer, nullptr);
    SDL_SetRenderDrawColor(mRenderer, 0, 0, 0, 255);
    SDL_RenderClear(mRenderer);
}

void Renderer::FindOccluders(const std::vector<Item>& items) {
    mOcclusion.Clear();
    for (std::size_t order = 0; order < items.size(); ++order) {
        const Item& item = items[order];
        const auto shape = FindUprightPanel(item);
        // The first vertex stands for the whole panel. Written so that an alpha that is not a
        // number fails too.
        if (!shape || !(item.mesh.vertices.front().color.a * item.alpha >= 1)) continue;
        const Mesh::Part& part = item.mesh.parts.front();
        // A texture that can't be uploaded isn't drawn; taken as a cover, its panel would leave a
        // hole.
        if (part.texture && !(part.texture->IsOpaque() && Upload(item, part))) continue;
        mOcclusion.Add(order, *shape, ToPixels(item.clip));
    }
}

std::optional<Occlusion::Shape> Renderer::FindUprightPanel(const Item& item) const {
    if (!item.mesh.panel || IsTurned(item.toScreen)) return {};
    const auto& [place, radius] = *item.mesh.panel;
    const Vec2 scale{std::abs(item.toScreen.x.x), std::abs(item.toScreen.y.y)};
    const Vec2 size = place.Size() * scale;
    const Vec2 center = item.toScreen(place.Center());
    // Far off the screen, numbers are too coarse to tell pixels apart.
    constexpr float farthest = 20'000;
    // Also turns down places that are not numbers, as every comparison with them is false.
    if (!(std::abs(center.x) + std::abs(center.y) + size.x + size.y < farthest)) return {};
    // The top edge from above: on a screen 1080 high, a centre at 100 and a height of 50 give 955.
    // With uneven scales the larger one rounds the corners more, so the shape claims too little
    // rather than too much.
    return {{{center.x - size.x / 2, mSize.y - center.y - size.y / 2, size.x, size.y},
             radius * std::max(scale.x, scale.y)}};
}

SDL_Rect Renderer::ToPixels(Rect clip) const {
    // Edges are rounded, not sizes, so clips that share an edge meet without a gap: 10.4 and 20.6
    // become 10 and 21, a width of 11. Edges off the screen are held to its border.
    const auto toPixel = [](float edge, float last) {
        return edge > 0 ? int(std::min(edge, last) + 0.5f) : 0;
    };
    const int left = toPixel(clip.x, mSize.x);
    const int top = toPixel(mSize.y - clip.Top(), mSize.y);
    return {left, top, toPixel(clip.Right(), mSize.x) - left, toPixel(mSize.y - clip.y, mSize.y) - top};
}

SDL_Texture* Renderer::Upload(const Item& item, const Mesh::Part& part) {
    const Affine& toScreen = item.toScreen;
    // The screen pixels that one square unit of the mesh covers: scales of 2 and 3 give 6.
    const float area = std::abs(toScreen.x.x * toScreen.y.y - toScreen.x.y * toScreen.y.x);
    return TextureUpload::Get(mRenderer, *part.texture, MeasureDensity(item.mesh, part, area));
}

void Renderer::Draw(const Item& item, std::size_t order) {
    const Mesh& mesh = item.mesh;
    const SDL_Rect clip = ToPixels(item.clip);
    if (mesh.IsEmpty() || item.alpha <= 0 || SDL_RectEmpty(&clip)) return;
    const auto panel = FindUprightPanel(item);
    if (panel && mOcclusion.HasTwinAbove(order, *panel, clip)) return;
    UseClip(clip);

    for (std::size_t i = 0; i < mesh.parts.size(); ++i) {
        const Mesh::Part& part = mesh.parts[i];
        // A part reaches to where the next one begins, the last to the end of the indices.
        const std::size_t end =
            i + 1 < mesh.parts.size() ? mesh.parts[i + 1].firstIndex : mesh.indices.size();
        if (part.firstIndex == end) continue;
        SDL_Texture* texture = part.texture ? Upload(item, part) : nullptr;
        // Going on without the texture would fill the part with plain colour.
        if (part.texture && !texture) continue;
        UseTexture(texture);
        // Marks where this part begins in the batch. It must follow `UseTexture`, which may flush
        // and set both sizes back to 0.
        const Occlusion::Triangles added{mVertices, mIndices, mVertices.size(), mIndices.size(),
                                         panel.has_value()};
        if (AddTriangles(item, part.firstIndex, end)) {
            mOcclusion.RemoveHidden(order, added, clip);
        } else {
            // `AddTriangles` gives up before it adds an index, so only vertices have to be taken
            // back.
            mVertices.resize(added.firstVertex);
        }
    }
}

bool Renderer::AddTriangles(const Item& item, std::size_t first, std::size_t end) {
    const Mesh& mesh = item.mesh;
    // Copies just the stretch of vertices that the part uses and shifts its indices to fit: with a
    // lowest index of 4 and 10 vertices in the batch, 5 becomes 11.
    const auto [lowest, highest] = std::minmax_element(&mesh.indices[first], mesh.indices.data() + end);
    const std::size_t firstVertex = mVertices.size();
    const std::size_t firstIndex = mIndices.size();
    bool isSeen = false;
    for (std::size_t i = *lowest; i <= *highest; ++i) {
        const Vertex& vertex = mesh.vertices[i];
        const Vec2 place = item.toScreen(vertex.position);
        // One bad corner drops the whole part. The sum is finite only if both numbers are.
        if (!std::isfinite(place.x + place.y)) return false;  // from a book's numbers
        mVertices.push_back({{place.x, mSize.y - place.y},
                             Premultiply(vertex.color, item.alpha),
                             {std::clamp(vertex.uv.x, 0.0f, 1.0f), std::clamp(1 - vertex.uv.y, 0.0f, 1.0f)}});
        // Judged by the rounded byte, so an alpha below about 0.002 counts as unseen.
        isSeen |= mVertices.back().color.a > 0;
    }
    if (!isSeen) return false;
    for (std::size_t i = first; i < end; ++i) {
        mIndices.push_back(int(mesh.indices[i] - *lowest + firstVertex));
    }
    // Upright rectangles skip this and keep their sharp edges.
    if (mesh.isSmoothed && (IsTurned(item.toScreen) || mesh.hasSlantedEdges)) {
        SmoothOutline(mVertices, mIndices, firstVertex, firstIndex);
    }
    return true;
}

void Renderer::UseTexture(SDL_Texture* texture) {
    if (texture == mTexture) return;
    // What is gathered so far belongs to the old texture and must go out before the change;
    // `UseClip` does likewise.
    Flush();
    mTexture = texture;
}

void Renderer::UseClip(const SDL_Rect& clip) {
    if (SDL_RectEquals(&clip, &mClip)) return;
    Flush();
    mClip = clip;
    SDL_RenderSetClipRect(mRenderer, &mClip);
}

void Renderer::Flush() {
    // Draws with the texture and clip now set. Emptying the lists keeps their memory for the next
    // batch.
    if (!mIndices.empty()) {
        SDL_RenderGeometry(mRenderer, mTexture, mVertices.data(), int(mVertices.size()), mIndices.data(),
                           int(mIndices.size()));
    }
    mVertices.clear();
    mIndices.clear();
}

void Renderer::Show() {
    if (!mIsHidden) SDL_RenderPresent(mRenderer);
}

std::shared_ptr<Texture> Renderer::ReadPixels() {
    const int width = int(mSize.x);
    const int height = int(mSize.y);
    // Four bytes a pixel without padding, which the `width * 4` below has to match.
    std::vector<std::uint8_t> pixels(std::size_t(width) * height * 4);
    if (SDL_RenderReadPixels(mRenderer, nullptr, SDL_PIXELFORMAT_RGBA32, pixels.data(), width * 4) != 0) {
        throw std::runtime_error(std::string("The screen can't be read: ") + SDL_GetError());
    }
    return std::make_shared<Texture>(width, height, std::move(pixels));
}
