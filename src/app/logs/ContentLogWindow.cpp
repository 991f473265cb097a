/*
 * Shows the content log as a list of rows, and lets a long touch show or hide an object. The
 * window keeps no copy of the entries: the rows under the item root stand in the order of the log,
 * and their number tells which entries are still to be added. Clearing therefore has to empty the
 * log and the rows together.
 */
#include "app/logs/ContentLogWindow.h"

#include "base/Clock.h"
#include "content_log/Log.h"
#include "desktop/SaveDialog.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/Pointer.h"
#include "ui/ScrollView.h"

REGISTER_COMPONENT(ContentLogWindow);
REGISTER_COMPONENT(LogHider);

namespace {

std::string FormatRow(const Log::Entry& entry) {
    const std::string row = "<b>[" + entry.time.ToBritish() + "]:</b> " + entry.message;
    // The identifier follows in italics and angle brackets; an entry without one gets no empty
    // brackets.
    return entry.identifier.empty() ? row : row + " <i><" + entry.identifier + "></i>";
}

}  // namespace

void ContentLogWindow::Describe(Fields& f) {
    Component::Describe(f);
    f("textEntryCount", mTextEntryCount)("scrollRect", mScrollRect)("itemRoot", mItemRoot)("itemPrefab",
                                                                                           mItemPrefab);
    f.Operation("Clear", &ContentLogWindow::Clear).Operation("Export", &ContentLogWindow::Export);
}

void ContentLogWindow::OnEnable() {
    ShowNewEntries();
    mScrollRect->SetVerticalPosition(0);
}

void ContentLogWindow::ShowNewEntries() {
    if (!Log::Instance) return;
    const auto& entries = Log::Instance->GetEntries();
    // With 3 rows and 5 entries it adds those at 3 and 4. This holds only while the root contains
    // nothing but rows.
    for (std::size_t i = mItemRoot->GetChildCount(); i < entries.size(); ++i) {
        SceneObject::Copy(mItemPrefab, mItemRoot.Get()).GetBelow<Text>()->SetText(FormatRow(entries[i]));
    }
    mTextEntryCount->SetText(std::to_string(entries.size()));
}

void ContentLogWindow::Clear() {
    if (Log::Instance) Log::Instance->Clear();
    for (SceneObject* row : mItemRoot->GetChildren()) row->Destroy();
}

void ContentLogWindow::Export() {
    SaveDialog::Show({"Save Book", "Save", "log.lrr", "*.lrr"}, [](const std::string& path) {
        // The log is looked up when the path arrives, as it may have gone since the dialog opened.
        // An empty path writes nothing.
        if (Log::Instance && !path.empty()) Log::Instance->Export(path);
    });
}

void LogHider::Describe(Fields& f) {
    Component::Describe(f);
    f("log", mLog)("waitSec", mWaitSec);
}

void LogHider::OnFrame() {
    // A single frame without a finger starts the count again, so only an unbroken touch adds up.
    mTimeHeld = Pointer::GetFingerCount() > 0 ? mTimeHeld + Clock::GetDelta() : 0;
    if (mTimeHeld <= mWaitSec) return;
    // Starts anew, so a finger that stays down switches again after another full wait instead of
    // on every frame.
    mTimeHeld = 0;
    mLog->SetActive(!mLog->IsActive());
}
