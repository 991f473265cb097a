#include "http/Rules.h"

#include <algorithm>
#include <chrono>
#include <thread>

namespace {

constexpr std::chrono::seconds longestWait{20};  // for a call that never comes
constexpr std::chrono::milliseconds apart{100};  // for clients that look for answers once a frame

template <class T>
std::optional<T> Get(const Json& rule, const char* member) {
    if (!rule.contains(member)) return {};
    return rule[member].get<T>();
}

bool Fits(const std::string& pattern, const std::string& call) {
    return pattern.ends_with('*') ? call.starts_with(pattern.substr(0, pattern.size() - 1)) : call == pattern;
}

}  // namespace

void Rules::Set(const Json& rules) {
    const std::lock_guard lock(mMutex);
    mRules.clear();
    mAnswered.clear();
    for (const Json& rule : rules) {
        const auto body = Get<Json>(rule, "body");
        mRules.push_back({.call = rule.at("call"),
                          .times = rule.value("times", 1),
                          .wait = rule.value("wait", 0.0f),
                          .after = rule.value("after", ""),
                          .status = Get<int>(rule, "status"),
                          .odd = Get<unsigned>(rule, "odd"),
                          .cut = Get<std::size_t>(rule, "cut")});
        if (body) mRules.back().body = body->is_string() ? body->get<std::string>() : body->dump();
    }
    mChanged.notify_all();
}

std::optional<Rules::Rule> Rules::Take(const std::string& call) {
    const std::lock_guard lock(mMutex);
    const auto rule = std::ranges::find_if(mRules, [&](const Rule& rule) { return Fits(rule.call, call); });
    if (rule == mRules.end()) return {};
    const Rule taken = *rule;
    if (--rule->times == 0) mRules.erase(rule);
    return taken;
}

void Rules::Wait(const Rule& rule) {
    std::this_thread::sleep_for(std::chrono::duration<float>(rule.wait));
    if (rule.after.empty()) return;
    const auto isAnswered = [&] {
        return std::ranges::any_of(mAnswered,
                                   [&](const std::string& call) { return Fits(rule.after, call); });
    };
    std::unique_lock lock(mMutex);
    mChanged.wait_for(lock, longestWait, isAnswered);
    lock.unlock();
    std::this_thread::sleep_for(apart);
}

void Rules::NoteAnswered(const std::string& call) {
    const std::lock_guard lock(mMutex);
    mAnswered.push_back(call);
    mChanged.notify_all();
}
