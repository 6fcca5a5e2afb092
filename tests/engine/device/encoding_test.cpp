/*
 * Compares hashes and identifiers with known values and forms, and sends text through gzip and
 * back, with damaged and oversized input refused.
 */
#include <gmock/gmock.h>

#include "engine/device/guid.h"
#include "engine/device/gzip.h"
#include "engine/device/hash.h"

namespace engine {
namespace {

using testing::Eq;
using testing::MatchesRegex;
using testing::Optional;

TEST(HashTest, KnownAnswers) {
    EXPECT_EQ(ToHex(Sha1("abc")), "a9993e364706816aba3e25717850c26c9cd0d89d");
    EXPECT_EQ(ToHex(Md5("")), "d41d8cd98f00b204e9800998ecf8427e");
}

TEST(GuidTest, FormAndByteOrder) {
    // The first three groups are little-endian, so the bytes d4 1d 8c d9 read d98c1dd4; the rest
    // keeps its order.
    EXPECT_EQ(GuidText(Md5("")), "d98c1dd4-008f-04b2-e980-0998ecf8427e");
    // The 4 marks a random identifier, and 8, 9, a or b its variant.
    EXPECT_THAT(RandomGuid(), MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}"));
    EXPECT_NE(RandomGuid(), RandomGuid());
}

TEST(GzipTest, UnpacksWhatItPackedAndRefusesTheRest) {
    std::string text;
    for (int i = 0; i < 100'000; ++i) text += std::to_string(i * 7919 % 1000);
    const std::string packed = Gzip(text);
    EXPECT_LT(packed.size(), text.size());
    EXPECT_THAT(Gunzip(packed), Optional(Eq(text)));
    EXPECT_THAT(Gunzip(Gzip("")), Optional(Eq("")));
    // The limit is for the unpacked size: one byte too few refuses, the exact size passes.
    EXPECT_EQ(Gunzip(packed, text.size() - 1), std::nullopt);
    EXPECT_THAT(Gunzip(packed, text.size()), Optional(Eq(text)));
    // Cuts into the eight bytes of checksum and length at the end.
    EXPECT_EQ(Gunzip(packed.substr(0, packed.size() - 5)), std::nullopt);
    EXPECT_EQ(Gunzip("no gzip"), std::nullopt);
    EXPECT_EQ(Gunzip(""), std::nullopt);
}

}  // namespace
}  // namespace engine
