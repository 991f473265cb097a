#pragma once

#include <string>

class Fields;

// The service that scores how a word was said, from assets/settings/speech.xml. Without addresses there is
// none.
struct SpeechSettings {
    std::string serviceAddress;  // scheme and host
    std::string key;
    std::string userId;
    std::string testAddress;  // of a small file that tells whether there is a connection

    void Describe(Fields& fields);

    static SpeechSettings& Get();
};
