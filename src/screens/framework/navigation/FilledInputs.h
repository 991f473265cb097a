#pragma once

#include <map>
#include <vector>

#include "base/Ref.h"
#include "base/Value.h"

class Presenter;

// The values that stood in a screen's inputs when it was last refreshed.
class FilledInputs {
public:
    explicit FilledInputs(const std::vector<Ref<Presenter>>& presenters);

    // False for presenters that fill no input, or were made since.
    bool IsUnchanged(Presenter& presenter) const;

private:
    static Value::List GetValues(Presenter& presenter);

    std::map<const Presenter*, Value::List> mValues;
};
