#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"

// Lowers and tilts a card to follow a washing line, also while it is scrolled along it.
class HangsOnLine : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("line", mLine)("look", mLook)("sag", mSag)("tilt", mTilt);
    }

protected:
    void OnFrame() override {
        if (!mLine || !mLook || mLine->GetWidth() <= 0) return;
        const float along = 2 * mLine->ToLocal(GetRect().GetPosition()).x / mLine->GetWidth();  // -1 to 1
        if (along == mAlong) return;
        mAlong = along;
        mLook->SetAnchoredPosition({0, -mSag * (1 - along * along)});
        mLook->SetRotation(mTilt * along);
    }

private:
    Ref<RectTransform> mLine;  // with its pivot in the middle
    Ref<RectTransform> mLook;
    float mSag = 48;     // in the middle
    float mTilt = 2.5f;  // degrees, at the ends
    std::optional<float> mAlong;
};

REGISTER_COMPONENT(HangsOnLine);
