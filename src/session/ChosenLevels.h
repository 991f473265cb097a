#pragma once

#include <optional>
#include <string>
#include <vector>

// The reading level that a screen shows books of. It lasts for the whole run.
class ChosenLevel {
public:
    static constexpr const char* all = "All";
    enum class Start { OwnLevel, AllLevels };

    explicit ChosenLevel(Start ofChildren) : mStartOfChildren(ofChildren) {}

    // The id of a level, `all`, or "": for none, and for a level that is hidden from the active child.
    std::string Get() const;
    bool IsSet() const { return !mLevel.empty(); }
    void Set(std::string level) { mLevel = std::move(level); }

    // When the user has changed, the choice begins anew: a child's as `ofChildren` says, others' at all
    // levels.
    void FollowUser();
    // After a test: the active child's own level, whatever was chosen.
    void SelectChildLevelForced();

private:
    std::string GetOwnLevel() const;

    Start mStartOfChildren;
    std::string mLevel;
    std::optional<std::string> mLatestUser;  // "" for a guest
};

namespace ChosenLevels {

inline ChosenLevel library(ChosenLevel::Start::OwnLevel);
inline ChosenLevel search(ChosenLevel::Start::AllLevels);  // finds what a teacher gave, at whatever level

}  // namespace ChosenLevels

// Tells which books, series and playlists belong to a level. Made once for a whole list.
class LevelFilter {
public:
    explicit LevelFilter(std::string level = ChosenLevels::library.Get());

    bool IsOn() const { return !mLevel.empty(); }
    // What has no terms at all stands at the first level.
    bool Accepts(const std::vector<std::string>& terms) const;

private:
    std::string mLevel;
    bool mIsFirstLevel = false;
};
