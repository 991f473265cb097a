#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

struct HttpRequest {
    enum class Method { Get, Post, Put, Delete };

    // A field of a form, or a file in it when it has a file name.
    struct Part {
        std::string name;
        std::string content;
        std::string fileName;
        std::string contentType;
    };

    Method method = Method::Get;
    std::string address;  // http or https
    std::vector<std::pair<std::string, std::string>> headers;
    std::optional<std::string> body;  // may go with any method
    std::vector<Part> form;           // sent as "multipart/form-data" in place of the body

    // Every request ends by itself: a call after this time, a long transfer, which has none, when its line
    // stands still.
    float timeLimit = 90;              // seconds for the whole exchange; 0 for none
    float stallLimit = 0;              // seconds without a byte; 0 for none
    std::size_t sizeLimit = 64 << 20;  // bytes of the answer's body, beyond which it is cut short; 0 for none

    bool acceptsGzip = false;  // the answer is unpacked
    bool isPrivate = false;    // fails rather than go where others could listen in
    // Takes the answer's body as it arrives, in place of the memory. Only a success leaves it behind.
    std::string file;
};

struct HttpAnswer {
    int status = 0;  // 0 without an answer in time
    // False without an answer, when its body was cut short, and when a redirect led to another page, which
    // was not sent the request's body.
    bool isWhole = false;
    std::string address;  // after redirects; of another scheme when a redirect leads out of the web
    std::string body;
    std::string error;  // why it is not whole, for people

    bool IsSuccess() const { return isWhole && status >= 200 && status < 300; }
    std::string GetFailure() const { return isWhole ? "HTTP status " + std::to_string(status) : error; }
};
