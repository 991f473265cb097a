#pragma once

#include "scene/Component.h"

struct HttpAnswer;

// Asks whether the service is in maintenance, at the start and whenever the program gets the focus back. In
// the main scene it covers everything while that is so.
class MaintenanceChecker : public Component {
public:
    static inline Ref<MaintenanceChecker> Instance;

    bool isMaintenance = false;
    bool receivedApiResponse = false;  // a usable one, at some time
    bool hasFailed = false;            // the latest request

    void CheckMaintenanceAPI();

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    void OnAnswer(const HttpAnswer& answer);
    void FollowInMainScene();
};
