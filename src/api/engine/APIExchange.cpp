#include "api/engine/APIExchange.h"

#include "api/engine/APIRequestHandler.h"
#include "api/engine/AccountHandler.h"
#include "api/engine/ClientCredentials.h"
#include "api/engine/Secrets.h"
#include "base/Background.h"
#include "base/ForeignJson.h"
#include "base/Logging.h"
#include "net/HttpAddress.h"
#include "net/HttpClient.h"

namespace {

constexpr int mostRepeats = 3;

int renewals = 0;  // of the tokens, asked for and not ended yet

// Requests belong to nobody: each is answered as long as the program runs.
const Subscriber& GetOwner() {
    static const Subscriber owner;
    return owner;
}

HttpRequest::Method GetMethod(RequestType type) {
    switch (type) {
        case RequestType::GET:
            return HttpRequest::Method::Get;
        case RequestType::PUT:
            return HttpRequest::Method::Put;
        case RequestType::DELETE:
            return HttpRequest::Method::Delete;
        default:
            return HttpRequest::Method::Post;
    }
}

struct LoginResult {
    Model::Text accessToken;
    Model::Text refreshToken;
    JsonText user{""};

    void Describe(Fields& f) { f("access_token", accessToken)("refresh_token", refreshToken)("user", user); }
};

struct TokenOfUser {
    Model::Text accessToken;

    void Describe(Fields& f) { f("accessToken", accessToken); }
};

// Keeps the tokens of an answer and gives the user in it, whose record may hold the access token.
std::string TakeTokens(const std::string& answer, bool isRefresh) {
    auto result = ForeignJson::Read<LoginResult>(answer);
    if (!result.accessToken && !result.user.text.empty()) {
        result.accessToken = ForeignJson::Read<TokenOfUser>(result.user.text).accessToken;
    }
    if (!result.accessToken) throw FormatError("the answer has no token");
    if (isRefresh && !result.refreshToken) result.refreshToken = AccountHandler::GetRefreshToken();
    AccountHandler::TakeTokens(std::move(result.accessToken), std::move(result.refreshToken));
    return result.user.text;
}

// A public network may answer every request with its own sign-in page.
std::string OpenEnvelope(const std::string& answer) {
    std::string result = APIRequestHandler::GetResult(answer);
    const bool hasEnvelope = result != answer;  // which is found only in JSON
    if (!hasEnvelope && !answer.empty() && !ForeignJson::IsValid(answer))
        throw FormatError("the answer is no JSON");
    return result;
}

}  // namespace

APIExchange::APIExchange(APIRequest request)
    : mRequest(std::move(request)),
      mSession(AccountHandler::GetSession()),
      mAccountId(AccountHandler::GetApiAccountId()) {
    if (IsTokenRefresh()) ++renewals;
}

APIExchange::~APIExchange() {
    if (IsTokenRefresh()) --renewals;
}

// What waited, or is repeated, must not go out with a token of whoever has signed in since.
bool APIExchange::IsOfAnotherAccount() const {
    if (IsTokenRefresh()) return mSession != AccountHandler::GetSession();
    const bool isChange = IsOrdinary() && !IsSignIn() && mRequest.type != RequestType::GET;
    const Model::Text present = AccountHandler::GetApiAccountId();
    return isChange && mAccountId && present && present != mAccountId;
}

void APIExchange::Send() {
    if (!IsOfAnotherAccount()) return Try([this] { Start(); });
    const AccountHandler::Answering answering(mSession, IsSignIn());
    Fail(0, "");
}

void APIExchange::Start() {
    if (!IsTokenCall()) mDiversion = Diversion::Find(mRequest);
    mAuthorization = GetAuthorization();
    mAddress = mDiversion ? mDiversion->http.address : MakeAddress();
    if (!IsTokenRefresh()) {
        const char* mark = mDiversion ? "APICALL " : IsLogin() ? "API CALLED: " : "API CALL: ";
        LogInfo(mark + ForLog(mAddress));
    }
    HttpClient::Send(GetOwner(), mDiversion ? mDiversion->http : MakeHttpRequest(),
                     [self = shared_from_this()](HttpAnswer answer) { self->Finish(std::move(answer)); });
}

std::string APIExchange::MakeAddress() const {
    if (IsTokenRefresh()) return APIRequestHandler::REALAPIBASE() + APIRequestHandler::OAUTH + mRequest.path;
    if (IsLogin()) return mRequest.APIBASE + APIRequestHandler::OAUTH + mRequest.path;
    if (mRequest.isMediaRequest) return mRequest.APIBASE + APIRequestHandler::MEDIA;
    if (mRequest.isAdminRequest) return mRequest.APIBASE + APIRequestHandler::ADMIN + mRequest.path;
    const std::string query = mRequest.query.empty() ? "" : "?" + mRequest.query;
    return mRequest.APIBASE + mRequest.MIDDLE + mRequest.path + query;
}

