/*
 * Runs the service as a process beside the driven program and points the program to it through an
 * environment variable. The constructor starts it, then has EarlierRun prepare the data folder,
 * and last sets the pointer by which the commands find it. The destructor clears that pointer, and
 * without it the commands throw.
 */
#include "app/driver/DrivenService.h"

#include <filesystem>
#include <ostream>

#include "api/engine/SettingsFile.h"
#include "app/driver/EarlierRun.h"
#include "app/driver/ServiceProcess.h"
#include "base/Numbers.h"
#include "driver/Command.h"
#include "driver/Driver.h"

namespace {

// Doesn't own the process, mProcess does. Null without a service.
const ServiceProcess* running = nullptr;

const ServiceProcess& GetService() {
    if (!running) throw std::runtime_error("there is no service; the driver starts one with --service");
    return *running;
}

std::unique_ptr<ServiceProcess> StartService(int bookCount, const DateTime& date) {
    const std::string program = Folders::FindBesideProgram("service/service");
    const std::string& data = Folders::GetData();
    // The service's file and log go in here, so the folder must exist before it starts.
    std::filesystem::create_directories(data);
    const std::vector<std::string> arguments{"--file",  data + "/service.json",
                                             "--time",  date.ToUtc().ToIso(),
                                             "--books", std::to_string(bookCount)};
    return std::make_unique<ServiceProcess>(program, arguments, data + "/service.log");
}

// Indented JSON breaks its lines only between values.
std::string OnOneLine(const std::string& json) {
    std::string line;
    bool isIndent = false;
    for (const char letter : json) {
        // Drops line breaks and the spaces right after them; a space after a colon stays, as
        // isIndent is false by then. An opening brace, a line break, two spaces, "a": 1, a line
        // break and a closing brace become {"a": 1}.
        isIndent = letter == '\n' || letter == '\r' || (isIndent && letter == ' ');
        if (!isIndent) line += letter;
    }
    return line;
}

void PrintSent(const Command::Words&) {
    for (const ServiceProcess::Sent& sent : GetService().TakeSent()) {
        Driver::Output() << sent.method << " " << sent.target << " " << sent.status;
        if (!sent.body.empty()) Driver::Output() << " " << OnOneLine(sent.body);
        if (!sent.refusal.empty()) Driver::Output() << " refused: " << sent.refusal;
        Driver::Output() << "\n";
    }
}

void SetRules(const Command::Words& words) { GetService().SetRules(words[0]); }

const Command sent("sent", "", PrintSent);
const Command rules("rules", "JSON", SetRules);

}  // namespace

bool DrivenService::Options::Read(const std::string& name, const std::string& value) {
    if (name == "--books") {
        bookCount = static_cast<int>(Numbers::ParseInteger(value).value_or(0));
        isWanted = true;
        // A value that is no number counts as 0 and is refused like 0 itself.
        return bookCount > 0;
    }
    if (name == "--as") {
        person = value;
        isWanted = true;
        return !person.empty();
    }
    if (name == "--language" && (value == "en" || value == "cn")) {
        language = value == "cn" ? Translations::Lang::cn : Translations::Lang::en;
        return true;
    }
    return false;
}

DrivenService::DrivenService(const Options& options, const DateTime& date) {
    if (options.isWanted) {
        mProcess = StartService(options.bookCount, date);
        // Must come before SignIn, whose forked process inherits the environment.
        setenv(serviceVariable, mProcess->GetAddress().c_str(), true);
    }
    if (!options.person.empty()) {
        // There is a process here, as Read turns isWanted on along with a person.
        const auto person = mProcess->FindPerson(options.person);
        EarlierRun::SignIn(person.username, person.password,
                           options.language.value_or(Translations::Lang::en));
        // Throws away the requests of the sign-in, so that `sent` lists only what comes after.
        mProcess->TakeSent();
    } else if (options.language) {
        EarlierRun::SetLanguage(*options.language);
    }
    running = mProcess.get();
}

DrivenService::~DrivenService() { running = nullptr; }
