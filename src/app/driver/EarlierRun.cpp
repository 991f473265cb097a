/*
 * Does the work of an earlier run in a forked child and waits for it to end. The child works on
 * the program's own tables and runs frames until no request or background work is left. Its
 * results reach the parent only through what it saves, and its failure through the exit status.
 */
#include "app/driver/EarlierRun.h"

#include <fcntl.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <thread>

#include "app/start/FirstScreenDispatcher.h"
#include "app/start/PrivacyPolicyScene.h"
#include "base/Background.h"
#include "base/Preferences.h"
#include "local_db/DatabaseTables.h"
#include "net/HttpClient.h"
#include "scene/FrameLoop.h"

namespace {

void RunApart(const std::function<void()>& run) {
    const int process = fork();
    if (process == 0) {
        // The child is killed if its parent dies, so it can't go on writing to the folder alone.
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        // Kept so that an error can still be printed once stderr has been redirected.
        const int errors = dup(STDERR_FILENO);
        dup2(open("/dev/null", O_WRONLY), STDERR_FILENO);  // its log is not the script's
        try {
            run();
            // _exit skips the exit handlers and static destructors that the child has copied from
            // the parent.
            _exit(0);
        } catch (const std::exception& error) {
            dprintf(errors, "%s\n", error.what());
            _exit(1);
        }
    }
    // Stays -1 if fork failed, so that this throws as well.
    int status = -1;
    if (process > 0) TEMP_FAILURE_RETRY(waitpid(process, &status, 0));
    if (status != 0) throw std::runtime_error("the data folder could not be prepared");
}

void RunUntilIdle() {
    // At least one frame runs, even when nothing is busy yet.
    do {
        FrameLoop::RunFrame(0.001f);
        std::this_thread::sleep_for(std::chrono::microseconds(200));
    } while (HttpClient::IsBusy() || Background::IsBusy());
}

}  // namespace

void EarlierRun::SignIn(const std::string& userName, const std::string& password,
                        Translations::Lang language) {
    RunApart([&] {
        DatabaseTables& tables = DatabaseTables::Get();
        tables.mUserTable.LoadFromDisk();
        if (tables.mUserTable.GetLoggedInUser()) return;

        Preferences::Set(PrivacyPolicyScene::consentPreference, 1);
        Preferences::Set(FirstScreenDispatcher::firstTimePreference, 0);
        tables.mAppSettingsDatabase.LoadFromDisk();
        tables.mAppSettingsDatabase.Settings().language = language;
        tables.mAppSettingsDatabase.SaveToDisk();
        tables.Initialize();
        RunUntilIdle();

        // The callback is empty because the outcome is read from the table once everything is
        // idle.
        tables.mUserTable.Login([](LoginState, IUserProvider::Code) {}, userName, password);
        RunUntilIdle();
        if (!tables.mUserTable.GetLoggedInUser()) throw std::runtime_error(userName + " could not sign in");
        tables.SaveToDiskAll();
        // Lets writes still under way finish, as the process ends right after.
        RunUntilIdle();
    });
}

void EarlierRun::SetLanguage(Translations::Lang language) {
    RunApart([&] {
        AppSettingsDatabase& settings = DatabaseTables::Get().mAppSettingsDatabase;
        settings.LoadFromDisk();
        settings.Settings().language = language;
        settings.SaveToDisk();
        RunUntilIdle();
    });
}
