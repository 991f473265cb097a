#pragma once

#include <string>

#include "book_runtime/layers/Layer.h"

// A button that is there while its card shows the front. A page may have no such layer.
class CardButton : public Subscriber {
public:
    void Load(Layer* aLayer, std::string aShowAnimation, std::string aHideAnimation);

    Layer* GetLayer() const { return mLayer.Get(); }
    void Show();
    void Hide();  // when its animation is over
    void HideAtOnce();

private:
    void OnAnimationEnd(Layer* aLayer, std::string aGuid);

    Ref<Layer> mLayer;
    std::string mShowAnimation;
    std::string mHideAnimation;
    bool mIsHiding = false;
};
