#pragma once

#include "scene/Component.h"

// Offers the words of the book's word list for tapping, and shows their meaning.
class WordTooltipController : public Component {
public:
    static inline Ref<WordTooltipController> Instance;

    virtual void OnTooltipWindowClose() {}
};
