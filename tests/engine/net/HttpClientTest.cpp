#include "net/HttpAddress.h"
#include "net/HttpClient.h"

#include <dlfcn.h>
#include <gtest/gtest.h>
#include <netdb.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>
#include <zlib.h>

#include <chrono>
#include <mutex>

#include "LoopbackServer.h"
#include "base/Files.h"
#include "base/Logging.h"
#include "device/Device.h"
#include "net/Network.h"
#include "scene/FrameLoop.h"

namespace {

using Connection = LoopbackServer::Connection;

void Sleep(int milliseconds) { std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds)); }

constexpr std::string_view silentName = "silent.example";

}  // namespace

// The system's, but for a name whose server doesn't answer.
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* hints, addrinfo** result) {
    if (name && name == silentName) return Sleep(3000), EAI_AGAIN;
    static const auto system = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    return system(name, service, hints, result);
}

// The system's, but a connection that has fallen silent is given up a hundred times sooner.
extern "C" int setsockopt(int socket, int level, int name, const void* value, socklen_t size) {
    static const auto system = reinterpret_cast<decltype(&::setsockopt)>(dlsym(RTLD_NEXT, "setsockopt"));
    if (level != IPPROTO_TCP || name != TCP_USER_TIMEOUT) return system(socket, level, name, value, size);
    const unsigned milliseconds = *static_cast<const unsigned*>(value) / 100;
    return system(socket, level, name, &milliseconds, size);
}

static int certificateReads = 0;
extern "C" int X509_STORE_load_file(void* store, const char* file) {
    static const auto system =
        reinterpret_cast<decltype(&::X509_STORE_load_file)>(dlsym(RTLD_NEXT, "X509_STORE_load_file"));
    ++certificateReads;
    return system(store, file);
}

namespace {

class HttpClientTest : public testing::Test {
protected:
    HttpClientTest() {
        EventLogged().Add(owner, [this](const LogLine& line) { log += line.text + "\n"; });
    }
    ~HttpClientTest() override { Device::Get().hasNetwork = true; }

    void Send(HttpRequest request) {
        exchange = HttpClient::Send(owner, std::move(request),
                                    [this](const HttpAnswer& answer) { answers.push_back(answer); });
    }
    static void RunFrames() {
        while (HttpClient::IsBusy()) {
            FrameLoop::RunFrame(0.01f);
            Sleep(1);
        }
    }
    HttpAnswer Fetch(HttpRequest request) {
        answers.clear();
        Send(std::move(request));
        EXPECT_TRUE(answers.empty()) << "answered inside the call";
        RunFrames();
        EXPECT_EQ(answers.size(), 1u);
        return answers.empty() ? HttpAnswer() : answers[0];
    }
    HttpAnswer Get(const std::string& address) { return Fetch(HttpRequest{.address = address}); }

