#include "ui/Keys.h"

#include <set>
#include <vector>

#include "scene/FrameLoop.h"
#include "ui/Handlers.h"

namespace {

struct Report {
    enum class Kind { Press, Release, Type };
    Kind kind;
    Key key = Key::Back;
    std::string text;
};

struct State {
    std::vector<Report> reports;
    std::set<Key> down;
    std::set<Key> pressedNow;
    Ref<SceneObject> focus;
};

State& GetState() {
    static State state;
    return state;
}

void Handle(const Report& report) {
    State& state = GetState();
    const Ref<SceneObject> target = Handlers::Find<IKeyHandler>(Keys::GetFocus());
    switch (report.kind) {
        case Report::Kind::Press:
            if (state.down.insert(report.key).second) state.pressedNow.insert(report.key);
            Handlers::Tell(target, &IKeyHandler::OnKey, report.key);
            break;
        case Report::Kind::Release:
            state.down.erase(report.key);
            break;
        case Report::Kind::Type:
            Handlers::Tell(target, &IKeyHandler::OnType, report.text);
            break;
    }
}

const FrameLoop::Registration step(FrameStep::Keys, [] {
    GetState().pressedNow.clear();
    for (const Report& report : std::exchange(GetState().reports, {})) Handle(report);
});

}  // namespace

SceneObject* Keys::GetFocus() {
    SceneObject* focus = GetState().focus.Get();
    return focus && focus->IsActiveInTree() ? focus : nullptr;
}

void Keys::SetFocus(SceneObject* object) {
    const Ref<SceneObject> old = std::exchange(GetState().focus, object);
    if (old == object) return;
    Handlers::Tell(old, &IFocusHandler::OnFocus, false);
    Handlers::Tell(GetState().focus, &IFocusHandler::OnFocus, true);
}

bool Keys::IsDown(Key key) { return GetState().down.contains(key); }
bool Keys::IsPressedNow(Key key) { return GetState().pressedNow.contains(key); }

void Keys::Press(Key key) { GetState().reports.push_back({Report::Kind::Press, key}); }
void Keys::Release(Key key) { GetState().reports.push_back({Report::Kind::Release, key}); }
void Keys::Type(std::string text) { GetState().reports.push_back({Report::Kind::Type, {}, std::move(text)}); }
