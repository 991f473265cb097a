#pragma once

#include <string_view>
#include <vector>

#include "book_runtime/text/WordTooltip.h"
#include "scene/Component.h"

class Book;
namespace Xml {
struct Layer;
}
class WordTooltipTemplate;
class WordTooltipWindow;

// Knows where the words of the book's word list stand in its texts, and shows the meaning of one that is
// tapped.
class WordTooltipController : public Component {
public:
    static inline Ref<WordTooltipController> Instance;  // the last one created

    void Describe(Fields& fields) override;

    // Takes the word list of the open book, a JSON text that is empty when there is none. Text layers take
    // their words when they load, so this comes before the first page.
    static void Setup(std::string_view aWordList, const Book* aBook);
    static bool HasData() { return Instance && Instance->mHasData; }
    static std::vector<WordTooltip> GetWordTooltipsByLayer(std::string_view aLayerGuid);
    // The first in the list that holds this character of that layer, or none.
    static const WordTooltip* GetWordTooltip(const std::vector<WordTooltip>& aList,
                                             std::string_view aLayerGuid, int aIndex);
    void Clear();

    virtual void OnTooltipClicked(WordTooltipTemplate* aUnderline);
    virtual void OnTooltipWindowClose();

protected:
    void OnCreate() override { Instance = this; }

private:
    struct WPWrapper;
    struct WPTextWrapper;
    struct WPWordWrapper;

    void FindWords(const WPWrapper& aWordList, const Book& aBook);
    void FindWords(const std::vector<WPWordWrapper>& aList, const Xml::Layer& aLayer);

    bool mHasData = false;
    std::vector<WordTooltip> mWordTooltips;
    Ref<WordTooltipWindow> mWindow;  // none where a derived class shows the meaning in its own way
};