    Subscriber owner;
    std::vector<HttpAnswer> answers;
    std::shared_ptr<HttpExchange> exchange;
    std::string log;
};

TEST_F(HttpClientTest, SendsEachMethodWithItsBodyAndHeaders) {
    LoopbackServer server(
        [](const std::string& request, Connection& client) { client.Answer("201 Made", request); });
    using Method = HttpRequest::Method;
    struct Case {
        Method method;
        std::optional<std::string> body;
        std::string line;
    };
    for (const Case& one : {Case{Method::Get, {}, "GET /a%20b?c=d HTTP/1.1"}, Case{Method::Get, "{}", "GET "},
                            Case{Method::Post, "{\"a\":1}", "POST "}, Case{Method::Post, {}, "POST "},
                            Case{Method::Put, std::string("a\0b", 3), "PUT "},
                            Case{Method::Delete, {}, "DELETE "}, Case{Method::Delete, "{}", "DELETE "}}) {
        const HttpAnswer answer =
            Fetch({.method = one.method,
                   .address = server.GetAddress("/a b?c=d"),
                   .headers = {{"token", ""}, {"Accept", "text/plain"}, {"X", "1\r\nY: 2"}},
                   .body = one.body});
        EXPECT_EQ(answer.status, 201);
        EXPECT_TRUE(answer.IsSuccess());
        EXPECT_EQ(answer.body.rfind(one.line, 0), 0u) << answer.body;
        EXPECT_EQ(answer.body.substr(answer.body.find("\r\n\r\n") + 4), one.body.value_or(""));
        EXPECT_NE(answer.body.find("\r\ntoken:\r\n"), std::string::npos) << answer.body;
        EXPECT_NE(answer.body.find("\r\nAccept: text/plain\r\n"), std::string::npos);
        EXPECT_EQ(answer.body.find("\r\nY:"), std::string::npos) << "a value that adds a header";
    }
}

TEST_F(HttpClientTest, SendsAFormInItsOrder) {
    const std::string bytes("\0\1", 2);
    LoopbackServer server(
        [](const std::string& request, Connection& client) { client.Answer("200 OK", request); });
    const HttpAnswer answer = Fetch({.method = HttpRequest::Method::Post,
                                     .address = server.GetAddress(),
                                     .form = {{"text", "the cat"},
                                              {"sound", bytes, "sound.dat", "application/octet-stream"},
                                              {"none", "", "none.dat"}}});
    std::size_t place = 0;
    for (const std::string& part :
         {std::string("Content-Type: multipart/form-data; boundary="),
          std::string("Content-Disposition: form-data; name=\"text\"\r\n\r\nthe cat\r\n"),
          "name=\"sound\"; filename=\"sound.dat\"\r\nContent-Type: application/octet-stream\r\n\r\n" + bytes +
              "\r\n",
          std::string("name=\"none\"; filename=\"none.dat\"")}) {
        place = answer.body.find(part, place);
        ASSERT_NE(place, std::string::npos) << part << " in " << answer.body;
    }
}

TEST_F(HttpClientTest, TellsApartNoAnswerAStatusAndABodyCutShort) {
    LoopbackServer server([](const std::string& request, Connection& client) {
        const auto is = [&](const char* path) { return request.find(path) == 4; };
        if (is("/whole")) client.Answer("404 Missing", "gone");
        if (is("/cut")) client.Send("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nonly this");
        if (is("/chunk"))
            client.Send("HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n9\r\nonly this\r\n");
        if (is("/slow")) {
            client.Send("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nonly this");
            Sleep(500);
        }
        if (is("/odd")) client.Send("what do you want?\r\n\r\n");
    });
    struct Case {
        std::string address;
        int status;
        bool isWhole;
        std::string body;
    };
    for (const Case& one :
         {Case{server.GetAddress("/whole"), 404, true, "gone"},
          Case{server.GetAddress("/cut"), 200, false, "only this"},
          Case{server.GetAddress("/chunk"), 200, false, "only this"},
          Case{server.GetAddress("/slow"), 0, false, ""}, Case{server.GetAddress("/odd"), 0, false, ""},
          Case{server.GetAddress("/hangup"), 0, false, ""}, Case{"http://127.0.0.1:1/", 0, false, ""},
          Case{"file:///etc/hostname", 0, false, ""}, Case{"", 0, false, ""}}) {
        const HttpAnswer answer = Fetch({.address = one.address, .timeLimit = 0.2f});
        EXPECT_EQ(answer.status, one.status) << one.address;
        EXPECT_EQ(answer.isWhole, one.isWhole) << one.address;
        EXPECT_EQ(answer.body, one.body) << one.address;
        EXPECT_EQ(answer.error.empty(), one.isWhole) << one.address;
    }
    Device::Get().hasNetwork = false;
    EXPECT_EQ(Get(server.GetAddress("/whole")).status, 0);
}

TEST_F(HttpClientTest, AnAnswerWithoutAnEndIsGivenUp) {
    LoopbackServer server([](const std::string&, Connection& client) {
        client.Send("HTTP/1.1 200 OK\r\n\r\n");
        for (int i = 0; i < 200; ++i) client.Send(std::string(1 << 20, 'a'));
    });
    const HttpAnswer answer = Get(server.GetAddress());
    EXPECT_FALSE(answer.isWhole);
    EXPECT_LE(answer.body.size(), 64u << 20);
}

TEST_F(HttpClientTest, PrivateRequestsGoOnlyWhereNobodyListensIn) {
    LoopbackServer server([](const std::string& request, Connection& client) {
        const bool isAway = request.find("/away") != std::string::npos;
        client.Answer(isAway ? "307 Over there" : "200 OK", "",
                      isAway ? "Location: http://example.invalid/\r\n" : "");
    });
    const auto send = [&](const std::string& address) {
        return Fetch(
            {.method = HttpRequest::Method::Post, .address = address, .body = "secret", .isPrivate = true});
    };
    EXPECT_TRUE(send(server.GetAddress("/")).IsSuccess());
    for (const std::string& address : {server.GetAddress("/away"), std::string("http://example.invalid/")}) {
        const HttpAnswer answer = send(address);
        EXPECT_EQ(answer.status, 0);
        EXPECT_NE(answer.error.find("rotocol"), std::string::npos) << answer.error;
    }
}

// That takes most of a frame.
TEST_F(HttpClientTest, ReadsTheCertificatesOnceForAllConnections) {
    LoopbackServer server([](const std::string&, Connection&) {});
    for (int i = 0; i < 3; ++i) Send({.address = "https" + server.GetAddress().substr(4), .timeLimit = 0.2f});
    RunFrames();
    EXPECT_EQ(certificateReads, 1);
}

TEST_F(HttpClientTest, FollowsRedirectsInsideTheWebAlone) {
    LoopbackServer other(
        [](const std::string& request, Connection& client) { client.Answer("200 OK", request); });
    LoopbackServer server([&](const std::string& request, Connection& client) {
        const auto redirect = [&](const char* status, const std::string& to) {
            client.Answer(status, "moved", "Location: " + to + "\r\n");
        };
        if (request.find("/here") != std::string::npos)
            client.Answer("200 OK", request);
        else if (request.find("/next") != std::string::npos)
            redirect("302 Found", "/here?a=b");
        else if (request.find("/same") != std::string::npos)
            redirect("307 Moved", "/here");
        else if (request.find("/away") != std::string::npos)
            redirect("301 Moved", other.GetAddress("/there"));
        else if (request.find("/app") != std::string::npos)
            redirect("302 Found", "reader://open?token=secret");
        else if (request.find("/file") != std::string::npos)
            redirect("302 Found", "file:///etc/hostname");
        else
            redirect("302 Found", "/circle");
    });
    const auto post = [&](const char* path) {
        return Fetch({.method = HttpRequest::Method::Post,
                      .address = server.GetAddress(path),
                      .headers = {{"token", "secret"}, {"Accept", "text/plain"}},
                      .body = "the body"});
    };
    HttpAnswer answer = post("/next");
    EXPECT_EQ(answer.address, server.GetAddress("/here?a=b"));
    EXPECT_EQ(answer.body.rfind("GET /here?a=b", 0), 0u) << answer.body;
    EXPECT_FALSE(answer.IsSuccess()) << "nobody took the body";
    EXPECT_EQ(answer.body.find("the body"), std::string::npos);
    EXPECT_NE(answer.body.find("token: secret"), std::string::npos);

    answer = post("/same");
    EXPECT_EQ(answer.body.rfind("POST /here", 0), 0u);
    EXPECT_TRUE(answer.IsSuccess());
    EXPECT_NE(answer.body.find("the body"), std::string::npos);

    answer = post("/away");
    EXPECT_EQ(answer.address, other.GetAddress("/there"));
    EXPECT_NE(answer.body.find("Accept: text/plain"), std::string::npos);
    EXPECT_EQ(answer.body.find("secret"), std::string::npos) << "a token told to another server";

    for (const auto& [path, address] : std::map<std::string, std::string>{
             {"/app", "reader://open?token=secret"}, {"/file", "file:///etc/hostname"}}) {
        answer = Get(server.GetAddress(path));
        EXPECT_EQ(answer.status, 302);
        EXPECT_EQ(answer.address, address);
        EXPECT_EQ(answer.body, "moved");
    }
    answer = Get(server.GetAddress("/circle"));
    EXPECT_EQ(answer.status, 302);
}

TEST_F(HttpClientTest, UnpacksAnswersThatItAskedToBePacked) {
    const std::string text(5000, 'a');
    std::string packed(1000, '\0');
    z_stream stream{};
    deflateInit2(&stream, 9, Z_DEFLATED, 15 + 16, 8, Z_DEFAULT_STRATEGY);
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(text.data()));
    stream.avail_in = static_cast<uInt>(text.size());
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = static_cast<uInt>(packed.size());
    EXPECT_EQ(deflate(&stream, Z_FINISH), Z_STREAM_END);
    packed.resize(stream.total_out);
    deflateEnd(&stream);

