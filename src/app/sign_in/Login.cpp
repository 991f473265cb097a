/*
 * Keeps one form visible at a time by treating titles, backgrounds and forms as parallel lists
 * with a common index. Enabling the screen chooses the first title, and later choices take the
 * same path. Registration runs as a chain of events: a passed parental gate opens the privacy
 * policy, and an accepted policy opens the form for the mobile number. A refusal at either step
 * opens nothing.
 */
#include "app/registration/ParentalGate.h"
#include "app/registration/PrivacyPolicy.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "text/Text.h"

// The sign-in screen: shows one of its forms, and leads a new family through the gate and the policy.
class Login : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("colorActiveCategory", mColorActiveCategory)("colorInactiveCategory", mColorInactiveCategory);
        f("categoryTexts", mCategoryTexts)("categoryFilledBackgrounds", mCategoryFilledBackgrounds);
        f("categoryForms", mCategoryForms);
        f.Operation("OnCategoryChanged", &Login::OnCategoryChanged);
        f.Operation("RegisterParentalEventFinished", &Login::RegisterParentalEventFinished);
    }

protected:
    void OnCreate() override { PrivacyPolicy::EventFinished.Add(this, &Login::OnPrivacyPolicyClosed); }

    void OnEnable() override {
        if (!mCategoryTexts.empty()) OnCategoryChanged(mCategoryTexts.front().Get());
    }

private:
    // Titles are compared by pointer, so a text that is not in the list leaves every title
    // inactive and hides the forms.
    void OnCategoryChanged(Text* title) {
        for (std::size_t i = 0; i < mCategoryTexts.size(); ++i) {
            const bool isChosen = mCategoryTexts[i].Get() == title;
            mCategoryTexts[i]->SetColor(isChosen ? mColorActiveCategory : mColorInactiveCategory);
            // The other lists may be shorter than the titles. With three titles and two forms,
            // choosing the third title hides both forms and shows none.
            if (i < mCategoryFilledBackgrounds.size()) mCategoryFilledBackgrounds[i]->SetActive(isChosen);
            if (i < mCategoryForms.size()) mCategoryForms[i]->SetActive(isChosen);
        }
    }

    void RegisterParentalEventFinished() {
        // Clearing first keeps repeated visits to the gate from piling up listeners, which would
        // open the policy once for each.
        ParentalGate::ClearEventFinished();
        ParentalGate::EventFinished.Add(this, &Login::OnParentalGateClosed);
    }

    void OnParentalGateClosed(bool isPassed) {
        if (isPassed) PresenterNavigator::OpenScreen("PrivacyPolicy");
    }

    void OnPrivacyPolicyClosed(bool isAccepted) {
        if (isAccepted) PresenterNavigator::OpenScreen("RegistrationFormMobileNumber");
    }

    Color mColorActiveCategory;
    Color mColorInactiveCategory;
    std::vector<Ref<Text>> mCategoryTexts;
    std::vector<Ref<SceneObject>> mCategoryFilledBackgrounds;  // both in the order of the titles
    std::vector<Ref<SceneObject>> mCategoryForms;
};

REGISTER_COMPONENT(Login);
