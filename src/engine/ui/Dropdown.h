#pragma once

#include "draw/Sprite.h"
#include "ui/Selectable.h"

class DropdownItem;
class Image;
class Text;

// Shows the chosen one of several options, and the list of them when it is tapped.
class Dropdown : public Selectable, public IPointerClickHandler {
public:
    struct Option {
        std::string text;
        std::shared_ptr<Sprite> image;
        std::string value;  // what the option stands for, where its text doesn't say
        void Describe(Fields& fields) { fields("text", text)("image", image)("value", value); }
    };

    void Describe(Fields& fields) override;

    Event<int> onValueChanged;

    const std::vector<Option>& GetOptions() const { return mOptions; }
    void SetOptions(std::vector<Option> options);  // returns to option 0, without notice
    const Option& GetChosen() const;               // an empty one without options
    int GetValue() const { return mValue; }
    void SetValue(int value) { Set(value, true); }
    void SetValueSilently(int value) { Set(value, false); }

    virtual void Show();
    virtual void Hide();
    void SetFadeTime(float seconds) { mFadeTime = seconds; }
    bool IsOpen() const { return static_cast<bool>(mList); }

    void OnPointerClick(const PointerEvent&) override { Show(); }

protected:
    void OnCreate() override { ShowValue(); }
    void OnFrame() override;
    void OnDisable() override;
    void OnFieldsSet() override { ShowValue(); }
    void OnSubmit() override { Show(); }

    // The one way in which the value changes; it stays within the options.
    virtual void Set(int value, bool notifies);
    virtual void ShowValue();

    // The window was resized, and the list may have other measures there.
    virtual void Reopen();

    // Steps of opening the list.
    virtual SceneObject& CreateBlocker(SceneObject& canvas);  // takes the taps beside the list
    virtual SceneObject& CreateList(const SceneObject& source);
    virtual DropdownItem& CreateItem(const DropdownItem& source, const Option& option, int index);
    virtual void SizeList(RectTransform& list, float rowsHeight);  // a short one is no higher than its rows

    SceneObject* GetList() const { return mList.Get(); }
    const std::vector<Ref<DropdownItem>>& GetItems() const { return mItems; }  // of the open list
    // Puts the active rows one below the other.
    void ArrangeItems();
    void MarkItem(int index);  // as the one that the enter key chooses

private:
    void FillList();
    void PlaceList(const SceneObject& canvas);
    void OnListKey(Key key);
    void MoveMark(int step);
    void Choose(int index);
    void CloseList();

    std::vector<Option> mOptions;
    int mValue = 0;
    float mFadeTime = 0.15f;  // in seconds
    Ref<Text> mCaption;
    Ref<Image> mCaptionImage;
    Ref<SceneObject> mTemplate;  // of the list, with one item; hidden

    Ref<SceneObject> mList;
    Ref<SceneObject> mBlocker;
    Rect mShownFor;                // where the control stood when it was opened
    Ref<DropdownItem> mFirstItem;  // hidden; the rows are its copies and begin where it stands
    std::vector<Ref<DropdownItem>> mItems;
    int mMarked = 0;  // the row that the arrow keys have reached
};
