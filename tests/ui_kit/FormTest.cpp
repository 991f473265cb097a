/*
 * Fills in forms built from the real templates, by keys, pointer and direct calls, and checks when
 * they can be sent, which errors they show and what reaches the service. Load writes a scene file
 * around the given fields, loads it and opens the page. Sending ends in the SendForm query below,
 * which records its parameters for the tests to read. Focus, device data and that record are
 * global, so the fixture sets or clears what its tests change. Input takes effect over frames,
 * which is why most helpers run a few before they return.
 */
#include <gtest/gtest.h>

#include "base/Clock.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "data_model/catalogue/Country.h"
#include "device/Device.h"
#include "scene/FrameLoop.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"
#include "screens/framework/QueryParamList.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/framework/submission/IProcess.h"
#include "text/Text.h"
#include "ui/Button.h"
#include "ui/Dropdown.h"
#include "ui/Pointer.h"
#include "ui/TextInput.h"
#include "ui_kit/forms/DropdownDynamicValues.h"
#include "ui_kit/forms/InputValidator.h"
#include "ui_kit/forms/PhoneInput.h"
#include "ui_kit/forms/ServerError.h"
#include "ui_kit/widgets/LirraToggle.h"
#include "ui_kit/widgets/SelectableButton.h"

namespace {

// Holds the parameters of each run of SendForm, oldest first. Its size tells how often the request
// ran.
std::vector<QueryParams> sent;

// The name has a default so that a presenter finds a value which nobody typed.
struct SendForm : UIModelOf<SendForm, IProcess> {
    PROPERTY(bool, isTeacher);
    PROPERTY(std::string, name, "朵朵");
};

}  // namespace

namespace Query {

// Notes the parameters before it makes the form. Inside this namespace the function hides the type
// of the same name, hence the leading colons.
static std::shared_ptr<::SendForm> SendForm(const QueryParams& params) {
    sent.push_back(params);
    const auto form = IProcess::Create<::SendForm>(params);
    // Copied by hand, so that a presenter bound to SendForm.isTeacher follows the parameter the
    // page was opened with.
    form->isTeacher = params.GetFlag("isTeacher");
    return form;
}

}  // namespace Query

REGISTER_REQUEST(SendForm);

namespace {

// The real templates, in a form on a screen that a window can cover.
class FormTest : public testing::Test {
protected:
    FormTest() {
        Folders::SetAssets("assets");
        Device::Get().SetScreen({2048, 1536});
    }
    // These values outlive the test. The screen needs no reset, as the constructor sets it each
    // time.
    ~FormTest() override {
        Scene::Clear();
        Device::Get().hasTouch = false;
        Device::Get().dotsPerInch = 0;
        sent.clear();
    }

    // The fields come before the error line and the submit button in the same form. Cover is a
    // window that lies over the page, while Other is a screen that takes its place; tests use it
    // to close the page and open it afresh.
    static void Load(const std::string& fields) {
        const std::string file = testing::TempDir() + "form.xml";
        Files::Write(file, R"(<scene>
            <object name="Texts"><TranslationDataManager/></object>
            <object name="Services">
              <TranslationManager/>
              <PresenterSourceManager/><PresenterNavigator screenCanvas="Canvas"/>
            </object>
            <object name="Canvas"><Canvas/>
              <object name="Page"><PresenterScreen/><use template="forms/Form">)" +
                               fields + R"(
                <use template="forms/FormError" slot="Login"/>
                <use template="forms/SubmitButton" query="SendForm"/>
              </use></object>
              <object name="Cover"><PresenterScreen type="Window"/></object>
              <object name="Other"><PresenterScreen/></object>
            </object></scene>)");
        Scene::LoadFile(file);
        Frames();
        Open("Page");
    }
    static void Frames() {
        for (int i = 0; i < 3; ++i) FrameLoop::RunFrame(1.0f / 30);
    }
    static void Open(const char* screen) {
        PresenterNavigator::OpenScreen(screen);
        Frames();
    }
    // Searches below the last root only, which is the canvas here. The name must exist, as the
    // result is dereferenced at once.
    static SceneObject& Find(const char* name) { return *Scene::GetRoots().back()->FindBelow(name); }
    template <class T>
    static T& Get(const char* name) {
        return *Find(name).Get<T>();
    }
    // Holds the keys down together while the frames run and releases them afterwards, so Shift and
    // Tab count as one stroke.
    static void Hit(const std::vector<Key>& keys) {
        for (Key key : keys) Keys::Press(key);
        Frames();
        for (Key key : keys) Keys::Release(key);
    }
    // Selecting the old text makes the typed one replace it. Moving the focus here also ends the
    // edit of the field before, which is what brings up that field's error.
    static void Fill(const char* field, const std::string& text) {
        Get<TextInput>(field).Focus();
        Get<TextInput>(field).SelectAll();
        Keys::Type(text);
        Frames();
    }
    static bool CanSubmit() { return Get<Button>("Submit").IsInteractable(); }
    // Each field has an Error object of its own, so the search starts at the field.
    static bool ShowsError(const char* field) { return Find(field).FindBelow("Error")->IsActive(); }
    static std::string GetFocus() { return Keys::GetFocus() ? Keys::GetFocus()->GetName() : ""; }

