/*
 * Draws one calendar cell from a Day that is worked out elsewhere, and declares the side piece,
 * which has only a container to switch. ApplyDay keeps the Day it was given, so that GetDay can
 * tell the calendar afterwards how the cell is bound to its neighbours.
 */
#include "dashboard/calendar/ReadingHistoryDay.h"

#include "draw/Image.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"

REGISTER_COMPONENT(ReadingHistoryDay);
REGISTER_COMPONENT(ReadingHistorySide);

void ReadingHistoryDay::Describe(Fields& f) {
    Component::Describe(f);
    f("content", content)("dayText", dayText)("fillContainer", fillContainer)("fillImage", fillImage);
    f("fullFillImage", fullFillImage)("starsContainer", starsContainer);
    f("leftBindContainer", leftBindContainer)("rightBindContainer", rightBindContainer);
    f("textDefaultColor", textDefaultColor)("textFutureColor", textFutureColor);
    f("dayOfMonth", mDay.dayOfMonth)("fill", mDay.fill)("isFuture", mDay.isFuture);
    f("leftBind", mDay.leftBind)("rightBind", mDay.rightBind);
}

void ReadingHistoryDay::ApplyDay(const Day& day) {
    // Stored before the early return, so that an emptied cell doesn't report the binds of the
    // month shown before.
    mDay = day;
    content->SetActive(day.dayOfMonth > 0);
    if (day.dayOfMonth <= 0) return;
    dayText->SetText(std::to_string(day.dayOfMonth));
    dayText->SetColor(day.isFuture ? textFutureColor : textDefaultColor);
    fillContainer->SetActive(!day.isFuture);
    fillImage->SetFillAmount(day.fill);
    fullFillImage->SetActive(day.fill >= 1);
    // The stars mark the end of a linked run: a full day that isn't bound to the next one.
    starsContainer->SetActive(day.fill >= 1 && !day.rightBind);
    leftBindContainer->SetActive(day.leftBind);
    rightBindContainer->SetActive(day.rightBind);
}

void ReadingHistorySide::Describe(Fields& f) {
    Component::Describe(f);
    f("bindContainer", bindContainer);
}
