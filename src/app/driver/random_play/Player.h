#pragma once

#include <map>
#include <optional>

#include "app/driver/random_play/Controls.h"
#include "app/driver/random_play/Dice.h"
#include "app/driver/random_play/Receipts.h"

namespace RandomPlay {

// Uses the running app by chance. Each action is a line of a script, printed before it is run.
class Player {
public:
    explicit Player(std::uint32_t seed) : mDice(seed) {}

    // Ends early when the program was quit. Throws when a line fails, and at a dead end.
    void Play(int actions);

private:
    // What makes a control likely to be touched.
    enum class Aim { Explore, GoOn, Linger, GoHome };

    void ChooseAim();
    void Act();
    void GoHome();
    void ExpectReadings();
    void PlayGames(int end);

    // What a person does
    void Touch();
    void TapAnywhere();
    void DragAnywhere();
    void TurnWheel();
    void PressKey();
    void TypeNonsense();
    void Wait();
    void FillForm(const std::vector<Control>& controls);
    void FollowWebPage();

    // What happens to the device
    void Pause();
    void Resize();
    void OpenLink();
    void ChangeMicrophone();
    void Disturb();
    void EndDisturbance();

    std::optional<Control> Choose(std::vector<Control> controls);
    float GetWeight(const Control& control);
    float GetPromise(const Control& control);
    Vec2 PickPoint();
    void Tap(const Control& control);
    void Hold(const Control& control);
    void Do(const std::string& line);  // an action
    void Run(const std::string& line);
    void NoteScreens();

    Dice mDice;
    Receipts mReceipts;
    Aim mAim = Aim::Explore;
    int mActionCount = 0;
    std::optional<int> mDisturbedUntil;
    std::map<std::string, int> mTries;            // by the control's path
    std::map<std::string, int> mHomeTries;        // on this way home
    std::map<std::string, std::string> mLeadsTo;  // the screen or window that came after a control
    std::map<std::string, int> mTimeOn;           // lines that were run there
    std::string mTopScreen;
};

}  // namespace RandomPlay
