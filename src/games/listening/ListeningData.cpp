/*
 * Ties the fields of a listening game and of its single questions to their keys in the data:
 * layers, sounds, animations and the index of the right option.
 */
#include "games/listening/ListeningData.h"

#include "base/Fields.h"

void ListeningData::Describe(Fields& fields) {
    fields("layereffect", layereffect)("items", items)("effectgood", effectgood)("effectbad", effectbad)(
        "animsymbolshow", animsymbolshow)("animsymbolhide", animsymbolhide)("animoptionhide", animoptionhide)(
        "animresult", animresult);
}

void ListeningData::Item::Describe(Fields& fields) {
    fields("layersymbol", layersymbol)("effect", effect)("layeroptions", layeroptions)(
        "layerresults", layerresults)("validanswer", validanswer);
}
