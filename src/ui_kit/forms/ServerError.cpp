/*
 * Passes the server's refusal to a label that can show it. One message and its type are kept for
 * the whole program: a new one is offered to the enabled labels in turn, and a label enabled later
 * asks for it itself. The first label of the matching type takes the text and leaves the store
 * empty.
 */
#include "ui_kit/forms/ServerError.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/submission/ProcessSubmit.h"
#include "text/Text.h"
#include "ui/LayoutElement.h"

REGISTER_COMPONENT(ServerError);

namespace {

std::string thisError;
ServerError::ErrorType thisErrorType{};
std::vector<Ref<ServerError>> shownLabels;

}  // namespace

void ServerError::Describe(Fields& f) {
    Component::Describe(f);
    f("errorText", mErrorText)("root", mRoot)("displayedErrorType", mDisplayedErrorType);
    f.Operation("SetErrorText", &ServerError::SetErrorText);
    f.Operation("ClearErrorText", &ServerError::ClearErrorText);
}

void ServerError::Set(std::string text, ErrorType type) {
    thisError = std::move(text);
    thisErrorType = type;
    // Walks a copy, because showing or hiding a root can enable or disable labels, which changes
    // the list itself.
    for (const auto& label : std::vector(shownLabels)) label->SetErrorText();
}

const std::string& ServerError::Get() { return thisError; }

void ServerError::SetErrorText() {
    // The exchange empties the store, so a message is shown once; a second label of the same type
    // then gets an empty text and hides.
    if (mDisplayedErrorType == thisErrorType) Show(std::exchange(thisError, ""));
}

void ServerError::Show(const std::string& text) {
    if (mErrorText) {
        mErrorText->SetEnabled(true);
        mErrorText->SetText(text);
    }
    if (mRoot) mRoot->SetActive(!text.empty());
    // Without a message it leaves no gap in its form.
    if (auto* element = GetObject().Get<LayoutElement>()) element->SetIgnoringLayout(text.empty());
}

// What was wrong with the last try may be right in this one.
void ServerError::OnCreate() { ProcessSubmit::EventSubmitting.Add(this, &ServerError::ClearErrorText); }

void ServerError::OnEnable() {
    shownLabels.emplace_back(this);
    // Must come before the kept message is asked for: if that is of another type, the label would
    // otherwise still show its old text.
    ClearErrorText();
    SetErrorText();
}

void ServerError::OnDisable() { std::erase(shownLabels, Ref<ServerError>(this)); }
