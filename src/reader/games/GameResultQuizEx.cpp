#include "book_runtime/player/Book.h"
#include "games/quiz/ItemQuizResult.h"
#include "reader/games/GameResultQuiz.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/layout/IMobileRefreshEvent.h"
#include "screens/layout/Mobile.h"
#include "text/Text.h"
#include "ui/ScrollSnap.h"

// The book screen's window for a quiz. A phone has room for one row at a time.
class GameResultQuizEx : public GameResultQuiz, public IMobileRefreshEvent {
public:
    void Describe(Fields& fields) override {
        GameResultQuiz::Describe(fields);
        fields("itemRootMobile", mItemRootMobile)("mobileScrollSnap", mMobileScrollSnap);
        fields("textCorrectAnswers", mTextCorrectAnswers);
    }

    void Load(Page* aPage) override {
        GameResultQuiz::Load(aPage);
        if (mTextCorrectAnswers) ShowScoreLabel(*mTextCorrectAnswers);
    }

    // With each opening, and when the window changes its shape.
    void OnMobileRefresh() override {
        SceneObject& root = Mobile::IsMobile() ? *mItemRootMobile : *mItemRoot;
        for (const auto& row : mItems) row->GetObject().SetParent(root, false);
        mMobileScrollSnap->Reset();
    }

protected:
    void OnHidden() override {
        if (Book::Instance) Book::Instance->GoOnAfterGame();
    }

private:
    Ref<SceneObject> mItemRootMobile;
    Ref<ScrollSnap> mMobileScrollSnap;
    Ref<Text> mTextCorrectAnswers;
};

REGISTER_COMPONENT(GameResultQuizEx);
