#pragma once

#include "ui/Dropdown.h"

class TextInput;

// A dropdown for many options. A field in its list, the child "InputFilter", narrows them down; the child
// "ClearFilter" is a button that shows them all again.
class FilteredDropdown : public Dropdown {
public:
    void Describe(Fields& f) override;

    void Show() override;
    void FilterList(std::string filter);  // the chosen row always stays
    void ClearFilter();

protected:
    void Reopen() override;  // keeps what was typed
    SceneObject& CreateList(const SceneObject& source) override;
    void SizeList(RectTransform& list, float rowsHeight) override;

private:
    int mListVisibleItemCount = 4;
    Ref<TextInput> mInputFilter;
};
