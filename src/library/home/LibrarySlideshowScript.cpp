#include "scene/ComponentType.h"
#include "screens/framework/forms/SubmitController.h"
#include "screens/framework/presenters/ValuePresenters.h"

namespace {

// Sends a touch on a slide of the banner to the screen of its book, or of its playlist.
class LibrarySlideshowScript : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("bookIdPresenter", mBookId)("playlistIdPresenter", mPlaylistId)("submitController", mSubmit);
        f.Operation("BeforeSubmitSend", &LibrarySlideshowScript::BeforeSubmitSend);
    }

private:
    void BeforeSubmitSend() {
        if (!mSubmit) return;
        if (mBookId && !mBookId->GetValue().empty()) mSubmit->screen = "BookDetails";
        if (mPlaylistId && !mPlaylistId->GetValue().empty()) mSubmit->screen = "BookPlaylistsDetails";
    }

    Ref<StringPresenter> mBookId;
    Ref<StringPresenter> mPlaylistId;
    Ref<SubmitController> mSubmit;
};

REGISTER_COMPONENT(LibrarySlideshowScript);

}  // namespace
