#pragma once

#include <cstddef>
#include <memory>

// One budget for all decoded pictures, sounds and films from outside, since a small file can hold any amount
// of them. May be used on any thread.
namespace MediaMemory {

// Its bytes return to the budget when the last copy goes.
using Claim = std::shared_ptr<const void>;

// None when the budget doesn't have that much left.
Claim Take(std::size_t bytes);
std::size_t GetLeft();

// The same content, which now holds the claim for as long as it lives.
template <class Content>
std::shared_ptr<Content> Attach(std::shared_ptr<Content> content, Claim claim) {
    const auto both =
        std::make_shared<std::pair<std::shared_ptr<Content>, Claim>>(std::move(content), std::move(claim));
    return {both, both->first.get()};
}

}  // namespace MediaMemory
