#pragma once

#include "book_runtime/text/WordTooltip.h"
#include "scene/Component.h"

class Image;
class TextLayer;

// The dotted line below a word that can be tapped for its meaning; its rectangle covers the word.
class WordTooltipTemplate : public Component {
public:
    void Describe(Fields& fields) override;

    // `aPosition` is the word's upper left corner, relative to the text's pivot.
    void Init(const WordTooltip& aTooltip, Vec2 aPosition, float aWidth, float aHeight);
    const WordTooltip& GetWordTooltip() const { return mWordTooltip; }
    const std::string& GetWord() const { return mWordTooltip.word; }

    void OnShowWordTooltip();
    void OnHideWordTooltip();
    void OnClickWord();

protected:
    void OnFrame() override;

private:
    Ref<TextLayer> mTextLayer;
    Ref<Image> mDotsImage;
    WordTooltip mWordTooltip;
};
