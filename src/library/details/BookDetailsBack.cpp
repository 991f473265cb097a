/*
 * Answers the back arrow by quitting the application where the restrictions ask for it, or else by
 * having the navigator open an earlier screen from a fixed list. The navigator also gets the name
 * "Library" and a test that tells whether two entries of the screen stack show the same book.
 * Nothing is stored here between two touches.
 */
#include "base/Logging.h"
#include "device/Application.h"
#include "scene/ComponentType.h"
#include "screens/framework/QueryParamList.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "session/Restrictions.h"

// The back arrow of most screens: returns to the last one in which books are browsed.
class BookDetailsBack : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f.Operation("OnBackButtonClick", &BookDetailsBack::OnBackButtonClick);
    }

    void OnBackButtonClick() {
        if (Restrictions::ShouldExitOnClose()) return Application::Quit();
        PresenterNavigator::OpenBackScreen(acceptedScreens, "Library", ShowsSameBook);
    }

private:
    // A screen has to be named here to be accepted as a place to return to.
    static inline const PresenterNavigator::Names acceptedScreens{
        "Library",   "BookDetails", "BookSeriesDetails",  "BookPlaylistsDetails",
        "Dashboard", "Search",      "NotificationCenter", "BadgeDetails"};

    static std::optional<std::string> GetBookId(const PresenterScreenStackItem& entry) {
        // An entry without parameters has no book id, which is not the same as an empty one.
        return entry.queryParams ? entry.queryParams->GetParam("BookDetails", "bookId").ToText()
                                 : std::nullopt;
    }

    static bool ShowsSameBook(const PresenterScreenStackItem& current,
                              const PresenterScreenStackItem& earlier) {
        const auto a = GetBookId(current), b = GetBookId(earlier);
        // Two empty optionals would compare as equal, so entries without a book are sorted out
        // first: two of them don't count as the same book.
        if (!a || !b) return false;
        LogInfo("OPENBACKSCREEN: A: " + *a + " B: " + *b);
        return *a == *b;
    }
};

REGISTER_COMPONENT(BookDetailsBack);
