// The choice of the app's language, at the first start and from the settings.
#include <algorithm>

#include "api/side/RegionProvider.h"
#include "app/start/FirstScreenDispatcher.h"
#include "base/Logging.h"
#include "base/Preferences.h"
#include "local_db/DatabaseTables.h"
#include "local_db/LocalData.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/framework/submission/IProcess.h"
#include "screens/framework/translation/TranslationManager.h"
#include "screens/models/pickers/LanguagePickerItems.h"
#include "screens/models/settings/SettingsParameters.h"

using Translations::Lang;

namespace ScreenModel {

// Carries a picked language through to the next screen. Where success leads depends on which of
// the two queries below started it.
struct LanguagePickerRequest : UIModelOf<LanguagePickerRequest, IProcess> {
    enum class PickerType { Onboarding, Dashboard };

    // PickLanguage sets this right after creating the request and before anything is reported,
    // because OnSuccess chooses the screen by it.
    PickerType pickerType = PickerType::Onboarding;

    void OnLanguagePicked(TableState state) {
        // Comes before either report, so that a screen opened in response already finds the
        // refreshed translations.
        TranslationManager::RefreshLang();
        if (state == TableState::Downloaded) return Report(EProcessResponseCode::SuccessLanguagePicked);
        Report(EProcessResponseCode::ErrorLanguagePick, Model::ErrorCode{404});
    }

    void OnSuccess(const ProcessResponseCode&) override {
        if (pickerType == PickerType::Onboarding) return PresenterNavigator::OpenScreen("First");
        OpenSettings();
    }
    void OnError(const ProcessResponseCode&) override { OpenSettings(); }

private:
    static void OpenSettings() { PresenterNavigator::OpenScreen("Dashboard", nullptr, 1); }
};

}  // namespace ScreenModel

namespace {

using Request = ScreenModel::LanguagePickerRequest;

// Both the order in which languages are offered and the list of those accepted: PickLanguage
// refuses a name that isn't found here.
constexpr std::array languages{Lang::en, Lang::cn};

Lang GetLanguage() { return LocalData::settingsDatabase().Settings().language; }

// Does the work of both requests. A missing or unknown choice is reported as an Error before
// anything is stored; a valid one is stored, and the request finishes when the tables have
// answered.
std::shared_ptr<Request> PickLanguage(const QueryParams& params, Request::PickerType pickerType) {
    LogInfo("LanguagePickerRequest query run");
    const auto request = IProcess::Create<Request>(params);
    request->pickerType = pickerType;

    const auto names = params.GetTexts("selectedIds");
    // The test for an empty list comes first because front() needs an element. The end of
    // languages stands for "nothing found" in both cases. Further ids after the first are ignored.
    const auto language =
        names.empty() ? languages.end() : std::ranges::find(languages, names.front(), Translations::GetName);
    if (language == languages.end()) {
        request->Report(EProcessResponseCode::Error);
        return request;
    }
    // Only now: whoever ends the program before choosing is asked again.
    Preferences::Set(FirstScreenDispatcher::firstTimePreference, 0);
    DatabaseTables& tables = DatabaseTables::Get();
    // The callback holds its own copy of the request, which keeps it alive until the download has
    // ended.
    tables.UpdateLanguage(*language, [request](TableState state) { request->OnLanguagePicked(state); });
    tables.mAppSettingsDatabase.SaveToDisk();  // otherwise only at a pause
    return request;
}

}  // namespace

namespace Query {

std::shared_ptr<ScreenModel::SettingsParameters> SettingsParameters() {
    auto model = std::make_shared<ScreenModel::SettingsParameters>();
    // The language's name is itself a translation key, so the user reads it in the language now in
    // use.
    model->language = TranslationManager::GetTranslation(Translations::GetName(GetLanguage()));
    return model;
}
REGISTER_QUERY(SettingsParameters);

std::shared_ptr<ScreenModel::LanguagePickerItems> LanguagePicker() {
    // A copy, since the shared list is constant. In the Chinese region {en, cn} becomes {cn, en};
    // elsewhere the order stays. The stable partition keeps the remaining languages in their order
    // if more are added.
    auto ordered = languages;
    if (RegionProvider::CurrentRegion() == RegionProvider::Region::Chinese)
        std::ranges::stable_partition(ordered, [](Lang language) { return language == Lang::cn; });

    auto model = std::make_shared<ScreenModel::LanguagePickerItems>();
    for (const Lang language : ordered) {
        auto& item = model->AddItem<ScreenModel::LanguagePickerItem>();
        // Has to be the same name that PickLanguage compares with, or choosing this item would be
        // refused as unknown.
        item.id = Translations::GetName(language);
        item.idRaw = static_cast<int>(language);
        item.name = TranslationManager::GetTranslation(item.id);
        // Compared with the stored setting, so the mark shows what was saved last and not what is
        // being tapped.
        item.selected = language == GetLanguage();
    }
    model->pleaseSelect = TranslationManager::GetTranslation("avatar_please_select");
    model->pleaseSelectReg = TranslationManager::GetTranslation("avatar_please_select_reg");
    return model;
}
REGISTER_QUERY(LanguagePicker, ScreenModel::LanguagePickerItem);

// Differs from the onboarding request only in where success leads: back to the settings instead of
// on to the "First" screen.
std::shared_ptr<Request> LanguagePickerRequest(const QueryParams& params) {
    return PickLanguage(params, Request::PickerType::Dashboard);
}
REGISTER_REQUEST(LanguagePickerRequest);

std::shared_ptr<Request> LanguagePickerOnboardingRequest(const QueryParams& params) {
    return PickLanguage(params, Request::PickerType::Onboarding);
}
REGISTER_REQUEST(LanguagePickerOnboardingRequest);

}  // namespace Query
