#pragma once

#include <optional>
#include <string>
#include <vector>

// The server's configuration, with built-in values for its main rows.
class IConfigDataProvider {
public:
    virtual ~IConfigDataProvider() = default;

    virtual std::optional<std::string> GetString(const std::string& key) const = 0;
    virtual int GetInt(const std::string& key) const = 0;
    virtual std::vector<std::string> GetStringArray(const std::string& key) const = 0;
    virtual std::vector<int> GetIntArray(const std::string& key) const = 0;
};
