/*
 * Builds a text layer from its book record and keeps its look in step with the record's variables.
 * Loading fills the text, style, alignment and background, then chooses between the live text and,
 * for right-to-left texts, a picture with measured characters. Later changes arrive through
 * UpdateFromVariable, which redoes just the part of the look that the variable touches. The layer
 * listens to its page to start and stop scrolling, and to its text component to place the
 * highlight anew after each layout.
 */
#include "book_runtime/text/TextLayer.h"

#include "book_runtime/player/Book.h"
#include "book_runtime/player/Config.h"
#include "book_runtime/player/Page.h"
#include "book_runtime/player/ResourceHandler.h"
#include "book_runtime/screen_fit/ScrollingExpandable.h"
#include "book_runtime/text/MaskableHighlight.h"
#include "book_runtime/text/SizeTags.h"
#include "book_runtime/text/TextVariables.h"
#include "book_runtime/text/WordTooltipController.h"
#include "draw/Image.h"
#include "draw/RawImage.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(TextLayer);

using Xml::VariableType;

void TextLayer::Describe(Fields& fields) {
    Layer::Describe(fields);
    fields("scrollView", mScrollRect)("content", mContent)("text", mTextComponent)("highlight", mHighlight);
    fields("arabicContent", mArabicContent)("arabicImage", mArabicImage)("arabicHighlight", mArabicHighlight);
    fields("background", mImageBackground)("underlines", mTooltipsTransform);
    fields("underlineTemplate", mTooltipTemplate);
    fields("minScrollSpeed", mMinScrollSpeed)("maxScrollSpeed", mMaxScrollSpeed);
    fields.Value("highlightStart", &TextLayer::GetHighlightStart)
        .Value("highlightEnd", &TextLayer::GetHighlightEnd)
        .Value("isHighlightEnabled", &TextLayer::IsHighlightEnabled);
}

void TextLayer::OnCreate() {
    Layer::OnCreate();
    // Taken before UpdateGeometry first recolours the mark, because GetMarkColor falls back on
    // this colour when the record gives none.
    mDefaultHighlightColor = mHighlight->GetColor();
    // The bands are computed from the layout, so they have to be found again whenever it changes.
    mTextComponent->onLaidOut.Add(this, &TextLayer::UpdateGeometry);
}

void TextLayer::OnEnable() { ResetScrollingAtEndOfFrame(); }

// Loading

void TextLayer::Load(Page* aPage, std::shared_ptr<Xml::Layer> aData) {
    Layer::Load(aPage, std::move(aData));
    // Comes before the text and the style are read, since it can rewrite the variables of both.
    TakeSizeFromMarkup();
    if (const std::string text = GetText(); !text.empty()) mTextComponent->SetText(text);
    LoadStyle();
    SetAlignment(GetAlignment());
    // Applied only when the book has this variable; otherwise the component keeps its own setting.
    if (HasVariable(VariableType::AlignByGeometry)) UpdateLook(VariableType::AlignByGeometry);
    UpdateLook(VariableType::CanExpand);
    mIsArabic = GetVariableValue<bool>(VariableType::IsArabic);
    LoadTextBackground();

    aPage->EventPagePlay.Add(this, &TextLayer::OnPagePlay);
    aPage->EventPageResume.Add(this, &TextLayer::UpdateScrolling);
    aPage->EventPagePause.Add(this, &TextLayer::StopScrolling);
    aPage->EventPageStop.Add(this, &TextLayer::OnPageStop);
    StopScrolling();
    // Needs mIsArabic from above to choose which content is shown and scrolled.
    LoadArabicContentIfNeeded();
    // The book says so again when the page has loaded; until then it is seen already.
    mWordTooltipsEnabled = !mIsArabic && !(Book::Instance && Book::IsNarrationEnabled());
}

// Moves a size given in the text into the font size variable: "<size=60>Hello</size>" leaves the
// text "Hello" and the size "60". The first tag decides for the whole text, and a text without an
// opening size tag is left alone.
void TextLayer::TakeSizeFromMarkup() {
    const std::string text = GetText();
    const std::string plain = RemoveSizeTags(text);
    if (plain == text) return;
    SetVariableValue(VariableType::Text, plain, true);
    SetVariableValue(VariableType::FontSize, GetTagValue(text, "size"), true);
}

void TextLayer::LoadResource(const std::string&, int) {
    // Set before the call below, which can reach LoadFinished before it returns.
    mIsLoading = true;
    mIsLoaded = false;
    LoadArabicContentIfNeeded();
}

