/*
 * Asks the desktop portal over D-Bus for a save dialog and hands the chosen path to `answer`.
 * `Show` subscribes to the Response signal and then calls SaveFile; `OnCalled` ends the matter
 * only when that call fails, otherwise `OnResponse` does. Both callbacks share one `OpenDialog`,
 * whose `Finish` answers at most once.
 */
#include "desktop/SaveDialog.h"

#include "base/Guard.h"
#include "base/Replace.h"
#include "desktop/SessionBus.h"
#include "desktop/X11Window.h"
#include "draw/Screen.h"

namespace {

constexpr const char* portal = "org.freedesktop.portal.Desktop";
constexpr const char* portalPath = "/org/freedesktop/portal/desktop";

// Belongs to the portal's callbacks: the call's answer and the signal that follows it.
struct OpenDialog {
    std::function<void(const std::string&)> answer;
    guint subscription = 0;

    void Finish(const std::string& path) {
        // A subscription of 0 marks a dialog that has been answered, so it is cleared before
        // `answer` runs.
        if (!subscription) return;
        g_dbus_connection_signal_unsubscribe(SessionBus::Get(), std::exchange(subscription, 0));
        RunGuarded("save dialog", [&] { answer(path); });
    }
};
using Share = std::shared_ptr<OpenDialog>;

std::string ReadPath(GVariant* response) {
    if (!g_variant_is_of_type(response, G_VARIANT_TYPE("(ua{sv})"))) return "";
    const GlibOwned<GVariant> code(g_variant_get_child_value(response, 0));
    const GlibOwned<GVariant> results(g_variant_get_child_value(response, 1));
    const GlibOwned<GVariant> addresses(
        g_variant_lookup_value(results.get(), "uris", G_VARIANT_TYPE_STRING_ARRAY));
    // Code 0 means that the user confirmed; cancelling gives another.
    if (g_variant_get_uint32(code.get()) != 0 || !addresses || g_variant_n_children(addresses.get()) == 0)
        return "";
    const GlibOwned<GVariant> address(g_variant_get_child_value(addresses.get(), 0));
    // Decodes the URI, so %20 becomes a blank. The result is null for one that names no local
    // file.
    const GlibOwned<char> path(
        g_filename_from_uri(g_variant_get_string(address.get(), nullptr), nullptr, nullptr));
    return path ? path.get() : "";
}

void OnResponse(GDBusConnection*, const char*, const char*, const char*, const char*, GVariant* response,
                void* share) {
    // A copy, as `Finish` unsubscribes, which lets GDBus delete the one behind `share`.
    const Share dialog = *static_cast<Share*>(share);
    dialog->Finish(ReadPath(response));
}

void OnCalled(GObject* bus, GAsyncResult* result, void* share) {
    const std::unique_ptr<Share> dialog(static_cast<Share*>(share));
    const GlibOwned<GVariant> handle(g_dbus_connection_call_finish(G_DBUS_CONNECTION(bus), result, nullptr));
    // After a failed call no Response would come. On success the handle isn't needed, as `Show`
    // has worked out its path.
    if (!handle) (*dialog)->Finish("");
}

GVariant* MakeOptions(const SaveDialog::Request& request, const std::string& token) {
    // Values go in through %s, so quotes in them can't break the format. The pattern is also the
    // filter's visible name; `@u 0` marks it as a glob.
    return g_variant_new_parsed(
        "{'handle_token': <%s>, 'accept_label': <%s>, 'current_name': <%s>, 'filters': <[(%s, [(@u 0, "
        "%s)])]>}",
        token.c_str(), request.button.c_str(), request.fileName.c_str(), request.pattern.c_str(),
        request.pattern.c_str());
}

// The dialog stays in front of this window, where the portal can be told of it.
std::string GetParentWindow() {
    const unsigned long window = GetX11Window(Screen::GetWindow());
    // The portal wants the number in hexadecimal: window 255 becomes x11:ff. An empty string means
    // no parent.
    return window ? GlibOwned<char>(g_strdup_printf("x11:%lx", window)).get() : "";
}

}  // namespace

void SaveDialog::Show(const Request& request, std::function<void(const std::string&)> answer) {
    GDBusConnection* bus = SessionBus::Get();
    if (!bus) return answer("");
    // The portal answers at a path made of our name and token, and may do so before the call returns.
    static int count = 0;
    const std::string token = "save" + std::to_string(++count);
    // Skips the colon and replaces the dots, as the portal does: :1.42 becomes 1_42, and the first
    // request's path ends in /request/1_42/save1.
    const std::string sender = ReplaceAll(g_dbus_connection_get_unique_name(bus) + 1, ".", "_");
    const std::string path = std::string(portalPath) + "/request/" + sender + "/" + token;

    const auto dialog = std::make_shared<OpenDialog>(std::move(answer));
    dialog->subscription = g_dbus_connection_signal_subscribe(
        bus, portal, "org.freedesktop.portal.Request", "Response", path.c_str(), nullptr,
        G_DBUS_SIGNAL_FLAGS_NONE, OnResponse, new Share(dialog),
        [](void* share) { delete static_cast<Share*>(share); });
    // The default timeout covers only the return of the handle, not the time that the user takes
    // to choose.
    g_dbus_connection_call(bus, portal, portalPath, "org.freedesktop.portal.FileChooser", "SaveFile",
                           g_variant_new("(ss@a{sv})", GetParentWindow().c_str(), request.title.c_str(),
                                         MakeOptions(request, token)),
                           nullptr, G_DBUS_CALL_FLAGS_NONE, -1, nullptr, OnCalled, new Share(dialog));
}
