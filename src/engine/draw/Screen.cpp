#include "draw/Screen.h"

#include <SDL.h>

#include "base/Background.h"
#include "base/Clock.h"
#include "base/Heap.h"
#include "base/Logging.h"
#include "desktop/X11Keyboard.h"
#include "desktop/X11Window.h"
#include "device/Device.h"
#include "draw/AssetPicture.h"
#include "draw/Renderer.h"
#include "net/HttpClient.h"
#include "scene/CallGuarded.h"
#include "scene/FrameLoop.h"
#include "ui/Canvas.h"
#include "ui/CanvasOrder.h"
#include "ui/Graphic.h"

namespace {

struct Window {
    SDL_Window* window = nullptr;
    std::unique_ptr<Renderer> renderer;
    bool hasDriver = false;
    bool isOpen = false;
    bool isHidden = false;
    bool isDrawn = false;  // and not shown yet
    bool isDrawnOnRead = false;
    int restingFrames = 0;  // since the last one that was drawn
    float waited = 0;       // seconds for which the last frame has stayed, for want of pictures

    // Some desktops only hide a minimised window, others only mark it.
    bool IsSeen() const {
        const Uint32 state = SDL_GetWindowFlags(window) & (SDL_WINDOW_SHOWN | SDL_WINDOW_MINIMIZED);
        return isHidden || state == SDL_WINDOW_SHOWN;
    }
};

Window screen;

// Half of an old laptop's display; buttons would be too small to hit in less.
constexpr SDL_Rect smallestWindow{0, 0, 640, 400};

// A screen that opens appears whole, unless its pictures take longer than this.
constexpr float longestWait = 0.3f;

bool CanBeSeen(const DrawnGraphic& drawn) {
    if (drawn.alpha <= 0 || drawn.clip.width <= 0 || drawn.clip.height <= 0) return false;
    const Rect bounds = drawn.graphic->GetBounds();
    const Affine& toScreen = drawn.toScreen;
    const Vec2 across = toScreen.x * bounds.width;
    const Vec2 up = toScreen.y * bounds.height;
    const Vec2 size{std::abs(across.x) + std::abs(up.x), std::abs(across.y) + std::abs(up.y)};
    const Vec2 reach = (size + drawn.clip.Size()) / 2;
    const Vec2 distance = toScreen(bounds.Center()) - drawn.clip.Center();
    return std::abs(distance.x) < reach.x && std::abs(distance.y) < reach.y;
}

std::vector<DrawnGraphic> FindVisible() {
    std::vector<DrawnGraphic> visible;
    for (const DrawnGraphic& drawn : CanvasOrder::Get()) {
        CallGuarded(*drawn.graphic, [&] {
            if (CanBeSeen(drawn)) visible.push_back(drawn);
        });
    }
    return visible;
}

bool PreparePictures(const std::vector<DrawnGraphic>& visible, bool isUrgent) {
    bool areReady = true;
    for (const DrawnGraphic& drawn : visible) areReady &= drawn.graphic->PreparePictures(isUrgent);
    return areReady;
}

void FillMeshes(const std::vector<DrawnGraphic>& visible) {
    for (const DrawnGraphic& drawn : visible) {
        CallGuarded(*drawn.graphic, [&] { drawn.graphic->GetMesh(); });
    }
}

void Draw(const std::vector<DrawnGraphic>& visible) {
    FillMeshes(visible);  // first all of them, since texts add glyphs to pictures that others show too
    std::vector<Renderer::Item> items;
    items.reserve(visible.size());
    for (const DrawnGraphic& drawn : visible) {
        items.push_back({drawn.graphic->GetMesh(), drawn.toScreen, drawn.alpha, drawn.clip});
    }
    screen.renderer->Draw(Device::Get().screenSize, items);
    screen.restingFrames = 0;
    screen.isDrawn = true;
}

// Once the screen stands still, nobody notices the time that it takes. Work under way would need it again.
void GiveMemoryBackAtRest() {
    constexpr int framesToRest = 20;
    if (screen.restingFrames == framesToRest || Background::IsBusy() || HttpClient::IsBusy()) return;
    if (++screen.restingFrames == framesToRest) Heap::GiveBack();
}

void DrawChanges() {
    AssetPicture::ReleaseUnused();
    GiveMemoryBackAtRest();
    if (!screen.isOpen || !screen.IsSeen()) return;
    if (!screen.isDrawnOnRead) screen.renderer->UploadPrepared();
    if (!Canvas::TakeDirty()) return;
    const auto visible = FindVisible();
    if (screen.isDrawnOnRead) return FillMeshes(visible);

    screen.waited = PreparePictures(visible, false) ? 0 : screen.waited + Clock::GetDelta();
    if (screen.waited > 0 && screen.waited < longestWait) return Canvas::SetDirty();
    Draw(visible);
}

void Show() {
    if (std::exchange(screen.isDrawn, false)) screen.renderer->Show();
}

void StartDisplay(bool isHidden) {
    SDL_SetHint(SDL_HINT_ORIENTATIONS, "LandscapeLeft LandscapeRight");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");        // a finger is not also a mouse
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // the click that brings the window forward counts
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");  // other windows keep their effects
    SurviveX11Errors();
    {
        const X11Keyboard::WithoutMethod withoutMethod;
        if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
            throw std::runtime_error(std::string("No display: ") + SDL_GetError());
    }
    X11Keyboard::CorrectModifiers();
    // SDL falls back on a window that nobody sees; who wants that says so.
    const bool isUnseen = std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen";
    if (isUnseen && !isHidden && !SDL_GetHint(SDL_HINT_VIDEODRIVER)) throw std::runtime_error("No display");
}

// Done once, since it takes longer than all the rest.
void LoadGraphicsDriver() {
    if (std::exchange(screen.hasDriver, true)) return;
    // What SDL's renderer will ask for: with any other window, it would load the driver a second time.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_LoadLibrary(nullptr);
}

// In the same shape larger on a large display, and smaller where panels and the window's frame leave less.
Vec2 FitDisplay(Vec2 size) {
    constexpr float usualShare = 2.0f / 3;  // of the height
    // The window is centred without its title bar, so the room for one is needed twice. The true height is
    // known only once the window is shown.
    constexpr float titleBar = 2 * 40;
    SDL_Rect room;
    if (SDL_GetDisplayUsableBounds(0, &room) != 0 || room.w <= 0 || room.h <= titleBar) return size;
    const float wanted = std::max(1.0f, usualShare * float(room.h) / size.y);
    return size * std::min({wanted, float(room.w) / size.x, (float(room.h) - titleBar) / size.y});
}

void OpenWindow(const std::string& title, Vec2 size) {
    LoadGraphicsDriver();
    screen.window =
        SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, int(size.x),
                         int(size.y), SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!screen.window) throw std::runtime_error(std::string("No window: ") + SDL_GetError());
    screen.renderer = std::make_unique<Renderer>(screen.window, screen.isHidden);
}

