#pragma once

#include <string>
#include <vector>

class Fields;

struct ListeningData {
    struct Item {
        std::string layersymbol;
        std::string effect;
        std::vector<std::string> layeroptions;
        std::vector<std::string> layerresults;  // one for each option
        int validanswer = 0;                    // among the options that the page has

        void Describe(Fields& fields);
    };

    std::string layereffect;  // the button that plays the sound again
    std::vector<Item> items;
    std::string effectgood;
    std::string effectbad;
    std::string animsymbolshow;
    std::string animsymbolhide;
    std::string animoptionhide;
    std::string animresult;

    void Describe(Fields& fields);
};
