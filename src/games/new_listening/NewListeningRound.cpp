/*
 * Builds one round from the data and plays it as a single routine. Init adds the layout, the
 * background and the options in the order shown, and then sizes them; Show activates the object
 * and starts Run. Run brings in the options, lets them be clicked, plays the sound and then waits
 * for mIsAnswered, which OnAnswerSelected sets. After that it hides everything and asks the game
 * for the next round. Waits go through the game, and clicks are ignored while it is paused.
 */
#include "games/new_listening/NewListeningRound.h"

#include <numeric>

#include "animation/Animator.h"
#include "base/Shuffle.h"
#include "book_runtime/player/AudioEffect.h"
#include "book_runtime/screen_fit/UIScaler.h"
#include "draw/Image.h"
#include "games/common/GameData.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/Button.h"
#include "ui/GridLayout.h"
#include "ui/LineLayout.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(NewListeningRound);

namespace {

constexpr Vec2 roomWithoutScaler{1600, 720};

void SetTrigger(const Ref<Animator>& aAnimator, const std::string& aName) {
    if (aAnimator) aAnimator->SetTrigger(aName);
}

}  // namespace

void NewListeningRound::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("content", mContent)("options", mItemRoot)("contentImage", mContentImage)("contentAnimator",
                                                                                     mContentAnimator);
    fields("playButton", mButtonPlayAudio)("playButtonAnimator", mButtonAnimator)("roundSound",
                                                                                  mSoundCurrentRound);
    fields.Operation("OnButtonPlayAudioClicked", &NewListeningRound::OnButtonPlayAudioClicked);
}

// Setting up

void NewListeningRound::Init(NewListening& aGame, int aIndex) {
    mGame = &aGame;
    mIndex = aIndex;
    const Data::Round& round = aGame.GetData().rounds[static_cast<std::size_t>(aIndex)];
    LoadClipToEffect(aGame.GetContent().GetAudioClip(round.soundRes), mSoundCurrentRound.Get());
    AddLayout();
    AddContentPicture();

    // Positions are shuffled instead of the options, because correctanswer refers to the order in
    // the data. With order 2, 0, 1 and correct answer 0, the right option is shown at position 1,
    // and that is what mCorrectAnswerIndex keeps.
    std::vector<int> order(round.options.size());
    std::iota(order.begin(), order.end(), 0);
    if (aGame.GetData().randomize) Shuffle(order);
    // Stays -1 if no option has the number given in the data; then no choice matches it.
    mCorrectAnswerIndex = -1;
    for (int i = 0; i < std::ssize(order); ++i) {
        const int option = order[static_cast<std::size_t>(i)];
        if (option == round.correctanswer) mCorrectAnswerIndex = i;
        LoadOption(round.options[static_cast<std::size_t>(option)], option + 1);
    }
    // Has to come last, as the size depends on how many items were added.
    CalculateSize();
}

void NewListeningRound::AddLayout() {
    const Data& data = mGame->GetData();
    if (data.Shows(Data::Type::ImageAndText)) {
        auto& grid = mItemRoot->Add<GridLayout>();
        grid.SetSpacing({data.contentSpacingX, data.contentSpacingY});
        grid.SetConstraint(GridLayout::Constraint::FixedColumns);
        // GetSize counts its rows for two columns too, so both have to change together.
        grid.SetConstraintCount(2);
        grid.SetAlign(Align::MiddleCenter);
        return;
    }
    LineLayout* line = nullptr;
    if (data.Shows(Data::Type::Image)) line = &mItemRoot->Add<HorizontalLayout>();
    if (data.Shows(Data::Type::Text)) line = &mItemRoot->Add<VerticalLayout>();
    // An unknown type gets no layout component, and its options stay where the template puts them.
    if (!line) return;
    line->SetSpacing(data.Shows(Data::Type::Image) ? data.contentSpacingX : data.contentSpacingY);
    line->SetExpandingWidth(true);
    line->SetExpandingHeight(true);
    line->SetAlign(Align::MiddleCenter);
}

