/*
 * Builds the catalogue in memory from data files and the folders of packed books, then answers
 * lookups from it. The constructor merges the lists, turns picture names into links and drops
 * books that aren't packed, while Complete adds what a book's folder shows. Lookups by name or id
 * read these prepared lists. Archives, by contrast, are packed at the first request and then kept.
 */
#include "api/Library.h"

#include <sys/stat.h>

#include <algorithm>
#include <fstream>
#include <iostream>
#include <sstream>

#include "api/Archive.h"
#include "store/DataFile.h"
#include "store/Time.h"

namespace fs = std::filesystem;

namespace {

std::string Read(const fs::path& file) {
    std::ifstream stream(file, std::ios::binary);
    // A file that can't be opened becomes a 404 for a request, but in the constructor the same
    // exception stops the library from being built.
    if (!stream) throw Refusal(404, "no such file");
    std::ostringstream text;
    text << stream.rdbuf();
    return text.str();
}

std::int64_t WrittenAt(const fs::path& file) {
    // The time is in whole seconds, and 0 if the file can't be examined, so such a file never
    // counts as the newest.
    struct stat facts {};
    return stat(file.c_str(), &facts) == 0 ? facts.st_mtime : 0;
}

std::int64_t NewestIn(const fs::path& folder) {
    std::int64_t newest = 0;
    // Looks only at the folder's direct entries, not below them. An empty folder gives 0, and a
    // folder that doesn't exist throws.
    for (const auto& file : fs::directory_iterator(folder)) newest = std::max(newest, WrittenAt(file));
    return newest;
}

struct Pages {
    int count = 0;
    float seconds = 0;  // one after the other
};

// A page names its length before its layers do.
Pages CountPages(const std::string& book) {
    constexpr std::string_view page = "<page>", length = "<length>";
    Pages pages;
    // Searches the text without parsing the XML, so the tags must be written exactly so, without
    // attributes. Two pages with lengths 2.5 and 3 give a count of 2 and 5.5 seconds.
    for (std::size_t at = 0; (at = book.find(page, at)) != std::string::npos; at += page.size()) {
        ++pages.count;
        // Takes the first length after the page tag, which is why each page needs one of its own:
        // without it, the next page's length would be counted here too.
        const std::size_t number = book.find(length, at);
        if (number != std::string::npos)
            pages.seconds += std::strtof(book.c_str() + number + length.size(), nullptr);
    }
    return pages;
}

// Size names on the left, file name endings on the right. Six sizes share three files, so the
// endings here must match the names of the stored pictures.
constexpr std::pair<const char*, const char*> sizes[]{{"original", "-large"},    {"optimal", "-medium"},
                                                      {"original_xl", "-large"}, {"original_m", "-medium"},
                                                      {"original_s", "-small"},  {"landscape_m", "-medium"}};

// The API has two forms for a picture: the parts of its links, and the links themselves.
Json CoverParts(const std::string& name) {
    // The url stops before the size. For "fox-square", the size original_s adds "-small" and the
    // extension png, which leads to the same picture as the link
    // "{files}/covers/fox-square-small.png" from CoverLinks.
    Json cover{{"url", "{files}/covers/" + name}, {"extension", "png"}};
    for (const auto& [size, ending] : sizes) cover["versions"][size] = ending;
    return cover;
}

Json CoverLinks(const std::string& name) {
    Json links;
    for (const auto& [size, ending] : sizes) links[size] = "{files}/covers/" + name + ending + ".png";
    return links;
}

void AddCovers(Json& item, const std::string& name, Json (*form)(const std::string&)) {
    item["coverUrls"] = form(name + "-square");
    item["coverTallUrls"] = form(name + "-tall");
    item["coverShortUrls"] = form(name + "-short");
    // These members come from the data files and aren't passed on to clients. Erasing one that is
    // absent does nothing.
    item.erase("page");
    item.erase("cover");
}

void AddShelfCovers(Json& lists) {
    for (Json& series : lists["bookSeries"]) {
        const std::string name = "series-" + series["id"].dump();
        AddCovers(series, name, CoverLinks);
        series["featuredImageUrls"] = CoverLinks(name + "-top");
    }
    for (Json& playlist : lists["bookPlaylists"]) {
        const std::string name = "playlist-" + playlist["id"].dump();
        AddCovers(playlist, name, CoverParts);
        playlist["featuredImageUrls"] = {{"en", CoverParts(name + "-banner-en")},
                                         {"cn", CoverParts(name + "-banner-cn")}};
        playlist["featuredTopImageUrls"] = CoverParts(name + "-top");
    }
}

// Small pictures come in one size.
void LinkPictures(Json& list, const std::string& member) {
    for (Json& item : list) {
        // An item without a picture stays as it is and gets no links at all.
        if (!item.contains("picture")) continue;
        const std::string link = "{files}/pictures/" + item["picture"].get<std::string>() + ".png";
        for (const auto& size : sizes) item[member][size.first] = link;
        item.erase("picture");
    }
}

}  // namespace

