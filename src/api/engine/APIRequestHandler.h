#pragma once

#include "api/engine/APIRequest.h"
#include "base/Event.h"
#include "scene/Component.h"

// Sends the calls of the REST service: one waiting request a frame, by priority. Lives with the main scene;
// without it requests are sent at once, or fail at once when there is no network.
class APIRequestHandler : public Component {
public:
    enum class DBType { staging, production, old_class };

    static constexpr int TIMEOUT = 90;  // seconds
    static constexpr const char* MOBILE = "mobile/";
    static constexpr const char* ADMIN = "admin/";
    static constexpr const char* MEDIA = "media";
    static constexpr const char* OAUTH = "oauth/";

    static Ref<APIRequestHandler> Instance;
    static DBType dBType;

    // Calls with a path of the first list don't go to the REST service; the others choose between its
    // stand-ins.
    static std::vector<std::string> exceptions;
    static std::vector<std::string> wordpressPaths;
    static std::vector<std::string> wordpressPaths2;

    static const std::string& REALAPIBASE();  // address of the present environment
    static std::string environment();         // its name

    // With `forceSend` the request is sent at once, whatever waits and whether there is a network or not.
    static void SendApiCall(APIRequest request, bool forceSend = false);

    static bool Offline;  // behaves as without a network
    static bool IsOnline();
    // Whether the service has answered nothing for a while, though it was asked: the line behind a router may
    // be down.
    static bool IsSilent();
    static void TellAnswer(bool isAnswer);           // by each call
    static Event<>& OnConnected();                   // the network is back
    static Event<const std::string&>& eventError();  // a call failed: its path and what happened

    static Model::ErrorCode ConvertToErrorCode(int status);
    // What an answer holds, without the envelope around it.
    static std::string GetResult(const std::string& answer);

protected:
    void OnCreate() override;
    void OnFrame() override;
};

template <>
struct EnumNames<APIRequestHandler::DBType> {
    static constexpr std::array names{"staging", "production", "old_class"};
};
