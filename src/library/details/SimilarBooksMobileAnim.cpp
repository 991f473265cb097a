/*
 * Plays the opening or closing state of the Animator on its own object, guarded by a flag that
 * Open and Close read but leave to SetOpened and SetClosed to change.
 */
#include "animation/Animator.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

// Slides the similar books in and out on phones. Its clips tell when they have arrived.
class SimilarBooksMobileAnim : public Component {
public:
    void Describe(Fields& f) override {
        using Self = SimilarBooksMobileAnim;
        Component::Describe(f);
        f.Value("opened", &Self::IsOpened).Operation("Open", &Self::Open).Operation("Close", &Self::Close);
        f.Operation("SetOpened", &Self::SetOpened).Operation("SetClosed", &Self::SetClosed);
    }

    bool IsOpened() const { return mIsOpened; }
    void SetOpened() { mIsOpened = true; }
    void SetClosed() { mIsOpened = false; }

    void Open() {
        if (!mIsOpened) Play("SimilarBooksMobileOpen");
    }
    // While the opening clip is still running the flag is false, so closing does nothing until
    // SetOpened has been called.
    void Close() {
        if (mIsOpened) Play("SimilarBooksMobileClose");
    }

protected:
    // Without this, a panel disabled while open would ignore the next Open.
    void OnDisable() override { SetClosed(); }  // as its animator is

private:
    void Play(const std::string& state) {
        if (auto* animator = GetObject().Get<Animator>()) animator->Play(state);
    }

    bool mIsOpened = false;
};

REGISTER_COMPONENT(SimilarBooksMobileAnim);
