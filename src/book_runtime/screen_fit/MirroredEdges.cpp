#include "book_runtime/screen_fit/MirroredEdges.h"

#include "book_runtime/player/Config.h"
#include "book_runtime/text/TextLayer.h"
#include "draw/Screen.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/CanvasGroup.h"
#include "ui/CanvasOrder.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(MirroredEdges);

namespace {

float GetDrawnWidth() { return Config::Instance ? Config::Instance->mDefaultWidth : 2048; }

constexpr int columns = Screen::smallWidth;
constexpr int rows = Screen::smallHeight;
// In pixels to each side: no letter can be read, but a horizon goes on.
constexpr int blurAcross = 3;
constexpr int blurUp = 1;
// Columns by which the mirror image begins under the scenery, unless that is see-through.
constexpr int overlap = 2;

// One half of a small picture of the screen, in columns from its middle outwards.
class Half {
public:
    Half(const std::vector<std::uint8_t>& pixels, bool isLeft) : mPixels(pixels), mIsLeft(isLeft) {}

    std::size_t Find(int column, int row) const {
        const int x = mIsLeft ? columns / 2 - 1 - column : columns / 2 + column;
        return (std::size_t(row) * columns + std::size_t(x)) * 4;
    }
    int GetAlpha(int column, int row) const { return mPixels[Find(column, row) + 3]; }

    // The mean around a place, of the columns from `start` to before `end`.
    void Blur(int column, int row, int start, int end, std::uint8_t* target) const {
        unsigned sums[4] = {};
        unsigned count = 0;
        for (int y = std::max(row - blurUp, 0); y <= std::min(row + blurUp, rows - 1); ++y) {
            for (int x = column - blurAcross; x <= column + blurAcross; ++x, ++count) {
                const std::size_t place = Find(std::clamp(x, start, end - 1), y);
                for (std::size_t i = 0; i < 4; ++i) sums[i] += mPixels[place + i];
            }
        }
        for (std::size_t i = 0; i < 3; ++i) {
            target[i] = std::uint8_t(sums[3] > 0 ? std::min(sums[i] * 255 / sums[3], 255u) : 0);
        }
        target[3] = std::uint8_t(sums[3] / count);
    }

private:
    const std::vector<std::uint8_t>& mPixels;
    bool mIsLeft;
};

// The rows in which something reaches from one side of the page to the other.
std::vector<int> FindFilledRows(const Half& left, const Half& right, int pageEnd) {
    std::vector<int> filled;
    for (int row = 0; row < rows; ++row) {
        if (left.GetAlpha(pageEnd - 1, row) > 0 && right.GetAlpha(pageEnd - 1, row) > 0)
            filled.push_back(row);
    }
    return filled;
}

// The first column on a way from the page's side, inwards or outwards, that most of the scenery doesn't fill.
int FindEnd(const Half& half, const std::vector<int>& filled, int pageEnd, int step) {
    int column = pageEnd - 1;
    const auto isFilled = [&](int row) {
        return 10 * half.GetAlpha(column, row) >= 9 * half.GetAlpha(pageEnd - 1, row);
    };
    while (column >= -columns / 2 && column < columns / 2 &&
           2 * std::ranges::count_if(filled, isFilled) > std::ssize(filled)) {
        column += step;
    }
    return column;
}

bool IsSeeThrough(const Half& half, const std::vector<int>& filled, int column) {
    return std::ranges::all_of(filled, [&](int row) { return half.GetAlpha(column, row) < 250; });
}

}  // namespace

void MirroredEdges::Describe(Fields& fields) {
    Graphic::Describe(fields);
    fields("source", mSource);
}

Rect MirroredEdges::GetBounds() { return GetRect().GetLocalRect(); }

void MirroredEdges::BeforeDrawing() {
    const int pageEnd = static_cast<int>(GetDrawnWidth() / GetRect().GetWidth() * (columns / 2));
    std::vector<std::uint8_t> scenery;
    std::vector<DrawnGraphic> graphics;
    if (pageEnd > 0 && pageEnd < columns / 2) {
        graphics = FindScenery();
        scenery = Screen::DrawSmall(graphics, GetRect().GetScreenRect());
    }
    if (scenery == mScenery && pageEnd == mPageEnd) return;
    mScenery = std::move(scenery);
    mPageEnd = pageEnd;
    Mirror(graphics);
    SetMeshDirty();
}

