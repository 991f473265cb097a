/*
 * Works out the look anew in every frame from the keyboard focus and the error object, so it needs
 * no events and keeps no state of its own. An error goes before focus, and focus before rest.
 */
#include "base/Palette.h"
#include "draw/Image.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Keys.h"

// Colours a field's line, icon and title by whether it rests, is in use or shows an error.
class FieldLook : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("line", mLine)("icon", mIcon)("title", mTitle)("error", mError);
        f("lineColor", mLineColor)("restColor", mRestColor)("focusColor", mFocusColor)("errorColor",
                                                                                       mErrorColor);
        f("lineWidth", mLineWidth)("strongLineWidth", mStrongLineWidth);
    }

protected:
    void OnFrame() override {
        const SceneObject* focus = Keys::GetFocus();
        const bool isWrong = mError && mError->IsActive();
        // Focus counts when it is on something below this object, such as an input nested in the
        // field.
        const bool isStrong = isWrong || (focus && focus->IsBelow(GetObject()));
        const Color color = isWrong ? mErrorColor : isStrong ? mFocusColor : mRestColor;
        if (mLine) {
            // At rest the line has a colour of its own, while the icon and the title take the rest
            // colour.
            mLine->SetColor(isStrong ? color : mLineColor);
            mLine->SetOutline(isStrong ? mStrongLineWidth : mLineWidth);
        }
        if (mIcon) mIcon->SetColor(color);
        if (SceneObject* title = mTitle.empty() ? nullptr : GetObject().FindChild(mTitle)) {
            // The named child must have a Graphic; a child that isn't there at the moment is
            // simply passed over.
            title->Get<Graphic>()->SetColor(color);
        }
    }

private:
    Ref<Image> mLine;
    Ref<Graphic> mIcon;
    std::string mTitle;       // a child's name, since floating labels come and go
    Ref<SceneObject> mError;  // active while there is one
    // A name that the palette doesn't have falls back to a default Color.
    Color mLineColor = Palette::Find("edge").value_or(Color());
    Color mRestColor = Palette::Find("soft").value_or(Color());
    Color mFocusColor = Palette::Find("sky").value_or(Color());
    Color mErrorColor = Palette::Find("coral").value_or(Color());
    float mLineWidth = 4;
    float mStrongLineWidth = 6;
};

REGISTER_COMPONENT(FieldLook);
