/*
 * Lets one process per application id take the links, using GApplication's registration on the
 * session bus. `Claim` registers: the first process becomes the primary and gets true, while a
 * later one activates the primary's action with its link and gets false. In the primary, `OnLink`
 * raises the window and passes the link to the event's subscribers.
 */
#include "desktop/LinkService.h"

#include "base/Guard.h"
#include "desktop/SessionBus.h"
#include "draw/Screen.h"

namespace {

constexpr const char* openLink = "open-link";

void OnLink(GSimpleAction*, GVariant* parameter, void*) {
    RunGuarded("link", [&] {
        Screen::Raise();
        const std::string link = g_variant_get_string(parameter, nullptr);
        if (!link.empty()) LinkService::EventLinkActivated()(link);
    });
}

}  // namespace

bool LinkService::Claim(const std::string& applicationId, const std::string& link) {
    GDBusConnection* bus = SessionBus::Get();
    if (!bus) return true;
    static GApplication* const application =
        g_application_new(applicationId.c_str(), G_APPLICATION_DEFAULT_FLAGS);
    // An action takes the link as it is; GApplication's own "open" would rewrite it as the address of a file.
    static constexpr GActionEntry action{.name = openLink, .activate = OnLink, .parameter_type = "s"};
    g_action_map_add_action_entries(G_ACTION_MAP(application), &action, 1, nullptr);
    if (!g_application_register(application, nullptr, nullptr) || !g_application_get_is_remote(application))
        return true;

    // A GVariant string must be valid UTF-8. An empty link is sent too, as it still raises the
    // other window.
    const GlibOwned<char> text(g_utf8_make_valid(link.c_str(), -1));
    g_action_group_activate_action(G_ACTION_GROUP(application), openLink, g_variant_new_string(text.get()));
    // The caller is to end after false, so the queued message must leave the process first.
    g_dbus_connection_flush_sync(bus, nullptr, nullptr);
    return false;
}

Event<const std::string&>& LinkService::EventLinkActivated() {
    static Event<const std::string&> event;
    return event;
}
