/*
 * Carries one request through libcurl up to the single call of its callback. The constructor
 * readies the handle. Once libcurl has ended the transfer, `FollowRedirect` must be asked first:
 * true means that the same handle is prepared again and has to be run again, false that `Finish`
 * is due. `Finish` and `Fail` both end in `Answer`, which closes the file and gives the callback
 * away.
 */
#pragma once

#include <curl/curl.h>

#include <chrono>
#include <cstdio>

#include "net/HttpClient.h"

// One exchange, redirects included, with libcurl.
class HttpTransfer : public HttpExchange {
public:
    HttpTransfer(const Subscriber& owner, HttpRequest request, std::function<void(HttpAnswer)> answer);

    bool IsDone() const override { return mIsDone; }
    float GetProgress() const override;
    // Only sets a flag, which `Finish` turns into an answer with status 0.
    void Abort() override { mIsAborted = true; }

    CURL* GetHandle() const { return mHandle.get(); }
    bool IsWanted() const { return mOwner.IsAlive(); }
    bool IsAborted() const { return mIsAborted; }

    // After libcurl is done with the handle: prepares the next request when the answer is a redirect.
    bool FollowRedirect(CURLcode result);
    void Finish(CURLcode result);
    void Fail(std::string error);

private:
    struct Closer {
        void operator()(CURL* handle) const { curl_easy_cleanup(handle); }
        void operator()(curl_slist* list) const { curl_slist_free_all(list); }
        void operator()(curl_mime* form) const { curl_mime_free(form); }
        void operator()(std::FILE* file) const { std::fclose(file); }
    };
    template <class T>
    using Owned = std::unique_ptr<T, Closer>;
    using Time = std::chrono::steady_clock;

    void Prepare();
    void PrepareBody();
    void PrepareHeaders();
    void PrepareTimeLimit();
    void Answer();

    void MakeRoom();
    bool WriteToFile(std::string_view bytes);
    void CloseFile();
    // Returns how many bytes it took; 0 for a chunk that has some makes libcurl end the transfer
    // with an error.
    static std::size_t TakeBody(const char* data, std::size_t size, std::size_t count, void* transfer);

    LifeHandle mOwner;
    HttpRequest mRequest;
    std::function<void(HttpAnswer)> mOnAnswer;
    HttpAnswer mAnswer;
    bool mIsDone = false;
    bool mIsAborted = false;
    int mRedirects = 0;
    // Stays set through later redirects, so that even a final status 200 is not whole.
    bool mHasBecomeGet = false;
    std::size_t mBodySize = 0;
    // Not reset by `Prepare`, so redirects share one limit: after 30 of 90 seconds the next
    // request gets 60.
    Time::time_point mStart = Time::now();

    Owned<CURL> mHandle;
    Owned<curl_slist> mHeaders;
    Owned<curl_mime> mForm;
    Owned<std::FILE> mFile;
    std::array<char, CURL_ERROR_SIZE> mError{};
};