    // School is inactive and counts neither for the keys nor for sending until a test shows it.
    // Repeat has no parameter: it is compared with Password.
    const std::string signUp = R"(
        <use template="forms/Field" name="Email" kind="Email" label="field_email" param="SendForm.email"/>
        <use template="forms/Field" name="School" kind="School" active="false"/>
        <use template="forms/PasswordField" name="Password" param="SendForm.password"/>
        <use template="forms/PasswordField" name="Repeat" repeats="Password"/>
        <use template="forms/CheckField" param="SendForm.accepted"/>)";
};

}  // namespace

TEST_F(FormTest, IsFilledAndSentByKeys) {
    Load(signUp);
    for (const char* text : {"a@b.org", "Secret1", "Secret1"}) {
        EXPECT_FALSE(CanSubmit());
        // Enter on an unfinished form must do nothing; the single entry in the record below
        // confirms it for all three rounds.
        Hit({Key::Enter});
        Hit({Key::Tab});
        Keys::Type(text);
        Frames();
    }
    // Tab leads to the checkbox, Space ticks it and Enter sends the form.
    for (Key key : {Key::Tab, Key::Space, Key::Enter}) Hit({key});
    ASSERT_EQ(sent.size(), 1u);
    EXPECT_EQ(sent[0].GetText("email"), "a@b.org");
    EXPECT_EQ(sent[0].GetText("password"), "Secret1");
    EXPECT_EQ(sent[0].Get("accepted"), Value(true));

    // The order of the fields is a ring: Tab goes from the last to the first, and Shift with Tab
    // goes back.
    Hit({Key::Tab});
    EXPECT_EQ(GetFocus(), "Email");
    Hit({Key::Shift, Key::Tab});
    EXPECT_EQ(GetFocus(), "Check");
}

TEST_F(FormTest, KeysFasterThanTheFramesReachTheirFields) {
    Load(signUp);
    for (const char* text : {"a@b.org", "Secret1", "Secret1"}) {
        // No frame runs between the fields, so the keys pile up and must still be dealt with in
        // order: each text belongs to the field that the Tab before it reaches.
        Keys::Press(Key::Tab);
        Keys::Release(Key::Tab);
        Keys::Type(text);
    }
    for (int i = 0; i < 4; ++i) Frames();
    for (Key key : {Key::Tab, Key::Space, Key::Enter}) Hit({key});
    ASSERT_EQ(sent.size(), 1u);
    EXPECT_EQ(sent[0].GetText("email"), "a@b.org");
    EXPECT_EQ(sent[0].GetText("password"), "Secret1");
}

TEST_F(FormTest, IgnoresKeysUnderAWindowAndOnTouchScreens) {
    Load(signUp);
    // The focus is checked once, at the end, and covers both cases: had either Tab been obeyed, a
    // field would hold it.
    Device::Get().hasTouch = true;
    Hit({Key::Tab});
    Device::Get().hasTouch = false;
    Open("Cover");
    Hit({Key::Tab});
    EXPECT_EQ(GetFocus(), "");
}

TEST_F(FormTest, ErrorsShowWhenAnEditEndsAndGoWithTheNextKey) {
    Load(signUp);
    Fill("Email", "a@b");
    // The address is incomplete, but its field still has the focus, so the error waits until
    // Password is filled.
    EXPECT_FALSE(ShowsError("Email"));
    Fill("Password", "Secret1");
    EXPECT_TRUE(ShowsError("Email"));
    Fill("Repeat", "Secret2");
    Fill("Email", "a@b.org");
    EXPECT_FALSE(ShowsError("Email"));
    const std::string mismatch = Get<InputValidator>("Repeat").GetErrorText();
    EXPECT_TRUE(ShowsError("Repeat") && !CanSubmit());
    // This text both differs from the password and breaks its format, and the changed message
    // shows which of the two is reported.
    Fill("Repeat", "secret");
    EXPECT_NE(Get<InputValidator>("Repeat").GetErrorText(), mismatch) << "a wrong format comes first";
    Fill("Repeat", "Secret1");
    EXPECT_TRUE(CanSubmit());
}

