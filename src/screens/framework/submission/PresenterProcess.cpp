#include "screens/framework/submission/PresenterProcess.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/submission/ProcessModal.h"
#include "screens/framework/submission/ProcessResultModal.h"

REGISTER_COMPONENT(PresenterProcess);

Ref<PresenterProcess> PresenterProcess::Instance;

namespace {

template <class Modal>
Modal* Find(std::string_view name, const Ref<Modal>& main, const Ref<SceneObject>& canvas) {
    if (name.empty()) return main.Get();
    if (!canvas) return nullptr;
    for (Modal* modal : canvas->GetAllBelow<Modal>()) {
        if (modal->GetName() == name) return modal;
    }
    return nullptr;
}

}  // namespace

void PresenterProcess::Describe(Fields& f) {
    Component::Describe(f);
    f("canvas", mCanvas)("mainProcessModal", mMainProcessModal);
    f("mainProcessResultModal", mMainProcessResultModal);
}

void PresenterProcess::OnCreate() {
    if (Instance) return GetObject().Destroy();
    Instance = this;
}

ProcessModal* PresenterProcess::GetProcessModalByName(std::string_view name) {
    return Instance ? Find(name, Instance->mMainProcessModal, Instance->mCanvas) : nullptr;
}

ProcessResultModal* PresenterProcess::GetProcessResultModalByName(std::string_view name) {
    return Instance ? Find(name, Instance->mMainProcessResultModal, Instance->mCanvas) : nullptr;
}
