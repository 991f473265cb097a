#pragma once

#include <gtest/gtest.h>

#include "TestModels.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterNavigator.h"

// The framework's services, with screens and templates that the test writes.
class FrameworkTest : public testing::Test {
protected:
    FrameworkTest();
    ~FrameworkTest() override;

    static void WriteAsset(const std::string& path, const std::string& text);
    // The objects stand on the canvas, before the result dialog, "Busy" and "Loader".
    void Load(const std::string& objects, const std::string& navigatorFields = "");
    // One screen, "Main", with this content; opened.
    void Show(const std::string& content);

    static SceneObject& Find(const std::string& name);
    template <class T>
    static T& Get(const std::string& name) {
        return *Ref(Find(name).Get<T>());
    }
    static std::string TextOf(const std::string& name);
    static std::string TextsBelow(const std::string& name);  // those that are switched on: "a b c"
    static std::string Shown();                              // on the canvas: "Library Sheet"
    static void Tap(const std::string& button);
    static void Run(float seconds);

    std::string log;
    std::string errors;  // a test takes out those that it expects

private:
    Subscriber mListener;
    std::string mAssets;
};
