/*
 * Computes a scale factor from the screen's pixels, and with it the safe margins and the book's
 * area in canvas units. The first scaler created becomes Instance; others register with it in
 * OnStart and receive its results then and at its later refreshes. OnFrame polls the device and
 * starts a refresh when something differs. Size comes before safe area, because the margins are
 * divided by the scale factor.
 */
#include "book_runtime/screen_fit/UIScaler.h"

#include <cmath>

#include "base/Numbers.h"
#include "device/Device.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/Canvas.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(UIScaler);

namespace {

constexpr float debugTextSeconds = 10;

// Only handhelds have edges that belong to the system.
bool IsHandheld() {
    const auto platform = Device::Get().platform;
    return platform == Device::Platform::Android || platform == Device::Platform::IOS;
}

}  // namespace

void UIScaler::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("referenceResolution", mReferenceResolution)("matchWidthOrHeight", mMatchWidthOrHeight)(
        "safeAreaTransform", mSafeAreaTransform)("debugTextRoot", mDebugTextRoot)("debugText", mDebugText)(
        "showDebugText", mShowDebugText)("scalerLeft", mScalerLeft)("scalerRight", mScalerRight)(
        "bookUIBorderTablet", mBookUIBorderTablet)("bookUIBorderMobile", mBookUIBorderMobile)(
        "useMobileBorder", mUseMobileBorder);
    fields.Value("scaleFactor", &UIScaler::GetScaleFactor)
        .Value("size", &UIScaler::GetSize)
        .Value("bookCleanArea", &UIScaler::GetBookCleanArea)
        .Operation("ManualRefresh", &UIScaler::ManualRefresh)
        .Operation("HideDebugText", &UIScaler::HideDebugText);
}

void UIScaler::OnCreate() {
    if (!Instance) Instance = this;
    MeasureScreen();  // others read the size before this starts
}

void UIScaler::OnStart() {
    if (Instance != this) Instance->AddScaler(this);
    ManualRefresh();
}

void UIScaler::OnFrame() {
    if (Device::Get().screenSize != mScreenSize) ManualRefresh();
    // The remembered value starts as AutoRotation, which FindOrientation does not return, so the
    // first frame refreshes the safe area in any case.
    if (const auto orientation = FindOrientation(); orientation != mOrientation) {
        mOrientation = orientation;
        RefreshSafeArea();
    }
    // Elsewhere the safe area stays as SetDebugSafeArea left it; on a handheld the device's own
    // replaces that in the next frame.
    if (!IsHandheld()) return;
    const Margins& edges = Device::Get().safeArea;
    // Turns insets into a rectangle from the lower left corner: on 2400 x 1080 pixels, insets of
    // 100 at the left and 60 at the bottom give {100, 60, 2300, 1020}.
    const Rect safeArea{edges.left, edges.bottom, mScreenSize.x - edges.left - edges.right,
                        mScreenSize.y - edges.top - edges.bottom};
    if (safeArea != mSafeArea) {
        mSafeArea = safeArea;
        RefreshSafeArea();
    }
}

UIScaler::Orientation UIScaler::FindOrientation() {
    const Vec2 screen = Device::Get().screenSize;
    // A square screen counts as landscape, and LandscapeLeft stands for both ways of holding it
    // sideways.
    return screen.y > screen.x ? Orientation::Portrait : Orientation::LandscapeLeft;
}

Vec2 UIScaler::GetSize() const { return GetRect().GetSize(); }

void UIScaler::ManualRefresh() {
    RefreshSize();
    RefreshSafeArea();
}

void UIScaler::SetDebugSafeArea(Rect aSafeArea) {
    mSafeArea = aSafeArea;
    ManualRefresh();
}

float UIScaler::GetScale(float aWidth, float aHeight, Vec2 aReferenceResolution, float aMatch) {
    // Weighs the two quotients by their exponents. For 4096 x 1536 pixels and a reference of 2048
    // x 1536, a match of 0 gives 2, a match of 1 gives 1, and 0.5 gives about 1.41.
    return std::pow(aWidth / aReferenceResolution.x, 1 - aMatch) *
           std::pow(aHeight / aReferenceResolution.y, aMatch);
}

void UIScaler::MeasureScreen() {
    const Vec2 screen = Device::Get().screenSize;
    // Without a size the last good measurements stay, so the factor does not drop to 0.
    if (screen.x <= 0 || screen.y <= 0) return;
    mScreenSize = screen;
    mScaleFactor = GetScale(screen.x, screen.y, mReferenceResolution, mMatchWidthOrHeight);
    if (auto* canvas = GetObject().Get<Canvas>()) canvas->SetScaleFactor(mScaleFactor);
}

