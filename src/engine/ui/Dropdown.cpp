/*
 * Keeps a chosen option, shows it in the caption and lets it be changed through a list made anew
 * at each opening. Show puts a blocker and a copy of the template below the root canvas and fills
 * the copy with rows; a row's toggle or the enter key then leads through Choose to Hide and Set.
 * The control counts as open while mList is set. Hide gives the list away to a fade that destroys
 * it at the end, while CloseList takes it down at once.
 */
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
    // An option without a picture switches the image off, and a later one that has a picture
    // switches it on again.
    image->SetEnabled(option.image != nullptr);
}

// Climbs to the very top and keeps the last canvas met, which is the outermost; null when there is
// none.
SceneObject* FindRootCanvas(SceneObject& object) {
    SceneObject* root = nullptr;
    for (SceneObject* above = &object; above; above = above->GetParent()) {
        if (above->Get<Canvas>()) root = above;
    }
    return root;
}

// Runs on the list itself, which may outlive the control's interest in it.
Routine Fade(Ref<CanvasGroup> list, float from, float to, float duration) {
    // A duration of 0 skips the loop, and with it the division, and goes straight to the final
    // opacity.
    for (float time = 0; time < duration; time += Clock::GetDelta()) {
        list->SetAlpha(from + (to - from) * time / duration);
        co_await NextFrame();
    }
    // The loop ends before the exact end value is reached, so it is set here.
    list->SetAlpha(to);
    if (to == 0) list->GetObject().Destroy();
}

void StartFade(SceneObject& list, float to, float duration) {
    CanvasGroup* group = list.Get<CanvasGroup>();
    if (!group) group = &list.Add<CanvasGroup>();
    // A list on its way out lets pointers through from the start of the fade, not just when it is
    // gone.
    group->SetBlockingPointers(to > 0);
    // Ends a fade that is still running, as two would both write the opacity. A list hidden when
    // it has reached 0.4 fades out from 0.4.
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
    mValue = 0;
    CloseList();  // its rows are those of the old options
    ShowValue();
}

const Dropdown::Option& Dropdown::GetChosen() const {
    static const Option none;
    // A negative value becomes a huge index here and so gets the empty option too.
    const auto index = static_cast<std::size_t>(mValue);
    return index < mOptions.size() ? mOptions[index] : none;
}

void Dropdown::Set(int value, bool notifies) {
    if (mOptions.empty()) return;
    // Limited first and compared afterwards: with three options, 7 becomes 2, and if 2 is already
    // chosen nobody is notified.
    value = std::clamp(value, 0, static_cast<int>(mOptions.size()) - 1);
    if (value == mValue) return;
    mValue = value;
    ShowValue();
    if (notifies) onValueChanged(value);
}

void Dropdown::ShowValue() { ShowOption(GetChosen(), mCaption.Get(), mCaptionImage.Get()); }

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
    // Comes after FillList, which sets the list's height, and after the move to the canvas, since
    // it measures where the list stands on the screen.
    PlaceList(*canvas);
    mShownFor = GetRect().GetScreenRect();
    StartFade(*mList, 1, mFadeTime);
    Keys::EventKey().Add(this, &Dropdown::OnListKey);
}

void Dropdown::OnFrame() {
    Selectable::OnFrame();
    if (mList && GetRect().GetScreenRect() != mShownFor) Reopen();
}

void Dropdown::Reopen() {
    // Without a fade the list doesn't start from transparent again at each step of a resize. The
    // time is put back once Show has used it.
    const float fadeTime = std::exchange(mFadeTime, 0);
    CloseList();
    Show();
    mFadeTime = fadeTime;
}

void Dropdown::Hide() {
    if (!IsOpen()) return;
    // Emptying mList first keeps CloseList from destroying the list that is about to fade.
    StartFade(*std::exchange(mList, nullptr), 0, mFadeTime);
    CloseList();
    Keys::SetFocus(&GetObject());
}

// Also called with nothing open, by SetOptions and OnDisable, hence the checks.
void Dropdown::CloseList() {
    Keys::EventKey().Remove(this, &Dropdown::OnListKey);
    mItems.clear();
    if (mList) mList->Destroy();
    if (mBlocker) mBlocker->Destroy();
}

void Dropdown::OnDisable() {
    Selectable::OnDisable();
    CloseList();
}

