#pragma once

#include "base/Event.h"

// The reader's choices, one set for the whole program. Highlight and page turning can be on only while
// narration is, and come back with it. Others load and store the values.
namespace BookSettings {

using BoolCallback = Event<bool>;

bool GetNarration();
void SetNarration(bool aIsOn);
BoolCallback& OnEnableNarration();

bool GetTextHighlight();
void SetTextHighlight(bool aIsOn);
BoolCallback& OnEnabaleHighlight();

bool GetSyllabication();
void SetSyllabication(bool aIsOn);
BoolCallback& OnChangeSyllabication();

bool GetResumeReading();
void SetResumeReading(bool aIsOn);
BoolCallback& OnChangeResumeReading();

bool GetTurnPage();
void SetTurnPage(bool aIsOn);
BoolCallback& OnChangeTurnPage();

bool GetGameNarration();
void SetGameNarration(bool aIsOn);
BoolCallback& OnChangeGameNarration();

// What highlight and page turning go back to when narration is switched on again.
bool GetTextHighlightOriginalVal();
void SetTextHighlightOriginalVal(bool aIsOn);
BoolCallback& OnChangeHighlightOriginalVal();
bool GetTurnPageOriginalVal();
void SetTurnPageOriginalVal(bool aIsOn);
BoolCallback& OnChangeTurnPageOriginalVal();

// From the moment the stored values were loaded, the rules that remember and restore are in force.
void SetOriginalValuesLoaded(bool aAreLoaded);

}  // namespace BookSettings
