/*
 * Ties the fields of a labelling game and of its single parts to the keys under which the game's
 * data names them.
 */
#include "games/labelling/LabellingData.h"

#include "base/Fields.h"

void LabellingData::Describe(Fields& fields) {
    fields("items", items)("enablecounter", enablecounter)("hasend", hasend)("hidenormal", hidenormal)(
        "animlabelhide", animlabelhide);
}

void LabellingData::Item::Describe(Fields& fields) {
    fields("layernormal", layernormal)("layeractive", layeractive)("layerlabel", layerlabel)(
        "effect", effect)("mCanBeActivated", mCanBeActivated);
}
