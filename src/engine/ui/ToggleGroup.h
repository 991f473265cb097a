#pragma once

#include "scene/Component.h"

class Toggle;

// Of its toggles one at most is on, and a tap doesn't switch that off.
class ToggleGroup : public Component {
public:
    void Describe(Fields& fields) override;

    void SetAllOff();

    std::vector<Toggle*> GetToggles() const;  // in the order in which they joined
    Toggle* GetOn() const;

private:
    friend class Toggle;

    void Add(Toggle& toggle);
    void Remove(Toggle& toggle);
    void SwitchOthersOff(const Toggle& toggle, bool notifies);

    std::vector<Ref<Toggle>> mToggles;
};
