#pragma once

#include <string>
#include <string_view>
#include <vector>

// A command of the test driver's scripts. Each is a constant beside its function:
//   const Command get("get", "TARGET FIELD", Get);
// A command fails by throwing; the message says why.
class Command {
public:
    using Words = std::vector<std::string>;
    using Function = void (*)(const Words& arguments);

    // `arguments` is what people read; those in [brackets] may be left out and arrive as "".
    Command(std::string name, std::string arguments, Function run);
    Command(const Command&) = delete;

    static const Command* Find(std::string_view name);
    static std::vector<const Command*> GetAll();  // by name

    std::string GetUsage() const { return mName + (mArguments.empty() ? "" : " " + mArguments); }
    void Run(Words arguments) const;

private:
    std::string mName;
    std::string mArguments;
    Function mRun;
};
