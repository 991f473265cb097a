/*
 * Holds one kind of fit for each axis; LayoutPass is a friend so that it can reach the private
 * Apply.
 */
#pragma once

#include "scene/Component.h"
#include "ui/Axis.h"

// Gives its object the size that the content needs.
class SizeFitter : public Component {
public:
    enum class Fit { Unconstrained, Minimum, Preferred };

    void Describe(Fields& fields) override;

    void SetHorizontalFit(Fit fit) { Change(mHorizontalFit, fit); }
    void SetVerticalFit(Fit fit) { Change(mVerticalFit, fit); }

protected:
    void OnFieldsSet() override;

private:
    friend class LayoutPass;
    void Apply(Axis axis);

    // Neither axis is touched until a fit is chosen.
    Fit mHorizontalFit = Fit::Unconstrained;
    Fit mVerticalFit = Fit::Unconstrained;
};

template <>
struct EnumNames<SizeFitter::Fit> {
    // In the order of the enumerators; change both together.
    static constexpr std::array names{"Unconstrained", "Minimum", "Preferred"};
};
