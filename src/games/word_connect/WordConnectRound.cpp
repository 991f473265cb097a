/*
 * Runs one word puzzle from its setup to the call for the next round. Init fills in the clue and
 * copies the letter and slot templates, and has to come before Show, whose routines reveal them
 * step by step. Dragging grows currentCPLettersActive, from which the line, the slots, the pitch
 * and the final comparison are worked out. Solving or skipping sets isHiding, which shuts out
 * further dragging, shuffling and skipping, and Hide then waits for the closing animations.
 */
#include "games/word_connect/WordConnectRound.h"

#include "animation/Animator.h"
#include "base/Utf16.h"
#include "book_runtime/player/AudioEffect.h"
#include "book_runtime/screen_fit/UIScaler.h"
#include "draw/Image.h"
#include "games/word_connect/UIWordConnectLineRenderer.h"
#include "games/word_connect/WordConnectAPLetter.h"
#include "games/word_connect/WordConnectCP.h"
#include "games/word_connect/WordConnectCPLetter.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/Button.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(WordConnectRound);

namespace {

constexpr float firstWait = 0.05f;
constexpr float secondsPerLetter = 0.1f;
constexpr std::size_t mostSlots = 24;  // more than the wheel can fill or the row can show
constexpr float solvedSeconds = 1;     // for which the word found is admired

void SetActive(const Ref<SceneObject>& aObject, bool isActive) {
    if (aObject) aObject->SetActive(isActive);
}

void SetBool(const Ref<Animator>& aAnimator, const std::string& aName, bool isOn = true) {
    if (aAnimator) aAnimator->SetBool(aName, isOn);
}

}  // namespace

void WordConnectRound::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("connectPanel", connectPanel)("lettersHolder", lettersHolder)("slotsHolder", aPLettersHolder)(
        "line", line);
    fields("clueHolder", clueHolder)("clueBackground", clueBackground)("clueTextHolder", clueTextHolder)(
        "clueText", clueText)("clueImageHolder", clueImageHolder)("clueImage", clueImage);
    fields("clueZoomedHolder", clueZoomedHolder)("clueZoomedImage", clueZoomedImage)("skipHolder",
                                                                                     skipHolder);
    fields("animator", animator)("cluePanelAnimator", cluePanelAnimator)(
        "clueZoomedImageAnimator", clueZoomedImageAnimator)("skipAnimator", skipAnimator);
    fields("letterTemplate", cPLetterPrefab)("slotTemplate", aPLetterPrefab)("solvedTemplate",
                                                                             correctResultPrefab);
    fields("radius", cpRadius)("minLetterSize", minLetterSize)("maxLetterSize", maxLetterSize);
    fields.Operation("OnShuffle", &WordConnectRound::OnShuffle)
        .Operation("OnClueZoom", &WordConnectRound::OnClueZoom)
        .Operation("OnClueZoomClose", &WordConnectRound::OnClueZoomClose)
        .Operation("OnSkip", &WordConnectRound::OnSkip);
}

// Setting up

void WordConnectRound::Init(WordConnect& aGame, WordConnect::Data::Round aRound) {
    wordConnect = &aGame;
    round = std::move(aRound);
    // Mixed before InitLetters, which hands out indices into this order.
    round.Shuffle();
    connectPanel->Init(aGame.GetData());
    connectPanel->GetObject().SetActive(false);
    line->SetColor(aGame.GetData().cplLineColor);
    InitClue();
    InitLetters();
}

void WordConnectRound::InitClue() {
    const WordConnect::Data& data = wordConnect->GetData();
    TextStyle style = clueText->GetStyle();
    style.font = FindGameFont(data.clueTextFont);
    style.isBestFit = true;
    // With best fit on, the size from the data is an upper limit, and a long clue is set smaller.
    style.maxSize = static_cast<float>(data.clueTextFontSize);
    clueText->SetStyle(style);
    clueText->SetColor(data.clueTextColor);
    clueText->SetText(round.clueText);
    data.clueBg.Show(clueBackground.Get());
    for (const auto& image : {clueImage, clueZoomedImage}) {
        // A round without a picture leaves the images as they are in the template; ShowBoard then
        // keeps the clue's image holder hidden.
        if (!image || round.clueImgRes.empty()) continue;
        image->SetColor({});
        image->SetSprite(wordConnect->GetClueImgSprite(round.clueImgRes));
        image->SetPreservingAspect(false);
    }
    for (const auto& hidden : {clueHolder, clueTextHolder, clueImageHolder, clueZoomedHolder})
        SetActive(hidden, false);
    if (skipHolder) skipHolder->GetObject().SetActive(false);
}

