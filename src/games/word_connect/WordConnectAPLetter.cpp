/*
 * Shows one chosen letter and reports the state of the drag to an animator. Init sets pictures,
 * font and colour from the game data; afterwards OnDragStart puts in a letter, and one of the two
 * end methods tells how the word turned out. The letter's text stays in place at the end.
 */
#include "games/word_connect/WordConnectAPLetter.h"

#include "animation/Animator.h"
#include "base/Utf16.h"
#include "draw/Image.h"
#include "games/word_connect/WordConnectData.h"
#include "scene/ComponentType.h"
#include "text/Text.h"

REGISTER_COMPONENT(WordConnectAPLetter);

void WordConnectAPLetter::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("animator", animator)("filledBackground", bgActive)("text", textActive)("emptyBackground",
                                                                                   bgInactive);
}

void WordConnectAPLetter::Init(const WordConnectData& aData) {
    aData.apLetterBg.Show(bgActive.Get());
    aData.apiLetterBg.Show(bgInactive.Get());
    textActive->SetText(" ");
    textActive->SetFont(FindGameFont(aData.apLetterTextFont));
    textActive->SetColor(aData.apLetterTextColor);
}

void WordConnectAPLetter::Show() {
    if (animator) animator->SetBool("start", true);
}

void WordConnectAPLetter::OnDragStart(char16_t aLetter) {
    // One UTF-16 unit makes the whole text, so a character that needs two can't be shown.
    textActive->SetText(ToUtf8(std::u16string(1, aLetter)));
    SetBools(true, false, false);
}

void WordConnectAPLetter::OnDragEndSuccess() { SetBools(false, true, false); }
void WordConnectAPLetter::OnDragEndFail() { SetBools(false, false, true); }

// Callers set one of the three and clear the others, so that the animator doesn't see two states
// at once.
void WordConnectAPLetter::SetBools(bool isDragStart, bool isDragEndSuccess, bool isDragEndFail) {
    if (!animator) return;
    animator->SetBool("skip", false);
    animator->SetBool("dragStart", isDragStart);
    animator->SetBool("dragEndSuccess", isDragEndSuccess);
    animator->SetBool("dragEndFail", isDragEndFail);
}
