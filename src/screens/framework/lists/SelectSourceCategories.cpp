/*
 * Writes the categories as indented text, a line for each field, with the items one tab deeper
 * than their category. The search term is left out.
 */
#include "screens/framework/lists/SelectSourceCategories.h"

std::string SelectSourceCategories::ToString() const {
    std::string text = "[SelectSourceCategories]";
    for (const auto& category : categories) {
        text += "\n\tID: " + category->id + "\n\tTitle: " + category->displayTitle;
        for (const SelectSourceItem& item : category->items) {
            text += "\n\t\tID: " + item.id + "\n\t\tTitle: " + item.displayTitle;
            text += item.selected ? "\n\t\tSelected: True" : "\n\t\tSelected: False";
        }
    }
    return text;
}
