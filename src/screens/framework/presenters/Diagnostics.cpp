#include "base/Clock.h"
#include "base/Json.h"
#include "base/Logging.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/RectTransform.h"

// For trying out a new device.
namespace {

// Shows that records can be written.
class JsonTest : public Component {
    struct Account {
        std::string Email = "pat@example.com";
        bool Active = true;
        std::string CreatedDate = "2013-01-20T00:00:00Z";
        std::vector<std::string> Roles{"User", "Admin"};

        void Describe(Fields& f) {
            f("Email", Email)("Active", Active)("CreatedDate", CreatedDate)("Roles", Roles);
        }
    };

    void OnStart() override {
        const std::string json = Json::Write(Account(), {.isIndented = true});
        if (auto* label = GetObject().Get<Text>()) label->SetText(json);
        LogInfo(json);
    }
};
REGISTER_COMPONENT(JsonTest);

// Turns for as long as frames come.
class LoadingTest : public Component {
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("speed", mSpeed);
    }
    void OnFrame() override { GetRect().SetRotation(GetRect().GetRotation() + mSpeed * Clock::GetDelta()); }

    float mSpeed = 10;  // degrees a second
};
REGISTER_COMPONENT(LoadingTest);

}  // namespace