HttpRequest APIExchange::MakeHttpRequest() const {
    HttpRequest http{.method = GetMethod(mRequest.type), .address = mAddress};
    if (mRequest.isMediaRequest) {
        http.form = mRequest.bodyForm;
        http.timeLimit = 0;  // a slow line may need longer for a recording
        http.stallLimit = APIRequestHandler::TIMEOUT;
        return http;
    }
    const bool hasBody = mRequest.type != RequestType::GET && mRequest.type != RequestType::DELETE;
    if (IsLogin()) {
        http.body = ClientCredentials::AddTo(mRequest.body);
    } else if (IsTokenRefresh()) {
        http.body = ClientCredentials::MakeTokenRefresh(AccountHandler::GetRefreshToken());
    } else if (hasBody || mRequest.forceSendBody || mRequest.isAdminRequest) {
        http.body = mRequest.body;
    }
    if (http.body) http.headers.emplace_back("Content-Type", "application/json");
    http.headers.emplace_back("Accept", "application/json");
    if (!mAuthorization.empty()) http.headers.emplace_back("Authorization", mAuthorization);
    http.timeLimit = APIRequestHandler::TIMEOUT;
    http.acceptsGzip = mRequest.addAcceptGzip;
    return http;
}

std::string APIExchange::GetAuthorization() const {
    if (!IsOrdinary() || mRequest.isMediaRequest) return "";
    if (!mRequest.customToken.empty()) return "Bearer " + mRequest.customToken;
    const Model::Text& token = AccountHandler::GetAccessToken();
    return token ? "Bearer " + *token : "";
}

void APIExchange::Finish(HttpAnswer answer) {
    if (answer.status == 401 && !mAuthorization.empty() && mRequest.customToken.empty()) {
        // Until there is a new token to ask again with, or there is none and the refusal stands.
        if (renewals > 0) {
            return Background::RunOnMainLoop([self = shared_from_this(), answer] { self->Finish(answer); });
        }
        if (mAuthorization != GetAuthorization()) return Send();
    }
    // Half an answer is as good as none, but where redirects lead is known all the same.
    const bool isAnswer = answer.isWhole || mRequest.isRedirectUrlCatch;
    const int status = isAnswer ? answer.status : 0;
    APIRequestHandler::TellAnswer(status != 0);
    const AccountHandler::Answering answering(mSession, IsSignIn(), status);
    if (status == 200 || status == 201 || (mRequest.isRedirectUrlCatch && status != 0)) {
        Succeed(std::move(answer));
    } else if (status >= 500 && IsRepeated() && mRepeats < mostRepeats) {
        ++mRepeats;
        Send();
    } else {
        // Only a refusal says why. What else comes, like half of a sign-in, may hold tokens.
        Fail(status, status >= 400 ? answer.body : "");
    }
}

void APIExchange::Succeed(HttpAnswer answer) {
    if (mRequest.readAnswer) return ReadAside(std::move(answer.body));
    Try([&] {
        if (mRequest.isRedirectUrlCatch) return mRequest.apiCallback(answer.address);
        mRequest.apiCallback(Unwrap(std::move(answer.body)));
    });
}

std::string APIExchange::Unwrap(std::string answer) const {
    if (mDiversion) return mDiversion->read(std::move(answer));
    return IsTokenCall() ? TakeTokens(answer, IsTokenRefresh()) : OpenEnvelope(answer);
}

void APIExchange::ReadAside(std::string body) {
    const auto problem = std::make_shared<std::exception_ptr>();
    Background::Run(
        GetOwner(),
        [self = shared_from_this(), body = std::move(body), problem] {
            try {
                self->mRequest.readAnswer(self->Unwrap(body));
            } catch (...) {
                *problem = std::current_exception();
            }
        },
        [self = shared_from_this(), problem] {
            const AccountHandler::Answering answering(self->mSession, self->IsSignIn());
            self->Try([&] {
                if (*problem) std::rethrow_exception(*problem);
                self->mRequest.apiCallback("");
            });
        });
}

// What can't be sent, and answers that callers can't read, are reported in this place.
void APIExchange::Try(const std::function<void()>& step) const {
    try {
        step();
    } catch (const std::exception& error) {
        if (IsOrdinary()) TellError("X");
        mRequest.errorCallback(std::string(error.what()) + " ", Model::ErrorCode::Exception);
    }
}

void APIExchange::Fail(int status, const std::string& answer) {
    if (IsOrdinary()) TellError(std::to_string(status));
    const std::string text = MakeFailureText(status, answer);
    if (status != 0) LogWarning(text);  // else the network has told it
    mRequest.errorCallback(text, APIRequestHandler::ConvertToErrorCode(status == 0 ? 404 : status));
}

void APIExchange::TellError(const std::string& reason) const {
    APIRequestHandler::eventError()(ForLog(mRequest.path) + " : " + reason);
}

std::string APIExchange::MakeFailureText(int status, const std::string& answer) const {
    const std::string place = ForLog(mRequest.path) + " : " + ForLog(mAddress) + " : \n";
    const std::string reason = std::to_string(status) + (answer.empty() ? "" : " : " + answer) + "\n";
    // Callers look for words of the server, which may repeat what it was told.
    return place + Secrets::Hide(reason, mRequest);
}

std::string APIExchange::ForLog(const std::string& address) const {
    return HasSecret() ? HttpAddress::WithoutQuery(address) : address;
}
