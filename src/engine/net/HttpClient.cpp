/*
 * Runs HTTP transfers on one libcurl multi handle, without a thread of its own. `Send` hands a
 * transfer to the single `Client`; in each frame's request step, `Step` drops unwanted transfers,
 * moves data briefly and then finishes or redirects those that are done. `Wait` moves data outside
 * the frames and leaves the results for a later `Step`. Nothing is locked, so calls must not
 * overlap between threads.
 */
#include "net/HttpClient.h"

#include <algorithm>
#include <chrono>

#include "device/Device.h"
#include "net/HttpAddress.h"
#include "net/HttpTransfer.h"
#include "net/Network.h"
#include "scene/FrameLoop.h"

namespace {

class Client {
public:
    ~Client() {
        // The handles must leave the multi handle before it is cleaned up; the transfers
        // themselves are destroyed after this body.
        for (const auto& transfer : mTransfers) curl_multi_remove_handle(mMulti, transfer->GetHandle());
        curl_multi_cleanup(mMulti);
    }

    void Add(std::shared_ptr<HttpTransfer> transfer) {
        curl_multi_add_handle(mMulti, transfer->GetHandle());
        mTransfers.push_back(std::move(transfer));
    }

    bool IsBusy() const { return !mTransfers.empty(); }

    void Wait(float seconds) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::duration<float>(seconds);
        DropOrphans();
        if (mTransfers.empty() || !Device::Get().hasNetwork) return;
        for (int running = 0; std::chrono::steady_clock::now() < end;) {
            curl_multi_perform(mMulti, &running);
            // Finished transfers stay in `mTransfers`, and libcurl keeps their messages for
            // `TakeDone`.
            if (!running) return;
            // Sleeps for 2 milliseconds at most, so that `end` is looked at often.
            curl_multi_wait(mMulti, nullptr, 0, 2, nullptr);
        }
    }

    void Step() {
        if (mTransfers.empty()) return;
        DropUnwanted();
        Transmit();
        for (auto done = TakeDone(); done.transfer; done = TakeDone()) {
            // `TakeDone` has already removed the transfer. Adding it again makes libcurl start its
            // handle anew, for the next address. No iterator into `mTransfers` is held here, so
            // the list may change.
            if (done.transfer->FollowRedirect(done.result)) {
                Add(std::move(done.transfer));
            } else {
                done.transfer->Finish(done.result);
            }
        }
    }

private:
    struct Done {
        std::shared_ptr<HttpTransfer> transfer;
        CURLcode result = CURLE_OK;
    };

    // Outside a frame nobody is answered, but another transfer may go on to write to the same file.
    void DropOrphans() {
        for (const auto& transfer : std::vector(mTransfers)) {
            if (!transfer->IsWanted()) Remove(transfer.get())->Fail("nobody waits for it");
        }
    }

    void DropUnwanted() {
        const bool hasNetwork = Network::IsWorthATry();
        // Goes through a copy, since `Remove` erases from `mTransfers`. The copy also keeps the
        // transfer alive for the `Fail` after its removal.
        for (const auto& transfer : std::vector(mTransfers)) {
            if (hasNetwork && transfer->IsWanted() && !transfer->IsAborted()) continue;
            Remove(transfer.get());
            transfer->Fail(transfer->IsAborted() ? "aborted" : "no network");
        }
    }

    // Goes on as long as data keeps coming, but never for a noticeable part of a frame.
    void Transmit() {
        const auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(3);
        int running = 0;
        int ready = 0;
        do {
            curl_multi_perform(mMulti, &running);
            // With a timeout of 0 this doesn't sleep, but tells whether a socket has something to
            // do. If none has, the rest waits for the next frame.
            curl_multi_wait(mMulti, nullptr, 0, 0, &ready);
        } while (running && ready && std::chrono::steady_clock::now() < end);
    }

    Done TakeDone() {
        int left = 0;
        while (const CURLMsg* message = curl_multi_info_read(mMulti, &left)) {
            if (message->msg != CURLMSG_DONE) continue;
            // Copied first, because the message is no longer valid once its handle is removed.
            const CURLcode result = message->data.result;
            HttpTransfer* transfer = nullptr;
            // Relies on each handle carrying a pointer to its `HttpTransfer` as private data.
            curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
            return {Remove(transfer), result};
        }
        return {};
    }

    // Expects a transfer that is in `mTransfers`. The returned pointer keeps it alive after it has
    // left the list.
    std::shared_ptr<HttpTransfer> Remove(const HttpTransfer* transfer) {
        curl_multi_remove_handle(mMulti, transfer->GetHandle());
        const auto place = std::find_if(mTransfers.begin(), mTransfers.end(),
                                        [&](const auto& other) { return other.get() == transfer; });
        auto removed = std::move(*place);
        mTransfers.erase(place);
        return removed;
    }

    // The comma sets the order: libcurl's global setup has to come before its first handle.
    CURLM* mMulti = (curl_global_init(CURL_GLOBAL_DEFAULT), curl_multi_init());
    std::vector<std::shared_ptr<HttpTransfer>> mTransfers;
};

Client& GetClient() {
    // Made at the first use, so it doesn't depend on the order in which static objects are set up.
    static Client client;
    return client;
}

const FrameLoop::Registration answers(FrameStep::Requests, [] { GetClient().Step(); });

}  // namespace

std::shared_ptr<HttpExchange> HttpClient::Send(const Subscriber& owner, HttpRequest request,
                                               std::function<void(HttpAnswer)> answer) {
    auto transfer = std::make_shared<HttpTransfer>(owner, std::move(request), std::move(answer));
    GetClient().Add(transfer);
    return transfer;
}

bool HttpClient::IsBusy() { return GetClient().IsBusy(); }
void HttpClient::Wait(float seconds) { GetClient().Wait(seconds); }
