#include <csignal>
#include <cstring>
#include <fstream>
#include <iostream>

#include "api/Routes.h"
#include "http/Server.h"

namespace {

constexpr const char* usage =
    "Usage: service [--port N] [--file FILE] [--books DIR] [--covers DIR] [--control]\n"
    "--port     0 takes any free one (8417)\n"
    "--file     keeps what the service is sent (build/service.json)\n"
    "--books    packed books (build/books)\n"
    "--covers   pictures of the books (build/covers)\n"
    "--control  lets tests read what was sent and change the answers\n";

struct Options {
    int port = 8417;
    std::filesystem::path file = PROJECT_FOLDER "/build/service.json";
    std::filesystem::path books = PROJECT_FOLDER "/build/books";
    std::filesystem::path covers = PROJECT_FOLDER "/build/covers";
    bool hasControl = false;
};

bool Read(int count, char** words, Options& options) {
    for (int i = 1; i < count; ++i) {
        const std::string word = words[i];
        if (word == "--control") {
            options.hasControl = true;
            continue;
        }
        if (++i == count) return false;
        if (word == "--port") {
            options.port = std::atoi(words[i]);
        } else if (word == "--file") {
            options.file = words[i];
        } else if (word == "--books") {
            options.books = words[i];
        } else if (word == "--covers") {
            options.covers = words[i];
        } else {
            return false;
        }
    }
    return true;
}

Json ReadData(const std::string& name) {
    std::ifstream stream(PROJECT_FOLDER "/service/data/" + name);
    return Json::parse(stream);
}

void Run(const Options& options) {
    const Json secrets = ReadData("secrets.json");
    const Shapes shapes(ReadData("shapes.json"));
    Library library({PROJECT_FOLDER "/service/data", options.books, options.covers});
    Store store(options.file, ReadData("people.json"));
    Router router(store, shapes, secrets["app"]);
    AddCatalogue(router, library);
    AddSignIn(router, store);
    AddSingleSignOn(router, store);
    AddOneTimeCodes(router, store);
    AddAccounts(router, store, library);
    AddReading(router, store, library);
    AddAssignments(router, store, library);
    AddNotifications(router, store);
    AddRecordings(router, store);
    AddSideService(router, store, library, secrets);

    Server server(router, store);
    if (options.hasControl) server.AllowControl();
    std::cout << "http://127.0.0.1:" << server.Open(options.port) << "/" << std::endl;
    server.Run();
}

}  // namespace

int main(int count, char** words) {
    Options options;
    if (!Read(count, words, options)) {
        std::cerr << usage;
        return 2;
    }
    std::signal(SIGPIPE, SIG_IGN);
    try {
        Run(options);
    } catch (const std::exception& error) {
        std::cerr << "service: " << error.what() << std::endl;
        return 1;
    }
}
