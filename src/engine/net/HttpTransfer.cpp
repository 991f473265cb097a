#include "net/HttpTransfer.h"

#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>

#include <algorithm>
#include <cmath>
#include <filesystem>

#include "base/Files.h"
#include "base/Guard.h"
#include "base/Logging.h"
#include "net/HttpAddress.h"
#include "net/Network.h"

namespace {

constexpr int mostRedirects = 10;

const char* GetName(HttpRequest::Method method) {
    switch (method) {
        case HttpRequest::Method::Post:
            return "POST";
        case HttpRequest::Method::Put:
            return "PUT";
        case HttpRequest::Method::Delete:
            return "DELETE";
        default:
            return "GET";
    }
}

// A connection of the network that the computer has left, perhaps asleep, takes requests for another quarter
// of an hour. Once the system has closed it, libcurl sends them again on a new one.
int GiveUpWhenUnheard(void*, curl_socket_t socket, curlsocktype) {
    constexpr unsigned milliseconds = 20'000;  // without a sign that anything arrives
    setsockopt(socket, IPPROTO_TCP, TCP_USER_TIMEOUT, &milliseconds, sizeof milliseconds);
    return CURL_SOCKOPT_OK;
}

// One that holds all of the system's certificates. With a folder of them beside it, libcurl would read them
// anew for every connection, which takes most of a frame.
bool HasCertificateFile(CURL* handle) {
    const char* file = nullptr;
    curl_easy_getinfo(handle, CURLINFO_CAINFO, &file);
    return file && Files::Exists(file);
}

// What tells another host nothing but the form of the request.
bool IsHarmless(std::string name) {
    std::transform(name.begin(), name.end(), name.begin(), [](unsigned char c) { return std::tolower(c); });
    return name == "accept" || name == "accept-language" || name == "content-type";
}

}  // namespace

HttpTransfer::HttpTransfer(const Subscriber& owner, HttpRequest request,
                           std::function<void(HttpAnswer)> answer)
    : mOwner(owner.GetLife()),
      mRequest(std::move(request)),
      mOnAnswer(std::move(answer)),
      mHandle(curl_easy_init()) {
    for (std::size_t blank; (blank = mRequest.address.find(' ')) != std::string::npos;) {
        mRequest.address.replace(blank, 1, "%20");
    }
    Prepare();
}

void HttpTransfer::Prepare() {
    CURL* handle = GetHandle();
    curl_easy_reset(handle);
    mAnswer = {};
    mError = {};
    mBodySize = 0;
    mAnswer.address = mRequest.address;
    curl_easy_setopt(handle, CURLOPT_PRIVATE, this);
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    // Otherwise, giving up a request blocks until the name server has answered.
    curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L);
    if (HasCertificateFile(handle)) curl_easy_setopt(handle, CURLOPT_CAPATH, nullptr);
    const bool isSafe = !mRequest.isPrivate || HttpAddress::IsPrivate(mRequest.address);
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, isSafe ? "http,https" : "https");
    curl_easy_setopt(handle, CURLOPT_URL, mRequest.address.c_str());
    curl_easy_setopt(handle, CURLOPT_ERRORBUFFER, mError.data());
    curl_easy_setopt(handle, CURLOPT_USERAGENT, USER_AGENT);  // some servers turn away who doesn't say it
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, TakeBody);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, this);
    // libcurl fills it up to a hundred times in one call, which must not hold up the frame.
    curl_easy_setopt(handle, CURLOPT_BUFFERSIZE, 32L * 1024);
    curl_easy_setopt(handle, CURLOPT_TCP_KEEPALIVE, 1L);  // ends what has no time limit and lost its peer
    curl_easy_setopt(handle, CURLOPT_SOCKOPTFUNCTION, GiveUpWhenUnheard);
    if (mRequest.acceptsGzip) curl_easy_setopt(handle, CURLOPT_ACCEPT_ENCODING, "gzip");
    PrepareBody();
    PrepareHeaders();
    PrepareTimeLimit();
}

