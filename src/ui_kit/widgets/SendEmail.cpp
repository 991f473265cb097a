/*
 * Builds a mailto address from a recipient and a subject and hands it to the system. The recipient
 * set in the scene goes first; the support settings are read only when it is empty.
 */
#include "ui_kit/widgets/SendEmail.h"

#include "api/engine/SettingsFile.h"
#include "device/Application.h"
#include "net/HttpAddress.h"
#include "scene/ComponentType.h"

REGISTER_COMPONENT(SendEmail);

namespace {

// Where mail goes when the scene names no address.
struct SupportSettings {
    std::string mailAddress;

    void Describe(Fields& f) { f("mailAddress", mailAddress); }
};

}  // namespace

void SendEmail::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("address", mAddress)("subject", mSubject).Operation("Open", &SendEmail::Open);
}

void SendEmail::Open() {
    const std::string address =
        mAddress.empty() ? ReadSettings<SupportSettings>("support").mailAddress : mAddress;
    // Escaped, because a subject such as "Help & ideas" would otherwise end at the ampersand,
    // which separates the fields of a mailto address.
    Application::OpenAddress("mailto:" + address + "?subject=" + EscapeURL(mSubject));
}

std::string SendEmail::EscapeURL(const std::string& aText) { return HttpAddress::Escape(aText); }
