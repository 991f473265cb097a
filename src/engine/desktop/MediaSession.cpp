/*
 * Publishes the player on the session bus as an MPRIS object. Requests enter through `OnCall` and
 * `OnGet` and reach the program through the `Player` functions. News goes the other way: the
 * public methods store new state in `Service` and then emit a signal built from it. A request to
 * play or pause doesn't change `isPlaying` itself; that waits for `SetPlaying`. Without a bus
 * `mService` stays null and the public methods do nothing.
 */
#include "desktop/MediaSession.h"

#include <unistd.h>

#include "base/Guard.h"
#include "desktop/SessionBus.h"
#include "draw/WindowIdentity.h"

namespace {

constexpr const char* objectPath = "/org/mpris/MediaPlayer2";
constexpr const char* playerInterface = "org.mpris.MediaPlayer2.Player";
constexpr const char* trackPath = "/app/reader/track";

constexpr const char* introspection = R"(<node>
<interface name="org.mpris.MediaPlayer2">
  <method name="Raise"/><method name="Quit"/>
  <property name="Identity" type="s" access="read"/>
  <property name="CanQuit" type="b" access="read"/>
  <property name="CanRaise" type="b" access="read"/>
  <property name="HasTrackList" type="b" access="read"/>
  <property name="SupportedUriSchemes" type="as" access="read"/>
  <property name="SupportedMimeTypes" type="as" access="read"/>
</interface>
<interface name="org.mpris.MediaPlayer2.Player">
  <method name="Play"/><method name="Pause"/><method name="PlayPause"/><method name="Stop"/>
  <method name="Next"/><method name="Previous"/>
  <method name="Seek"><arg type="x" direction="in"/></method>
  <method name="SetPosition"><arg type="o" direction="in"/><arg type="x" direction="in"/></method>
  <signal name="Seeked"><arg type="x"/></signal>
  <property name="PlaybackStatus" type="s" access="read"/>
  <property name="Metadata" type="a{sv}" access="read"/>
  <property name="Position" type="x" access="read"/>
  <property name="Volume" type="d" access="read"/>
  <property name="Rate" type="d" access="read"/>
  <property name="MinimumRate" type="d" access="read"/>
  <property name="MaximumRate" type="d" access="read"/>
  <property name="CanControl" type="b" access="read"/>
  <property name="CanPlay" type="b" access="read"/>
  <property name="CanPause" type="b" access="read"/>
  <property name="CanSeek" type="b" access="read"/>
  <property name="CanGoNext" type="b" access="read"/>
  <property name="CanGoPrevious" type="b" access="read"/>
</interface>
</node>)";

// Computes in double, as a float product would lose digits: 3600.5 seconds give exactly
// 3600500000, which a float can't hold.
gint64 ToMicroseconds(float seconds) { return std::llround(static_cast<double>(seconds) * 1e6); }
float ToSeconds(gint64 microseconds) { return static_cast<float>(static_cast<double>(microseconds) / 1e6); }

// D-Bus strings must be valid UTF-8, so bad bytes are replaced first. The variant takes over the
// new string.
GVariant* MakeText(const std::string& text) {
    return g_variant_new_take_string(g_utf8_make_valid(text.c_str(), -1));
}

}  // namespace

// GDBus holds a bare pointer to this object as user data, so it must stay at one address until its
// destructor has unregistered it.
class MediaSession::Service {
public:
    Service(GDBusConnection* bus, Track track, Player player)
        : track(std::move(track)), mBus(bus), mPlayer(std::move(player)) {
        static const GDBusInterfaceVTable callbacks{OnCall, OnGet, nullptr, {}};
        const GlibOwned<GDBusNodeInfo> node(g_dbus_node_info_new_for_xml(introspection, nullptr));
        for (GDBusInterfaceInfo** each = node->interfaces; *each; ++each) {
            mObjects.push_back(g_dbus_connection_register_object(bus, objectPath, *each, &callbacks, this,
                                                                 nullptr, nullptr));
        }
        // The name is taken after the objects are registered, so that whoever sees it finds them.
        // The process id keeps two running instances apart.
        const std::string name = "org.mpris.MediaPlayer2.reader.instance" + std::to_string(getpid());
        mName = g_bus_own_name_on_connection(bus, name.c_str(), G_BUS_NAME_OWNER_FLAGS_NONE, nullptr, nullptr,
                                             nullptr, nullptr);
    }

    ~Service() {
        g_bus_unown_name(mName);
        for (const guint object : mObjects) g_dbus_connection_unregister_object(mBus, object);
    }

    // Reads the value through `Get`, so the new state must be stored before the call. Only
    // properties of the player interface fit here. The null stands for an empty list of properties
    // that changed without a value.
    void TellChange(const char* property) {
        GVariantBuilder changes;
        g_variant_builder_init(&changes, G_VARIANT_TYPE_VARDICT);
        g_variant_builder_add(&changes, "{sv}", property, Get(property));
        Emit("org.freedesktop.DBus.Properties", "PropertiesChanged",
             g_variant_new("(sa{sv}as)", playerInterface, &changes, nullptr));
    }

    // MPRIS clients count the position on by themselves, so only a jump has to be told.
    void TellSeek() {
        Emit(playerInterface, "Seeked", g_variant_new("(x)", ToMicroseconds(mPlayer.getPosition())));
    }

