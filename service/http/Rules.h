#pragma once

#include <condition_variable>
#include <mutex>
#include <optional>
#include <vector>

#include "http/Call.h"

// Makes answers slow, wrong, cut off or late, as tests ask for.
class Rules {
public:
    struct Rule {
        std::string call;           // "GET mobile/terms"; "GET mobile/*" for all that begin so
        int times = 1;              // after which the rule is used up
        float wait = 0;             // seconds
        std::string after;          // the answer waits until that call was answered
        std::optional<int> status;  // in place of the real answer
        std::optional<std::string> body;
        std::optional<unsigned> odd;     // the seed for values of another kind in the answer
        std::optional<std::size_t> cut;  // how much of the body is sent before the connection breaks
    };

    void Set(const Json& rules);
    std::optional<Rule> Take(const std::string& call);

    void Wait(const Rule& rule);
    void NoteAnswered(const std::string& call);  // once the answer is on its way

private:
    std::mutex mMutex;
    std::condition_variable mChanged;
    std::vector<Rule> mRules;
    std::vector<std::string> mAnswered;  // since the rules were set
};
