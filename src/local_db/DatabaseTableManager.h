#pragma once

#include "api/engine/APIRequestHandler.h"
#include "book_runtime/game_base/GamePlayResult.h"
#include "book_runtime/player/BookReadingData.h"
#include "program/QuitHandlerManager.h"

// Starts the local database and keeps it going: sends and refreshes from time to time, takes what children do
// in books, and saves when the program is paused or ends. Lives as long as the program.
class DatabaseTableManager : public Component, public Model::IQuitHandler {
public:
    static Ref<DatabaseTableManager> Instance;

    static constexpr float refreshTime = 600;  // seconds with focus
    static constexpr float refreshTimeFrequently = 60;

    void Describe(Fields& fields) override;

    void OnMyAppQuit() override;
    void OnMyAppReturned() override {}

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    void OnFocus(bool isFocused) { mInFocus = isFocused; }
    void OnResultSent(std::shared_ptr<GamePlayResult> result);
    void OnReadingDataSent(const BookReadingData& data);
    void OnReadingDataKept(const BookReadingData& data);

    std::optional<APIRequestHandler::DBType> mDBType;  // the server's environment, if not the usual one
    float mCurrentTime = 0;
    float mCurrentTimeFrequent = 0;
    bool mInFocus = true;
};
