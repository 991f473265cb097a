/*
 * Drives forms as a user would, with taps, keys and pointer moves, and checks what is sent and
 * what is shown. A ProcessSubmit gathers parameters from its sources and starts the query
 * SampleReq, which makes a SampleRequest and keeps it for the test. The test then plays the
 * service by calling Report on it, and compares the open screens and overlays with the outcomes
 * told so far. The request's lists and texts are static and are emptied after each test.
 */
#include "FrameworkTest.h"
#include "screens/framework/forms/HoldClickableButton.h"
#include "screens/framework/submission/IProcess.h"
#include "screens/framework/submission/ProcessSubmit.h"
#include "ui/Button.h"
#include "ui/Keys.h"
#include "ui/Pointer.h"
#include "ui/TextInput.h"

using namespace sample;
using enum EProcessResponseCode;

// Stands for a request to the service. It does nothing by itself, so it stays open until a test
// reports a code; the number of a failing code is added to the outcomes.
struct SampleRequest : UIModelOf<SampleRequest, IProcess> {
    // Keeps each request alive, so a test can still answer one whose form has gone.
    static inline std::vector<std::shared_ptr<SampleRequest>> sent;
    // Runs while the request is being made, before the form has received it. Tests use it for an
    // answer that comes at once and for a query that throws.
    static inline std::function<void(SampleRequest&)> onSent;
    static inline std::string outcomes;

    QueryParams params;

    void OnSuccess(const ProcessResponseCode&) override { outcomes += "success "; }
    void OnError(const ProcessResponseCode& code) override {
        outcomes += std::to_string(static_cast<int>(code.responseCode)) + " ";
    }
};

namespace Query {

std::shared_ptr<SampleRequest> SampleReq(const QueryParams& params) {
    // Copies the shared pointer out of the list, so the request stays valid even if the list grows
    // during `onSent`.
    const auto request = SampleRequest::sent.emplace_back(IProcess::Create<SampleRequest>(params));
    request->params = params;
    if (SampleRequest::onSent) SampleRequest::onSent(*request);
    return request;
}
// Lets the form find the function by the name in its `requestQuery`.
REGISTER_REQUEST(SampleReq);

}  // namespace Query

namespace {

struct Forms : FrameworkTest {
    ~Forms() override {
        SampleRequest::sent.clear();
        SampleRequest::onSent = nullptr;
        outcomes.clear();
    }

    void ShowForm() {
        Show(
            R"(<object name="Send"><Button/><ProcessSubmit requestQuery="SampleReq" timeLimit="5"/></object>)");
        auto& submit = Get<ProcessSubmit>("Send");
        // Marks that the form itself told of a failure. It is added before the code of the
        // request, so one failure reads "form 430 ".
        submit.processError.Add(submit, [this](auto) { outcomes += "form "; });
    }
    // With an empty list the index wraps round to a huge number and `at` throws.
    static SampleRequest& Last() { return *SampleRequest::sent.at(SampleRequest::sent.size() - 1); }

