/*
 * Finds text fields that are filled but have no visible text telling what they are for. It gathers
 * the fields among the graphics in front, then searches those same graphics for a label of each.
 * Nothing is reported when there are fewer than two fields.
 */
#include <algorithm>

#include "driver/ScreenFaults.h"
#include "driver/ScreenReach.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/TextInput.h"

namespace {

// While it is empty, its placeholder says what to type.
bool IsFilled(const TextInput& field) {
    // Also makes sure that there is a placeholder, which IsLabelOf uses without asking; so this
    // has to be tested first.
    return !field.GetText().empty() && field.GetPlaceholder() && !field.GetPlaceholder()->GetText().empty();
}

bool IsLabelOf(const TextInput& field, const DrawnGraphic& drawn) {
    const auto* text = dynamic_cast<const Text*>(drawn.graphic);
    // The field's own label shows what was typed and doesn't count. Any other visible text below
    // the placeholder's parent does, even the placeholder itself if it still shows.
    return text && text != field.GetLabel() && drawn.alpha * text->GetAlpha() > 0 &&
           !text->GetText().empty() &&
           text->GetObject().IsBelow(*field.GetPlaceholder()->GetObject().GetParent());
}

}  // namespace

std::vector<ScreenFault> FindFieldFaults() {
    const auto front = ScreenReach::GetFront();
    std::vector<const TextInput*> fields;
    for (const DrawnGraphic& drawn : front) {
        const auto* field = drawn.graphic->GetObject().GetAbove<TextInput>();
        if (field && std::ranges::find(fields, field) == fields.end()) fields.push_back(field);
    }
    std::vector<ScreenFault> faults;
    if (fields.size() < 2) return faults;  // the screen says what a single one is for
    for (const TextInput* field : fields) {
        const auto isLabel = [&](const DrawnGraphic& drawn) { return IsLabelOf(*field, drawn); };
        if (IsFilled(*field) && std::ranges::none_of(front, isLabel))
            faults.push_back({&field->GetObject(), "is filled and has no label"});
    }
    return faults;
}
