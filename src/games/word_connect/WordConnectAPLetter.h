#pragma once

#include "scene/Component.h"

class Animator;
class Image;
class Text;
struct WordConnectData;

// A slot of the answer. Its animator shows the empty or the filled look.
class WordConnectAPLetter : public Component {
public:
    void Describe(Fields& fields) override;

    void Init(const WordConnectData& aData);
    void Show();
    void OnDragStart(char16_t aLetter);
    void OnDragEndSuccess();
    void OnDragEndFail();
    const Ref<Animator>& GetAnimator() const { return animator; }

private:
    void SetBools(bool isDragStart, bool isDragEndSuccess, bool isDragEndFail);

    Ref<Animator> animator;
    Ref<Image> bgActive;
    Ref<Text> textActive;
    Ref<Image> bgInactive;
};
