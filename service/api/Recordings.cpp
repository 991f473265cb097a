/*
 * Answers with sound: narrations as ReadAloud changes them, and recordings that clients uploaded.
 * Take stores an upload as text under a new id and returns a link with that id, by which the last
 * route finds it and turns it back into bytes.
 */
#include "api/ReadAloud.h"
#include "api/Routes.h"

namespace {

// Recordings stand in the one file with all the rest, two letters for each byte.
std::string ToText(const std::string& bytes) {
    std::string text;
    text.reserve(bytes.size() * 2);
    // Unsigned, since a negative char would give an index below 0. The upper half comes first:
    // byte 175 becomes "af".
    for (const unsigned char byte : bytes) {
        text += "0123456789abcdef"[byte >> 4];
        text += "0123456789abcdef"[byte & 15];
    }
    return text;
}

std::string ToBytes(const std::string& text) {
    std::string bytes;
    bytes.reserve(text.size() / 2);
    // Undoes ToText two letters at a time, so "af" becomes byte 175 again; a single letter left at
    // the end is ignored.
    for (std::size_t i = 0; i + 1 < text.size(); i += 2) {
        bytes += static_cast<char>(std::stoi(text.substr(i, 2), nullptr, 16));
    }
    return bytes;
}

Answer Take(Store& store, const Call& call) {
    const auto type = call.form.find("type"), media = call.form.find("media");
    // Two parts with both names found leaves no room for another one.
    if (call.form.size() != 2 || type == call.form.end() || media == call.form.end()) {
        throw Refusal(422, "the form must have the parts type and media");
    }
    if (type->second.content != "game-audio") throw Refusal(422, "type must be game-audio");
    // The file name tells an uploaded file from a plain field.
    if (media->second.name.empty()) throw Refusal(422, "media must be a file");
    const std::string id = std::to_string(store.NewId());
    store.Common("recordings")[id] = ToText(media->second.content);
    // One version is stored, so both links in the answer are the same.
    const std::string link = "{files}/recordings/" + id;
    return Result({{"path", "recordings/" + id}, {"urls", {{"original", link}, {"optimized", link}}}});
}

}  // namespace

void AddRecordings(Router& router, Store& store, const Library& library) {
    router.Add("GET files/readAloud/{book}/{file}", Caller::anybody, [&](const Call& call) {
        // Drops the ending, so "12.wav" asks for the narration of page "12".
        const std::string page = std::filesystem::path(call.names.at("file")).stem();
        return Answer{.body = ReadAloud(library.FindNarration(call.Number("book"), page)),
                      .type = "audio/wav"};
    });
    router.Add(
        "POST media", Caller::anybody, [&](const Call& call) { return Take(store, call); }, "form");
    router.Add("GET files/recordings/{recording}", Caller::anybody, [&](const Call& call) {
        const Json& recordings = store.Common("recordings");
        const auto found = recordings.find(call.names.at("recording"));
        if (found == recordings.end()) throw Refusal(404, "no such recording");
        return Answer{.body = ToBytes(*found), .type = "audio/wav"};
    });
}
