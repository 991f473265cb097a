/*
 * Sends a notice to the desktop's notification service over the session bus and tells whether the
 * service answered. The call blocks until the answer, an error or the timeout. Without a bus it
 * returns false at once.
 */
#include "desktop/DesktopNotifications.h"

#include "base/Logging.h"
#include "desktop/SessionBus.h"

namespace {

constexpr const char* service = "org.freedesktop.Notifications";
constexpr const char* path = "/org/freedesktop/Notifications";
constexpr guint32 replacesNone = 0;
constexpr gint32 defaultLifetime = -1;
constexpr int defaultTimeout = -1;

// The bus carries nothing but valid UTF-8.
GlibOwned<char> MakeValid(const std::string& text) {
    // Ill-formed bytes are replaced by U+FFFD in a new string, which the returned owner frees.
    return GlibOwned<char>(g_utf8_make_valid(text.c_str(), -1));
}

}  // namespace

bool DesktopNotifications::Post(const Notice& notice) {
    GDBusConnection* bus = SessionBus::Get();
    if (!bus) return false;
    // The service may read markup in the body, so "<" is sent as "&lt;" to show up as typed. The
    // title is plain text and isn't escaped.
    const GlibOwned<char> markup(g_markup_escape_text(MakeValid(notice.body).get(), -1));
    const GlibOwned<char> id = MakeValid(notice.id);
    GVariantBuilder hints;
    g_variant_builder_init(&hints, G_VARIANT_TYPE_VARDICT);
    g_variant_builder_add(&hints, "{sv}", "desktop-entry", g_variant_new_string(id.get()));
    // The null pointer stands for an empty list of actions. Building the tuple copies the texts
    // and uses up `hints`, so the builder needs no clearing. The call below takes over the
    // floating result.
    GVariant* arguments =
        g_variant_new("(susssasa{sv}i)", MakeValid(notice.application).get(), replacesNone, id.get(),
                      MakeValid(notice.title).get(), markup.get(), nullptr, &hints, defaultLifetime);
    GError* failure = nullptr;
    const GlibOwned<GVariant> answer(g_dbus_connection_call_sync(bus, service, path, service, "Notify",
                                                                 arguments, nullptr, G_DBUS_CALL_FLAGS_NONE,
                                                                 defaultTimeout, nullptr, &failure));
    if (const GlibOwned<GError> error{failure})
        LogWarning(std::string("The desktop took no notification: ") + error->message);
    return answer != nullptr;
}
