/*
 * Runs one sentence from its deal to its celebration. Init makes a tile for each word, Show lays
 * the tiles out and reveals them, and a drop that hits a place renumbers the slots and lays the
 * board out again. SetupWords decides there which words are in place. Words report the outcome
 * from their own frame update, and the report that completes the sentence schedules
 * DraggedAllCorrect, which leads through Hide to the next round. The order lives in
 * currentWordIndex of the words, which must stay a permutation of the slots.
 */
#include "games/unjumble/UnjumbleSentence.h"

#include "animation/Animator.h"
#include "base/Clock.h"
#include "base/Shuffle.h"
#include "book_runtime/player/AudioEffect.h"
#include "book_runtime/screen_fit/UIScaler.h"
#include "games/common/ShrinkUntil.h"
#include "games/unjumble/UnjumbleMarker.h"
#include "games/unjumble/UnjumbleWord.h"
#include "games/unjumble/WordOrder.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(UnjumbleSentence);

namespace {

constexpr float firstWait = 0.05f;
constexpr float secondsPerWord = 0.1f;
constexpr float secondsPerLine = 0.5f;
constexpr float solvedDelay = 2;    // from the last word in place to the celebration
constexpr float solvedSeconds = 1;  // for which the sentence stays then
constexpr Vec2 usualArea{1900, 900};

}  // namespace

void UnjumbleSentence::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("marker", marker)("lineTemplate", linePrefab)("rightTemplate", dragCorrectAnimPrefab)(
        "wrongTemplate", dragIncorrectAnimPrefab)("solvedTemplate", draggedAllCorrectAnimPrefab);
    // CallLater asks for this operation by the same string, so the two must change together.
    fields.Operation("DraggedAllCorrect", &UnjumbleSentence::DraggedAllCorrect);
}

void UnjumbleSentence::Init(UnjumbleSentences& aGame, UnjumbleSentences::Data::Sentence aSentence,
                            const Template& aWordTemplate) {
    unjumble = &aGame;
    sentence = std::move(aSentence);
    const UnjumbleSentences::Data& data = aGame.GetData();
    if (marker) {
        marker->SetVariables(data.dragSignColor, data.dragSignWidth, data.dragSignHeight);
        marker->Hide();
    }
    // The tiles read their words from the dealt sentence, so it has to be stored, with
    // jumbledWords filled, before this loop. Tile i starts in slot i.
    for (int i = 0; i < std::ssize(sentence.jumbledWords); ++i) {
        auto* word = SceneObject::Copy(aWordTemplate, &GetObject()).Get<UnjumbleWord>();
        word->Setup(aGame, *this, i);
        word->GetObject().SetActive(false);
        unjumbleWords.emplace_back(word);
    }
}

// Showing

void UnjumbleSentence::Show(bool isFirst) {
    // Ends a reveal that is still running from an earlier call, so that two of them don't show the
    // same words.
    StopRoutines();
    GetObject().SetActive(true);
    if (UIScaler::Instance) UIScaler::Instance->ManualRefresh();
    SetupWords(true);
    // Only the order of appearance is shuffled, in a copy; the slots stay as they were dealt.
    auto words = unjumbleWords;
    Shuffle(words);
    StartRoutine(ShowWords(std::move(words), isFirst));
    StartRoutine(ShowLines());
}

Routine UnjumbleSentence::ShowWords(std::vector<Ref<UnjumbleWord>> aWords, bool isFirst) {
    // Asked before the words appear. Once they can be dragged, the last correct drop schedules the
    // celebration itself, and asking at the end could schedule it a second time.
    const bool isSolvedAtFirst = IsSolved();
    co_await unjumble->Wait(firstWait);
    // Fixed words appear together, the others one by one: six loose words take 0.05 + 6 * 0.1 =
    // 0.65 seconds.
    for (const auto& word : aWords) {
        if (word->IsFixed()) word->Show();
    }
    if (isFirst) BoardGame::PlaySound(unjumble->soundStartEffect);
    for (const auto& word : aWords) {
        if (word->IsFixed()) continue;
        co_await unjumble->Wait(secondsPerWord);
        word->Show();
        BoardGame::PlaySound(unjumble->soundDragStartEffect);
    }
    // A single word, say, leaves nothing to drag.
    if (isSolvedAtFirst) CallLater("DraggedAllCorrect", solvedDelay);
}

Routine UnjumbleSentence::ShowLines() {
    // Goes from the last line to the first. A drop may lay the board out again with fewer lines
    // during a wait, so the index is checked once more after it, and no reference is kept across
    // it.
    for (std::size_t i = lines.size(); i-- > 0;) {
        co_await unjumble->Wait(secondsPerLine);
        if (i < lines.size()) lines[i].FadeIn();
    }
}

