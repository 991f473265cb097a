#include "animation/Animator.h"
#include "base/Event.h"
#include "scene/ComponentType.h"

// Answers a touch with an animation, whose clip then hands the touch to the button that starts the book.
class BookDetailsPlayAnim : public Component {
public:
    Ref<Animator> animator;
    Event<> onSubmit;

    void Describe(Fields& f) override {
        using Self = BookDetailsPlayAnim;
        Component::Describe(f);
        f("animator", animator)("onSubmit", onSubmit).Operation("StartLoad", &Self::StartLoad);
        f.Operation("SubmitPlay", &Self::SubmitPlay).Operation("OnError", &Self::OnError);
    }

    void StartLoad() {
        if (animator) animator->SetTrigger("load");
    }

    void SubmitPlay() { onSubmit(); }

    void OnError() {
        if (!animator) return;
        animator->ResetTrigger("load");
        animator->Play("PlayBook");
    }

protected:
    void OnDisable() override {
        if (animator) animator->ResetTrigger("load");
    }
};

REGISTER_COMPONENT(BookDetailsPlayAnim);
