/*
 * Sets up the button of one page in the list, and gives it a new look whenever a page opens. Setup
 * finds out once whether the page is a game and whether that is a voice recording. OnPageLoaded
 * combines this with the index of the open page to choose the colours, the picture or number, and
 * whether the button can be clicked.
 */
#include "reader/controls/PageListItem.h"

#include "book_runtime/player/Book.h"
#include "book_runtime/player/Config.h"
#include "draw/Image.h"
#include "reader/parts/Parts.h"
#include "scene/ComponentType.h"
#include "text/Text.h"
#include "ui/Button.h"

REGISTER_COMPONENT(PageListItem);

void PageListItem::Colors::Describe(Fields& fields) {
    fields("imageNormal", imageNormal)("imageActive", imageActive);
    fields("textNormal", textNormal)("textActive", textActive);
}

void PageListItem::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("button", mButton)("image", mImage)("icon", mIcon)("text", mText);
    fields("colors", mColors)("gameColors", mGameColors);
    fields("gameSprite", mGameSprite)("voiceRecordingSprite", mVoiceRecordingSprite);
    fields("inactiveVoiceRecordingSprite", mInactiveVoiceRecordingSprite);
}

void PageListItem::OnCreate() {
    mButton->onClick.Add(*this, [this] { EventClicked(mPageIndex); });
}

void PageListItem::Setup(int aIndex, bool aInteractable) {
    mPageIndex = aIndex;
    mIsInteractable = aInteractable;
    mText->SetText(std::to_string(aIndex + 1));
    const auto page = Book::Instance ? Book::Instance->GetPageData(aIndex) : nullptr;
    // A page counts as a game only if the configuration has a prefab for its type. Without a book,
    // page data or configuration it gets the look of an ordinary page.
    mIsGame = page && !page->gametype.empty() && Config::Instance &&
              Config::Instance->GetGamePrefab(page->gametype);
    mIsVoiceRecording = mIsGame && page->gametype == "voicerecording";
    // No page has the index -1, so the button starts as that of a page that isn't open.
    OnPageLoaded(-1);
}

void PageListItem::OnPageLoaded(int aIndex) {
    const bool isCurrent = aIndex == mPageIndex;
    // The flag is read here alone, so a change of it shows at the next call.
    const bool isClosed = mIsVoiceRecording && !mIsVoiceRecordingEnabled;
    mButton->SetInteractable(mIsInteractable && !isCurrent && !isClosed);

    const Colors& colors = mIsGame ? mGameColors : mColors;
    Color ground = isCurrent ? colors.imageActive : colors.imageNormal;
    Color ink = isCurrent ? colors.textActive : colors.textNormal;
    if (isClosed) ground.a = ink.a = 0.5f;
    mImage->SetColor(ground);
    mText->SetColor(ink);
    mIcon->SetColor(ink);

    // A closed recording keeps its picture even while its page is open; other games then show
    // their number.
    const bool showsPicture = isClosed || (mIsGame && !isCurrent);
    mIcon->SetSprite(isClosed            ? mInactiveVoiceRecordingSprite
                     : mIsVoiceRecording ? mVoiceRecordingSprite
                                         : mGameSprite);
    Parts::Show(mIcon, showsPicture);
    Parts::Show(mText, !showsPicture);
}
