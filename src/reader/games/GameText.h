#pragma once

#include "book_runtime/player/Page.h"
#include "book_runtime/text/ArabicUtils.h"
#include "text/Text.h"

// What a page says about its game, in the direction in which the page is read.
namespace GameText {

inline bool IsRightToLeft(const Page& page) { return page.GetData()->lang == 1; }

inline void Show(const Ref<Text>& widget, const Page& page, const std::string& text, float maxWidth = 0) {
    if (widget) ArabicUtils::Show(*widget, text, IsRightToLeft(page), maxWidth);
}

}  // namespace GameText
