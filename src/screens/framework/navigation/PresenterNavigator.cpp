/*
 * Switches between the screens of a canvas and remembers the way back. `OpenScreen` finds a screen
 * by its name; `Open` then hides what it replaces, pushes it on the stack and loads it, and
 * `OnScreenLoaded` makes it visible. `OpenBackScreen` shortens the stack and takes the same path.
 * The stack is static and holds names instead of pointers, so it isn't tied to the screens of one
 * navigator.
 */
#include "screens/framework/navigation/PresenterNavigator.h"

#include <ranges>

#include "api/engine/APIRequestHandler.h"
#include "scene/CallGuarded.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/layout/AnimatedScreen.h"
#include "screens/layout/MobileLayoutMain.h"
#include "ui/Pointer.h"

REGISTER_COMPONENT(PresenterNavigator);

Ref<PresenterNavigator> PresenterNavigator::Instance;
std::vector<PresenterScreenStackItem> PresenterNavigator::screenStack;
Event<> PresenterNavigator::EventApplicationQuit;
Event<> PresenterNavigator::EventFullScreenOpening;

using Type = PresenterScreen::Type;

void PresenterNavigator::Describe(Fields& f) {
    Component::Describe(f);
    f("screenCanvas", screenCanvas)("firstScreen", firstScreen);
    f("acceptedReturnScreens", acceptedReturnScreens)("loaderScreen", loaderScreen);
    f.Value("activeScreen", &PresenterNavigator::GetActiveScreenName);
}

void PresenterNavigator::TellNames(NameCheck& check) const {
    check.Screen(firstScreen);
    for (const std::string& name : acceptedReturnScreens) check.Screen(name);
}

void PresenterNavigator::OnCreate() {
    // While one navigator stands, another registers no handlers and collects no screens.
    if (Instance) return;
    Instance = this;
    Model::QuitHandlerManager::AddNewHandlerMiddle(*this);
    MobileLayoutMain::EventShapeChanged.Add(this, &PresenterNavigator::ShowInNewShape);
    APIRequestHandler::OnConnected().Add(this, &PresenterNavigator::OnConnected);
    if (!screenCanvas) return;
    // Now, so that a screen's scripts aren't enabled before it is opened.
    for (PresenterScreen* screen : screenCanvas->GetAllBelow<PresenterScreen>()) {
        mScreens.emplace_back(screen);
        screen->GetObject().SetActive(false);
    }
}

void PresenterNavigator::OnStart() {
    // Does nothing if a screen was opened before this start. On an empty stack it ends at
    // `firstScreen`.
    if (Instance == this && !mHasOpened) OpenBackScreen(acceptedReturnScreens, firstScreen);
}

void PresenterNavigator::OnDestroy() { Model::QuitHandlerManager::Remove(*this); }

void PresenterNavigator::OpenScreen(std::string_view name, std::shared_ptr<QueryParamList> params, int tab) {
    // An unknown name is ignored. So is a call without a navigator: the lookup returns null then,
    // and `Instance` isn't touched.
    if (PresenterScreen* target = GetPresenterScreen(name)) Instance->Open(*target, std::move(params), tab);
}

void PresenterNavigator::Open(PresenterScreen& target, std::shared_ptr<QueryParamList> params, int tab) {
    PresenterScreen::BeforeLoadState state{.screenName = target.GetName(), .screenTab = tab};
    target.BeforeLoadScreen(state);
    // Leaves before anything is hidden or pushed, so a screen that redirects doesn't get onto the
    // stack.
    if (state.redirected) return;

    mHasOpened = true;
    if (target.type == Type::Screen) {
        EventFullScreenOpening();
        // These are the screens whose `Load` call is still running when one of them opens this
        // full screen in turn. They are given up, as the new screen takes their place.
        for (const auto& overtaken : mLoading) overtaken->AbandonLoad();
    }
    HideScreensFor(target);
    if (target.useLoadingScreen) SetLoaderScreenVisibility(true);
    // Has to copy `params`, since the load below moves them away.
    screenStack.push_back({target.GetName(), target.type, tab, params});

    // Stays on the list just as long as the `Load` call runs. Loads may nest, so the entry taken
    // off afterwards must be the last one.
    mLoading.emplace_back(&target);
    RunGuarded(target.GetName(), [&] { target.Load(std::move(params), {}, tab, OnScreenLoaded); });
    mLoading.pop_back();
}

void PresenterNavigator::HideScreensFor(const PresenterScreen& target) {
    for (const auto& screen : mScreens) {
        // Permanent screens and those of a lower type than the target stay as they are; the same
        // type and higher ones have to go.
        if (!screen || screen->permanent || screen->type < target.type) continue;
        // A target that is already open stays open while it loads again, unless it asks to be
        // hidden.
        if (screen == &target && !target.hideAnywayOnOpenScreen) continue;
        if (screen->type == Type::Screen) {
            screen->GetObject().SetActive(false);
        } else if (screen->IsRunning()) {
            screen->Close();
        }
    }
}

