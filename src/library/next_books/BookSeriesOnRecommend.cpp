/*
 * Runs a timer that stays idle until InitCounter is called. That call reads once whether there is
 * a next book and fills up the time; each frame then takes off what has passed and renews the
 * text, until the event is raised.
 */
#include <algorithm>
#include <cstdio>

#include "base/Clock.h"
#include "base/Event.h"
#include "scene/ComponentType.h"
#include "screens/framework/presenters/ValuePresenters.h"
#include "text/Text.h"

// Counts down to the next book of a series or playlist, and then starts it.
class BookSeriesOnRecommend : public Component {
public:
    Ref<BoolPresenter> hasNextBookPresenter;
    Ref<Text> countdownText;
    float countDownInterval = 30;
    Event<> onTimeUp;

    void Describe(Fields& f) override {
        Component::Describe(f);
        f("hasNextBookPresenter", hasNextBookPresenter)("countdownText", countdownText);
        f("countDownInterval", countDownInterval)("onTimeUp", onTimeUp);
        f.Operation("InitCounter", &BookSeriesOnRecommend::InitCounter);
    }

    void InitCounter() {
        // A further call starts the count from the full interval again, or stops it if there is no
        // next book by then.
        mIsCounting = hasNextBookPresenter && hasNextBookPresenter->GetValue();
        mTimeLeft = countDownInterval;
        ShowTime();
    }

protected:
    void OnFrame() override {
        if (!mIsCounting) return;
        if (mTimeLeft <= 0) {
            // Cleared before the event is raised, so the event comes once per count, and a
            // listener that calls InitCounter keeps the count it has started.
            mIsCounting = false;
            return onTimeUp();
        }
        mTimeLeft -= Clock::GetDelta();
        ShowTime();
    }

private:
    void ShowTime() {
        // The fraction is cut off, so 29.9 shows as 00:29 and the last second as 00:00. A long
        // final frame can take the time below zero, which is held at 0.
        const int seconds = std::max(static_cast<int>(mTimeLeft), 0);
        char text[16];
        // 90 seconds give 01:30. Minutes start again from 0 after an hour, which keeps the text at
        // five characters.
        std::snprintf(text, sizeof text, "%02d:%02d", seconds / 60 % 60, seconds % 60);
        if (countdownText) countdownText->SetText(text);
    }

    float mTimeLeft = 0;
    bool mIsCounting = false;
};

REGISTER_COMPONENT(BookSeriesOnRecommend);
