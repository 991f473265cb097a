/*
 * Shows a single picture, plain or with a border, or plays frames cut from a sheet. Load reads the
 * settings and requests the first resource; the answer passes through ShowTexture, which makes the
 * sprites, and ends in LoadFinished. While the page plays, OnFrame moves mFrameIndex on when
 * mNextFrameTime is reached, and SetCurrentImage puts that frame on the image. Painting also goes
 * through ShowTexture when it swaps the picture, so the frames are cut again from the new one.
 */
#include "book_runtime/layers/ImageLayer.h"

#include "base/Clock.h"
#include "book_runtime/player/Page.h"
#include "draw/Image.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(ImageLayer);

using Xml::VariableType;

namespace {

// Frames come round again after the last one of the sheet. A damaged count must not fill the memory.
constexpr int mostFrames = 4096;

}  // namespace

void ImageLayer::Describe(Fields& fields) {
    Layer::Describe(fields);
    fields.Value("isPlaying", &ImageLayer::IsPlaying)
        .Value("frameIndex", &ImageLayer::GetFrameIndex)
        .Operation("Play", &ImageLayer::Play)
        .Operation("Pause", &ImageLayer::Pause)
        .Operation("Stop", &ImageLayer::Stop);
}

void ImageLayer::OnCreate() {
    Layer::OnCreate();
    mImage = GetObject().Get<Image>();
}

// Loading

void ImageLayer::Load(Page* aPage, std::shared_ptr<Xml::Layer> aData) {
    Layer::Load(aPage, std::move(aData));
    mFrameIndex = 0;
    mImageType = static_cast<ImageType>(mData->GetVariable<int>("type"));
    SetColor(mData->GetVariable<Color>("color"));
    mAutoPlay = mData->GetVariable<bool>("autoplay");
    mIsLooping = mData->GetVariable<bool>("loop");
    // The value is the seconds a frame stays, not a rate: 0.5 shows two frames a second. The
    // longer name wins when the record has both.
    const char* speed = mData->HasVariable("image_anim_speed") ? "image_anim_speed" : "speed";
    mSwitchingTimeInSeconds = mData->GetVariable<float>(speed);
    mBorder = {static_cast<float>(mData->GetVariable<int>("borderx")),
               static_cast<float>(mData->GetVariable<int>("bordery"))};

    // Connected before the picture is requested. The handlers cope with a sheet that is not there
    // yet, because SetCurrentImage ignores an index without a frame.
    aPage->EventPagePlay.Add(this, &ImageLayer::OnPagePlay);
    aPage->EventPageStop.Add(this, &ImageLayer::Stop);
    aPage->EventPagePause.Add(this, &ImageLayer::OnPagePaused);
    aPage->EventPageResume.Add(this, &ImageLayer::OnPageResumed);
    if (mData->resources.empty()) return LoadFinished();
    LoadResource(mData->resources.front(), 0);
}

void ImageLayer::LoadResource(const std::string& aGuid, int) {
    mIsLoading = true;
    mIsLoaded = false;
    LoadPicture(aGuid, [this](std::shared_ptr<::Texture> texture) { OnImageLoaded(std::move(texture)); });
}

void ImageLayer::OnImageLoaded(std::shared_ptr<::Texture> aTexture) {
    ShowTexture(std::move(aTexture));
    if (mTexture && mImage) OnResourceLoaded();
    // This layer does not load through LoadAllResources, so no count ends the loading and it is
    // finished here. That also happens without a picture, so those who wait for EventLoaded are
    // not left waiting.
    LoadFinished();
}

void ImageLayer::ShowTexture(std::shared_ptr<::Texture> aTexture) {
    mTexture = std::move(aTexture);
    // The old frames belong to the previous picture and must go even if no new one came.
    mSprites.clear();
    if (!mImage) return;
    if (!mTexture) return mImage->SetSprite(nullptr);
    const Margins border{mBorder.x, mBorder.x, mBorder.y, mBorder.y};
    // Only sliced and tiled pictures get the border; the other types ignore a border in the
    // record.
    mImage->SetSprite(Sprite::Create(mTexture, mTexture->GetRect(), HasBorder() ? border : Margins()));
    ApplyDrawingType();
    if (mImageType == ImageType::AnimatedAtlas) CutSheet();
    // A list has a single frame here, the whole picture.
    if (mImageType == ImageType::AnimatedList) mSprites = {mImage->GetSprite()};
}

