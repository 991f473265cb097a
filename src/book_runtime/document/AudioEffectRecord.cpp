/*
 * Names the eight fields of a page's sound to `Fields`, from guid to pitch.
 */
#include "book_runtime/document/AudioEffectRecord.h"

#include "base/Fields.h"

void Xml::AudioEffect::Describe(Fields& fields) {
    fields("guid", guid)("name", name)("resource", resource)("autoplay", autoplay)("loop", loop)(
        "interruptable", interruptable)("volume", volume)("pitch", pitch);
}
