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
    using Meanings = std::map<std::string, const WPWordWrapper*>;
    const auto toKey = [](std::string_view word) {
        return Unicode::ToLower(Unicode::Trim(std::string(word)));
    };
    std::map<std::string, Meanings> texts;  // of several entries for one text or word, the first counts
    for (const WPTextWrapper& text : aWordList.texts) {
        const auto [place, isNew] = texts.try_emplace(text.layerGuid);
        if (!isNew) continue;
        for (const WPWordWrapper& word : text.data) place->second.try_emplace(toKey(word.w), &word);
    }

    for (int i = 0; i < aBook.GetPageCount(); ++i) {
        const auto page = aBook.GetPageData(i);
        if (!page || !page->gametype.empty()) continue;
        for (const auto& layer : page->layers) {
            const auto meanings = texts.find(layer->guid);
            if (layer->type != static_cast<int>(Layer::LayerType::Text) || !layer->HasVariable("text") ||
                meanings == texts.end()) {
                continue;
            }
            // The layer will take them out too.
            const std::string text = RemoveSizeTags(layer->GetVariable<std::string>("text"));
            std::vector<std::string> unspaced;
            for (const auto& [word, meaning] : meanings->second) {
                if (WordTooltipHelper::IsUnspaced(word)) unspaced.push_back(word);
            }
            auto words = WordTooltipHelper::GetWordList(text, layer->guid);
            for (auto& word : WordTooltipHelper::FindUnspacedWords(text, layer->guid, unspaced)) {
                words.push_back(std::move(word));
            }
            for (const auto& word : words) {
                const auto meaning = meanings->second.find(toKey(word.word));
                if (meaning == meanings->second.end()) continue;
                mWordTooltips.push_back({word.position, word.positionEnd, word.word, meaning->second->e,
                                         meaning->second->wc, word.layerGuid});
            }
        }
    }
    mHasData = true;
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
    mWindow->Init(aUnderline);
    mWindow->GetObject().SetActive(true);
}

void WordTooltipController::OnTooltipWindowClose() {
    if (mWindow) mWindow->GetObject().SetActive(false);
}
