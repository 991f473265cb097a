#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/binding/Presenter.h"
#include "screens/framework/forms/ParamSource.h"
#include "screens/framework/forms/SubmitController.h"

// Beside the `SubmitController` of a cover: makes it open the book, series or playlist that it shows.
class BookSAllSubmitter : public Presenter, public IPresenterParamSource {
public:
    Binding<std::string> id;
    Binding<bool> isSeries;
    Binding<bool> isPlaylists;
    // Through which a book is reached, if any.
    Binding<std::string> series;
    Binding<std::string> playlist;

    void Describe(Fields& f) override {
        Presenter::Describe(f);
        f("id", id)("isSeries", isSeries)("isPlaylists", isPlaylists)("series", series)("playlist", playlist);
    }
    const PresenterPropertyProperty& GetSourceProperty() const override { return id; }

    SourceParams GetParams() const override {
        if (GetPropertyValue<bool>(isSeries)) return {"BookSeries", {{"bookSeriesId", GetText(id)}}};
        if (GetPropertyValue<bool>(isPlaylists)) return {"BookPlaylists", {{"bookPlaylistsId", GetText(id)}}};
        // The query keeps what it isn't given anew, so "none" has to be said.
        return {"BookDetails",
                {{"bookId", GetText(id)},
                 {"bookSeriesId", GetText(series)},
                 {"bookPlaylistsId", GetText(playlist)}}};
    }

protected:
    void OnCreate() override {
        mSubmitController = GetObject().Get<SubmitController>();
        if (mSubmitController) mSubmitController->beforeSend.Add(this, &BookSAllSubmitter::BeforeSubmit);
    }

private:
    void BeforeSubmit() {
        mSubmitController->screen = GetPropertyValue<bool>(isSeries)      ? "BookSeriesDetails"
                                    : GetPropertyValue<bool>(isPlaylists) ? "BookPlaylistsDetails"
                                                                          : "BookDetails";
    }
    std::string GetText(const Binding<std::string>& binding) const {
        return GetPropertyValue<std::string>(binding);
    }

    Ref<SubmitController> mSubmitController;
};

REGISTER_COMPONENT(BookSAllSubmitter);