    Track track;
    bool isPlaying = false;

private:
    static void OnCall(GDBusConnection*, const char*, const char*, const char*, const char* method,
                       GVariant* arguments, GDBusMethodInvocation* invocation, void* self) {
        RunGuarded("media controls", [&] { static_cast<Service*>(self)->Call(method, arguments); });
        // Replies outside the guard, so that a client gets its empty answer also when the player
        // threw or when `Call` ignores the method, as it does with Next.
        g_dbus_method_invocation_return_value(invocation, nullptr);
    }

    static GVariant* OnGet(GDBusConnection*, const char*, const char*, const char*, const char* property,
                           GError** error, void* self) {
        GVariant* value = nullptr;
        if (!RunGuarded("media controls", [&] { value = static_cast<Service*>(self)->Get(property); }))
            g_set_error_literal(error, G_DBUS_ERROR, G_DBUS_ERROR_FAILED, "the player has failed");
        return value;
    }

    void Call(std::string_view method, GVariant* arguments) {
        gint64 time = 0;
        if (method == "Play" || method == "PlayPause" || method == "Pause" || method == "Stop") {
            // Stop counts as pause. PlayPause while paused gives true against an `isPlaying` of
            // false, so play is called; Pause while paused gives false twice, and nothing happens.
            const bool shouldPlay = method == "Play" || (method == "PlayPause" && !isPlaying);
            if (shouldPlay != isPlaying) (shouldPlay ? mPlayer.play : mPlayer.pause)();
        } else if (method == "Seek") {
            g_variant_get(arguments, "(x)", &time);
            // The offset is relative and may be negative: at 10 seconds, -15000000 leads to -5,
            // which is clamped to 0.
            mPlayer.seek(std::clamp(mPlayer.getPosition() + ToSeconds(time), 0.0f, track.length));
        } else if (method == "SetPosition") {
            g_variant_get(arguments, "(&ox)", nullptr, &time);
            // Unlike in Seek, a target outside the track is ignored and not clamped: 200000000
            // does nothing in a track of 180 seconds.
            if (time >= 0 && ToSeconds(time) <= track.length) mPlayer.seek(ToSeconds(time));
        }
    }

    GVariant* Get(std::string_view property) const {
        if (property == "Identity") return MakeText(WindowIdentity::GetName());
        if (property == "PlaybackStatus") return g_variant_new_string(isPlaying ? "Playing" : "Paused");
        if (property == "Metadata") return MakeMetadata();
        if (property == "Position") return g_variant_new_int64(ToMicroseconds(mPlayer.getPosition()));
        // Rate, MinimumRate and MaximumRate are all 1, which tells clients that the speed is
        // fixed.
        if (property == "Volume" || property.ends_with("Rate")) return g_variant_new_double(1);
        if (property.starts_with("Supported")) return g_variant_new_strv(nullptr, 0);
        // What is left are flags. Those not listed here are false: CanQuit, CanRaise,
        // HasTrackList, CanGoNext and CanGoPrevious.
        return g_variant_new_boolean(property == "CanControl" || property == "CanPlay" ||
                                     property == "CanPause" || property == "CanSeek");
    }

    GVariant* MakeMetadata() const {
        GVariantBuilder metadata;
        g_variant_builder_init(&metadata, G_VARIANT_TYPE_VARDICT);
        const auto add = [&](const char* key, GVariant* value) {
            g_variant_builder_add(&metadata, "{sv}", key, value);
        };
        GVariant* author = MakeText(track.author);
        add("mpris:trackid", g_variant_new_object_path(trackPath));
        add("mpris:length", g_variant_new_int64(ToMicroseconds(track.length)));
        add("xesam:title", MakeText(track.title));
        // MPRIS defines the artist as a list, so the one author is wrapped in an array, which
        // takes over the floating `author`.
        add("xesam:artist", g_variant_new_array(G_VARIANT_TYPE_STRING, &author, 1));
        if (!track.coverFile.empty()) {
            // Clients expect a URI and not a path, so a blank in the path becomes %20.
            const GlibOwned<GFile> cover(g_file_new_for_path(track.coverFile.c_str()));
            add("mpris:artUrl", g_variant_new_take_string(g_file_get_uri(cover.get())));
        }
        return g_variant_builder_end(&metadata);
    }

    void Emit(const char* interface, const char* signal, GVariant* arguments) {
        g_dbus_connection_emit_signal(mBus, nullptr, objectPath, interface, signal, arguments, nullptr);
    }

    GDBusConnection* mBus;
    Player mPlayer;
    std::vector<guint> mObjects;
    guint mName = 0;
};

MediaSession::MediaSession(Track track, Player player) {
    if (GDBusConnection* bus = SessionBus::Get())
        mService = std::make_unique<Service>(bus, std::move(track), std::move(player));
}

// Stands here because `Service` is incomplete in the header, where unique_ptr couldn't delete it.
MediaSession::~MediaSession() = default;

void MediaSession::SetTrack(Track track) {
    if (!mService) return;
    mService->track = std::move(track);
    mService->TellChange("Metadata");
}

void MediaSession::SetPlaying(bool isPlaying) {
    // The exchange stores the new state and yields the old one, so a repeated state sends no
    // signal.
    if (mService && std::exchange(mService->isPlaying, isPlaying) != isPlaying)
        mService->TellChange("PlaybackStatus");
}

void MediaSession::TellSeek() {
    if (mService) mService->TellSeek();
}
