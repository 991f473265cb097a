/*
 * Checks the way from SDL's events to the engine's own state. Tests push made-up events into SDL's
 * queue, run frames, and then look at subscribers, the pointer or a text field. Each test starts
 * the engine with a hidden window and stops it again. `TypingTest` adds a field with a label, for
 * keys, input methods and the clipboard.
 */
#include <SDL.h>
#include <gtest/gtest.h>

#include <csignal>
#include <cstdlib>
#include <fstream>
#include <thread>

#include "Engine.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "base/Preferences.h"
#include "device/Application.h"
#include "device/Device.h"
#include "scene/FrameLoop.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/Pointer.h"
#include "ui/TextInput.h"

namespace {

class ApplicationTest : public testing::Test {
protected:
    // The pointer test computes its positions from this size.
    void SetUp() override { Engine::Start({.size = {300, 200}, .isHidden = true}); }
    void TearDown() override { Engine::Stop(); }

    static void Tell(Uint8 event, int width = 0, int height = 0) {
        SDL_Event told{};
        told.type = SDL_WINDOWEVENT;
        told.window.event = event;
        told.window.data1 = width;
        told.window.data2 = height;
        SDL_PushEvent(&told);
    }

    Subscriber owner;
};

TEST_F(ApplicationTest, TellsOfTheWindow) {
    std::string told;
    Application::EventFocus().Add(owner, [&](bool hasFocus) { told += hasFocus ? "focus " : "blur "; });
    Application::EventPause().Add(owner, [&](bool isPaused) { told += isPaused ? "pause " : "return "; });
    Device::EventScreenChanged().Add(owner, [&] { told += "size "; });
    Tell(SDL_WINDOWEVENT_FOCUS_LOST);
    Tell(SDL_WINDOWEVENT_MINIMIZED);
    Tell(SDL_WINDOWEVENT_RESTORED);
    Tell(SDL_WINDOWEVENT_FOCUS_GAINED);
    Tell(SDL_WINDOWEVENT_SIZE_CHANGED, 640, 480);
    // Pushing only queues the events; they are told in the next frame, in the order they came.
    EXPECT_EQ(told, "");
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(told, "blur pause return focus size ");
    EXPECT_EQ(Device::Get().screenSize, (Vec2{640, 480}));

    for (const bool isSeen : {false, true}) {
        Tell(isSeen ? SDL_WINDOWEVENT_RESTORED : SDL_WINDOWEVENT_MINIMIZED);
        FrameLoop::RunFrame(0.1f);
        // The screen saver is held off only while the window can be seen.
        EXPECT_EQ(SDL_IsScreenSaverEnabled(), !isSeen);
    }
}

TEST_F(ApplicationTest, TurnsMouseAndFingersIntoPointers) {
    SDL_Event mouse{};
    mouse.type = SDL_MOUSEBUTTONDOWN;
    mouse.button.button = SDL_BUTTON_LEFT;
    mouse.button.x = 10;
    mouse.button.y = 0;
    SDL_PushEvent(&mouse);
    FrameLoop::RunFrame(0.1f);
    FrameLoop::RunFrame(0.1f);
    EXPECT_TRUE(Pointer::IsDown());
    // SDL counts y from the top and `Pointer` from the bottom, so 0 becomes 200.
    EXPECT_EQ(Pointer::GetPosition(), (Vec2{10, 200}));
    mouse.type = SDL_MOUSEBUTTONUP;
    SDL_PushEvent(&mouse);
    FrameLoop::RunFrame(0.1f);
    FrameLoop::RunFrame(0.1f);
    EXPECT_FALSE(Pointer::IsDown());

    SDL_Event finger{};
    finger.type = SDL_FINGERDOWN;
    finger.tfinger.fingerId = 4711;
    // Fingers come as parts of the window: 0.5 of 300 is 150, and 0.25 of 200 from the top leaves
    // 150 from the bottom.
    finger.tfinger.x = 0.5f;
    finger.tfinger.y = 0.25f;
    SDL_PushEvent(&finger);
    // Same place but another id, so it counts as a second finger and has to be lifted on its own.
    finger.tfinger.fingerId = 4712;
    SDL_PushEvent(&finger);
    FrameLoop::RunFrame(0.1f);
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(Pointer::GetFingerCount(), 2);
    EXPECT_EQ(Pointer::GetPosition(), (Vec2{150, 150}));
    finger.type = SDL_FINGERUP;
    SDL_PushEvent(&finger);
    finger.tfinger.fingerId = 4711;
    SDL_PushEvent(&finger);
    FrameLoop::RunFrame(0.1f);
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(Pointer::GetFingerCount(), 0);
}

TEST_F(ApplicationTest, OpensOnlyWebAddressesAsOneArgument) {
    const std::string folder = std::string(getenv("TEST_TMPDIR")) + "/browser";
    // Stands in for the system's opener and writes the number of its arguments, then each one with
    // a bar behind it. Renaming the finished file keeps the test from reading half of it.
    Files::Write(folder + "/xdg-open",
                 "#!/bin/sh\ncd " + folder + "\nprintf '%s|' \"$#\" \"$@\" > half\nmv half opened\n");
    ASSERT_EQ(std::system(("chmod +x " + folder + "/xdg-open").c_str()), 0);
    // The folder goes in front, so that this script is found before an installed one.
    setenv("PATH", (folder + ":" + getenv("PATH")).c_str(), 1);

    for (const char* address :
         {"file:///etc/passwd", "javascript:alert(1)", "-x", "", "https://", "http://a b", "ftp://a"}) {
        EXPECT_FALSE(Application::OpenAddress(address)) << address;
    }
    // Quotes, `$(` and `;` must arrive unchanged in a single argument, which they would not if a
    // shell read the address.
    for (const std::string address :
         {"HTTPS://example.org/?a=1&b=$(touch%20x);'c'", "mailto:help@example.org?subject=a%20b"}) {
        Files::Remove(folder + "/opened");
        EXPECT_TRUE(Application::OpenAddress(address));
        std::optional<std::string> opened;
        // The script runs as a process of its own, so its file is awaited for up to 30 seconds.
        for (int i = 0; i < 3000 && !(opened = Files::Read(folder + "/opened")); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        }
        EXPECT_EQ(opened, "1|" + address + "|");
    }
}

class TypingTest : public ApplicationTest {
protected:
    void SetUp() override {
        ApplicationTest::SetUp();
        field = &SceneObject::Create("Field");
        label = &SceneObject::Create("Text", field.Get()).Add<Text>();
        input = &field->Add<TextInput>();
        *static_cast<Ref<Text>*>(Fields::TableOf(*input).Find("label")->Find(input.Get())) = label;
    }

