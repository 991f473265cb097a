/*
 * Runs the service as a child process and talks to it over HTTP with libcurl. The constructor
 * forks, and the first line that the child writes to its standard output becomes the address from
 * which Control builds its URLs. The other operations are thin wrappers that turn Control's
 * answers into objects. End kills and reaps the child, both after a failed start and on
 * destruction.
 */
#include "app/driver/ServiceProcess.h"

#include <curl/curl.h>
#include <fcntl.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "base/Fields.h"
#include "base/Files.h"
#include "base/Json.h"

namespace {

constexpr long controlSeconds = 30;

// Reads single bytes so that it takes nothing beyond the newline. It also stops at end of file, so
// a child that dies without writing gives an empty line, which the constructor takes as a failed
// start.
std::string ReadLine(int file) {
    std::string line;
    for (char letter; TEMP_FAILURE_RETRY(read(file, &letter, 1)) == 1 && letter != '\n';) line += letter;
    return line;
}

// The callback in which libcurl delivers the answer, possibly in several pieces. Returning
// anything but the count would make libcurl abort the transfer.
std::size_t Append(char* bytes, std::size_t, std::size_t count, void* text) {
    static_cast<std::string*>(text)->append(bytes, count);
    return count;
}

}  // namespace

void ServiceProcess::Sent::Describe(Fields& f) {
    f("method", method)("target", target)("headers", headers)("body", body);
    f("status", status)("refusal", refusal);
}

void ServiceProcess::Person::Describe(Fields& f) { f("username", username)("password", password); }

ServiceProcess::ServiceProcess(const std::string& program, std::vector<std::string> arguments,
                               const std::string& logFile) {
    arguments.insert(arguments.begin(), {program, "--port", "0", "--control"});
    // These pointers lead into the strings of arguments, which must not change from here until
    // execv. The null marks the end of the list, as execv demands.
    std::vector<char*> words;
    for (std::string& argument : arguments) words.push_back(argument.data());
    words.push_back(nullptr);

    int output[2];
    // Both ends close themselves at exec. The copy that dup2 puts on standard output doesn't
    // inherit that flag, so it stays open for the service.
    if (pipe2(output, O_CLOEXEC) != 0) throw std::runtime_error("no pipe to the service");
    const int parent = getpid();
    mProcess = fork();
    if (mProcess == 0) {
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        // If the parent ended before prctl took effect, no signal would ever come. The changed
        // parent id reveals that case.
        if (getppid() != parent) _exit(1);
        dup2(output[1], STDOUT_FILENO);
        dup2(open(logFile.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600), STDERR_FILENO);
        execv(words[0], words.data());
        // Reached only when execv fails. _exit skips the exit handlers and stream buffers that
        // were copied from the parent.
        _exit(1);
    }
    // As long as the parent held a writing end, ReadLine would never see end of file from a dead
    // child, and would block forever.
    close(output[1]);
    mAddress = ReadLine(output[0]);
    close(output[0]);
    if (!mAddress.empty()) return;
    // No destructor runs when a constructor throws, so the child has to be ended here.
    End();
    throw std::runtime_error(program + " didn't start; is it built?\n" + Files::Read(logFile).value_or(""));
}

ServiceProcess::~ServiceProcess() { End(); }

void ServiceProcess::End() {
    // After a failed fork the id is -1, and kill would take that as every process it may signal.
    if (mProcess <= 0) return;
    kill(mProcess, SIGKILL);
    TEMP_FAILURE_RETRY(waitpid(mProcess, nullptr, 0));
}

void ServiceProcess::SetRules(const std::string& json) const { Control("PUT", "rules", json); }

std::vector<ServiceProcess::Sent> ServiceProcess::TakeSent() const {
    return Json::Read<std::vector<Sent>>(Control("DELETE", "sent"));
}

ServiceProcess::Person ServiceProcess::FindPerson(const std::string& name) const {
    std::string known;
    for (const auto& [key, person] : Json::Read<OrderedMap<std::string, Person>>(Control("GET", "people"))) {
        if (key == name) return person;
        // The names passed on the way only serve the error, such as "the service knows no Tom,
        // only Ann Ben".
        known += " " + key;
    }
    throw std::invalid_argument("the service knows no " + name + ", only" + known);
}

// Past the program's own client: it takes no frames, and works while the device has no network.
std::string ServiceProcess::Control(const char* method, const std::string& path,
                                    const std::string& body) const {
    const std::unique_ptr<CURL, void (*)(CURL*)> curl(curl_easy_init(), curl_easy_cleanup);
    std::string answer;
    curl_easy_setopt(curl.get(), CURLOPT_URL, (mAddress + "control/" + path).c_str());
    curl_easy_setopt(curl.get(), CURLOPT_CUSTOMREQUEST, method);
    // POSTFIELDS alone would make this a POST, but the custom request keeps the given method.
    // libcurl doesn't copy the body, which must outlive the transfer.
    if (!body.empty()) curl_easy_setopt(curl.get(), CURLOPT_POSTFIELDS, body.c_str());
    // Without it the body counts as a form, which may only be short.
    const std::unique_ptr<curl_slist, void (*)(curl_slist*)> headers(
        curl_slist_append(nullptr, "Content-Type: application/json"), curl_slist_free_all);
    curl_easy_setopt(curl.get(), CURLOPT_HTTPHEADER, headers.get());
    // Matches every host, so that proxy settings in the environment can't divert the calls.
    curl_easy_setopt(curl.get(), CURLOPT_NOPROXY, "*");
    curl_easy_setopt(curl.get(), CURLOPT_TIMEOUT, controlSeconds);
    curl_easy_setopt(curl.get(), CURLOPT_WRITEFUNCTION, Append);
    curl_easy_setopt(curl.get(), CURLOPT_WRITEDATA, &answer);
    // Stays 0 when the transfer itself fails, a timeout included, and that is reported as a
    // service that is gone. Any other status than 200 counts as a refusal.
    long status = 0;
    if (curl_easy_perform(curl.get()) == CURLE_OK)
        curl_easy_getinfo(curl.get(), CURLINFO_RESPONSE_CODE, &status);
    if (status != 200)
        throw std::runtime_error(status ? "the service refuses: " + answer : "the service is gone");
    return answer;
}
