/*
 * Checks the save dialog against a scripted desktop portal. `ScriptedPortal` starts a private bus,
 * registers a `SaveFile` method there and answers each call with the response the test has set.
 * Both sides get their messages from the same main context, so the test turns it until the answer
 * has come.
 */
#include "desktop/SaveDialog.h"

#include <gtest/gtest.h>

#include "base/Replace.h"
#include "desktop/SessionBus.h"

namespace {

// Answers `SaveFile` as it is told, on a session bus of its own.
class ScriptedPortal {
public:
    std::string response;  // as the text of a GVariant; with none, the call is refused
    std::string options;   // of the last call

    ScriptedPortal() {
        // Also points the process's session bus address at this bus, so it has to happen before
        // the dialog first connects.
        g_test_dbus_up(mBus.get());
        mConnection.reset(g_dbus_connection_new_for_address_sync(
            g_test_dbus_get_bus_address(mBus.get()),
            GDBusConnectionFlags(G_DBUS_CONNECTION_FLAGS_AUTHENTICATION_CLIENT |
                                 G_DBUS_CONNECTION_FLAGS_MESSAGE_BUS_CONNECTION),
            nullptr, nullptr, nullptr));
        const GlibOwned<GDBusNodeInfo> node(g_dbus_node_info_new_for_xml(
            R"(<node><interface name="org.freedesktop.portal.FileChooser"><method name="SaveFile">
                 <arg type="s"/><arg type="s"/><arg type="a{sv}"/><arg type="o" direction="out"/>
               </method></interface></node>)",
            nullptr));
        static constexpr GDBusInterfaceVTable methods{.method_call = OnSaveFile};
        g_dbus_connection_register_object(mConnection.get(), "/org/freedesktop/portal/desktop",
                                          node->interfaces[0], &methods, this, nullptr, nullptr);
        // The name is taken last, so that whoever finds the portal by it also finds the object
        // registered.
        const GlibOwned<GVariant> owned(g_dbus_connection_call_sync(
            mConnection.get(), "org.freedesktop.DBus", "/", "org.freedesktop.DBus", "RequestName",
            g_variant_new("(su)", "org.freedesktop.portal.Desktop", 0), nullptr, G_DBUS_CALL_FLAGS_NONE, -1,
            nullptr, nullptr));
    }

    // The program's connection lasts as long as the process, and so does the bus.
    static ScriptedPortal& Get() {
        static auto* const portal = new ScriptedPortal;
        return *portal;
    }

private:
    // The response comes before the call's own answer, as it may.
    static void OnSaveFile(GDBusConnection* bus, const char* sender, const char*, const char*, const char*,
                           GVariant* arguments, GDBusMethodInvocation* call, void* self) {
        auto& portal = *static_cast<ScriptedPortal*>(self);
        // The third argument, after two texts, is the map of options.
        const GlibOwned<GVariant> options(g_variant_get_child_value(arguments, 2));
        // Noted before the refusal below, so the options of a refused call can be checked too.
        portal.options = GlibOwned<char>(g_variant_print(options.get(), false)).get();
        if (portal.response.empty())
            return g_dbus_method_invocation_return_dbus_error(call, "org.freedesktop.portal.Error.Failed",
                                                              "");

        // The caller chooses the token and can thus work out the request's path before it calls.
        // The path holds the sender's name without its colon and with `_` for dots: `:1.5` with
        // token `t` ends in `1_5/t`. The text is borrowed from `options` and lives no longer than
        // it.
        const char* token = "";
        g_variant_lookup(options.get(), "handle_token", "&s", &token);
        const std::string path =
            "/org/freedesktop/portal/desktop/request/" + ReplaceAll(sender + 1, ".", "_") + "/" + token;
        const GlibOwned<GVariant> response(
            g_variant_parse(G_VARIANT_TYPE("(ua{sv})"), portal.response.c_str(), nullptr, nullptr, nullptr));
        // Goes to the sender alone. A dialog that began to listen only after the call's answer
        // would miss it and wait forever.
        g_dbus_connection_emit_signal(bus, sender, path.c_str(), "org.freedesktop.portal.Request", "Response",
                                      response.get(), nullptr);
        g_dbus_method_invocation_return_value(call, g_variant_new("(o)", path.c_str()));
    }

    GlibOwned<GTestDBus> mBus{g_test_dbus_new(G_TEST_DBUS_NONE)};
    GlibOwned<GDBusConnection> mConnection;
};

TEST(SaveDialogTest, AnswersOnceWithTheChosenPathOrNone) {
    // The first number is the outcome: with 1 the path is ignored even though one is sent. An
    // address is decoded from its percent signs, and one that is no local file counts as no
    // choice. `@as` gives the empty list its type, which the text alone could not tell.
    const struct {
        std::string response, path;
    } cases[]{
        {"(0, {'uris': <['file:///home/bo/my%20%E4%B9%A6.lrr']>})", "/home/bo/my 书.lrr"},
        {"(1, {'uris': <['file:///cancelled']>})", ""},
        {"(0, {'uris': <@as []>})", ""},
        {"(0, {'uris': <['sftp://far.example/log.lrr']>})", ""},
        {"", ""},
    };
    ScriptedPortal& portal = ScriptedPortal::Get();
    std::vector<std::string> answers, expected;
    for (const auto& each : cases) {
        portal.response = each.response;
        expected.push_back(each.path);
        SaveDialog::Show({"Save Book", "Save", "log.lrr", "*.lrr"},
                         [&](const std::string& path) { answers.push_back(path); });
        while (answers.size() < expected.size()) g_main_context_iteration(nullptr, true);
    }
    // Comparing whole lists also catches a dialog that answered twice, as the extra entry would
    // shift the rest.
    EXPECT_EQ(answers, expected);
    EXPECT_NE(portal.options.find("'current_name': <'log.lrr'>"), std::string::npos) << portal.options;
}

}  // namespace
