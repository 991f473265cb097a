#pragma once

#include <string>

#include "ui/Selectable.h"
#include "ui/TextEdit.h"

class ScrollView;
class Text;
class TextCaret;

// A field to type in. It is edited for as long as it has the focus. A text that outgrows its rectangle is
// moved to keep the caret in it, so its parent should have a `RectMask`.
class TextInput : public Selectable,
                  public IPointerClickHandler,
                  public IBeginDragHandler,
                  public IDragHandler,
                  public IEndDragHandler,
                  public IScrollHandler {
public:
    enum class ContentType { Standard, Digits, Trimmed, Password };

    void Describe(Fields& fields) override;

    Event<std::string> onValueChanged;
    Event<std::string> onEndEdit;  // the enter key, or the focus has left, also because the field was hidden
    Event<std::string> onSubmit;   // the enter key in a field of one line, after `onEndEdit`

    const std::string& GetText() const { return mText; }
    void SetText(std::string text) { Set(text, true); }
    void SetTextSilently(std::string text) { Set(text, false); }
    void Clear() { SetText({}); }

    ContentType GetContentType() const { return mContentType; }
    void SetContentType(ContentType type);
    int GetCharacterLimit() const { return mCharacterLimit; }  // in UTF-16 units; 0 is none
    void SetCharacterLimit(int limit) { mCharacterLimit = limit; }
    bool IsMultiline() const { return mIsMultiline; }

    Text* GetLabel() const { return mLabel.Get(); }              // shows the text
    Text* GetPlaceholder() const { return mPlaceholder.Get(); }  // enabled while the field is empty

    void Focus();
    bool IsEditing() const { return mIsEditing; }
    int GetCaret() const { return mEdit.GetCaret(); }  // in UTF-16 units
    void SetCaret(int position);
    void Select(int caret, int otherEnd);
    void SelectAll();
    std::string GetSelection() const;

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerClick(const PointerEvent&) override;  // not for a button behind the field
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    void OnScroll(const PointerEvent& event) override;
    void OnKey(Key key) override;
    void OnType(const std::string& text) override;
    void OnCompose(const std::string& text, int caret) override;
    void OnFocus(bool hasFocus) override;

protected:
    void OnCreate() override;
    void OnFieldsSet() override;
    void OnFrame() override;
    void OnSubmit() override;

private:
    void Set(std::string_view text, bool notifies);
    std::u16string Filter(std::string_view text) const;
    void Commit(bool notifies = true);  // what was done to `mEdit`
    void EndEdit();

    void OnShortcut(Key key);
    void MoveCaret(Key key);
    TextEdit::Step GetStep() const;
    int FindPosition(Vec2 screen) const;

    // In TextInputView.cpp
    void ShowText();
    void ShowCaret();
    Rect FindCaret() const;
    void ScrollToCaret();
    void ScrollTo(Vec2 offset);

    std::string mText;
    ContentType mContentType = ContentType::Standard;
    bool mIsSecret = false;  // a password, also while it is shown
    int mCharacterLimit = 0;
    bool mIsMultiline = false;
    bool mTypesOver = false;  // what follows the caret, instead of moving that on
    Ref<Text> mLabel;
    Ref<Text> mPlaceholder;
    Color mCaretColor{0, 0, 0, 1};
    Color mSelectionColor{0.2f, 0.6f, 1, 0.3f};

    TextEdit mEdit;
    std::u16string mComposition;  // shown at the caret, but no part of the text yet
    int mCompositionCaret = 0;
    bool mIsEditing = false;
    bool mIsEndTold = false;  // by the enter key, and nothing was typed since

    Ref<TextCaret> mCaret;
    Vec2 mScroll;  // how far the text is off its place
    bool mFollowsCaret = true;
    double mBlinkStart = 0;
    double mLastPressTime = -1;
    Ref<ScrollView> mOuterView;  // that has taken the drag
};

template <>
struct EnumNames<TextInput::ContentType> {
    static constexpr std::array names{"Standard", "Digits", "Trimmed", "Password"};
};
