/*
 * Connects the focus, keys, typed text and pointer with a TextEdit, and tells listeners what came
 * of it. Most input changes mEdit first and then calls Commit, which copies the result to mText,
 * refreshes the label and raises onValueChanged if the text differs. Editing runs from OnFocus to
 * EndEdit, and the input handlers for typing and keys do nothing outside it. Text that an input
 * method is still composing stays in mComposition, apart from mEdit, until OnType delivers it.
 */
#include "ui/TextInput.h"

#include "base/Clock.h"
#include "base/Unicode.h"
#include "base/Utf16.h"
#include "device/Device.h"
#include "device/Keyboard.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/Pointer.h"
#include "ui/RectTransform.h"
#include "ui/ScrollView.h"
#include "ui/TextCaret.h"

void TextInput::Describe(Fields& fields) {
    Selectable::Describe(fields);
    fields("contentType", mContentType)("characterLimit", mCharacterLimit)("isMultiline", mIsMultiline);
    fields("typesOver", mTypesOver);
    fields("text", mText)("label", mLabel)("placeholder", mPlaceholder);
    fields("caretColor", mCaretColor)("selectionColor", mSelectionColor);
    fields("onValueChanged", onValueChanged)("onEndEdit", onEndEdit)("onSubmit", onSubmit);
    fields.Value("isEditing", &TextInput::IsEditing).Value("caret", &TextInput::GetCaret);
    fields.Value("selection", &TextInput::GetSelection);
    fields.Operation("SetText", &TextInput::SetText)
        .Operation("SetTextSilently", &TextInput::SetTextSilently);
    fields.Operation("Clear", &TextInput::Clear).Operation("Focus", &TextInput::Focus);
}

void TextInput::OnCreate() { OnFieldsSet(); }

void TextInput::OnFieldsSet() {
    mIsSecret |= mContentType == ContentType::Password;
    // The "text" field writes to mText alone, so mEdit has to catch up here. Equal texts are left
    // alone, because SetText would throw the caret to the end.
    if (ToUtf8(mEdit.GetText()) != mText) mEdit.SetText(ToUtf16(mText));
    ShowText();
}

void TextInput::Set(std::string_view text, bool notifies) {
    if (text == mText) return;
    // Read before SelectAll moves it. While editing, a caret inside the text keeps its position,
    // or the new end if that is nearer; one at the end stays at the end. Going from "hello" to "hi
    // there", 2 stays 2, but 5 becomes 8.
    const int caret = mEdit.GetCaret();
    mComposition.clear();
    mEdit.SelectAll();
    const bool wasAtEnd = caret == mEdit.GetLength();
    mEdit.Insert(Filter(text), mCharacterLimit);
    if (mIsEditing && !wasAtEnd) mEdit.MoveTo(caret);
    Commit(notifies);
}

// Sees only the piece that comes in, not the whole text, so Trimmed applies to each typed or
// pasted piece by itself.
std::u16string TextInput::Filter(std::string_view text) const {
    if (mContentType == ContentType::Digits) {
        return ToUtf16(Unicode::Filter(text, [](char32_t c) { return c >= '0' && c <= '9'; }));
    }
    std::u16string units = ToUtf16(mContentType == ContentType::Trimmed ? Unicode::Trim(text) : text);
    // Control characters go, tabs included; a line feed stays only in a multiline field. There, a
    // pasted "\r\n" becomes "\n".
    std::erase_if(units, [this](char16_t c) { return c == '\n' ? !mIsMultiline : c < ' ' || c == 127; });
    return units;
}

// Also called when only the caret or the composition has changed: the blink restarts and the view
// follows the caret again, but no event is raised. Listeners are called last, when mText and the
// label already agree, and get a local copy that stays the same if they set the text again.
void TextInput::Commit(bool notifies) {
    std::string text = ToUtf8(mEdit.GetText());
    const bool isChanged = std::exchange(mText, text) != text;
    if (isChanged) mIsEndTold = false;
    mBlinkStart = Clock::GetTime();
    mFollowsCaret = true;
    ShowText();
    if (isChanged && notifies) onValueChanged(text);
}

void TextInput::SetContentType(ContentType type) {
    mContentType = type;
    // Stays set when the type changes back, so a password shown as plain text still starts typing
    // as a secret in OnFocus.
    mIsSecret |= type == ContentType::Password;
    ShowText();
}

void TextInput::SetCaret(int position) {
    mEdit.MoveTo(position);
    Commit();
}

