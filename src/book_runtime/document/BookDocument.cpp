/*
 * Lists the fields of books and pages for `Fields`, merges one page into another, and picks the
 * language of a page's game texts. The lists of a page are described with the name of their items,
 * and the records in them describe themselves.
 */
#include "book_runtime/document/BookDocument.h"

#include "base/Fields.h"

namespace Xml {

void Page::Describe(Fields& fields) {
    fields("guid", guid)("name", name)("length", length)("hasenddelay", hasenddelay);
    fields("layers", layers).Items("layer");
    fields("effects", effects).Items("effect");
    fields("tracks", tracks).Items("track");
    // Unlike the other item names, this one has a capital letter.
    fields("variables", variables).Items("Variable");
    fields("loadingscreen", loadingscreen)("narration", narration);
    fields("gametype", gametype)("gamedata", gamedata)("gameoverlay", gameoverlay);
    fields("gamedescription", gamedescription)("gamefxdesc", gamefxdesc);
    fields("gamedescriptionLang", gamedescriptionLang).Items("string");
    fields("gameresultgood", gameresultgood)("gamefxgood", gamefxgood);
    fields("gameresultgoodLang", gameresultgoodLang).Items("string");
    fields("gameresultokay", gameresultokay)("gamefxokay", gamefxokay);
    fields("gameresultokayLang", gameresultokayLang).Items("string");
    fields("gameresultbad", gameresultbad)("gamefxbad", gamefxbad);
    fields("gameresultbadLang", gameresultbadLang).Items("string");
    fields("lang", lang);
}

void Page::Copy(const Page& source) {
    // Collects what this page keeps before `*this` is overwritten: its guid, language, variables
    // and lists. Everything else comes from the source.
    Page copy = source;
    copy.guid = guid;
    copy.lang = lang;
    copy.variables = variables;
    copy.layers = layers;
    copy.tracks = tracks;
    copy.effects = effects;
    *this = copy;
    // The source's items are added behind the page's own: 2 layers here and 3 there make 5. The
    // source must be another page, as these loops extend the lists of this one while they read.
    for (const auto& layer : source.layers) Append(layers).Copy(*layer);
    for (const auto& track : source.tracks) Append(tracks).Copy(*track);
    for (const auto& effect : source.effects) Append(effects).Copy(*effect);
}

std::string Page::GetLangString(const std::string& international, const Texts& langs) const {
    // A missing entry counts as an empty one, so a short or empty list falls through to the next
    // choice.
    const auto entry = [&](std::size_t index) { return index < langs.size() ? langs[index] : std::string(); };
    const bool isWithoutTashkeel = lang == 2 || (lang == 1 && ArabicWithoutTashkeel);
    // With `lang` 2 and the texts {"a", ""}, the second is empty, so "a" is returned; if both are
    // empty, `international` is. With `lang` 0 the list is ignored.
    if (isWithoutTashkeel && !entry(1).empty()) return entry(1);
    const bool isRightToLeft = lang == 1 || lang == 2;
    return isRightToLeft && !entry(0).empty() ? entry(0) : international;
}

void Page::SetLangArabicString(Texts& langs, std::string value, std::string valueWithoutTashkeel) {
    // Grows the list to two entries but never shrinks it, so any further entries survive.
    langs.resize(std::max<std::size_t>(langs.size(), 2));
    langs[0] = std::move(value);
    langs[1] = std::move(valueWithoutTashkeel);
}

void Book::Describe(Fields& fields) {
    fields("id", id)("font", font)("fontsize", fontsize)("fontcolor", fontcolor);
    fields("highlightcolor", highlightcolor)("lastupdate", lastupdate);
    fields("pages", pages).Items("page");
}

}  // namespace Xml
