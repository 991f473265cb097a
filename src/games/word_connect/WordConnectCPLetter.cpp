/*
 * Places one letter on the wheel, passes its drags on to the round and animates it when the
 * letters are shuffled. The letter itself isn't stored: it is read from the round by index, so a
 * tile keeps its place and shows whatever the round has there. State ties it together: only an
 * idle letter can begin a drag, only an active one ends it, and OnFrame moves a shuffled one from
 * shuffleIn over shuffleOut back to idle.
 */
#include "games/word_connect/WordConnectCPLetter.h"

#include <numbers>

#include "animation/Animator.h"
#include "base/Clock.h"
#include "base/Utf16.h"
#include "book_runtime/player/AudioEffect.h"
#include "draw/Image.h"
#include "games/word_connect/WordConnectRound.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/CanvasGroup.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(WordConnectCPLetter);

namespace {

constexpr float shuffledNearness = 0.25f;  // of the letter's way from the centre, where it vanishes

}  // namespace

void WordConnectCPLetter::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("animator", animator)("canvasGroup", canvasGroup)("background", background)(
        "backgroundActive", backgroundActive)("letterText", letterText)("letterActiveText", letterActiveText);
    fields("showSound", soundShowEffect)("dragSound", soundDragEffect)("dragPitchMin", dragPitchMin)(
        "dragPitchMax", dragPitchMax)("shuffleInTime", shuffleInTime)("shuffleOutTime", shuffleOutTime);
    fields.Value("letter", &WordConnectCPLetter::GetLetterText);
}

void WordConnectCPLetter::Init(WordConnect& aGame, WordConnectRound& aRound, int aLetterIndex) {
    // Only pointers are kept, so the game and the round must outlive the letter.
    wordConnect = &aGame;
    wordConnectRound = &aRound;
    letterIndex = aLetterIndex;
    // Needs the round and the index set above, and fills the position and size applied next.
    CalculatePosition();
    GetRect().SetAnchoredPosition(AnchoredPosition);
    GetRect().SetSize(Size);

    const WordConnect::Data& data = aGame.GetData();
    letterText->SetFont(FindGameFont(data.cplFont));
    letterText->SetColor(data.cplFontColor);
    letterActiveText->SetFont(FindGameFont(data.cplFont));
    letterActiveText->SetColor(data.cplActiveFontColor);
    ShowLetter();
    data.cplBg.Show(background.Get());
    // A copy, so that the colour for the active look doesn't get into the shared game data.
    GamePicture active = data.cplBg;
    active.color = data.cplActiveBgColor;
    active.Show(backgroundActive.Get());
    // Stays hidden until Show.
    GetObject().SetActive(false);
}

// The first letter stands at the top, the others follow against the clock, all touching the rim from inside.
void WordConnectCPLetter::CalculatePosition() {
    const float diameter = wordConnectRound->GetLetterSize();
    const auto count = static_cast<float>(wordConnectRound->GetAllLetters().size());
    // Of four letters, index 0 gets 90 degrees, the top, and index 1 gets 180, the left. With a
    // radius of 200 and a size of 80 the centres lie 160 from the middle, so the outer edges reach
    // 200.
    const float angle = std::numbers::pi_v<float> * (2 * static_cast<float>(letterIndex) / count + 0.5f);
    Size = {diameter, diameter};
    AnchoredPosition =
        Vec2{std::cos(angle), std::sin(angle)} * (wordConnectRound->GetRadius() - diameter / 2);
}

char16_t WordConnectCPLetter::GetLetter() const {
    return wordConnectRound->GetAllLetters()[static_cast<std::size_t>(letterIndex)];
}

std::string WordConnectCPLetter::GetLetterText() const { return ToUtf8(std::u16string(1, GetLetter())); }

void WordConnectCPLetter::ShowLetter() {
    GetObject().SetName("Letter " + GetLetterText());
    letterText->SetText(GetLetterText());
    letterActiveText->SetText(GetLetterText());
}

void WordConnectCPLetter::Show() {
    GetObject().SetActive(true);
    BoardGame::PlaySound(soundShowEffect);
}

void WordConnectCPLetter::Activate() {
    State = StateType::active;
    if (!animator) return;
    animator->SetBool("dragEnd", false);
    animator->SetBool("drag", true);
}

void WordConnectCPLetter::Deactivate(bool correct) {
    // Letters that aren't part of the drawn word are left as they are, even when told of its end.
    if (State != StateType::active) return;
    // A correct letter doesn't become idle, so no new drag can begin on it; after a wrong word it
    // can.
    State = correct ? StateType::correct : StateType::idle;
    if (!animator) return;
    animator->SetBool("drag", false);
    animator->SetBool("dragEnd", true);
}

void WordConnectCPLetter::PlaySoundWithPitch(float t) {
    // The game's start sound gives way to the letter's sound, and does so even if the letter has
    // none.
    if (const auto& start = wordConnect->soundStartEffect; start && start->IsPlaying()) start->Stop();
    if (!soundDragEffect) return;
    // The clamp keeps the pitch between the two limits; a t of 0.5 gives their middle.
    soundDragEffect->SetPitch(std::lerp(dragPitchMin, dragPitchMax, std::clamp(t, 0.0f, 1.0f)));
    soundDragEffect->Play();
}

void WordConnectCPLetter::OnBeginDrag(const PointerEvent& event) {
    if (State == StateType::idle) wordConnectRound->OnBeginDrag(event, *this);
}

// Passed on in any state, unlike the begin and the end.
void WordConnectCPLetter::OnDrag(const PointerEvent& event) { wordConnectRound->OnDrag(event, *this); }

void WordConnectCPLetter::OnEndDrag(const PointerEvent&) {
    if (State == StateType::active) wordConnectRound->OnEndDrag();
}

// Shuffling: the old letter shrinks towards the centre, the new one grows back from there.

void WordConnectCPLetter::Shuffle() {
    // Leaving idle also keeps new drags from beginning on the letter until the shuffle is over.
    State = StateType::shuffleIn;
    shuffleTime = 0;
}

void WordConnectCPLetter::OnFrame() {
    if (State == StateType::shuffleIn) {
        const float part = AdvanceShuffle(shuffleInTime);
        ShowShuffled(1 - part);
        if (part == 1) {
            shuffleTime = 0;
            // Changed while the letter has no size. The round must have its new order by now, as
            // the letter is read here.
            ShowLetter();
            State = StateType::shuffleOut;
        }
    }
    // Not an else: in the frame where the old letter vanishes, the new one already starts to grow.
    if (State == StateType::shuffleOut) {
        const float part = AdvanceShuffle(shuffleOutTime);
        ShowShuffled(part);
        if (part == 1) State = StateType::idle;
    }
}

float WordConnectCPLetter::AdvanceShuffle(float aDuration) {
    shuffleTime += Clock::GetDelta();
    // A duration of 0 or less ends the phase at once, without a division. The cap gives exactly 1,
    // which the comparisons in OnFrame rely on.
    return aDuration > 0 ? std::min(shuffleTime / aDuration, 1.0f) : 1;
}

void WordConnectCPLetter::ShowShuffled(float aPresence) {
    // At a presence of 0.75 the letter has three quarters of its size and opacity, and stands at
    // 0.25 + 0.75 * 0.75 = 0.8125 of its way from the centre.
    GetRect().SetAnchoredPosition(AnchoredPosition * std::lerp(shuffledNearness, 1.0f, aPresence));
    GetRect().SetSize(Size * aPresence);
    if (canvasGroup) canvasGroup->SetAlpha(aPresence);
}