// A display without GLX may still have EGL, which SDL has to know before it connects.
void OpenVisibleWindow(const std::string& title, Vec2 size) {
    try {
        OpenWindow(title, size);
    } catch (const std::exception& error) {
        LogWarning(error.what());
        Screen::Close();
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        screen.hasDriver = false;
        SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
        StartDisplay(false);
        OpenWindow(title, size);
    }
    SDL_SetWindowMinimumSize(screen.window, smallestWindow.w, smallestWindow.h);
}

// Without a display all is drawn into a picture, and the window is as small as can be.
void OpenHiddenWindow() { OpenWindow("", {16, 16}); }

const FrameLoop::Registration drawing(FrameStep::Draw, DrawChanges);
const FrameLoop::Registration showing(FrameStep::Show, Show);

}  // namespace

void Screen::Open(const std::string& title, Vec2 size, bool isHidden) {
    if (isHidden) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengles2");
    if (!SDL_WasInit(SDL_INIT_VIDEO)) StartDisplay(isHidden);
    screen.isHidden = isHidden;
    if (!isHidden) {
        size = FitDisplay(size);
        OpenVisibleWindow(title, size);
    }
    if (isHidden && !screen.isDrawnOnRead) OpenHiddenWindow();
    screen.isOpen = true;
    Device::Get().SetScreen(size * GetPixelDensity(), Device::Get().safeArea);
    Canvas::SetDirty();
}

void Screen::Minimize() {
    if (screen.window && !screen.isHidden) SDL_MinimizeWindow(screen.window);
}

void Screen::Raise() {
    if (!screen.window || screen.isHidden) return;
    ActivateX11Window(screen.window);
    SDL_RaiseWindow(screen.window);
}

void Screen::Close() {
    screen.isOpen = false;
    if (!screen.window) return;
    screen.renderer.reset();
    screen.isDrawn = false;
    SDL_DestroyWindow(std::exchange(screen.window, nullptr));
}

float Screen::GetPixelDensity() {
    if (!screen.window || screen.isHidden) return 1;
    int points = 0;
    int pixels = 0;
    SDL_GetWindowSize(screen.window, &points, nullptr);
    SDL_GetWindowSizeInPixels(screen.window, &pixels, nullptr);
    return points > 0 ? float(pixels) / float(points) : 1;
}

void Screen::DrawOnRead(bool isOn) {
    screen.isDrawnOnRead = isOn;
    if (!isOn && screen.isOpen && !screen.window) OpenHiddenWindow();
}

bool Screen::IsOpen() { return screen.isOpen; }

SDL_Window* Screen::GetWindow() { return screen.window; }

std::shared_ptr<Texture> Screen::Read() {
    if (!screen.isOpen) return nullptr;
    if (!screen.window) OpenHiddenWindow();
    // The window's surface is undefined once it was shown.
    const auto visible = FindVisible();
    PreparePictures(visible, true);
    Draw(visible);
    return screen.renderer->ReadPixels();
}
