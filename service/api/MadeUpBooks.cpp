/*
 * Enlarges the library with copies of its real books under new ids, titles, authors, dates and
 * terms. FillUp takes the real books in turn and changes each copy before adding it. The copies
 * keep the folder of their model, so the same content opens for them. It needs the lists that the
 * constructor has prepared.
 */
#include <array>
#include <random>

#include "api/Library.h"
#include "store/Time.h"

namespace {

// Must stay clear of the real books' ids, because Find returns the first match and would hide a
// made-up book with the same one.
constexpr int firstId = 10001;
constexpr int oldestDays = 1500;

constexpr std::array moods{"Sleepy", "Brave", "Tiny",   "Hungry", "Curious", "Noisy",  "Shy",   "Clever",
                           "Lost",   "Muddy", "Gentle", "Grumpy", "Lucky",   "Wobbly", "Quiet", "Last"};
constexpr std::array heroes{"Badger", "Otter",  "Dragon", "Robot",   "Penguin", "Tiger",
                            "Snail",  "Pirate", "Whale",  "Goose",   "Panda",   "Giant",
                            "Beetle", "Fox",    "Walrus", "Tractor", "Owl"};
constexpr std::array plots{"Goes to Sea",       "and the Moon",     "Finds a Friend",    "in the Snow",
                           "Bakes a Cake",      "and the Red Kite", "Learns to Fly",     "at the Market",
                           "Can't Sleep",       "Builds a Boat",    "and the Long Road", "Plants a Garden",
                           "on the Night Train"};
constexpr std::array authors{"Ada Brook",  "Wen Li",     "Tomas Berg", "Nia Okoye",
                             "Rosa Marin", "Kit Harlow", "Jun Sato"};

// The lengths of the lists share no factor, so titles come again only after all combinations.
std::string MakeTitle(std::size_t index) {
    // With 16, 17 and 13 entries there are 3536 combinations. Index 0 gives "The Sleepy Badger
    // Goes to Sea", and index 3536 gives the same title with " 2" after it.
    const std::size_t round = index / (moods.size() * heroes.size() * plots.size());
    return std::string("The ") + moods[index % moods.size()] + " " + heroes[index % heroes.size()] + " " +
           plots[index % plots.size()] + (round > 0 ? " " + std::to_string(round + 1) : "");
}

// Other addresses of the same pictures, which no cache can share.
void MoveCovers(Json& book) {
    constexpr std::string_view covers = "{files}/covers";
    for (Json& member : book) {
        // Only pictures given as parts have a url. For book 10001, "{files}/covers/fox-square"
        // becomes "{files}/covers/10001/fox-square", so the new id must be set before this runs.
        if (!member.is_object() || !member.contains("url")) continue;
        std::string& url = member["url"].get_ref<std::string&>();
        if (url.starts_with(covers)) url.insert(covers.size(), "/" + book["id"].dump());
    }
}

}  // namespace

void Library::FillUp(int count) {
    std::map<int, std::vector<int>> termsByTaxonomy;
    for (const Json& term : mLists["terms"]) termsByTaxonomy[term["taxonomyId"]].push_back(term["id"]);
    const int levels = GetLevels().at(0)["taxonomyId"];
    const std::string today = Time::Today();
    // Starts from the default seed, so each run draws the same numbers. One more or one fewer draw
    // in the loop changes all the books after it.
    std::minstd_rand random;

    Json& books = mLists["v2/books"];
    // Fixed before the loop, so that copies are made of real books only. Without any, the loop
    // doesn't start, which also avoids a remainder by zero.
    const std::size_t samples = books.size();
    for (std::size_t i = 0; samples > 0 && std::ssize(books) < count; ++i) {
        Json book = books[i % samples];
        book["id"] = firstId + i;
        book["title"] = MakeTitle(i);
        book["author"] = authors[i % authors.size()];
        book["publishedAt"] = Time::DaysLater(today, -static_cast<int>(random() % oldestDays)) + "T08:00:00Z";
        book["isFeatured"] = false;
        book["terms"] = Json::array();
        for (const auto& [taxonomy, terms] : termsByTaxonomy) {
            // A book always gets one reading level. Of another taxonomy it gets a term with a
            // chance of its size in eight: 2 terms give 2 in 8, and 8 or more always give one.
            const bool hasOne = taxonomy == levels || random() % 8 < terms.size();
            if (hasOne) book["terms"].push_back(terms[random() % terms.size()]);
        }
        // The model's badge lists the model's id and not the new one.
        book.erase("badges");
        MoveCovers(book);
        books.push_back(std::move(book));
    }
}
