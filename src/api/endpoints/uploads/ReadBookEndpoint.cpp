/*
 * Sends what a user has read as one upload, sorted by the start of reading. The callback gets the
 * request time from the answer, or 0 where that can't be read.
 */
#include "api/endpoints/uploads/ReadBookEndpoint.h"

#include "api/endpoints/uploads/Upload.h"

namespace {

struct SentWrapper {
    std::int64_t requestTime = 0;
    void Describe(Fields& f) { f("requestTime", requestTime); }
};

// 0 when the server doesn't tell: the records have arrived all the same.
std::int64_t ReadRequestTime(const std::string& answer) {
    try {
        return Json::Read<SentWrapper>(answer).requestTime;
    } catch (const FormatError&) {
        return 0;
    }
}

}  // namespace

void ReadBookEndpoint::SendData(Callback callback, ErrorMessage errorCallback,
                                const std::vector<std::shared_ptr<Model::BookReadingData>>& records,
                                const std::string& userId) {
    Requests::Send(errorCallback, [&](APIRequest& request) {
        std::vector<Model::BookReadingData> results;
        for (const auto& record : SortByTime(records, &Model::BookReadingData::startedAt)) {
            // Records that aren't valid are left out without a word to the caller. If none is
            // left, an empty list is still sent, and the callback waits for the answer.
            if (record->IsDataValid()) results.push_back(record->Copy());
        }
        request.type = RequestType::POST;
        request.path = "child/" + userId + "/readBook";
        request.body = WriteUpload(std::move(results));
        request.apiCallback = [callback](const std::string& answer) { callback(ReadRequestTime(answer)); };
    });
}