void TextInput::Select(int caret, int otherEnd) {
    // The other end must come first, since a move without selecting sets both ends. Select(2, 5)
    // leaves the anchor at 5 and the caret at 2.
    mEdit.MoveTo(otherEnd);
    mEdit.MoveTo(caret, true);
    Commit();
}

void TextInput::SelectAll() {
    mEdit.SelectAll();
    Commit();
}

std::string TextInput::GetSelection() const { return ToUtf8(mEdit.GetSelection()); }

void TextInput::Focus() {
    if (CanInteract()) Keys::SetFocus(&GetObject());
}

void TextInput::OnFocus(bool hasFocus) {
    if (!hasFocus) return EndEdit();
    if (!CanInteract()) return;
    mIsEditing = true;
    mIsEndTold = false;
    Keyboard::StartTyping(mIsSecret);
    Commit();
}

void TextInput::EndEdit() {
    // Cleared before anything else, so a second call, even from a listener, returns at once.
    if (!std::exchange(mIsEditing, false)) return;
    Keyboard::StopTyping();
    // An unfinished composition is dropped. ShowText below takes it out of the label, where it had
    // been inserted.
    mComposition.clear();
    mEdit.MoveTo(mEdit.GetCaret());
    if (mCaret) mCaret->GetObject().SetActive(false);
    ShowText();
    ScrollTo({});
    if (!mIsEndTold) onEndEdit(mText);
}

void TextInput::OnFrame() {
    Selectable::OnFrame();
    if (!mIsEditing) return;
    if (!CanInteract()) return Keys::DropFocus(GetObject());
    if (!mLabel) return;
    // Scrolling comes first because ShowCaret copies the label's place, which scrolling changes.
    if (mFollowsCaret) ScrollToCaret();
    ShowCaret();
}

void TextInput::OnSubmit() {
    // Set before the focus can leave, so that EndEdit doesn't raise onEndEdit a second time. A
    // later change of the text clears it in Commit, and the end is then told again.
    mIsEndTold = true;
    onEndEdit(mText);
    if (Device::Get().isKeyboardShown) Keys::DropFocus(GetObject());
    onSubmit(mText);
}

void TextInput::OnType(const std::string& text) {
    if (!mIsEditing) return;
    mComposition.clear();
    // Input that the filter empties leaves the selection as it was.
    if (const std::u16string units = Filter(text); !units.empty()) {
        if (mTypesOver) mEdit.SelectPlaceFor(units, mCharacterLimit);
        mEdit.Insert(units, mCharacterLimit);
    }
    Commit();
}

void TextInput::OnCompose(const std::string& text, int caret) {
    if (!mIsEditing) return;
    mComposition = ToUtf16(text);
    mCompositionCaret = std::clamp(caret, 0, static_cast<int>(mComposition.size()));
    // A composition takes the selection's place as soon as it has text; an empty one leaves the
    // selection alone.
    if (!text.empty()) mEdit.Insert({});
    Commit();
}

void TextInput::OnKey(Key key) {
    if (!mIsEditing) return;
    if (!mComposition.empty()) return Keys::Consume(key);  // it belongs to the input method
    switch (key) {
        case Key::Back:
            Keys::Consume(key);
            return Keys::DropFocus(GetObject());
        case Key::Enter:
            if (!mIsMultiline) return OnSubmit();
            Keys::Consume(key);
            return OnType("\n");
        case Key::Backspace:
            mEdit.EraseBefore(GetStep());
            break;
        case Key::Delete:
            mEdit.EraseAfter(GetStep());
            break;
        case Key::Left:
        case Key::Right:
        case Key::Up:
        case Key::Down:
        case Key::Home:
        case Key::End:
            MoveCaret(key);
            break;
        default:
            // Other keys without Control are left unconsumed and change nothing here; characters
            // arrive through OnType.
            if (!Keys::IsDown(Key::Control)) return;
            OnShortcut(key);
    }
    Commit();
}

void TextInput::OnShortcut(Key key) {
    if (key == Key::A) mEdit.SelectAll();
    if (key == Key::V) OnType(Keyboard::GetClipboard());
    // A password can be selected and pasted over, but never reaches the clipboard.
    const bool canCopy = mEdit.HasSelection() && mContentType != ContentType::Password;
    if ((key == Key::C || key == Key::X) && canCopy) {
        Keyboard::SetClipboard(GetSelection());
        if (key == Key::X) mEdit.Insert({});
    }
}

// In a password, steps by word would reveal where its words end, so Control has no effect there.
TextEdit::Step TextInput::GetStep() const {
    const bool isByWord = Keys::IsDown(Key::Control) && mContentType != ContentType::Password;
    return isByWord ? TextEdit::Step::Word : TextEdit::Step::Character;
}

