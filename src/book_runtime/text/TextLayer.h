#pragma once

#include "book_runtime/layers/Layer.h"

// A text of the page, whose words light up as they are narrated.
class TextLayer : public Layer {
public:
    enum class TextType { AlwaysVisible = 0, NormalText = 1, SyllableText = 2 };

    // Highlights what is narrated at a time of the page.
    void SetHighlight(float aTime, bool aJumping);
    void ClearHighlight();
    bool IsHighlightEnabled() const;
    void SetHighlightEnabled(bool aIsEnabled);
    float GetFirstHighlightTime() const;
    float GetLastHighlightTime() const;
    Event<Layer*> EventHighlightChanged;

    void SetWordTooltipsEnabled(bool aAreEnabled);
    void UpdateVisibilityByType(TextType aType);
    // Brings the scrolled contents to the height of their text at once.
    void RebuildContents();
};
