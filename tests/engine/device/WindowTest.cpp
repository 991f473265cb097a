/*
 * Tests a real window from the outside. The fixture starts an Xvfb server as a child process,
 * points the environment at it and starts the engine there, so the server has to run first and has
 * to outlive the engine. The tests then act as other programs on that display, by xdotool or by a
 * second Xlib connection. Nothing moves in the engine by itself: each test that waits for input
 * runs frames by hand.
 */
#include <SDL.h>
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <cstdlib>
#include <thread>

#include "Engine.h"
#include "desktop/X11Window.h"
#include "device/Device.h"
#include "draw/Screen.h"
#include "scene/FrameLoop.h"
#include "scene/SceneObject.h"
#include "ui/Pointer.h"
#include "ui/TextInput.h"

// Xlib declares types called Font and Screen at global scope. They are renamed while these headers
// are read, and after the #undef, Screen means the engine's class again.
#define Font XFont  // has our own names for something else
#define Screen XScreen
#include <SDL_syswm.h>
#include <X11/Xlib.h>
#undef Screen
#undef Font

namespace {

// Read by the leak checker's hook at the end of this file. It is never set back, as the check runs
// when the whole program ends.
bool hasOpenedWindow = false;

// A real window, on a large display of the test's own that has no GLX.
class WindowTest : public testing::Test {
protected:
    // Xvfb picks a free display number itself and writes it to the pipe with a line end once it is
    // ready. Reading it thus also waits for the server: "99\n" becomes DISPLAY=":99".
    WindowTest() {
        int ends[2];
        EXPECT_EQ(pipe(ends), 0);
        const std::string told = std::to_string(ends[1]);
        display = fork();
        if (display == 0) {
            // Outlasts exec, so the server goes too if the test dies before its destructor runs.
            prctl(PR_SET_PDEATHSIG, SIGKILL);
            // Without `-noreset` it begins anew, deaf for a moment, whenever its last window has gone.
            execlp("Xvfb", "Xvfb", "-displayfd", told.c_str(), "-noreset", "-screen", "0", "3840x2160x24",
                   "-extension", "GLX", nullptr);
            // Reached if exec failed. _exit leaves out the exit handlers and buffers that fork
            // copied from the parent.
            _exit(1);
        }
        // The parent must give up its own writing end before it reads. Otherwise the read would
        // wait forever if the child ended without a number, as the pipe would still have a writer.
        close(ends[1]);
        std::string number;
        for (char digit; read(ends[0], &digit, 1) == 1 && digit != '\n';) number += digit;
        close(ends[0]);
        // SDL chooses display and drivers from the environment when it is initialised, so all of
        // these come before Engine::Start.
        setenv("DISPLAY", (":" + number).c_str(), 1);
        setenv("SDL_VIDEODRIVER", "x11", 1);
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        setenv("DBUS_SESSION_BUS_ADDRESS", "disabled:", 1);
        hasOpenedWindow = true;
        Engine::Start({.title = "Window", .isOffline = true});
    }
    // The engine and SDL leave the display while the server still runs, because Xlib ends the
    // process when its connection breaks. waitpid then collects the child.
    ~WindowTest() override {
        Engine::Stop();
        SDL_Quit();
        kill(display, SIGTERM);
        waitpid(display, nullptr, 0);
    }

    // The text goes unquoted into a shell command, so it must be one word without characters
    // special to the shell. The keys reach whichever window has the focus. Ten frames, 20 ms
    // apart, give the events about 200 ms to arrive.
    static void TypeOnKeyboard(const std::string& text) {
        EXPECT_EQ(std::system(("xdotool type --delay 20 " + text).c_str()), 0);
        for (int i = 0; i < 10; ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
            FrameLoop::RunFrame(1 / 30.0f);
        }
    }

    // Closing the connection sends the request and destroys the window with it, so whoever owns
    // the clipboard answers to a window that is gone.
    static void AskForTheClipboardAndLeave() {
        Display* asking = XOpenDisplay(nullptr);
        const auto window = XCreateSimpleWindow(asking, XDefaultRootWindow(asking), 0, 0, 1, 1, 0, 0, 0);
        const Atom clipboard = XInternAtom(asking, "CLIPBOARD", false);
        const Atom text = XInternAtom(asking, "UTF8_STRING", false);
        XConvertSelection(asking, clipboard, text, clipboard, window, CurrentTime);
        XCloseDisplay(asking);
    }