TEST_F(FormTest, StartsAfreshWithTheFieldsOfEachOpening) {
    Load(signUp);
    Fill("Email", "wrong");
    Open("Other");
    // The field is shown while the page is closed. On opening, the form takes it in as one more
    // that must be filled, so the good address and passwords no longer suffice.
    Find("School").SetActive(true);
    Open("Page");
    EXPECT_EQ(Get<TextInput>("Email").GetText(), "");
    EXPECT_FALSE(ShowsError("Email"));
    EXPECT_FALSE(CanSubmit());
    Fill("Email", "a@b.org");
    for (const char* field : {"Password", "Repeat"}) Fill(field, "Secret1");
    EXPECT_FALSE(CanSubmit());
    Fill("School", "Hill School");
    EXPECT_TRUE(CanSubmit());
}

TEST_F(FormTest, JudgesWhatIsTypedAndNotWhatTheServiceHas) {
    Load(R"(<FormControllerEx clearOnReset="false"/>
        <use template="forms/Field" name="Name" kind="Name"><TextPresenter textSource="SendForm.name"/></use>
        <use template="forms/Field" name="School" kind="School"/>)");
    // The name arrives from the query's default and not from the keyboard. It is accepted as it
    // is, so School alone makes the form ready; a single typed character is then refused.
    PresenterNavigator::OpenScreen("Page", QueryParamList::Of("SendForm", {}));
    Fill("School", "Hill School");
    EXPECT_TRUE(CanSubmit());
    Fill("Name", "朵");
    EXPECT_FALSE(CanSubmit());
    Fill("Name", "Duoduo");
    EXPECT_TRUE(CanSubmit());
}

TEST_F(FormTest, BlanksAroundAnAddressAreDroppedButNotThoseOfAPassword) {
    Load(R"(<use template="forms/AccountField"/><use template="forms/PasswordField" kind="Normal"/>)");
    for (const auto* field : {"AccountField", "PasswordField"}) {
        Get<TextInput>(field).Focus();
        // Typing goes straight to the field in pieces, so the blanks before and after the address
        // arrive separately. The password keeps both, as they may belong to it.
        for (const char* typed : {" ", "a@b.org", " "}) Get<TextInput>(field).OnType(typed);
    }
    EXPECT_EQ(Get<TextInput>("AccountField").GetText(), "a@b.org");
    EXPECT_EQ(Get<TextInput>("PasswordField").GetText(), " a@b.org ");
}

TEST_F(FormTest, TheLabelFloatsOverTextHoweverItCame) {
    Load(signUp);
    // The floating title exists only while it floats, so finding the object is the test.
    const auto floats = [] { return Find("Email").FindBelow("PlaceholderTitle") != nullptr; };
    Get<TextInput>("Email").Focus();
    EXPECT_TRUE(floats());
    Keys::SetFocus(nullptr);
    EXPECT_FALSE(floats());
    // Neither focus nor typing announces this text, so the label is looked at after some frames.
    Get<TextInput>("Email").SetTextSilently("a@b.org");
    Frames();
    EXPECT_TRUE(floats());
}

TEST_F(FormTest, OnPhonesTheLabelStaysTooWhenTheFieldIsFilled) {
    // Replaces the tablet's screen from the constructor and must come before the load, which
    // builds the page for the current device.
    Device::Get().SetScreen({2400, 1080});
    Load(signUp);
    Fill("Email", "a@b.org");
    const SceneObject* label = Find("Email").FindBelow("PlaceholderTitle");
    ASSERT_TRUE(label);
    EXPECT_GE(label->GetRect().GetScreenRect().y,
              Get<TextInput>("Email").GetLabel()->GetRect().GetScreenRect().Center().y);
}

TEST_F(FormTest, ASharedFormDrivesTheSubmitButtonOfItsRole) {
    Load(R"(<use template="forms/Field" name="Email" kind="Email"/>
        <object name="Teacher"><Button/><BoolPresenter boolSource="SendForm.isTeacher"/></object>
        <DynamicSubmitButton formController=":FormControllerEx" isTeacherPresenter="Teacher"
                             parentSubmit="Submit" teacherSubmit="Teacher"/>)");
    for (const bool isTeacher : {true, false}) {
        // The flag travels from the page's parameters through SendForm to the presenter on
        // Teacher, and that decides which of the two buttons the form enables. The second round
        // must turn it back on the same page.
        PresenterNavigator::OpenScreen("Page", QueryParamList::Of("SendForm", {{"isTeacher", isTeacher}}));
        const Button& button = Get<Button>(isTeacher ? "Teacher" : "Submit");
        EXPECT_FALSE(button.IsInteractable());
        Fill("Email", isTeacher ? "a@school.org" : "a@home.org");
        EXPECT_TRUE(button.IsInteractable());
    }
}

