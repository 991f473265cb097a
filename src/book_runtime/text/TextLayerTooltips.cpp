/*
 * Does the layer's work of each frame and underlines the words that have an explanation.
 * Underlines are made on the first frame on which the page is not paused, tooltips are enabled and
 * the word list is there. After that they are only shown or hidden.
 */
#include "book_runtime/player/Page.h"
#include "book_runtime/text/HighlightBands.h"
#include "book_runtime/text/TextLayer.h"
#include "book_runtime/text/WordTooltipController.h"
#include "book_runtime/text/WordTooltipTemplate.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/RectTransform.h"

void TextLayer::OnFrame() {
    Layer::OnFrame();
    if (!mData || (GetPage() && GetPage()->IsPaused())) return;
    ScrollToHighlight();
    // The list of words can come after the page.
    if (mWordTooltipsEnabled && !mWordTooltipsInited && WordTooltipController::HasData())
        CreateWordUnderlines();
}

void TextLayer::SetWordTooltipsEnabled(bool aAreEnabled) {
    // Right-to-left texts stay without tooltips, since the underlines are placed by the layout of
    // the live text.
    mWordTooltipsEnabled = aAreEnabled && !mIsArabic;
    if (!mWordTooltipsEnabled && WordTooltipController::Instance) {
        WordTooltipController::Instance->OnTooltipWindowClose();
    }
    for (auto* underline : mTooltipsTransform->GetAllBelow<WordTooltipTemplate>()) {
        mWordTooltipsEnabled ? underline->OnShowWordTooltip() : underline->OnHideWordTooltip();
    }
}

// A word that is broken over two lines has an underline on each.
void TextLayer::CreateWordUnderlines() {
    // Keeps later frames from copying the underlines again, even when the layer has no such words.
    mWordTooltipsInited = true;
    const Rect place = mTextComponent->GetRect().GetLocalRect();
    for (const WordTooltip& tooltip : WordTooltipController::GetWordTooltipsByLayer(GetGuid())) {
        const auto& layout = mTextComponent->GetLayout();
        for (const Rect& word :
             FindHighlightBands(layout, tooltip.position, tooltip.positionEnd + 1, place, {})) {
            auto& underline =
                *SceneObject::Copy(mTooltipTemplate, mTooltipsTransform.Get()).Get<WordTooltipTemplate>();
            underline.Init(tooltip, {word.x, word.Top()}, word.width, word.height);
            underline.OnShowWordTooltip();
        }
    }
}
