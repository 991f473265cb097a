#pragma once

#include <vector>

#include "base/Geometry.h"
#include "scene/Component.h"

class Canvas;
class Text;

// Fits the program's screens to the device: scales a root rectangle so that the reference resolution fills
// the screen, measures the area that is free of notches, and what is left of it for a book.
class UIScaler : public Component {
public:
    using Callback = Event<>;
    enum class Orientation { Portrait = 1, LandscapeLeft = 3, AutoRotation = 5 };

    static inline Ref<UIScaler> Instance;  // the main scaler

    void Describe(Fields& fields) override;

    float GetScaleFactor() const { return mScaleFactor; }
    Vec2 GetSize() const;  // of the root rectangle, in canvas units
    float GetWidth() const { return GetSize().x; }
    float GetHeight() const { return GetSize().y; }
    float GetRatio() const { return GetWidth() / GetHeight(); }
    Vec2 GetScreenSize() const { return mScreenSize; }                      // pixels, when last refreshed
    const Margins& GetSafeAreaMargins() const { return mSafeAreaMargins; }  // canvas units
    Vec2 GetBookCleanArea() const { return mBookCleanArea; }
    bool IsUsingMobileBorder() const { return mUseMobileBorder; }
    void SetUseMobileBorder(bool aIsUsed) { mUseMobileBorder = aIsUsed; }

    void ManualRefresh();
    void SetDebugSafeArea(Rect aSafeArea);  // pixels, from the lower left corner
    void HideDebugText();

    // Further scalers copy the results of the main one.
    void AddScaler(UIScaler* aScaler);
    void UpdateSizeFrom(const UIScaler& aScaler);
    void UpdateSafeAreaFrom(const UIScaler& aScaler);

    static float GetScale(float aWidth, float aHeight, Vec2 aReferenceResolution, float aMatch);
    static bool OnDesktopAndLetterBox() { return false; }
    static Orientation FindOrientation();  // of the screen as it is now

    Callback EventSizeChanged;
    Callback EventSafeAreaChanged;
    Callback EventBeforeUpdateCleanArea;  // the place to choose the border

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;

private:
    void RefreshSize();
    void RefreshSafeArea();
    void MeasureScreen();
    void HideScalers();
    void UpdateCleanArea();
    void ShowDebugText();

    std::vector<Ref<UIScaler>> mOtherScalers;
    Vec2 mReferenceResolution{2048, 1536};
    Vec2 mScreenSize{2048, 1536};
    float mMatchWidthOrHeight = 0;  // 0 fits the width, 1 the height
    Rect mSafeArea;
    Orientation mOrientation = Orientation::AutoRotation;
    Ref<SceneObject> mSafeAreaTransform;  // stretched over the safe area
    Ref<SceneObject> mDebugTextRoot;
    Ref<Text> mDebugText;
    bool mShowDebugText = false;
    Ref<SceneObject> mScalerLeft;
    Ref<SceneObject> mScalerRight;
    Vec2 mBookUIBorderTablet{100, 50};
    Vec2 mBookUIBorderMobile{100, 50};
    float mScaleFactor = 0;
    Margins mSafeAreaMargins;
    Vec2 mBookCleanArea{100, 100};
    bool mUseMobileBorder = false;
};
