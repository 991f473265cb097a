#pragma once

#include <string_view>

class Text;

namespace ArabicUtils {

// Shows a right-to-left text whose words are written in the order in which they are seen from the left, and
// breaks its lines where a reader expects it, who begins on the right. `aMaxWidth` 0 is the widget's own
// width.
void RepairArabic(Text* aWidget, std::string_view aText, float aMaxWidth = 0);

// The same for the texts of right-to-left pages; those of others are shown as they are.
void Show(Text& aWidget, std::string_view aText, bool aIsRightToLeft, float aMaxWidth = 0);

}  // namespace ArabicUtils
