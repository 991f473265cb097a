#include "screens/framework/submission/IProcess.h"

void IProcess::Report(EProcessResponseCode code, std::optional<Model::ErrorCode> serverCode) {
    if (!processEnded) return;
    processEnded(shared_from_this(), ProcessResponses::GetCode(code).ApplyServerErrorCode(serverCode));
}
