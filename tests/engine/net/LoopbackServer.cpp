/*
 * Runs an HTTP server on a loopback port that the system picks. One thread polls the listening
 * socket and gives each client a task of its own, which reads one request, passes it to the
 * handler and closes the socket. The destructor waits for the accepting thread and then for every
 * task, so it can't finish before the handlers return.
 */
#include "LoopbackServer.h"

#include <arpa/inet.h>
#include <linux/filter.h>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <stdexcept>

// Reads until the header block and as many bytes as Content-Length names are in. The wanted size
// is unknown until the blank line arrives: with that at 60 and a length of 5, reading goes on to
// 60 + 4 + 5 = 69 bytes.
std::string LoopbackServer::Connection::ReadRequest() {
    std::string request;
    std::size_t wanted = std::string::npos;
    while (request.size() < wanted) {
        char part[65536];
        const ssize_t count = recv(mSocket, part, sizeof part, 0);
        if (count <= 0) return "";
        request.append(part, static_cast<std::size_t>(count));
        const std::size_t end = request.find("\r\n\r\n");
        if (wanted != std::string::npos || end == std::string::npos) continue;
        // A match behind the header's end belongs to the body, and no match is npos; neither is
        // below end, so both count as no body.
        const std::size_t length = request.find("Content-Length: ");
        wanted = end + 4 + (length < end ? std::stoul(request.substr(length + 16)) : 0);
    }
    return request;
}

void LoopbackServer::Connection::Send(std::string_view data) {
    while (!data.empty()) {
        // May take only a part, hence the loop. MSG_NOSIGNAL turns a write to a closed connection
        // into an error; otherwise SIGPIPE would end the test process.
        const ssize_t count = send(mSocket, data.data(), data.size(), MSG_NOSIGNAL);
        if (count <= 0) return;
        data.remove_prefix(static_cast<std::size_t>(count));
    }
}

void LoopbackServer::Connection::Answer(std::string_view status, std::string_view body,
                                        std::string_view headers) {
    // Each extra header has to bring its own line end, because the one after them closes the
    // header block.
    Send("HTTP/1.1 " + std::string(status) + "\r\nConnection: close\r\nContent-Length: " +
         std::to_string(body.size()) + "\r\n" + std::string(headers) + "\r\n" + std::string(body));
}

void LoopbackServer::Connection::LoseWhatArrives() {
    // A filter that returns 0 keeps no byte of a packet, so the kernel drops what comes in and the
    // client meets silence, not a closed connection.
    sock_filter nothing{BPF_RET | BPF_K, 0, 0, 0};
    const sock_fprog filter{1, &nothing};
    setsockopt(mSocket, SOL_SOCKET, SO_ATTACH_FILTER, &filter, sizeof filter);
}

LoopbackServer::LoopbackServer(Handler handler) : mHandler(std::move(handler)) {
    mSocket = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    auto* plain = reinterpret_cast<sockaddr*>(&address);
    // The port in the zeroed address is 0, which asks for a free one; getsockname then tells which
    // it was.
    if (bind(mSocket, plain, size) != 0 || listen(mSocket, 64) != 0 ||
        getsockname(mSocket, plain, &size) != 0) {
        throw std::runtime_error("no port to listen on");
    }
    mPort = ntohs(address.sin_port);
    mAccepting = std::thread([this] { Accept(); });
}

LoopbackServer::~LoopbackServer() {
    // The accepting thread goes first, since it changes the list of connections without a lock.
    mIsEnding = true;
    mAccepting.join();
    mConnections.clear();  // waits for each
    close(mSocket);
}

std::string LoopbackServer::GetAddress(const std::string& path) const {
    return "http://127.0.0.1:" + std::to_string(mPort) + path;
}

void LoopbackServer::Accept() {
    pollfd waiting{mSocket, POLLIN, 0};
    while (!mIsEnding) {
        // The wait ends after 20 ms at the latest, so that mIsEnding is noticed without a client.
        if (poll(&waiting, 1, 20) <= 0) continue;
        const int client = accept(mSocket, nullptr, nullptr);
        // A thread that has ended keeps its stack until it is joined.
        mConnections.remove_if([](const std::future<void>& connection) {
            return connection.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
        });
        mConnections.push_back(std::async(std::launch::async, [this, client] {
            Connection connection(client);
            const std::string request = connection.ReadRequest();
            if (!request.empty()) mHandler(request, connection);
            close(client);
        }));
    }
}
