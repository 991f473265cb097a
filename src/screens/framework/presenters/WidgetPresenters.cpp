/*
 * Fills widgets from bound values: whether one can be used, a slider's number, a dropdown's choice
 * and its options. Each UIRefreshDerived looks for its widget on the object and does nothing if
 * there is none. DropdownPresenter chooses among options that are already there, while
 * DropdownOptionsPresenter replaces the list and restores the choice.
 */
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/NameCheck.h"
#include "screens/framework/binding/BoundPresenter.h"
#include "screens/framework/translation/TranslationManager.h"
#include "ui/Dropdown.h"
#include "ui/Slider.h"

// Presenters of buttons, sliders and dropdowns.
namespace {

class InteractablePresenter : public BoundPresenter<bool> {
public:
    InteractablePresenter() : BoundPresenter("interactableSource") {}
    void Describe(Fields& f) override {
        BoundPresenter::Describe(f);
        f("inverseValue", mIsInverse);
    }
    void UIRefreshDerived() override {
        auto* widget = GetObject().Get<Selectable>();
        // Unequal inverts: with inverseValue set, true locks the widget.
        if (widget) widget->SetInteractable(GetPropertyValue<bool>() != mIsInverse);
    }

private:
    bool mIsInverse = false;
};
REGISTER_COMPONENT(InteractablePresenter);

class SliderValuePresenter : public BoundPresenter<float, int> {
public:
    SliderValuePresenter() : BoundPresenter("floatSource") {}
    void Describe(Fields& f) override {
        BoundPresenter::Describe(f);
        f("setWithoutNotify", mIsSilent);
    }
    void UIRefreshDerived() override {
        auto* slider = GetObject().Get<Slider>();
        if (!slider) return;
        // Silent by default, so that a refresh doesn't reach the slider's listeners as if the
        // person had moved it.
        if (mIsSilent) return slider->SetValueSilently(GetPropertyNumber());
        slider->SetValue(GetPropertyNumber());
    }
    bool FillsInput() const override { return true; }

private:
    bool mIsSilent = true;
};
REGISTER_COMPONENT(SliderValuePresenter);

// Chooses the last option that has the bound text, or else the first of all.
class DropdownPresenter : public BoundPresenter<std::string, int, float> {
public:
    DropdownPresenter() : BoundPresenter("textSource") {}
    void UIRefreshDerived() override {
        auto* dropdown = GetObject().Get<Dropdown>();
        if (!dropdown) return;
        const std::string text = GetPropertyText(GetSourceProperty());
        const auto& options = dropdown->GetOptions();
        // Stays 0 without a match; the loop runs on, so with options "A", "B", "B" the text "B"
        // chooses 2.
        std::size_t chosen = 0;
        for (std::size_t i = 0; i < options.size(); ++i) {
            if (options[i].text == text) chosen = i;
        }
        dropdown->SetValue(static_cast<int>(chosen));
    }
    bool FillsInput() const override { return true; }

protected:
    // Chooses afresh from the options the dropdown has by then.
    void OnEnable() override { UIRefreshDerived(); }
};
REGISTER_COMPONENT(DropdownPresenter);

// Fills a dropdown: an option for "none", then the bound texts with their values.
class DropdownOptionsPresenter : public Presenter, public INameHolder {
public:
    void Describe(Fields& f) override {
        Presenter::Describe(f);
        f("defaultName", mDefaultName)("textSource", mTexts)("valueSource", mValues);
        f("selectedValue", mSelected);
    }
    void TellNames(NameCheck& check) const override { check.TextId(mDefaultName); }
    const PresenterPropertyProperty& GetSourceProperty() const override { return mTexts; }

    void UIRefreshDerived() override {
        auto* dropdown = GetObject().Get<Dropdown>();
        if (!dropdown) return;
        // Without an argument this reads the source property, mTexts; the other two bindings have
        // to be named.
        const auto texts = GetPropertyValue<Texts>();
        const auto values = GetPropertyValue<Texts>(mValues);
        const std::string selected = GetPropertyText(mSelected);

        // Place 0 is for "none", so the bound entry i lands at i + 1.
        std::vector<Dropdown::Option> options(1);
        options[0].text = TranslationManager::GetTranslation(mDefaultName);
        // Stops at the shorter list: three texts and two values give two options.
        for (std::size_t i = 0; i < std::min(texts.size(), values.size()); ++i) {
            options.push_back({.text = texts[i], .image = nullptr, .value = values[i]});
        }
        // Read before SetOptions; without a selected value the dropdown keeps this place in the
        // new list.
        int chosen = dropdown->GetValue();
        if (!selected.empty()) {
            const auto option = std::ranges::find(options, selected, &Dropdown::Option::value);
            // With values "10" and "20", "20" gives 2 and the unknown "30" gives 0.
            chosen = option == options.end() ? 0 : static_cast<int>(option - options.begin());
        }
        dropdown->SetOptions(std::move(options));
        // After SetOptions, since the place counts in the new list.
        dropdown->SetValueSilently(chosen);
    }
    bool FillsInput() const override { return true; }

private:
    using Texts = std::vector<std::string>;

    std::string mDefaultName = "-";
    Binding<Texts> mTexts;
    Binding<Texts> mValues;
    Binding<std::string, int, float> mSelected;
};
REGISTER_COMPONENT(DropdownOptionsPresenter);

}  // namespace
