#pragma once

#include "scene/Component.h"

class Button;
class ScrollView;

// Makes the `Button` of its object an arrow that gives a scroll view a push, while that can move its way.
class ScrollRectButton : public Component {
public:
    enum class Direction { Left, Right, Up, Down };

    void Describe(Fields& fields) override;

    void OnButtonClicked();

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    bool CanMove() const;

    Ref<ScrollView> mScrollRect;
    Direction mDirection = Direction::Left;
    float mSpeed = 100;
    Ref<Button> mButton;
};

template <>
struct EnumNames<ScrollRectButton::Direction> {
    static constexpr std::array names{"Left", "Right", "Up", "Down"};
};
