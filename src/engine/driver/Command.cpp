/*
 * Keeps the table of script commands and checks the number of arguments before a command runs.
 * Each Command enters itself when it is constructed, so a constant in any source file is enough to
 * make it known to Find and GetAll.
 */
#include "driver/Command.h"

#include <map>
#include <stdexcept>

#include "driver/ScriptLine.h"

namespace {

std::map<std::string, const Command*, std::less<>>& GetTable() {
    // Made on first use, since constants in other files may register before this file's own are
    // constructed.
    static std::map<std::string, const Command*, std::less<>> table;
    return table;
}

}  // namespace

Command::Command(std::string name, std::string arguments, Function run)
    : mName(std::move(name)), mArguments(std::move(arguments)), mRun(run) {
    GetTable()[mName] = this;
}

const Command* Command::Find(std::string_view name) {
    const auto found = GetTable().find(name);
    return found == GetTable().end() ? nullptr : found->second;
}

std::vector<const Command*> Command::GetAll() {
    std::vector<const Command*> all;
    for (const auto& [name, command] : GetTable()) all.push_back(command);
    return all;
}

void Command::Run(Words arguments) const {
    const Words expected = SplitScriptLine(mArguments);
    // With "COUNT [SECONDS]", no argument is too few because COUNT has no bracket; one is enough.
    const bool isTooShort = arguments.size() < expected.size() && expected[arguments.size()].front() != '[';
    const bool isTooLong = arguments.size() > expected.size() && !mArguments.ends_with("...]");
    if (isTooShort || isTooLong) throw std::invalid_argument("usage: " + GetUsage());
    // Lets functions read a left-out argument as "" without checking the size.
    arguments.resize(std::max(arguments.size(), expected.size()));
    mRun(arguments);
}
