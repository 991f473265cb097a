/*
 * Sorts texts and writes dates with ICU, by one current culture that the whole program shares. Its
 * locale, collator and calendar are built together and replaced together by Set. Dates are
 * formatted in GMT from their own clock fields, so the computer's zone doesn't shift them. The
 * questions about the system's language and region go to ICU's default locale instead and ignore
 * Set.
 */
#include "base/Culture.h"

#include <unicode/coll.h>
#include <unicode/gregocal.h>
#include <unicode/smpdtfmt.h>

#include <stdexcept>

#include "base/IcuText.h"

namespace {

void Check(UErrorCode status) {
    // Warnings pass, such as the one that ICU fell back to a more general locale.
    if (U_FAILURE(status)) throw std::runtime_error(std::string("culture: ") + u_errorName(status));
}

struct Data {
    explicit Data(std::string_view name) {
        // ICU calls do nothing once the status holds a failure, so one check after the three of
        // them is enough.
        UErrorCode status = U_ZERO_ERROR;
        locale = icu::Locale::forLanguageTag({name.data(), static_cast<std::int32_t>(name.size())}, status);
        collator.reset(icu::Collator::createInstance(locale, status));
        calendar = std::make_unique<icu::GregorianCalendar>(*icu::TimeZone::getGMT(), locale, status);
        Check(status);
        calendar->setGregorianChange(-1e17, status);  // the same calendar for all years, as in `DateTime`
    }

    std::string Format(const DateTime& date, icu::DateFormat& format) const {
        constexpr std::int64_t ticksPerMillisecond = DateTime::ticksPerSecond / 1000;
        static const std::int64_t epoch = DateTime::FromDate(1970, 1, 1).ticks;
        // The format would otherwise use the computer's zone. With this calendar in GMT, a date of
        // 10:30 is written as 10:30 everywhere.
        format.setCalendar(*calendar);
        icu::UnicodeString text;
        format.format(static_cast<double>((date.ticks - epoch) / ticksPerMillisecond), text);
        return IcuText::Encode(text);
    }

    icu::Locale locale;
    std::unique_ptr<icu::Collator> collator;
    std::unique_ptr<icu::GregorianCalendar> calendar;
};

std::unique_ptr<const Data>& GetCulture() {
    static auto data = std::make_unique<const Data>("en-GB");
    return data;
}

}  // namespace

// The new data is complete before it replaces the old, so a name that throws leaves the culture as
// it was.
void Culture::Set(std::string_view name) { GetCulture() = std::make_unique<const Data>(name); }

int Culture::Compare(std::string_view a, std::string_view b) {
    UErrorCode status = U_ZERO_ERROR;
    return GetCulture()->collator->compareUTF8({a.data(), static_cast<std::int32_t>(a.size())},
                                               {b.data(), static_cast<std::int32_t>(b.size())}, status);
}

std::string Culture::GetSortKey(std::string_view text) {
    const icu::UnicodeString decoded = IcuText::Decode(text);
    // A first guess: a text of 10 bytes gets room for 36.
    std::string key(2 * text.size() + 16, '\0');
    const auto write = [&] {
        return static_cast<std::size_t>(GetCulture()->collator->getSortKey(
            decoded, reinterpret_cast<std::uint8_t*>(key.data()), static_cast<std::int32_t>(key.size())));
    };
    // ICU returns the length that the key needs, its closing zero included, even when it didn't
    // fit; then the string is resized and written a second time.
    const std::size_t length = write();
    const bool hasFitted = length <= key.size();
    key.resize(length);
    if (!hasFitted) write();
    return key;
}

std::string Culture::FormatDate(const DateTime& date, std::string_view pattern) {
    // Making a format costs far more than using it, and a list uses the same one for all its rows.
    thread_local std::unique_ptr<icu::SimpleDateFormat> format;
    // Locale and pattern together, so a change of culture makes a new format too. Each thread has
    // its own pair, because formatting changes the format.
    thread_local std::string madeFor;
    if (std::string wanted = GetCulture()->locale.getName() + (" " + std::string(pattern));
        wanted != madeFor) {
        UErrorCode status = U_ZERO_ERROR;
        auto made =
            std::make_unique<icu::SimpleDateFormat>(IcuText::Decode(pattern), GetCulture()->locale, status);
        Check(status);
        // Stored only after the check, so a bad pattern leaves the old format and its name in
        // step.
        format = std::move(made);
        madeFor = std::move(wanted);
    }
    return GetCulture()->Format(date, *format);
}

std::string Culture::FormatShortDate(const DateTime& date) {
    const std::unique_ptr<icu::DateFormat> format(
        icu::DateFormat::createDateInstance(icu::DateFormat::kShort, GetCulture()->locale));
    return GetCulture()->Format(date, *format);
}

std::string Culture::GetDayName(int weekday) {
    // 3 leads to the fourth, a Wednesday; numbers beyond 6 go on into the next week.
    return FormatDate(DateTime::FromDate(2024, 9, 1).AddDays(weekday), "EEEE");  // the first was a Sunday
}

int Culture::GetFirstWeekday() {
    UErrorCode status = U_ZERO_ERROR;
    // ICU counts from Sunday as 1, so a week that starts on Monday gives 2 - 1 = 1.
    return GetCulture()->calendar->getFirstDayOfWeek(status) - UCAL_SUNDAY;
}

std::string Culture::GetSystemLanguage() {
    icu::UnicodeString name;
    icu::Locale::getDefault().getDisplayLanguage(icu::Locale::getEnglish(), name);
    return IcuText::Encode(name);
}

std::optional<std::string> Culture::GetSystemRegion() {
    // A locale without a region gives an empty text here.
    const std::string region = icu::Locale::getDefault().getCountry();
    return region.empty() ? std::nullopt : std::optional(region);
}