// Frames stand in the sheet as words do on a page.
void ImageLayer::CutSheet() {
    // A value of 0 counts as not given and is replaced. If all three values read 0, the sheet is
    // cut into 2 by 2 with 4 frames.
    const auto read = [this](const char* name, const char* olderName, int substitute) {
        const int value = mData->GetVariable<int>(mData->HasVariable(name) ? name : olderName);
        return value == 0 ? substitute : value;
    };
    // At least 1, since rows and columns are divisors below and the record may hold a negative
    // number.
    const int rows = std::max(read("texturerows", "texture_rows", 2), 1);
    const int columns = std::max(read("texturecols", "texture_cols", 2), 1);
    const int count = std::min(read("framecount", "frame_count", 4), mostFrames);
    // Whole pixels only: a sheet 100 wide with 3 columns has frames of 33, and the last pixel
    // column is left out.
    const int width = mTexture->GetWidth() / columns;
    const int height = mTexture->GetHeight() / rows;
    for (int i = 0; i < count; ++i) {
        const int column = i % columns;
        // With 4 columns and 2 rows, frame 5 is in column 1 of row 1. Frame 9 is past the sheet
        // and comes round to column 1 of row 0. Rows count from the top but the rect from the
        // bottom, so row 0 gets the larger y.
        const int row = i / columns % rows;
        const Rect frame{static_cast<float>(column * width), static_cast<float>((rows - 1 - row) * height),
                         static_cast<float>(width), static_cast<float>(height)};
        mSprites.push_back(Sprite::Create(mTexture, frame));
    }
    // With a count below 1 nothing was cut, and the whole sheet stays on the image.
    if (!mSprites.empty()) mImage->SetSprite(mSprites.front());
}

void ImageLayer::LoadFinished() {
    Layer::LoadFinished();
    if (IsAnimated()) {
        SetCurrentImage();
        // A time of 0 in the record becomes 0.05, so a sheet does not change its picture on each
        // frame drawn.
        mSwitchingTimeInSeconds = std::clamp(mSwitchingTimeInSeconds, 0.05f, 99.0f);
    }
    if (mImage) mImage->SetEnabled(mImage->GetSprite() != nullptr);
}

void ImageLayer::ReloadImageList(std::vector<std::string> aGuids) {
    mData->resources = std::move(aGuids);
    mSprites.clear();
    if (mData->resources.empty()) return LoadFinished();
    // Set back before the request, because the answer may come at once and shows the frame at this
    // index. Only the first guid is loaded; the others just stand in the record.
    mFrameIndex = 0;
    LoadResource(mData->resources.front(), 0);
}

// Look

void ImageLayer::ResetTransform() {
    Layer::ResetTransform();
    if (mImage) mImage->SetEnabled(mImage->GetSprite() != nullptr);
}

Color ImageLayer::GetColor() const { return mImage ? mImage->GetColor() : Color{1, 1, 1, 0}; }

void ImageLayer::SetColor(Color aColor) {
    if (mImage) mImage->SetColor(aColor);
}

bool ImageLayer::IsAnimated() const {
    return mImageType == ImageType::AnimatedAtlas || mImageType == ImageType::AnimatedList;
}
bool ImageLayer::HasBorder() const {
    return mImageType == ImageType::Sliced || mImageType == ImageType::Tiled;
}

Vec2 ImageLayer::GetDefaultSize() const {
    // The size of one frame, not of the sheet: 400 by 200 with 4 columns and 2 rows gives 100 by
    // 100. It is zero until the frames are cut.
    if (IsAnimated()) return mSprites.empty() ? Vec2() : mSprites.front()->rect.Size();
    return mTexture ? mTexture->GetRect().Size() : Vec2();
}

void ImageLayer::ResizeToTexture() {
    mData->size = GetDefaultSize();
    SetSize(mData->size);
}

void ImageLayer::ReadBorder() {
    mBorder = {static_cast<float>(GetVariableValue<int>(VariableType::BorderX)),
               static_cast<float>(GetVariableValue<int>(VariableType::BorderY))};
}

void ImageLayer::ApplyDrawingType() {
    if (!mImage) return;
    mImage->SetType(mImageType == ImageType::Sliced  ? Image::Type::Sliced
                    : mImageType == ImageType::Tiled ? Image::Type::Tiled
                                                     : Image::Type::Simple);
}

void ImageLayer::AdjustSpriteBorders() {
    if (!mTexture || !mImage) return;
    if (!HasBorder()) return mImage->SetSprite(Sprite::Create(mTexture));
    if (!mImage->GetSprite()) return;
    const Vec2 size = mImage->GetSprite()->rect.Size();
    // A border is given to a sprite when it is made, so a changed one needs a new sprite. The size
    // is taken from the sprite on show.
    mImage->SetSprite(
        Sprite::Create(mTexture, {0, 0, size.x, size.y}, {mBorder.x, mBorder.x, mBorder.y, mBorder.y}));
}

