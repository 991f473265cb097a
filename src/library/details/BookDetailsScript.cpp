/*
 * Carries out the side actions of the book details screen: turning marks on and off, opening the
 * learning material, and resetting the scroll position when the layout is refreshed. The book id
 * or link arrives with each call through a presenter, so no book is remembered here. The marks
 * themselves are changed and saved by the functions of BookUserRows.
 */
#include "base/Logging.h"
#include "base/Words.h"
#include "device/Application.h"
#include "library/details/BookUserRows.h"
#include "net/HttpAddress.h"
#include "scene/ComponentType.h"
#include "screens/framework/presenters/ValuePresenters.h"
#include "screens/layout/IMobileRefreshEvent.h"
#include "ui/ScrollView.h"

// What can be done with a book besides reading it.
class BookDetailsScript : public Component, public IMobileRefreshEvent {
public:
    Ref<ScrollView> infoScrollRect;

    void Describe(Fields& f) override {
        Component::Describe(f);
        f("infoScrollRect", infoScrollRect);
        f.Operation("SwapFavourite", &BookDetailsScript::SwapFavourite);
        f.Operation("SwapReadLater", &BookDetailsScript::SwapReadLater);
        f.Operation("OpenLearningMaterialLink", &BookDetailsScript::OpenLearningMaterialLink);
    }

    void SwapFavourite(StringPresenter* bookId) {
        // The leading colons reach the free function; without them the name would mean this
        // method, which takes a presenter.
        if (bookId) ::SwapFavourite(bookId->GetValue());
    }
    void SwapReadLater(StringPresenter* bookId) {
        if (bookId) ::SwapReadLater(bookId->GetValue());
    }

    void OpenLearningMaterialLink(StringPresenter* link) {
        // A missing presenter gives an empty address. Blanks around a link are cut off before it
        // is tested.
        const std::string address(link ? TrimBlanks(link->GetValue()) : "");
        // The order matters: the device is asked to open only what passes as a web address, and
        // the log entry is written only if that succeeds.
        if (HttpAddress::IsWeb(address) && Application::OpenAddress(address))
            LogInfo("Opened link: " + address);
    }

    void OnMobileRefresh() override {
        if (infoScrollRect) infoScrollRect->SetVerticalPosition(1);
    }
};

REGISTER_COMPONENT(BookDetailsScript);
