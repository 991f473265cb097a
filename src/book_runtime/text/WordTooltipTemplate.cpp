/*
 * Lays a row of dots, sized by the letters and coloured like the text layer, under a word and
 * passes taps on it to the controller. `Init` has to come first, as it finds the layer and stores
 * the word.
 */
#include "book_runtime/text/WordTooltipTemplate.h"

#include "book_runtime/text/TextLayer.h"
#include "book_runtime/text/WordTooltipController.h"
#include "draw/Image.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(WordTooltipTemplate);

namespace {

constexpr float dotPicture = 32;     // pixels
constexpr float dotSize = 1 / 8.0f;  // of the letters' size

}  // namespace

void WordTooltipTemplate::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("dots", mDotsImage);
    fields.Value("word", &WordTooltipTemplate::GetWord)
        .Operation("OnClickWord", &WordTooltipTemplate::OnClickWord);
}

void WordTooltipTemplate::Init(const WordTooltip& aTooltip, Vec2 aPosition, float aWidth, float aHeight) {
    // The layer is looked for among the objects above, so this one must already be in the layer's
    // tree.
    mTextLayer = GetObject().GetAbove<TextLayer>();
    mWordTooltip = aTooltip;
    GetRect().SetSize({aWidth, aHeight});
    GetRect().SetLocalPosition(aPosition);

    const float dot = mTextLayer->GetTextComponent()->GetStyle().size * dotSize;
    mDotsImage->SetPixelsPerUnitFactor(dotPicture / dot);
    mDotsImage->GetRect().SetSize({dot * std::floor(aWidth / dot), dot});
    mDotsImage->SetColor(mTextLayer->GetColor());
}

void WordTooltipTemplate::OnFrame() {
    // Follows the layer's colour, which may change after `Init`.
    if (mTextLayer) mDotsImage->SetColor(mTextLayer->GetColor());
}

void WordTooltipTemplate::OnShowWordTooltip() { GetObject().SetActive(true); }
void WordTooltipTemplate::OnHideWordTooltip() { GetObject().SetActive(false); }

void WordTooltipTemplate::OnClickWord() {
    if (WordTooltipController::Instance) WordTooltipController::Instance->OnTooltipClicked(this);
}