void WordConnectRound::InitLetters() {
    for (int i = 0; i < std::ssize(round.GetAllLetters()); ++i) {
        auto* letter = SceneObject::Copy(cPLetterPrefab, lettersHolder.Get()).Get<WordConnectCPLetter>();
        letter->Init(*wordConnect, *this, i);
        cPLetters.emplace_back(letter);
    }
    // The slots follow the answer and not the wheel, so the extra letters don't show in their
    // number.
    const std::size_t slotCount = std::min(round.GetAnswer().size(), mostSlots);
    for (std::size_t i = 0; i < slotCount; ++i) {
        auto* slot = SceneObject::Copy(aPLetterPrefab, aPLettersHolder.Get()).Get<WordConnectAPLetter>();
        slot->Init(wordConnect->GetData());
        aPLetters.emplace_back(slot);
    }
}

float WordConnectRound::GetLetterSize() {
    // The clamp keeps the size between the two limits: 12 letters give 140 and 3 give 180 with the
    // default sizes. Each letter fewer adds 40 / 9, so 6 letters give 140 + 6 * 4.44, about 167.
    const int count = std::clamp(static_cast<int>(GetAllLetters().size()), 3, 12);
    return minLetterSize + (maxLetterSize - minLetterSize) / 9 * static_cast<float>(12 - count);
}

// Showing

void WordConnectRound::Show(bool isFirst) {
    // Ends a sequence that may still be running, so that two of them don't reveal the same
    // letters.
    StopRoutines();
    GetObject().SetActive(true);
    connectPanel->GetObject().SetActive(false);
    if (UIScaler::Instance) UIScaler::Instance->ManualRefresh();
    StartRoutine(ShowBoard(isFirst));
}

Routine WordConnectRound::ShowBoard(bool isFirst) {
    co_await wordConnect->Wait(firstWait);
    if (isFirst) BoardGame::PlaySound(wordConnect->soundStartEffect);
    SetActive(clueHolder, true);
    SetActive(clueTextHolder, true);
    SetActive(clueImageHolder, !round.clueImgRes.empty());
    if (skipHolder) skipHolder->GetObject().SetActive(true);
    connectPanel->GetObject().SetActive(true);

    // Both routines get the same total time and run side by side, so the wheel and the slots are
    // complete together. With 8 letters and 4 slots it is 0.8 seconds: a letter every 0.1 and a
    // slot every 0.2.
    const float fullTime = static_cast<float>(cPLetters.size()) * secondsPerLetter;
    StartRoutine(ShowConnectPanelLetters(fullTime));
    StartRoutine(ShowAnswerPanelLetters(fullTime));
}

Routine WordConnectRound::ShowConnectPanelLetters(float fullTime) {
    // Counts down from the last letter. The test comes before the decrement takes effect in the
    // body, so the unsigned index ends at 0 without wrapping.
    for (std::size_t i = cPLetters.size(); i-- > 0;) {
        cPLetters[i]->Show();
        co_await wordConnect->Wait(fullTime / static_cast<float>(cPLetters.size()));
    }
}

Routine WordConnectRound::ShowAnswerPanelLetters(float fullTime) {
    for (std::size_t i = 0; i < aPLetters.size(); ++i) {
        aPLetters[i]->Show();
        co_await wordConnect->Wait(fullTime / static_cast<float>(aPLetters.size()));
    }
}

// Connecting letters

