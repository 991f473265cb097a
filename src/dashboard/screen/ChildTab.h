#pragma once

#include "base/Event.h"
#include "scene/Component.h"

class Button;
class Text;

// A tab with a child's name, for scripts that make their tabs themselves.
class ChildTab : public Component {
public:
    Ref<Text> mTextNameActive;
    Ref<Text> mTextNameInactive;
    Ref<SceneObject> mRootActive;
    Ref<SceneObject> mRootInactive;
    Ref<Button> mButtonSelect;
    Event<const std::string&> EventSelected;  // with the child's id; not while it is selected already

    void Describe(Fields& f) override;

    void SetChild(const std::string& id, const std::string& name);
    bool IsSelected() const { return mIsSelected; }
    void SetSelected(bool isSelected);

protected:
    void OnCreate() override;

private:
    void Select();

    std::string mChildId;
    bool mIsSelected = false;
};
