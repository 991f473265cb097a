#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "base/Event.h"

// Reads a file once for all who ask for it while it is under way.
template <class Content>
class SharedLoads : public Subscriber {
public:
    using Answer = std::function<void(std::shared_ptr<Content>)>;
    using Read = std::function<void(const Subscriber& owner, const std::string& path, Answer)>;

    explicit SharedLoads(Read aRead) : mRead(std::move(aRead)) {}

    // Answered on a later frame, unless `aOwner` is gone by then.
    void Load(const Subscriber& aOwner, const std::string& aPath, Answer aAnswer) {
        const auto [waiting, isFirst] = mWaiting.try_emplace(aPath);
        waiting->second.Add(aOwner, std::move(aAnswer));
        if (!isFirst) return;
        mRead(*this, aPath, [this, aPath](std::shared_ptr<Content> content) {
            mWaiting.extract(aPath).mapped()(std::move(content));
        });
    }

private:
    Read mRead;
    std::map<std::string, Event<std::shared_ptr<Content>>> mWaiting;
};
