#pragma once

#include "scene/Component.h"

// On the enlarged clue: the last thing that the clip does that closes it.
class WordConnectZoom : public Component {
public:
    void Describe(Fields& fields) override;
    void HideWhenFinished();
};
