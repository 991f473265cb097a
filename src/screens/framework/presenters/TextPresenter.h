#pragma once

#include "screens/framework/NameCheck.h"
#include "screens/framework/binding/Presenter.h"

// Puts a text or a number into the `TextInput` and the `Text` of its object.
class TextPresenter : public Presenter, public INameHolder {
public:
    Binding<std::string, int, float> textSource;
    std::string before;  // ids of texts around the value
    std::string after;
    bool cropLongText = false;
    bool plainCrop = false;  // without `cropCharacters`
    int cropFromLenght = 20;
    std::string cropCharacters = "...";
    bool rebuildLayoutAfterSetText = false;

    void Describe(Fields& f) override;
    void TellNames(NameCheck& check) const override;
    const PresenterPropertyProperty& GetSourceProperty() const override { return textSource; }
    void UIRefreshDerived() override;
    bool FillsInput() const override;

    std::string ApplyCropping(const std::string& text) const;
    void SetText(const std::string& text);
};

// Shows the text whose place in a list of ids is the bound number.
class TextStatePresenter : public Presenter, public INameHolder {
public:
    Binding<int> textSource;
    std::vector<std::string> stateTexts;

    void Describe(Fields& f) override;
    void TellNames(NameCheck& check) const override;
    const PresenterPropertyProperty& GetSourceProperty() const override { return textSource; }
    void UIRefreshDerived() override;
};
