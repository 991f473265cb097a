#include "screens/framework/translation/Wording.h"

#include "base/Culture.h"
#include "base/Replace.h"
#include "local_db/statistics/Days.h"
#include "screens/framework/queries/QueryConstants.h"
#include "screens/framework/translation/TranslationManager.h"

// In one pass, so that braces in a name or a title are not taken for placeholders.
std::string Wording::Fill(std::string_view id, std::initializer_list<std::string_view> arguments) {
    const std::string pattern = TranslationManager::GetTranslation(id);
    std::string text;
    for (std::string_view rest = pattern; !rest.empty();) {
        const bool isPlaceholder = rest.size() >= 3 && rest[0] == '{' && rest[2] == '}';
        const int index = isPlaceholder ? rest[1] - '0' : -1;
        const bool hasArgument = index >= 0 && index < std::ssize(arguments);
        text += hasArgument ? arguments.begin()[index] : rest.substr(0, 1);
        rest.remove_prefix(hasArgument ? 3 : 1);
    }
    return text;
}

// The culture's own short name of September has four letters.
std::string Wording::Date(std::string_view patternId, const DateTime& date) {
    const DateTime shown = Days::ToLocal(date);
    const auto month = static_cast<std::size_t>(shown.GetParts().month - 1);
    return ReplaceAll(Culture::FormatDate(shown, TranslationManager::GetTranslation(patternId)), "{0}",
                      Query::monthNames3Letter[month]);
}
