#pragma once

#include <atomic>
#include <functional>
#include <future>
#include <list>
#include <string>
#include <thread>

// A small HTTP server on this machine that answers as a test tells it to: slowly, wrongly or not at all.
class LoopbackServer {
public:
    class Connection {
    public:
        explicit Connection(int socket) : mSocket(socket) {}

        std::string ReadRequest();  // with its body; "" when the client has gone
        void Send(std::string_view data);
        void Answer(std::string_view status, std::string_view body = "", std::string_view headers = "");
        void LoseWhatArrives();  // from now on, as when the client has changed its network

    private:
        int mSocket;
    };
    // Runs on a thread of its own for each connection, which is closed afterwards.
    using Handler = std::function<void(const std::string& request, Connection& connection)>;

    explicit LoopbackServer(Handler handler);
    ~LoopbackServer();

    std::string GetAddress(const std::string& path = "/") const;

private:
    void Accept();

    Handler mHandler;
    int mSocket = -1;
    int mPort = 0;
    std::atomic<bool> mIsEnding = false;
    std::list<std::future<void>> mConnections;
    std::thread mAccepting;
};
