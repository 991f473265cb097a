/*
 * Gives each test an empty data folder and its own DatabaseTables, which Restart replaces while
 * the files stay on the disk.
 */
#include "local_db/DatabaseTest.h"

#include "api/engine/APIRequestHandler.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "device/Device.h"
#include "local_db/core/LocalFileLoader.h"

DatabaseTest::DatabaseTest() {
    Files::Remove(Folders::GetData());
    Restart();
}

DatabaseTest::~DatabaseTest() {
    RunFrames();
    tables.reset();
    Device::Get().hasNetwork = true;
}

void DatabaseTest::Restart() {
    RunFrames();
    // The old tables go before the new ones read the same files. The account is kept outside them
    // and has to be signed out separately.
    tables.reset();
    AccountHandler::LogOut();
    tables = std::make_unique<DatabaseTables>();
}

void DatabaseTest::Start() {
    tables->Initialize();
    RunFrames();
}

void DatabaseTest::LogIn(const std::string& userName, const std::string& password) {
    std::string heardOf;
    tables->mUserTable.Login(
        [&](LoginState state, auto code) {
            heardOf = std::to_string(static_cast<int>(state)) + " " + std::to_string(code.value_or(0));
        },
        userName, password);
    // The callback writes to a local, so the answer must come before this method returns. "0 0" is
    // state 0 without an error code.
    RunFrames();
    ASSERT_EQ(heardOf, "0 0");
}

std::string DatabaseTest::ReadFile(const std::string& name) {
    return LocalFileLoader::GetData(Folders::GetData() + "/" + name).value_or("can't be read");
}

void DatabaseTest::WriteFile(const std::string& name, const std::string& text) {
    Files::Write(Folders::GetData() + "/" + name, text);
}
