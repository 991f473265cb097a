// The desktop's web view: the program `web_view` beside this one, spoken to in lines. See src/web_view.cpp.
#include "desktop/WebView.h"

#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "base/Folders.h"
#include "base/Numbers.h"
#include "desktop/X11Window.h"
#include "device/Device.h"
#include "draw/Screen.h"

namespace {

// In the order of `Report::Kind`, since a name's index is cast to the kind. Gone has no name, as
// `TakeReports` makes it itself.
constexpr std::array<std::string_view, 8> reportNames{"started", "loaded",     "hooked",   "message",
                                                      "error",   "http-error", "progress", "closed"};

std::string FindHelper() { return Folders::FindBesideProgram("web_view"); }

// Owns the helper process and this end of the socket. Commands go out and reports come in as
// lines, each a name, a blank and a text; neither direction waits.
class HelperWebView : public WebView {
public:
    HelperWebView(pid_t process, int socket) : mProcess(process), mSocket(socket) {}

    // It has nothing to save, and the frame can't wait for a browser engine to wind down.
    ~HelperWebView() override {
        close(mSocket);
        kill(mProcess, SIGKILL);
        // Reaping the killed process keeps it from staying a zombie. The wait is repeated if a
        // signal interrupts it.
        TEMP_FAILURE_RETRY(waitpid(mProcess, nullptr, 0));
    }

    void Place(Rect screen) override {
        std::string numbers;
        // Turns y, counted from the bottom, into the distance from the top: on a screen 800 high,
        // y 100 and height 200 give 800 - 100 - 200 = 500.
        const float top = Device::Get().screenSize.y - screen.y - screen.height;
        for (const float number : {screen.x, top, screen.width, screen.height})
            numbers += std::to_string(Numbers::Round(number)) + " ";
        Send("place", numbers);
    }
    void TakeKeys() override { Send("focus", ""); }
    void SetTextZoom(int percent) override { Send("zoom", std::to_string(percent)); }
    void Load(const std::string& address) override { Send("load", address); }
    void RunScript(const std::string& script) override { Send("script", script); }

    std::vector<Report> TakeReports() override {
        char bytes[16384];
        const ssize_t count = recv(mSocket, bytes, sizeof bytes, MSG_DONTWAIT);
        // Nothing has arrived yet. Any other failure, or 0 for a closed socket, means that the
        // helper has gone.
        if (count < 0 && (errno == EAGAIN || errno == EINTR)) return {};
        if (count <= 0) return {{Report::Kind::Gone, ""}};
        mReceived.append(bytes, static_cast<std::size_t>(count));

        std::vector<Report> reports;
        // One read can hold several lines or only a part of one. Whole lines are taken off the
        // front, and the rest waits for the next call. The line "progress 40" gives Progress with
        // "40"; unknown names are skipped.
        for (std::size_t end; (end = mReceived.find('\n')) != std::string::npos;
             mReceived.erase(0, end + 1)) {
            const std::string line = mReceived.substr(0, end);
            const std::size_t blank = line.find(' ');
            const auto name = std::ranges::find(reportNames, line.substr(0, blank));
            if (name == reportNames.end()) continue;
            reports.push_back(
                {static_cast<Report::Kind>(name - reportNames.begin()), line.substr(blank + 1)});
        }
        return reports;
    }

private:
    void Send(const std::string& command, std::string text) {
        // An address from outside must not become a second command.
        std::ranges::replace_if(
            text, [](char c) { return c == '\n' || c == '\r' || c == '\0'; }, ' ');
        const std::string line = command + " " + text + "\n";
        // Without MSG_NOSIGNAL, writing to a dead helper would raise SIGPIPE, which by default
        // ends the program.
        send(mSocket, line.data(), line.size(), MSG_NOSIGNAL | MSG_DONTWAIT);
    }

    pid_t mProcess;
    int mSocket;
    std::string mReceived;  // the beginning of a line
};

}  // namespace

WebView::Factory& WebView::GetFactory() {
    static Factory factory = access(FindHelper().c_str(), X_OK) == 0 ? Factory(StartHelper) : Factory();
    return factory;
}

std::unique_ptr<WebView> WebView::StartHelper() {
    int sockets[2];
    if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, sockets) != 0) return nullptr;
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    // Both socket ends close on exec, but the copies made by dup2 don't, so the helper keeps the
    // socket just as its standard input and output.
    posix_spawn_file_actions_adddup2(&files, sockets[1], STDIN_FILENO);
    posix_spawn_file_actions_adddup2(&files, sockets[1], STDOUT_FILENO);

    std::string program = FindHelper();
    std::string parent = std::to_string(GetX11Window(Screen::GetWindow()));
    char* const arguments[]{program.data(), parent.data(), nullptr};
    pid_t process = 0;
    const bool isStarted = posix_spawn(&process, program.c_str(), &files, nullptr, arguments, environ) == 0;
    posix_spawn_file_actions_destroy(&files);
    // The helper has its own copies. Were this end left open here, `recv` would never report that
    // the helper is gone.
    close(sockets[1]);
    if (isStarted) return std::make_unique<HelperWebView>(process, sockets[0]);
    close(sockets[0]);
    return nullptr;
}
