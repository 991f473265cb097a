#pragma once

#include "scene/Component.h"

class Animator;
class StringPresenter;

// One card that pops up.
class NotificationPopup : public Component {
public:
    static inline Event<const std::string&, bool> onCloseClicked;  // the card's guid, and whether by hand

    Ref<SceneObject> interactionBlocker;  // covers the card while it leaves
    Ref<StringPresenter> guidPresenter;
    Ref<StringPresenter> linkPresenter;
    Ref<Animator> animator;

    void Describe(Fields& f) override;

    bool IsHidden() const { return hidden; }
    std::string GetGuid() const;

    void Open();  // closes it, and opens what it tells of; the card without a link asks for a child
    void OnCloseClicked();
    void Hide() { Play("hide", true); }
    void Reset() { Play("show", false); }
    void TabReset() { Play("idle", false); }

protected:
    void OnEnable() override;

private:
    void Close();
    void Play(std::string_view state, bool isHidden);

    bool hidden = false;
};