void NewListeningRound::AddContentPicture() {
    if (!mContentImage) return;
    const Data& data = mGame->GetData();
    const GamePicture& picture = data.contentBg;
    auto sprite = LoadTextureToSprite(mGame->GetContent().GetTexture(picture.resource), 1, picture.borderX,
                                      picture.borderY);
    // Without a texture the whole picture object is switched off, so the template's own picture
    // doesn't show instead.
    mContentImage->GetObject().SetActive(sprite != nullptr);
    if (!sprite) return;
    mContentImage->SetSprite(std::move(sprite));
    mContentImage->SetColor(picture.color);
    // These numbers are mapped one by one, while the type of the text box is cast to Image::Type
    // directly. Any other number keeps the type of the template.
    if (picture.type == 0) mContentImage->SetType(Image::Type::Simple);
    if (picture.type == 1) mContentImage->SetType(Image::Type::Tiled);
    if (picture.type == 2) mContentImage->SetType(Image::Type::Sliced);
    const Vec2 padding{data.contentPaddingX, data.contentPaddingY};
    // The signs are the reverse of those in SetTextPadding: here the picture reaches beyond the
    // content by the padding, there the text is drawn in.
    mContentImage->GetRect().SetOffsets(-padding, padding);
}

void NewListeningRound::LoadOption(const Data::Option& aOption, int aNumber) {
    const Data& data = mGame->GetData();
    SceneObject& object = SceneObject::Copy(mGame->GetItemPrefab(), mItemRoot.Get());
    // Numbered by the place in the data, from 1, so the name stays the same however the options
    // were shuffled.
    object.SetName("Item" + std::to_string(aNumber));
    object.SetActive(true);
    auto* item = object.Get<ItemNewListening>();
    item->EventClicked.Add(this, &NewListeningRound::OnAnswerSelected);
    const auto texture = mGame->GetContent().GetTexture(aOption.imgRes);
    // A picture without a texture is disabled, so that an option doesn't show the template's
    // image.
    if (item->GetImage()) item->GetImage()->SetEnabled(texture != nullptr);
    if (!data.Shows(Data::Type::Text) && item->GetImage() && texture) {
        item->GetImage()->SetSprite(LoadTextureToSprite(texture));
        item->GetImage()->SetType(Image::Type::Simple);
        item->GetImage()->SetColor(aOption.imgColor);
    }
    if (!data.Shows(Data::Type::Image) && item->GetText()) LoadText(*item, aOption.text);
    item->AdjustResult({data.feedbackPosX, data.feedbackPosY}, data.feedbackScale);
    mItems.emplace_back(item);
}

void NewListeningRound::LoadText(ItemNewListening& aItem, const std::string& aText) const {
    const Data& data = mGame->GetData();
    // Starts from the template's style, so that whatever isn't set below stays as designed.
    TextStyle style = aItem.GetText()->GetStyle();
    style.font = FindGameFont(data.textFont);
    style.size = style.maxSize = static_cast<float>(data.textFontSize);
    style.align = ToAlign(data.textAlignment);
    aItem.GetText()->SetStyle(style);
    aItem.GetText()->SetColor(data.textColor);
    aItem.GetText()->SetText(aText);
    aItem.ShowGroundFor(data.textColor);

    Image* box = aItem.GetTextBox();
    if (!box) return;
    auto sprite = LoadTextureToSprite(mGame->GetContent().GetTexture(data.textBg.resource), 1,
                                      data.textBg.borderX, data.textBg.borderY);
    box->SetEnabled(sprite != nullptr);
    // Without a box picture the padding isn't applied either, and the text keeps the template's
    // offsets.
    if (!sprite) return;
    box->SetSprite(std::move(sprite));
    box->SetRadius(0);
    box->SetColor(data.textBg.color);
    // Checked before the cast; a number outside 0 to 3 leaves the template's type in place.
    if (data.textBg.type >= 0 && data.textBg.type <= 3)
        box->SetType(static_cast<Image::Type>(data.textBg.type));
    aItem.SetTextPadding({data.textBgPaddingX, data.textBgPaddingY});
}

