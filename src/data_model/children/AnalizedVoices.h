#pragma once

#include "data_model/DatabaseItem.h"

namespace Model {

// A recording of a child reading aloud, with its score.
struct AnalizedVoices : UserSpecificData {
    Text recordingId;
    Text bookId;
    Text gameDescription;  // what was read
    int pageNumber = 0;
    Text pageGuid;
    Text recordTime;
    float result = 0;
    Text voiceUrl;
    bool AIGenerated = false;  // else a teacher scored it

    void Describe(Fields& f) override {
        UserSpecificData::Describe(f);
        f("recordingId", recordingId)("bookId", bookId)("gameDescription", gameDescription);
        f("pageNumber", pageNumber)("pageGuid", pageGuid)("recordTime", recordTime);
        f("result", result)("voiceUrl", voiceUrl)("AIGenerated", AIGenerated);
    }
};

}  // namespace Model
