// A message to support, which goes out with the logs of this run and the one before.
#include "app/logs/LoggingHelp.h"
#include "base/Logging.h"
#include "device/Device.h"
#include "scene/ComponentType.h"
#include "screens/framework/pictures/DynamicImage.h"
#include "screens/framework/pictures/MemoryOptimizer.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/framework/submission/IProcess.h"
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
REGISTER_QUERY(SendFeadbackRequest);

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
        const auto truth = [](bool isTrue) { return isTrue ? "True" : "False"; };
        const Device& device = Device::Get();
        debugText->SetText("Physical memory size: " + std::to_string(device.memoryMegabytes) +
                           "\nIs 64 bit: " + truth(sizeof(void*) == 8) +
                           "\nCan use high memory: " + truth(MemoryOptimizer::CanUseHighMemory()) +
                           "\nScreen width: " + std::to_string(static_cast<int>(device.screenSize.x)) +
                           "\nIs high res: " + truth(DynamicImage::IsHighRes()));
    }

protected:
    void OnEnable() override { SetDebugText(); }

private:
    Ref<Text> debugText;
};

REGISTER_COMPONENT(FeedbackWindowDebugger);
