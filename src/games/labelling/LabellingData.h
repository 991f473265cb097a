#pragma once

#include <string>
#include <vector>

class Fields;

struct LabellingData {
    struct Item {
        std::string layernormal;
        std::string layeractive;
        std::string layerlabel;
        std::string effect;
        bool mCanBeActivated = true;  // false for a wrong one, in the games that have these

        void Describe(Fields& fields);
    };

    std::vector<Item> items;
    bool enablecounter = true;
    bool hasend = true;
    bool hidenormal = false;
    std::string animlabelhide;

    void Describe(Fields& fields);
};
