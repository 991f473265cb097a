/*
 * Provides a component that records its calls and a fixture that collects logged errors. All
 * probes write to one list, which tests take as text and compare. The fixture listens to the log
 * from its constructor on, and clears the scene and the list at the end, so nothing passes to the
 * next test.
 */
#pragma once

#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "base/Logging.h"
#include "scene/Component.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"
#include "scene/Template.h"

// Writes down what the engine calls, and does what a test tells it to on one of the calls.
class Probe : public Component {
public:
    // Shared by all probes, so it also shows the order between them.
    static inline std::vector<std::string> calls;

    std::string label;
    float speed = 0;
    Ref<Probe> other;
    std::vector<Ref<Component>> others;
    Template spare;
    Event<int> eventRung;
    // Runs after the call is written down, so the call stays in the list even if this throws or
    // destroys the probe.
    std::function<void(const std::string& call)> onCall;

    void Describe(Fields& fields) override {
        Component::Describe(fields);
        fields("label", label)("speed", speed)("other", other)("others", others)("spare", spare)("onRung",
                                                                                                 eventRung);
        fields.Operation("Note", &Probe::Note)
            .Operation("Fail", &Probe::Fail)
            .Operation("Ring", &Probe::Ring);
    }

    // The text may come from an event: a ring of 2 on a probe A is noted as "A.2".
    void Note(std::string text) { Write(text); }
    void Fail() { throw std::runtime_error("failed on purpose"); }
    void Ring(int times) { eventRung(times); }

    // Empties the list and joins it with spaces, as in "A.start B.start". Calling it just before
    // an action drops what the setup wrote.
    static std::string TakeCalls() {
        std::string text;
        for (const auto& call : std::exchange(calls, {})) text += (text.empty() ? "" : " ") + call;
        return text;
    }

protected:
    void OnCreate() override { Write("create"); }
    void OnEnable() override { Write("enable"); }
    void OnStart() override { Write("start"); }
    void OnFrame() override { Write("frame"); }
    void OnDisable() override { Write("disable"); }
    void OnDestroy() override { Write("destroy"); }

private:
    void Write(const std::string& call) {
        calls.push_back(GetName() + "." + call);
        if (onCall) onCall(call);
    }
};

// A fresh scene for every test, and what was logged as an error meanwhile.
class SceneTest : public testing::Test {
protected:
    SceneTest() {
        EventLogged().Add(mSubscriber, [this](const LogLine& line) {
            if (line.level == LogLevel::Error) errors.push_back(line.text);
        });
    }
    ~SceneTest() override {
        // Probes may still write while the scene is cleared, so their list is emptied after it.
        Scene::Clear();
        Probe::calls.clear();
    }

    static Probe& AddProbe(const std::string& name, SceneObject* parent = nullptr) {
        return SceneObject::Create(name, parent).Add<Probe>();
    }

    std::vector<std::string> errors;

private:
    // Declared after errors and so destroyed before it, as its handler writes to that list.
    Subscriber mSubscriber;
};
