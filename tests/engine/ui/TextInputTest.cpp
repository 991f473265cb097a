/*
 * Checks a text field: what keys and typing do to its text, how the pointer places the caret, and
 * when an edit ends. The fixture wires a label and a placeholder to the field and writes its
 * events into one string, so a test can compare their order and number in a single check. Keys
 * reach the field only while it has the focus, so tests that type call `Focus()` first. Positions
 * in the text are turned into places on the screen through the label's layout.
 */
#include "TouchTest.h"
#include "text/Text.h"
#include "ui/ScrollView.h"
#include "ui/TextCaret.h"
#include "ui/TextInput.h"

namespace {

class TextInputTest : public TouchTest {
protected:
    // A change is noted as its text in brackets, the end of an edit as "end " and sending as
    // "submit ".
    TextInputTest() {
        SetField("label", Ref<Text>(&label));
        SetField("placeholder", Ref<Text>(&placeholder));
        input.onValueChanged.Add(listener, [this](std::string text) { heard += "[" + text + "]"; });
        input.onEndEdit.Add(listener, [this](std::string) { heard += "end "; });
        input.onSubmit.Add(listener, [this](std::string) { heard += "submit "; });
    }

    // `T` must be exactly the type of the field, because the cast from the table's address is
    // unchecked. Hence the explicit `Ref<Text>` for a label and a `bool` for a switch.
    template <class T>
    void SetField(const char* name, T value) {
        *static_cast<T*>(Fields::TableOf(input).Find(name)->Find(&input)) = value;
    }
    static void Type(const std::string& text) {
        Keys::Type(text);
        Frames();
    }
    // Presses all keys before it releases the first, so {Control, A} is a chord. Keys that should
    // follow each other need a call each.
    static void Hit(const std::vector<Key>& keys) {
        for (Key key : keys) Keys::Press(key);
        for (Key key : keys) Keys::Release(key);
        Frames();
    }
    // Holds only for the moment: when the text scrolls or changes, the same position lies
    // elsewhere.
    Vec2 PlaceOf(int position) const {
        return label.GetRect().ToScreen(TextCaret::FindCaret(label.GetLayout(), position).Center());
    }

    SceneObject& field = AddPlate("field", root, {100, 100, 400, 150});
    Text& label = *AddPlate<Text>("text", field, {0, 0, 400, 150}).Get<Text>();
    Text& placeholder = Add("placeholder", field).Add<Text>();
    TextInput& input = field.Add<TextInput>();
    std::string heard;
    Subscriber listener;  // goes before `heard` does; the field lives on until the scene is cleared
};

}  // namespace

TEST_F(TextInputTest, KeysEditWholeCharactersAndWords) {
    using enum Key;
    // The typed | shows where the caret ended up and replaces a selection, if there is one. In
    // "one two", two steps left with Shift select "wo", which gives "one t|"; after Control and A
    // only "|" remains. An emoji joined from several code points, or a letter with its accent,
    // counts as one step.
    const struct {
        std::string text;
        std::vector<std::vector<Key>> keys;
        std::string result;  // of typing | afterwards
    } cases[] = {
        {"a👩‍👧", {{Backspace}}, "a|"},
        {"ae\u0301b", {{Left}, {Left}}, "a|e\u0301b"},
        {"one two", {{Home}, {Delete}, {Control, Right}}, "ne| two"},
        {"one two ", {{Control, Backspace}}, "one |"},
        {"one two", {{Shift, Left}, {Shift, Left}}, "one t|"},
        {"one two", {{Shift, Home}, {Right}}, "one two|"},
        {"one", {{Control, A}}, "|"},
        {"one", {{A}, {Right}, {Delete}}, "one|"},
        {"", {{Backspace}, {Left}, {Control, Right}}, "|"},
    };
    // One focus serves all cases, since `Clear()` empties the text without ending the edit.
    input.Focus();
    for (const auto& [text, keys, result] : cases) {
        input.Clear();
        Type(text);
        for (const auto& chord : keys) Hit(chord);
        Type("|");
        EXPECT_EQ(input.GetText(), result);
    }
}

TEST_F(TextInputTest, TakesOnlyWhatFits) {
    input.SetCharacterLimit(4);
    // The line break is left out, and so is the emoji as a whole, with no stray bytes of it behind
    // the c.
    input.SetText("a\r\nbc😀");
    EXPECT_EQ(input.GetText(), "abc");
    input.SetContentType(TextInput::ContentType::Digits);
    input.SetTextSilently("1");
    input.Focus();
    // Of this only 2, 3 and 4 are taken: the space and the x are no digits, and 5 would be the
    // fifth character. The whole string makes one event, and the 6 after it changes nothing and
    // makes none.
    Type("2 x345");
    Type("6");
    EXPECT_EQ(heard, "[abc][1234]");
}