void WordConnectRound::OnBeginDrag(const PointerEvent& event, WordConnectCPLetter& aLetter) {
    // A chain that is under way keeps a second finger from starting another.
    if (!CanControl() || !currentCPLettersActive.empty()) return;
    AddToChain(aLetter);
    UpdateLine(connectPanel->GetRect().ToLocal(event.position));
    connectPanel->ShuffleHide();
}

void WordConnectRound::OnDrag(const PointerEvent& event, const WordConnectCPLetter& aLetter) {
    // A letter whose drag was refused in OnBeginDrag is not active, so its moves end here.
    if (isHiding || !aLetter.IsDragged()) return;
    const Vec2 pointer = connectPanel->GetRect().ToLocal(event.position);
    for (const auto& letter : cPLetters) {
        const bool isFree = letter->GetObject().IsActive() && !letter->IsDragged();
        // Half the width serves as the radius of a circle round the letter: at a width of 160 the
        // pointer catches it within 80 units of its centre. Letters in the chain are passed over,
        // so none is added twice.
        const float reach = letter->GetSize().x / 2;
        if (isFree && (letter->GetAnchoredPosition() - pointer).Length() <= reach) AddToChain(*letter);
    }
    UpdateLine(pointer);
}

void WordConnectRound::OnEndDrag() {
    if (isHiding) return;
    if (!wordConnect->IsPlaying()) return ResetLettersAndLines(false);  // the game has ended meanwhile
    // The comparison reads the chain, so it has to come before ResetLettersAndLines, which empties
    // it.
    if (IsCorrectResult()) {
        wordConnect->OnDragCorrect();
        BoardGame::PlaySound(wordConnect->soundDragEndCorrectEffect);
        // Takes away the loose end towards the finger. The chain itself stays until OnSolution, so
        // the connected word remains visible meanwhile.
        UpdateLine({});
        DraggedAllCorrect();
    } else {
        wordConnect->OnDragInCorrect();
        BoardGame::PlaySound(wordConnect->soundDragEndIncorrectEffect);
        ResetLettersAndLines(false);
    }
}

void WordConnectRound::AddToChain(WordConnectCPLetter& aLetter) {
    // Added first, because the slot and the pitch below are both derived from the chain's new
    // length.
    currentCPLettersActive.emplace_back(&aLetter);
    aLetter.Activate();
    const std::size_t count = currentCPLettersActive.size();
    // The third letter goes to slot 2. A chain may outgrow the answer, and the letters beyond the
    // last slot are shown on the wheel alone.
    if (count <= aPLetters.size()) aPLetters[count - 1]->OnDragStart(aLetter.GetLetter());
    aLetter.PlaySoundWithPitch(GetPitchT());
}

// From letter to letter, and on to the finger while there are letters left.
void WordConnectRound::UpdateLine(std::optional<Vec2> aFreeEnd) {
    line->points.clear();
    for (const auto& letter : currentCPLettersActive) line->points.push_back(letter->GetAnchoredPosition());
    if (aFreeEnd && currentCPLettersActive.size() < cPLetters.size()) line->points.push_back(*aFreeEnd);
    line->Redraw();
}

// How far the chain has come, for the pitch of its sounds.
float WordConnectRound::GetPitchT() const {
    if (cPLetters.empty() || aPLetters.empty()) return 1;
    // With 5 slots the first letter gives 0 and the third 2 / 5 = 0.4. The chain must not be empty
    // here, or the unsigned subtraction would wrap; AddToChain sees to that.
    return static_cast<float>(currentCPLettersActive.size() - 1) / static_cast<float>(aPLetters.size());
}

// Compares the spelling and not the tiles, so two equal letters on the wheel can stand in for each
// other. The length has to match too: the answer with a further letter behind it is wrong.
bool WordConnectRound::IsCorrectResult() const {
    std::u16string word;
    for (const auto& letter : currentCPLettersActive) word += letter->GetLetter();
    return word == round.GetAnswer();
}

