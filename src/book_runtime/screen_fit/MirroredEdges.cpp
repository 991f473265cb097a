#include "book_runtime/screen_fit/MirroredEdges.h"

#include "book_runtime/player/Config.h"
#include "book_runtime/text/TextLayer.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/CanvasOrder.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(MirroredEdges);

namespace {

// Of the scenery that is mirrored. A wider gap stretches it, so that no word stands there backwards.
constexpr float widestStrip = 100;
// By which scenery may miss the page's middle or side.
constexpr float slack = 50;

void AddMesh(Mesh& mesh, const Mesh& added, const Affine& place, float alpha) {
    const auto firstVertex = static_cast<std::uint32_t>(mesh.vertices.size());
    for (Vertex vertex : added.vertices) {
        vertex.position = place(vertex.position);
        vertex.color.a *= alpha;
        mesh.vertices.push_back(vertex);
    }
    for (std::size_t i = 0, part = 0; i < added.indices.size(); ++i) {
        for (; part < added.parts.size() && added.parts[part].firstIndex == i; ++part) {
            mesh.SetTexture(added.parts[part].texture);
        }
        mesh.indices.push_back(firstVertex + added.indices[i]);
    }
}

}  // namespace

void MirroredEdges::Describe(Fields& fields) {
    Graphic::Describe(fields);
    fields("source", mSource);
}

Rect MirroredEdges::GetBounds() { return GetRect().GetLocalRect(); }

// They are the scenery's, as it stands in this frame.
bool MirroredEdges::PreparePictures(bool /*isUrgent*/) {
    SetMeshDirty();
    return true;
}

// Scenery is what reaches from the page's middle to its side, and it ends where the lowest of it does.
void MirroredEdges::FillMesh(Mesh& mesh) {
    const float pageHalf = (Config::Instance ? Config::Instance->mDefaultWidth : 2048) / 2;
    const float screenHalf = GetRect().GetWidth() / 2;
    const Affine toLocal = GetRect().GetToScreen().Inverse();
    float alpha = 1;  // that this has, too
    float ends[2] = {};
    for (const DrawnGraphic& drawn : CanvasOrder::Get()) {
        if (drawn.graphic == this) alpha = drawn.alpha;
        const SceneObject& object = drawn.graphic->GetObject();
        const float opacity = drawn.alpha * drawn.graphic->GetAlpha();
        if (opacity <= 0 || !object.IsBelow(*mSource) || object.GetAbove<TextLayer>()) continue;

        const Mesh& scenery = drawn.graphic->GetMesh();
        const Affine place = toLocal * drawn.toScreen;
        const Rect bounds = scenery.FindBounds();
        for (const float side : {-1.0f, 1.0f}) {
            const auto [start, reach] = std::minmax(
                {side * place(bounds.Position()).x, side * place({bounds.Right(), bounds.Top()}).x});
            if (!(start <= slack && reach >= pageHalf - slack)) continue;  // also what is no number
            float& end = ends[side > 0];
            // Begins below the last column, which may be smoothed, unless all would shine through.
            if (end == 0) end = opacity < alpha ? reach : reach - 1;
            if (end >= screenHalf) continue;
            const float stretch = std::max((screenHalf - end) / widestStrip, 1.0f);
            const Affine mirror{{-stretch, 0}, {0, 1}, {side * end * (1 + stretch), 0}};
            AddMesh(mesh, scenery, mirror * place, drawn.alpha / alpha);
        }
    }
}