TEST_F(FormTest, SavingShowsTheErrorOfEmptyPasswordsOnly) {
    Load(signUp + R"(<object name="Save"><Button onClick="Save.OnClick"/><MyProfilePasswordInput><fields>
        <item validator="Password" input="Password"/><item validator="Repeat" input="Repeat"/>
    </fields></MyProfilePasswordInput></object>)");
    Fill("Password", "Reads-5x");
    // Password has a text and Repeat has none, so the click marks just the second.
    Get<Button>("Save").Click();
    EXPECT_TRUE(!ShowsError("Password") && ShowsError("Repeat"));
}

TEST_F(FormTest, ThePhoneSourceSendsTheNumberWithItsDialCode) {
    Load(R"(<use template="forms/PhoneField"><InputPhoneController param="SendForm.whole"/></use>)");
    Fill("Number", "13123456789");
    Get<Button>("Submit").Click();
    // No country has been chosen here, so the number gets +86. at() throws if nothing was sent.
    EXPECT_EQ(sent.at(0).GetText("whole"), "+8613123456789");
}

TEST_F(FormTest, AYearMustBeChosen) {
    // The list of years is built from this date during the load, so the system's date can return
    // right after it.
    Clock::SetDate(DateTime::FromDate(2026, 6, 1));
    Load(R"(<use template="forms/YearField" param="SendForm.birthYear"/>)");
    Clock::UseSystemDate();
    auto& year = Get<Dropdown>("Year");
    ASSERT_EQ(year.GetOptions().size(), 17u);
    // The first entry is no year, so the form can't be sent, yet an untouched field shows no
    // error. That appears below, when the choice goes back to this entry.
    EXPECT_FALSE(CanSubmit() || ShowsError("Year"));
    year.Show();
    // The list is longer than its window and stands at the top, so there is an arrow down but none
    // up.
    EXPECT_TRUE(Find("Dropdown List").FindChild("ArrowDown")->IsActive());
    EXPECT_FALSE(Find("Dropdown List").FindChild("ArrowUp")->IsActive());
    for (Key key : {Key::Down, Key::Enter}) Hit({key});
    EXPECT_EQ(year.GetChosen().text, "2023");
    // The Enter that picked 2023 belonged to the open list and must not send the form as well.
    EXPECT_TRUE(CanSubmit() && sent.empty());
    year.SetValue(0);
    EXPECT_TRUE(!CanSubmit() && ShowsError("Year"));
}

TEST_F(FormTest, APhoneNumberIsJudgedByItsCountry) {
    Load(R"(<use template="forms/PhoneField" query="SendForm"/>)");
    Fill("Number", "+(131) 2345-6789 0123");
    // Brackets, dashes, blanks and the plus are dropped. Of the 15 digits typed, 12 remain after
    // the +86.
    EXPECT_EQ(Get<PhoneInput>("Phone").GetPhoneNumber(), "+86131234567890");

    // The open list is searched by dial code as well as by letters in either case.
    for (const auto& [typed, country] : {std::pair("44", "GB"), std::pair("Us", "US")}) {
        Get<Dropdown>("Country").Show();
        Keys::Type(typed);
        Hit({Key::Enter});
        EXPECT_EQ(PhoneInput::SelectedCountryId(), country);
    }
    // A number belongs to its country, so choosing another one empties the field.
    EXPECT_EQ(Get<TextInput>("Number").GetText(), "");
    Fill("Number", "201555");
    EXPECT_FALSE(CanSubmit());
    // Without a plus the leading 1 is kept as part of the number, and the text is cut at 13
    // digits. With a plus, as below, it is taken for the dial code and removed, even when it is
    // typed piece by piece.
    Fill("Number", "1 201 555 0123 4567");
    EXPECT_EQ(Get<TextInput>("Number").GetText(), "1201555012345");
    Fill("Number", "");
    for (const char* next : {"+", "1", "2015550123"}) {
        Keys::Type(next);
        Frames();
    }
    EXPECT_EQ(Get<TextInput>("Number").GetText(), "2015550123");
    Fill("Number", "(+1) 201 555 0123");
    Hit({Key::Enter});
    ASSERT_EQ(sent.size(), 1u);
    EXPECT_EQ(sent[0].GetText("countryCode"), "US +1");
    EXPECT_EQ(sent[0].GetText("mobileNumber"), "2015550123");

    // Another phone field has chosen meanwhile, while this one's list stands at its start.
    Get<Dropdown>("Country").SetValue(0);
    Open("Other");
    // Changes the shared choice while the page is closed. Since the list already stands at its
    // first entry, opening the page has to write the choice again without any change in the list.
    PhoneInput::selectedCountryInfo = CountryInfos::GetPacked().back();
    Open("Page");
    EXPECT_EQ(PhoneInput::SelectedCountryId(), "CN");
}

