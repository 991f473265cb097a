#pragma once

#include <httplib.h>

#include "http/Router.h"
#include "http/Rules.h"

// Takes the requests from the loopback network, one handler at a time.
class Server {
public:
    Server(Router& router, Store& store) : mRouter(router), mStore(store) {}

    // Opens /control, where tests read what was sent and set rules for the answers.
    void AllowControl() { mHasControl = true; }

    int Open(int port);  // 0 takes any free one; answers the port
    void Run() { mServer.listen_after_bind(); }

private:
    void Take(const httplib::Request& request, httplib::Response& response);
    void Control(const httplib::Request& request, httplib::Response& response);
    Answer Run(const httplib::Request& request, const std::string& path);
    void Note(const httplib::Request& request, const std::string& path, const Answer& answer);

    Router& mRouter;
    Store& mStore;
    Rules mRules;
    httplib::Server mServer;
    std::string mFiles;  // address of the files
    bool mHasControl = false;

    std::mutex mMutex;  // of the store and what was sent
    Json mSent = Json::array();
};