void HttpTransfer::PrepareBody() {
    CURL* handle = GetHandle();
    mForm.reset();
    if (!mRequest.form.empty()) {
        mForm.reset(curl_mime_init(handle));
        for (const HttpRequest::Part& part : mRequest.form) {
            curl_mimepart* target = curl_mime_addpart(mForm.get());
            curl_mime_name(target, part.name.c_str());
            curl_mime_data(target, part.content.data(), part.content.size());
            if (!part.fileName.empty()) curl_mime_filename(target, part.fileName.c_str());
            if (!part.contentType.empty()) curl_mime_type(target, part.contentType.c_str());
        }
        curl_easy_setopt(handle, CURLOPT_MIMEPOST, mForm.get());
        // A busy server may leave a recording unread for longer than a lost connection is given.
        curl_easy_setopt(handle, CURLOPT_SOCKOPTFUNCTION, nullptr);
        curl_easy_setopt(handle, CURLOPT_FRESH_CONNECT, 1L);
        curl_easy_setopt(handle, CURLOPT_FORBID_REUSE, 1L);
    } else if (mRequest.body || mRequest.method == HttpRequest::Method::Post) {
        const std::string& body = mRequest.body ? *mRequest.body : mRequest.body.emplace();
        curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(body.size()));
        curl_easy_setopt(handle, CURLOPT_POSTFIELDS, body.c_str());
    }
    curl_easy_setopt(handle, CURLOPT_CUSTOMREQUEST, GetName(mRequest.method));
}

void HttpTransfer::PrepareHeaders() {
    curl_slist* headers = curl_slist_append(nullptr, "Expect:");  // some servers never answer it
    for (const auto& [name, value] : mRequest.headers) {
        std::string line = value.empty() ? name + ";" : name + ": " + value;
        std::erase_if(line, [](char c) { return c == '\r' || c == '\n'; });
        headers = curl_slist_append(headers, line.c_str());
    }
    mHeaders.reset(headers);
    curl_easy_setopt(GetHandle(), CURLOPT_HTTPHEADER, headers);
}

void HttpTransfer::PrepareTimeLimit() {
    if (mRequest.stallLimit > 0) {
        const long seconds = std::max(1L, std::lround(mRequest.stallLimit));
        curl_easy_setopt(GetHandle(), CURLOPT_CONNECTTIMEOUT, seconds);
        curl_easy_setopt(GetHandle(), CURLOPT_LOW_SPEED_LIMIT, 1L);
        curl_easy_setopt(GetHandle(), CURLOPT_LOW_SPEED_TIME, seconds);
    }
    if (mRequest.timeLimit <= 0) return;
    const float left = mRequest.timeLimit - std::chrono::duration<float>(Time::now() - mStart).count();
    curl_easy_setopt(GetHandle(), CURLOPT_TIMEOUT_MS, std::max(1L, std::lround(left * 1000)));
}

std::size_t HttpTransfer::TakeBody(const char* data, std::size_t size, std::size_t count, void* transfer) {
    auto& self = *static_cast<HttpTransfer*>(transfer);
    self.mBodySize += size * count;
    if (self.mRequest.sizeLimit && self.mBodySize > self.mRequest.sizeLimit) return 0;
    if (!self.mRequest.file.empty()) return self.WriteToFile({data, size * count}) ? size * count : 0;
    if (self.mAnswer.body.empty()) self.MakeRoom();
    self.mAnswer.body.append(data, size * count);
    return size * count;
}

bool HttpTransfer::WriteToFile(std::string_view bytes) {
    long status = 0;
    curl_easy_getinfo(GetHandle(), CURLINFO_RESPONSE_CODE, &status);
    if (status >= 300) return true;  // the text of a redirect or an error page
    if (!mFile && Files::CreateFolder(std::filesystem::path(mRequest.file).parent_path())) {
        mFile.reset(std::fopen(mRequest.file.c_str(), "wbe"));
    }
    return mFile && std::fwrite(bytes.data(), 1, bytes.size(), mFile.get()) == bytes.size();
}

void HttpTransfer::CloseFile() {
    if (mRequest.file.empty()) return;
    // An empty body makes a file too, and a full disk may show only with the last bytes.
    if (mAnswer.IsSuccess() && (!WriteToFile("") || std::fflush(mFile.get()) != 0)) {
        mAnswer.isWhole = false;
        mAnswer.error = "the answer can't be written to a file";
    }
    if (std::exchange(mFile, nullptr) && !mAnswer.IsSuccess()) Files::Remove(mRequest.file);
}

