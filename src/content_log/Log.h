#pragma once

#include <string>
#include <vector>

#include "base/DateTime.h"
#include "scene/Component.h"

// The list of what is missing or broken in the content of books. There is none until its object exists.
class Log : public Component {
public:
    struct Entry {
        std::string guid;
        DateTime time;
        std::string deviceName;
        std::string message;
        std::string identifier;

        void Describe(Fields& fields);
    };

    static inline Ref<Log> Instance;

    void Describe(Fields& fields) override;
    void AddEntry(const std::string& aMessage, const std::string& aIdentifier);
    // The same where there may be no list.
    static void Note(const std::string& aMessage, const std::string& aIdentifier) {
        if (Instance) Instance->AddEntry(aMessage, aIdentifier);
    }
    const std::vector<Entry>& GetEntries() const { return mEntries; }
    void Clear() { mEntries.clear(); }

    // As JSON, into the data folder's "logs" unless the name is a whole path. Also when the program quits.
    void Export(const std::string& aFileName) const;

protected:
    void OnCreate() override;

private:
    void OnQuit();

    std::vector<Entry> mEntries;
};
