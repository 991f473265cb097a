#pragma once

#include "scene/Component.h"

// Tells which folder has the texts that come with the program; lives as long as the program.
class TranslationDataManager : public Component {
public:
    static Ref<TranslationDataManager> Instance;

    std::string translationsFolder = "translations";

    void Describe(Fields& f) override;

    bool HasToReset() const { return mResetFromFile; }
    void ResetDone() { mResetFromFile = false; }

protected:
    void OnCreate() override;

private:
    bool mResetFromFile = true;
};
