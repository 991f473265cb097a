#pragma once

#include <filesystem>
#include <pugixml.hpp>
#include <sstream>

#include "base/Background.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "book_runtime/layers/Layer.h"
#include "book_runtime/player/Book.h"
#include "book_runtime/player/Page.h"
#include "device/Device.h"
#include "draw/Pictures.h"
#include "engine/scene/Probe.h"
#include "scene/FrameLoop.h"
#include "ui/Pointer.h"
#include "ui/RectTransform.h"

// Books written as their documents, open on the book screen. Their files are "picture", "disc" (white,
// transparent around it), "film", "sound", "broken" and "drawing" (which can't be decoded) and "lost" (which
// isn't there). For brevity tests may write any field as an attribute: the files get the elements that books
// have.
class BookTest : public SceneTest {
protected:
    static constexpr float frame = 0.05f;

    BookTest() : mFolder(testing::TempDir() + "book") {
        Folders::SetAssets("assets");
        Device::Get().SetScreen({2048, 1536});
        const std::pair<const char*, const char*> files[] = {
            {"picture", "tests/engine/draw/pictures/flat.png"},
            {"drawing", "assets/shapes/disc.svg"},
            {"film", "tests/engine/media/brightening.mp4"},
            {"sound", "assets/sounds/reward.ogg"},
            {"broken", "tests/book_runtime/BookTest.h"}};
        std::filesystem::create_directories(mFolder);
        for (const auto& [name, path] : files) {
            std::filesystem::copy_file(path, mFolder + "/" + name,
                                       std::filesystem::copy_options::overwrite_existing);
        }
        Pictures::WritePng(*Pictures::Read(mFolder + "/drawing"), mFolder + "/disc");
        WriteDocument(mFolder + "/resources.xml", R"xml(<resources><list>
            <resource guid='picture' type='0' path='picture'/>
            <resource guid='disc' type='0' path='disc'/>
            <resource guid='drawing' type='0' path='drawing'/>
            <resource guid='film' type='1' path='film'/>
            <resource guid='sound' type='2' path='sound'/>
            <resource guid='broken' type='0' path='broken'/>
            <resource guid='lost' type='0' path='lost'/>
            <resource guid='outside' type='0' path='../../../../../../../../etc/hostname'/>
        </list></resources>)xml");
        Scene::Load("book");
        RunFrames(1);
    }

    // Opens a book of these pages, and goes on when its first one plays.
    Page& Open(const std::string& pages) {
        WriteDocument(mFolder + "/book.xml", "<book id='book'><pages>" + pages + "</pages></book>");
        Book::Instance->Load(mFolder, "", 0);
        return WaitForPage();
    }
    // The same for a single page of these layers, without an end.
    Page& OpenLayers(const std::string& layers) {
        return Open("<page><layers>" + layers + "</layers></page>");
    }

    static Page& WaitForPage() {
        for (int i = 0; i < 100 && !IsShowingPage(); ++i) RunFrames(1);
        EXPECT_TRUE(IsShowingPage());
        return *Book::Instance->GetCurrentPage();
    }

    static void RunFrames(int count) {
        for (int i = 0; i < count; ++i) {
            Background::Wait();
            FrameLoop::RunFrame(frame);
        }
    }
    static void Run(float seconds) { RunFrames(static_cast<int>(std::lround(seconds / frame))); }

    template <class T = Layer>
    static T& Get(std::string_view guid) {
        auto* layer = dynamic_cast<T*>(Book::Instance->GetCurrentPage()->GetLayer(guid));
        if (!layer) throw std::runtime_error("no layer " + std::string(guid));
        return *layer;
    }

    // The loading screen takes touches for a few frames more.
    static void WaitForTouches() { RunFrames(7); }
    static void Press(Vec2 point) { Pointer::Press(point), RunFrames(1); }
    static void Move(Vec2 point) { Pointer::Move(point), RunFrames(1); }
    static void Release() { Pointer::Release(), RunFrames(2); }
    static void Tap(std::string_view guid) { Press(Get(guid).GetPosition()), Release(); }

    static void WriteDocument(const std::string& path, const std::string& text) {
        pugi::xml_document document;
        ASSERT_TRUE(document.load_string(text.c_str(), pugi::parse_default | pugi::parse_ws_pcdata)) << text;
        for (const auto& found : document.select_nodes("//*[not(self::Variable)]/@*")) {
            found.parent().append_child(found.attribute().name()).text() = found.attribute().value();
            found.parent().remove_attribute(found.attribute());
        }
        std::ostringstream file;
        document.save(file, "", pugi::format_raw);
        Files::Write(path, file.str());
    }

private:
    static bool IsShowingPage() { return Book::Instance->IsPlaying() && !Book::Instance->IsLoadingPage(); }

    std::string mFolder;
};
