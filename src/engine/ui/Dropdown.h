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
        void Describe(Fields& fields) { fields("text", text)("image", image); }
    };

    void Describe(Fields& fields) override;

    Event<int> onValueChanged;

    const std::vector<Option>& GetOptions() const { return mOptions; }
    void SetOptions(std::vector<Option> options);
    int GetValue() const { return mValue; }
    void SetValue(int value) { Set(value, true); }
    void SetValueSilently(int value) { Set(value, false); }

    virtual void Show();
    virtual void Hide();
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

    // Steps of opening the list.
    virtual SceneObject& CreateBlocker(SceneObject& canvas);  // takes the taps beside the list
    virtual SceneObject& CreateList(const SceneObject& source);
    virtual DropdownItem& CreateItem(const DropdownItem& source, const Option& option, int index);

private:
    void FillList();
    void PlaceList(const SceneObject& canvas);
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
};
