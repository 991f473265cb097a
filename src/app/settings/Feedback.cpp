// A message to support, which goes out with the logs of this run and the one before.
#include "app/logs/LoggingHelp.h"
#include "base/Logging.h"
#include "device/Device.h"
#include "scene/ComponentType.h"
#include "screens/framework/pictures/DynamicImage.h"
#include "screens/framework/pictures/MemoryOptimizer.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/framework/submission/IProcess.h"
#include "screens/framework/translation/TranslationManager.h"
#include "text/Text.h"

namespace ScreenModel {

// It borrows the codes of the sign-in by code, which show no dialog: the window tells the outcome itself.
struct SendFeadbackRequest : UIModelOf<SendFeadbackRequest, IProcess> {
    void OnReturned(bool hasArrived) {
        if (hasArrived) return Report(EProcessResponseCode::SuccessLoginCode);
        Report(EProcessResponseCode::ErrorLoginCode, Model::ErrorCode{404});
    }
};

}  // namespace ScreenModel

namespace Query {

std::shared_ptr<ScreenModel::SendFeadbackRequest> SendFeadbackRequest(const QueryParams& params) {
    LogInfo("SendFeadbackRequest query run");
    const auto request = IProcess::Create<ScreenModel::SendFeadbackRequest>(params);
    if (!params.Has("feadback")) {
        request->Report(EProcessResponseCode::Error);
        return request;
    }
    LoggingHelp::SendLog(params.GetText("feadback"),
                         [request](bool hasArrived) { request->OnReturned(hasArrived); });
    return request;
}
REGISTER_REQUEST(SendFeadbackRequest);

}  // namespace Query

// Shows the facts of the device that support asks for.
class FeedbackWindowDebugger : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("debugText", debugText).Operation("OnApplyRegionMock", &FeedbackWindowDebugger::SetDebugText);
    }

    void SetDebugText() {
        if (!debugText) return;
        const auto words = TranslationManager::GetTranslation;
        const auto truth = [&](bool isTrue) { return words(isTrue ? "device_true" : "device_false"); };
        const Device& device = Device::Get();
        std::string facts = words("device_memory") + std::to_string(device.memoryMegabytes);
        facts += "\n" + words("device_64_bit") + truth(sizeof(void*) == 8);
        facts += "\n" + words("device_high_memory") + truth(MemoryOptimizer::CanUseHighMemory());
        facts += "\n" + words("device_screen_width") + std::to_string(static_cast<int>(device.screenSize.x));
        facts += "\n" + words("device_high_res") + truth(DynamicImage::IsHighRes());
        debugText->SetText(facts);
    }

protected:
    void OnEnable() override { SetDebugText(); }

private:
    Ref<Text> debugText;
};

REGISTER_COMPONENT(FeedbackWindowDebugger);
