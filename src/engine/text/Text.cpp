/*
 * Lays a text out when it is asked for and decides when its glyphs are worth drawing anew.
 * GetLayout keeps its result until the content, the rectangle or the scale changes; needed sizes
 * are kept apart, until OnFieldsSet sees other content. In each frame's layout step, RunningTexts
 * calls Update on the enabled texts, which notices when they come to rest and raises onLaidOut
 * after a new layout. FillMesh then draws for the place or the scale that Update has settled on.
 */
#include "text/Text.h"

#include "scene/CallGuarded.h"
#include "scene/ComponentType.h"
#include "scene/FrameLoop.h"
#include "scene/SceneObject.h"
#include "text/Font.h"
#include "ui/Canvas.h"
#include "ui/Layout.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(Text);

class RunningTexts {
public:
    static void Add(Text& text) { texts.emplace_back(&text); }
    static void Remove(Text& text) { std::erase(texts, Ref<Text>(&text)); }

private:
    static void Update() {
        // A copy, since handlers of onLaidOut may enable or disable texts and so change the list.
        // That is also why each text is checked again before its turn.
        const auto snapshot = texts;
        for (const Ref<Text>& text : snapshot) {
            if (text && text->IsRunning()) CallGuarded(*text, [&] { text->Update(); });
        }
    }

    static inline std::vector<Ref<Text>> texts;
    static inline const FrameLoop::Registration updating{FrameStep::Layout, Update};
};

void Text::Describe(Fields& fields) {
    Graphic::Describe(fields);
    TextStyle& style = mContent.style;
    fields("text", mContent.text)("font", style.font)("size", style.size)("bold", style.isBold);
    fields("italic", style.isItalic)("align", style.align)("alignByInk", style.isAlignedByInk);
    fields("lineSpacing", style.lineSpacing);
    fields("markup", style.hasMarkup)("isWrapped", style.isWrapped)("bestFit", style.isBestFit);
    fields("minSize", style.minSize)("maxSize", style.maxSize)("maxLines", style.maxLines);
    fields.Value("fontSize", &Text::GetFontSize);
}

const TextLayout& Text::GetLayout() const {
    const Rect rect = GetRect().GetLocalRect();
    const float pixelsPerUnit = Canvas::FindScaleFactor(GetObject());
    // Before the first layout there are no lines, so it counts as old even if everything else
    // happens to match.
    const bool isOld = mLayout.lines.empty() || rect != mLaidOutIn || pixelsPerUnit != mLayout.pixelsPerUnit;
    if (isOld || mLaidOut != mContent) {
        mLayout = TextLayout::Create(mContent.text, mContent.style, rect, pixelsPerUnit);
        mLaidOut = mContent;
        mLaidOutIn = rect;
        // Anyone may cause a new layout between two frames; this flag is how Update learns of it.
        mIsTold = false;
    }
    return mLayout;
}

Rect Text::GetBounds() { return GetLayout().bounds; }

LayoutNeed Text::GetNeededWidth() {
    if (!mNeededWidth) {
        constexpr float endless = std::numeric_limits<float>::infinity();
        mNeededWidth = TextLayout::Measure(mContent.text, mContent.style, endless).x;
    }
    // What isn't wrapped can't be narrower.
    return {.minimum = mContent.style.isWrapped ? -1 : *mNeededWidth, .preferred = *mNeededWidth};
}

LayoutNeed Text::GetNeededHeight(float width) {
    // Only the last width is remembered, and another one is measured anew.
    if (!mNeededHeight || mNeededHeight->first != width) {
        mNeededHeight = {width, TextLayout::Measure(mContent.text, mContent.style, width).y};
    }
    return {.preferred = mNeededHeight->second};
}

void Text::OnFieldsSet() {
    SetDirty();
    // Other fields, such as those of Graphic, need a new mesh but leave the measured sizes valid.
    if (mContent == mMeasured) return;
    mMeasured = mContent;
    mNeededWidth.reset();
    mNeededHeight.reset();
    Layout::SetDirty(GetRect());
}

void Text::OnEnable() {
    Graphic::OnEnable();
    RunningTexts::Add(*this);
}

void Text::OnDisable() {
    Graphic::OnDisable();
    RunningTexts::Remove(*this);
    // A mesh filled after enabling and before the next Update then uses the layout's scale.
    mIsResting = false;
}

TextLayout::Place Text::FindPlace() const {
    const Affine& toScreen = GetRect().GetToScreen();
    // The length of the axis is the scale even when the text is rotated.
    return {toScreen.y.Length(), toScreen.origin};
}

// What moves or grows keeps its glyphs and gets sharp ones when it rests: drawing them anew for every size of
// an animation would cost more than it shows.
void Text::Update() {
    const TextLayout::Place place = FindPlace();
    mIsResting = std::exchange(mPlace, place) == place;
    // Noted here too, since a text that can't be seen is not drawn, and would ask again in every frame.
    if (mIsResting && std::exchange(mDrawnAt, place) != place) SetDirty();

    // Must run before mIsTold is read, since a new layout clears it. The flag is set before the
    // handlers run, so a layout that they cause is told in the next frame.
    GetLayout();
    if (!std::exchange(mIsTold, true)) onLaidOut();
}

void Text::FillMesh(Mesh& mesh) {
    mesh.isSmoothed = false;
    const TextLayout& layout = GetLayout();
    mDrawnAt = FindPlace();
    // While the text moves or grows, this scale stays the same, and so do the sizes asked of the
    // atlas.
    if (!mIsResting) mDrawnAt.scale = layout.pixelsPerUnit;
    // AddTo divides by the scale.
    if (mDrawnAt.scale > 0) layout.AddTo(mesh, GetColor(), mDrawnAt);
}
