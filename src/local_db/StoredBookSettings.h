#pragma once

struct AppSettings;

namespace StoredBookSettings {

// Sets the reader's choices as they were stored, and from then on stores every change in `settings`.
void Connect(AppSettings& settings);

}  // namespace StoredBookSettings