TEST_F(FormTest, DialCodesJoinThePackedListWithTheServersNames) {
    Load(R"(<object name="Codes" active="false"><Dropdown/><Text/>
        <DropdownDynamicValues type="CountryCode" captionText="Codes" canControllCaptionText="true"/></object>)");
    std::vector<Model::Country> countries(3);
    // China is given last but comes out first, with its +86 as the caption, so the order isn't
    // that of the server. The code in small letters finds no partner and is left out, and the name
    // is cut at the bracket, which leaves its blank.
    std::tie(countries[0].code, countries[0].name) = std::pair("KR", "Korea (South)");
    std::tie(countries[1].code, countries[1].name) = std::pair("gb", "Britain");
    std::tie(countries[2].code, countries[2].name) = std::pair("CN", "China");
    Get<DropdownDynamicValues>("Codes").ApplyCountryCodeValues(Share(countries));
    ASSERT_EQ(Get<Dropdown>("Codes").GetOptions().size(), 2u);
    EXPECT_EQ(Get<Dropdown>("Codes").GetOptions()[1].text, "+82 Korea ");
    EXPECT_EQ(DropdownDynamicValues::GetCountryCodeByIndex(1), "KR");
    EXPECT_EQ(Get<Text>("Codes").GetText(), "+86");
}

TEST_F(FormTest, AServerErrorWaitsForItsFormAndIsShownOnce) {
    Load("");
    // The form's error line is for the slot Login, so an error of another type doesn't appear in
    // it.
    ServerError::Set("Wrong code", ServerError::ErrorType::LoginCode);
    EXPECT_FALSE(ShowsError("FormError"));
    Open("Other");
    // Set while the page is closed: the error waits, is shown at the next opening and is used up
    // by it, so the one after that starts without it.
    ServerError::Set("Wrong password", ServerError::ErrorType::Login);
    Open("Page");
    EXPECT_TRUE(ShowsError("FormError"));
    EXPECT_EQ(Get<Text>("Message").GetText(), "Wrong password");
    Open("Other");
    Open("Page");
    EXPECT_FALSE(ShowsError("FormError"));
}

TEST_F(FormTest, ARadioToggleTellsOnceAndAChoiceAtEveryClick) {
    Load(R"(<object name="Radio"><LirraToggle rootNormal="Off" rootActive="On"/>
              <object name="Off"/><object name="On"/></object>
            <object name="Choice"><Button/><SelectableButton rootSelected="Mark"/>
              <object name="Mark" active="false"/></object>)");
    std::string told;
    auto& radio = Get<LirraToggle>("Radio");
    // The listener of the scene is added first but hears second: the toggle tells the code before
    // it.
    radio.onValueChanged.Add(radio, [&](bool) { told += "scene "; });
    radio.EventValueChanged.Add(radio, [&](LirraToggle*, bool) { told += "code "; });
    auto& choice = Get<SelectableButton>("Choice");
    choice.EventClicked.Add(choice,
                            [&](SelectableButton*) { told += choice.IsSelected() ? "again" : "new "; });
    for (int i = 0; i < 2; ++i) {
        radio.OnPointerClick({});
        Get<Button>("Choice").Click();
    }
    EXPECT_EQ(told, "code scene new again");
    EXPECT_TRUE(Find("On").IsActive() && !Find("Off").IsActive());
}

TEST_F(FormTest, TheDragThresholdGrowsWithTheDensityOnce) {
    // The repeated 480 shows that the threshold is reckoned from a fixed base and doesn't grow
    // with each load. In proportion, 120 would give about 11, so 15 is the least, and it also
    // holds when the density is 0.
    for (const auto& [density, threshold] : {std::pair(480.0f, 45), {480.0f, 45}, {120.0f, 15}, {0.0f, 15}}) {
        Device::Get().dotsPerInch = density;
        Load("<DragThresholdUtil/>");
        EXPECT_EQ(Pointer::GetDragThreshold(), threshold);
    }
}
