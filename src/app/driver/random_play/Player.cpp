/*
 * Plays the app at random and prints its steps as script lines. Play spends about seven eighths of
 * the actions on outings that end at home, then checks the receipts, and spends the rest on a book
 * of games. On an outing, ChooseAim now and then changes the aim and Act draws a kind of action.
 * Touch, the most frequent kind, weighs the controls by the aim and by earlier tries. Run notes
 * the screens after a line, and these counts steer later choices.
 */
#include "app/driver/random_play/Player.h"

#include <array>
#include <ostream>
#include <set>

#include "app/driver/random_play/Texts.h"
#include "base/Numbers.h"
#include "device/Application.h"
#include "device/Device.h"
#include "driver/Command.h"
#include "driver/Driver.h"
#include "driver/MemberText.h"
#include "driver/Target.h"
#include "scene/Member.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "session/Restrictions.h"
#include "ui/TextInput.h"
#include "ui/Toggle.h"

namespace RandomPlay {
namespace {

constexpr int actionsOfAnOuting = 400;
constexpr int actionsOfAGame = 80;
constexpr int longestWayHome = 600;

// Names of controls, by their beginning.
constexpr std::array leaving{"Leave",  "Back",  "Close",   "Home",       "Quit",     "Exit",
                             "Cancel", "Shade", "WebBack", "LookAround", "ToLibrary"};
constexpr std::array advancing{"Begin", "GoOn",   "Next", "Start", "Submit",  "Answer",
                               "Read",  "Resume", "Done", "Yes",   "Confirm", "Accept"};

// Compares beginnings only, so "BackToShelf" counts as "Back".
bool IsOneOf(const Control& control, const auto& names) {
    return std::ranges::any_of(names,
                               [&](const char* name) { return control.object->GetName().starts_with(name); });
}

// Controls that may end the program. GetWeight makes them very rare, whatever the aim.
bool MayQuit(const Control& control) {
    const std::string& name = control.object->GetName();
    return name == "Exit" || name.ends_with("ToSchool") ||
           (Restrictions::ShouldExitOnClose() && control.path.ends_with("BookDetails/Safe/Back"));
}

std::string ToTarget(Vec2 point) {
    return "@" + std::to_string(int(point.x)) + "," + std::to_string(int(point.y));
}

std::string ToWord(const std::string& text) { return "'" + text + "'"; }

std::string GetScreenName() {
    const PresenterScreen* screen = PresenterNavigator::GetActivePresenterScreen();
    return screen ? screen->GetName() : "";
}

// Gives 0 when no book is the active screen, and PlayGames then loads no page.
int CountOpenPages() {
    if (GetScreenName() != "Book") return 0;
    const std::string count = ToText(Member::FindField(FindTarget("OpenBook"), "pageCount"));
    return static_cast<int>(Numbers::ParseInteger(count).value());
}

// The library or the sign-in, and nothing over it. Who came by a link to one book is meant to stay with that.
bool IsHome() {
    const PresenterScreen* screen = PresenterNavigator::GetActivePresenterScreen();
    // Being active isn't enough, because a window may cover the screen. At least one of the
    // screen's own controls must also be within reach.
    if (!screen || !PresenterNavigator::IsActiveScreen(*screen)) return false;
    const std::string& name = screen->GetName();
    if (name != "Library" && name != "Login" &&
        !(name == "BookDetails" && Restrictions::IsBookViewRestricted()))
        return false;
    return std::ranges::any_of(FindControls(), [&](const Control& control) {
        return control.object->IsBelow(screen->GetObject()) && control.CanBeHit();
    });
}

const Command playCommand("play", "ACTIONS SEED", [](const Command::Words& words) {
    const auto actions = Numbers::ParseInteger(words[0]);
    const auto seed = Numbers::ParseInteger(words[1]);
    if (!actions || !seed) throw std::invalid_argument("expected two whole numbers");
    // The seed is cut to 32 bits, so 4294967296 plays like 0.
    Player(static_cast<std::uint32_t>(*seed)).Play(static_cast<int>(*actions));
});

}  // namespace

void Player::Play(int actions) {
    try {
        EndDisturbance();
        // With 800 actions, 100 are kept for the games and inApp is 700. The first outing ends at
        // 400. If the way home takes 10, the second starts at 410 and ends at 700 instead of 810.
        for (const int inApp = actions - actions / 8; mActionCount < inApp;) {
            const int end = std::min(inApp, mActionCount + actionsOfAnOuting);
            while (mActionCount < end) {
                ChooseAim();
                Act();
            }
            GoHome();
        }
        ExpectReadings();
        PlayGames(actions);
    } catch (const std::exception&) {
        // Once the program has quit, a failing line is the expected end of the run. Before that it
        // is a real failure and goes on to the caller.
        if (!Application::HasQuit()) throw;
    }
    Driver::Output() << "# actions " << mActionCount << "\n";
    if (!PresenterNavigator::Instance) return;
    for (const std::string& name : PresenterNavigator::Instance->GetScreenNames())
        Driver::Output() << "# screen " << name << "\n";
}

void Player::ChooseAim() {
    const int patience = mAim == Aim::Linger && GetScreenName() == "Book" ? 100 : 30;
    // An aim lasts for about 30 actions on average, or 100 when lingering in a book. GoHome is
    // replaced at once, as it belongs only to the way home. Explore fills three of the five
    // places, so it comes up three times in five.
    if (mAim != Aim::GoHome && !mDice.OneIn(patience)) return;
    mAim = mDice.Pick(std::array{Aim::Explore, Aim::Explore, Aim::Explore, Aim::GoOn, Aim::Linger});
}

void Player::Act() {
    // The weights needn't add up to anything special. They come to 941 here, so Touch gets 700 of
    // 941, about three in four.
    static constexpr std::pair<float, void (Player::*)()> kinds[]{
        {700, &Player::Touch},    {50, &Player::TapAnywhere}, {50, &Player::DragAnywhere},
        {30, &Player::TurnWheel}, {50, &Player::PressKey},    {20, &Player::TypeNonsense},
        {15, &Player::Wait},      {8, &Player::Pause},        {4, &Player::Resize},
        {4, &Player::OpenLink},   {8, &Player::Disturb},      {2, &Player::ChangeMicrophone}};
    std::vector<float> weights;
    for (const auto& [weight, act] : kinds) weights.push_back(weight);

    if (mDisturbedUntil && mActionCount >= *mDisturbedUntil) EndDisturbance();
    if (GetScreenName() == "BookDetails" && Restrictions::IsBookViewRestricted() && mDice.OneIn(20))
        OpenLink();  // the only way on
    (this->*kinds[mDice.PickIndex(weights)].second)();
    // One action in eight is followed by the next without a frame from here, so that the app also
    // meets input in quick succession.
    if (!mDice.OneIn(8)) Run("frames 1 0.25");
    if (mDice.OneIn(300)) Run("draw");
}

void Player::GoHome() {
    Run("# the way home");
    // A failing service or a missing network could keep home out of reach, so both are restored
    // first.
    EndDisturbance();
    mAim = Aim::GoHome;
    // Starts the counts anew, so that a way out used often on earlier outings has its full weight
    // again. During this search, repeated tries lower it, which leads out of circles.
    mHomeTries.clear();
    for (int tries = 0; !IsHome(); ++tries) {
        if (tries == longestWayHome)
            throw std::runtime_error("a dead end: neither the library nor the sign-in can be reached");
        if (mDice.OneIn(10)) {
            Do("key Back");
        } else {
            Touch();
        }
        Run("frames 2 0.25");
    }
}

// What could not be sent is sent again within a minute.
void Player::ExpectReadings() {
    // 260 steps of 0.25 make 65 seconds, just over that minute. The disturbance has been ended by
    // now, so nothing set up by it holds the sending back.
    Run("frames 260 0.25");
    mReceipts.Check();
}

// The library's books have only some of the games. Leaving the book that has all ends the program, so it
// comes last.
void Player::PlayGames(int end) {
    Do("read build/books/games");
    // ChooseAim isn't called from here on, so this aim holds until the end.
    mAim = Aim::Linger;
    while (mActionCount < end) {
        // A link may have closed it.
        if (const int pageCount = CountOpenPages())
            Run("call OpenBook LoadPage " + std::to_string(mDice.Below(pageCount)));
        // A round is played in full even when it passes the end, so the total may exceed the
        // number asked for. Each round first jumps to a random page if a book is open.
        for (int i = 0; i < actionsOfAGame; ++i) Act();
    }
}

void Player::Touch() {
    const std::vector<Control> controls = FindControls();
    const auto control = Choose(controls);
    if (!control) return Do("frames 4 0.25");
    // Counted before it is known what becomes of the touch, so forms, drags and holds wear off a
    // control's novelty as well.
    ++mTries[control->path];
    ++mHomeTries[control->path];

    // Three times in four a text field leads to the whole form being filled. Otherwise it is
    // treated like any other control.
    if (control->object->Get<TextInput>() && !mDice.OneIn(4)) return FillForm(controls);
    if (control->object->GetName() == "WebBack" && !mDice.OneIn(3)) return FollowWebPage();
    if (mDice.OneIn(100)) return Hold(*control);
    if (mDice.OneIn(20)) return Do("doubletap " + ToTarget(control->place.Center()) + "  # " + control->path);
    if (control->isDragged && !mDice.OneIn(3)) {
        const Vec2 end = mDice.OneIn(2) ? mDice.Pick(controls).place.Center() : PickPoint();
        return Do("drag " + ToTarget(control->place.Center()) + " " + ToTarget(end) + "  # " + control->path);
    }
    Tap(*control);
    // Run has just noted the screens, so this is where the tap led. It is stored before the
    // repeats below, which may lead further.
    mLeadsTo[control->path] = mTopScreen;
    if (!mDice.OneIn(15)) return;
    // Tap needs only the stored place and path, so repeating it works even when the first tap has
    // removed the control.
    for (int again = mDice.OneIn(4) ? 5 : 1; again > 0; --again) Tap(*control);
}

void Player::TapAnywhere() { Do("tap " + ToTarget(PickPoint())); }

void Player::DragAnywhere() {
    // Drawn in a statement of its own, because C++ doesn't fix the order in which the operands of
    // + are evaluated. Two draws in one expression could swap the points for the same seed.
    const std::string start = ToTarget(PickPoint());
    Do("drag " + start + " " + ToTarget(PickPoint()));
}

void Player::TurnWheel() {
    const std::string place = ToTarget(PickPoint());
    Do("wheel " + place + " " + mDice.Pick({"-20", "-5", "-2", "3", "20"}));
}

void Player::PressKey() {
    if (mDice.OneIn(3)) return Do("key Back");
    Do(std::string("key ") +
       mDice.Pick({"Enter", "Tab", "Shift+Tab", "Space", "Backspace", "Delete", "Left", "Right", "Up", "Down",
                   "Home", "End", "Control+A", "Control+X", "Control+V"}));
}

void Player::TypeNonsense() {
    const std::string command = mDice.OneIn(5) ? "compose " : "type ";
    Do(command + ToWord(MakeNonsense(mDice)));
}

void Player::Wait() {
    const bool isListening = mAim == Aim::GoOn && GetScreenName() == "Book";
    // 300 steps of 0.25 are 75 seconds, against 1, 3 or 10 for the other waits.
    Do(std::string("frames ") + (isListening ? "300" : mDice.Pick({"4", "12", "40"})) + " 0.25");
}

void Player::FillForm(const std::vector<Control>& controls) {
    // One person for the whole form, so that its fields fit together.
    const Person person = PickPerson(mDice);
    for (const Control& control : controls) {
        const auto* toggle = control.object ? control.object->Get<Toggle>() : nullptr;
        const bool isConsent = toggle && control.path.find("/Accept") != std::string::npos;
        // Only a toggle that is off is tapped, since a tap would switch off one that is on. Taps
        // run the app and may destroy listed objects, which is why both loops test the reference.
        if (isConsent && !toggle->IsOn() && control.CanBeHit()) Tap(control);
    }
    std::set<std::string> filled;
    for (const Control& control : controls) {
        if (!control.object || !control.object->Get<TextInput>() || !control.CanBeHit()) continue;
        // Controls with the same path are filled once, also when FindControls has listed one
        // twice.
        if (!filled.insert(control.path).second) continue;
        const std::string text =
            mDice.OneIn(15) ? MakeNonsense(mDice) : MakeSensibleText(*control.object, person, mDice);
        Tap(control);
        // Selects what the field holds, so that typing replaces it.
        Do("key Control+A");
        Do("type " + ToWord(text));
    }
    Do("key Enter");
}

void Player::FollowWebPage() {
    const std::string line =
        std::string("page ") +
        mDice.Pick({"/pages/school/token:demo-pupil", "/pages/school/token:unknown", "/pages/missing",
                    "/api/oauth/apple/redirect?code=demo&state={state}"});
    try {
        // Run prints a line before it is tried. Here the line may turn out to be impossible, so it
        // is printed and counted only after it has worked, and a replay never meets the failing
        // one.
        Driver::RunLine(line);
    } catch (const std::invalid_argument&) {
        return;  // the page has no such link
    }
    Driver::Output() << line << std::endl;
    ++mActionCount;
}

void Player::Pause() {
    const bool isTouching = mDice.OneIn(4);
    // The touch stays down through the pause and is released only after the return.
    if (isTouching) Do("press " + ToTarget(PickPoint()));
    Do("pause");
    if (mDice.OneIn(2)) Wait();
    Do("return");
    if (isTouching) Run("release");
}

void Player::Resize() {
    Do(std::string("device size ") +
       mDice.Pick({"1024x768", "1280x800", "1200x540", "1920x1080", "960x540", "640x720"}));
}

void Player::OpenLink() { Do("link " + ToWord(MakeLink(mDice))); }

void Player::ChangeMicrophone() {
    Do(std::string("device ") + mDice.Pick({"microphone none", "microphone samples/sounds/chirp.ogg",
                                            "permission refuse", "permission grant"}));
}

void Player::Disturb() {
    // Lasts 5 to 64 more actions: begun at 100 with a draw of 20, it ends at the first Act that
    // finds the count at 125 or more. Another disturbance in the meantime adds to this one and
    // sets a new end.
    mDisturbedUntil = mActionCount + 5 + mDice.Below(60);
    switch (mDice.Below(3)) {
        case 0:
            return Do("device network false");
        case 1:
            return Do("rules " + MakeFailure(mDice));
        default:
            Run("hurry 0.002");
            return Do(R"(rules [{"call": "*", "wait": 0.2, "times": -1}])");
    }
}

// Doesn't know which disturbances were made, so it undoes all kinds. The network line counts as an
// action and is therefore sent only when needed.
void Player::EndDisturbance() {
    mDisturbedUntil.reset();
    Run("rules []");
    Run("hurry 5");
    if (!Device::Get().hasNetwork) Do("device network true");
}

std::optional<Control> Player::Choose(std::vector<Control> controls) {
    std::vector<float> weights;
    for (const Control& control : controls) {
        // The rows of a list are together about as likely as a few buttons.
        const auto alike = std::ranges::count(controls, control.path, &Control::path);
        // Nine rows with one path get a third of their weight each, so together they weigh as much
        // as three single controls.
        weights.push_back(GetWeight(control) / std::sqrt(float(alike)));
    }
    while (!controls.empty()) {
        const std::size_t index = mDice.PickIndex(weights);
        if (controls[index].CanBeHit()) return controls[index];
        // Whatever is covered at its middle is dropped, and another is drawn from the rest. Both
        // lists must shrink together, because the index drawn from the weights is used for the
        // controls.
        controls.erase(controls.begin() + index);
        weights.erase(weights.begin() + index);
    }
    return {};
}

float Player::GetWeight(const Control& control) {
    const float tries = float((mAim == Aim::GoHome ? mHomeTries : mTries)[control.path]);
    // Falls from 1 to 1/4 to 1/9 with the first two tries, but never to 0, so a control is never
    // ruled out.
    const float novelty = 1 / ((1 + tries) * (1 + tries));
    if (MayQuit(control)) return 0.0002f;
    switch (mAim) {
        case Aim::Explore:
            return (IsOneOf(control, leaving) ? novelty / 3 : novelty) + GetPromise(control);
        case Aim::GoOn:
            if (IsOneOf(control, leaving)) return 0.005f;
            return IsOneOf(control, advancing) ? 1 : 0.03f + novelty / 4;
        case Aim::Linger:
            if (IsOneOf(control, leaving)) return 0.0002f;
            return control.path.starts_with("Canvas/OpenBook/") ? 1 : 0.02f + novelty / 4;
        case Aim::GoHome:
            // A leaving control tried nine times weighs 100 / 100 = 1, no more than an untried
            // ordinary one, so other ways get their turn.
            return novelty * (IsOneOf(control, leaving) ? 100 : IsOneOf(control, advancing) ? 20 : 1);
    }
    return novelty;
}

// A way to a screen on which less time was spent than on this one is worth taking again.
float Player::GetPromise(const Control& control) {
    const auto next = mLeadsTo.find(control.path);
    if (next == mLeadsTo.end()) return 0;
    // The 30 keeps a hardly seen screen from giving a huge ratio. With 330 lines here and 3 there
    // the ratio is 330 / 33 = 10, which gives the full promise of 1, and a third of it after two
    // tries.
    const float ratio = float(mTimeOn[mTopScreen]) / float(mTimeOn[next->second] + 30);
    return ratio > 1 ? std::min(ratio / 10, 1.0f) / float(1 + mTries[control.path]) : 0;
}

Vec2 Player::PickPoint() {
    const Vec2 size = Device::Get().screenSize;
    return {mDice.Between(0, size.x), mDice.Between(0, size.y)};
}

void Player::Tap(const Control& control) {
    Do("tap " + ToTarget(control.place.Center()) + "  # " + control.path);
}

void Player::Hold(const Control& control) {
    // 22 steps of 0.25 hold the touch for 5.5 seconds.
    Do("press " + ToTarget(control.place.Center()) + "  # " + control.path);
    Run("frames 22 0.25");
    Run("release");
}

// Only lines sent through here use up the allowance of actions. Frames and other helping lines go
// straight to Run.
void Player::Do(const std::string& line) {
    ++mActionCount;
    Run(line);
}

void Player::Run(const std::string& line) {
    // Flushed before the line runs, so that after a crash the last line printed is the one that
    // caused it.
    Driver::Output() << line << std::endl;
    Driver::RunLine(line);
    Driver::TakeLog();
    NoteScreens();
}

void Player::NoteScreens() {
    if (!PresenterNavigator::Instance) return;
    for (const SceneObject* object : PresenterNavigator::Instance->screenCanvas->GetChildren()) {
        if (!object->IsActive()) continue;
        // The last active child wins, being drawn over its siblings. With no active child the
        // former name stays.
        mTopScreen = object->GetName();
        if (mTimeOn[mTopScreen]++ == 0) Driver::Output() << "# reached " << mTopScreen << "\n";
    }
}

}  // namespace RandomPlay