// Shows the live text or prepares the picture in its place, and hands the chosen content to the
// scroll view. The picture's content stays hidden until ShowArabicContent has both the texture and
// the measures.
void TextLayer::LoadArabicContentIfNeeded() {
    mContent->GetObject().SetActive(!mIsArabic);
    mArabicContent->GetObject().SetActive(false);
    mScrollRect->SetContent(mIsArabic ? mArabicContent.Get() : mContent.Get());
    const std::string picture = mIsArabic ? GetResourceGuid(ArabicResourceIndex) : "";
    // With no picture to wait for, loading is finished at once.
    if (picture.empty() || !ResourceHandler::Instance) return LoadFinished();
    const auto answer = [this](const std::string&, std::shared_ptr<Texture> texture) {
        ShowArabicContent(std::move(texture));
        LoadFinished();
    };
    ResourceHandler::Instance->LoadImage(*this, picture, answer, true);
}

// Places the picture and its highlight by the measures that came with it. Texture and measures are
// of use only together: if either is missing, the content stays hidden and mArabicMeasures is
// empty, which UpdateGeometry takes as no bands.
void TextLayer::ShowArabicContent(std::shared_ptr<Texture> aTexture) {
    mArabicMeasures = TextMeasuresAdapter::Read(GetVariableValue<std::string>(VariableType::ArabicMeasures));
    if (!aTexture) mArabicMeasures.reset();
    mArabicContent->GetObject().SetActive(mArabicMeasures.has_value());
    if (!mArabicMeasures) return;

    // The picture's padding stands out of the content.
    const Vec2 size = aTexture->GetRect().Size();
    // Both parts get the same size and position, so that bands computed from the picture's pixels
    // fall on its letters.
    for (RectTransform* part : {&mArabicImage->GetRect(), &mArabicHighlight->GetRect()}) {
        part->SetSize(size);
        part->SetAnchoredPosition({0, mArabicMeasures->GetOffsetToTextTop()});
    }
    const float padding = static_cast<float>(mArabicMeasures->pagePadding) * 0.5f;
    // Half of the page padding is taken off the width: a picture 1000 wide with a padding of 40
    // gives a content 980 wide.
    mArabicContent->SetSize({size.x - padding, mArabicMeasures->GetTextHeight()});
    mArabicContent->SetAnchoredPosition({});
    mArabicImage->SetTexture(std::move(aTexture));
    mArabicImage->SetColor(GetColor());
}

// Look

std::string TextLayer::GetText() { return mData ? Layer::GetText() : "NO TEXT FOUND!"; }

// Replaces the text in both the component and the record. Without a record only the component
// changes. The same text again does nothing and raises no event.
void TextLayer::SetText(const std::string& aText) {
    if (aText == GetText()) return;
    mTextComponent->SetText(aText);
    if (mData) {
        Layer::SetText(aText);
        // The timers hold character positions in the old text and would mark the wrong words in
        // the new one.
        mData->texttimers.clear();
    }
    EventTextChanged();
}

Color TextLayer::GetColor() const { return mTextComponent->GetColor(); }

void TextLayer::SetColor(Color aColor) {
    mTextComponent->SetColor(aColor);
    mArabicImage->SetColor(aColor);
}

Align TextLayer::GetAlignment() const { return mTextComponent->GetStyle().align; }

void TextLayer::SetAlignment(Align aAlignment) {
    mTextComponent->SetAlign(aAlignment);
    // The whole division by 3 gives the row, 0 to 2, and so the heights 1, 0.5 and 0: an alignment
    // of 4 is in row 1 and gives 0.5.
    const float height = 1 - static_cast<float>(static_cast<int>(aAlignment) / 3) / 2;  // 1 is the top
    mContent->SetAnchors({0, height}, {1, height});
    // Pivot and anchors share one height, so a text aligned to the top grows downwards and one
    // aligned to the bottom grows upwards.
    mContent->SetPivot({0.5f, height});
    mContent->SetAnchoredPosition({});
    mScrollRect->movement = ScrollView::Movement::Clamped;
    ResetScrollingAtEndOfFrame();
}

bool TextLayer::IsAlignedByGeometry() const { return mTextComponent->GetStyle().isAlignedByInk; }
void TextLayer::SetAlignedByGeometry(bool aIsAligned) { mTextComponent->SetAlignedByInk(aIsAligned); }

