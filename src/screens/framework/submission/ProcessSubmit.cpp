/*
 * Runs one request for a form and sees to it that its end is handled a single time. `OnSubmit`
 * makes a `Submission` record that the request's callback and the delayed time limit share;
 * whichever reports first ends it in `OnProcessEnded`, and later reports find it ended. From there
 * the outcome goes to `TellOutcome`, either at once or after the result dialog has been closed.
 * `mSubmission` only lets `Abandon` reach the latest record.
 */
#include "screens/framework/submission/ProcessSubmit.h"

#include "base/Logging.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/forms/PresenterController.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/queries/PresenterSourceManager.h"
#include "screens/framework/submission/IProcess.h"
#include "screens/framework/submission/PresenterProcess.h"
#include "screens/framework/submission/ProcessModal.h"
#include "screens/framework/submission/ProcessResultModal.h"
#include "ui/Button.h"

REGISTER_COMPONENT(ProcessSubmit);

Event<> ProcessSubmit::EventSubmitting;

// It ends once: what a request reports after its time is up has no effect.
struct ProcessSubmit::Submission {
    bool hasEnded = false;
    bool wasLeft = false;  // for another screen, where its outcome is told to nobody
    // Weak, so the record does not keep the model alive; `Fail` passes on null when it is gone.
    std::weak_ptr<UIModel> model;
};

void ProcessSubmit::Describe(Fields& f) {
    Component::Describe(f);
    f("requestQuery", requestQuery)("paramSources", paramSources)("processModalName", processModalName);
    f("isQuiet", isQuiet)("timeLimit", timeLimit)("processSuccess", processSuccess)("processError",
                                                                                    processError);
    f.Operation("OnSubmit", &ProcessSubmit::OnSubmit).Operation("OnTimeLimit", &ProcessSubmit::OnTimeLimit);
}

void ProcessSubmit::OnCreate() {
    if (auto* button = GetObject().Get<Button>()) button->onClick.Add(this, &ProcessSubmit::OnSubmit);
    PresenterNavigator::EventFullScreenOpening.Add(this, &ProcessSubmit::Abandon);
}

// A link may lead elsewhere, and sign in somebody else.
void ProcessSubmit::Abandon() {
    // The exchange stands last, so that only a running submission with an overlay is marked, and a
    // second call does not close the overlay again.
    if (isQuiet || !mSubmission || mSubmission->hasEnded || std::exchange(mSubmission->wasLeft, true)) return;
    CloseOverlay();
}

void ProcessSubmit::OnSubmit() {
    if (requestQuery.empty()) return;
    EventSubmitting();
    // Gathered after the event, so what its listeners change in the form is still sent.
    const auto params = GatherParams(paramSources, GetObject());
    if (auto* overlay = GetOverlay()) overlay->Open();

    const auto submission = std::make_shared<Submission>();
    mSubmission = submission;
    // The callback holds its own record, so a late report of an earlier submission cannot end a
    // newer one.
    const auto onEnded = [self = Ref(this), submission](auto model, const ProcessResponseCode& code) {
        if (self) self->OnProcessEnded(*submission, std::move(model), code);
    };
    params->AddParam(requestQuery, IProcess::callbackParam, std::make_shared<IProcess::Callback>(onEnded));
    RunGuarded("query " + requestQuery, [&] {
        PresenterSourceManager::RunQuery(requestQuery, params->GetParams(requestQuery));
        submission->model = PresenterSourceManager::GetModel(requestQuery);
    });

    // The request may have reported before `RunQuery` returned, and what that set off may have
    // destroyed this component.
    if (submission->hasEnded || !IsAlive()) return;
    // Without a model the submission fails now instead of after the whole time limit.
    if (submission->model.expired()) return Fail(*submission);
    CallLater("OnTimeLimit", timeLimit, submission);
}

void ProcessSubmit::OnTimeLimit(const Value& value) {
    const auto submission = value.ToShared<Submission>();
    // The delayed call is not cancelled when a submission ends: one that ended after 5 seconds
    // still arrives here at 120.
    if (!submission || submission->hasEnded) return;
    LogWarning(requestQuery + " has not ended in time");
    Fail(*submission);
}

void ProcessSubmit::Fail(Submission& submission) {
    OnProcessEnded(submission, submission.model.lock(),
                   ProcessResponses::GetCode(EProcessResponseCode::Error));
}

void ProcessSubmit::OnProcessEnded(Submission& submission, std::shared_ptr<UIModel> model,
                                   const ProcessResponseCode& code) {
    // A code that is neither success nor error leaves the submission running, with its overlay
    // open and its time limit counting.
    if (submission.hasEnded || !(code.IsSuccess() || code.IsError())) return;
    submission.hasEnded = true;
    if (submission.wasLeft) {
        if (code.IsSuccess()) PresenterNavigator::RenewActiveScreen();  // which may show who is signed in
        return;
    }
    CloseOverlay();

    auto* dialog = code.showResultModal && !isQuiet
                       ? PresenterProcess::GetProcessResultModalByName(code.resultModalName)
                       : nullptr;
    if (!dialog) return TellOutcome(model, code);
    const Ref self(this);
    // Closing the dialog tells the outcome. Trying again does not: it submits anew, with values
    // gathered afresh and a new record. Model and code are captured by value, since the dialog
    // outlasts this call.
    dialog->ApplyCode(
        code,
        [self, model, code] {
            if (self) self->TellOutcome(model, code);
        },
        [self] {
            if (self) self->OnSubmit();
        });
    PresenterNavigator::OpenScreen(dialog->GetName());
}

void ProcessSubmit::TellOutcome(const std::shared_ptr<UIModel>& model, const ProcessResponseCode& code) {
    (code.IsSuccess() ? processSuccess : processError)(model);
    // A null model gives a null process, so after a failed query only the event is raised.
    auto* process = dynamic_cast<IProcess*>(model.get());
    if (!process) return;
    if (code.IsSuccess()) return process->OnSuccess(code);
    process->OnError(code);
}

ProcessModal* ProcessSubmit::GetOverlay() const {
    return isQuiet ? nullptr : PresenterProcess::GetProcessModalByName(processModalName);
}

void ProcessSubmit::CloseOverlay() {
    if (auto* overlay = GetOverlay()) overlay->Close();
}
