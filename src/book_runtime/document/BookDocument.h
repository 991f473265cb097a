/*
 * Holds a book in memory as a tree: a `Book` owns a list of pages, and each `Page` its layers,
 * sounds, tracks, variables and game texts. The fields are public and start with usable defaults.
 * `Describe` gives them their names, and the `Game...` getters choose among the language forms of
 * a text.
 */
#pragma once

#include <string>
#include <vector>

#include "base/Clock.h"
#include "base/Color.h"
#include "base/Guid.h"
#include "book_runtime/document/AudioEffectRecord.h"
#include "book_runtime/document/LayerRecord.h"
#include "book_runtime/document/ListOf.h"
#include "book_runtime/document/TrackRecord.h"
#include "book_runtime/document/Variable.h"

class Fields;

// The document that a book folder holds as "book.xml". It is never written back, but changes in memory while
// the book is open.
namespace Xml {

// Plain assignment replaces everything, the guid and the lists included. `Copy` is different: it
// keeps the page's identity and adds the source's items to its own.
struct Page {
    using Texts = std::vector<std::string>;  // right-to-left forms: with diacritics, without

    // One switch for all pages. It matters only where `lang` is 1; with 2 the form without
    // diacritics is preferred anyway.
    static inline bool ArabicWithoutTashkeel = true;

    // Each new page gets its own guid, which a copy by assignment overwrites.
    std::string guid = CreateGuid();
    std::string name;
    float length = 0;
    bool hasenddelay = true;
    ListOf<Layer> layers;
    ListOf<AudioEffect> effects;
    ListOf<Track> tracks;
    VariableList variables;
    std::string loadingscreen;
    std::string narration;
    std::string gametype;
    std::string gamedata;
    bool gameoverlay = true;
    std::string gamedescription;
    Texts gamedescriptionLang;
    std::string gamefxdesc;
    std::string gameresultgood = "Well done!";
    Texts gameresultgoodLang;
    std::string gamefxgood;
    std::string gameresultokay = "Good work! But you can do better!";
    Texts gameresultokayLang;
    std::string gamefxokay;
    std::string gameresultbad = "Sorry, try again!";
    Texts gameresultbadLang;
    std::string gamefxbad;
    int lang = 0;  // 1: a right-to-left page; 2: right-to-left game texts

    void Describe(Fields& fields);
    void Copy(const Page& source);

    // The getters are evaluated at each call, so a change of `lang` or of the switch shows at
    // once.
    std::string GameDescription() const { return GetLangString(gamedescription, gamedescriptionLang); }
    std::string GameResultGood() const { return GetLangString(gameresultgood, gameresultgoodLang); }
    std::string GameResultOkay() const { return GetLangString(gameresultokay, gameresultokayLang); }
    std::string GameResultBad() const { return GetLangString(gameresultbad, gameresultbadLang); }
    std::string GetLangString(const std::string& international, const Texts& langs) const;

    static void SetLangArabicString(Texts& langs, std::string value, std::string valueWithoutTashkeel);
    static void CopyLang(const Texts& source, Texts& target) { target = source; }
};

struct Book {
    std::string id;
    ListOf<Page> pages;
    std::string font;
    int fontsize = 30;
    Color fontcolor;
    Color highlightcolor;
    // Starts as the moment at which the record is made.
    DateTime lastupdate = Clock::GetNow();

    void Describe(Fields& fields);
};

}  // namespace Xml
