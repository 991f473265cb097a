#include "ui_kit/widgets/SendEmail.h"

#include "device/Application.h"
#include "net/HttpAddress.h"
#include "scene/ComponentType.h"

REGISTER_COMPONENT(SendEmail);

void SendEmail::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("address", mAddress)("subject", mSubject).Operation("Open", &SendEmail::Open);
}

void SendEmail::Open() { Application::OpenAddress("mailto:" + mAddress + "?subject=" + EscapeURL(mSubject)); }

std::string SendEmail::EscapeURL(const std::string& aText) { return HttpAddress::Escape(aText); }
