#pragma once

#include "base/Color.h"
#include "scene/Component.h"

class Image;
class Text;

// One cell of the reading calendar.
class ReadingHistoryDay : public Component {
public:
    struct Day {
        int dayOfMonth = -1;  // for a cell outside the month
        float fill = 0;       // the share of the day's goal
        bool isFuture = false;
        bool leftBind = false;  // a streak links it to the day before
        bool rightBind = false;
    };

    void Describe(Fields& f) override;

    void ApplyDay(const Day& day);
    const Day& GetDay() const { return mDay; }

private:
    Ref<SceneObject> content, fillContainer, fullFillImage, starsContainer;
    Ref<SceneObject> leftBindContainer, rightBindContainer;
    Ref<Text> dayText;
    Ref<Image> fillImage;
    Color textDefaultColor, textFutureColor;
    Day mDay;
};

// Carries a streak over the edge of the calendar, before Monday or after Sunday.
class ReadingHistorySide : public Component {
public:
    Ref<SceneObject> bindContainer;

    void Describe(Fields& f) override;
};
