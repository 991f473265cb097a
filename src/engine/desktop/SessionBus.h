#pragma once

#include <gio/gio.h>

#include <memory>

// For the files of this folder, which alone see GIO. GLib's main context is dispatched once a frame, so every
// GIO callback runs on the main loop. No exception may leave one: use `RunGuarded`.

struct GlibRelease {
    void operator()(GVariant* variant) const { g_variant_unref(variant); }
    void operator()(GDBusNodeInfo* info) const { g_dbus_node_info_unref(info); }
    void operator()(GError* error) const { g_error_free(error); }
    void operator()(char* text) const { g_free(text); }
    void operator()(void* object) const { g_object_unref(object); }
};
template <class T>
using GlibOwned = std::unique_ptr<T, GlibRelease>;

namespace SessionBus {

// The user's session bus, connected when it is first asked for; null where there is none.
GDBusConnection* Get();

}  // namespace SessionBus