    static void Push(SDL_Event event) {
        SDL_PushEvent(&event);
        FrameLoop::RunFrame(0.1f);
        FrameLoop::RunFrame(0.1f);
    }
    static void Press(SDL_Keycode key, int held = 0, SDL_Scancode place = SDL_SCANCODE_UNKNOWN) {
        Push({.key = {.type = SDL_KEYDOWN,
                      .keysym = {.scancode = place, .sym = key, .mod = static_cast<Uint16>(held)}}});
    }
    static void Type(const char* text) {
        SDL_Event typed{.type = SDL_TEXTINPUT};
        // SDL's array has 32 bytes with the closing zero, so only short texts fit.
        std::strcpy(typed.text.text, text);
        Push(typed);
    }

    Ref<SceneObject> field;
    Ref<Text> label;
    Ref<TextInput> input;
};

TEST_F(TypingTest, GoesThroughTheInputMethodAndTheClipboard) {
    EXPECT_FALSE(SDL_IsTextInputActive());
    input->Focus();
    EXPECT_TRUE(SDL_IsTextInputActive());

    // The receiver of this event frees the text with SDL, so it has to be allocated by SDL too.
    Push({.editExt = {.type = SDL_TEXTEDITING_EXT, .text = SDL_strdup("ni hao"), .start = 6}});
    EXPECT_EQ(label->GetText(), "ni hao");
    // Text still being composed is shown in the label but belongs to the input only once it is
    // typed.
    EXPECT_EQ(input->GetText(), "");
    Type("你好");
    EXPECT_EQ(label->GetText(), "你好");

    for (SDL_Keycode key : {SDLK_a, SDLK_x, SDLK_v, SDLK_v}) Press(key, KMOD_LCTRL);
    EXPECT_EQ(input->GetText(), "你好你好");
    input->SetContentType(TextInput::ContentType::Password);
    // The clipboard still holds the two letters from the cut. Pasting them over the selected four
    // gives two; had the copy worked, four would be back.
    for (SDL_Keycode key : {SDLK_a, SDLK_c, SDLK_v}) Press(key, KMOD_LCTRL);
    EXPECT_EQ(input->GetText(), "你好") << "a password is never copied";
    field->SetActive(false);
    EXPECT_FALSE(SDL_IsTextInputActive());
}

TEST_F(TypingTest, KnowsShortcutsOnEveryKeyboard) {
    // Ctrl+A goes by the letter where the key has a Latin one, as on the French keyboard with A at
    // the place of Q, and otherwise by the place of the key.
    const struct {
        const char* letter;
        SDL_Keycode key;
        SDL_Scancode place;
    } keyboards[]{
        {"", SDLK_a, SDL_SCANCODE_A}, {"", SDLK_a, SDL_SCANCODE_Q},  // French
        {"ф", 0x444, SDL_SCANCODE_A}, {"α", 0x3B1, SDL_SCANCODE_A},
        {"ش", 0x634, SDL_SCANCODE_A}, {"ש", 0x5E9, SDL_SCANCODE_A},
    };
    input->Focus();
    for (const auto& keyboard : keyboards) {
        input->SetText("old");
        input->SetCaret(3);
        Press(keyboard.key, KMOD_LCTRL, keyboard.place);
        if (*keyboard.letter) Type(keyboard.letter);  // as SDL tells it
        EXPECT_EQ(input->GetSelection(), "old") << keyboard.letter;
        // The letter told after the shortcut must not replace the selected text.
        EXPECT_EQ(input->GetText(), "old");
    }
}

// An input method may keep the release of Shift to itself.
TEST_F(TypingTest, KnowsOfShiftWhatTheKeyboardSays) {
    input->Focus();
    Type("old");
    Press(SDLK_LSHIFT, KMOD_LSHIFT);
    Press(SDLK_LEFT, KMOD_LSHIFT);
    EXPECT_EQ(input->GetSelection(), "d");
    // No release of Shift was told, but this event says it isn't held. Going by the remembered
    // press would extend the selection instead.
    Press(SDLK_LEFT);
    EXPECT_EQ(input->GetSelection(), "");
}

TEST_F(TypingTest, RepeatsNoKeyThatAnswersOrTicks) {
    std::map<Key, int> told;
    Keys::EventKey().Add(owner, [&](Key key) { ++told[key]; });
    // Each key comes once as a press and twice as a repeat; only Backspace may count all three.
    for (const SDL_Keycode key : {SDLK_RETURN, SDLK_SPACE, SDLK_ESCAPE, SDLK_BACKSPACE}) {
        for (const Uint8 repeat : {0, 1, 1})
            Push({.key = {.type = SDL_KEYDOWN, .repeat = repeat, .keysym = {.sym = key}}});
    }
    EXPECT_EQ(told,
              (std::map<Key, int>{{Key::Enter, 1}, {Key::Space, 1}, {Key::Back, 1}, {Key::Backspace, 3}}));
}

// Last, since a program quits once.
TEST_F(ApplicationTest, QuitsOnASignalWhileObjectsLive) {
    SceneObject::Create("Alive");
    int told = 0;
    Application::EventQuit().Add(owner, [&] {
        // Stays 1 only if quitting is told once and while the object still exists; a second call
        // or an empty scene gives another number.
        told += Scene::GetRoots().size() == 1 ? 1 : 100;
        Preferences::Set("hasQuit", 1);
    });
    // Comes before the loop starts, so the request has to be kept until `Run` sees it.
    std::raise(SIGTERM);
    Engine::Run();
    EXPECT_EQ(told, 1);
    // Must bring the preference set during quitting to disk. `TearDown` calls it again, so a
    // second stop has to be harmless.
    Engine::Stop();
    const auto saved = Files::Read(Folders::GetData() + "/preferences.json");
    EXPECT_TRUE(saved && saved->find("hasQuit") != std::string::npos);
}

}  // namespace
