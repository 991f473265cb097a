/*
 * Lets the reader choose between reading a book and listening to it. The toggle picks which of the
 * two play buttons is active. `OnPresenterScreenLoaded` must run for each book shown: it looks the
 * book up in the local table, starts again in reading mode and offers the toggle only where there
 * is a soundtrack.
 */
#include "data_model/catalogue/Book.h"
#include "local_db/LocalData.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/presenters/ValuePresenters.h"
#include "ui/Toggle.h"

// The headphones of a book with a soundtrack: while they are on, Listen stands in the place of Read.
class AudioBookStateManager : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("bookIdPresenter", bookIdPresenter)("audioBookToggle", audioBookToggle);
        f("originalPlayButton", originalPlayButton)("audioBookPlayButton", audioBookPlayButton);
        f("audioBookToggleHolder", audioBookToggleHolder);
        f.Operation("OnPresenterScreenLoaded", &AudioBookStateManager::OnPresenterScreenLoaded);
    }

protected:
    void OnCreate() override {
        audioBookToggle->onValueChanged.Add(this, &AudioBookStateManager::SetAudioBookMode);
    }

private:
    void OnPresenterScreenLoaded() {
        const auto book = LocalData::bookTable().GetById(bookIdPresenter->GetValue());
        // A book that isn't in the table counts as one without a soundtrack, as does a missing or
        // empty address.
        const bool bookHasAudio = book && !book->soundTrackUrl.value_or("").empty();
        // Set silently, the toggle doesn't call its listener, so the buttons are put right by the
        // direct call that follows.
        audioBookToggle->SetOnSilently(false);
        SetAudioBookMode(false);
        audioBookToggleHolder->SetActive(bookHasAudio);
    }

    void SetAudioBookMode(bool isOn) {
        audioBookPlayButton->SetActive(isOn);
        if (originalPlayButton) originalPlayButton->SetActive(!isOn);
    }

    Ref<StringPresenter> bookIdPresenter;
    Ref<Toggle> audioBookToggle;
    Ref<SceneObject> originalPlayButton;
    Ref<SceneObject> audioBookPlayButton;
    Ref<SceneObject> audioBookToggleHolder;
};

REGISTER_COMPONENT(AudioBookStateManager);
