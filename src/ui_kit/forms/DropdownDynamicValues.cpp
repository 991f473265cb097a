/*
 * Fills a dropdown in one of two ways. Years of birth are worked out at creation and again when
 * the language changes; dial codes are asked of the server when the object is shown with an empty
 * list. Both end in Apply, which sets the options, lets the presenter refresh and then writes the
 * caption. The country ids behind the dial codes are in one list that all instances share, and
 * each answer replaces it.
 */
#include "ui_kit/forms/DropdownDynamicValues.h"

#include "api/endpoints/EndpointProvider.h"
#include "base/Clock.h"
#include "base/Regex.h"
#include "data_model/providers/IAppSettingsDatabase.h"
#include "local_db/LocalData.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/binding/Presenter.h"
#include "screens/framework/translation/TranslationManager.h"
#include "text/Text.h"
#include "ui/Dropdown.h"
#include "ui_kit/forms/CountryInfo.h"

REGISTER_COMPONENT(DropdownDynamicValues);

namespace {

constexpr int youngest = 3;
constexpr int oldest = 18;

// Entry i is the id of the country at option i, so it must be filled in step with the options.
std::vector<std::string> countryCodes;

}  // namespace

void DropdownDynamicValues::Describe(Fields& f) {
    Component::Describe(f);
    f("type", mType)("captionText", mCaptionText)("canControllCaptionText", mCanControllCaptionText);
    f.Operation("OnValueChanged", &DropdownDynamicValues::OnValueChanged);
}

void DropdownDynamicValues::ApplyValues(Dropdown& dropdown, const std::vector<std::string>& values) {
    std::vector<Dropdown::Option> options;
    for (const std::string& text : values) options.push_back({text});
    dropdown.SetOptions(std::move(options));
}

std::optional<std::string> DropdownDynamicValues::GetCountryCodeByIndex(int index) {
    if (index < 0 || index >= std::ssize(countryCodes)) return std::nullopt;
    return countryCodes[static_cast<std::size_t>(index)];
}

void DropdownDynamicValues::OnCreate() {
    mDropdown = GetObject().Get<Dropdown>();
    if (!mDropdown) return;
    // The list is emptied because OnEnable takes an empty list as one that is still to be fetched.
    if (mType == ValueType::CountryCode) return Apply({});
    ApplyBirthYears();
    if (const auto& translation = TranslationManager::Instance) {
        translation->EventLangChanged.Add(this, &DropdownDynamicValues::OnLanguageChanged);
    }
}

// A list that could not be fetched is asked for again at the next showing.
void DropdownDynamicValues::OnEnable() {
    if (mType != ValueType::CountryCode || !mDropdown || !mDropdown->GetOptions().empty()) return;
    EndpointProvider::CountryEndpoint().GetItems(
        [self = Ref<DropdownDynamicValues>(this)](Records<Model::Country> countries, Translations::Lang) {
            // The answer may come when this object is already gone, hence the Ref. A failed
            // request does nothing, so the list stays empty.
            if (self) self->ApplyCountryCodeValues(countries);
        },
        [](auto&&...) {}, LocalData::settingsDatabase().Settings().language);
}

void DropdownDynamicValues::ApplyBirthYears() {
    // The text for no choice takes option 0, so a value above 0 means a year. In 2024 the years
    // run from 2021 down to 2006, which makes 17 options.
    std::vector<std::string> values{TranslationManager::GetTranslation("not_selected_text")};
    const int year = Clock::GetNow().GetParts().year;
    for (int age = youngest; age <= oldest; ++age) values.push_back(std::to_string(year - age));
    Apply(values);
}

void DropdownDynamicValues::OnLanguageChanged() {
    // Filling replaces the options, so the index is kept and put back. It still fits, because a
    // change of language alters only the text of option 0 and not the order.
    const int chosen = mDropdown->GetValue();
    ApplyBirthYears();
    mDropdown->SetValueSilently(chosen);
}

void DropdownDynamicValues::ApplyCountryCodeValues(const Records<Model::Country>& countries) {
    // The shortest match: in "A (b) c (d)" it takes "(b)" and not everything up to the last
    // bracket.
    static const Regex remark(R"(\(.*?\))");
    std::vector<std::string> values;
    countryCodes.clear();
    // The packed list is the outer loop, so its order is the one shown, whatever order the server
    // sends. A country has to be in both lists to appear.
    for (const CountryInfo& info : CountryInfos::GetPacked()) {
        for (const auto& country : countries) {
            if (country->code != info.id) continue;
            values.push_back("+" + info.countryCode + " " + remark.Replace(country->name.value_or(""), ""));
            countryCodes.push_back(info.id);
        }
    }
    Apply(values);
}

void DropdownDynamicValues::Apply(const std::vector<std::string>& values) {
    ApplyValues(*mDropdown, values);
    // So that a bound value finds its option again.
    if (auto* presenter = GetObject().Get<Presenter>()) presenter->UIRefresh();
    // Called directly, so that the caption is right even if the chosen index stayed the same.
    OnValueChanged(mDropdown->GetValue());
}

void DropdownDynamicValues::OnValueChanged(int) {
    if (!mCaptionText || !mCanControllCaptionText || !mDropdown) return;
    const std::string& text = mDropdown->GetChosen().text;
    // "+44 United Kingdom" is cut to "+44". Without a space, find gives npos and the text stays
    // whole.
    mCaptionText->SetText(mType == ValueType::CountryCode ? text.substr(0, text.find(' ')) : text);
}
