// Reading and writing a large catalogue: 20,000 records of 40 members.
#include <benchmark/benchmark.h>

#include "base/Json.h"

namespace {

// One Describe serves reading as well as writing, so a member added here takes part in both.
struct Picture {
    std::string small, large;
    int width = 0, height = 0;
    void Describe(Fields& f) { f("small", small)("large", large)("width", width)("height", height); }
};

// A record with many kinds of members: texts, numbers, flags, optional values, a nested object and
// a list. DescribeAll gives 32 of them numbered names, from text0 to text11 and so on.
struct Item {
    static constexpr std::size_t textCount = 12, numberCount = 10, flagCount = 5;
    std::array<std::string, textCount> texts;
    std::array<int, numberCount> numbers{};
    std::array<bool, flagCount> flags{};
    std::array<std::optional<float>, 5> shares;
    Picture cover;
    std::vector<std::string> terms;
    // MakeItems leaves it unset, so that an empty optional is part of the work too.
    std::optional<std::string> absent;

    void Describe(Fields& f) {
        DescribeAll(f, "text", texts);
        DescribeAll(f, "number", numbers);
        DescribeAll(f, "flag", flags);
        DescribeAll(f, "share", shares);
        f("cover", cover)("terms", terms)("absent", absent);
    }
    // A template, since the arrays differ in type and length. The names are put together anew for
    // each record, and that is part of the measured time.
    template <class List>
    static void DescribeAll(Fields& f, const std::string& name, List& list) {
        for (std::size_t i = 0; i < list.size(); ++i) f(name + std::to_string(i), list[i]);
    }
};

// The values differ from record to record, but are the same in each run. The largest number is
// 19,999 * 7 = 139,993; the flags stay false.
std::vector<Item> MakeItems() {
    std::vector<Item> items(20'000);
    for (std::size_t i = 0; i < items.size(); ++i) {
        Item& item = items[i];
        for (auto& text : item.texts) text = "A text of the usual length " + std::to_string(i);
        for (auto& number : item.numbers) number = static_cast<int>(i * 7);
        for (auto& share : item.shares) share = static_cast<float>(i) / 10;
        item.cover = {"covers/small/" + std::to_string(i) + ".webp",
                      "covers/large/" + std::to_string(i) + ".webp", 400, 300};
        item.terms = {"7c9e6679", "550e8400", "16fd2706"};
    }
    return items;
}

void ReadRecords(benchmark::State& state) {
    // Made before the loop, so that neither the records nor their writing count.
    const std::string text = Json::Write(MakeItems());
    for (auto _ : state) benchmark::DoNotOptimize(Json::Read<std::vector<Item>>(text));
    // The length of the text times the runs, from which the library works out the bytes read per
    // second.
    state.SetBytesProcessed(static_cast<std::int64_t>(text.size()) * state.iterations());
}
BENCHMARK(ReadRecords)->Unit(benchmark::kMillisecond);

void WriteRecords(benchmark::State& state) {
    const auto items = MakeItems();
    // DoNotOptimize keeps the compiler from dropping a result that nobody uses. The text is freed
    // within the loop, so that counts as well.
    for (auto _ : state) benchmark::DoNotOptimize(Json::Write(items));
}
BENCHMARK(WriteRecords)->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
