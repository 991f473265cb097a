#pragma once

#include "base/DateTime.h"
#include "base/Json.h"
#include "data_model/catalogue/Book.h"

namespace Model {

// One game that a child played on one page. Kinds of games with counters have records of their own; this one
// stands for the others.
struct GamePlayResult : BooksUserSpecificData {
    // Values of `gameTypeId`.
    static constexpr const char* FlashCards = "flashcards";
    static constexpr const char* Labelling = "labelling";
    static constexpr const char* Wordordering = "wordordering";
    static constexpr const char* Draganddrop = "draganddrop";
    static constexpr const char* Maze = "maze";
    static constexpr const char* Memorygame = "memorygame";
    static constexpr const char* Wordfinder = "wordfinder";
    static constexpr const char* Quiz = "quiz";
    static constexpr const char* Dragtogroup = "dragtogroup";
    static constexpr const char* Textcompletion = "textcompletion";
    static constexpr const char* Listening = "listening";
    static constexpr const char* Photo_album = "photo_album";
    static constexpr const char* Coloring_book = "coloring_book";
    static constexpr const char* labellingwithwrong = "labellingwithwrong";
    static constexpr const char* unjumblesentences = "unjumblesentences";
    static constexpr const char* wordconnect = "wordconnect";
    static constexpr const char* newlistening = "newlistening";
    static constexpr const char* audio = "audio";  // voice recordings

    DateTime beginsAt;
    float duration = 0;  // seconds
    Text gameTypeId;
    Text readerId;  // the child who played
    int pageNumber = 0;
    Text pageGuid;
    bool status = false;  // played to its end

    void Describe(Fields& f) override;

    // How well a finished game went, as far as its counters tell.
    virtual std::optional<float> GetGrossSuccess() const { return {}; }

    // Whether a result, as it was stored, has every counter of this kind. Without them it is of no use.
    bool CheckClean(const JsonText& stored) const;

    // The form to be sent: who played is told by the address and `readerId`.
    std::shared_ptr<GamePlayResult> Copy() const;

    // How well a child did in one book: the average of the best results of its pages.
    static std::optional<float> GetSuccessRateFromPlainDataFloat(const Book& book, const std::string& childId,
                                                                 const Records<GamePlayResult>& results);

protected:
    virtual std::vector<std::string> GetCounters() const { return {}; }
    std::optional<float> GetShare(int elements, int attempts) const;
    virtual std::shared_ptr<GamePlayResult> Clone() const { return std::make_shared<GamePlayResult>(*this); }
};

}  // namespace Model

// `gameTypeId` tells the kind, in any case.
template <>
struct RecordKinds<Model::GamePlayResult> {
    static constexpr std::string_view member = "gameTypeId";
    static std::unique_ptr<Model::GamePlayResult> Create(std::string_view gameTypeId);
    static std::string_view GetName(const Model::GamePlayResult&) { return {}; }
};
