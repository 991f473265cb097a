/*
 * Queues what is reported about keys and text, and hands it out in the frame step registered here.
 * The public functions at the end append to the queue; the step empties it, updates the key sets
 * that the polling functions read, and tells the handlers found from the focused object. While a
 * cover is active, only presses and releases are noted, in the set of held keys. Queue, sets,
 * focus and covers live in one shared state.
 */
#include "ui/Keys.h"

#include <algorithm>
#include <deque>
#include <set>
#include <vector>

#include "scene/FrameLoop.h"
#include "ui/Handlers.h"

namespace {

struct KeyReport {
    enum class Kind { Press, Release, Hold, Let, Type, Compose };
    Kind kind;
    Key key = Key::Back;
    std::string text;
    int caret = 0;
};

struct State {
    std::deque<KeyReport> reports;
    std::set<Key> down;
    std::set<Key> pressedNow;
    std::set<Key> releasedNow;
    bool isConsumed = false;  // the key that is being told
    Ref<SceneObject> focus;
    std::vector<Ref<SceneObject>> covers;
};

State& GetState() {
    static State state;
    return state;
}

bool IsCovered() {
    // Covers whose object is gone are dropped first, since the next line looks through each
    // reference. Hidden ones stay, as they may be shown again.
    std::erase_if(GetState().covers, [](const auto& cover) { return !cover; });
    return std::ranges::any_of(GetState().covers, [](const auto& cover) { return cover->IsActiveInTree(); });
}

// Keeps the record of held keys going, so that a key released under the cover isn't still down
// afterwards. Text and the other kinds are dropped.
void HandleCovered(const KeyReport& report) {
    if (report.kind == KeyReport::Kind::Press) GetState().down.insert(report.key);
    if (report.kind == KeyReport::Kind::Release) GetState().down.erase(report.key);
}

void Handle(const KeyReport& report) {
    if (IsCovered()) return HandleCovered(report);
    State& state = GetState();
    // Found before the event is raised, so a listener that moves the focus doesn't redirect the
    // key being told.
    const Ref<SceneObject> target = Handlers::Find<IKeyHandler>(Keys::GetFocus());
    switch (report.kind) {
        case KeyReport::Kind::Press:
            // A repeat of a held key fails to insert, so it isn't pressed anew, but the event and
            // the handlers still hear of it.
            if (state.down.insert(report.key).second) state.pressedNow.insert(report.key);
            state.isConsumed = false;
            Keys::EventKey()(report.key);
            if (!state.isConsumed) Handlers::Tell(target, &IKeyHandler::OnKey, report.key);
            break;
        case KeyReport::Kind::Release:
            if (state.down.erase(report.key)) state.releasedNow.insert(report.key);
            break;
        case KeyReport::Kind::Hold:
            state.down.insert(report.key);
            break;
        case KeyReport::Kind::Let:
            state.down.erase(report.key);
            break;
        case KeyReport::Kind::Type:
            Handlers::Tell(target, &IKeyHandler::OnType, report.text);
            break;
        case KeyReport::Kind::Compose:
            Handlers::Tell(target, &IKeyHandler::OnCompose, report.text, report.caret);
            break;
    }
}

const FrameLoop::Registration step(FrameStep::Keys, [] {
    State& state = GetState();
    // After a press and a release of A in one frame, A is in both of these sets but no longer in
    // the held keys, so a poller misses neither.
    state.pressedNow.clear();
    state.releasedNow.clear();
    // Forms poll the tab key, so what is typed after it waits a frame for the focus to move.
    while (!state.reports.empty() && !state.pressedNow.contains(Key::Tab)) {
        // Off the queue before it is handled; reports that a handler adds join the end of the same
        // queue.
        const KeyReport report = std::move(state.reports.front());
        state.reports.pop_front();
        Handle(report);
    }
});

}  // namespace

// A hidden object stays stored, so it has the focus again once shown, unless that was changed
// meanwhile.
SceneObject* Keys::GetFocus() {
    SceneObject* focus = GetState().focus.Get();
    return focus && focus->IsActiveInTree() ? focus : nullptr;
}

void Keys::SetFocus(SceneObject* object) {
    // Stored before anybody is told. If a handler sets yet another focus while it loses this one,
    // the check at the end fails and the outer call tells nobody.
    const Ref<SceneObject> old = std::exchange(GetState().focus, object);
    if (old == object) return;
    // Also to handlers that no longer run: being hidden is one way to lose the focus.
    for (Component* component : old ? old->GetComponents() : std::vector<Component*>()) {
        auto* handler = dynamic_cast<IFocusHandler*>(component);
        if (handler) CallGuarded(*component, [&] { handler->OnFocus(false); });
    }
    if (GetState().focus == object) Handlers::Tell(GetState().focus, &IFocusHandler::OnFocus, true);
}

// Compares the stored object, as GetFocus would answer none for a hidden one.
void Keys::DropFocus(const SceneObject& object) {
    if (GetState().focus.Get() == &object) SetFocus(nullptr);
}

Event<Key>& Keys::EventKey() {
    static Event<Key> event;
    return event;
}

// Consuming Tab also lifts the wait in the frame step, which looks at the same set.
void Keys::Consume(Key key) {
    GetState().isConsumed = true;
    GetState().pressedNow.erase(key);
}

void Keys::AddCover(SceneObject& object) { GetState().covers.emplace_back(&object); }

bool Keys::IsDown(Key key) { return GetState().down.contains(key); }
bool Keys::IsPressedNow(Key key) { return GetState().pressedNow.contains(key); }
bool Keys::IsReleasedNow(Key key) { return GetState().releasedNow.contains(key); }

void Keys::Press(Key key) { GetState().reports.push_back({KeyReport::Kind::Press, key}); }
void Keys::Release(Key key) { GetState().reports.push_back({KeyReport::Kind::Release, key}); }
void Keys::SetHeld(Key key, bool isHeld) {
    GetState().reports.push_back({isHeld ? KeyReport::Kind::Hold : KeyReport::Kind::Let, key});
}
void Keys::Type(std::string text) {
    GetState().reports.push_back({KeyReport::Kind::Type, {}, std::move(text)});
}
void Keys::Compose(std::string text, int caret) {
    GetState().reports.push_back({KeyReport::Kind::Compose, {}, std::move(text), caret});
}