    LoopbackServer server([&](const std::string& request, Connection& client) {
        if (request.find("Accept-Encoding: gzip") == std::string::npos)
            return client.Answer("200 OK", "plain");
        client.Answer("200 OK", packed, "Content-Encoding: gzip\r\n");
    });
    EXPECT_EQ(Fetch({.address = server.GetAddress(), .acceptsGzip = true}).body, text);
    EXPECT_EQ(Get(server.GetAddress()).body, "plain");
}

TEST_F(HttpClientTest, ProgressStaysBelowOneUntilItIsDone) {
    LoopbackServer server([](const std::string&, Connection& client) {
        client.Send("HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\nha");
        Sleep(50);
        client.Send("lf");
        Sleep(50);
    });
    std::set<float> seen;
    Send({.address = server.GetAddress()});
    while (!exchange->IsDone()) {
        seen.insert(exchange->GetProgress());
        FrameLoop::RunFrame(0.01f);
        Sleep(1);
    }
    EXPECT_TRUE(seen.contains(0.5f));
    EXPECT_LT(*seen.rbegin(), 1);
    EXPECT_EQ(exchange->GetProgress(), 1);
}

TEST_F(HttpClientTest, AnswersOnceWhenAbortedAndNeverADestroyedOwner) {
    LoopbackServer server([](const std::string&, Connection& client) {
        Sleep(30);
        client.Answer("200 OK");
    });
    Send({.address = server.GetAddress()});
    exchange->Abort();
    exchange->Abort();
    RunFrames();
    ASSERT_EQ(answers.size(), 1u);
    EXPECT_EQ(answers[0].status, 0);
    exchange->Abort();
    RunFrames();
    EXPECT_EQ(answers.size(), 1u);

    // The first answer destroys who waits for the second.
    auto leaving = std::make_unique<Subscriber>();
    int count = 0;
    for (int i = 0; i < 2; ++i) {
        HttpClient::Send(*leaving, {.address = "http://127.0.0.1:1/"}, [&](const HttpAnswer&) {
            ++count;
            leaving.reset();
        });
    }
    RunFrames();
    EXPECT_EQ(count, 1);
}

