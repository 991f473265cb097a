/*
 * Takes the useful part out of a server's answer and turns a status into an error code. GetResult
 * looks for "result" and for a "list" in it, and ToPlainText makes text of what it finds.
 */
#include "api/engine/APIRequestHandler.h"
#include "base/DateTime.h"
#include "base/Json.h"

namespace {

// Dates have always been handed on in the form that people read.
std::string RewriteDate(const std::string& text) {
    // The length is tested first, so that the places 4 and 10 exist; in "2024-02-29T08:00" they
    // hold a '-' and the 'T'.
    const bool isDate = text.size() > 10 && text[4] == '-' && text[10] == 'T';
    const auto date = isDate ? DateTime::Parse(text) : std::nullopt;
    return date ? date->ToBritish() : text;
}

std::string ToPlainText(std::string_view json) {
    if (json == "null") return "";
    if (json == "true") return "True";
    if (json == "false") return "False";
    return json.starts_with('"') ? RewriteDate(Json::Read<std::string>(json)) : std::string(json);
}

}  // namespace

std::string APIRequestHandler::GetResult(const std::string& answer) {
    const std::string_view result = Json::FindMember(answer, "result");
    // An answer without a result is returned unchanged, which OpenEnvelope relies on to notice
    // that there was none.
    if (result.empty()) return answer;
    const std::string_view list = Json::FindMember(result, "list");
    // The inner list wins over the result around it: {"result":{"list":[1,2]}} gives "[1,2]".
    return ToPlainText(list.empty() ? result : list);
}

Model::ErrorCode APIRequestHandler::ConvertToErrorCode(int status) {
    using Model::ErrorCode;
    for (const auto code : {ErrorCode::BadRequest, ErrorCode::Unauthorized, ErrorCode::NoInternetError,
                            ErrorCode::ConflictError, ErrorCode::InvalidData, ErrorCode::TooManyRequests,
                            ErrorCode::ServerError}) {
        if (status == static_cast<int>(code)) return code;
    }
    // A status that matches none of the codes above ends here.
    return ErrorCode::Exception;
}
