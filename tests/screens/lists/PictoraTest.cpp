/*
 * Follows a picture from the choice of its address through its cache file and download to the
 * image on screen, and checks the queue that starts requests. Request builds one that adds a word
 * to `told` at each stage, so a single text proves which stages ran and in what order, even for
 * several requests at once. A request does nothing until it is started, by the test or by the
 * LazyLoader, and frames must then run for its download to arrive.
 */
#include "screens/framework/pictures/Pictora.h"

#include "PictureServer.h"
#include "data_model/catalogue/ImageUrl.h"
#include "draw/Image.h"
#include "draw/RawImage.h"
#include "engine/ui/UiTest.h"
#include "net/HttpAddress.h"
#include "screens/framework/pictures/DynamicImage.h"
#include "screens/framework/pictures/LazyLoader.h"
#include "screens/framework/pictures/PictureCache.h"

namespace {

TEST(DynamicImageTest, ChoosesASizeByScreenAndMemory) {
    // The device is global, so it is copied here and put back at the end.
    const Device before = Device::Get();
    // Each link bears the name of its own size, so the chosen address tells which size was taken.
    const Model::ImageSizes all{"original", "optimal", "xl", "m", "s"};
    struct Case {
        Model::ImageSizes links;
        float width;
        int memory;
        bool useM, useOnlyXL;
        const char* chosen;
    };
    // The large sizes need a width of 1440 and more than 3500 of memory; 1439 or exactly 3500
    // gives "s". useOnlyXL overrides both limits. When "s" is empty the choice falls back to
    // another size, but never to "original", as the last case shows.
    for (const Case& each : {Case{all, 1440, 3501, false, false, "xl"},
                             {all, 1440, 3501, true, false, "m"},
                             {all, 1439, 3501, false, false, "s"},
                             {all, 1440, 3500, true, false, "s"},
                             {all, 800, 1000, true, true, "xl"},
                             {{"original", "optimal", "xl", "m", ""}, 800, 1000, true, false, "m"},
                             {{"original", "optimal", {}, "m"}, 800, 1000, false, false, "optimal"},
                             {{"original"}, 800, 1000, false, false, ""}}) {
        Device::Get().screenSize.x = each.width;
        Device::Get().memoryMegabytes = each.memory;
        const auto record = std::make_shared<Model::ImageUrl>();
        record->links = each.links;
        EXPECT_EQ(DynamicImage(record, each.useM, each.useOnlyXL).url, each.chosen);
    }
    EXPECT_EQ(DynamicImage(nullptr).url, "");
    Device::Get() = before;
}

TEST(PictureCacheTest, AnAddressHasOneFileHoweverItIsSpelled) {
    const PictureCache cache("covers");
    EXPECT_EQ(PictureCache::CreateMD5("abc"), "900150983CD24FB0D6963F7D28E17F72");
    // Scheme and host are lowered, the default port 80 is dropped and the blank is encoded before
    // hashing, while the query stays part of the name.
    EXPECT_EQ(cache.GetFile("HTTP://Host:80/a b.png?v=1"),
              cache.GetFolder() + "/" + PictureCache::CreateMD5("http://host/a%20b.png?v=1"));
    EXPECT_EQ(cache.GetFile("http://host/伞.png"), cache.GetFile("http://host/%E4%BC%9E.png"));
    // Guards against encoding all characters outside ASCII alike, which would give two pictures
    // one file.
    EXPECT_NE(cache.GetFile("http://host/伞.png"), cache.GetFile("http://host/月.png"));
}

class PictoraTest : public UiTest {
protected:
    Image& AddImage() { return Add("Picture", root).Add<Image>(); }