TEST_F(HttpClientTest, ARequestThatNobodyWantsLeavesItsFileToTheNext) {
    std::atomic<bool> isFirst = true;
    LoopbackServer server([&](const std::string&, Connection& client) {
        if (!isFirst.exchange(false)) return client.Answer("200 OK", "whole");
        client.Send("HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\nha");
        Sleep(100);
    });
    const std::string file = testing::TempDir() + "/download";
    auto leaving = std::make_unique<Subscriber>();
    HttpClient::Send(*leaving, {.address = server.GetAddress(), .file = file}, [](auto&&) {});
    while (!Files::Exists(file)) FrameLoop::RunFrame(0.01f);
    leaving.reset();
    Send({.address = server.GetAddress(), .file = file});
    HttpClient::Wait(1);
    RunFrames();
    EXPECT_EQ(Files::Read(file), "whole");
}

TEST_F(HttpClientTest, ManyRequestsRunSideBySide) {
    constexpr int count = 15;
    std::atomic<int> arrived = 0;
    LoopbackServer server([&](const std::string&, Connection& client) {
        ++arrived;
        for (int wait = 0; arrived < count && wait < 5000; ++wait) Sleep(1);
        client.Answer(arrived == count ? "200 OK" : "500 Alone");
    });
    for (int i = 0; i < count; ++i) Send({.address = server.GetAddress()});
    RunFrames();
    EXPECT_EQ(std::count_if(answers.begin(), answers.end(), [](auto& answer) { return answer.IsSuccess(); }),
              count);
}