void UIScaler::RefreshSize() {
    MeasureScreen();
    HideScalers();
    UpdateCleanArea();
    // Goes through a copy, because the events sent on the way may lead to AddScaler, which changes
    // the list.
    for (const auto& scaler : std::vector(mOtherScalers)) {
        if (scaler) scaler->UpdateSizeFrom(*this);
    }
    EventSizeChanged();
}

void UIScaler::HideScalers() {
    if (mScalerLeft) mScalerLeft->SetActive(false);
    if (mScalerRight) mScalerRight->SetActive(false);
}

void UIScaler::RefreshSafeArea() {
    // An empty rectangle means that no safe area is known yet; the margins then keep their values
    // and no event is sent.
    if (mSafeArea == Rect() || mScreenSize.x <= 0 || mScreenSize.y <= 0 || mScaleFactor <= 0) return;
    // Anchors are fractions of the screen: an area from 100 to 1900 on a width of 2000 gives 0.05
    // and 0.95. With a factor of 2, the margins below are 50 at either side.
    const Vec2 lower = mSafeArea.Position() / mScreenSize;
    const Vec2 upper = Vec2{mSafeArea.Right(), mSafeArea.Top()} / mScreenSize;
    const bool isOnScreen = lower.x >= 0 && lower.y >= 0 && upper.x >= 0 && upper.y >= 0;
    if (isOnScreen && mSafeAreaTransform) mSafeAreaTransform->GetRect().SetAnchors(lower, upper);
    mSafeAreaMargins = {mSafeArea.x / mScaleFactor, (mScreenSize.x - mSafeArea.Right()) / mScaleFactor,
                        (mScreenSize.y - mSafeArea.Top()) / mScaleFactor, mSafeArea.y / mScaleFactor};
    if (isOnScreen && mShowDebugText) ShowDebugText();
    UpdateCleanArea();
    for (const auto& scaler : std::vector(mOtherScalers)) {
        if (scaler) scaler->UpdateSafeAreaFrom(*this);
    }
    EventSafeAreaChanged();
}

void UIScaler::UpdateCleanArea() {
    // Comes before the border is read, so that a listener's SetUseMobileBorder still counts in
    // this pass.
    EventBeforeUpdateCleanArea();
    const Vec2 border = mUseMobileBorder ? mBookUIBorderMobile : mBookUIBorderTablet;
    const Margins& safe = mSafeAreaMargins;
    // A size of 2048 x 1536 with a left margin of 50 and a border of {100, 50} leaves 1798 x 1436.
    mBookCleanArea =
        GetSize() - Vec2{safe.left + safe.right + 2 * border.x, safe.top + safe.bottom + 2 * border.y};
}

void UIScaler::ShowDebugText() {
    if (!mDebugText || !mDebugTextRoot) return;
    const auto print = [](float number) { return Numbers::ToText(number); };
    mDebugText->SetText("SafeArea size: L:" + print(mSafeAreaMargins.left) +
                        ", R:" + print(mSafeAreaMargins.right) + ", T:" + print(mSafeAreaMargins.top) +
                        ", B:" + print(mSafeAreaMargins.bottom));
    mDebugTextRoot->SetActive(true);
    // A call still waiting from an earlier text would hide this one too soon.
    CancelCalls("HideDebugText");
    CallLater("HideDebugText", debugTextSeconds);
}

void UIScaler::HideDebugText() {
    if (mDebugTextRoot) mDebugTextRoot->SetActive(false);
}

void UIScaler::AddScaler(UIScaler* aScaler) {
    // Also drops scalers that are gone, and keeps one that registers again from being listed
    // twice.
    std::erase_if(mOtherScalers, [&](auto& scaler) { return !scaler || scaler == aScaler; });
    mOtherScalers.emplace_back(aScaler);
    aScaler->UpdateSizeFrom(*this);
    aScaler->UpdateSafeAreaFrom(*this);
}

void UIScaler::UpdateSizeFrom(const UIScaler& aScaler) {
    // Copied rather than measured, so the main scaler's reference resolution and match decide
    // here, too.
    mScreenSize = aScaler.mScreenSize;
    mScaleFactor = aScaler.mScaleFactor;
    if (auto* canvas = GetObject().Get<Canvas>()) canvas->SetScaleFactor(mScaleFactor);
    HideScalers();
    mBookCleanArea = aScaler.mBookCleanArea;
    EventSizeChanged();
}

void UIScaler::UpdateSafeAreaFrom(const UIScaler& aScaler) {
    if (mSafeAreaTransform && aScaler.mSafeAreaTransform) {
        const RectTransform& source = aScaler.mSafeAreaTransform->GetRect();
        mSafeAreaTransform->GetRect().SetAnchors(source.GetAnchorMin(), source.GetAnchorMax());
    }
    mSafeAreaMargins = aScaler.mSafeAreaMargins;
    // Copied again, since the main scaler computes it anew when its safe area changes.
    mBookCleanArea = aScaler.mBookCleanArea;
    EventSafeAreaChanged();
}
