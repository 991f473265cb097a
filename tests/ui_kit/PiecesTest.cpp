/*
 * Loads templates by name and checks them against the models they show. Bindings are compared with
 * the model's type information, a tile is filled from a query registered here, and a dialog is
 * tried by tapping its buttons. Objects are looked up by name, so the names inside the templates
 * are part of what these tests rely on.
 */
#include "WidgetTest.h"
#include "screens/framework/binding/Presenter.h"
#include "screens/framework/navigation/PresenterScreen.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/models/dashboard/Badge.h"
#include "screens/models/library/ShelfBook.h"
#include "screens/models/notifications/Notification.h"
#include "screens/models/users/Profile.h"
#include "screens/models/users/UserBase.h"
#include "text/Text.h"

namespace Query {

static std::shared_ptr<ScreenModel::ShelfBook> AssignedPlaylist() {
    auto playlist = std::make_shared<ScreenModel::ShelfBook>();
    playlist->title = "A title that is far too long for the two lines which a tile has for it";
    playlist->isPlaylists = playlist->hasAssignedSign = playlist->deadlineNear = true;
    playlist->assignedDaysRemaining = "3d";
    return playlist;
}
REGISTER_QUERY(AssignedPlaylist);

}  // namespace Query

namespace {

using PiecesTest = WidgetTest;

TEST_F(PiecesTest, BindOnlyWhatTheirModelsHave) {
    using namespace ScreenModel;
    const std::pair<std::string, const ModelType&> pieces[] = {
        {"BookTile", ModelType::Of<ShelfBook>()},      {"Badge", ModelType::Of<Badge>()},
        {"ProfileCard", ModelType::Of<Profile>()},     {"ProfileTab", ModelType::Of<Profile>()},
        {"MessageRow", ModelType::Of<Notification>()}, {"AvatarButton", ModelType::Of<UserBase>()},
    };
    for (const auto& [piece, model] : pieces) {
        Load("<use template='" + piece + "'/>");
        for (Presenter* presenter : Find(piece).GetAllBelow<Presenter>()) {
            const PresenterPropertyProperty& binding = presenter->GetSourceProperty();
            const auto* property = model.Find(binding.fieldName);
            // A missing field ends the whole test, because the lambda below reads through
            // property. Pieces later in the table then go unchecked.
            ASSERT_TRUE(property) << presenter->GetPath() << " binds " << binding.fieldName;
            const auto isItsType = [&](const std::type_info* type) { return *type == property->type->type; };
            // One match among the accepted types is enough. The type_info objects are compared
            // themselves, since their addresses need not be equal for the same type.
            EXPECT_TRUE(std::ranges::any_of(binding.acceptedTypes, isItsType)) << presenter->GetPath();
        }
    }
}

TEST_F(PiecesTest, ATileShowsTheSignsOfItsModelAndKeepsItsTitleInside) {
    Load("<use template='BookTile'><PresenterScreen/><BindingContext source='AssignedPlaylist'/></use>",
         "<PresenterSourceManager/>");
    // No navigator is in this scene to open the screen, so it is loaded by hand, and the frame
    // after it lets the signs settle before they are read.
    Get<PresenterScreen>("BookTile").Load(nullptr);
    RunFrames(1);

    for (const char* shown : {"PlaylistPile", "Playlist", "Assigned", "Near"})
        EXPECT_TRUE(Find(shown).IsActiveInTree()) << shown;
    for (const char* hidden : {"SeriesPile", "Read", "New", "Late", "Progress", "Success"})
        EXPECT_FALSE(Find(hidden).IsActiveInTree()) << hidden;
    EXPECT_EQ(Get<Text>("Near").GetText(), "3d");
    EXPECT_EQ(Get<Text>("Title").GetLayout().lines.size(), 2u);
    EXPECT_GE(Find("Title").GetRect().GetScreenRect().y, Find("Frame").GetRect().GetScreenRect().y);
}

TEST_F(PiecesTest, ADialogAnswersOnceAndCanBeShownAgain) {
    Load(
        "<object name='Answer' active='false'/>"
        "<use template='Dialog' title='Leave?' no='Stay' onYes='Answer.SetActive(true)'/>");
    Run(0.5f);
    Tap("No");
    RunFrames(1);
    // No has been tapped and the dialog is still leaving, so this tap must not run onYes: Answer
    // stays inactive below. The second round then shows that a dialog which is shown again does
    // take Yes.
    Tap("Yes");  // while it leaves
    Run(0.5f);
    EXPECT_FALSE(Find("Dialog").IsActiveInTree());
    EXPECT_FALSE(Find("Answer").IsActiveInTree());

    Find("Dialog").SetActive(true);
    Run(0.5f);
    Tap("Yes");
    Run(0.5f);
    EXPECT_FALSE(Find("Dialog").IsActiveInTree());
    EXPECT_TRUE(Find("Answer").IsActiveInTree());
}

}  // namespace
