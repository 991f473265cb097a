/*
 * Holds the settings of a recording game and hands them to a Fields visitor under their own names.
 * The game looks the layers up by these guids at load and passes the animation guids to those
 * layers while playing.
 */
#pragma once

#include <string>

#include "base/Fields.h"

// The game data of voice recording: layers of the page and their animations, by guid.
struct VoiceRecordingData {
    std::string recordbutton;
    std::string recordextralayer;  // comes and goes with the button
    std::string recordbuttonshowanimation;
    std::string recordbuttonhideanimation;
    std::string stoprecordbutton;
    std::string stoprecordextralayer;
    std::string stoprecordbuttonshowanimation;
    std::string stoprecordbuttonhideanimation;
    std::string texttoreadlayer;
    // The game writes the time left into it.
    std::string timerlayer;
    // Both notices come up together when recording isn't possible, and the record button is then
    // inactive.
    std::string nomicrophonelayer1;
    std::string nomicrophonelayer2;
    std::string nomicrophonelayer1showanimation;
    std::string nomicrophonelayer2showanimation;
    // The game falls back to this default for zero or less, and cuts longer times to its own limit
    // of 1200.
    int recordingtime = 120;  // seconds

    // The keys are what the data is matched by, so renaming one cuts the member off from existing
    // data.
    void Describe(Fields& fields) {
        fields("recordbutton", recordbutton)("recordextralayer", recordextralayer);
        fields("recordbuttonshowanimation", recordbuttonshowanimation)("recordbuttonhideanimation",
                                                                       recordbuttonhideanimation);
        fields("stoprecordbutton", stoprecordbutton)("stoprecordextralayer", stoprecordextralayer);
        fields("stoprecordbuttonshowanimation", stoprecordbuttonshowanimation)(
            "stoprecordbuttonhideanimation", stoprecordbuttonhideanimation);
        fields("texttoreadlayer", texttoreadlayer)("timerlayer", timerlayer);
        fields("nomicrophonelayer1", nomicrophonelayer1)("nomicrophonelayer2", nomicrophonelayer2);
        fields("nomicrophonelayer1showanimation", nomicrophonelayer1showanimation)(
            "nomicrophonelayer2showanimation", nomicrophonelayer2showanimation);
        fields("recordingtime", recordingtime);
    }
};
