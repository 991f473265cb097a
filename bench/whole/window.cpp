#include <iostream>

#include "Engine.h"
#include "app/start/HeadStart.h"
#include "base/Folders.h"
#include "driver/Driver.h"

// The app as `reader` runs it, in a window and with every frame drawn, but led by a script on standard input.
// When that ends, the app goes on by itself.
int main() {
    Folders::SetAssets(Folders::FindBesideProgram("../assets"));
    Folders::UseDesktopFolders("picture-books");
    Engine::Start({});
    TakeHeadStart();
    const bool isDone = Driver::Run(std::cin, "standard input", std::cout, std::cerr);
    if (isDone) Engine::Run();
    Engine::Stop();
    return isDone ? 0 : 1;
}
