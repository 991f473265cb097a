#pragma once

#include "program/QuitHandlerManager.h"

struct LogLine;

// Keeps the log of this run and of the one before in files, and sends both when that one ended suddenly.
class LoggingHelp : public Component, public Model::IQuitHandler {
public:
    static constexpr std::uintmax_t MaxFileLengthInBytes = 102400;
    static constexpr std::size_t MaxEntryLengthInBytes = 4000;
    static constexpr int DeletableLines = 20;  // and more, if need be, make room at the start of a full file

    static void SendLog(const std::string& feedback, std::function<void(bool hasArrived)> callback);

    void OnMyAppQuit() override;
    void OnMyAppReturned() override;

protected:
    void OnCreate() override;
    void OnDestroy() override { Model::QuitHandlerManager::Remove(*this); }

private:
    static inline Ref<LoggingHelp> Instance;

    void Log(const LogLine& line);
};
