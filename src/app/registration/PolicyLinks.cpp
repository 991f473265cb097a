#include "api/engine/ServiceSettings.h"
#include "device/Application.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/TextLinks.h"

// Beside a text whose links name parts of the policy page: opens them in the browser.
class PolicyLinks : public TextLinks {
protected:
    void OnCreate() override {
        onLink.Add(*this, [](std::string part) {
            Application::OpenAddress(ServiceSettings::Get().policyAddress + "#" + part);
        });
    }
};

REGISTER_COMPONENT(PolicyLinks);
