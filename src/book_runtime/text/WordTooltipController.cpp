/*
 * Matches a book's word list with the texts of its pages and keeps each place found as a tooltip.
 * `Setup` works on the one `Instance`: it clears the old words, parses the JSON and walks the
 * pages, after which `GetWordTooltipsByLayer` hands out copies for a layer and `GetWordTooltip`
 * searches such a list by character. A tap on an underlined word comes back through
 * `OnTooltipClicked`, which fills the window and shows it.
 */
#include "book_runtime/text/WordTooltipController.h"

#include <map>

#include "base/Json.h"
#include "base/Logging.h"
#include "base/Unicode.h"
#include "book_runtime/layers/Layer.h"
#include "book_runtime/player/Book.h"
#include "book_runtime/text/SizeTags.h"
#include "book_runtime/text/WordTooltipHelper.h"
#include "book_runtime/text/WordTooltipWindow.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(WordTooltipController);

struct WordTooltipController::WPWordWrapper {
    std::string w;   // the word
    std::string e;   // its explanation
    std::string wc;  // its word class

    void Describe(Fields& fields) { fields("w", w)("e", e)("wc", wc); }
};

struct WordTooltipController::WPTextWrapper {
    std::string layerGuid;
    std::vector<WPWordWrapper> data;

    void Describe(Fields& fields) { fields("layerGuid", layerGuid)("data", data); }
};

struct WordTooltipController::WPWrapper {
    std::vector<WPTextWrapper> texts;

    void Describe(Fields& fields) { fields("texts", texts); }
};

void WordTooltipController::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("window", mWindow);
    fields.Operation("OnTooltipWindowClose", &WordTooltipController::OnTooltipWindowClose);
}

void WordTooltipController::Setup(std::string_view aWordList, const Book* aBook) {
    if (!Instance) return;
    // Cleared before anything can fail, so that a book with no list or a broken one doesn't show
    // the words of the book before it.
    Instance->Clear();
    if (aWordList.empty() || !aBook) return;
    WPWrapper list;
    try {
        Json::Read(aWordList, list);
    } catch (const FormatError& error) {
        return LogError(std::string("word list: ") + error.what());
    }
    if (!list.texts.empty()) Instance->FindWords(list, *aBook);
}

void WordTooltipController::Clear() {
    mWordTooltips.clear();
    mHasData = false;
}

void WordTooltipController::FindWords(const WPWrapper& aWordList, const Book& aBook) {
    for (int i = 0; i < aBook.GetPageCount(); ++i) {
        const auto page = aBook.GetPageData(i);
        // Pages with a game get no tooltips.
        if (!page || !page->gametype.empty()) continue;
        for (const auto& layer : page->layers) {
            const auto text = std::find_if(aWordList.texts.begin(), aWordList.texts.end(),
                                           [&](const auto& each) { return each.layerGuid == layer->guid; });
            const bool isText = layer->type == static_cast<int>(Layer::LayerType::Text);
            if (isText && text != aWordList.texts.end()) FindWords(text->data, *layer);
        }
    }
    // Set even if no word was found: it tells that a list was gone through, not that there are
    // tooltips.
    mHasData = true;
}

void WordTooltipController::FindWords(const std::vector<WPWordWrapper>& aList, const Xml::Layer& aLayer) {
    const Xml::Variable* variable = Xml::FindVariable(aLayer.variables, "text");
    if (!variable) return;
    // Both sides are compared by this key, so " Haus" in the list meets "haus" in the text.
    const auto toKey = [](std::string_view word) {
        return Unicode::ToLower(Unicode::Trim(std::string(word)));
    };
    // Points into `aList`, which has to outlive the map; it does, as both are used only during
    // this call.
    std::map<std::string, const WPWordWrapper*> meanings;
    std::vector<std::string> listed;
    for (const WPWordWrapper& word : aList) {
        listed.push_back(toKey(word.w));
        meanings.try_emplace(listed.back(), &word);  // the first one counts
    }

    // Positions are counted in this text, so the size tags must go before the search; otherwise
    // each one would shift the words after it.
    const std::string text =
        RemoveSizeTags(Xml::Variable(*variable).Get<std::string>());  // as the layer shows it
    auto words = WordTooltipHelper::GetWordList(text, aLayer.guid);
    // `GetWordList` passes over Chinese and Japanese characters, so words of these scripts are
    // searched for by the list itself. They are added at the end, which means the tooltips of a
    // layer aren't sorted by position.
    for (auto& word : WordTooltipHelper::FindUnspacedWords(text, aLayer.guid, listed)) {
        words.push_back(std::move(word));
    }
    for (const auto& word : words) {
        const auto found = meanings.find(toKey(word.word));
        if (found == meanings.end()) continue;
        const WPWordWrapper& meaning = *found->second;
        // The word keeps its spelling from the text; only explanation and word class come from the
        // list.
        mWordTooltips.push_back(
            {word.position, word.positionEnd, word.word, meaning.e, meaning.wc, word.layerGuid});
    }
}

const WordTooltip* WordTooltipController::GetWordTooltip(const std::vector<WordTooltip>& aList,
                                                         std::string_view aLayerGuid, int aIndex) {
    const auto found = std::find_if(aList.begin(), aList.end(), [&](const WordTooltip& tooltip) {
        return tooltip.layerGuid == aLayerGuid && tooltip.position <= aIndex && aIndex <= tooltip.positionEnd;
    });
    // The result points into `aList` and is valid only as long as that list lives unchanged. An
    // empty guid finds nothing, even if a tooltip has an empty one too.
    return found == aList.end() || aLayerGuid.empty() ? nullptr : &*found;
}

std::vector<WordTooltip> WordTooltipController::GetWordTooltipsByLayer(std::string_view aLayerGuid) {
    std::vector<WordTooltip> found;
    if (!HasData() || aLayerGuid.empty()) return found;
    for (const WordTooltip& tooltip : Instance->mWordTooltips) {
        if (tooltip.layerGuid == aLayerGuid) found.push_back(tooltip);
    }
    return found;
}

void WordTooltipController::OnTooltipClicked(WordTooltipTemplate* aUnderline) {
    if (!mWindow) return;
    // The window gets its word before it is activated, so it doesn't appear with the previous one.
    mWindow->Init(aUnderline);
    mWindow->GetObject().SetActive(true);
}

void WordTooltipController::OnTooltipWindowClose() {
    if (mWindow) mWindow->GetObject().SetActive(false);
}
