#pragma once

#include "scene/Component.h"

class Text;

// Shows a text for developers on the screen, in the text beside it.
class DebugUI : public Component {
public:
    static Ref<DebugUI> Instatnce;

    static void SetText(const std::string& text);  // logged too, with or without a component

protected:
    void OnStart() override;

private:
    Ref<Text> mField;
};
