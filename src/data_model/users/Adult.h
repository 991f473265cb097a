/*
 * Adds two consents to a user.
 */
#pragma once

#include "data_model/users/User.h"

namespace Model {

struct Adult : User {
    // Both are optional, so that a question without an answer stays distinct from a refusal.
    std::optional<bool> privacyPolicyAccepted;
    std::optional<bool> consentNewsletter;

    void Describe(Fields& f) override {
        User::Describe(f);
        f("privacyPolicyAccepted", privacyPolicyAccepted)("consentNewsletter", consentNewsletter);
    }

    std::shared_ptr<User> MergeValues(const User* change) const override;
};

}  // namespace Model
