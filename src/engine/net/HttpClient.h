#pragma once

#include <functional>
#include <memory>

#include "base/Ref.h"
#include "net/HttpRequest.h"

// A request under way, for those who want to watch or stop it. It goes on without them.
class HttpExchange {
public:
    virtual ~HttpExchange() = default;
    virtual bool IsDone() const = 0;
    virtual float GetProgress() const = 0;  // of the answer's body; below 1 until the exchange is done
    virtual void Abort() = 0;               // answered in the next frame, as without an answer
};

// Sends requests side by side and answers them on the main loop.
namespace HttpClient {

// `answer` runs exactly once, at the start of a later frame, unless `owner` is gone by then: that ends the
// request.
std::shared_ptr<HttpExchange> Send(const Subscriber& owner, HttpRequest request,
                                   std::function<void(HttpAnswer)> answer);

// Whether some request has not been answered yet.
bool IsBusy();
// Blocks until every answer has come in, or for so many seconds. They are told in the next frame.
void Wait(float seconds);

}  // namespace HttpClient