    Pictora& Request(const std::string& path, Image& image) {
        const auto say = [this](const char* word) { return [this, word] { told += word; }; };
        // A path with a colon is taken as a full address, anything else as a path on the test
        // server. Error messages are cut to 18 characters, hence "Error while downlo" in the
        // expected texts.
        return Pictora::get()
            .load(path.find(':') == path.npos ? server.GetAddress(path) : path)
            .into(image)
            .setFadeTime(0)
            .withStartAction(say("start "))
            .withDownloadedAction(say("downloaded "))
            .withTextureLoadedAction(say("texture "))
            .withLoadedAction(say("loaded "))
            .withErrorAction([this](const std::string& message) { told += message.substr(0, 18) + " "; })
            .withEndAction(say("end "));
    }

    static int GetWidth(const Image& image) {
        return image.GetSprite() ? image.GetSprite()->texture->GetWidth() : 0;
    }
    static std::size_t CountCached() { return Files::List(Folders::GetData() + "/pictora").size(); }

    PictureServer server;
    std::string told;
};

TEST_F(PictoraTest, ShowsThePlaceholderThenFadesInAPictureNoLargerThanShown) {
    // At this scale the image covers half as many pixels as its size on the canvas, so the picture
    // of 400 is brought down to 50.
    canvas.SetScaleFactor(0.5f);
    Image& image = AddImage();
    image.SetAlpha(0.8f);
    Image& placeholder = AddImage();
    placeholder.SetSprite(Sprite::Create(std::make_shared<Texture>(1, 1, std::vector<std::uint8_t>(4))));
    placeholder.SetAlpha(0.1f);
    int percent = -1;
    const Ref<Pictora> request = &Request("400", image);
    request->setFadeTime(0.4f).setLoadingPlaceholder(&placeholder);
    request->withDownloadProgressChangedAction([&](int now) { percent = now; }).start();
    // Until the download is there, the image borrows both the sprite and the alpha of the
    // placeholder.
    EXPECT_EQ(GetWidth(image), 1);
    EXPECT_EQ(image.GetAlpha(), 0.1f);

    // A frame of no length brings the picture in but leaves the fade at its beginning.
    server.RunFrames(1, 0);
    EXPECT_EQ(told, "start downloaded texture ");
    EXPECT_EQ(percent, 100);
    EXPECT_EQ(GetWidth(image), 50);
    server.RunFrames(1, 0.2f);
    // Half of the fade of 0.4 has passed, which gives half of the image's own alpha of 0.8. The
    // fade starts from 0, not from the placeholder's 0.1.
    EXPECT_NEAR(image.GetAlpha(), 0.4f, 0.01f);
    server.RunFrames(3, 0.2f);
    EXPECT_EQ(image.GetAlpha(), 0.8f);
    EXPECT_EQ(told, "start downloaded texture loaded end ");
    // The request removes itself at its end, and the Ref turns empty with it.
    EXPECT_FALSE(request);
}

TEST_F(PictoraTest, AnAddressIsDownloadedOnceEvenWhenItsFirstRequestStops) {
    Image &first = AddImage(), &second = AddImage();
    RawImage& third = Add("Raw", root).Add<RawImage>();
    Pictora& stopped = Request("8 a", first);
    stopped.start();
    Request("8%20a", second).start();
    // Starting again after Stop has no effect: `told` gains no third "start ". The second request,
    // spelled differently but for the same address, still gets the download.
    stopped.Stop().start();
    server.RunFrames(1);
    EXPECT_EQ(told, "start start Stopped end downloaded texture loaded end ");
    EXPECT_EQ(GetWidth(first), 0);
    EXPECT_EQ(GetWidth(second), 8);

    // The later target replaces the first. The file from the download before is used, so no
    // request is made, and without caching it is gone afterwards.
    Request("8 a", first).into(third).setCached(false).start();
    server.RunFrames(1);
    EXPECT_TRUE(third.GetTexture());
    EXPECT_EQ(server.requestCount, 1);
    EXPECT_EQ(CountCached(), 0u);
}

TEST_F(PictoraTest, WhatFailsIsToldToAllWhoWaitAndIsNotCached) {
    const std::string transfer = "start start Error while downlo end Error while downlo end ";
    const std::string file =
        "start start downloaded downloaded Loading image file end Loading image file end ";
    // Here the download succeeds but its content cannot be loaded. The last case below is refused
    // before it starts, so it tells no "start ".
    const std::pair<const char*, std::string> cases[] = {
        {"missing", transfer}, {"cut", transfer},
        {"local", transfer},   {"endless", transfer},
        {"page", file},        {"drawing", file},
        {"huge", file},        {"file:///etc/passwd", "Url is not correct end Url is not correct end "}};
    Image& image = AddImage();
    for (const auto& [path, expected] : cases) {
        told.clear();
        // Two requests wait for the same address, and each must hear of the failure.
        Request(path, image).start();
        Request(path, image).start();
        server.RunFrames(1);
        EXPECT_EQ(told, expected) << path;
        EXPECT_EQ(CountCached(), 0u) << path;
    }
    EXPECT_EQ(GetWidth(image), 0);

    told.clear();
    const auto sorry = std::make_shared<Texture>(1, 1, std::vector<std::uint8_t>(4));
    // With an error placeholder the request goes on after the error as if a texture had come, so
    // it also tells "loaded ".
    Request("missing", image).setErrorPlaceholder(sorry).start();
    server.RunFrames(1);
    EXPECT_EQ(told, "start Error while downlo texture loaded end ");
    EXPECT_EQ(GetWidth(image), 1);
}

TEST_F(PictoraTest, TheTargetMayGoAtAnyTime) {
    Image& image = AddImage();
    // When the target goes, this request has not started, the next is fading and the one for "9"
    // has only just begun.
    Pictora& late = Request("8", image);
    Request("8", image).setFadeTime(1).start();
    server.RunFrames(2);
    Request("9", image).start();
    image.GetObject().Destroy();
    told.clear();
    late.start();
    EXPECT_EQ(told, "Target has not bee end ");
    server.RunFrames(4);
    // Only the root of the canvas is left, so all three requests have gone as well.
    EXPECT_EQ(Scene::GetRoots().size(), 1u);
}

TEST_F(PictoraTest, TheQueueStartsWhatIsSeenFirstAndGoesOnWhileDownloadsHang) {
    // Reads the request and never answers, so the downloads started below stay open.
    LoopbackServer silent(
        [](const std::string&, LoopbackServer::Connection& client) { client.ReadRequest(); });
    LazyLoader& loader = SceneObject::Create("Loader").Add<LazyLoader>();
    std::string started;
    std::vector<Pictora*> requests;
    const auto queue = [&](char name, int priority, float y) {
        Image& image = Add("Picture", root, {100, 100}, {0, y}).Add<Image>();
        Pictora& request = Pictora::get().load(silent.GetAddress()).into(image);
        requests.push_back(&request.withStartAction([&, name] { started += name; }));
        loader.Add({&request, priority});
    };
    queue('z', 1, 3000);
    queue('y', 2, -1000);
    queue('c', 1005, 0);
    queue('a', 3, 200);
    queue('b', 1000, -200);
    for (int i = 0; i < 9; ++i) queue('-', 2000, 0);
    // An entry without a request must not hold up the others.
    loader.Add({nullptr, 0});
    LazyLoader::StartLazyLoad(4);
    for (int frame = 0; frame < 9; ++frame) {
        FrameLoop::RunFrame(0.03f);
        started += ".";
    }
    // Those in view come first, by rising number and four a frame: a, b, c, then the nine of 2000.
    // The two out of view follow singly, three frames apart; y at 1000 goes before z at 3000,
    // although z has the lower number.
    EXPECT_EQ(started, "abc-.----.----...y...z.");

    for (Pictora* request : requests) request->Stop();
    loader.Add({&Request("8", AddImage())});
    // Still queued, the request is stopped by the reset: it tells its end without ever having told
    // a start.
    LazyLoader::ResetLazyLoad();
    server.RunFrames(6);
    EXPECT_EQ(told, "Stopped end ");
}

}  // namespace