void WordConnectRound::ResetLettersAndLines(bool correctResult) {
    for (const auto& letter : cPLetters) letter->Deactivate(correctResult);
    if (!correctResult) {
        connectPanel->WrongFade();
        connectPanel->ShuffleShow();
    }
    for (const auto& slot : aPLetters) correctResult ? slot->OnDragEndSuccess() : slot->OnDragEndFail();
    // Emptied before the line is redrawn, which leaves it without points, and OnBeginDrag can
    // accept a new chain.
    currentCPLettersActive.clear();
    UpdateLine({});
}

// The end of a round

void WordConnectRound::DraggedAllCorrect() {
    // Set before anything else, so that no drag or skip gets in while the solved word is still on
    // show.
    isHiding = true;
    if (correctResultPrefab) SceneObject::Copy(correctResultPrefab, &GetObject());
    StartRoutine(Hide(true));
    wordConnect->IncScore();
}

// Both endings meet here. A solved word first waits and then starts its closing animations through
// OnSolution, whereas OnSkip has started them already. The condition also holds the next round
// back while the game is paused.
Routine WordConnectRound::Hide(bool correct) {
    if (correct) {
        co_await wordConnect->Wait(solvedSeconds);
        OnSolution();
    }
    co_await Until{[this] { return !wordConnect->IsPaused() && !HasNotHidedAll(); }};
    wordConnect->NextRound();
}

void WordConnectRound::OnSolution() {
    for (const auto& slot : aPLetters) SetBool(slot->GetAnimator(), "end");
    ResetLettersAndLines(true);
    StartHideAnimations();
}

void WordConnectRound::StartHideAnimations() {
    if (skipHolder) skipHolder->SetInteractable(false);
    for (const auto& each : {skipAnimator, animator, cluePanelAnimator, clueZoomedImageAnimator})
        SetBool(each, "end");
}

// Looks at the skip button, the round, the clue panel and the slots. The zoomed clue is told to
// end as well but is not waited for.
bool WordConnectRound::HasNotHidedAll() const {
    return !HasEnded(skipAnimator) || !HasEnded(animator) || !HasEnded(cluePanelAnimator) ||
           !std::all_of(aPLetters.begin(), aPLetters.end(),
                        [](auto& slot) { return HasEnded(slot->GetAnimator()); });
}

// Controls

void WordConnectRound::OnShuffle() {
    const bool isShuffling =
        std::any_of(cPLetters.begin(), cPLetters.end(), [](auto& letter) { return letter->IsShuffled(); });
    // A shuffle has two halves, and a new one is refused until the letters have finished both.
    if (isShuffling || !CanControl()) return;
    // The new order has to exist before the letters are told, as they keep their indices and look
    // up what now stands there.
    round.Shuffle();
    for (const auto& letter : cPLetters) letter->Shuffle();
    if (animator) animator->PlayFrom("woc_circlePanel_shuffle", 0);
    BoardGame::PlaySound(wordConnect->soundShuffleEffect);
}

void WordConnectRound::OnClueZoom() {
    if (!CanControl()) return;
    BoardGame::PlaySound(wordConnect->soundZoomEffect);
    SetActive(clueZoomedHolder, true);
    SetBool(cluePanelAnimator, "tap");
    SetBool(clueZoomedImageAnimator, "show");
}

void WordConnectRound::OnClueZoomClose() {
    // Asks about the pause alone and not CanControl, so the zoomed clue can still be closed once
    // the round is ending.
    if (wordConnect->IsPaused()) return;
    BoardGame::PlaySound(wordConnect->soundButtonEffect);
    // This just starts the closing; the object is switched off at the clip's end by
    // WordConnectZoom::HideWhenFinished.
    SetBool(clueZoomedImageAnimator, "show", false);
}

void WordConnectRound::OnSkip() {
    if (!CanControl()) return;
    isHiding = true;
    // Stops the routines that may still be revealing letters. It has to precede the start of Hide,
    // which would otherwise be stopped with them and never reach NextRound.
    StopRoutines();
    for (const auto& slot : aPLetters) SetBool(slot->GetAnimator(), "skip");
    BoardGame::PlaySound(wordConnect->soundButtonEffect);
    StartHideAnimations();
    StartRoutine(Hide(false));
}