TEST_F(TextInputTest, ShowsNeitherPasswordNorMarkup) {
    input.SetText("<b>");
    // A width above 0 means that the < is drawn as a character and not swallowed as the start of a
    // tag.
    EXPECT_GT(label.GetLayout().characters[0].width, 0);
    EXPECT_FALSE(placeholder.IsEnabled());
    input.SetContentType(TextInput::ContentType::Password);
    EXPECT_EQ(label.GetText(), "•••");
    input.Clear();
    EXPECT_TRUE(placeholder.IsEnabled());
}

TEST_F(TextInputTest, ThePointerPlacesTheCaretAndSelects) {
    input.SetText("one two six");
    const auto tap = [this](int position, double time) {
        Pointer::Press(PlaceOf(position), finger, time);
        Frames();
        Release();
    };
    // The position serves as the time in seconds too. The rounds are thus 2 seconds apart, while
    // the second tap of a round comes after 0.2 and selects the word. 5 lies inside "two" and 7 at
    // its end.
    for (const int position : {5, 7}) {
        tap(position, position);
        EXPECT_EQ(input.GetCaret(), position);
        tap(position, position + 0.2);
        EXPECT_EQ(input.GetSelection(), "two");
    }
    // Dragging backwards selects from 2 up to 9, which leaves out the character at 9.
    Press(PlaceOf(9));
    Move(PlaceOf(2));
    Release();
    EXPECT_EQ(input.GetSelection(), "e two s");
}

TEST_F(TextInputTest, ADragUpwardsScrollsTheFormAround) {
    SceneObject& content = AddPlate("content", root, {0, -500, 1000, 1000});
    root.Add<ScrollView>().SetContent(&content.GetRect());
    field.SetParent(content, true);
    Press({200, 150});
    // Starts the drag. The next move takes the content up by 70, from -500 to -430.
    Move({200, 180});
    Move({200, 250});
    EXPECT_GT(content.GetRect().GetAnchoredPosition().y, -450);
}

TEST_F(TextInputTest, EveryEditEndsOnce) {
    // The way that destroys the field has to stay last, because the loop uses `input` at the start
    // of every round.
    const std::pair<std::function<void()>, std::string> ways[] = {
        {[] {
             Tap({900, 400});
         },
         "end "},
        {[] { Hit({Key::Back}); }, "end "},
        {[] {
             // Enter has already ended the edit, so the tap elsewhere must not report a second
             // end.
             Hit({Key::Enter}), Tap({900, 400});
         },
         "end submit "},
        {[this] { input.SetInteractable(false), Frames(); }, "end "},
        {[this] { root.SetActive(false), root.SetActive(true); }, "end "},
        {[this] { field.Destroy(); }, "end "},
    };
    for (const auto& [end, told] : ways) {
        // Undoes the way that switches the field off.
        input.SetInteractable(true);
        input.Focus();
        Frames();
        end();
        // Empties the string as it compares, so each way is judged by its own events.
        EXPECT_EQ(std::exchange(heard, ""), told);
        EXPECT_EQ(Keys::GetFocus(), nullptr);
        EXPECT_FALSE(Keys::IsPressedNow(Key::Back)) << "would also leave the screen";
    }
}

TEST_F(TextInputTest, TheCaretStaysInSight) {
    const Rect window = field.GetRect().GetScreenRect();
    input.Focus();
    Type(std::string(60, 'm'));
    EXPECT_TRUE(window.Contains(PlaceOf(60)));
    // Without the focus the text goes back to its start, so position 0 is in sight again.
    Keys::SetFocus(nullptr);
    EXPECT_TRUE(window.Contains(PlaceOf(0)));

    SetField("isMultiline", true);
    input.Clear();
    input.Focus();
    Type("one\ntwo\nsix\nten");
    // Adds a fifth, empty line: 15 characters were typed, so the caret is now at 16.
    Hit({Key::Enter});
    EXPECT_TRUE(window.Contains(PlaceOf(16)));
    // Three lines up from the fifth is the second, "two", which starts at 4 and ends at 7.
    for (Key key : {Key::Up, Key::Up, Key::Up, Key::End}) Hit({key});
    EXPECT_EQ(input.GetCaret(), 7);
    EXPECT_TRUE(window.Contains(PlaceOf(7)));
}
