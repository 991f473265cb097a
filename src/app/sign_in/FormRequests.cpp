/*
 * Joins a dial code to a local number, turns the provider's codes into model errors, and shows the
 * text or screen that a request ends with. The functions keep no state of their own, so the
 * account requests can call them in any order.
 */
#include "app/sign_in/FormRequests.h"

#include <sstream>

#include "base/Unicode.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/translation/TranslationManager.h"
#include "session/Users.h"
#include "ui_kit/forms/Validator.h"

namespace {

// Takes the first word that begins with a plus, or else the first word of all: "GB +44" gives
// "+44" and "44 United Kingdom" gives "44". A blank label gives an empty text.
std::string GetDialCode(const std::string& label) {
    std::istringstream words(label);
    std::string first;
    for (std::string word; words >> word;) {
        if (word.starts_with('+')) return word;
        if (first.empty()) first = word;
    }
    return first;
}

}  // namespace

bool FormRequests::HasAll(const QueryParams& params, std::initializer_list<std::string_view> names) {
    return std::ranges::all_of(names, [&](std::string_view name) { return params.Has(name); });
}

std::string FormRequests::GetFullNumber(const QueryParams& params) {
    const std::string number = Unicode::Trim(params.GetText("mobileNumber"));
    return GetDialCode(params.GetText("countryCode")) + std::string(Validator::WithoutTrunkPrefix(number));
}

std::optional<Model::ErrorCode> FormRequests::ToErrorCode(IUserProvider::Code code) {
    return code ? std::optional(static_cast<Model::ErrorCode>(*code)) : std::nullopt;
}

void FormRequests::ShowError(std::string_view textId, ServerError::ErrorType slot) {
    ServerError::Set(TranslationManager::GetTranslation(std::string(textId)), slot);
}

// Does nothing while nobody is signed in, even if the request was reported as a success.
void FormRequests::OpenIfSignedIn(std::string_view screen) {
    if (Users::GetLoggedIn()) PresenterNavigator::OpenScreen(screen);
}

void FormRequests::OpenCodeScreen(const std::string& openedFrom, const std::string& mobileNumber,
                                  const std::string& mobileToken) {
    // The names must match those that the SMSVerificationModel query reads from its parameters.
    const auto params = QueryParamList::Of(
        "SMSVerificationModel",
        {{"screenOpenedOnBack", openedFrom}, {"mobileNumber", mobileNumber}, {"mobileToken", mobileToken}});
    PresenterNavigator::OpenScreen("SMSVerification", params);
}
