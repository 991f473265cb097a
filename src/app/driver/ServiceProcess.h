#pragma once

#include <string>
#include <vector>

#include "base/OrderedMap.h"

class Fields;

// The stand-in service, running on a free port under this program's control. It ends with this object, or
// with the thread that made it, however that ends. Every operation blocks, and throws when it fails.
class ServiceProcess {
public:
    struct Sent {
        std::string method;
        std::string target;
        OrderedMap<std::string, std::string> headers;
        std::string body;
        int status = 0;
        std::string refusal;

        void Describe(Fields& f);
    };

    struct Person {
        std::string username;
        std::string password;

        void Describe(Fields& f);
    };

    ServiceProcess(const std::string& program, std::vector<std::string> arguments,
                   const std::string& logFile = "/dev/null");
    ~ServiceProcess();
    ServiceProcess(const ServiceProcess&) = delete;
    ServiceProcess& operator=(const ServiceProcess&) = delete;

    const std::string& GetAddress() const { return mAddress; }  // "http://127.0.0.1:1234/"

    void SetRules(const std::string& json) const;  // see service/README.md
    std::vector<Sent> TakeSent() const;            // since the last time
    Person FindPerson(const std::string& name) const;

private:
    std::string Control(const char* method, const std::string& path, const std::string& body = "") const;
    void End();

    int mProcess = 0;
    std::string mAddress;
};
