#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data_model/ErrorCode.h"

class Fields;

// How a submission stands: below 200 it is running, below 400 it has succeeded, from 400 on it has failed.
enum class EProcessResponseCode {
    Processing = 100,
    Success = 200,
    SuccessLogin = 210,
    SuccessLoginEnhance = 211,
    SuccessLoginCode = 220,
    SuccessRegAdult = 230,
    SuccessRegChild = 240,
    SuccessPasswordRecovery = 250,
    SuccessAvatarPick = 260,
    SuccessTopicPick = 270,
    SuccessSaveAdult = 280,
    SuccessSaveAdultPassword = 281,
    SuccessSaveAdultAddEmail = 282,
    SuccessSaveChild = 290,
    SuccessDeleteChild = 300,
    SuccessSendLexileResults = 310,
    SuccessLanguagePicked = 330,
    SuccessAddMobileNumber = 340,
    Error = 400,
    ErrorLogin = 410,
    ErrorLoginPrivacyAndTerms = 411,
    ErrorLoginCode = 420,
    ErrorLoginPhoneNumber = 421,
    ErrorRegAdult = 430,
    ErrorRegAdultFieldName = 431,
    ErrorRegAdultFieldEmail = 432,
    ErrorRegAdultFieldPassword = 433,
    ErrorRegAdultFieldSchool = 434,
    ErrorRegAdultFieldMobileNumber = 435,
    ErrorRegChild = 440,
    ErrorRegChildFieldName = 441,
    ErrorRegChildFieldUserName = 442,
    ErrorRegChildFieldAge = 443,
    ErrorRegChildFieldPassword = 444,
    ErrorRegChildFieldBirthYear = 445,
    ErrorPasswordRecovery = 450,
    ErrorAvatarPick = 460,
    ErrorTopicPick = 470,
    ErrorSaveAdult = 480,
    ErrorSaveAdultFieldName = 481,
    ErrorSaveAdultFieldOldPassword = 482,
    ErrorSaveAdultFieldNewPassword = 483,
    ErrorSaveAdultPasswordMismatch = 484,
    ErrorSaveAdultFieldAddEmail = 485,
    ErrorSaveAdultFieldAddPassword = 486,
    ErrorModOTPMobileNumber = 487,
    ErrorSaveChild = 490,
    ErrorSaveChildFieldName = 491,
    ErrorSaveChildFieldUsername = 492,
    ErrorSaveChildFieldPassword = 493,
    ErrorSaveChildFieldBirthYear = 494,
    ErrorSaveChildConflict = 495,
    ErrorDeleteChild = 500,
    ErrorSendLexileResults = 510,
    ErrorLanguagePick = 530,
    ErrorLoginClassera = 540,
    ErrorOTPCodeVerify = 541,
};

// The outcome of a submission and the dialog that tells of it. In the table of responses its texts are ids.
struct ProcessResponseCode {
    EProcessResponseCode responseCode = EProcessResponseCode::Processing;
    std::string resultModalName;  // the main result dialog when empty
    std::string header;
    std::string message;
    std::string closeButtonText = "close";
    std::string notNowText;
    std::string tryAgainText;
    bool showResultModal = false;
    bool showResultCloseButton = true;
    bool showResultCloseIcon = true;
    bool showResultTryAgain = false;  // "not now" and "try again" in place of the close button
    std::vector<Model::ErrorCode> skipResultModalOnServerErrorCodes;
    std::optional<Model::ErrorCode> ServerErrorCode;

    void Describe(Fields& f);

    bool IsSuccess() const { return responseCode >= EProcessResponseCode::Success && !IsError(); }
    bool IsError() const { return responseCode >= EProcessResponseCode::Error; }

    ProcessResponseCode& ApplyServerErrorCode(std::optional<Model::ErrorCode> code);
};

// The table in assets/settings/responses.json. It has the codes that show a dialog; after the others the next
// screen opens at once, or the form shows a line of its own.
namespace ProcessResponses {

const std::vector<ProcessResponseCode>& GetRows();
// With translated texts. A code without a row shows no dialog.
ProcessResponseCode GetCode(EProcessResponseCode code);

}  // namespace ProcessResponses
