#pragma once

#include "scene/Component.h"

class Image;
class Text;
class Toggle;

// One row of a dropdown's list.
class DropdownItem : public Component {
public:
    void Describe(Fields& fields) override;

    Ref<Toggle> toggle;
    Ref<Text> text;
    Ref<Image> image;
};
