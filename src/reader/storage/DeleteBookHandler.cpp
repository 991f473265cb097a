#include "animation/Animator.h"
#include "base/Clock.h"
#include "base/Files.h"
#include "base/Logging.h"
#include "data_model/providers/IAppSettingsDatabase.h"
#include "local_db/LocalData.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/binding/ListPresenter.h"
#include "screens/framework/forms/HoldClickableButton.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/presenters/ValuePresenters.h"
#include "session/Users.h"
#include "ui/Pointer.h"

// On the root of a list's book: holding it makes all of them wobble and show their delete buttons.
class DeleteBookHandler : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("animator", animator)("bookIdPresenter", bookIdPresenter);
        f.Operation("OnHoldClicked", &DeleteBookHandler::OnHoldClicked);
        f.Operation("OnDeleteClicked", &DeleteBookHandler::OnDeleteClicked);
        f.Operation("OnDeleteAnimStart", &DeleteBookHandler::OnDeleteAnimStart);
        f.Operation("OnDeleteAnimEnd", &DeleteBookHandler::OnDeleteAnimEnd);
    }

private:
    // The device's books are not for a child on a grown-up's account to delete.
    static bool MayDelete() { return !Users::GetActiveChild() || Users::AsChild(Users::GetLoggedIn()); }

    void OnHoldClicked() {
        // Who may not delete has only pressed for long, and the book opens when the finger is lifted.
        if (!MayDelete()) return GetObject().Get<HoldClickableButton>()->ToggleHoldingButton(true);
        Pointer::Cancel();  // or letting go would open the book
        GetObject().GetParent()->Send("OnDeleteAnimStart");
    }

    void OnDeleteAnimStart() {
        if (IsRunning()) animator->PlayFrom("DeleteBookVibration", Clock::GetRandom());
    }
    void OnDeleteAnimEnd() { animator->Play("DeleteBookIdle"); }

    void OnDeleteClicked() {
        GetObject().GetParent()->Send("OnDeleteAnimEnd");
        if (!bookIdPresenter) return;
        // With its older versions: one of them deleted in its place would leave the book on the shelf.
        const std::string bookId = bookIdPresenter->GetValue();
        bool isStored = false;
        for (const BookFileHandle& file : LocalData::settingsDatabase().LrrFiles()) {
            if (file.bookId != bookId) continue;
            LogInfo("File to delete: " + file.fileName);
            Files::Remove(file.fileName);
            isStored = true;
        }
        const PresenterScreen* screen = PresenterNavigator::GetActivePresenterScreen();
        if (isStored && screen)
            PresenterNavigator::OpenScreen(screen->GetName(), nullptr, screen->currentTab);
    }

    Ref<Animator> animator;
    Ref<StringPresenter> bookIdPresenter;
};

// At or above the list: a press anywhere but on its books ends the wobbling.
class DeleteBookManager : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("queryMethodName", queryMethodName);
    }

protected:
    void OnFrame() override {
        if (!Pointer::IsPressedNow()) return;
        LogInfo("Hit check");
        const auto isInList = [this](const SceneObject* hit) {
            const auto* item = hit->GetAbove<ListItemPresenter>();
            return item && item->hasQuery(queryMethodName, 0, false);
        };
        if (queryMethodName.empty() ||
            std::ranges::none_of(Pointer::FindHits(Pointer::GetPosition()), isInList))
            GetObject().Send("OnDeleteAnimEnd");
    }

private:
    std::string queryMethodName;
};

REGISTER_COMPONENT(DeleteBookHandler);
REGISTER_COMPONENT(DeleteBookManager);
