/*
 * Builds the request that has a recording scored against a text and hands it to HttpClient, which
 * passes the answer to the callback. The key and the settings come from SpeechSettings at each
 * call.
 */
#include "games/flash_cards/ScoringRequest.h"

#include "base/Logging.h"
#include "games/common/SpeechSettings.h"
#include "net/HttpAddress.h"
#include "net/HttpClient.h"

namespace {

constexpr const char* mDialect = "en-us";
constexpr float mTimeout = 30;

}  // namespace

void SendScoringRequest(const Subscriber& aOwner, const std::string& aText,
                        const std::vector<std::uint8_t>& aWav,
                        std::function<void(const HttpAnswer&)> aAnswer) {
    const SpeechSettings& settings = SpeechSettings::Get();
    const std::string address = settings.serviceAddress + "/api/scoring/text/v9/json";
    // Kept apart from the key, so that the log can show the address without it. The log drops the
    // leading "&": "&dialect=en-us" becomes "?dialect=en-us".
    const std::string rest =
        std::string("&dialect=") + mDialect + "&user_id=" + HttpAddress::Escape(settings.userId);
    LogInfo("URL: " + address + "?" + rest.substr(1));

    HttpRequest request;
    request.method = HttpRequest::Method::Post;
    request.address = address + "?key=" + HttpAddress::Escape(settings.key) + rest;
    request.form = {{.name = "text", .content = aText},
                    {.name = "user_audio_file",
                     .content = std::string(aWav.begin(), aWav.end()),
                     .fileName = "user_audio_file.dat",
                     .contentType = "application/octet-stream"}};
    request.timeLimit = mTimeout;
    request.isPrivate = true;
    HttpClient::Send(aOwner, std::move(request), std::move(aAnswer));
}
