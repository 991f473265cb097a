#pragma once

#include "data_model/ErrorCode.h"
#include "scene/Component.h"

class Text;

// The log of the local database. As a component beside a text it shows every message there too.
class DatabaseMessageHandler : public Component {
public:
    static Ref<DatabaseMessageHandler> Instance;

    // May be called from any thread.
    static void LogDebug(const std::string& message);
    static void LogWarning(const std::string& message, Model::ErrorCode code);
    static void LogWarning(const std::string& message);
    static void LogError(const std::string& message);

protected:
    void OnCreate() override;

private:
    static void Show(const std::string& message);

    Ref<Text> mMessageBox;
};
