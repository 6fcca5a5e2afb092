/*
 * Checks two small tools: a map that remembers the order in which its keys came, and Base64 in
 * both directions, where anything but a complete and correctly padded text is refused.
 */
#include <gmock/gmock.h>

#include <array>

#include "base/base64.h"
#include "base/ordered_map.h"

namespace base {
namespace {

using testing::Eq;
using testing::Optional;

TEST(OrderedMap, KeepsTheOrderOfArrivalWhenKeysLeave) {
    OrderedMap<std::string, int> map{{"b", 1}, {"a", 2}, {"c", 3}};
    EXPECT_TRUE(map.Erase("b"));
    // Writing to a key that is there keeps its place, while "b", erased before, comes back at the
    // end.
    map["a"] = 4;
    map["b"] = 5;
    EXPECT_EQ(map, (OrderedMap<std::string, int>{{"a", 4}, {"c", 3}, {"b", 5}}));
    EXPECT_EQ(*map.Find("c"), 3);
}

TEST(Base64Test, KnownAnswersAndRefusals) {
    constexpr std::array<std::array<const char*, 2>, 5> Known = {
        {{"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"\xff\xfe\xfd", "//79"}}};
    for (const auto& [bytes, text] : Known) {
        EXPECT_EQ(ToBase64(bytes), text);
        EXPECT_THAT(FromBase64(text), Optional(Eq(bytes)));
    }
    // Padding that is missing, short, too long or in the middle, and a character outside the
    // alphabet.
    for (const char* text : {"Z", "Zg", "Zg=", "Zg===", "Zg==Zg==", "Zm9v====", "=", "Zm9*"}) {
        EXPECT_EQ(FromBase64(text), std::nullopt) << text;
    }
}

}  // namespace
}  // namespace base