// mPlaces is declared before mLists and so is set first, which reading the catalogue depends on.
// When data files share a list name, the one read later replaces the whole list.
Library::Library(Places places)
    : mPlaces(std::move(places)), mLists(ReadDataFile(mPlaces.data / "catalogue.json")) {
    mLists["questionBank"] = Json::parse(Read(mPlaces.data / "questions.json"));
    mLists.update(ReadDataFile(mPlaces.data / "general.json"));
    mLists.update(ReadDataFile(mPlaces.data / "comprehension.json"));
    // Must come before the loop over the books, since Complete copies whole badges into them,
    // links included.
    LinkPictures(mLists["terms"], "imageUrls");
    LinkPictures(mLists["badges"], "iconUrls");
    LinkPictures(mLists["avatars"], "mediaUrls");
    AddShelfCovers(mLists);
    Json books = Json::array();
    for (Json& book : mLists["v2/books"]) {
        const std::string folder = book["folder"];
        // A book counts as packed once its book.xml is there. Complete reads that file, so it may
        // only run after this check.
        if (fs::exists(mPlaces.books / folder / "book.xml")) {
            Complete(book);
            books.push_back(book);
        } else {
            std::cerr << "not packed, so not in the library: " << folder << std::endl;
        }
    }
    mLists["v2/books"] = books;
}

void Library::Complete(Json& book) const {
    const std::string folder = book["folder"];
    const Pages pages = CountPages(Read(mPlaces.books / folder / "book.xml"));
    // The version is the time of the newest file in the folder, as text. GetLatestUpdate turns it
    // back into a number, so it must stay purely numeric.
    const std::string version = std::to_string(NewestIn(mPlaces.books / folder));
    const std::string archive = "{files}/archives/" + book["id"].dump() + ".lrr";
    book["numberOfPages"] = pages.count;
    book["narrationTime"] = pages.seconds;
    book["lrrVersion"] = version;
    book["mediaUrl"] = archive;
    book["linuxMediaUrl"] = archive;
    book["wordListJsonUrl"] = "{files}/words/" + folder + ".json";
    book["wordListVersion"] = version;
    AddCovers(book, folder, CoverParts);
    book["featuredImageUrls"] = CoverParts(folder + "-banner");
    for (const Json& badge : mLists["badges"]) {
        // Holds a single badge in spite of its name: if several badges list the book, the last one
        // wins.
        if (std::ranges::count(badge["bookIds"], book["id"]) > 0) book["badges"] = badge;
    }
}

Json Library::List(const std::string& name, const std::string& locale) const {
    Json list = Translate(mLists.at(name), locale);
    // Only the translated copy loses its folder. The stored list keeps it, because archives,
    // voices and narrations are found through it.
    for (Json& item : list) item.erase("folder");
    return list;
}