void MirroredEdges::Mirror(const std::vector<DrawnGraphic>& graphics) {
    mStarts = {columns / 2.0f, columns / 2.0f};
    if (mScenery.empty()) return;
    const Half halves[] = {{mScenery, true}, {mScenery, false}};
    const std::vector<int> filled = FindFilledRows(halves[0], halves[1], mPageEnd);
    if (filled.empty()) return;

    std::vector<std::uint8_t> mirrored(mScenery.size());
    for (std::size_t side = 0; side < 2; ++side) {
        const Half& half = halves[side];
        const int end = FindEnd(half, filled, mPageEnd, 1);
        const int start = FindEnd(half, filled, mPageEnd, -1) + 1;
        if (end == columns / 2) continue;
        const bool isSeeThrough = IsSeeThrough(half, filled, end - 1);
        mStarts[side] = isSeeThrough ? FindExactEnd(graphics, side == 0, end) : float(end - overlap);
        for (int column = end - overlap; column < columns / 2; ++column) {
            const int source = std::max(column < end ? column : 2 * end - 1 - column, start);
            for (int row = 0; row < rows; ++row) {
                half.Blur(source, row, start, end, &mirrored[half.Find(column, row)]);
            }
        }
    }
    if (!mPicture) mPicture = std::make_shared<Texture>(columns, rows, mirrored);
    mPicture->EditPixels() = std::move(mirrored);
}

// What stands free on the page is no scenery, nor what belongs to a text.
std::vector<DrawnGraphic> MirroredEdges::FindScenery() const {
    float alpha = 1;  // that this has, too
    for (const SceneObject* above = mSource->GetParent(); above; above = above->GetParent()) {
        if (const auto* group = above->Get<CanvasGroup>()) alpha *= group->GetAlpha();
    }
    std::vector<DrawnGraphic> graphics;
    if (alpha <= 0) return graphics;
    const Rect screen = GetRect().GetScreenRect();
    const float pageHalf = GetDrawnWidth() / GetRect().GetWidth() * screen.width / 2 - 1;
    for (DrawnGraphic drawn : CanvasOrder::Get()) {
        const SceneObject& object = drawn.graphic->GetObject();
        if (!object.IsBelow(*mSource) || drawn.alpha <= 0 || object.GetAbove<TextLayer>()) continue;
        const Rect place = drawn.graphic->GetRect().GetScreenRect();
        const bool isFree =
            place.x > screen.Center().x - pageHalf && place.Right() < screen.Center().x + pageHalf;
        if (isFree) continue;
        drawn.alpha /= alpha;
        graphics.push_back(drawn);
    }
    return graphics;
}

// The edge of the scenery's pieces that lies next to the end of a column.
float MirroredEdges::FindExactEnd(const std::vector<DrawnGraphic>& graphics, bool isLeft, int end) const {
    const Rect screen = GetRect().GetScreenRect();
    const float middle = screen.Center().x;
    float nearest = static_cast<float>(end);
    float distance = 1;
    for (const DrawnGraphic& drawn : graphics) {
        const Rect place = drawn.graphic->GetRect().GetScreenRect();
        const float edge = (isLeft ? middle - place.x : place.Right() - middle) / screen.width * columns;
        if (std::abs(edge - end) >= distance) continue;
        distance = std::abs(edge - end);
        nearest = edge;
    }
    return nearest;
}

void MirroredEdges::FillMesh(Mesh& mesh) {
    if (!mPicture) return;
    const Rect rect = GetRect().GetLocalRect();
    mesh.SetTexture(mPicture);
    for (std::size_t side = 0; side < 2; ++side) {
        const float part = 0.5f - mStarts[side] / columns;  // of the whole
        if (part <= 0) continue;
        const float start = side == 0 ? 0 : 1 - part;
        mesh.AddQuad({rect.x + start * rect.width, rect.y, part * rect.width, rect.height}, GetColor(),
                     {start, 0, part, 1});
    }
}