    std::string& outcomes = SampleRequest::outcomes;
};

TEST_F(Forms, GatherTheirValuesAndLogNoSecret) {
    tiles.model->title = "t";
    tiles.model->count = 7;
    Show(R"(
        <object name="Input"><TextInput text="typed-secret"/><InputFieldController param="SampleReq.name"/></object>
        <object name="Fixed">
            <StringController param="SampleReq.mobileToken" value="token-secret"/>
            <StringController param="SampleReq.label" value="replaced"/><StringController param="Tiles.other"/>
        </object>
        <object name="Label"><Text text="+44"/><TextController param="SampleReq.label"/></object>
        <object name="Tick"><Toggle isOn="true"/><ToggleController param="SampleReq.tick"/></object>
        <object name="Drop">
            <Dropdown value="1"><options><item text="a"/><item text="b"/></options></Dropdown>
            <DropdownController param="SampleReq.text"/><DropdownController param="SampleReq.index" useIndex="true"/>
        </object>
        <object name="Picks"><ToggleGroupController param="SampleReq.ids"/>
            <object name="On"><Toggle isOn="true"/><ToggleIdPresenter textSource="Tiles.count"/></object>
            <object name="Off"><Toggle/><ToggleIdPresenter textSource="Tiles.title"/></object>
            <object name="Gone" active="false"><Toggle isOn="true"/><ToggleIdPresenter textSource="Tiles.title"/></object>
        </object>
        <object name="Send"><Button/>
            <ProcessSubmit requestQuery="SampleReq" paramSources="Input; Fixed; Label; Tick; Drop; Picks"/>
        </object>)");
    // Sources are gathered in the order of `paramSources`, so the label of the text replaces the
    // one of Fixed. `Tiles.other` belongs to another query and is left out.
    Tap("Send");
    std::string sent;
    for (const auto& [name, value] : Last().params) {
        if (!value.IsList()) sent += name + "=" + value.ToText().value_or("") + " ";
    }
    EXPECT_EQ(sent,
              "name=typed-secret mobileToken=token-secret label=+44 tick=true text=b index=1 processEnded= ");
    // Only the toggle that is on and active gives its id, which is the count 7 set above.
    EXPECT_EQ(Last().params.GetTexts("ids"), std::vector<std::string>{"7"});
    EXPECT_EQ(log.find("secret"), std::string::npos) << log;
    EXPECT_NE(log.find("Added Param: SampleReq - label : +44"), std::string::npos);
}

TEST_F(Forms, TellTheOutcomeAtOnceWhereNoDialogIsShown) {
    ShowForm();
    Tap("Send");
    Last().Report(Processing);
    EXPECT_EQ(Shown() + outcomes, "Main Busy");
    // 399 is the last code that counts as a success; from 400 on it is a failure.
    Last().Report(EProcessResponseCode{399});
    Tap("Send");
    Last().Report(ErrorRegAdult, Model::ErrorCode::ConflictError);
    SampleRequest::onSent = [](auto& request) { request.Report(ErrorLogin); };
    Tap("Send");
    // Runs past the time limit of 5 seconds, so a finished request that still timed out would add
    // another outcome.
    Run(6);
    EXPECT_EQ(outcomes, "success form 430 form 410 ");
    EXPECT_EQ(Shown(), "Main");
}

TEST_F(Forms, AreSentOnceHoweverOftenAKeyIsPressed) {
    ShowForm();
    // The second press comes while the first request is still open, and must not send another.
    Keys::SetFocus(&Find("Send"));
    for (int i = 0; i < 2; ++i) {
        Keys::Press(Key::Space);
        Run(0.1f);
    }
    EXPECT_EQ(SampleRequest::sent.size(), 1u);
    Last().Report(Success);
    Run(1);
    EXPECT_EQ(Shown(), "Main");
}

TEST_F(Forms, WaitUnderAnOverlayThatTakesAllKeys) {
    Show(R"(<object name="Delete"><Button onClick="Busy:ProcessModal.Open"/></object>
        <object name="Name"><TextInput/></object>)");
    int clicks = 0;
    auto& button = Get<Button>("Delete");
    button.onClick.Add(button, [&] { ++clicks; });
    Keys::SetFocus(&Find("Delete"));
    // The first Enter opens the overlay, which has to swallow the other two keys although they are
    // pressed before the next frame.
    for (const Key key : {Key::Enter, Key::Enter, Key::Back}) Keys::Press(key);
    Run(0.1f);
    EXPECT_EQ(clicks, 1);
    EXPECT_FALSE(Keys::IsPressedNow(Key::Back));
    // Even a field that has the focus gets no letters while the overlay is open, so only the text
    // typed after closing arrives.
    Keys::SetFocus(&Find("Name"));
    Keys::Type("lost");
    Run(0.1f);
    Find("Busy").Send("Close");
    Run(0.5f);
    Keys::Type("kept");
    Run(0.1f);
    EXPECT_EQ(Get<TextInput>("Name").GetText(), "kept");
}

TEST_F(Forms, ShowAFailureUntilItIsDismissedAndCanTryAgain) {
    ShowForm();
    SampleRequest::onSent = [](auto& request) {
        request.Report(ErrorRegAdult, Model::ErrorCode::ServerError);
    };
    Tap("Send");
    Run(1);
    auto& dialog = Find("ProcessResult");
    EXPECT_NE(TextsBelow("ProcessResult").find("That didn't work"), std::string::npos);
    // The second attempt fails as well, yet no outcome is told while the dialog is open.
    // Dismissing tells it once for both attempts, and a TryAgain after that sends nothing.
    dialog.Send("TryAgain");
    Run(1);
    EXPECT_EQ(SampleRequest::sent.size(), 2u);
    EXPECT_EQ(Shown() + outcomes, "Main ProcessResult");
    dialog.Send("Dismiss");
    dialog.Send("TryAgain");
    Run(1);
    EXPECT_EQ(SampleRequest::sent.size(), 2u);
    EXPECT_EQ(outcomes, "form 430 ");
    EXPECT_EQ(Shown(), "Main");
}

TEST_F(Forms, EnterPressesTheButtonOfEachDialog) {
    ShowForm();
    Keys::SetFocus(&Find("Send"));
    // The first Enter sends the form and the second presses the dialog's button, which tries
    // again. The next dialog has a different code, and its button only closes it. So the third
    // pass sends nothing, and two requests remain.
    for (const auto& [code, shown] : {std::pair(ErrorRegAdult, "Main ProcessResult"),
                                      {ErrorRegAdultFieldName, "Main ProcessResult"},
                                      {Success, "Main"}}) {
        SampleRequest::onSent = [=](auto& request) { request.Report(code); };
        Keys::Press(Key::Enter);
        Run(1);
        EXPECT_EQ(Shown(), shown);
    }
    EXPECT_EQ(SampleRequest::sent.size(), 2u);
}

TEST_F(Forms, EverySubmissionEnds) {
    ShowForm();
    Tap("Send");
    // The limit is 5 seconds, so the form has given up with code 400 before the success is
    // reported, and the late answer changes nothing.
    Run(5.5f);
    Last().Report(Success);
    EXPECT_EQ(Shown(), "Main ProcessResult");
    Find("ProcessResult").Send("Dismiss");
    EXPECT_EQ(outcomes, "form 400 ");
    Run(1);

    SampleRequest::onSent = [](auto&) { throw std::runtime_error("broken"); };
    Tap("Send");
    EXPECT_EQ(Shown(), "Main ProcessResult");
    // Takes the expected error out of `errors` and leaves it empty.
    EXPECT_NE(std::exchange(errors, "").find("broken"), std::string::npos);
    Find("ProcessResult").Send("Dismiss");
    Run(1);

    SampleRequest::onSent = nullptr;
    Tap("Send");
    // With its form destroyed, the open request must neither keep the busy overlay up nor fail
    // when its answer comes.
    Find("Send").Destroy();
    Run(0.1f);
    Last().Report(Success);
    EXPECT_EQ(Shown(), "Main");
}

TEST_F(Forms, LeaveWhoeverWasLedElsewhereWhereTheyAre) {
    Load(R"(<object name="Main"><PresenterScreen/>
            <object name="Send"><Button/><ProcessSubmit requestQuery="SampleReq"/></object></object>
        <object name="Next"><PresenterScreen/></object>)");
    for (const auto code : {Success, ErrorRegAdult}) {
        PresenterNavigator::OpenScreen("Main");
        Tap("Send");
        PresenterNavigator::OpenScreen("Next");
        Run(1);
        EXPECT_EQ(Shown(), "Next");  // and no overlay
        // The answer arrives on another screen. Neither a success nor a failure may show a dialog
        // there or tell an outcome.
        Last().Report(code);
        EXPECT_EQ(Shown() + outcomes, "Next");
    }

    // Back there, they no longer wait for that answer.
    PresenterNavigator::OpenScreen("Main");
    Tap("Send");
    PresenterNavigator::OpenScreen("Next");
    PresenterNavigator::OpenScreen("Main");
    // This answers the request sent before leaving, which the form has dropped. Only the next one
    // counts, hence a single success.
    Last().Report(ErrorRegAdult);
    Tap("Send");
    Last().Report(Success);
    Run(1);
    EXPECT_EQ(Shown() + " " + outcomes, "Main success ");
}

TEST_F(Forms, OnlyAShortStillPressOpensTheScreen) {
    Load(
        R"xml(<object name="Main"><PresenterScreen/><Image/><Button/><HoldClickableButton holdDuration="0.5"/>
            <StringController param="Tiles.id" value="7"/><SubmitController screen="Next" activeTabIndex="2"/></object>
        <object name="Next"><PresenterScreen/><EmptyPresenter emptySource="Tiles"/></object>)xml",
        R"(firstScreen="Main")");
    int holds = 0;
    auto& button = Get<HoldClickableButton>("Main");
    button.OnHoldClicked.Add(button, [&] { ++holds; });
    Pointer::Press({500, 375});
    Run(0.1f);
    // A click that was dropped opens nothing on release, however short the press was.
    Pointer::DropClick();
    EXPECT_EQ(Shown(), "Main");
    Pointer::Release();
    Run(0.1f);
    // One second is longer than the hold duration of 0.5, so it counts as a hold. The others last
    // 0.2 seconds and differ in distance: a move of 20 still counts as still, 21 doesn't.
    for (const auto& [seconds, distance, shown] :
         {std::tuple(1.0f, 0.0f, "Main"), {0.1f, 21, "Main"}, {0.1f, 20, "Next"}}) {
        Pointer::Press({500, 375});
        Run(seconds);
        Pointer::Move({500 + distance, 375});
        Run(0.1f);
        Pointer::Release();
        Run(0.1f);
        EXPECT_EQ(Shown(), shown);
    }
    EXPECT_EQ(holds, 1);
    // The query of the next screen ran once, with the id given by the button's object.
    ASSERT_EQ(tiles.runs.size(), 1u);
    EXPECT_EQ(tiles.runs[0].GetText("id"), "7");
    EXPECT_EQ(Get<PresenterScreen>("Next").currentTab, 2);
}

}  // namespace
