#pragma once

#include <map>
#include <optional>
#include <set>

#include "app/driver/random_play/Controls.h"
#include "app/driver/random_play/Dice.h"

namespace RandomPlay {

// Uses the running app by chance. Each action is a line of a script, printed before it is run.
class Player {
public:
    explicit Player(std::uint32_t seed) : mDice(seed) {}

    // Ends early when the program was quit. Throws when a line fails, and at a dead end.
    void Play(int actions);

private:
    // What makes a control likely to be touched.
    enum class Aim { Explore, GoOn, GoHome };

    void Act();
    void GoHome();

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
    void Disturb();
    void EndDisturbance();

    std::optional<Control> Choose(std::vector<Control> controls);
    float GetWeight(const Control& control);
    Vec2 PickPoint();
    void Tap(const Control& control);
    void Do(const std::string& line);  // an action
    void Run(const std::string& line);
    void NoteScreens();

    Dice mDice;
    Aim mAim = Aim::Explore;
    int mActionCount = 0;
    std::optional<int> mDisturbedUntil;
    std::map<std::string, int> mTries;      // by the control's path
    std::map<std::string, int> mHomeTries;  // on this way home
    std::set<std::string> mReached;
};

}  // namespace RandomPlay
