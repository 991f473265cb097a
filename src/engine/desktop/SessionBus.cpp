/*
 * Connects to the session bus once and dispatches GLib's main context in the desktop step of the
 * frame, without blocking. A failed connection is remembered as null and not tried again.
 */
#include "desktop/SessionBus.h"

#include "base/Logging.h"
#include "scene/FrameLoop.h"

namespace {

// A peer that never stops talking must not hold up the frame.
constexpr int mostDispatchesInFrame = 64;

const FrameLoop::Registration dispatching(FrameStep::Desktop, [] {
    for (int i = 0; i < mostDispatchesInFrame && g_main_context_iteration(nullptr, false); ++i) {
    }
});

GDBusConnection* Connect() {
    GError* failure = nullptr;
    GDBusConnection* bus = g_bus_get_sync(G_BUS_TYPE_SESSION, nullptr, &failure);
    if (const GlibOwned<GError> error{failure}) {
        LogInfo(std::string("No desktop services: ") + error->message);
        return nullptr;
    }
    // By default GIO ends the process when this connection closes.
    g_dbus_connection_set_exit_on_close(bus, false);
    return bus;
}

}  // namespace

GDBusConnection* SessionBus::Get() {
    static GDBusConnection* const bus = Connect();
    return bus;
}
