#pragma once

#include "library/search/SearchCriteria.h"
#include "scene/Routine.h"
#include "screens/framework/navigation/PresenterScreen.h"

class ScrollView;
class StringPresenter;
class TextInput;

// The search screen, and the search behind it. Criteria and result outlive the screen: who comes back from a
// book finds the list as it was left.
class Search : public Component {
public:
    static inline Ref<Search> Instance;
    static inline std::optional<Records<Model::Book>> lastSearchResult;  // none until a search has ended

    void Describe(Fields& f) override;

    static SearchCriteria GetCriteria();
    // Goes through the catalogue over as many frames as it takes, and begins again when the criteria change
    // meanwhile. It runs on the navigator, one at a time.
    static void StartSearch();
    bool IsSearching() const { return inSearch; }

    void SubmitText(const std::string& text);
    void SelectTopic(StringPresenter* topicId);  // the chosen one is given up
    void SelectType(const std::string& type);    // the same
    void OnReset();                              // all but the level

protected:
    void OnCreate() override;

private:
    static Routine SearchBooks();
    static void EndSearch(Records<Model::Book> found);

    void DropTopicWithoutBooks(PresenterScreen::BeforeLoadState&);
    void ShowType();
    void ScrollToTop();
    void Reload();

    static inline SearchCriteria criteria;  // without the level, which is `ChosenLevels::search`
    static inline bool inSearch = false;

    Ref<TextInput> mSearchField;
    Ref<ScrollView> mResults;
    Ref<SceneObject> mLoader;
};

// On a button that keeps to one type of books.
class SearchTypeFilterItem : public Component {
public:
    std::string type;
    Ref<SceneObject> mark;  // seen while it is chosen

    void Describe(Fields& f) override;
    void SetSearchFilterType();
};