// The options stand where the book wants them, as far as they and the button above them are whole there.
void NewListeningRound::CalculateSize() {
    const Data& data = mGame->GetData();
    const Vec2 room = mGame->GetRoom(roomWithoutScaler);
    const RectTransform* button = mButtonAnimator ? &mButtonAnimator->GetRect() : nullptr;
    // The space that the button takes above the content. It is kept free both in the size and in
    // the highest position.
    const float above = button ? button->GetAnchoredPosition().y + button->GetHeight() : 0;
    const int count = static_cast<int>(mItems.size());
    const Vec2 size = data.GetSize(count, {room.x, room.y - above});
    // In a room 720 high, a content of 400 with 100 above it may go from -160, where it touches
    // the bottom, up to 60, where the button touches the top. A wanted position of 200 becomes 60.
    const float lowest = (size.y - room.y) / 2;
    // std::clamp needs bounds in order. When the content fills the height left to it both bounds
    // meet, and rounding could otherwise turn them around.
    const float highest = std::max(-lowest - above, lowest);
    mContent->GetRect().SetSize(size);
    mContent->GetRect().SetAnchoredPosition({0, std::clamp(data.contentPositionY, lowest, highest)});
    if (auto* grid = mItemRoot->Get<GridLayout>()) {
        const auto rows = static_cast<float>((count + 1) / 2);
        // Undoes the sum in GetSize: 5 options at 1768 by 850 with spacings of 20 get cells of 874
        // by 270 again, and smaller ones if the room cut the size. The lower limit of one row
        // prevents a division by zero without items.
        grid->SetCellSize({(size.x - data.contentSpacingX) / 2,
                           (size.y - data.contentSpacingY * (rows - 1)) / std::max(rows, 1.0f)});
    }
}

// Playing

void NewListeningRound::Show(bool) {
    GetObject().SetActive(true);
    if (UIScaler::Instance) UIScaler::Instance->ManualRefresh();
    StartRoutine(Run());
}

Routine NewListeningRound::Run() {
    const Data& data = mGame->GetData();
    SetTrigger(mContentAnimator, "show");
    SetTrigger(mButtonAnimator, "show");
    for (const auto& item : mItems) {
        co_await mGame->Wait(data.animdelay);
        // Measured again for each option, so that a change of the room or of the button's place
        // since Init is taken in.
        CalculateSize();
        item->SetTrigger("show");
        mGame->PlayItemSound(true);
    }
    // With 3 options and a delay of 0.2 they appear at 0.2, 0.4 and 0.6 seconds, and at 0.8 they
    // can be clicked and the sound starts.
    co_await mGame->Wait(data.animdelay);
    SetInteractable(true);
    OnButtonPlayAudioClicked();

    // There is no time limit: the round stays here until an option is chosen.
    co_await Until{[this] { return mIsAnswered; }};
    co_await mGame->Wait(data.answerdelay);
    SetTrigger(mButtonAnimator, "hide");
    for (const auto& item : mItems) item->HideResult();
    for (const auto& item : mItems) {
        co_await mGame->Wait(data.animdelay);
        item->SetTrigger("hide");
        mGame->PlayItemSound(false);
    }
    co_await mGame->Wait(data.animdelay);
    SetTrigger(mContentAnimator, "hide");
    co_await mGame->Wait(data.animdelay);
    mGame->NextRound();
}

void NewListeningRound::SetInteractable(bool isInteractable) {
    for (const auto& item : mItems) item->SetInteractable(isInteractable);
}

void NewListeningRound::OnButtonPlayAudioClicked() {
    if (!mGame->IsPaused() && mSoundCurrentRound && mSoundCurrentRound->HasClip()) mSoundCurrentRound->Play();
}

void NewListeningRound::OnAnswerSelected(ItemNewListening* aItem) {
    // The first answer is the only one that counts. Nothing here sets mIsAnswered back, so a round
    // object takes one answer in its life.
    if (mIsAnswered || mGame->IsPaused()) return;
    mIsAnswered = true;
    SetInteractable(false);
    if (mButtonPlayAudio) mButtonPlayAudio->SetInteractable(false);
    // The position in the order shown, comparable with mCorrectAnswerIndex but not with
    // correctanswer of the data.
    const auto chosen = std::find(mItems.begin(), mItems.end(), aItem) - mItems.begin();
    const bool isRight = chosen == mCorrectAnswerIndex;
    aItem->ShowResult(isRight);
    mGame->OnAnswerSelected(mIndex, isRight);
}