void ImageLayer::UpdateFromVariable(VariableType aType) {
    Layer::UpdateFromVariable(aType);
    switch (aType) {
        case VariableType::Autoplay:
            mAutoPlay = GetVariableValue<bool>(aType);
            break;
        case VariableType::Loop:
            mIsLooping = GetVariableValue<bool>(aType);
            break;
        case VariableType::Speed:
            mSwitchingTimeInSeconds = GetVariableValue<float>(aType);
            break;
        case VariableType::ImageType:
            // Set before the two calls below, which both choose by the type.
            mImageType = static_cast<ImageType>(GetVariableValue<int>(aType));
            ApplyDrawingType();
            AdjustSpriteBorders();
            break;
        case VariableType::BorderX:
        case VariableType::BorderY:
            ReadBorder();
            AdjustSpriteBorders();
            break;
        default:
            break;
    }
}

// Frames

void ImageLayer::OnFrame() {
    Layer::OnFrame();
    const Page* page = GetPage();
    if (mImageType == ImageType::Normal || !page || !page->IsPlaying() || page->IsPaused() || !mIsPlaying)
        return;
    if (Clock::GetTime() < mNextFrameTime) return;
    ChangePicture();
    // Counts from now, not from the time that was due, so a late change is not caught up: with 0.5
    // seconds, a change at 10.1 puts the next at 10.6 or later.
    mNextFrameTime = Clock::GetTime() + mSwitchingTimeInSeconds;
}

bool ImageLayer::IsLoopNeeded() const { return IsAnimated() && mFrameIndex >= GetFrameCount(); }

void ImageLayer::ChangePicture() {
    // Without frames the index would count as past the end at once, and BeforeLoop would be sent
    // before there is anything to loop.
    if (!IsInitialized()) return;
    ++mFrameIndex;
    // With 4 frames the index goes from 3 to 4, which is past the end. A looping sheet then goes
    // on with 0; another one goes back to 3 and holds its last frame.
    if (IsLoopNeeded()) {
        if (mIsLooping) BeforeLoop(this);
        mFrameIndex = mIsLooping ? 0 : mFrameIndex - 1;
    }
    SetCurrentImage();
}

void ImageLayer::SetCurrentImage() {
    if (!IsAnimated() || !mImage || mFrameIndex >= GetFrameCount()) return;
    mImage->SetSprite(mSprites[static_cast<std::size_t>(mFrameIndex)]);
}

void ImageLayer::SetFrameIndex(int aIndex) {
    mFrameIndex = aIndex;
    SetCurrentImage();
}

void ImageLayer::Play() {
    // Listeners are called before the flag changes, so they still see whether the layer was
    // already playing.
    BeforePlay(this);
    mIsPlaying = true;
    // A sheet that plays once and stands on its last frame would have nothing left to show, so it
    // starts over. Anywhere else it goes on from where it is.
    if (!mIsLooping && mFrameIndex >= GetFrameCount() - 1) SetFrameIndex(0);
}

void ImageLayer::Pause() {
    mIsPlaying = false;
    AfterPause(this);
}

void ImageLayer::Stop() {
    mIsPlaying = false;
    SetFrameIndex(0);
    AfterStop(this);
}

void ImageLayer::OnPagePlay() {
    if (mAutoPlay) Play();
}

void ImageLayer::OnPageResumed() {
    // Pausing the page leaves mIsPlaying as it was, and OnFrame holds the frames meanwhile. So a
    // layer that was paused by itself stays paused here, and one that was playing announces
    // BeforePlay again.
    if (mIsPlaying) Play();
}

// Painting

bool ImageLayer::GenerateTextureClone() {
    if (!mTexture || mTextureClone) return false;
    // mTextureClone takes the untouched picture, and the copy becomes mTexture, the one that is
    // painted on. A second call does nothing while a clone is kept, or the painted picture would
    // replace the untouched one.
    mTextureClone = mTexture;
    ShowTexture(mTextureClone->Copy());
    return true;
}

void ImageLayer::ResetTexture(bool aDestroy) {
    if (!mTexture || !mTextureClone) return;
    if (aDestroy) {
        // Puts the untouched picture back on show and empties mTextureClone, so that
        // GenerateTextureClone can make a new copy later.
        ShowTexture(std::exchange(mTextureClone, nullptr));
    } else {
        // The layer keeps its own copy and only gets the old pixels back, ready for more painting.
        mTexture->EditPixels() = mTextureClone->GetPixels();
    }
}
