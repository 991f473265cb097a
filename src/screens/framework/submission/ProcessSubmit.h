#pragma once

#include <memory>

#include "scene/Component.h"
#include "screens/framework/NameCheck.h"
#include "screens/framework/UIModel.h"

class ProcessModal;
struct ProcessResponseCode;

// Beside a form's `Button`: gathers its values and runs a request query under a busy overlay, shows the
// result where the table of responses asks for that, and then tells the form and the request's model.
class ProcessSubmit : public Component, public INameHolder {
public:
    static Event<> EventSubmitting;  // whichever form it is, before its request runs

    std::string requestQuery;
    std::vector<Ref<SceneObject>> paramSources;  // its own object unless set
    std::string processModalName;                // the main overlay unless set
    bool isQuiet = false;   // no overlay and no dialog: the form itself tells how it went
    float timeLimit = 120;  // seconds, after which a request that is silent has failed
    // With the request's model; none when its query has failed.
    Event<std::shared_ptr<UIModel>> processSuccess;
    Event<std::shared_ptr<UIModel>> processError;

    void Describe(Fields& f) override;
    void TellNames(NameCheck& check) const override { check.Query(requestQuery); }

    void OnSubmit();

protected:
    void OnCreate() override;
    void OnDestroy() override { Abandon(); }

private:
    struct Submission;

    void Abandon();
    void OnTimeLimit(const Value& submission);
    void Fail(Submission& submission);
    void OnProcessEnded(Submission& submission, std::shared_ptr<UIModel> model,
                        const ProcessResponseCode& code);
    void TellOutcome(const std::shared_ptr<UIModel>& model, const ProcessResponseCode& code);
    ProcessModal* GetOverlay() const;
    void CloseOverlay();

    std::shared_ptr<Submission> mSubmission;  // the latest
};
