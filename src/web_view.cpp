// Shows one web page for the reader, which starts it as `web_view PARENT`: inside the X window of that
// number, or with 0 in a window of its own. It ends when its input does.
//
// It reads lines:  place LEFT TOP WIDTH HEIGHT · focus · zoom PERCENT · load ADDRESS · script TEXT
// It writes lines: started ADDRESS · loaded ADDRESS · hooked ADDRESS · message TEXT · error TEXT ·
//                  http-error STATUS · progress PERCENT · closed
#include <gdk/gdkx.h>
#include <glib-unix.h>
#include <webkit2/webkit2.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <string>

namespace {

constexpr std::size_t longestReport = 8192;

GtkWidget* window;
WebKitWebView* view;
Window parent;
bool isLoading = false;
bool hasFailed = false;     // WebKit calls a failed load finished too, with the address before it
std::string loadedAddress;  // as last reported

Display* GetDisplay() { return gdk_x11_get_default_xdisplay(); }
Window GetOwnWindow() { return gdk_x11_window_get_xid(gtk_widget_get_window(window)); }

std::string GetAddress() {
    const char* address = webkit_web_view_get_uri(view);
    return address ? address : "";
}

void Report(const char* kind, std::string text) {
    text.resize(std::min(text.size(), longestReport));
    std::ranges::replace(text, '\n', ' ');
    std::printf("%s %s\n", kind, text.c_str());
    std::fflush(stdout);
}

// The page

void OnLoadChanged(WebKitWebView*, WebKitLoadEvent event) {
    if (event == WEBKIT_LOAD_STARTED) {
        isLoading = true;
        hasFailed = false;
        Report("started", GetAddress());
    } else if (event == WEBKIT_LOAD_FINISHED) {
        isLoading = false;
        if (!hasFailed) Report("loaded", loadedAddress = GetAddress());
    }
}

// A new fragment loads nothing, so this is the only sign of it.
void OnAddressChanged() {
    const auto page = [](const std::string& address) { return address.substr(0, address.find('#')); };
    const std::string address = GetAddress();
    if (!isLoading && address != loadedAddress && page(address) == page(loadedAddress))
        Report("loaded", loadedAddress = address);
}

gboolean OnLoadFailed(WebKitWebView*, WebKitLoadEvent, const char*, GError* error) {
    hasFailed = true;
    const bool isOurDoing = error->domain == WEBKIT_POLICY_ERROR ||
                            g_error_matches(error, WEBKIT_NETWORK_ERROR, WEBKIT_NETWORK_ERROR_CANCELLED);
    if (!isOurDoing) Report("error", error->message);
    return true;  // an error page of WebKit's would count as loaded
}

void OnProgress() {
    Report("progress",
           std::to_string(static_cast<int>(100 * webkit_web_view_get_estimated_load_progress(view))));
}

void OnMessage(WebKitUserContentManager*, WebKitJavascriptResult* result) {
    g_autofree char* text = jsc_value_to_string(webkit_javascript_result_get_js_value(result));
    Report("message", text);
}

bool IsPage(const char* address) {
    const char* scheme = g_uri_peek_scheme(address);
    return scheme &&
           std::ranges::any_of(std::initializer_list{"http", "https", "file", "about", "data", "blob"},
                               [&](const char* known) { return g_str_equal(scheme, known); });
}

gboolean OnDecidePolicy(WebKitWebView*, WebKitPolicyDecision* decision, WebKitPolicyDecisionType type) {
    if (type == WEBKIT_POLICY_DECISION_TYPE_RESPONSE) {
        auto* response = WEBKIT_RESPONSE_POLICY_DECISION(decision);
        const unsigned status =
            webkit_uri_response_get_status_code(webkit_response_policy_decision_get_response(response));
        if (status >= 400 && webkit_response_policy_decision_is_main_frame_main_resource(response))
            Report("http-error", std::to_string(status));
        if (webkit_response_policy_decision_is_mime_type_supported(response)) return false;
        webkit_policy_decision_ignore(decision);  // nothing is downloaded
        return true;
    }
    auto* action =
        webkit_navigation_policy_decision_get_navigation_action(WEBKIT_NAVIGATION_POLICY_DECISION(decision));
    const char* address = webkit_uri_request_get_uri(webkit_navigation_action_get_request(action));
    if (IsPage(address)) return false;
    Report("hooked", address);
    webkit_policy_decision_ignore(decision);
    return true;
}

// A link or script that asks for a new window gets this one.
GtkWidget* OnNewWindow(WebKitWebView*, WebKitNavigationAction* action) {
    WebKitURIRequest* request = webkit_navigation_action_get_request(action);
    if (!g_str_equal(webkit_uri_request_get_uri(request), "")) webkit_web_view_load_request(view, request);
    return nullptr;
}

// The window

// No window manager knows of an embedded window, so without this the keys would follow the pointer.
gboolean TakeFocus() {
    if (!parent) return false;
    gdk_x11_display_error_trap_push(gdk_display_get_default());  // the program's own window may be gone
    XSetInputFocus(GetDisplay(), GetOwnWindow(), RevertToParent, CurrentTime);
    gdk_x11_display_error_trap_pop_ignored(gdk_display_get_default());
    return false;
}

void OnClosed() {
    Report("closed", "");
    gtk_main_quit();
}

void Place(const std::string& numbers) {
    int left, top, width, height;
    if (std::sscanf(numbers.c_str(), "%d %d %d %d", &left, &top, &width, &height) != 4) return;
    if (width < 1 || height < 1) return;
    const int scale = gtk_widget_get_scale_factor(window);
    gtk_window_set_default_size(GTK_WINDOW(window), width / scale, height / scale);
    gtk_widget_show_all(window);
    if (!parent) return;
    XMoveResizeWindow(GetDisplay(), GetOwnWindow(), left, top, static_cast<unsigned>(width),
                      static_cast<unsigned>(height));
    XFlush(GetDisplay());
}

void Connect(void* object, const char* signal, auto handler) {
    g_signal_connect(object, signal, G_CALLBACK(handler), nullptr);
}

void CreateView() {
    WebKitWebContext* context = webkit_web_context_new_ephemeral();
    webkit_web_context_set_sandbox_enabled(context, true);
    view = WEBKIT_WEB_VIEW(webkit_web_view_new_with_context(context));
    WebKitSettings* settings = webkit_web_view_get_settings(view);
    webkit_settings_set_zoom_text_only(settings, true);
    webkit_settings_set_hardware_acceleration_policy(settings, WEBKIT_HARDWARE_ACCELERATION_POLICY_NEVER);

    WebKitUserContentManager* content = webkit_web_view_get_user_content_manager(view);
    webkit_user_content_manager_register_script_message_handler(content, "app");
    Connect(content, "script-message-received::app", OnMessage);
    Connect(view, "load-changed", OnLoadChanged);
    Connect(view, "load-failed", OnLoadFailed);
    Connect(view, "decide-policy", OnDecidePolicy);
    Connect(view, "create", OnNewWindow);
    Connect(view, "notify::uri", OnAddressChanged);
    Connect(view, "notify::estimated-load-progress", OnProgress);
    Connect(view, "button-release-event", TakeFocus);
    Connect(view, "web-process-terminated", gtk_main_quit);
}

void CreateWindow() {
    window = gtk_window_new(GTK_WINDOW_TOPLEVEL);
    gtk_container_add(GTK_CONTAINER(window), GTK_WIDGET(view));
    Connect(window, "destroy", OnClosed);
    g_object_bind_property(view, "title", window, "title", G_BINDING_DEFAULT);
    if (!parent) return;
    gtk_window_set_decorated(GTK_WINDOW(window), false);
    gtk_widget_realize(window);
    // GTK would wait for a window manager to confirm each frame.
    gdk_x11_window_set_frame_sync_enabled(gtk_widget_get_window(window), false);
    XReparentWindow(GetDisplay(), GetOwnWindow(), parent, 0, 0);
}

// Commands

void Obey(const std::string& line) {
    const std::size_t blank = line.find(' ');
    const std::string command = line.substr(0, blank);
    const std::string text = line.substr(blank + 1);
    if (command == "place") Place(text);
    if (command == "focus") TakeFocus();
    if (command == "zoom") webkit_web_view_set_zoom_level(view, std::atoi(text.c_str()) / 100.0);
    if (command == "load") webkit_web_view_load_uri(view, text.c_str());
    if (command != "script") return;
    const std::string script = "{ const app = webkit.messageHandlers.app; " + text + " }";
    webkit_web_view_evaluate_javascript(view, script.c_str(), -1, nullptr, nullptr, nullptr, nullptr,
                                        nullptr);
}

gboolean OnInput(int file, GIOCondition, void*) {
    static std::string input;
    char bytes[4096];
    const ssize_t count = TEMP_FAILURE_RETRY(read(file, bytes, sizeof bytes));
    if (count <= 0) {
        gtk_main_quit();
        return G_SOURCE_REMOVE;
    }
    input.append(bytes, static_cast<std::size_t>(count));
    for (std::size_t end; (end = input.find('\n')) != std::string::npos; input.erase(0, end + 1))
        Obey(input.substr(0, end));
    return G_SOURCE_CONTINUE;
}

}  // namespace

int main(int argc, char** argv) {
    parent = argc > 1 ? std::strtoul(argv[1], nullptr, 10) : 0;
    if (parent) gdk_set_allowed_backends("x11");
    if (!gtk_init_check(nullptr, nullptr)) {
        Report("error", "there is no display");
        return 1;
    }
    CreateView();
    CreateWindow();
    g_unix_fd_add(STDIN_FILENO, static_cast<GIOCondition>(G_IO_IN | G_IO_HUP), OnInput, nullptr);
    gtk_main();
    std::_Exit(0);  // all that it holds is meant to be forgotten
}
