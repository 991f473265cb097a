#pragma once

#include <functional>
#include <string>

#include "base/Json.h"
#include "data_model/users/User.h"
#include "net/HttpClient.h"

// One call of the side service, which takes logs and ratings. It is sent at once and never repeated.
struct CustomAPI {
    enum class RequestMethod { GET, POST, PUT, DELETE, UPDATE, OPTIONS };
    using ResponseCallback = std::function<void(bool hasArrived)>;
    using BodyCallback = std::function<void(const std::string& body)>;

    struct LogBase;
    struct DebugLog;
    struct BookRating;
    struct BookRate;
    struct SpecialUser;
    struct Placement;

    std::string APIUri;
    std::string body;                   // needed by all methods but GET, which are all sent as POST
    bool forceUseBodyCallback = false;  // also when something is sent
    std::vector<std::pair<std::string, std::string>> customHeaders;

    // What a GET gives goes to `bodyCallback`, how sending ended to `responseCallback`, as does every
    // failure. Both may be left out.
    std::shared_ptr<HttpExchange> Send(ResponseCallback responseCallback, BodyCallback bodyCallback,
                                       RequestMethod method) const;

    static std::string DebugLogUri();
    static std::string BookRatingUri();

    static std::string country3Letter();  // of the device
};

// What the side service wants to know with everything that is sent. `user` is the active one, or none.
struct CustomAPI::LogBase {
    explicit LogBase(const Record<Model::User>& user);
    virtual ~LogBase() = default;

    std::string client_secret;
    std::string environment;
    Model::Text userid;
    Model::Text username;
    std::string country;
    std::string language;
    std::string os;
    std::string appversion;

    virtual void Describe(Fields& f);
};

struct CustomAPI::DebugLog : LogBase {
    using LogBase::LogBase;

    std::vector<std::string> prevLogs;        // lines of the run before
    std::vector<std::string> curretnSession;  // and of this one
    std::string feadback;                     // what the user wrote, or what happened

    void Describe(Fields& f) override;
};

struct CustomAPI::BookRating : LogBase {
    explicit BookRating(const Record<Model::User>& user);

    std::string rating;  // 1 to 5
    std::string bookId;
    std::string userId;

    void Describe(Fields& f) override;
};

// An answer is a list of these.
struct CustomAPI::BookRate {
    std::string bookId;
    std::string avgRating;
    std::string userRating;

    void Describe(Fields& f) { f("bookId", bookId)("avgRating", avgRating)("userRating", userRating); }
};

struct CustomAPI::SpecialUser {
    explicit SpecialUser(std::string user);

    std::string client_secret;
    std::string userId;

    void Describe(Fields& f) { f("client_secret", client_secret)("userId", userId); }
};

// How a placement test went.
struct CustomAPI::Placement {
    explicit Placement(const Record<Model::User>& user);

    std::string client_secret;
    Model::Text userId;
    Model::Text startedAt;  // "2024-05-01 10:20:30", universal time, like the next
    Model::Text finshedAt;
    int correctAnswers = 0;
    int wrongAnswers = 0;
    int result = 0;  // the level
    std::vector<int> visitedLevelsList;
    std::vector<int> questionsList;
    std::vector<int> answersList;
    std::vector<int> answersTypeList;

    void Describe(Fields& f);

    // The lists are sent as texts: "[3,4]"
    std::string GetVisitedLevels() const { return Json::Write(visitedLevelsList); }
    std::string GetQuestions() const { return Json::Write(questionsList); }
    std::string GetAnswers() const { return Json::Write(answersList); }
    std::string GetAnswersType() const { return Json::Write(answersTypeList); }
};
