#pragma once

// What the active user may see and change. Those who come in through a school's platform may do less than
// those with an account of our own; a guest is not restricted.
namespace Restrictions {

bool IsUserDataAvailable();
inline bool IsContinueTabAvaialble() { return IsUserDataAvailable(); }
inline bool IsWelcomeScreenAvaialble() { return IsUserDataAvailable(); }

bool IsUserDataModifiable();
inline bool IsFeaturesAvailable() { return IsUserDataModifiable(); }
inline bool IsPromoAvailable() { return IsUserDataModifiable(); }

bool IsOfflineAvailalbe();
inline bool IsBookDownloadAvailalbe() { return IsOfflineAvailalbe(); }

bool IsBookViewRestricted();  // to the one book of the link that signed the user in
inline bool ShouldExitOnClose() { return IsBookViewRestricted(); }
inline bool IsSimilarBooksAvailable() { return !IsBookViewRestricted(); }

bool IsCloseButtonNeeded();
bool IsTabsAvailable();
inline bool IsDashboardAvailable() { return true; }

}  // namespace Restrictions
