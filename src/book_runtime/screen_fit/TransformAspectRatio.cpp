/*
 * Turns the chosen entry of a ratio list into a page size and lays that on the target rectangle.
 * Size changes of the UIScaler, the dropdown and switching on lead to UpdateTransform, while
 * switching off leads to ResetTransform. Either one stores the ratio and size first and sends
 * EventRatioChanged last, so that listeners can read the finished values.
 */
#include "book_runtime/screen_fit/TransformAspectRatio.h"

#include "base/Numbers.h"
#include "book_runtime/player/Config.h"
#include "book_runtime/screen_fit/UIScaler.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Dropdown.h"
#include "ui/RectTransform.h"
#include "ui/Toggle.h"

REGISTER_COMPONENT(TransformAspectRatio);

namespace {

constexpr float heightWithoutScaler = 1536;

float GetPageWidth() { return Config::Instance ? Config::Instance->mDefaultWidth : 2048; }
float GetMinPageHeight() { return Config::Instance ? Config::Instance->mMinHeight : 1152; }

}  // namespace

void TransformAspectRatio::Ratio::Describe(Fields& fields) {
    fields("name", name)("width", width)("height", height);
}

void TransformAspectRatio::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("isFitting", mIsEnabled)("useScaler", mUseScaler)("useOffset", mUseOffset)("target", mTarget)(
        "toggle", mToggle)("dropdown", mDropdown)("ratios", mRatioList)("index", mIndex)("onRatioChanged",
                                                                                         EventRatioChanged);
    fields.Value("aspectRatio", &TransformAspectRatio::GetAspectRatio)
        .Value("size", &TransformAspectRatio::GetSize)
        .Operation("OnToggleChanged", &TransformAspectRatio::OnToggleChanged)
        .Operation("OnDropdownChanged", &TransformAspectRatio::OnDropdownChanged);
}

void TransformAspectRatio::OnStart() {
    if (UIScaler::Instance)
        UIScaler::Instance->EventSizeChanged.Add(this, &TransformAspectRatio::UpdateTransform);
    if (mDropdown) {
        std::vector<Dropdown::Option> options;
        for (const Ratio& ratio : mRatioList) options.push_back({ratio.name, nullptr});
        mDropdown->SetOptions(std::move(options));
        // Listens after the options are set, so that filling the list cannot change the index
        // through this handler.
        mDropdown->onValueChanged.Add(this, &TransformAspectRatio::OnDropdownChanged);
    }
    if (mToggle) mToggle->onValueChanged.Add(this, &TransformAspectRatio::OnToggleChanged);
    UpdateTransform();
}

SceneObject& TransformAspectRatio::GetTarget() const { return mTarget ? *mTarget : GetObject(); }

void TransformAspectRatio::UpdateTransform() {
    if (!mIsEnabled || mRatioList.empty()) return;
    // The empty list has returned above, so the upper bound is at least 0, as std::clamp requires.
    mIndex = std::clamp(mIndex, 0, static_cast<int>(mRatioList.size()) - 1);
    const Ratio& ratio = mRatioList[static_cast<std::size_t>(mIndex)];
    const bool hasScaler = mUseScaler && UIScaler::Instance;
    const float height = hasScaler ? UIScaler::Instance->GetHeight() : heightWithoutScaler;
    mAspectRatio = ratio.height / ratio.width;
    mSize = {GetPageWidth(), GetPageWidth() * mAspectRatio};

    RectTransform& target = GetTarget().GetRect();
    if (mUseOffset) {
        // With a height of 1536 and a page width of 2048, a 16 by 9 page is 1152 high: the scale
        // stays 1 and the inset is 192 above and below. A square page is 2048 high: the inset
        // becomes -256, and the scale of 0.75 brings the stretched rectangle back to 1536.
        const float scale = std::min(height / mSize.y, 1.0f);
        const float border = (height - mSize.y) * 0.5f;
        const float inset = std::abs(border) < 1 ? 0 : border;
        target.SetScale({scale, scale});
        target.SetOffsets({0, inset}, {0, -inset});
    } else {
        const float minHeight = GetMinPageHeight();
        // A page that is too low grows in both directions and keeps its ratio: 2 by 1 gives 2048 x
        // 1024, which a least height of 1152 turns into 2304 x 1152.
        if (minHeight > mSize.y) {
            mSize = {std::nearbyint(minHeight / mAspectRatio), std::nearbyint(minHeight)};
        }
        target.SetScale({1, 1});
        target.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
        target.SetAnchoredPosition({0, 0});
        target.SetSize(mSize);
    }
    EventRatioChanged(mAspectRatio);
}

void TransformAspectRatio::ResetTransform() {
    RectTransform& target = GetTarget().GetRect();
    target.SetScale({1, 1});
    target.SetOffsets({0, 0}, {0, 0});
    // The ratio comes from the whole root rectangle here, not from the list, so this works with an
    // empty list, too.
    const Vec2 size = UIScaler::Instance ? UIScaler::Instance->GetSize() : target.GetSize();
    mAspectRatio = size.y / size.x;
    mSize = {GetPageWidth(), GetPageWidth() * mAspectRatio};
    EventRatioChanged(mAspectRatio);
}

void TransformAspectRatio::OnToggleChanged(bool aIsOn) {
    // Has to be set first, because UpdateTransform returns at once while it is false.
    mIsEnabled = aIsOn;
    aIsOn ? UpdateTransform() : ResetTransform();
}

void TransformAspectRatio::OnDropdownChanged(int aIndex) {
    // Kept even while fitting is switched off, and used when it is switched on again.
    mIndex = aIndex;
    UpdateTransform();
}
