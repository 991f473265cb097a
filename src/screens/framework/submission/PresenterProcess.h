#pragma once

#include "scene/Component.h"

class ProcessModal;
class ProcessResultModal;

// Finds busy overlays and result dialogs by the name of their object; the empty name means the main one.
class PresenterProcess : public Component {
public:
    static Ref<PresenterProcess> Instance;

    void Describe(Fields& f) override;

    static ProcessModal* GetProcessModalByName(std::string_view name);
    static ProcessResultModal* GetProcessResultModalByName(std::string_view name);

protected:
    void OnCreate() override;

private:
    Ref<SceneObject> mCanvas;
    Ref<ProcessModal> mMainProcessModal;
    Ref<ProcessResultModal> mMainProcessResultModal;
};
