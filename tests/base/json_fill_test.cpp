/*
 * Fills records from JSON through the fields that FIELDS lists and checks what is kept, replaced
 * or refused. One record is filled twice, as the second filling shows the difference between
 * lists, maps, nested records and values that aren't mentioned. The faults are told apart by the
 * path at the beginning of their message.
 */
#include "base/json_fill.h"

#include <gtest/gtest.h>

#include <map>

#include "base/ordered_map.h"

namespace {

// Green follows Red and is therefore 5, which is how the key "5" finds it below.
NAMED_ENUM(Colour, std::int32_t, None = 0, Red = 4, Green)

struct Part {
    std::string Id;
    // A default other than zero shows whether a missing count was left alone or cleared.
    std::int32_t Count = 7;
    FIELDS(Id, Count)
    bool operator==(const Part&) const = default;
};
struct Whole {
    std::vector<Part> Parts;
    base::OrderedMap<std::string, std::vector<std::int64_t>> Prices;
    std::map<Colour, float> Shares;
    Part Inner;
    Colour Tint = Colour::None;
    std::vector<std::uint8_t> Seal;
    std::optional<bool> Open;
    std::string Name = "kept";
    std::uint32_t Mask = 0;
    FIELDS(Parts, Prices, Shares, Inner, Tint, Seal, Open, Name, Mask)
};

TEST(JsonFill, FillsInPlace) {
    Whole whole;
    // Keys and names of enumerators match whatever their case, an unknown key is passed over with
    // all that is in it, 3.0 counts as a whole number, and bytes come as Base64.
    base::FillFromJson(whole, R"({
        "parts": [{"ID": "a", "count": 1}, {"id": "b", "unknown": {"x": [1]}}],
        "Prices": {"soft": [1, 9007199254740993], "hard": [3.0]},
        "shares": {"red": 0.5, "5": 0.25},
        "inner": {"count": 2},
        "tint": "GREEN", "seal": "AP8=", "open": true, "mask": 4294967295
    })");
    EXPECT_EQ(whole.Parts, (std::vector<Part>{{"a", 1}, {"b", 7}}));
    EXPECT_EQ(whole.Prices.begin()->first, "soft");
    // This is 2^53 + 1, which a double can't hold: it would arrive as ...992 if numbers went
    // through floating point.
    EXPECT_EQ(whole.Prices.At("soft")[1], 9007199254740993);
    EXPECT_EQ(whole.Shares, (std::map<Colour, float>{{Colour::Red, 0.5f}, {Colour::Green, 0.25f}}));
    EXPECT_EQ(whole.Tint, Colour::Green);
    EXPECT_EQ(whole.Seal, (std::vector<std::uint8_t>{0, 255}));
    EXPECT_EQ(whole.Open, true);
    EXPECT_EQ(whole.Mask, 4294967295u);

    // Lists are replaced, maps merged, nested records filled, and the rest stays.
    base::FillFromJson(whole,
                       R"({"parts": [{"id": "c"}], "prices": {"hard": []}, "inner": {"id": "i"}, "open": null})");
    // The count is 7 and not the 1 that stood in this place before: the list's elements are made
    // anew.
    EXPECT_EQ(whole.Parts, (std::vector<Part>{{"c", 7}}));
    EXPECT_EQ(whole.Prices.Size(), 2u);
    EXPECT_TRUE(whole.Prices.At("hard").empty());
    EXPECT_EQ(whole.Inner, (Part{"i", 2}));
    EXPECT_EQ(whole.Open, std::nullopt);
    EXPECT_EQ(whole.Name, "kept");
}

TEST(JsonFill, TellsWhereTheFaultIs) {
    // The path names fields as the record spells them, but map keys as the JSON does. 4294967296
    // and -1 lie just outside the mask's 32 bits, 1e60 is beyond a float and 1e300 beyond the
    // count. The last two are faulty as a whole and have no field to name.
    for (const auto& [json, place] : std::initializer_list<std::pair<const char*, const char*>>{
             {R"({"parts": [{"count": "many"}]})", "Parts[0].Count: "},
             {R"({"prices": {"soft": 3}})", "Prices.soft: "},
             {R"({"tint": "blue"})", "Tint: "},
             {R"({"mask": 4294967296})", "Mask: "},
             {R"({"mask": -1})", "Mask: "},
             {R"({"shares": {"red": 1e60}})", "Shares.red: "},
             {R"({"inner": {"count": 1e300}})", "Inner.Count: "},
             {R"({"parts": )", ""},
             {R"([])", ""}}) {
        Whole whole;
        try {
            base::FillFromJson(whole, json);
            // Reached only when the fault was accepted without an exception.
            ADD_FAILURE() << json;
        } catch (const base::JsonError& error) {
            EXPECT_TRUE(std::string_view(error.what()).starts_with(place)) << error.what();
        }
    }
}

}  // namespace
