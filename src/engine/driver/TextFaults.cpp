#include <algorithm>
#include <cmath>

#include "base/Utf16.h"
#include "draw/Image.h"
#include "driver/ScreenFaults.h"
#include "driver/ScreenReach.h"
#include "scene/SceneObject.h"
#include "text/FontFace.h"
#include "text/Text.h"
#include "ui/Button.h"
#include "ui/LayoutElement.h"
#include "ui/ObjectParts.h"
#include "ui/RectTransform.h"
#include "ui/TextInput.h"

namespace {

// A text as it is seen. Its lines' own boxes are much higher than their letters, and may well stand out.
struct SeenText {
    const Text* text = nullptr;
    Rect clip;
    std::vector<Rect> lines;  // around the letters, in pixels of the screen
    Rect ink;                 // around all lines
    float tolerance = 0;

    const SceneObject& GetObject() const { return text->GetObject(); }
};

Rect Enclose(const Rect& a, const Rect& b) {
    const Vec2 low{std::min(a.x, b.x), std::min(a.y, b.y)};
    return {low.x, low.y, std::max(a.Right(), b.Right()) - low.x, std::max(a.Top(), b.Top()) - low.y};
}

std::optional<SeenText> SeeText(const DrawnGraphic& drawn) {
    const auto* text = dynamic_cast<const Text*>(drawn.graphic);
    if (!text || drawn.alpha * text->GetAlpha() <= 0) return {};
    const TextLayout& layout = text->GetLayout();
    const auto toScreen = [&](float x, float y) {
        const Vec2 point = drawn.toScreen(Vec2{x, y} / layout.pixelsPerUnit);
        return Rect{point.x, point.y, 0, 0};
    };
    SeenText seen{
        .text = text, .clip = drawn.clip, .tolerance = 0.15f * layout.fontSize * drawn.toScreen.y.Length()};
    std::optional<float> baseline;
    for (const TextLayout::Glyph& glyph : layout.glyphs) {
        const auto [left, right] = glyph.face->GetInk(glyph.id);
        if (left == right) continue;
        const Rect box =
            Enclose(toScreen(glyph.origin.x + left * glyph.size, glyph.origin.y - 0.15f * glyph.size),
                    toScreen(glyph.origin.x + right * glyph.size, glyph.origin.y + 0.75f * glyph.size));
        if (std::exchange(baseline, glyph.origin.y) != glyph.origin.y) seen.lines.push_back(box);
        seen.lines.back() = Enclose(seen.lines.back(), box);
    }
    if (seen.lines.empty() || seen.tolerance <= 0) return {};
    seen.ink = seen.lines.front();
    for (const Rect& line : seen.lines) seen.ink = Enclose(seen.ink, line);
    return seen;
}

bool IsWordPart(char32_t letter) { return letter < 128 && std::isalnum(static_cast<int>(letter)); }

// Ids join their words with underscores, which no sentence does.
bool ShowsTextId(std::string_view text) {
    for (std::size_t i = 1; i + 1 < text.size(); ++i) {
        if (text[i] == '_' && IsWordPart(char32_t(text[i - 1])) && IsWordPart(char32_t(text[i + 1])))
            return true;
    }
    return false;
}

bool ShowsPlaceholder(std::string_view text) {
    for (std::size_t i = 0; i + 2 < text.size(); ++i) {
        if (text[i] == '{' && text[i + 1] >= '0' && text[i + 1] <= '9' && text[i + 2] == '}') return true;
    }
    return false;
}

// A number, a score or a time: half of it says something else.
bool IsFigure(std::string_view text) {
    return std::ranges::any_of(text, [](char c) { return c >= '0' && c <= '9'; }) &&
           std::ranges::all_of(text, [](char c) { return c > 0 && !std::isalpha(c); });
}

bool BreaksWord(const Text& text) {
    const std::u16string source = ToUtf16(text.GetText());
    return std::ranges::any_of(text.GetLayout().lines, [&](const TextLine& line) {
        const auto first = static_cast<std::size_t>(line.firstCharacter);
        return first > 0 && first < source.size() && IsWordPart(source[first - 1]) &&
               IsWordPart(source[first]);
    });
}

// Whether a touch shows the whole of it: the button of a picture opens what the picture shows, other buttons
// have nothing but their words.
bool LeadsOn(const SceneObject& text) {
    const auto* button = text.GetAbove<Button>();
    const auto isPicture = [&](const DrawnGraphic& drawn) {
        const auto* image = dynamic_cast<const Image*>(drawn.graphic);
        return image && image->IsCropped() && image->GetObject().IsBelow(button->GetObject());
    };
    return button && std::ranges::any_of(ScreenReach::GetFront(), isPicture);
}

// Its own rectangle, and those of the layouts that have placed it, should all hold it.
std::optional<ScreenFault> FindOverflow(const SeenText& seen) {
    for (const SceneObject* holder = &seen.GetObject();; holder = holder->GetParent()) {
        const float excess = ScreenReach::FindExcess(seen.ink, holder->GetRect().GetScreenRect());
        if (excess > seen.tolerance) {
            const std::string what = "stands " + std::to_string(std::lround(excess)) + " px out of";
            if (holder == &seen.GetObject()) return ScreenFault{holder, what + " its rectangle"};
            return ScreenFault{&seen.GetObject(), what, holder};
        }
        const LayoutElement* element = holder->GetRect().GetParts().element;
        if ((element && element->IsIgnoringLayout()) || !holder->GetParent()->GetRect().GetParts().layout)
            return {};
    }
}

std::optional<ScreenFault> FindTextFault(const SeenText& seen) {
    const SceneObject* object = &seen.GetObject();
    const Text& text = *seen.text;
    const auto isMissing = [](const TextLayout::Glyph& glyph) { return glyph.id == 0; };
    if (std::ranges::any_of(text.GetLayout().glyphs, isMissing))
        return ScreenFault{object, "has a letter that no font has"};
    // What a person has typed is up to them, and moves through its field.
    if (const auto* field = object->GetAbove<TextInput>(); field && !field->GetText().empty()) return {};

    if (ShowsTextId(text.GetText())) return ScreenFault{object, "shows a text id"};
    if (ShowsPlaceholder(text.GetText())) return ScreenFault{object, "shows a placeholder"};
    if (text.GetLayout().isCut && IsFigure(text.GetText()))
        return ScreenFault{object, "is a figure cut short"};
    if (BreaksWord(text)) return ScreenFault{object, "breaks a word"};
    if (text.GetLayout().isCut && !LeadsOn(*object)) return ScreenFault{object, "is cut for good"};
    if (auto overflow = FindOverflow(seen)) return overflow;
    if (const auto cut = ScreenReach::FindCut(*object, seen.ink, seen.tolerance)) {
        const std::string pixels = std::to_string(std::lround(cut->pixels)) + " px";
        return ScreenFault{object, "is " + pixels + (cut->mask ? " outside" : " off the screen"), cut->mask};
    }
    return {};
}

// What a graphic hides of the texts below it: the letters of a text, the whole of a panel.
std::vector<Rect> FindHiddenPlaces(const DrawnGraphic& drawn, const std::optional<SeenText>& seen) {
    if (seen) return seen->lines;
    const auto* image = dynamic_cast<const Image*>(drawn.graphic);
    const bool isPanel =
        image && !image->GetSprite() && image->IsHit() && drawn.alpha * image->GetAlpha() == 1;
    return isPanel ? std::vector{image->GetRect().GetScreenRect()} : std::vector<Rect>();
}

bool LiesUnder(const SeenText& lower, const DrawnGraphic& upper, const Rect& place) {
    return std::ranges::any_of(lower.lines, [&](const Rect& line) {
        const Rect shared = Intersect(Intersect(line, lower.clip), Intersect(place, upper.clip));
        return std::min(shared.width, shared.height) > lower.tolerance &&
               !ScreenReach::CanScrollClear(lower.GetObject(), line, upper.graphic->GetObject(), place);
    });
}

}  // namespace

std::vector<ScreenFault> FindTextFaults() {
    std::vector<ScreenFault> faults;
    std::vector<SeenText> below;
    for (const DrawnGraphic& drawn : ScreenReach::GetFront()) {
        const auto seen = SeeText(drawn);
        const std::vector<Rect> places = FindHiddenPlaces(drawn, seen);
        std::erase_if(below, [&](const SeenText& lower) {
            if (seen && seen->text->GetText() == lower.text->GetText())
                return false;  // a shadow or a highlight
            if (std::ranges::none_of(places,
                                     [&](const Rect& place) { return LiesUnder(lower, drawn, place); }))
                return false;
            // A panel that hides all of a text stands in its place, as the chosen look of a tab does.
            const bool isReplaced = !seen && ScreenReach::FindExcess(lower.ink, places.front()) <= 0;
            if (!isReplaced)
                faults.push_back({&lower.GetObject(), "lies under", &drawn.graphic->GetObject()});
            return true;
        });
        if (!seen) continue;
        if (const auto fault = FindTextFault(*seen)) faults.push_back(*fault);
        below.push_back(*seen);
    }
    return faults;
}
