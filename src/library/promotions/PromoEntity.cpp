/*
 * Reads promotions from JSON in two passes: the document first, with its entries kept as text,
 * then each entry by itself. One that can't be read is logged and left out, and the rest stay.
 */
#include "library/promotions/PromoEntity.h"

#include "base/FormatError.h"
#include "base/Json.h"
#include "base/Logging.h"

namespace {

struct Document {
    std::vector<JsonText> promos;

    void Describe(Fields& f) { f("promos", promos); }
};

template <class T>
std::optional<T> Read(std::string_view json) {
    try {
        return Json::Read<T>(json);
    } catch (const FormatError& error) {
        LogWarning(std::string("A promotion can't be read: ") + error.what());
        return {};
    }
}

}  // namespace

std::optional<PromoList> ReadPromoList(std::string_view json) {
    const auto document = json.empty() ? std::nullopt : Read<Document>(json);
    // No value means an empty text or an unreadable document, while a document without entries
    // gives an empty list.
    if (!document) return {};
    PromoList list;
    for (const JsonText& entry : document->promos) {
        if (auto promo = Read<PromoEntity>(entry.text))
            list.push_back(std::make_shared<PromoEntity>(std::move(*promo)));
    }
    return list;
}
