#pragma once

#include "scene/Component.h"
#include "screens/framework/NameCheck.h"

class Text;

// Keeps the `Text` of its object in the app's language.
class TextTranslation : public Component, public INameHolder {
public:
    std::string translationId;  // the label's own text unless set
    std::string before;         // ids of texts around it
    std::string after;

    void Describe(Fields& f) override;
    void TellNames(NameCheck& check) const override;

    void SetTranslationId(const std::string& id);
    void UpdateTranslation();

protected:
    void OnCreate() override;
    void OnFieldsSet() override { UpdateTranslation(); }

private:
    Ref<Text> mText;
};