void PresenterNavigator::OnScreenLoaded(PresenterScreen* screen) {
    SetLoaderScreenVisibility(false);
    SceneObject& object = screen->GetObject();
    // A hide that is still under way could otherwise take the screen off again after it is shown.
    if (auto* animated = object.Get<AnimatedScreen>()) animated->CancelHide();
    object.SetActive(true);
    MobileLayoutMain::RefreshLayout(&object);
}

// Walks down from the top: the first full screen is the current one, the next that passes the
// tests is the target. With A, B, a popup and C on the stack and no tests, C is current, the popup
// is passed over and B is opened. The stack is cut to A beforehand, because opening B pushes it
// again.
void PresenterNavigator::OpenBackScreen(const std::optional<Names>& accepted, std::string_view defaultScreen,
                                        const DuplicateTest& isDuplicate) {
    if (!Instance) return;
    const PresenterScreenStackItem* current = nullptr;
    for (std::size_t i = screenStack.size(); i-- > 0;) {
        const PresenterScreenStackItem& item = screenStack[i];
        if (item.screenType != Type::Screen) continue;
        if (!current) {
            current = &item;
            continue;
        }
        if (accepted && std::ranges::count(*accepted, item.screenName) == 0) continue;
        if (isDuplicate && isDuplicate(*current, item)) {
            // With a list of accepted screens the search goes on below a duplicate; without one it
            // ends here and the default screen opens.
            if (accepted) continue;
            break;
        }
        // A copy, because the next line destroys the item in the stack.
        const PresenterScreenStackItem target = item;
        screenStack.resize(i);
        return OpenScreen(target.screenName, target.queryParams, target.tab);
    }
    // The stack isn't shortened on this way; the default screen goes on top of it.
    OpenScreen(defaultScreen);
}

PresenterScreen* PresenterNavigator::GetActivePresenterScreen() {
    if (!Instance) return nullptr;
    for (const auto& screen : Instance->mScreens | std::views::reverse) {
        if (screen && screen->type == Type::Screen && screen->IsRunning()) return screen.Get();
    }
    return nullptr;
}

void PresenterNavigator::RenewActiveScreen() {
    if (auto* screen = GetActivePresenterScreen()) screen->Renew({});
}

PresenterScreen* PresenterNavigator::GetPresenterScreen(std::string_view name) {
    if (!Instance) return nullptr;
    for (const auto& screen : Instance->mScreens) {
        if (screen && screen->GetName() == name) return screen.Get();
    }
    return nullptr;
}

bool PresenterNavigator::IsActiveScreen(const PresenterScreen& screen) {
    if (!Instance || !screen.GetObject().IsActive()) return false;
    // An active screen of the same or a higher type takes the place of this one, so at most one
    // screen of the highest active type can pass.
    return std::ranges::none_of(Instance->mScreens, [&](const Ref<PresenterScreen>& other) {
        return other && other != &screen && other->GetObject().IsActive() && other->type >= screen.type;
    });
}

void PresenterNavigator::SetLoaderScreenVisibility(bool isVisible) {
    if (Instance && Instance->loaderScreen) Instance->loaderScreen->SetActive(isVisible);
}

void PresenterNavigator::ShowInNewShape() {
    RenewScreens([](PresenterScreen* screen) { MobileLayoutMain::RefreshLayout(&screen->GetObject()); });
}

// Pictures and figures that have failed for want of a connection come without a touch.
void PresenterNavigator::OnFrame() {
    // The flag stays set while the pointer is down, so the renewal waits for the release and then
    // runs once for each new connection.
    if (!mIsConnectionNew || Pointer::IsDown()) return;
    mIsConnectionNew = false;
    RenewScreens({});
}

void PresenterNavigator::RenewScreens(const PresenterScreen::Callback& onDisplayed) const {
    // Goes through a copy, so that the loop stays valid whatever a renewal does to the list.
    for (const auto& screen : std::vector(mScreens)) {
        if (!screen || !screen->IsRunning()) continue;
        CallGuarded(*screen, [&] { screen->Renew(onDisplayed); });
    }
}

PresenterNavigator::Names PresenterNavigator::GetScreenNames() const {
    Names names;
    for (const auto& screen : mScreens) {
        if (screen) names.push_back(screen->GetName());
    }
    return names;
}

std::string PresenterNavigator::GetActiveScreenName() const {
    const PresenterScreen* screen = GetActivePresenterScreen();
    return screen ? screen->GetName() : "";
}

// The book screen looks after its book's folder itself.
void PresenterNavigator::OnMyAppQuit() {
    if (GetActiveScreenName() != "Book") EventApplicationQuit();
}