// A long body that outgrows its place would be copied within one frame. Room that stays unused costs nothing.
void HttpTransfer::MakeRoom() {
    constexpr curl_off_t most = 256 << 20;
    constexpr curl_off_t packing = 16;
    curl_off_t length = 0;
    curl_easy_getinfo(GetHandle(), CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
    if (mRequest.acceptsGzip) length = std::min(length, most) * packing;
    if (length > 0) mAnswer.body.reserve(static_cast<std::size_t>(std::min(length, most)));
}

float HttpTransfer::GetProgress() const {
    if (mIsDone) return 1;
    curl_off_t all = 0;
    curl_off_t done = 0;
    curl_easy_getinfo(GetHandle(), CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &all);
    curl_easy_getinfo(GetHandle(), CURLINFO_SIZE_DOWNLOAD_T, &done);
    return all > 0 ? std::min(0.99f, static_cast<float>(done) / static_cast<float>(all)) : 0;
}

// Not left to libcurl, which would hand the caller's own headers, tokens among them, to any host.
bool HttpTransfer::FollowRedirect(CURLcode result) {
    long status = 0;
    char* target = nullptr;
    curl_header* location = nullptr;
    curl_easy_getinfo(GetHandle(), CURLINFO_RESPONSE_CODE, &status);
    if (result != CURLE_OK || status < 300 || status >= 400 || mRedirects == mostRedirects) return false;
    if (curl_easy_header(GetHandle(), "Location", 0, CURLH_HEADER, -1, &location) != CURLHE_OK) return false;
    if (!HttpAddress::GetScheme(location->value).empty() && !HttpAddress::IsWeb(location->value)) {
        mAnswer.address = location->value;
        return false;
    }
    curl_easy_getinfo(GetHandle(), CURLINFO_REDIRECT_URL, &target);
    if (!target) return false;

    const std::string address = target;
    const bool becomesGet = status == 303 || (status < 303 && mRequest.method == HttpRequest::Method::Post);
    if (becomesGet && mRequest.method != HttpRequest::Method::Get) {
        mHasBecomeGet = true;
        mRequest.method = HttpRequest::Method::Get;
        mRequest.body.reset();
        mRequest.form.clear();
        std::erase_if(mRequest.headers, [](const auto& header) { return header.first == "Content-Type"; });
    }
    if (!HttpAddress::HasSameOrigin(mRequest.address, address)) {
        std::erase_if(mRequest.headers, [](const auto& header) { return !IsHarmless(header.first); });
    }
    mRequest.address = address;
    ++mRedirects;
    Prepare();
    return true;
}

void HttpTransfer::Finish(CURLcode result) {
    if (mIsAborted) return Fail("aborted");
    long status = 0;
    curl_easy_getinfo(GetHandle(), CURLINFO_RESPONSE_CODE, &status);
    if (result != CURLE_OK && (status == 0 || result == CURLE_OPERATION_TIMEDOUT)) {
        return Fail(mError[0] ? mError.data() : curl_easy_strerror(result));
    }
    mAnswer.status = static_cast<int>(status);
    mAnswer.isWhole = result == CURLE_OK && !mHasBecomeGet;
    if (result != CURLE_OK) {
        mAnswer.error = mError[0] ? mError.data() : curl_easy_strerror(result);
    } else if (mHasBecomeGet) {
        mAnswer.error = "redirected to another page";
    }
    Answer();
}

void HttpTransfer::Fail(std::string error) {
    mAnswer.status = 0;
    mAnswer.body.clear();
    mAnswer.error = std::move(error);
    Answer();
}

void HttpTransfer::Answer() {
    mIsDone = true;
    CloseFile();
    if (!mOwner.IsAlive()) return;
    const std::string title =
        std::string(GetName(mRequest.method)) + " " + HttpAddress::WithoutQuery(mAnswer.address);
    const std::string failure = title + ": " + mAnswer.error;
    const bool isAnswer = mAnswer.status != 0;
    if (!mIsAborted) Network::TellAnswer(isAnswer, failure);
    if (!mAnswer.isWhole && (isAnswer || mIsAborted)) LogInfo(failure);
    // Lets go of what the callback holds, which may be this exchange itself.
    const auto onAnswer = std::exchange(mOnAnswer, nullptr);
    RunGuarded("answer to " + title, [&] { onAnswer(std::move(mAnswer)); });
}
