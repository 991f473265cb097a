/*
 * Lets list items load pictures from a local server and checks what each row shows, which events
 * are told and how many requests that took. A test fills the shelf with SetCovers, opens a screen
 * with plain or stacked presenters, runs frames and compares the widths on show. Most checks right
 * after a refresh run no frame in between, because they are about what the refresh itself does.
 */
#include "screens/framework/pictures/ImagePresenter.h"

#include "ListTest.h"
#include "base/Clock.h"
#include "data_model/catalogue/ImageUrl.h"
#include "draw/Image.h"
#include "screens/framework/pictures/ImageStack.h"
#include "screens/framework/pictures/ImageStackItem.h"
#include "screens/framework/pictures/ImageStackPresenter.h"

namespace {

class ImagePresenterTest : public ListTest {
protected:
    using Widths = std::vector<int>;

    // The date is set for the test and handed back to the system in the destructor, so that later
    // tests do not inherit it.
    ImagePresenterTest() { Clock::SetDate(Clock::GetNow()); }
    ~ImagePresenterTest() override { Clock::UseSystemDate(); }

    // Pictures are told apart by their width.
    void SetCovers(const std::vector<std::string>& paths) {
        shelf->items.clear();
        for (const std::string& path : paths) {
            // An empty path stays an empty address and does not become that of the server, so the
            // row has no picture.
            shelf->AddItem<Cover>().coverImage.url = path.empty() ? "" : server.GetAddress(path);
        }
        // Before Open there is no screen and only the shelf is filled; later calls refresh the
        // items at once.
        if (screen) screen->UIRefresh();
    }
    Widths GetShown() const {
        Widths widths;
        for (const auto& item : Get<ListPresenter>().childPresenters) {
            // The template gives the item an Image of its own as well, so the last one found is
            // measured.
            const Image* image = item->GetObject().GetAllBelow<Image>().back();
            // A width of 0 means that nothing can be seen: the image is not running, has no sprite
            // or is fully transparent.
            const bool isSeen = image->IsRunning() && image->GetSprite() && image->GetAlpha() > 0;
            widths.push_back(isSeen ? image->GetSprite()->texture->GetWidth() : 0);
        }
        return widths;
    }

    void OpenPlain() {
        // Has to be on disk before Open loads the screen whose items name it as loaderTemplate.
        Files::Write(Folders::FindAsset("templates/Spinner.xml"), "<object name='Spinner'/>");
        Open("<ListPresenter field='Covers' listItemTemplate='Item'/>",
             "<Image radius='9'/><ImagePresenter imageField='.coverImage' fadeTime='1' "
             "loaderTemplate='Spinner'/>");
        // Get gives the presenter of the first row, so `told` holds the events of that row alone,
        // however many rows load.
        Get<ImagePresenter>().OnLoaded.Add(*screen, [this] { told += "loaded "; });
        Get<ImagePresenter>().OnError.Add(*screen, [this] { told += "error "; });
    }
    // Five rows of 400 fill the content of 2000, of which the window shows 500.
    void OpenStack(const std::string& settings) {
        Open(Scrolled(
                 "<object name='Content' anchor='0 1 1 1' pivot='0 1' size='0 2000'>"
                 "<LazyListPresenter field='Covers' listItemTemplate='Item' colCount='1' cellSize='99 400'/>"
                 "</object>",
                 "<ImageStack " + settings + "/>"),
             "<Image/><ImageStackPresenter imageField='.coverImage'/>");
    }
    bool IsSpinning() const { return FindItem(0)->FindChild("Spinner")->IsActive(); }

