/*
 * Decides on a click where the bound link leads. OpenUrl reads the value anew from the model on
 * each call and takes the first route that fits: book, sign-in, web address, or else Close.
 * OpenBook also ends in Close when the local table doesn't have the book.
 */
#include "data_model/catalogue/Book.h"
#include "data_model/providers/IUserProvider.h"
#include "device/Application.h"
#include "local_db/LocalData.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/binding/BoundPresenter.h"
#include "screens/framework/links/UrlOpenPresenter.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/layout/AnimatedScreen.h"
#include "ui/Button.h"

namespace {

// Beside a `Button`: follows the bound link to a book, the sign-in or the web. A link that leads nowhere
// closes the button's window.
class AppUrlOpenPresenter : public BoundPresenter<std::string> {
public:
    AppUrlOpenPresenter() : BoundPresenter("urlToOpen") {}
    void Describe(Fields& f) override {
        BoundPresenter::Describe(f);
        f("animatedScreen", mAnimatedScreen);
        f.Operation("OpenUrl", &AppUrlOpenPresenter::OpenUrl).Operation("Close", &AppUrlOpenPresenter::Close);
    }

private:
    void OnCreate() override {
        if (auto* button = GetObject().Get<Button>())
            button->onClick.Add(this, &AppUrlOpenPresenter::OpenUrl);
    }

    void OpenUrl() {
        constexpr std::string_view bookLink = "app://book/";
        const auto url = GetPropertyValue<std::string>();
        if (url.starts_with(bookLink)) {
            OpenBook(url.substr(bookLink.size()));
        } else if (url == "app://login" && !LocalData::userProvider().GetLoggedInUser()) {
            PresenterNavigator::OpenScreen("Login");
        } else if (UrlOpenPresenter::IsWebAddress(url)) {
            Application::OpenAddress(url);
        } else {
            Close();
        }
    }

    void OpenBook(const std::string& id) {
        const auto hasId = [&](const Model::Book& book) { return book.id == id; };
        // Looked up first, so that the details don't open for a book that the device doesn't have.
        if (!LocalData::bookTable().SelectItem(hasId)) return Close();
        // The first "BookDetails" is the screen, the second the query that gets the parameters;
        // they are separate names and both have to fit.
        PresenterNavigator::OpenScreen(
            "BookDetails",
            QueryParamList::Of("BookDetails",
                               {{"bookId", id}, {"bookSeriesId", ""}, {"bookPlaylistsId", ""}}));
    }

    void Close() {
        // Just one of the two is closed: with an animated screen set, the presenter's own screen
        // stays as it is. With neither, nothing happens.
        if (mAnimatedScreen) return mAnimatedScreen->Hide();
        if (screen) screen->Close();
    }

    Ref<AnimatedScreen> mAnimatedScreen;  // its screen unless set
};
REGISTER_COMPONENT(AppUrlOpenPresenter);

}  // namespace
