/*
 * Opens a link on a click of the button. The text is looked up at that moment, so it follows the
 * current translation, and then passes through ApplyFilter, the one step that the subclass
 * replaces.
 */
#include "screens/framework/links/UrlOpenPresenter.h"

#include "api/side/CustomAPI.h"
#include "base/Logging.h"
#include "base/Replace.h"
#include "base/Words.h"
#include "device/Application.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/translation/TranslationManager.h"
#include "ui/Button.h"

REGISTER_COMPONENT(UrlOpenPresenter);
REGISTER_COMPONENT(ParameterdUrlOpenPresenter);

void UrlOpenPresenter::Describe(Fields& f) {
    Component::Describe(f);
    f("translationId", translationId).Operation("OpenUrl", &UrlOpenPresenter::OpenUrl);
}

void UrlOpenPresenter::OnCreate() {
    if (auto* button = GetObject().Get<Button>()) button->onClick.Add(this, &UrlOpenPresenter::OpenUrl);
}

void UrlOpenPresenter::OpenUrl() {
    // Trimmed after the filter and before the test, as a leading blank would make the prefix check
    // fail.
    const std::string link(TrimBlanks(ApplyFilter(TranslationManager::GetTranslation(translationId))));
    // Other text is dropped silently; the log line needs an OpenAddress that succeeded.
    if (IsWebAddress(link) && Application::OpenAddress(link)) LogInfo("Opened link: " + link);
}

bool UrlOpenPresenter::IsWebAddress(std::string_view link) {
    return link.starts_with("http://") || link.starts_with("https://");
}

std::string ParameterdUrlOpenPresenter::ApplyFilter(std::string link) const {
    // A link without the placeholder passes unchanged.
    return ReplaceAll(std::move(link), "{COUNTRYCODE}", CustomAPI::country3Letter());
}
