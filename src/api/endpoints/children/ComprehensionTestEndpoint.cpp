/*
 * Fetches the comprehension tests of children and sends one that a user has taken. GetItems lets
 * GetComprehensionTests send a request for each child, and ReadTests checks the answer and gives
 * the tests their owner before they are handed on. Sending is separate from this: it needs a user
 * and a test, and reports a missing one without a request.
 */
#include "api/endpoints/children/ComprehensionTestEndpoint.h"

#include "api/endpoints/ForEachChild.h"
#include "api/endpoints/Requests.h"
#include "base/ForeignJson.h"

namespace {

struct ComprehensionTest {
    // Optional, to tell an answer without the member "tests", which is an error, from an empty
    // list, which gives no records.
    std::optional<std::vector<Model::CompTest>> tests;
    void Describe(Fields& f) { f("tests", tests); }
};

// The server may list a test again after a change: the last one counts, in the place of the first.
Records<Model::CompTest> ReadTests(const std::string& answer, const std::string& userId) {
    auto tests = ForeignJson::Read<ComprehensionTest>(answer).tests;
    if (!tests) throw FormatError("the answer has no tests");
    std::erase_if(*tests, [](const Model::CompTest& test) { return test.testId == 0; });
    OrderedMap<std::string, Record<Model::CompTest>> byId;
    for (Model::CompTest& test : *tests) {
        test.userId = userId;
        // Test 12 of user "7" gets the id "7_12".
        test.id = userId + "_" + std::to_string(test.testId);
        byId[*test.id] = std::make_shared<const Model::CompTest>(std::move(test));
    }
    Records<Model::CompTest> records;
    for (const auto& [id, test] : byId) records.push_back(test);
    return records;
}

}  // namespace

void ComprehensionTestEndpoint::GetItems(Callback callback, ErrorMessage errorCallback) {
    ForEachChild(callback,
                 [&](const std::string& child) { GetComprehensionTests(callback, errorCallback, child); });
}

void ComprehensionTestEndpoint::GetComprehensionTests(const Callback& callback,
                                                      const ErrorMessage& errorCallback,
                                                      const std::string& userId) {
    Requests::SendAtOnce(errorCallback, [&](APIRequest& request) {
        request.path = "child/" + userId + "/comprehensionTests";
        request.apiCallback = [callback, userId](const std::string& answer) {
            // Reading comes before the look at callback, so an answer without tests ends in
            // errorCallback even when callback is empty.
            const auto tests = ReadTests(answer, userId);
            if (callback) callback(tests, userId);
        };
    });
}

void ComprehensionTestEndpoint::SendComprehensionTestForUser(const Record<Model::User>& user,
                                                             const Record<Model::CompTest>& dataToSend,
                                                             const std::function<void()>& callback,
                                                             const ErrorMessage& errorCallback) {
    // Without a user the reason is "InvalidUser" even if the test is missing too, since the user
    // is looked at first.
    if (!user || !dataToSend) {
        const char* reason = user ? "InvalidAICompTestData" : "InvalidUser";
        if (errorCallback) errorCallback(reason, Model::ErrorCode::Exception);
        return;
    }
    Requests::SendAtOnce(errorCallback, [&](APIRequest& request) {
        request.type = RequestType::POST;
        request.path = "child/" + user->GetId() + "/comprehensionTests";
        request.body = Json::Write(*dataToSend);
        request.apiCallback = Requests::IgnoringAnswer(callback);
    });
}
