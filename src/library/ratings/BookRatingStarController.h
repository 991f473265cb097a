#pragma once

#include "scene/Component.h"

class StringPresenter;

// Five stars to touch. They show the active user's rating of a book, and send a new one.
class BookRatingStarController : public Component {
public:
    Ref<SceneObject> bookRatingStars;
    Ref<StringPresenter> bookIdPresenter;
    Ref<SceneObject> successPanel;  // thanks, once the service has taken the rating

    void Describe(Fields& f) override;

    void SelectStarRateOption(int index);
    void LockStarDisplayOnSubmit() { mIsStarDisplayLocked = true; }
    int GetStars() const { return mStars; }

protected:
    void OnCreate() override;
    void OnDisable() override { mIsSending = false; }

private:
    void OnScreenLoaded();
    void OnRatingsArrived();
    void ShowStars(int count);
    Routine Send(std::string bookId, int stars);
    std::string GetBookId() const;

    bool mIsStarDisplayLocked = false;
    bool mIsSending = false;
    int mStars = 0;
};
