/*
 * Colours, fills or greys the graphics of the presenter's own object from bound values. On a
 * refresh UIRefreshDerived reads the value through the base class and sets it on the widgets;
 * ColorPresenter and ColorSwitchPresenter share SetColors for that. An object without the fitting
 * widget is left as it is.
 */
#include "draw/Image.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/binding/BoundPresenter.h"
#include "screens/framework/binding/ConditionPresenter.h"

// Presenters of colour and fill.

enum class ImageMaterial { Plain, Grey };

template <>
struct EnumNames<ImageMaterial> {
    // In the order of the enumerators, so that a name's index is its enumerator's value.
    static constexpr std::array names{"Plain", "Grey"};
};

namespace {

void SetColors(const SceneObject& object, Color color) {
    for (Graphic* graphic : object.GetAll<Graphic>()) graphic->SetColor(color);
}

class ColorPresenter : public BoundPresenter<Color> {
public:
    ColorPresenter() : BoundPresenter("colorSource") {}
    void UIRefreshDerived() override { SetColors(GetObject(), GetPropertyValue<Color>()); }
};
REGISTER_COMPONENT(ColorPresenter);

// Takes the colour of the last case that holds.
class ColorSwitchPresenter : public ConditionPresenter {
public:
    void Describe(Fields& f) override {
        Presenter::Describe(f);
        f("defaultColor", mDefaultColor)("switchBoolItems", mCases);
    }
    void UIRefreshDerived() override {
        // No break below: if the first and third of three cases hold, the third gives the colour,
        // and if none does, the default stays.
        Color color = mDefaultColor;
        for (const SwitchBoolItem& item : mCases) {
            if (item.condition.Holds(*this)) color = item.color;
        }
        SetColors(GetObject(), color);
    }

private:
    std::vector<const Condition*> GetConditions() const override {
        std::vector<const Condition*> conditions;
        // The pointers lead into mCases and hold only until that vector is changed.
        for (const SwitchBoolItem& item : mCases) conditions.push_back(&item.condition);
        return conditions;
    }

    Color mDefaultColor;
    std::vector<SwitchBoolItem> mCases;
};
REGISTER_COMPONENT(ColorSwitchPresenter);

class ImageFillAmountPresenter : public BoundPresenter<float, int> {
public:
    ImageFillAmountPresenter() : BoundPresenter("floatSource") {}
    void UIRefreshDerived() override {
        if (auto* image = GetObject().Get<Image>()) image->SetFillAmount(GetPropertyNumber());
    }
};
REGISTER_COMPONENT(ImageFillAmountPresenter);

class ImageMaterialPresenter : public BoundPresenter<bool> {
public:
    ImageMaterialPresenter() : BoundPresenter("conditionField") {}
    void Describe(Fields& f) override {
        BoundPresenter::Describe(f);
        f("materialOnTrue", mOnTrue)("materialOnFalse", mOnFalse);
    }
    void UIRefreshDerived() override {
        const ImageMaterial material = GetPropertyValue<bool>() ? mOnTrue : mOnFalse;
        // An `ImagePresenter` shows its picture in that child.
        for (const SceneObject* object : {&GetObject(), GetObject().FindChild("DisplayImage")}) {
            // The child may be missing, and either object may have no Image.
            auto* image = object ? object->Get<Image>() : nullptr;
            // Set in both cases, so that grey is taken back when the value changes.
            if (image) image->SetGrey(material == ImageMaterial::Grey);
        }
    }

private:
    ImageMaterial mOnTrue = ImageMaterial::Plain;
    ImageMaterial mOnFalse = ImageMaterial::Grey;
};
REGISTER_COMPONENT(ImageMaterialPresenter);

}  // namespace
