#pragma once

#include "api/ServiceTest.h"

// The demo's people at ten in the morning of 10 March 2026, with the program's own database and texts.
class MessagesTest : public ServiceTest {
protected:
    struct Message {
        std::string link;
        std::string message = "Look!";
        std::string from = "Ms L";
    };

    static inline const std::string robin = "1", sam = "3", mila = "11", theo = "12", ines = "13";

    MessagesTest();
    ~MessagesTest() override;

    // Before signing in: in place of the demo's. Each is a minute older than the one before; ids count from
    // 0.
    void GiveMessages(const std::string& childId, const std::vector<Message>& messages);
    void LogInFamily(const std::string& activeId);
    void LogInSam();  // who has no child
    static void SwitchUser(const std::string& id);
    static void SetTime(const char* isoDate);

private:
    void LogIn(const std::string& userName, const std::string& password);
};
