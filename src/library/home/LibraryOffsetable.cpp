/*
 * Keeps one flag between a request and the frame that serves it. Several requests before that
 * frame cost a single move, and the offset is read when the move is made, not when it is asked
 * for.
 */
#include "scene/ComponentType.h"
#include "screens/framework/presenters/ValuePresenters.h"
#include "ui/RectTransform.h"

namespace {

// Moves rectangles sideways to a bound place, in the frame after it is asked to.
class LibraryOffsetable : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("offsetTargets", mTargets)("offsetPresenter", mOffset)("forceUpdate", mIsDue);
        f.Operation("ForceUpdate", &LibraryOffsetable::ForceUpdate);
    }

private:
    void ForceUpdate() { mIsDue = true; }

    void OnFrame() override {
        // The flag is cleared before the presenter is tested, so a request made while none is
        // bound is dropped and not kept for later.
        if (!std::exchange(mIsDue, false) || !mOffset) return;
        for (const auto& target : mTargets) {
            if (target) target->SetAnchoredPosition({mOffset->GetValue(), target->GetAnchoredPosition().y});
        }
    }

    std::vector<Ref<RectTransform>> mTargets;
    Ref<FloatPresenter> mOffset;
    bool mIsDue = false;
};

REGISTER_COMPONENT(LibraryOffsetable);

}  // namespace
