#pragma once

#include <memory>
#include <string>

#include "book_runtime/document/BookDocument.h"
#include "book_runtime/player/BookProgress.h"
#include "scene/Component.h"
#include "scene/Template.h"

class BookWrapper;
class Page;

// The open book: reads a book folder and shows one page of it at a time.
class Book : public Component {
public:
    using Callback = Event<>;
    using IntCallback = Event<int>;
    using BoolCallback = Event<bool>;

    static inline Ref<Book> Instance;

    void Describe(Fields& fields) override;

    // Opening and closing. Throws when a document can't be read; a missing one is logged.
    virtual void Load(const std::string& aDirectory, const std::string& alternativeBookId,
                      int startPageNumber);
    virtual void OnDataLoaded();
    virtual void BookEnd(bool aFinished);
    void Reset();
    bool IsDataLoaded() const { return mDataLoaded; }
    Callback EventDataLoaded;
    Callback EventReset;
    BoolCallback EventBookEnded;

    // Pages
    virtual Page* GetCurrentPage() const { return mCurrentPage.Get(); }
    int GetPageIndex() const { return mPageIndex; }
    bool IsLoadingPage() const { return mIsLoadingPage; }
    virtual int GetPageCount() const;
    std::shared_ptr<Xml::Page> GetPageData(int aIndex) const;
    virtual void LoadPage(int aIndex);
    void ShowNextPage();
    void ShowPrevPage();
    void JumpToPage(int aIndex);
    void JumpToPage(const std::string& aGuid);
    void GoOnAfterGame();  // once its result has been seen
    bool CanSkipCurrentPage() const;
    // Of the pages that this reader gets.
    bool IsFirstPage(int aIndex) const;
    bool IsLastPage(int aIndex) const;
    // Whether the reader's voice may be recorded. If not, pages to record are passed over.
    virtual bool MayRecord() const { return true; }
    IntCallback EventPageLoading;
    IntCallback EventPageLoaded;

    // Playback
    void Pause();
    void Resume();
    // While the book is held no page plays, whoever plays or resumes it; that happens when it is let go.
    void Hold(bool aIsHeld);
    bool IsPlaying() const;
    bool IsPaused() const;
    void RefreshNarrationAndHighlight();  // applies changed reading settings to the page
    Callback EventPaused;
    Callback EventResumed;

    const std::shared_ptr<Xml::Book>& GetData() const { return mCurrentBook; }
    const std::string& GetBookID() const { return mBookID; }
    void SetBookID(const std::string& aId) { mBookID = aId; }
    bool IsFinished() const { return mBookProgress.IsFinished(); }
    BookReadingData GetReadData() const;
    // The reading goes on as a new one, which begins now.
    void BeginNewReading();
    bool IsReadingOfEarlierDay() const { return mBookProgress.IsOfEarlierDay(); }
    static bool IsHiglightingEnabled();
    static bool IsNarrationEnabled();
    static bool UseSyllabication();

    static const std::string& GetBookToBeOpened() { return mBookToBeOpened; }
    void SetBookToBeOpened() { mBookToBeOpened = mBookID; }

    float GetPageScale() const { return mPageScale; }
    void SetPageScale(float aScale) { mPageScale = aScale; }
    virtual void UpdatePageScale();
    static float Round(float value, int digits);  // halves go to the even neighbour

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;

    // Before a book with games that record goes on. The games are told the answer in `OnDataLoaded`.
    virtual void AskForMicrophone();
    virtual void OnReset() {}

    int mLoadIndex = 0;  // the page to begin with

private:
    bool ReadDocuments(const std::string& aDirectory, const std::string& alternativeBookId);
    void GoTo(int aIndex);
    bool IsPassedOver(int aIndex) const;
    int PassOver(int aIndex);  // answers the page that follows
    void OnPageLoaded();
    void OnPageFinished();

    std::shared_ptr<Xml::Book> mCurrentBook;
    Ref<SceneObject> mPageRoot;
    Template mPagePrefab;
    Ref<Page> mCurrentPage;
    Ref<BookWrapper> mBookWrapper;
    bool mIsLoadingPage = false;
    bool mIsHeld = false;
    int mPageIndex = 0;
    BookProgress mBookProgress;
    bool mResetOnEndEvent = false;
    bool mDataLoaded = false;
    float mPageScale = 1;
    std::string mBookID;
    static inline std::string mBookToBeOpened;
};
