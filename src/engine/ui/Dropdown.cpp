#include "ui/Dropdown.h"

#include "base/Clock.h"
#include "draw/Image.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/Button.h"
#include "ui/Canvas.h"
#include "ui/CanvasGroup.h"
#include "ui/DropdownItem.h"
#include "ui/RectTransform.h"
#include "ui/ScrollView.h"
#include "ui/Toggle.h"

namespace {

void ShowOption(const Dropdown::Option& option, Text* text, Image* image) {
    if (text) text->SetText(option.text);
    if (!image) return;
    image->SetSprite(option.image);
    image->SetEnabled(option.image != nullptr);
}

SceneObject* FindRootCanvas(SceneObject& object) {
    SceneObject* root = nullptr;
    for (SceneObject* above = &object; above; above = above->GetParent()) {
        if (above->Get<Canvas>()) root = above;
    }
    return root;
}

// Runs on the list itself, which may outlive the control's interest in it.
Routine Fade(Ref<CanvasGroup> list, float from, float to, float duration) {
    for (float time = 0; time < duration; time += Clock::GetDelta()) {
        list->SetAlpha(from + (to - from) * time / duration);
        co_await NextFrame();
    }
    list->SetAlpha(to);
    if (to == 0) list->GetObject().Destroy();
}

void StartFade(SceneObject& list, float to, float duration) {
    CanvasGroup* group = list.Get<CanvasGroup>();
    if (!group) group = &list.Add<CanvasGroup>();
    group->SetBlockingPointers(to > 0);
    group->StopRoutines();
    group->StartRoutine(Fade(group, to > 0 ? 0 : group->GetAlpha(), to, duration));
}

}  // namespace

void Dropdown::Describe(Fields& fields) {
    Selectable::Describe(fields);
    fields("options", mOptions)("value", mValue)("onValueChanged", onValueChanged);
    fields("caption", mCaption)("captionImage", mCaptionImage)("template", mTemplate)("fadeTime", mFadeTime);
    fields.Value("isOpen", &Dropdown::IsOpen);
    fields.Operation("SetValue", &Dropdown::SetValue)
        .Operation("SetValueSilently", &Dropdown::SetValueSilently);
    fields.Operation("Show", &Dropdown::Show).Operation("Hide", &Dropdown::Hide);
}

void Dropdown::SetOptions(std::vector<Option> options) {
    mOptions = std::move(options);
    mValue = std::clamp(mValue, 0, std::max(0, static_cast<int>(mOptions.size()) - 1));
    ShowValue();
}

void Dropdown::Set(int value, bool notifies) {
    if (mOptions.empty()) return;
    value = std::clamp(value, 0, static_cast<int>(mOptions.size()) - 1);
    if (value == mValue) return;
    mValue = value;
    ShowValue();
    if (notifies) onValueChanged(value);
}

void Dropdown::ShowValue() {
    const auto index = static_cast<std::size_t>(mValue);
    ShowOption(index < mOptions.size() ? mOptions[index] : Option(), mCaption.Get(), mCaptionImage.Get());
}

void Dropdown::Show() {
    SceneObject* canvas = FindRootCanvas(GetObject());
    if (IsOpen() || !CanInteract() || !mTemplate || !canvas) return;
    EndDip();  // the list is placed by the control at rest
    mBlocker = &CreateBlocker(*canvas);
    mList = &CreateList(*mTemplate);
    FillList();
    // Above all else, and free of masks around the control.
    mList->SetParent(*canvas, true);
    mList->SetActive(true);
    PlaceList(*canvas);
    StartFade(*mList, 1, mFadeTime);
}

void Dropdown::Hide() {
    if (!IsOpen()) return;
    StartFade(*std::exchange(mList, nullptr), 0, mFadeTime);
    CloseList();
    Keys::SetFocus(&GetObject());
}

void Dropdown::CloseList() {
    if (mList) mList->Destroy();
    if (mBlocker) mBlocker->Destroy();
}

void Dropdown::OnFrame() {
    Selectable::OnFrame();
    if (IsOpen() && Keys::IsPressedNow(Key::Back)) Hide();
}

void Dropdown::OnDisable() {
    Selectable::OnDisable();
    CloseList();
}

SceneObject& Dropdown::CreateBlocker(SceneObject& canvas) {
    SceneObject& blocker = SceneObject::Create("Blocker", &canvas);
    blocker.GetRect().SetAnchors({0, 0}, {1, 1});
    blocker.GetRect().SetSizeDelta({});
    blocker.Add<Image>().SetAlpha(0);
    blocker.Add<Button>().onClick.Add(this, &Dropdown::Hide);
    return blocker;
}

SceneObject& Dropdown::CreateList(const SceneObject& source) {
    SceneObject& list = source.Copy(source.GetParent());
    list.SetName("Dropdown List");
    return list;
}

DropdownItem& Dropdown::CreateItem(const DropdownItem& source, const Option& option, int index) {
    SceneObject& object = source.GetObject().Copy(source.GetObject().GetParent());
    object.SetName("Item " + std::to_string(index) + (option.text.empty() ? "" : ": " + option.text));
    return *object.Get<DropdownItem>();
}

// One row below the other, from where the template has its item. A short list is no higher than its rows.
void Dropdown::FillList() {
    const DropdownItem* source = mList->GetBelow<DropdownItem>();
    if (!source) return;
    const RectTransform& first = source->GetRect();
    RectTransform& content = source->GetObject().GetParent()->GetRect();
    const float rowHeight = first.GetHeight();
    const float margin =
        content.GetLocalRect().Top() - (first.GetLocalPosition().y + first.GetLocalRect().Top());

    for (int i = 0; i < static_cast<int>(mOptions.size()); ++i) {
        const Option& option = mOptions[static_cast<std::size_t>(i)];
        const DropdownItem& item = CreateItem(*source, option, i);
        item.GetRect().SetAnchoredPosition(first.GetAnchoredPosition() -
                                           Vec2{0, rowHeight * static_cast<float>(i)});
        ShowOption(option, item.text.Get(), item.image.Get());
        if (!item.toggle) continue;
        item.toggle->SetOnSilently(i == mValue);
        item.toggle->onValueChanged.Add(*this, [this, i](bool) { Choose(i); });
    }
    source->GetObject().SetActive(false);

    const auto rows = static_cast<float>(std::max<std::size_t>(1, mOptions.size()));
    content.SetHeight(rows * rowHeight + 2 * margin);
    RectTransform& list = mList->GetRect();
    const float frame = list.GetHeight() - content.GetObject().GetParent()->GetRect().GetHeight();
    list.SetHeight(std::min(list.GetHeight(), content.GetHeight() + frame));
    if (auto* view = mList->GetBelow<ScrollView>(); view && rows > 1) {
        view->SetVerticalPosition(1 - static_cast<float>(mValue) / (rows - 1));
    }
}

// Moves the list above the control where there is no room below.
void Dropdown::PlaceList(const SceneObject& canvas) {
    RectTransform& list = mList->GetRect();
    const Rect room = canvas.GetRect().GetScreenRect();
    const Rect control = GetRect().GetScreenRect();
    const Rect place = list.GetScreenRect();
    if (place.y >= room.y) return;
    const float gap = control.y - place.Top();
    const float bottom = std::min(control.Top() + gap, room.Top() - place.height);
    list.SetPosition(list.GetPosition() + Vec2{0, bottom - place.y});
}

void Dropdown::Choose(int index) {
    Hide();
    SetValue(index);
}

REGISTER_COMPONENT(Dropdown);
