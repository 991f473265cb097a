#pragma once

#include <functional>

#include "base/DateTime.h"
#include "base/Fields.h"
#include "base/Ref.h"

struct StandardScore {
    int ability = 0;
    int uncertainty = 0;

    void Describe(Fields& f) { f("ability", ability)("uncertainty", uncertainty); }
};

// The client of the outside service that turns the right answers of a reading-level test into a score.
class WebProvider : public Subscriber {
public:
    using Scored = std::function<void(std::optional<StandardScore>)>;  // none when it has failed

    // The child's last result, for a Bayesian scoring.
    struct Prior {
        int ability = 0;
        int uncertainty = 0;
        int elapsedDays = 0;
    };

    // Asks for a token, and then for the score. Answers once, while the provider lives.
    void Score(const std::string& formId, int numberCorrect, std::optional<Prior> prior, Scored scored);

private:
    void POSTAuthToken(std::function<void()> authenticated);
    void PostScore(const std::string& kind, std::string body, Scored scored);

    std::string mAccessToken;  // stays when no new one is given
};
