/*
 * Starts the service. Read turns the command line into Options; Run builds the library, the store
 * and the router, registers the routes, opens the port and serves until the server stops. The
 * routes share one store and one library, which are locals of Run and so outlive the serving. main
 * answers a wrong command line with exit code 2 and an exception with 1.
 */
#include <csignal>
#include <iostream>

#include "Folders.h"
#include "api/DemoPast.h"
#include "api/Routes.h"
#include "http/Daytime.h"
#include "http/Server.h"
#include "store/DataFile.h"
#include "store/Time.h"

namespace {

// The defaults in brackets are written again in Options; change both together.
constexpr const char* usage =
    "Usage: service [--port N] [--file FILE] [--people FILE] [--packed DIR] [--covers DIR] [--books N]\n"
    "               [--time ISO-DATE] [--min-version V] [--maintenance] [--control]\n"
    "--port         0 takes a free one (8417)\n"
    "--file         keeps what the service is sent (build/service.json)\n"
    "--people       with whom a new file begins (service/data/people.json)\n"
    "--packed       packed books (build/books)\n"
    "--covers       pictures of the books (build/covers)\n"
    "--books        fills the catalogue up to so many books\n"
    "--time         the clock begins there\n"
    "--min-version  older apps must be updated\n"
    "--maintenance  tells apps that the service is closed\n"
    "--control      lets tests read what was sent and change the answers; scores speech\n";

// Must stay above dataFolder, which is built from it when the program starts.
const std::filesystem::path root = projectFolder;
const std::filesystem::path dataFolder = root / "service/data";

struct Options {
    int port = 8417;
    std::filesystem::path file = root / "build/service.json";
    std::filesystem::path people = dataFolder / "people.json";
    std::filesystem::path packed = root / "build/books";
    std::filesystem::path covers = root / "build/covers";
    int bookCount = 0;
    // Empty leaves the clock on the system's time.
    std::optional<std::int64_t> time;
    std::string minVersion;
    bool isMaintenance = false;
    bool hasControl = false;
};

bool Read(int count, char** words, Options& options) {
    // The two flags take one word, the other options two: in "--control --port 0" the first round
    // uses word 1, the second words 2 and 3.
    for (int i = 1; i < count; ++i) {
        const std::string word = words[i];
        if (word == "--control" || word == "--maintenance") {
            (word == "--control" ? options.hasControl : options.isMaintenance) = true;
            continue;
        }
        // Steps on to the option's value. An option at the very end has none, and the usage is
        // shown.
        if (++i == count) return false;
        if (word == "--port") {
            options.port = std::atoi(words[i]);
        } else if (word == "--file") {
            options.file = words[i];
        } else if (word == "--people") {
            options.people = words[i];
        } else if (word == "--packed") {
            options.packed = words[i];
        } else if (word == "--covers") {
            options.covers = words[i];
        } else if (word == "--books") {
            options.bookCount = std::atoi(words[i]);
        } else if (word == "--min-version") {
            options.minVersion = words[i];
        } else if (word == "--time") {
            options.time = Time::Parse(words[i]);
            if (!options.time) return false;
        } else {
            return false;
        }
    }
    return true;
}

// User name and password by the short name that the driver's --as takes.
Json ListSignIns(const Json& people) {
    Json signIns = Json::object();
    for (const Json& user : people["users"]) {
        // Users without a short name are left out. Those with one need a user name and a password
        // as well, since a const lookup must find its key.
        if (!user.contains("as")) continue;
        signIns[user["as"].get<std::string>()] = {{"username", user["username"]},
                                                  {"password", user["password"]}};
    }
    return signIns;
}

void Run(const Options& options) {
    // Comes before the files are read, because ReadDataFile writes today's date into them.
    if (options.time) Time::SetNow(*options.time);
    const Json secrets = ReadDataFile(dataFolder / "secrets.json");
    const Json people = ReadDataFile(options.people);
    const Shapes shapes(ReadDataFile(dataFolder / "shapes.json"));
    Library library({dataFolder, options.packed, options.covers});
    library.FillUp(options.bookCount);
    if (!options.minVersion.empty()) library.SetSetting("min_android_version", options.minVersion);
    // The store seals passwords in a copy of its own, so ListSignIns can still read them from
    // people below.
    Store store(options.file, people);
    PlayDemoPast(store, library);

    Router router(store, shapes, secrets["app"]);
    AddCatalogue(router, library);
    AddSignIn(router, store);
    AddSingleSignOn(router, store);
    AddOneTimeCodes(router, store);
    AddAccounts(router, store, library);
    AddReading(router, store, library);
    AddAssignments(router, store, library);
    AddNotifications(router, store);
    AddRecordings(router, store, library);
    AddSideService(router, store, library, secrets, options.isMaintenance);
    AddLevelScoring(router, store, secrets["levels"]);
    AddPages(router, dataFolder / "pages");
    if (options.hasControl) AddSpeechScoring(router);

    Server server(router, store);
    if (options.hasControl) server.AllowControl(ListSignIns(people));
    // Opening the port before the address is printed makes the number known even when 0 was asked
    // for.
    const int port = server.Open(options.port);
    ServeDaytime(port);
    // std::endl flushes, so a program that waits for the address on a pipe gets it before Run
    // blocks.
    std::cout << "http://127.0.0.1:" << port << "/" << std::endl;
    server.Run();
}

}  // namespace

int main(int count, char** words) {
    Options options;
    if (!Read(count, words, options)) {
        std::cerr << usage;
        return 2;
    }
    // Writing to a connection that the client has closed would otherwise end the whole process;
    // this way only the write fails.
    std::signal(SIGPIPE, SIG_IGN);
    try {
        Run(options);
    } catch (const std::exception& error) {
        std::cerr << "service: " << error.what() << std::endl;
        return 1;
    }
}
