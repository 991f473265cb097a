/*
 * Keeps the list of graphics in drawing order and redoes no more of it than the two version
 * numbers call for. A new tree version makes Build walk the objects, collect their graphics in
 * sheets, sort these and note the scope that each graphic is in. A new picture version makes
 * Refresh work out the scopes and copy clip, opacity, blocking and place into the list. Scopes and
 * sheets refer to each other by index, since their vectors grow during the walk.
 */
#include "ui/CanvasOrder.h"

#include <algorithm>
#include <tuple>

#include "device/Device.h"
#include "scene/ObjectTree.h"
#include "scene/SceneObject.h"
#include "ui/Canvas.h"
#include "ui/CanvasGroup.h"
#include "ui/Graphic.h"
#include "ui/ObjectParts.h"
#include "ui/RectTransform.h"

namespace {

// What a canvas group, a mask or a canvas with an order of its own changes for all that is below it.
struct Scope {
    // Index of the enclosing scope, which was opened earlier and so has a smaller index than this
    // one. Scope 0 refers to itself.
    std::size_t outer = 0;
    const CanvasGroup* group = nullptr;
    const RectTransform* mask = nullptr;
    bool isFree = false;  // of the masks above
    Rect clip;
    float alpha = 1;
    bool isBlocking = true;
};

// What is drawn in one go: a root canvas, or a nested one with an order of its own.
struct Sheet {
    int rootOrder = 0;
    // Number of the root canvas in the order of the walk. Nested sheets copy it, so two roots with
    // equal sorting orders don't mix their sheets.
    int root = 0;
    int order = 0;
    std::vector<std::pair<Graphic*, std::size_t>> graphics;  // with their scopes
};

// The order changes with the tree alone; places, clips and opacities are cheap to take anew.
class Order {
public:
    const std::vector<DrawnGraphic>& Get() {
        const std::uint64_t tree = ObjectTree::GetVersion();
        const std::uint64_t picture = Canvas::GetVersion();
        // The exchange stores the new version and compares the old one in one go. Build has to run
        // before Refresh, which goes through the lists that Build makes.
        if (std::exchange(mTree, tree) != tree) Build();
        if (std::exchange(mPicture, picture) != picture) Refresh();
        return mGraphics;
    }

private:
    void Build() {
        // Scope 0 is the whole screen, without group or mask, and ends the chain of outer scopes.
        mScopes.assign(1, {});
        mSheets.clear();
        mRootCount = 0;
        for (SceneObject* root : ObjectTree::GetTop().GetChildren()) Visit(*root, 0, noSheet);

        // Stable, so sheets that tie stay in the order of the tree and the later one is drawn on
        // top. A root's own sheet has order 0: nested canvases of -1 and 2 end up below and above
        // it.
        std::stable_sort(mSheets.begin(), mSheets.end(), [](const Sheet& a, const Sheet& b) {
            return std::tie(a.rootOrder, a.root, a.order) < std::tie(b.rootOrder, b.root, b.order);
        });
        mGraphics.clear();
        mScopeOf.clear();
        for (const Sheet& sheet : mSheets) {
            for (const auto& [graphic, scope] : sheet.graphics) {
                mGraphics.push_back({graphic});
                mScopeOf.push_back(scope);
            }
        }
    }

    void Visit(const SceneObject& object, std::size_t scope, std::size_t sheet) {
        if (!object.IsActiveInTree()) return;
        const RectTransform& rect = object.GetRect();
        const ObjectParts& parts = rect.GetParts();
        if (parts.canvas) {
            // A canvas that is switched off hides its whole branch, nested canvases included.
            if (!parts.canvas->IsEnabled()) return;
            const std::size_t outerSheet = std::exchange(sheet, OpenSheet(*parts.canvas, sheet));
            // Being free drops the masks only; opacity and blocking still come down through the
            // outer scope.
            if (sheet != outerSheet) scope = OpenScope({.outer = scope, .isFree = true});
        }
        // Opened before the graphics are taken, so a group applies to those on its own object too.
        // The mask below is opened after them and clips the children alone.
        if (parts.group) scope = OpenScope({.outer = scope, .group = parts.group});
        // Graphics that stand below no canvas are left out.
        if (sheet != noSheet) {
            for (Graphic* graphic : parts.graphics) mSheets[sheet].graphics.emplace_back(graphic, scope);
        }
        if (parts.mask) scope = OpenScope({.outer = scope, .mask = &rect});
        for (std::size_t i = 0; i < object.GetChildCount(); ++i) Visit(object.GetChild(i), scope, sheet);
    }

    std::size_t OpenSheet(const Canvas& canvas, std::size_t outer) {
        if (outer == noSheet) {
            mSheets.push_back({.rootOrder = canvas.GetSortingOrder(), .root = mRootCount++});
        } else if (canvas.IsOverridingSorting()) {
            // Copying the root's two numbers keeps the nested sheet among those of its root,
            // whatever its own order is.
            const Sheet& root = mSheets[outer];
            mSheets.push_back({root.rootOrder, root.root, canvas.GetSortingOrder()});
        } else {
            return outer;
        }
        return mSheets.size() - 1;
    }

    std::size_t OpenScope(const Scope& scope) {
        mScopes.push_back(scope);
        return mScopes.size() - 1;
    }

    void Refresh() {
        const Vec2 screen = Device::Get().screenSize;
        mScopes.front().clip = {0, 0, screen.x, screen.y};
        // One pass forward is enough, as an outer scope comes before those inside it and is
        // already worked out.
        for (std::size_t i = 1; i < mScopes.size(); ++i) {
            Scope& scope = mScopes[i];
            const Scope& outer = mScopes[scope.outer];
            scope.clip = scope.isFree ? mScopes.front().clip : outer.clip;
            if (scope.mask) scope.clip = Intersect(scope.clip, scope.mask->GetScreenRect());
            scope.alpha = outer.alpha * (scope.group ? scope.group->GetAlpha() : 1);
            scope.isBlocking = outer.isBlocking && (!scope.group || scope.group->IsBlockingPointers());
        }
        // The graphic at i has its scope at the same i in mScopeOf; Build fills both together.
        for (std::size_t i = 0; i < mGraphics.size(); ++i) {
            DrawnGraphic& drawn = mGraphics[i];
            const Scope& scope = mScopes[mScopeOf[i]];
            drawn.toScreen = drawn.graphic->GetRect().GetToScreen();
            drawn.clip = scope.clip;
            drawn.alpha = scope.alpha;
            drawn.isBlocking = scope.isBlocking;
        }
    }

    static constexpr std::size_t noSheet = ~std::size_t{0};

    std::vector<DrawnGraphic> mGraphics;
    std::vector<std::size_t> mScopeOf;
    std::vector<Scope> mScopes;
    std::vector<Sheet> mSheets;
    int mRootCount = 0;
    // The versions that the order and the places were taken from.
    std::uint64_t mTree = ~std::uint64_t{0};
    std::uint64_t mPicture = ~std::uint64_t{0};
};

Order order;

}  // namespace

Rect Intersect(const Rect& a, const Rect& b) {
    const float x = std::max(a.x, b.x);
    const float y = std::max(a.y, b.y);
    // Never less than x, so rectangles that don't meet give a width of 0 and not a negative one:
    // spans of 0 to 10 and 20 to 30 give x = 20 and right = 20.
    const float right = std::max(x, std::min(a.Right(), b.Right()));
    const float top = std::max(y, std::min(a.Top(), b.Top()));
    return {x, y, right - x, top - y};
}

const std::vector<DrawnGraphic>& CanvasOrder::Get() { return order.Get(); }
