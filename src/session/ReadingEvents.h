#pragma once

#include "base/Event.h"

// What other features learn of the reading of a book.
namespace ReadingEvents {

inline bool isRewardScreenShowing = false;  // from the end of a book until the next one is started
inline std::string audioFileName;           // of the soundtrack that is listened to

inline Event<> EventBookClosed;  // read or listened to; the reading is recorded

}  // namespace ReadingEvents
