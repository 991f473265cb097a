#pragma once

// Gives running components their first and their frame steps, in the order of the tree.
class ComponentFrames {
public:
    static void Run();
};
