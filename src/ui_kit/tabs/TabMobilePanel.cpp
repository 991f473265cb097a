/*
 * Plays the opening or closing state of an animator, unless `mOpened` says it is already there.
 * The animation reports back through the operations described here.
 */
#include "ui_kit/tabs/TabMobilePanel.h"

#include "animation/Animator.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(TabMobilePanel);
REGISTER_COMPONENT(TabMobileHamburger);

void AnimatedOpening::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Value("opened", &AnimatedOpening::IsOpened)
        .Operation("Open", &AnimatedOpening::Open)
        .Operation("Close", &AnimatedOpening::Close)
        .Operation("SetOpened", &AnimatedOpening::SetOpened)
        .Operation("SetClosed", &AnimatedOpening::SetClosed);
}

// `mOpened` is not changed here: while the opening clip runs, `IsOpened` is still false.
void AnimatedOpening::Open() {
    if (!mOpened) Play(mOpenState);
}

void AnimatedOpening::Close() {
    if (mOpened) Play(mCloseState);
}

void AnimatedOpening::Play(const char* state) {
    if (auto* animator = GetObject().Get<Animator>()) animator->Play(state);
}
