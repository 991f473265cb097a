/*
 * Decides when a text layer is seen, whether its text scrolls and who gets a drag. A layer whose
 * variant isn't wanted stays active but is made transparent and deaf to the pointer, with
 * `mIsVariantShown` remembering the last choice. Scrolling and dragging exclude each other:
 * `mScrollRect` is enabled only for text that overflows and isn't to be dragged, and the three
 * drag handlers look at that flag to choose between scrolling and the base class.
 */
#include "book_runtime/player/Book.h"
#include "book_runtime/player/Config.h"
#include "book_runtime/player/Page.h"
#include "book_runtime/screen_fit/ScrollingExpandable.h"
#include "book_runtime/text/TextLayer.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/CanvasGroup.h"
#include "ui/RectTransform.h"

// Variants

TextLayer::TextType TextLayer::GetTextTypeFromVariable() const {
    Xml::Variable* type = Xml::FindVariable(mData->variables, Xml::VariableType::TextType);
    // A layer without the variable, or with an empty one, belongs to no variant and is shown for
    // both.
    if (!type || type->value.empty()) return TextType::AlwaysVisible;
    const int number = type->Get<int>();
    return number == 0 ? TextType::NormalText : static_cast<TextType>(number);
}

void TextLayer::SetActive(bool aIsActive) {
    const bool isOnGame = GetPage() && !GetPage()->GetGameType().empty();
    // The setting that hides texts spares pages with a game, which may need their words.
    const bool isHidden = Config::Instance && Config::Instance->mHideTextLayers && !isOnGame;
    Layer::SetActive(aIsActive && !isHidden);
    mIsVariantShown = true;
    ResetScrollingAtEndOfFrame();
    if (!IsActive() || !GetPage() || isOnGame) return;

    const bool hasSyllables = Book::Instance && Book::UseSyllabication();
    const TextType type = GetTextTypeFromVariable();
    // With syllabication on, a NormalText layer is hidden here and a SyllableText layer stays;
    // without it, the other way round.
    const bool isAsked = type == (hasSyllables ? TextType::SyllableText : TextType::NormalText);
    if (type != TextType::AlwaysVisible && !isAsked) Show(false);
}

void TextLayer::UpdateVisibilityByType(TextType aType) {
    if (!IsActive() || !GetPage() || !GetPage()->IsPlaying()) return;
    const TextType type = GetTextTypeFromVariable();
    const bool isAsked = type == aType || type == TextType::AlwaysVisible;
    // Acts only on a change of variant, so that an alpha set elsewhere isn't overwritten on each
    // call.
    if (isAsked != mIsVariantShown) Show(isAsked);  // a game may have faded it
    if (!isAsked) ClearHighlight();
}

// The layer stays active while its variant isn't asked for.
void TextLayer::Show(bool aIsShown) {
    mIsVariantShown = aIsShown;
    GetCanvasGroup().SetAlpha(aIsShown ? 1 : 0);
    GetCanvasGroup().SetInteractable(aIsShown);
    GetCanvasGroup().SetBlockingPointers(aIsShown);
}

// Scrolling

bool TextLayer::CanExpand() const { return mScrollRect->CanResize(); }
void TextLayer::SetCanExpand(bool aCanExpand) { mScrollRect->SetCanResize(aCanExpand); }

float TextLayer::GetTextHeight() const {
    // Arabic text takes its height from the measures of its picture, and counts as 0 high without
    // them, so it never scrolls then.
    if (!mIsArabic) return mTextComponent->GetRect().GetHeight();
    return mArabicMeasures ? mArabicMeasures->GetTextHeight() : 0;
}

// A game couldn't be won if one of its words only grew under the finger.
void TextLayer::UpdateScrolling() {
    const bool isDragged = GetInteractionType() == InteractType::DragAndDrop &&
                           (GetPage()->HasGame() || (IsInteractionEnabled() && !CanExpand()));
    // A text 300 high in a layer 200 high scrolls; one of exactly 200 doesn't.
    mScrollRect->SetEnabled(!isDragged && GetRect().GetHeight() < GetTextHeight());
}

void TextLayer::StopScrolling() {
    // Must come before the scroll view is disabled: from then on `OnEndDrag` goes to the base
    // class and no longer ends the interaction begun by scrolling.
    if (mScrollRect->IsEnabled()) StopInteraction();  // the end of a drag that scrolls would go unnoticed
    mScrollRect->SetEnabled(false);
}

void TextLayer::ResetScrollingAtEndOfFrame() {
    if (mData && GetObject().IsActiveInTree()) StartRoutine(ResetScrolling(this));
}

Routine TextLayer::ResetScrolling(Ref<TextLayer> aLayer) {
    co_await EndOfFrame();
    ScrollView& view = *aLayer->mScrollRect;
    if (view.GetContent()) view.GetContent()->SetAnchoredPosition({});
    view.StopMovement();
    view.movement = ScrollView::Movement::Elastic;
}

// Dragging: what scrolls isn't dragged.

void TextLayer::SetInteractionEnabled(bool aIsEnabled) {
    Layer::SetInteractionEnabled(aIsEnabled);
    if (aIsEnabled && GetInteractionType() == InteractType::DragAndDrop) StopScrolling();
}

void TextLayer::SetInteractionType(InteractType aType) {
    Layer::SetInteractionType(aType);
    if (aType == InteractType::DragAndDrop) StopScrolling();
}

void TextLayer::OnBeginDrag(const PointerEvent& aPointer) {
    if (!mScrollRect->IsEnabled()) return Layer::OnBeginDrag(aPointer);
    // The base class isn't told of a drag that scrolls, so the flag is set here; `OnEndDrag` has
    // it ended at the end of the frame.
    mIsInteracing = true;
}

void TextLayer::OnDrag(const PointerEvent& aPointer) {
    if (!mScrollRect->IsEnabled()) Layer::OnDrag(aPointer);
}

void TextLayer::OnEndDrag(const PointerEvent& aPointer) {
    if (!mScrollRect->IsEnabled()) return Layer::OnEndDrag(aPointer);
    StopInteractionAtEndOfFrame();
}