void UnjumbleSentence::OnFrame() {
    // Lines are plain objects without frames of their own: they move and fade only from here, and
    // stand still in a pause.
    if (unjumble->IsPaused()) return;
    for (UnjumbleLine& line : lines) line.Advance(Clock::GetDelta());
}

// Layout

// A sentence that is too long for the page is shown smaller.
SentenceLayout UnjumbleSentence::LayOut(const std::vector<float>& aWidths, float aHeight) {
    const Vec2 room = unjumble->GetRoom(usualArea);
    SentenceLayout layout;
    // The room is fixed, so a smaller scale leaves more of the board's own units: at 0.5 a room of
    // 1900 by 900 holds 3800 by 1800. The board keeps the scale, and layout the result, of the
    // last try.
    ShrinkUntil([&](float scale) {
        GetRect().SetScale({scale, scale});
        const Vec2 area = room / scale;
        layout = SentenceLayout::Create(unjumble->GetData(), sentence, aWidths, aHeight, area);
        return layout.size.x <= area.x && layout.size.y <= area.y;
    });
    return layout;
}

std::vector<UnjumbleWord*> UnjumbleSentence::GetOrderedWords() const {
    // Sorted by slot. Two words with the same slot would leave a null entry, which the callers
    // dereference.
    std::vector<UnjumbleWord*> ordered(unjumbleWords.size());
    for (const auto& word : unjumbleWords)
        ordered[static_cast<std::size_t>(word->currentWordIndex)] = word.Get();
    return ordered;
}

void UnjumbleSentence::SetupWords(bool reposition) {
    const std::vector<UnjumbleWord*> ordered = GetOrderedWords();
    std::vector<float> widths;
    float height = 0;
    // These sizes were measured when the words were set up. The present rectangles won't do, as
    // SetPlace has stretched them to the height of the row.
    for (const UnjumbleWord* word : ordered) {
        widths.push_back(word->GetSize().x);
        height = std::max(height, word->GetSize().y);
    }
    const UnjumbleSentences::Data& data = unjumble->GetData();
    const SentenceLayout layout = LayOut(widths, height);

    const std::vector<std::string> words = sentence.Words();
    bool isInPosition = true;
    for (std::size_t i = 0; i < ordered.size(); ++i) {
        // Once a word is wrong, all after it are out of place too. For "the cat sat here", the
        // order "the cat here sat" has two words in place, and "cat the sat here" has none. Texts
        // are compared, not tiles, so either of two equal words will do.
        isInPosition = isInPosition && ordered[i]->GetWord() == words[i];
        ordered[i]->inPostion = isInPosition;
        ordered[i]->SetPlace(layout.positions[i], height, reposition);
        ordered[i]->SetDropZones(data.GetWordGap(), height + data.lineSpacing);
    }
    SetupLines(layout.lines);
}

void UnjumbleSentence::SetupLines(const std::vector<SentenceLayout::Line>& aPlaces) {
    // The lines of the first layout stay unseen until ShowLines fades them in; a line that is
    // added later has to do so at once.
    const bool isFirstLayout = lines.empty();
    while (lines.size() > aPlaces.size()) {
        lines.back().Destroy();
        lines.pop_back();
    }
    for (std::size_t i = 0; i < aPlaces.size(); ++i) {
        if (i < lines.size()) {
            lines[i].MoveTo(aPlaces[i]);
        } else {
            lines.emplace_back(linePrefab, GetObject(), unjumble->GetData(), aPlaces[i]);
            if (!isFirstLayout) lines.back().FadeIn();
        }
    }
}

// Dragging

// Words that are in place stay together: others go before a word that isn't, or after one whose follower
// isn't.
UnjumbleSentence::DropPlace UnjumbleSentence::ProcessWordDrag(const UnjumbleWord& aWord) const {
    const std::vector<UnjumbleWord*> ordered = GetOrderedWords();
    const Vec2 center = aWord.GetRect().GetScreenRect().Center();
    DropPlace place;
    for (std::size_t i = 0; i < ordered.size(); ++i) {
        const UnjumbleWord& word = *ordered[i];
        if (&word == &aWord || word.IsFixed()) continue;
        // With A and B in place and C and D not, a word can go after B, or to either side of C or
        // D, but not before B or beside A. If zones overlap, the last match counts.
        const bool isFollowerOut = i + 1 < ordered.size() && !ordered[i + 1]->inPostion;
        if (!word.inPostion && word.GetDropZone(true).Contains(center)) place = {&word, true};
        if ((!word.inPostion || isFollowerOut) && word.GetDropZone(false).Contains(center))
            place = {&word, false};
    }
    return place;
}

