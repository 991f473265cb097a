#include "book_runtime/text/TextLayer.h"

void TextLayer::SetHighlight(float, bool) {}
void TextLayer::ClearHighlight() {}
bool TextLayer::IsHighlightEnabled() const { return false; }
void TextLayer::SetHighlightEnabled(bool) {}
float TextLayer::GetFirstHighlightTime() const { return 0; }
float TextLayer::GetLastHighlightTime() const { return 0; }
void TextLayer::SetWordTooltipsEnabled(bool) {}
void TextLayer::UpdateVisibilityByType(TextType) {}
void TextLayer::RebuildContents() {}
