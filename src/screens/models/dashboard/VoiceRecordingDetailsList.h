/*
 * Describes voice recordings for a list: a row joins what was read, how it was judged, and the ids
 * and address that lead to the book and the sound. The result is told as text, as a colour and as
 * a flag, which have to be set together.
 */
#pragma once

#include "screens/framework/UIModel.h"
#include "screens/framework/pictures/DynamicImage.h"

namespace ScreenModel {

// A recording with its score.
struct VoiceRecordingResultModel : UIModelOf<VoiceRecordingResultModel> {
    PROPERTY(std::string, dateOfRecording);
    PROPERTY(std::string, bookTitleAndPage);
    PROPERTY(std::string, textOrTopicToRead);
    PROPERTY(std::string, voiceRecordingResult);
    PROPERTY(DynamicImage, coverImage);
    // Two flags, not one, so the type also allows neither or both.
    PROPERTY(bool, evaluationAI);
    PROPERTY(bool, evaluationTeacher);
    PROPERTY(Color, colorVoiceRecordingResult);
    PROPERTY(bool, voiceRecordingExcellent);
    PROPERTY(bool, SeletectedItem);  // the one that the screen was opened for
    PROPERTY(Color, BookTypeColor);
    PROPERTY(std::string, recordingLength);  // no query sets it
    PROPERTY(std::string, bookId);
    PROPERTY(std::string, voiceRecordingId);
    PROPERTY(std::string, recordingUrl);
};

// Rows: `VoiceRecordingResultModel`.
struct VoiceRecordingDetailsList : UIModelOf<VoiceRecordingDetailsList> {
    PROPERTY(bool, hasVoiceRecordings);
    PROPERTY(std::string, voiceRecordingTabTitle);
    PROPERTY(bool, childAndHasVoiceRecordings);
};

}  // namespace ScreenModel
