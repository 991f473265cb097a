#include "http/Server.h"

#include <iostream>
#include <stdexcept>

#include "http/OddAnswer.h"

namespace {

constexpr const char* loopback = "127.0.0.1";
constexpr std::size_t threads = 32;
constexpr std::size_t longestPath = 1000;
constexpr std::size_t largestBody = 64 << 20;

// Routes name calls of the REST service without their /api/, all others with their first segment.
// The path is still escaped: a segment may hold a slash.
std::string PathOf(const httplib::Request& request) {
    const std::string path = request.target.substr(0, request.target.find('?'));
    for (const std::string_view base : {"/api/", "/side/", "/files/", "/pages/", "/levels/", "/speech/"}) {
        if (path.starts_with(base)) return path.substr(base == "/api/" ? base.size() : 1);
    }
    return path;
}

std::string ToLower(std::string text) {
    for (char& letter : text) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    return text;
}

Answer Explain(const Refusal& refusal) {
    return {.status = refusal.status, .body = Json{{"error", refusal.what()}}.dump()};
}

Call ReadCall(const httplib::Request& request, const std::string& path) {
    Call call{.method = request.method, .path = path, .text = request.body};
    for (const auto& [key, value] : request.params) {
        if (!key.empty()) call.query[key] = value;
    }
    for (const auto& [name, value] : request.headers) call.headers[ToLower(name)] = value;
    for (const auto& [name, part] : request.files) {
        call.form[name] = {part.filename, part.content_type, part.content};
    }
    return call;
}

void Replace(std::string& text, std::string_view mark, const std::string& replacement) {
    std::string result;
    std::size_t done = 0;
    for (std::size_t at; (at = text.find(mark, done)) != std::string::npos; done = at + mark.size()) {
        result.append(text, done, at - done).append(replacement);
    }
    text = result.append(text, done);
}

void CompleteLinks(Answer& answer, const std::string& address) {
    if (answer.type != "application/json") return;
    Replace(answer.body, "{files}", address + "/files");
    Replace(answer.body, "{pages}", address + "/pages");
}

void Send(const Answer& answer, std::optional<std::size_t> cut, httplib::Response& response) {
    response.status = answer.status;
    if (!answer.location.empty()) response.set_header("Location", answer.location);
    if (!cut) return response.set_content(answer.body, answer.type);
    const std::string part = answer.body.substr(0, *cut);
    response.set_content_provider(answer.body.size(), answer.type,
                                  [part](std::size_t offset, std::size_t, httplib::DataSink& sink) {
                                      if (offset == 0 && !part.empty())
                                          return sink.write(part.data(), part.size());
                                      return false;
                                  });
}

}  // namespace

void Server::AllowControl(Json people) {
    mHasControl = true;
    mPeople = std::move(people);
}

int Server::Open(int port) {
    const auto take = [this](const httplib::Request& request, httplib::Response& response) {
        Take(request, response);
    };
    // The library matches paths by a recursion that long ones would exhaust.
    mServer.set_pre_routing_handler([](const httplib::Request& request, httplib::Response& response) {
        if (request.path.size() <= longestPath) return httplib::Server::HandlerResponse::Unhandled;
        response.status = 414;
        return httplib::Server::HandlerResponse::Handled;
    });
    mServer.set_payload_max_length(largestBody);
    // A kept connection holds its thread, and answers may have to wait for others.
    mServer.set_keep_alive_max_count(1);
    mServer.new_task_queue = [] { return new httplib::ThreadPool(threads); };
    mServer.set_logger([this](const httplib::Request& request, const httplib::Response&) {
        mRules.NoteAnswered(request.method + " " + PathOf(request));
    });
    mServer.Get(".*", take).Post(".*", take).Put(".*", take).Delete(".*", take);
    port = Bind(port);
    mStore.Common("port") = port;
    mAddress = std::string("http://") + loopback + ":" + std::to_string(port);
    return port;
}

// Clients keep the addresses of pictures and archives, so a store gets its last port again if that is free.
int Server::Bind(int port) {
    // The library's default would let two services share a port.
    mServer.set_socket_options([](int socket) {
        const int yes = 1;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    });
    const Json& last = mStore.Common("port");
    const int wanted = port == 0 && last.is_number() ? last.get<int>() : port;
    if (wanted != 0 && mServer.bind_to_port(loopback, wanted)) return wanted;
    if (port != 0) throw std::runtime_error("another program has the port " + std::to_string(port));
    port = mServer.bind_to_any_port(loopback);
    if (port < 0) throw std::runtime_error("no port is free");
    return port;
}

void Server::Take(const httplib::Request& request, httplib::Response& response) {
    if (mHasControl && request.path.starts_with("/control/")) return Control(request, response);
    const std::string path = PathOf(request);
    const std::string name = request.method + " " + path;
    const auto rule = mRules.Take(name);
    Answer answer = rule && rule->status ? Answer{.status = *rule->status} : Run(request, path);
    if (rule) {
        if (rule->body) answer.body = *rule->body;
        if (rule->odd) answer.body = MakeOddAnswer(answer.body, *rule->odd);
        mRules.Wait(*rule);
    }
    Note(request, path, answer);
    Send(answer, rule ? rule->cut : std::nullopt, response);
}

Answer Server::Run(const httplib::Request& request, const std::string& path) {
    const std::lock_guard lock(mMutex);
    Answer answer;
    try {
        answer = mRouter.Run(ReadCall(request, path));
        CompleteLinks(answer, mAddress);
        if (request.method != "GET") mStore.Save();
    } catch (const Refusal& refusal) {
        answer = Explain(refusal);
    } catch (const std::exception& error) {
        std::cerr << "failed: " << request.method << " " << path << ": " << error.what() << std::endl;
        answer = Explain(Refusal(500, "the service failed"));
    }
    return answer;
}

// Queries, headers and bodies may hold secrets, so the log does without them.
void Server::Note(const httplib::Request& request, const std::string& path, const Answer& answer) {
    const std::lock_guard lock(mMutex);
    std::cerr << request.method << " " << path << " " << answer.status;
    if (answer.status >= 400) std::cerr << " " << answer.body;
    std::cerr << std::endl;
    if (!mHasControl) return;
    Json sent{{"method", request.method}, {"target", request.target}, {"status", answer.status}};
    for (const auto& [name, value] : request.headers) sent["headers"][ToLower(name)] = value;
    sent["body"] = request.body;
    for (const auto& [name, part] : request.files) {
        sent["form"].push_back({{"name", name},
                                {"file", part.filename},
                                {"type", part.content_type},
                                {"size", part.content.size()}});
    }
    if (answer.status >= 400) sent["refusal"] = answer.body;
    if (answer.status < 400 && request.method != "GET") sent["answer"] = answer.body;
    mSent.push_back(std::move(sent));
}

void Server::Control(const httplib::Request& request, httplib::Response& response) {
    const std::lock_guard lock(mMutex);
    if (request.method == "PUT" && request.path == "/control/rules") {
        try {
            const Json rules = Json::parse(request.body);
            mRules.Set(rules.is_array() ? rules : Json::array({rules}));
        } catch (const Json::exception& error) {
            Send(Explain(Refusal(400, error.what())), {}, response);
        }
    } else if ((request.method == "GET" || request.method == "DELETE") && request.path == "/control/sent") {
        response.set_content(mSent.dump(-1, ' ', false, Json::error_handler_t::replace), "application/json");
        if (request.method == "DELETE") mSent = Json::array();
    } else if (request.method == "GET" && request.path == "/control/people") {
        response.set_content(mPeople.dump(), "application/json");
    } else {
        response.status = 404;
    }
}
