// Loading a scene of 80 hidden screens with 15,000 objects, most of them from templates with parameters.
#include <benchmark/benchmark.h>

#include <filesystem>

#include "base/Files.h"
#include "base/Folders.h"
#include "device/Device.h"
#include "scene/FrameLoop.h"
#include "scene/ObjectTree.h"
#include "scene/Scene.h"

namespace {

// The row below uses this template twice and hands it {label} and {onClick}. Each use adds four
// objects: the button itself, Ground, Icon and Label.
constexpr const char* button = R"xml(<object name="Button" size="300 120" phone.size="330 132">
    <params label="" onClick=""/>
    <Button onClick="{onClick}"/>
    <object name="Ground" anchor="0 0 1 1"> <Image color="#2169B8" radius="60"/> </object>
    <object name="Icon" anchor="0 0.5" position="60 0" size="60 60"> <Image color="#FFFFFF"/> </object>
    <object name="Label" anchor="0 0 1 1"> <Text text="{label}" size="44" phone.size="48" align="MiddleCenter"/> </object>
    <clip name="dip" length="0.2"> <track field="scale" keys="0:1 0.1:0.96 0.2:1"/> </clip>
</object>)xml";

// A row comes to 11 objects: itself, Picture, Title and two buttons of four each.
constexpr const char* row = R"xml(<object name="Row" anchor="0 1 1 1" size="-96 216">
    <params title=""/>
    <HorizontalLayout spacing="24"/>
    <object name="Picture"> <Image color="#FFFFFF" radius="24"/> <LayoutElement/> </object>
    <object name="Title"> <Text text="{title}" size="44" phone.size="56"/> </object>
    <use template="Button" name="Open" label="open" onClick="Navigator.SetActive(true)"/>
    <use template="Button" name="More" label="more" onClick="Panel.SetActive(true)"/>
</object>)xml";

// Both benchmarks call this before they load and remove the folder at their end. The template
// files must be called Button and Row, since the markup names them so.
void WriteAssets() {
    Folders::SetAssets(std::filesystem::temp_directory_path() / "bench_scenes");
    const auto write = [](const std::string& name, const std::string& text) {
        Files::Write(Folders::FindAsset(name + ".xml"), text);
    };
    write("templates/Button", button);
    write("templates/Row", row);
    std::string scene = "<scene><object name='Canvas'><Canvas/>";
    for (int i = 0; i < 80; ++i) {
        const std::string name = "Screen" + std::to_string(i);
        std::string screen = "<object anchor='0 0 1 1' active='false'>";
        // 80 screens of 17 rows with 11 objects make 14,960. With the screens themselves, a Panel
        // in each, the canvas and Navigator that comes to 15,122.
        for (int j = 0; j < 17; ++j)
            screen += "<use template='Row' title='" + name + std::to_string(j) + "'/>\n";
        write("screens/" + name, screen + "<object name='Panel'/></object>");
        scene += "<include screen='" + name + "'/>\n";
    }
    write("scenes/app", scene + "</object><object name='Navigator'/></scene>");
}

// The frame belongs to the measured time, so that work which loading leaves to the next frame is
// counted too.
void Load() {
    Scene::Load("app");
    FrameLoop::RunFrame(0.03f);
}

void LoadScene(benchmark::State& state) {
    WriteAssets();
    for (auto _ : state) {
        Load();
        // Counting and clearing aren't part of a load, so the clock stands still for them.
        state.PauseTiming();
        int objects = 0;
        ObjectTree::ForEach(ObjectTree::GetTop(), [&](SceneObject&) { ++objects; });
        state.counters["objects"] = objects;
        Scene::Clear();
        state.ResumeTiming();
    }
    Files::Remove(Folders::GetAssets());
}
BENCHMARK(LoadScene)->Unit(benchmark::kMillisecond);

void ChangeShape(benchmark::State& state) {
    WriteAssets();
    Load();
    bool isPhone = false;
    for (auto _ : state) {
        // The shape flips in each pass, first to 2400 by 1080 and then to 2048 by 1536, so that no
        // frame finds the screen as the last one left it.
        Device::Get().SetScreen((isPhone = !isPhone) ? Vec2{2400, 1080} : Vec2{2048, 1536});
        FrameLoop::RunFrame(0.03f);
    }
    Scene::Clear();
    Files::Remove(Folders::GetAssets());
}
BENCHMARK(ChangeShape)->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
