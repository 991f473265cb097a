#pragma once

#include <httplib.h>

#include "http/Router.h"
#include "http/Rules.h"

// Takes the requests from the loopback network, one handler at a time.
class Server {
public:
    Server(Router& router, Store& store) : mRouter(router), mStore(store) {}

    // Opens /control, where tests read what was sent, set rules for the answers and learn how the people of
    // the demo sign in.
    void AllowControl(Json people);

    int Open(int port);  // 0 takes a free one; answers the port
    void Run() { mServer.listen_after_bind(); }

private:
    int Bind(int port);
    void Take(const httplib::Request& request, httplib::Response& response);
    void Control(const httplib::Request& request, httplib::Response& response);
    Answer Run(const httplib::Request& request, const std::string& path);
    void Note(const httplib::Request& request, const std::string& path, const Answer& answer);

    Router& mRouter;
    Store& mStore;
    Rules mRules;
    httplib::Server mServer;
    std::string mAddress;
    bool mHasControl = false;
    Json mPeople;

    std::mutex mMutex;  // of the store and what was sent
    Json mSent = Json::array();
};
