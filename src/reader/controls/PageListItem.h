#pragma once

#include "base/Color.h"
#include "draw/Sprite.h"
#include "scene/Component.h"

class Button;
class Image;
class Text;

// The button of one page in the list of pages. It shows the page's number; that of a game shows a picture
// instead, unless its page is open.
class PageListItem : public Component {
public:
    using Callback = Event<int>;

    void Describe(Fields& fields) override;

    void Setup(int aIndex, bool aInteractable);
    void OnPageLoaded(int aIndex);
    Callback EventClicked;  // with the page's index

    bool mIsVoiceRecordingEnabled = true;

private:
    struct Colors {
        Color imageNormal;
        Color imageActive;
        Color textNormal;
        Color textActive;

        void Describe(Fields& fields);
    };

    void OnCreate() override;

    Ref<Button> mButton;
    Ref<Image> mImage;
    Ref<Image> mIcon;
    Ref<Text> mText;
    Colors mColors{{1, 1, 1, 1}, {0, 0, 1, 1}, {0, 0, 1, 1}, {1, 1, 1, 1}};
    Colors mGameColors{{1, 1, 1, 1}, {1, 0, 0, 1}, {1, 0, 0, 1}, {1, 1, 1, 1}};
    std::shared_ptr<Sprite> mGameSprite;
    std::shared_ptr<Sprite> mVoiceRecordingSprite;
    std::shared_ptr<Sprite> mInactiveVoiceRecordingSprite;
    int mPageIndex = 0;
    bool mIsInteractable = true;
    bool mIsGame = false;
    bool mIsVoiceRecording = false;
};
