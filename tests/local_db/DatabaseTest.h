#pragma once

#include "api/ServiceTest.h"
#include "local_db/DatabaseTables.h"

// The local database beside the stand-in service.
class DatabaseTest : public ServiceTest {
protected:
    DatabaseTest();
    ~DatabaseTest() override;

    // As the next run of the program does, with what this one has put on the disk.
    void Restart();
    void Start();  // and waits until everything is answered

    void LogIn(const std::string& userName = "family@demo.example",
               const std::string& password = "Picture-books1");

    static std::string ReadFile(const std::string& name);  // as the program reads it
    static void WriteFile(const std::string& name, const std::string& text);

    std::unique_ptr<DatabaseTables> tables;
};