TEST_F(HttpClientTest, ASilentNameServerHoldsUpNobodyWhoGivesUp) {
    setenv("no_proxy", "*", 1);
    Send({.address = "http://" + std::string(silentName)});
    for (int i = 0; i < 10; ++i) FrameLoop::RunFrame(0.01f), Sleep(10);
    const auto start = std::chrono::steady_clock::now();
    exchange->Abort();
    RunFrames();
    EXPECT_EQ(answers.size(), 1u);
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(1));
}

TEST_F(HttpClientTest, AConnectionThatWasLostWithoutAWordIsReplaced) {
    std::atomic<int> requests = 0;
    LoopbackServer server([&](const std::string&, Connection& client) {
        if (++requests > 1) return client.Answer("200 OK", "again");
        client.LoseWhatArrives();
        client.Send("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n");
        for (int wait = 0; requests == 1 && wait < 10000; ++wait) Sleep(1);
    });
    EXPECT_EQ(Get(server.GetAddress()).status, 200);
    const HttpAnswer answer =
        Fetch({.method = HttpRequest::Method::Post, .address = server.GetAddress(), .timeLimit = 9});
    EXPECT_EQ(answer.body, "again") << answer.error;
}

TEST_F(HttpClientTest, ABusyServerMayLeaveAFormUnreadForLonger) {
    const int busy = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    socklen_t size = sizeof address;
    ASSERT_EQ(listen(busy, 1), 0);
    ASSERT_EQ(getsockname(busy, reinterpret_cast<sockaddr*>(&address), &size), 0);
    const auto served = std::async(std::launch::async, [&] {
        Sleep(2000);
        const int client = accept(busy, nullptr, nullptr);
        Connection connection(client);
        if (!connection.ReadRequest().empty()) connection.Answer("200 OK");
        close(client);
    });
    const HttpAnswer answer = Fetch({.method = HttpRequest::Method::Post,
                                     .address = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)),
                                     .form = {{"sound", std::string(1 << 20, 'a'), "sound.dat"}}});
    EXPECT_EQ(answer.status, 200) << answer.error;
    served.wait();
    close(busy);
}

TEST_F(HttpClientTest, AServerOnThisMachineIsANetwork) {
    LoopbackServer server([](const std::string&, Connection& client) { client.Answer("200 OK"); });
    Network::Watch();
    Get("http://127.0.0.1:1/");
    FrameLoop::RunFrame(0.01f);
    Device::Get().hasNetwork = false;
    EXPECT_EQ(Get(server.GetAddress()).status, 200);
    FrameLoop::RunFrame(0.01f);
    EXPECT_TRUE(Device::Get().hasNetwork);
    Network::Unwatch();
}

TEST_F(HttpClientTest, LogsALostNetworkOnceAndItsReturn) {
    LoopbackServer server([](const std::string&, Connection& client) { client.Answer("200 OK", ""); });
    Get(server.GetAddress());
    log.clear();
    for (int i = 0; i < 3; ++i) Get("http://127.0.0.1:1/" + std::to_string(i));
    Get(server.GetAddress());
    Get(server.GetAddress());
    const std::string lost = "No answer from the network: GET http://127.0.0.1:1/0: ";
    EXPECT_TRUE(log.starts_with(lost)) << log;
    EXPECT_EQ(log.substr(log.find('\n') + 1), "The network answers again\n");
}

TEST_F(HttpClientTest, LogsNoSecretOfAnAddress) {
    Get("http://someone:password@127.0.0.1:1/path?key=secret#secret");
    EXPECT_NE(log.find("http://127.0.0.1:1/path: "), std::string::npos) << log;
    for (const char* word : {"secret", "password"}) EXPECT_EQ(log.find(word), std::string::npos) << log;
    EXPECT_EQ(HttpAddress::WithoutQuery("https://a.org/b?c=d"), "https://a.org/b");
}

}  // namespace
