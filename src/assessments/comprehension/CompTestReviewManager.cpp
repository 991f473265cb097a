/*
 * Resets the review each time it is enabled, so that it does not reopen where it was left, and
 * leads back to one of the accepted screens. The panels and the scroll view may each be unset.
 */
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "ui/ScrollView.h"

// Has the review of a test begin at its welcome panel, and finds the way back.
class CompTestReviewManager : public Component, public INameHolder {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("welcomeUI", mWelcomeUI)("reviewUIReal", mReviewUIReal)("contentScroll", mContentScroll);
        f("acceptedBackScreens", mAcceptedBackScreens);
        f.Operation("BackToOriginalScreen", &CompTestReviewManager::BackToOriginalScreen);
    }

    // Reports each screen name held here. A new field with such names has to be added.
    void TellNames(NameCheck& check) const override {
        for (const std::string& screen : mAcceptedBackScreens) check.Screen(screen);
    }

protected:
    void OnEnable() override {
        if (mWelcomeUI) mWelcomeUI->SetActive(true);
        if (mReviewUIReal) mReviewUIReal->SetActive(false);
        if (mContentScroll) mContentScroll->SetVerticalPosition(1);
    }

private:
    void BackToOriginalScreen() {
        // `at(0)` throws on an empty list, so whatever `Describe` fills in must keep at least one
        // name.
        PresenterNavigator::OpenBackScreen(mAcceptedBackScreens, mAcceptedBackScreens.at(0));
    }

    Ref<SceneObject> mWelcomeUI;
    Ref<SceneObject> mReviewUIReal;
    Ref<ScrollView> mContentScroll;
    PresenterNavigator::Names mAcceptedBackScreens{"Dashboard"};  // the first is the fallback
};

REGISTER_COMPONENT(CompTestReviewManager);
