#include "screens/framework/submission/ProcessResponseCode.h"

#include "base/Folders.h"
#include "base/Json.h"
#include "screens/framework/translation/TranslationManager.h"

void ProcessResponseCode::Describe(Fields& f) {
    f("responseCode", responseCode)("resultModalName", resultModalName)("header", header)("message", message);
    f("closeButtonText", closeButtonText)("notNowText", notNowText)("tryAgainText", tryAgainText);
    f("showResultModal", showResultModal)("showResultCloseButton", showResultCloseButton);
    f("showResultCloseIcon", showResultCloseIcon)("showResultTryAgain", showResultTryAgain);
    f("skipResultModalOnServerErrorCodes", skipResultModalOnServerErrorCodes);
}

ProcessResponseCode& ProcessResponseCode::ApplyServerErrorCode(std::optional<Model::ErrorCode> code) {
    ServerErrorCode = code;
    if (code && std::ranges::count(skipResultModalOnServerErrorCodes, *code) > 0) showResultModal = false;
    return *this;
}

const std::vector<ProcessResponseCode>& ProcessResponses::GetRows() {
    static const auto rows = Json::Read<std::vector<ProcessResponseCode>>(
        Folders::ReadAsset("settings/responses.json").value_or("[]"));
    return rows;
}

ProcessResponseCode ProcessResponses::GetCode(EProcessResponseCode code) {
    ProcessResponseCode outcome;
    outcome.responseCode = code;
    const auto row = std::ranges::find(GetRows(), code, &ProcessResponseCode::responseCode);
    if (row == GetRows().end()) return outcome;
    outcome = *row;
    for (std::string* text : {&outcome.header, &outcome.message, &outcome.closeButtonText,
                              &outcome.notNowText, &outcome.tryAgainText}) {
        *text = TranslationManager::GetTranslation(*text);
    }
    return outcome;
}
