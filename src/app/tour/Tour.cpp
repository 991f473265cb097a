// The way into the tour of the app, and out of it again.
#include "scene/ComponentType.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "session/Restrictions.h"
#include "session/Users.h"
#include "ui/ScrollSnap.h"
#include "ui_kit/sound/PlayInterfaceSound.h"

// Ends a tour.
class DetectSlideshowEnd : public Component {
public:
    // Shared by both components: the redirecter writes it before a tour opens, and the end of the
    // tour reads it. Nothing here clears it, so it keeps the screen noted last. Empty stands for
    // no known screen.
    static inline std::string returnScreen;

    void Describe(Fields& f) override {
        Component::Describe(f);
        f("scrollSnap", scrollSnap)("nextButtonInterfaceSound", nextButtonInterfaceSound);
        f.Operation("Detect", &DetectSlideshowEnd::Detect);
        f.Operation("ImmediateReturn", &DetectSlideshowEnd::ImmediateReturn);
    }

    void Detect() {
        // Panels count from 0: with 5 of them, only panel 4 ends the tour, and on the ones before
        // it the call does nothing.
        if (scrollSnap->GetCurrentPanel() == scrollSnap->GetPanelCount() - 1) ImmediateReturn();
    }

    void ImmediateReturn() {
        if (nextButtonInterfaceSound) nextButtonInterfaceSound->Play();
        PresenterNavigator::OpenScreen(returnScreen.empty() ? "Login" : returnScreen);
    }

private:
    Ref<ScrollSnap> scrollSnap;
    Ref<PlayInterfaceSound> nextButtonInterfaceSound;
};

// Opens the tour that is meant for the active user.
class AppIntroRedirecter : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f.Operation("ProvideRequiredIntro", &AppIntroRedirecter::ProvideRequiredIntro);
    }

    void ProvideRequiredIntro() {
        // Leaves before the return screen is touched, so a refused call changes nothing.
        if (!Restrictions::IsFeaturesAvailable()) return;
        const PresenterScreen* screen = PresenterNavigator::GetActivePresenterScreen();
        // Noted before the tour opens, because afterwards the active screen would no longer be the
        // one to go back to.
        DetectSlideshowEnd::returnScreen = screen ? screen->GetName() : "";
        PresenterNavigator::OpenScreen(GetTour(Users::GetActive()));
    }

private:
    static bool HasSchool(const Model::Child& child) {
        return child.studentDatas && !child.studentDatas->empty();
    }

    // The order decides: a missing user is caught before the role checks, and whoever is neither
    // child nor teacher gets the tour for parents.
    static const char* GetTour(const Record<Model::User>& user) {
        if (!user) return "AppIntroSlideshow";
        if (const auto child = Users::AsChild(user))
            return HasSchool(*child) ? "FeaturesStudent" : "FeaturesChild";
        return Users::IsTeacher(user) ? "FeaturesTeacher" : "FeaturesParent";
    }
};

REGISTER_COMPONENT(DetectSlideshowEnd);
REGISTER_COMPONENT(AppIntroRedirecter);