Json Library::Ids(const std::string& name) const {
    Json ids = Json::array();
    for (const Json& item : mLists.at(name)) ids.push_back(item["id"]);
    return ids;
}

const Json* Library::Find(const std::string& name, int id) const {
    // The pointer leads into the stored list, so it mustn't be kept while the list grows, as in
    // FillUp. An unknown list name throws, while an unknown id gives null.
    const Json& list = Get(name);
    const auto item = std::ranges::find_if(list, [&](const Json& item) { return item["id"] == id; });
    return item == list.end() ? nullptr : &*item;
}

Json Library::GetLevels() const {
    // The setting is text and must begin with a number, or the conversion throws.
    const int taxonomy = std::stoi(GetSetting("level_taxonomy_id"));
    Json levels = Json::array();
    for (const Json& term : Get("terms")) {
        if (term["taxonomyId"] == taxonomy) levels.push_back(term);
    }
    return levels;
}

std::string Library::GetSetting(const std::string& key) const {
    for (const Json& row : Get("config")) {
        if (row["key"] == key) return row["value"];
    }
    throw std::runtime_error("the configuration lacks " + key);
}

void Library::SetSetting(const std::string& key, const std::string& value) {
    // Changes the rows in memory and not the data file. A key that has no row is ignored, not
    // added.
    for (Json& row : mLists["config"]) {
        if (row["key"] == key) row["value"] = value;
    }
}

std::string Library::GetLatestUpdate() const {
    std::int64_t newest = NewestIn(mPlaces.data);
    for (const Json& book : mLists["v2/books"]) {
        newest = std::max<std::int64_t>(newest, std::stoll(book["lrrVersion"].get<std::string>()));
    }
    // File times are in seconds and ToText takes milliseconds, hence the factor.
    return Time::ToText(newest * 1000);
}

const std::string& Library::GetArchive(int id) {
    const Json* book = FindBook(id);
    if (!book) throw Refusal(404, "no such book");
    // Reached only for known books, so unknown ids leave no entries behind. The reference stays
    // valid as other archives are added, because a map doesn't move its elements. Later changes to
    // the book's folder don't reach an archive that is already packed.
    std::string& archive = mArchives[id];
    if (archive.empty()) archive = Archive::Pack(mPlaces.books / (*book)["folder"].get<std::string>());
    return archive;
}

std::string Library::ReadFile(const std::string& folder, const std::string& file) const {
    // Keeps the name to a single plain file directly in the chosen folder.
    if (file.starts_with('.') || file.find('/') != std::string::npos) throw Refusal(404, "no such file");
    if (folder == "covers") return Read(mPlaces.covers / file);
    if (folder == "pictures" || folder == "extras") return Read(mPlaces.covers / folder / file);
    // The link names the book and not the file: "fox.json" leads to words.json in the folder
    // "fox", matching the links that Complete makes.
    if (folder == "words") return Read(mPlaces.books / fs::path(file).stem() / "words.json");
    throw Refusal(404, "no such file");
}

std::string Library::ReadVoice(const std::string& folder, const std::string& page) const {
    const Json& books = mLists["v2/books"];
    // The folder must be that of a book in the library, since it becomes part of the path. The
    // page "wind.ogg" then leads to the file "voice-wind.ogg".
    const bool isBook =
        std::ranges::any_of(books, [&](const Json& book) { return book["folder"] == folder; });
    if (!isBook || page.find('/') != std::string::npos) throw Refusal(404, "no such file");
    return Read(mPlaces.books / folder / ("voice-" + page));
}

fs::path Library::FindNarration(int id, const std::string& page) const {
    const Json* book = FindBook(id);
    if (!book || page.find('/') != std::string::npos) throw Refusal(404, "no such file");
    // Unlike ReadVoice, this takes the page without its ending and doesn't look whether the file
    // exists.
    return mPlaces.books / book->value("folder", "") / ("voice-" + page + ".ogg");
}