void TextInput::MoveCaret(Key key) {
    const bool isSelecting = Keys::IsDown(Key::Shift);
    const bool isBackwards = key == Key::Left || key == Key::Up || key == Key::Home;
    // The whole text's start or end: this holds for Home, End, Up and Down in a single line,
    // without a label, or with Control.
    int position = isBackwards ? 0 : mEdit.GetLength();
    if (key == Key::Left || key == Key::Right) {
        if (mEdit.HasSelection() && !isSelecting) {
            position = isBackwards ? mEdit.GetSelectionStart() : mEdit.GetSelectionEnd();
        } else {
            position = isBackwards ? mEdit.FindPrevious(GetStep()) : mEdit.FindNext(GetStep());
        }
    } else if (mIsMultiline && mLabel && !Keys::IsDown(Key::Control)) {
        const Rect caret = FindCaret();
        const bool isUpright = key == Key::Up || key == Key::Down;
        // Up and Down aim one caret height away: from a centre at y = -30 with height 20, Up looks
        // at -10 and Down at -50. Home and End aim so far sideways that the line's first or last
        // position is the nearest.
        const Vec2 forwards = isUpright ? Vec2{0, -caret.height} : Vec2{1e6f, 0};
        position = TextCaret::FindPosition(mLabel->GetLayout(),
                                           caret.Center() + (isBackwards ? -forwards : forwards));
    }
    mEdit.MoveTo(position, isSelecting);
}

// Needs a label. Callers also wait until no composition is shown, since its characters are in the
// layout but not in mEdit, and would shift the positions.
int TextInput::FindPosition(Vec2 screen) const {
    return TextCaret::FindPosition(mLabel->GetLayout(), mLabel->GetRect().ToLocal(screen));
}

void TextInput::OnPointerDown(const PointerEvent& event) {
    if (!mIsEditing || !mLabel || !mComposition.empty()) return;
    constexpr double doublePressTime = 0.4;
    const int position = FindPosition(event.position);
    // The time of this press is stored whatever follows. The initial -1 keeps a press at time 0
    // from counting as a second one.
    const bool isSoon = Clock::GetTime() - std::exchange(mLastPressTime, Clock::GetTime()) < doublePressTime;
    if (!isSoon || position != mEdit.GetCaret()) {
        mEdit.MoveTo(position, Keys::IsDown(Key::Shift));
    } else if (mContentType == ContentType::Password) {
        mEdit.SelectAll();
    } else {
        mEdit.SelectWordAt(position);
    }
    Commit();
}

void TextInput::OnPointerClick(const PointerEvent&) { Pointer::AllowDoubleTap(); }

// A form must scroll wherever a finger takes hold of it.
void TextInput::OnBeginDrag(const PointerEvent& event) {
    const Vec2 way = event.position - event.pressPosition;
    // A multiline field with text keeps upright drags, which select across its lines. Otherwise a
    // way of (5, -20) goes to the view around the field, if there is one, and stays with it until
    // OnEndDrag.
    const bool selectsLines = mIsMultiline && !mText.empty();
    mOuterView =
        std::abs(way.y) > std::abs(way.x) && !selectsLines ? ScrollView::FindAround(GetObject()) : nullptr;
    mOuterView ? mOuterView->OnBeginDrag(event) : OnDrag(event);
}

void TextInput::OnDrag(const PointerEvent& event) {
    if (mOuterView) return mOuterView->OnDrag(event);
    if (!mIsEditing || !mLabel || !mComposition.empty()) return;
    mEdit.MoveTo(FindPosition(event.position), true);
    Commit();
}

void TextInput::OnEndDrag(const PointerEvent& event) {
    if (mOuterView) std::exchange(mOuterView, nullptr)->OnEndDrag(event);
}

void TextInput::OnScroll(const PointerEvent& event) {
    const Vec2 before = mScroll;
    if (mIsMultiline && mLabel) {
        // Otherwise the next frame would pull the view back to the caret. Commit turns following
        // on again.
        mFollowsCaret = false;
        ScrollTo(mScroll - Vec2{0, event.scroll.y * FindCaret().height});
    }
    // The view around the field gets the wheel only if the text did not move: in a single line, or
    // at the end of its way.
    if (ScrollView* view = ScrollView::FindAround(GetObject()); view && mScroll == before)
        view->OnScroll(event);
}

REGISTER_COMPONENT(TextInput);