    // The process id of the server, not the number of its display.
    pid_t display = 0;
};

TEST_F(WindowTest, IsLargeAndNoInputMethodHearsAPassword) {
    // 2160 * 2 / 3 = 1440, and the width is 1.6 times that, 2304.
    EXPECT_EQ(Device::Get().screenSize, (Vec2{2304, 1440})) << "two thirds of the height";

    auto& input = SceneObject::Create("Field").Add<TextInput>();
    // Waits until the window with the fixture's title exists, then focuses it. No window manager
    // runs on this display that would do so.
    ASSERT_EQ(std::system("xdotool search --sync --name Window windowfocus --sync"), 0);
    for (const auto type : {TextInput::ContentType::Standard, TextInput::ContentType::Password}) {
        input.SetContentType(type);
        input.Clear();
        input.Focus();
        // SDL gives keys to the method for as long as it takes texts.
        EXPECT_EQ(SDL_IsTextInputActive(), type == TextInput::ContentType::Standard);
        // With text input off SDL sends no text events, so the password has to be put together
        // from the keys themselves. The capital needs Shift to be heard as well.
        TypeOnKeyboard("Xiaoming7");
        EXPECT_EQ(input.GetText(), "Xiaoming7");
        Keys::SetFocus(nullptr);
    }
}

TEST_F(WindowTest, LeavesOtherWindowsTheirEffectsAndHearsTheClickThatBringsItForward) {
    SDL_SysWMinfo info;
    // SDL compares this version with its own, so it must be filled in before the call.
    SDL_VERSION(&info.version);
    ASSERT_TRUE(SDL_GetWindowWMInfo(Screen::GetWindow(), &info));
    Display* other = XOpenDisplay(nullptr);
    // Gives the first item of a property, or 0 if there is none. Xlib hands out 32-bit items as an
    // array of long, even where long has 64 bits, hence the cast.
    const auto getProperty = [&](const char* name) {
        Atom type = 0;
        int format = 0;
        unsigned long count = 0, left = 0;
        unsigned char* value = nullptr;
        XGetWindowProperty(other, info.info.x11.window, XInternAtom(other, name, false), 0, 1, false,
                           AnyPropertyType, &type, &format, &count, &left, &value);
        const long number = count > 0 ? *reinterpret_cast<long*>(value) : 0;
        if (value) XFree(value);
        return number;
    };
    // A 1 would ask the compositor to stop its effects. As a missing property also reads as 0, the
    // next line checks that reading works at all.
    EXPECT_EQ(getProperty("_NET_WM_BYPASS_COMPOSITOR"), 0);
    EXPECT_NE(getProperty("_NET_WM_PID"), 0) << "properties can be read";
    XCloseDisplay(other);

    const std::string window = std::to_string(info.info.x11.window);
    // Focus and click come in one go, with no frame between them, so the window gets the click
    // together with the focus.
    const std::string command = "xdotool windowfocus " + window + " mousemove 1000 700 click 1";
    ASSERT_EQ(std::system(command.c_str()), 0);
    bool isPressed = false;
    for (int i = 0; i < 10; ++i) {
        FrameLoop::RunFrame(1 / 30.0f);
        // Gathered over all frames, so that a press lasting a single frame isn't missed.
        isPressed |= Pointer::IsPressedNow();
    }
    EXPECT_TRUE(isPressed);
}

// What the program wishes by itself is refused while another one is used.
TEST_F(WindowTest, ComesForwardAsTheUsersWish) {
    Display* desktop = XOpenDisplay(nullptr);
    // Requests to the window manager are sent to the root window, and this mask lets the test hear
    // them in its place. The XSync after it makes sure that the server knows of it before Raise.
    XSelectInput(desktop, XDefaultRootWindow(desktop), SubstructureNotifyMask);
    XSync(desktop, false);
    Screen::Raise();
    XSync(desktop, false);
    XEvent asked{};
    EXPECT_TRUE(XCheckTypedEvent(desktop, ClientMessage, &asked));
    EXPECT_EQ(asked.xclient.window, GetX11Window(Screen::GetWindow()));
    EXPECT_EQ(asked.xclient.message_type, XInternAtom(desktop, "_NET_ACTIVE_WINDOW", false));
    // By the window manager convention 1 stands for an application's own request and 2 for a
    // direct action of the user.
    EXPECT_EQ(asked.xclient.data.l[0], 2);
    XCloseDisplay(desktop);
}

// Else Xlib ends the program.
TEST_F(WindowTest, OutlivesWhoAsksForTheClipboard) {
    // Makes SDL's window the owner of the clipboard, so the request that follows goes to it.
    SDL_SetClipboardText("words");
    AskForTheClipboardAndLeave();
    // The error for the vanished window comes back some time after SDL's answer, so several frames
    // pass before the last call shows that the program still has its display.
    for (int i = 0; i < 10; ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
        FrameLoop::RunFrame(1 / 30.0f);
    }
    EXPECT_EQ(SDL_SetClipboardText("more words"), 0);
}

}  // namespace

// SDL loses a little of a GLX that it doesn't find.
extern "C" int __lsan_is_turned_off() { return hasOpenedWindow; }