void UnjumbleSentence::ProcessDrag(const UnjumbleWord& aWord) {
    if (!marker) return;
    const DropPlace place = ProcessWordDrag(aWord);
    if (!place.word) return marker->Hide();
    marker->GetRect().SetPosition(place.word->GetDropZone(place.isLeft).GetPosition());
    marker->Show();
}

void UnjumbleSentence::ProcessDragEnd(UnjumbleWord& aWord) {
    if (marker) marker->Hide();
    const DropPlace place = ProcessWordDrag(aWord);
    // A miss changes no slot. The word only notes its report and glides home.
    if (!place.word) {
        aWord.fireDraggedIncorrect = true;
        return;
    }
    // Taken before the slots are renumbered, because order[i] is the old slot of the word that is
    // now in slot i: 0, 2, 1 swaps the last two of three words.
    const std::vector<UnjumbleWord*> before = GetOrderedWords();
    std::vector<UnjumbleWord*> looseWords;
    const auto isFixed = [&](int slot) { return before[static_cast<std::size_t>(slot)]->IsFixed(); };
    const std::vector<int> order = MoveWord(static_cast<int>(before.size()), isFixed, aWord.currentWordIndex,
                                            place.word->currentWordIndex, place.isLeft);
    for (std::size_t i = 0; i < order.size(); ++i) {
        UnjumbleWord* word = before[static_cast<std::size_t>(order[i])];
        word->currentWordIndex = static_cast<int>(i);
        // Noted before SetupWords overwrites inPostion, to find the words that this drop brings
        // into place. That can be several: moving B behind A in "B A C" completes all three.
        if (!word->inPostion && !word->IsFixed()) looseWords.push_back(word);
    }
    SetupWords(false);
    for (UnjumbleWord* word : looseWords) {
        if (word->inPostion) word->fireDraggedCorrect = true;
    }
    // Others may report success for the same drop. If C goes to the end of "C A B D", A and B come
    // into place, but C itself is wrong.
    if (!aWord.inPostion) aWord.fireDraggedIncorrect = true;
}

void UnjumbleSentence::DraggedCorrect(const UnjumbleWord& aWord) {
    ShowAnimation(dragCorrectAnimPrefab, aWord.GetSlotCenter());
    BoardGame::PlaySound(unjumble->soundDragEndCorrectEffect);
    unjumble->OnDragCorrect();
    // If one drop brings several words into place, only the last of them to report finds the
    // sentence solved, so the end is scheduled once.
    if (IsSolved()) CallLater("DraggedAllCorrect", solvedDelay);
}

void UnjumbleSentence::DraggedIncorrect(const UnjumbleWord& aWord) {
    ShowAnimation(dragIncorrectAnimPrefab, aWord.GetSlotCenter());
    BoardGame::PlaySound(unjumble->soundDragEndIncorrectEffect);
    unjumble->OnDragInCorrect();
}

// A word whose success is still to be reported counts as unsolved, which keeps the end from being
// scheduled before the last report.
bool UnjumbleSentence::IsSolved() const {
    return std::all_of(unjumbleWords.begin(), unjumbleWords.end(), [](const auto& word) {
        return word->IsFixed() || (word->inPostion && !word->fireDraggedCorrect);
    });
}

void UnjumbleSentence::ShowAnimation(const Template& aAnimation, Vec2 aPosition) {
    if (aAnimation) SceneObject::Copy(aAnimation, &GetObject()).GetRect().SetLocalPosition(aPosition);
}

// The end of a sentence

void UnjumbleSentence::DraggedAllCorrect() {
    // The game may have ended during the delay; then there is neither a score nor a next round.
    if (!unjumble->IsPlaying()) return;
    ShowAnimation(draggedAllCorrectAnimPrefab, {});
    BoardGame::PlaySound(unjumble->soundSuccessEffect);
    StartRoutine(Hide());
    unjumble->IncScore();
}

Routine UnjumbleSentence::Hide() {
    co_await unjumble->Wait(solvedSeconds);
    for (UnjumbleLine& line : lines) line.FadeOut();
    for (const auto& word : unjumbleWords) word->PlayEndAnim();
    // Gives the animators a frame to take up "hide". Before that, HasEnded could still be judging
    // an animation that finished earlier.
    co_await NextFrame();
    // A pause also holds back the next round, even if the words are gone by then.
    co_await Until{[this] { return !unjumble->IsPaused() && !HasNotHidedWord(); }};
    unjumble->NextRound();
}

bool UnjumbleSentence::HasNotHidedWord() const {
    return !std::all_of(unjumbleWords.begin(), unjumbleWords.end(),
                        [](const auto& word) { return HasEnded(word->GetAnimator()); });
}
