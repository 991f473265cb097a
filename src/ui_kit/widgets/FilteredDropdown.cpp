/*
 * Extends the base dropdown at the points where its list is shown, created, sized and reopened.
 * CreateList finds the filter field and the clear button in the new list and connects them; from
 * then on typing leads to FilterList, which hides rows, arranges the others and marks the best
 * match. The field belongs to the current list, so it is looked up again for each list that is
 * created.
 */
#include "ui_kit/widgets/FilteredDropdown.h"

#include "base/Unicode.h"
#include "device/Device.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Button.h"
#include "ui/DropdownItem.h"
#include "ui/RectTransform.h"
#include "ui/ScrollView.h"
#include "ui/TextInput.h"

REGISTER_COMPONENT(FilteredDropdown);

void FilteredDropdown::Describe(Fields& f) {
    Dropdown::Describe(f);
    f("listVisibleItemCount", mListVisibleItemCount);
    f.Operation("FilterList", &FilteredDropdown::FilterList);
    f.Operation("ClearFilter", &FilteredDropdown::ClearFilter);
}

void FilteredDropdown::Show() {
    Dropdown::Show();
    // On a touch screen the keyboard would cover the list.
    if (IsOpen() && mInputFilter && !Device::Get().hasTouch) mInputFilter->Focus();
}

void FilteredDropdown::Reopen() {
    // Read before the base reopens, because CreateList points mInputFilter at the field of a new
    // list.
    const std::string filter = mInputFilter ? mInputFilter->GetText() : "";
    Dropdown::Reopen();
    // Set with notice, unlike in ClearFilter, so that the rows are filtered by the restored text
    // as well.
    if (mInputFilter) mInputFilter->SetText(filter);
}

SceneObject& FilteredDropdown::CreateList(const SceneObject& source) {
    SceneObject& list = Dropdown::CreateList(source);
    const SceneObject* field = list.FindChild("InputFilter");
    // Null if the list has no such field, which also drops the field of an earlier list.
    mInputFilter = field ? field->Get<TextInput>() : nullptr;
    if (mInputFilter) mInputFilter->onValueChanged.Add(this, &FilteredDropdown::FilterList);
    const SceneObject* clear = list.FindChild("ClearFilter");
    if (Button* button = clear ? clear->Get<Button>() : nullptr) {
        button->onClick.Add(this, &FilteredDropdown::ClearFilter);
    }
    return list;
}

void FilteredDropdown::SizeList(RectTransform& list, float rowsHeight) {
    const auto* view = list.GetObject().GetBelow<ScrollView>();
    if (!view || !view->GetViewport()) return Dropdown::SizeList(list, rowsHeight);
    // At least 1, so that the clamp below has valid bounds and the division is never by zero, even
    // without items.
    const int rows = std::max(1, static_cast<int>(GetItems().size()));
    const int shown = std::clamp(mListVisibleItemCount, 1, rows);
    // What the list needs around its viewport, kept whatever the number of rows.
    const float frame = list.GetHeight() - view->GetViewport()->GetHeight();
    // With 10 rows 400 high together and 4 to show, the viewport gets 160; with 2 rows both are
    // shown in full.
    list.SetHeight(frame + rowsHeight * static_cast<float>(shown) / static_cast<float>(rows));
}

void FilteredDropdown::FilterList(std::string filter) {
    if (!IsOpen()) return;
    filter = Unicode::ToLower(filter);
    std::optional<int> firstMatch;
    std::optional<int> firstStart;  // 44 means GB +44 rather than AO +244
    for (int i = 0; const auto& item : GetItems()) {
        const std::string text = Unicode::ToLower(GetOptions()[static_cast<std::size_t>(i)].text);
        const std::size_t place = text.find(filter);
        const bool matches = place != std::string::npos;
        item->GetObject().SetActive(matches || i == GetValue());
        if (matches && !firstMatch) firstMatch = i;
        // For "44", "gb +44" matches at 4 right behind the plus and counts as a start, while "ao
        // +244" matches at 5 behind a 2 and doesn't. Testing for place 0 first keeps the index
        // from running below the text.
        const bool isStart = matches && (place == 0 || text[place - 1] == '+');
        if (isStart && !firstStart) firstStart = i;
        ++i;
    }
    ArrangeItems();
    // An empty filter is found at place 0 of any text, so the first row would count as a start;
    // the chosen row is marked instead. Otherwise a start goes before a mere match, and without
    // either the chosen row is marked.
    MarkItem(filter.empty() ? GetValue() : firstStart.value_or(firstMatch.value_or(GetValue())));
}

void FilteredDropdown::ClearFilter() {
    // Silently, so that the list is filtered once, by the call below, which also works without a
    // field.
    if (mInputFilter) mInputFilter->SetTextSilently("");
    FilterList("");
}