SceneObject& Dropdown::CreateBlocker(SceneObject& canvas) {
    SceneObject& blocker = SceneObject::Create("Blocker", &canvas);
    blocker.GetRect().SetAnchors({0, 0}, {1, 1});
    blocker.GetRect().SetSizeDelta(canvas.GetRect().GetSize());  // still covers the edges while it dips
    // Graphics are hit even when transparent, so this catches the taps without being seen.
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

void Dropdown::FillList() {
    mFirstItem = mList->GetBelow<DropdownItem>();
    if (!mFirstItem) return;
    for (int i = 0; i < static_cast<int>(mOptions.size()); ++i) {
        const Option& option = mOptions[static_cast<std::size_t>(i)];
        DropdownItem& item = CreateItem(*mFirstItem, option, i);
        mItems.emplace_back(&item);
        ShowOption(option, item.text.Get(), item.image.Get());
        // A change in either direction chooses the row, so switching off the toggle of the marked
        // one does too.
        if (item.toggle) item.toggle->onValueChanged.Add(*this, [this, i](bool) { Choose(i); });
    }
    // Hidden only after the copying, so that the rows are taken from the item as the template has
    // it.
    mFirstItem->GetObject().SetActive(false);
    // Sets the height of the rows' parent, which the next line passes on to SizeList.
    ArrangeItems();
    SizeList(mList->GetRect(), mFirstItem->GetObject().GetParent()->GetRect().GetHeight());
    MarkItem(mValue);
}

void Dropdown::ArrangeItems() {
    if (!mFirstItem) return;
    const RectTransform& first = mFirstItem->GetRect();
    RectTransform& content = mFirstItem->GetObject().GetParent()->GetRect();
    // The gap above the first row, which is kept below the last one as well: three rows of 20 with
    // a margin of 4 need 60 + 8 = 68.
    const float margin =
        content.GetLocalRect().Top() - (first.GetLocalPosition().y + first.GetLocalRect().Top());
    float height = 0;
    for (const auto& item : mItems) {
        // Inactive rows take no room, and those after them move up.
        if (!item->GetObject().IsActive()) continue;
        item->GetRect().SetAnchoredPosition(first.GetAnchoredPosition() - Vec2{0, height});
        height += first.GetHeight();
    }
    content.SetHeight(std::max(height, first.GetHeight()) + 2 * margin);
}

void Dropdown::SizeList(RectTransform& list, float rowsHeight) {
    const RectTransform& viewport = mFirstItem->GetObject().GetParent()->GetParent()->GetRect();
    // List height less viewport height is the frame around the rows. With a list of 150 and a
    // viewport of 140, rows of 68 give 78, while rows of 300 leave the list at 150.
    list.SetHeight(std::min(list.GetHeight(), rowsHeight + list.GetHeight() - viewport.GetHeight()));
}

void Dropdown::MarkItem(int index) {
    if (index < 0 || index >= std::ssize(mItems)) return;
    mMarked = index;
    for (int i = 0; const auto& item : mItems) {
        // Silently, because the toggles' event is bound to Choose and would close the list.
        if (item->toggle) item->toggle->SetOnSilently(i == index);
        ++i;
    }
    const auto isShown = [](const Ref<DropdownItem>& item) { return item->GetObject().IsActive(); };
    const auto rows = static_cast<float>(std::ranges::count_if(mItems, isShown));
    auto* view = mList->GetBelow<ScrollView>();
    if (!view) return;
    const auto above = static_cast<float>(std::count_if(mItems.begin(), mItems.begin() + index, isShown));
    // Runs from 1 at the first active row to 0 at the last: the third of five gives 1 - 2 / 4 =
    // 0.5. The lower limit of 1 avoids dividing by 0 when there is a single row.
    view->SetVerticalPosition(1 - above / std::max(1.0f, rows - 1));
}

// While the list is open its keys are its own, wherever the focus is.
void Dropdown::OnListKey(Key key) {
    if (key == Key::Up || key == Key::Down) {
        MoveMark(key == Key::Up ? -1 : 1);
    } else if (key == Key::Enter) {
        Choose(mMarked);
    } else if (key == Key::Back || key == Key::Tab) {
        Hide();
    } else {
        // Other keys go on unconsumed.
        return;
    }
    Keys::Consume(key);
}

void Dropdown::MoveMark(int step) {
    // Passes over inactive rows; at either end the mark stays where it is.
    for (int index = mMarked + step; index >= 0 && index < std::ssize(mItems); index += step) {
        if (mItems[static_cast<std::size_t>(index)]->GetObject().IsActive()) return MarkItem(index);
    }
}

// Moves the list above the control where there is no room below.
void Dropdown::PlaceList(const SceneObject& canvas) {
    RectTransform& list = mList->GetRect();
    const Rect room = canvas.GetRect().GetScreenRect();
    const Rect control = GetRect().GetScreenRect();
    const Rect place = list.GetScreenRect();
    if (place.y >= room.y) return;
    // The gap between control and list is kept on the other side, as far as the canvas has room.
    // On a canvas from 0 to 600, with the control from 50 to 80 and the list from -55 to 45, the
    // gap is 5 and the new bottom is 85.
    const float gap = control.y - place.Top();
    const float bottom = std::min(control.Top() + gap, room.Top() - place.height);
    list.SetPosition(list.GetPosition() + Vec2{0, bottom - place.y});
}

void Dropdown::Choose(int index) {
    // Closes first, so that handlers of onValueChanged find the dropdown closed and may open it
    // again or give it new options.
    Hide();
    SetValue(index);
}

REGISTER_COMPONENT(Dropdown);
