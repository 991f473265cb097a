#pragma once

#include <memory>

#include "api/engine/Diversion.h"

// A request on its way to the server and back.
class APIExchange : public std::enable_shared_from_this<APIExchange> {
public:
    explicit APIExchange(APIRequest request);
    ~APIExchange();

    void Send();

private:
    bool IsLogin() const { return mRequest.type == RequestType::LOGIN; }
    bool IsTokenRefresh() const { return !IsLogin() && mRequest.path == "token"; }
    bool IsSignIn() const { return IsLogin() || !mRequest.customToken.empty(); }
    bool IsTokenCall() const { return IsLogin() || IsTokenRefresh(); }
    bool IsOrdinary() const { return !IsTokenCall() && !mDiversion; }
    bool IsRepeated() const { return mDiversion ? mDiversion->isRepeated : IsOrdinary(); }
    bool HasSecret() const { return mRequest.hasSecret || mRequest.isRedirectUrlCatch || IsTokenCall(); }
    bool IsOfAnotherAccount() const;
    std::string ForLog(const std::string& address) const;

    std::string MakeAddress() const;
    HttpRequest MakeHttpRequest() const;
    std::string GetAuthorization() const;

    void Start();
    void Finish(HttpAnswer answer);
    void Succeed(HttpAnswer answer);
    std::string Unwrap(std::string answer) const;
    void ReadAside(std::string body);
    void Try(const std::function<void()>& step) const;
    void Fail(int status, const std::string& answer);
    void TellError(const std::string& reason) const;
    std::string MakeFailureText(int status, const std::string& answer) const;

    APIRequest mRequest;
    std::optional<Diversion> mDiversion;
    std::string mAddress;
    std::string mAuthorization;             // that the request was last sent with
    std::int64_t mSession;                  // that asked, and that the answer is for
    std::optional<std::string> mAccountId;  // of whoever was signed in when it was asked for
    int mRepeats = 0;
};