    std::string told;
};

TEST_F(ImagePresenterTest, APictureIsLoadedOnceAndAgainOnlyWhenItIsShownMuchLarger) {
    SetCovers({"300", "", "12"});
    OpenPlain();
    EXPECT_TRUE(IsSpinning());
    server.RunFrames(40);
    // The picture of 300 is brought down to what its item needs, 100 here and 200 once the item
    // has grown; the one of 12 is not enlarged.
    EXPECT_EQ(GetShown(), (Widths{100, 0, 12}));
    EXPECT_EQ(FindItem(0)->FindChild("DisplayImage")->Get<Image>()->GetRadius(), 9);
    EXPECT_FALSE(IsSpinning());
    screen->UIRefresh();
    EXPECT_EQ(GetShown(), (Widths{100, 0, 12}));
    EXPECT_EQ(told, "loaded ");

    FindItem(0)->GetRect().SetSize({200, 200});
    screen->UIRefresh();
    server.RunFrames(10);
    EXPECT_EQ(GetShown(), (Widths{200, 0, 12}));

    FindItem(0)->GetRect().SetSize({300, 300});
    Get<ImagePresenter>().OnMobileRefresh();
    EXPECT_EQ(GetShown()[0], 200) << "the smaller one stays meanwhile";
    server.RunFrames(10);
    EXPECT_EQ(GetShown(), (Widths{300, 0, 12}));
    // One request for each address: both larger versions of the first picture came without asking
    // the server again.
    EXPECT_EQ(server.requestCount, 2);
}

TEST_F(ImagePresenterTest, APictureStaysUntilTheOneForALargerWindowIsHere) {
    SetCovers({"12"});
    OpenPlain();
    server.RunFrames(40);
    // The order matters: the missing picture leaves the 12 in place, which the second round then
    // needs as its start.
    for (const auto& [path, width] : {std::pair("missing", 12), {"300", 100}}) {
        const auto links = std::make_shared<Model::ImageUrl>();
        links->links.original_s = server.GetAddress("12");
        links->links.original_xl = server.GetAddress(path);
        // The last argument makes the xl address the chosen one whatever the screen, while the s
        // address is that of the picture already on show.
        static_cast<Cover&>(*shelf->items[0]).coverImage = DynamicImage(links, false, true);
        screen->UIRefresh();
        EXPECT_EQ(GetShown(), Widths{12});
        server.RunFrames(45);
        EXPECT_EQ(GetShown(), Widths{width}) << path;
    }
}

TEST_F(ImagePresenterTest, AnItemNeverShowsThePictureOfItsRowBefore) {
    SetCovers({"11", "12", "13"});
    OpenPlain();
    // Each round lets the old pictures get one frame further before the rows change, so the change
    // meets a different stage of loading.
    for (int frames = 0; frames < 8; ++frames) {  // queued, loading and fading
        SetCovers({"11", "12", "13"});
        server.RunFrames(frames);
        SetCovers({"21", ""});
        // No frame has run since the change, so the refresh itself must have taken the old
        // pictures away.
        EXPECT_EQ(GetShown(), (Widths{0, 0}));
    }
    server.RunFrames(45);
    EXPECT_EQ(GetShown(), (Widths{21, 0}));
    // Loads cut short by the next change tell nothing; the one event is that of the picture 21.
    EXPECT_EQ(told, "loaded ");
    // The two roots are "Services" and "Screen"; an unfinished request would be a third.
    EXPECT_EQ(Scene::GetRoots().size(), 2u) << "a request is left";
}

TEST_F(ImagePresenterTest, WhenARowLeavesTheOthersKeepTheirPictures) {
    SetCovers({"11", "12", "13"});
    OpenPlain();
    server.RunFrames(40);
    SetCovers({"12", "13"});
    // The picture 12 has moved from row 1 to row 0 and must be there without a frame of loading or
    // fading.
    EXPECT_EQ(GetShown(), (Widths{12, 13}));
    server.RunFrames(40);
    EXPECT_EQ(GetShown(), (Widths{12, 13}));
    EXPECT_EQ(server.requestCount, 3);
}

TEST_F(ImagePresenterTest, AfterAFailureThePlaceholderStaysAndTheNextRefreshAsksAgain) {
    SetCovers({"page"});
    OpenPlain();
    server.RunFrames(10);
    EXPECT_EQ(GetShown(), Widths{0});
    EXPECT_FALSE(IsSpinning());
    // The address is unchanged, yet a refresh asks again because the last attempt failed.
    screen->UIRefresh();
    server.RunFrames(10);
    EXPECT_EQ(told, "error error ");
    EXPECT_EQ(server.requestCount, 2);
}

TEST_F(ImagePresenterTest, AFailedPictureIsAskedForAgainWhileItIsToBeSeen) {
    SetCovers({"late"});
    OpenPlain();
    // 45 frames of 0.25 make 11.25, time enough for the first request and one repeat without any
    // refresh.
    server.RunFrames(45, 0.25f);
    EXPECT_EQ(server.requestCount, 2);
    screen->GetObject().SetActive(false);
    // A longer stretch, 60 times 0.25 or 15, brings no request while the screen is off.
    server.RunFrames(60, 0.25f);
    EXPECT_EQ(server.requestCount, 2);
    screen->GetObject().SetActive(true);
    server.RunFrames(20, 0.25f);
    EXPECT_EQ(GetShown(), Widths{14});
    EXPECT_EQ(told, "error error loaded ");
    // Once the picture has come, the repeats must end.
    server.RunFrames(200, 0.25f);
    EXPECT_EQ(server.requestCount, 3);
}

TEST_F(ImagePresenterTest, AnotherSizeStandsInOnlyFromTheCache) {
    SetCovers({"12"});
    OpenPlain();
    server.RunFrames(40);
    // Both original addresses fail in each round. The picture 13 was never fetched, so nothing
    // stands in; 12 was loaded above and can be taken from the cache.
    for (const auto& [path, width] : {std::pair("13", 0), {"12", 12}}) {
        auto& cover = static_cast<Cover&>(*shelf->items[0]).coverImage;
        const auto links = std::make_shared<Model::ImageUrl>();
        links->links.original_s = links->links.original_xl = server.GetAddress("missing");
        links->links.optimal = server.GetAddress(path);
        cover = DynamicImage(links);
        // A null entry in front must be passed over without ending the search.
        cover.alternatives.insert(cover.alternatives.begin(), nullptr);
        screen->UIRefresh();
        server.RunFrames(45);
        EXPECT_EQ(GetShown(), Widths{width}) << path;
    }
    EXPECT_EQ(told, "loaded error loaded ");
}

TEST_F(ImagePresenterTest, TheStackKeepsThePicturesNearestToItsMiddle) {
    SetCovers({"", "11", "12", "13", "11"});
    OpenStack("maxStackItem='2'");
    server.RunFrames(30);
    // The limit of 2 counts pictures, not rows. The window's middle is at 250, so 11 and 12,
    // centred at 600 and 1000, are the nearest; row 4 shows 11 too because it shares that picture.
    EXPECT_EQ(GetShown(), (Widths{0, 11, 12, 0, 11}));
    EXPECT_EQ(server.requestCount, 2);

    // The middle moves to 1750. Row 4, centred at 1800, and row 3, at 1400, are now nearest, so 13
    // takes the place of 12.
    Get<ListPresenter>().GetRect().SetAnchoredPosition({0, 1500});
    server.RunFrames(60);
    EXPECT_EQ(GetShown(), (Widths{0, 11, 0, 13, 11}));

    // Switching the item off and on takes its picture away. It gets 11 back later without a
    // request: the fourth one counted below is for "missing".
    FindItem(1)->SetActive(false);
    FindItem(1)->SetActive(true);
    SetCovers({"", "11", "12", "missing", "11"});
    EXPECT_EQ(GetShown(), (Widths{0, 0, 0, 0, 11}));
    server.RunFrames(60);
    EXPECT_EQ(GetShown(), (Widths{0, 11, 0, 0, 11}));
    EXPECT_EQ(server.requestCount, 4);
    screen->UIRefresh();
    server.RunFrames(6);
    EXPECT_EQ(server.requestCount, 5);
}

TEST_F(ImagePresenterTest, TheStackLoadsAFewAtATime) {
    SetCovers({"11", "12", "13", "14", "15"});
    OpenStack("maxThreadCount='1'");
    while (!HttpClient::IsBusy()) FrameLoop::RunFrame(0);
    // Frames of no length have run until a request is out, which catches the stack while it is
    // still loading.
    std::string loading;
    for (const auto* each : screen->GetObject().GetAllBelow<ImageStackPresenter>()) {
        loading += each->imageStackItem->IsLoading() ? "x" : "-";
    }
    EXPECT_EQ(loading, "xx---");
    server.RunFrames(45);
    EXPECT_EQ(GetShown(), (Widths{11, 12, 13, 14, 15}));
}

}  // namespace
