/*
 * Evaluates a promotion's condition as a number with muParser. Each call builds a new parser and
 * gives it facts about the active user, the device and the language as constants, so a change of
 * user counts from the next call on.
 */
#include "library/promotions/PromoCondition.h"

#include <muParser.h>

#include <cmath>

#include "base/Logging.h"
#include "data_model/providers/IAppSettingsDatabase.h"
#include "local_db/LocalData.h"
#include "screens/framework/queries/QueryConstants.h"
#include "session/Users.h"

namespace {

// muParser calculates in doubles, so a flag is 1 or 0: 0 becomes 1, and anything else 0.
double Negate(double value) { return value == 0; }

// The text comes from the server, so it gets no functions, and constants in place of variables: "Lang = 0"
// would assign to one.
void DefineLanguage(mu::Parser& parser) {
    // Clearing must come first, or ClearConst would take away the constants defined below.
    parser.ClearFun();
    parser.ClearConst();
    parser.DefineInfixOprt("!", Negate);

    const auto user = Users::GetActive();
    const std::pair<const char*, bool> flags[] = {
        {"true", true},
        {"false", false},
        {"Always", true},
        {"Never", false},
        {"Registered", user != nullptr},
        {"Teacher", Users::IsTeacher(user)},
        {"Parent", Query::UserIsTeacherOrParent(user)},
        {"Child", Users::AsChild(user) != nullptr},
        {"OnIosOrAndroid", Query::OnIosOrAndroid()},
    };
    for (const auto& [name, holds] : flags) parser.DefineConst(name, holds);
    parser.DefineConst("Lang", static_cast<int>(LocalData::settingsDatabase().Settings().language));
}

}  // namespace

bool ParseCondition(const std::string& condition) {
    if (condition.empty()) return false;
    try {
        mu::Parser parser;
        DefineLanguage(parser);
        parser.SetExpr(condition);
        const double result = parser.Eval();
        // A comma separates several expressions and Eval returns the last, so "Never, Always"
        // would hold without the count. NaN differs from 0 and needs its own test.
        return parser.GetNumResults() == 1 && result != 0 && !std::isnan(result);
    } catch (const mu::Parser::exception_type& error) {
        LogWarning("The condition of a promotion can't be read: " + error.GetMsg());
        return false;
    }
}
