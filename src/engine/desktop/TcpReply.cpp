/*
 * Reads what a TCP server says unasked, through a chain of GIO callbacks. One `Exchange` holds the
 * state and passes from `ReadTcpReply` to `OnConnected` to `OnRead`. Each holds it in a
 * unique_ptr, so that an early return frees it, and releases it only to start the next step.
 */
#include "desktop/TcpReply.h"

#include "base/Background.h"
#include "base/Guard.h"
#include "base/Ref.h"
#include "desktop/SessionBus.h"
#include "net/Network.h"

namespace {

constexpr int timeLimit = 10;  // seconds

// Belongs to the callback that is awaited.
struct Exchange {
    Ref<Subscriber> owner;
    std::function<void(std::optional<std::string>)> answer;
    // Kept here because dropping it would close the stream during the read.
    GlibOwned<GSocketConnection> connection;
    std::array<char, 512> reply{};

    void Finish(std::optional<std::string> text) const {
        if (owner) RunGuarded("TCP reply", [&] { answer(std::move(text)); });
    }
};

void OnRead(GObject* stream, GAsyncResult* result, void* data) {
    const std::unique_ptr<Exchange> exchange(static_cast<Exchange*>(data));
    gsize size = 0;
    // Reading ends at the close or after 512 bytes, so a longer reply is cut there. An error
    // discards what had arrived; a close without data gives an empty string.
    if (!g_input_stream_read_all_finish(G_INPUT_STREAM(stream), result, &size, nullptr))
        return exchange->Finish({});
    exchange->Finish(std::string(exchange->reply.data(), size));
}

void OnConnected(GObject* client, GAsyncResult* result, void* data) {
    std::unique_ptr<Exchange> exchange(static_cast<Exchange*>(data));
    exchange->connection.reset(
        g_socket_client_connect_to_host_finish(G_SOCKET_CLIENT(client), result, nullptr));
    if (!exchange->connection) return exchange->Finish({});
    // `stream` and `reply` are fetched before the call, as arguments have no fixed order and
    // `exchange` is null once released.
    GInputStream* stream = g_io_stream_get_input_stream(G_IO_STREAM(exchange->connection.get()));
    auto& reply = exchange->reply;
    g_input_stream_read_all_async(stream, reply.data(), reply.size(), G_PRIORITY_DEFAULT, nullptr, OnRead,
                                  exchange.release());
}

}  // namespace

void ReadTcpReply(const Subscriber& owner, const std::string& host, int port,
                  std::function<void(std::optional<std::string>)> answer) {
    auto exchange = std::make_unique<Exchange>(const_cast<Subscriber*>(&owner), std::move(answer));
    if (!Network::IsWorthATry()) {
        // A shared_ptr keeps the lambda copyable, which a captured unique_ptr would not.
        const std::shared_ptr<Exchange> unsent = std::move(exchange);
        return Background::RunOnMainLoop([unsent] { unsent->Finish({}); });
    }
    const GlibOwned<GSocketClient> client(g_socket_client_new());
    g_socket_client_set_timeout(client.get(), timeLimit);
    g_socket_client_set_enable_proxy(client.get(), false);
    g_socket_client_connect_to_host_async(client.get(), host.c_str(), static_cast<guint16>(port), nullptr,
                                          OnConnected, exchange.release());
}