void TextLayer::UpdateFromVariable(VariableType aType) {
    Layer::UpdateFromVariable(aType);
    UpdateLook(aType);
}

// Applies one variable to the look. The four variables of the style share one way, as LoadStyle
// reads the style as a whole; a type without a case changes nothing here.
void TextLayer::UpdateLook(VariableType aType) {
    switch (aType) {
        case VariableType::Text:
            return mTextComponent->SetText(GetText());
        case VariableType::HighlightColor:
            return SetHighlightColor(GetVariableValue<Color>(aType));
        case VariableType::TextFont:
        case VariableType::FontSize:
        case VariableType::FontStyle:
        case VariableType::LineSpacing:
            return LoadStyle();
        case VariableType::TextAlignment:
            return SetAlignment(ReadTextStyle(*this, {}).align);
        case VariableType::AlignByGeometry:
            return SetAlignedByGeometry(GetVariableValue<bool>(aType));
        case VariableType::CanExpand:
            return SetCanExpand(GetVariableValue<bool>(aType));
        case VariableType::TextBackgroundInt:
        case VariableType::TextBackgroundColor:
        case VariableType::TextBackgroundBorder:
            return LoadTextBackground();
        default:
            return;
    }
}

void TextLayer::LoadStyle() {
    mTextComponent->SetStyle(ReadTextStyle(*this, mTextComponent->GetStyle()));
    // The spacing belongs to the font, which may just have changed.
    LoadHighlightSpacing();
}

void TextLayer::LoadHighlightSpacing() {
    const auto font = GetVariableValue<std::string>(VariableType::TextFont);
    const FontData* data = Config::Instance ? Config::Instance->GetFontData(font) : nullptr;
    // Without a config or an entry for the font, the bands get no extra height.
    mHighlightSpacing = data ? data->mHighlightSpacing : Vec2();
}

void TextLayer::ResetTransform() {
    Layer::ResetTransform();
    if (!mData) return;
    // Colours go back to the record's values too, since an animation can have changed the
    // background's.
    SetColor(GetVariableValue<Color>(VariableType::Color));
    SetBackgroundColor(GetVariableValue<Color>(VariableType::TextBackgroundColor));
}

void TextLayer::SetAnimationTime(float aTime) {
    Layer::SetAnimationTime(aTime);
    const bool isAnimated =
        mAnimation && (mAnimation->HasProperty(Xml::LayerAnimationProperty::TextBGColor) ||
                       mAnimation->HasProperty(Xml::LayerAnimationProperty::TextBGOpacity));
    // A background that is not animated is left alone, so that a colour set from elsewhere is not
    // overwritten at each step.
    if (!isAnimated) return;
    const Color color = GetVariableValue<Color>(VariableType::TextBackgroundColor);
    SetBackgroundColor(mAnimation->GetAnimationColor(Xml::LayerAnimation::TextBackground, color, aTime));
}

// Background

void TextLayer::LoadTextBackground() {
    if (!mImageBackground) return;
    const int number = GetVariableValue<int>(VariableType::TextBackgroundInt);
    SetBackgroundVisible(number > 0);
    // Zero or less means no background; the image is hidden and the other variables are not read.
    if (number <= 0) return;
    const auto sprite = Config::Instance ? Config::Instance->GetTextBackground(number) : nullptr;
    mImageBackground->SetSprite(sprite);
    // Slicing needs a border in the sprite, so one without it is drawn as a plain filled image.
    mImageBackground->SetType(sprite && sprite->border != Margins() ? Image::Type::Sliced
                                                                    : Image::Type::Filled);
    SetBackgroundColor(GetVariableValue<Color>(VariableType::TextBackgroundColor));
    const auto border = static_cast<float>(GetVariableValue<int>(VariableType::TextBackgroundBorder));
    // A border of 10 moves each edge 10 units outwards from the anchors.
    mImageBackground->GetRect().SetOffsets({-border, -border}, {border, border});
}

Color TextLayer::GetBackgroundColor() const {
    return mImageBackground ? mImageBackground->GetColor() : Color();
}
void TextLayer::SetBackgroundColor(Color aColor) {
    if (mImageBackground) mImageBackground->SetColor(aColor);
}
bool TextLayer::IsBackgroundVisible() const {
    return mImageBackground && mImageBackground->GetObject().IsActive();
}
void TextLayer::SetBackgroundVisible(bool aIsVisible) {
    if (mImageBackground) mImageBackground->GetObject().SetActive(aIsVisible);
}
