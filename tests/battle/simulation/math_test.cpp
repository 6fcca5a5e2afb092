/*
 * Pins the simulation's number types to exact results, mostly down to the last bit. Fix64 keeps 32
 * fractional bits in a 64-bit integer, so 1 is raw 4294967296, and many checks compare raw values
 * to catch a deviation of one unit. Vectors, random numbers, quadratic roots, modifiable stats,
 * bit masks and hit points follow, chiefly with their edge cases.
 */
#include <gtest/gtest.h>

#include <limits>
#include <stdexcept>

#include "battle/simulation/core/constants.h"
#include "battle/simulation/math/bitmask_big.h"
#include "battle/simulation/math/fix64.h"
#include "battle/simulation/math/fix64_modifiable.h"
#include "battle/simulation/math/hit_points.h"
#include "battle/simulation/math/quadratic.h"
#include "battle/simulation/math/rng.h"
#include "battle/simulation/math/sine_table.h"
#include "battle/simulation/math/vec2.h"

namespace battle {
namespace {

constexpr int64_t Highest = std::numeric_limits<int64_t>::max();
constexpr int64_t Lowest = std::numeric_limits<int64_t>::min();

Fix64 Raw(int64_t raw) {
    return Fix64::FromRaw(raw);
}

TEST(Fix64, RoundsAndSaturatesTheSameEverywhere) {
    // Products are floored, so -1 raw times 1 raw stays -1, while quotients go to the nearest raw
    // unit, with halves away from zero: 42949672.96 becomes 42949673. Arithmetic that overflows
    // stops at the highest or lowest value, but converting a whole number that is too large wraps.
    const struct {
        const char* What;
        Fix64 Result;
        int64_t Expected;
    } cases[] = {
        {"-0.5 * 3", Raw(-2147483648) * Fix64(3), -6442450944},
        {"products are floored", Raw(-1) * Raw(1), -1},
        {"products are floored to 0", Raw(1) * Raw(1), 0},
        {"product too large", Fix64::MaxValue * Fix64(-2), Lowest},
        {"1 / 3", Fix64(1) / 3, 1431655765},
        {"-1 / 3", Fix64(-1) / 3, -1431655765},
        {"10 / 1000", Fix64(10) / 1000, 42949673},
        {"a half raw unit goes away from zero", Raw(-1) / 2, -1},
        {"quotient too large", Fix64::MaxValue / Fix64::Half, Highest},
        {"lowest / -1", Fix64::MinValue / -1, Highest},
        {"highest + 1", Fix64::MaxValue + 1, Highest},
        {"lowest - 1", Fix64::MinValue - 1, Lowest},
        {"-lowest", -Fix64::MinValue, Highest},
        {"round(2.5)", Round(Fix64(5) / 2), Fix64(2).Raw()},
        {"round(3.5)", Round(Fix64(7) / 2), Fix64(4).Raw()},
        {"round(-2.5)", Round(Fix64(-5) / 2), Fix64(-2).Raw()},
        {"ceiling(2)", Ceiling(2), Fix64(2).Raw()},
        {"ceiling just above 2", Ceiling(Fix64(2) + Raw(1)), Fix64(3).Raw()},
        {"sqrt(2)", Sqrt(2), 6074001000},
        {"sqrt(0)", Sqrt(0), 0},
        {"sqrt of the smallest", Sqrt(Raw(1)), 65536},
        {"sqrt of the largest", Sqrt(Fix64::MaxValue), 199032864766430},
        {"2^31 wraps", Fix64(int64_t{1} << 31), Lowest},
        {"sin(0)", Sin(0), 0},
        {"sin(pi/2)", Sin(Fix64::PiOver2), 4294967296},
        {"sin(pi)", Sin(Fix64::Pi), 0},
        {"cos(0)", Cos(0), 4294967296},
        {"2^-1", Pow2(-1), 2147483648},
        {"10^3", Pow(10, 3), Fix64(1000).Raw()},
        {"0^2.5", Pow(Fix64(0), Fix64(5) / 2), 0},
        {"log2(8)", Log2(8), Fix64(3).Raw()},
        {"the sum of all pushes is 1",
         (Fix64(1) - Constants::EnemyForceDeceleration) /
             (Fix64(1) - Pow(Constants::EnemyForceDeceleration, Constants::EnemyForceDurationTick)),
         Constants::EnemyForceToFirstTerm.Raw()},
    };
    for (const auto& [what, result, expected] : cases) EXPECT_EQ(result.Raw(), expected) << what;
    // ToInt floors instead of cutting towards zero, which would give 0.
    EXPECT_EQ((-Fix64::Half).ToInt(), -1);
    EXPECT_THROW(Fix64(1) / 0, std::domain_error);
    EXPECT_THROW(Sqrt(-1), std::domain_error);
    EXPECT_THROW(Ln(0), std::domain_error);
}

TEST(Fix64, SquareRootsAreExactlyRounded) {
    Rng rng(7);
    for (int i = 0; i < 20000; ++i) {
        // The shift by 0 to 61 bits spreads the samples over all magnitudes, from huge values down
        // to a few raw units.
        const int64_t raw = (int64_t{rng.GenInt()} << 32 | rng.GenInt()) >> (i % 62);
        __extension__ typedef unsigned __int128 UInt128;
        // The root of raw / 2^32, in raw units, is the root of raw * 2^32. That product can need
        // 95 bits, hence the 128-bit type.
        const UInt128 square = static_cast<UInt128>(raw) << 32;
        const auto root = static_cast<UInt128>(Sqrt(Raw(raw)).Raw());
        // (root - 1/2)² <= square <= (root + 1/2)²
        ASSERT_TRUE(root * root - root <= square && square <= root * root + root) << raw;
    }
}

TEST(Fix64, TheSineTableHasTheSameBitsEverywhere) {
    uint64_t hash = 0xCBF29CE484222325;
    for (int i = 0; i <= SineTable::Last; ++i) {
        // Folds the entries in order into one number, so a changed bit or two swapped entries show
        // up without listing the table.
        hash = (hash ^ static_cast<uint64_t>(SineTable::Get()[i])) * 0x100000001B3;
    }
    EXPECT_EQ(hash, 0xa5622a2d9cabaa9bu);
    // Every quarter of the circle, from both sides.
    for (const int degrees : {30, 150, 210, 330, -30, -210, 750}) {
        // -210 degrees is the same angle as 150, and 750 the same as 30, so these share the
        // positive sign.
        const double expected = degrees == 30 || degrees == 150 || degrees == -210 || degrees == 750 ? 0.5 : -0.5;
        EXPECT_NEAR(Sin(Fix64::Deg2Rad * degrees).ToDouble(), expected, 1e-6) << degrees;
        // FastSin may be off by a hundred times more than Sin.
        EXPECT_NEAR(FastSin(Fix64::Deg2Rad * degrees).ToDouble(), expected, 1e-4) << degrees;
        EXPECT_NEAR(Cos(Fix64::Deg2Rad * (degrees - 90)).ToDouble(), expected, 1e-6) << degrees;
    }
}

TEST(Fix64, ReadsAndWritesText) {
    EXPECT_EQ(Fix64::Parse("3"), Fix64(3));
    EXPECT_EQ(Fix64::Parse("-2.5"), Fix64(-5) / 2);
    EXPECT_EQ(Fix64::Parse("2,25"), Fix64(9) / 4);
    EXPECT_EQ(Fix64::Parse("0.1").Raw(), 429496730);
    // The float nearest to 0.1 is slightly larger and would give 429496736 if converted bit by
    // bit. The expected value is that of the decimal 0.1, the same as from Parse.
    EXPECT_EQ(Fix64::FromFloat(0.1f).Raw(), 429496730);
    EXPECT_EQ(Fix64::FromFloat(-1.75f), Fix64(-7) / 4);
    EXPECT_EQ(Fix64::FromFloat(1e30f), Fix64::MaxValue);
    EXPECT_EQ(Fix64::FromDouble(1e-30), Fix64(0));
    // Parse throws where FromFloat saturates: a number out of range is an error here, as are ten
    // decimals and a point without digits on both sides.
    for (const char* wrong : {"", "abc", "1.2.3", "1.", ".5", "0.1234567890", "99999999999"}) {
        EXPECT_THROW(Fix64::Parse(wrong), std::invalid_argument) << wrong;
    }

    EXPECT_EQ(Fix64::Parse("-0.1").ToText(), "-0.1");
    EXPECT_EQ(Fix64(-12).ToText(), "-12");
    // Neighbours stay apart.
    for (const int64_t raw : {int64_t{1}, int64_t{429496731}, Highest, Lowest, Fix64(7).Raw() - 1}) {
        // Compares with the value one raw unit below, or one above for Lowest, which has nothing
        // below it.
        EXPECT_NE(Raw(raw).ToText(), Raw(raw - (raw == Lowest ? -1 : 1)).ToText());
    }
}

TEST(Vec2, KeepsTheDirectionOfTinyVectors) {
    const auto [unit, length] = Vec2{3, 4}.NormalizedPair();
    EXPECT_EQ(length, Fix64(5));
    EXPECT_EQ(unit, (Vec2{Fix64(3) / 5, Fix64(4) / 5}));
    // Squares of such small parts are floored to 0, so the length has to be found on a scaled-up
    // vector.
    EXPECT_EQ((Vec2{Raw(300), Raw(400)}.Normalized()), unit);
    EXPECT_EQ(Vec2::Zero.Normalized(), Vec2::Zero);
    EXPECT_EQ(ProjectionInBetween({1, 5}, {0, 0}, {4, 0}), std::pair(true, Vec2{1, 0}));
    // The flag tells whether the foot of the perpendicular lies on the segment; the point itself
    // is not clamped to the end at 4.
    EXPECT_EQ(ProjectionInBetween({5, 5}, {0, 0}, {4, 0}), std::pair(false, Vec2{5, 0}));
}

TEST(Rng, DrawsTheSameNumbersFromTheLow31BitsOfItsSeed) {
    // The second seed differs from the first only in bit 31, which is ignored.
    for (const uint64_t seed : {uint64_t{1}, (uint64_t{1} << 31) + 1}) {
        Rng rng(seed);
        EXPECT_EQ(rng.GenInt(), 1103527590);
        EXPECT_EQ(rng.GenInt(), 377401575);
    }
    // Its second draw is 0, which has no logarithm.
    EXPECT_NO_THROW(Rng(204577074).GenNormal());
}

TEST(Quadratic, FindsRealRoots) {
    EXPECT_EQ(SolveQuadratic(1, -3, 2), std::pair(Fix64(1), Fix64(2)));
    // With no square term the single root, 4 / 2 = 2, is returned twice, so callers can read both
    // values in either case.
    EXPECT_EQ(SolveQuadratic(0, 2, -4), std::pair(Fix64(2), Fix64(2)));
    EXPECT_EQ(SolveQuadratic(1, 0, 1), std::nullopt);
    EXPECT_EQ(SolveQuadratic(0, 0, 1), std::nullopt);
}

TEST(Fix64Modifiable, CombinesFactorAndExtra) {
    Fix64Modifiable stat(10, 0, 20);
    stat.AddPercent(Fix64::Half);
    stat.AddAbsolute(2);
    // 10 * (1 + 0.5) + 2 = 17. One more full factor gives 27, shown as 20, and taking 1.5 off
    // again leaves 10 + 2 = 12, because only the result is clamped, not the stored sums.
    EXPECT_EQ(stat.Value(), Fix64(17));
    stat.AddPercent(1);
    EXPECT_EQ(stat.Value(), Fix64(20)) << "kept within its bounds";
    stat.RemovePercent(Fix64(3) / 2);
    EXPECT_EQ(stat.Value(), Fix64(12)) << "changes beyond the bounds are not forgotten";
}

TEST(BitmaskBig, FindsBitsByTheirOrder) {
    BitmaskBig bits(4160);
    EXPECT_EQ(bits.GetNthBit(0), -1);
    // Adding 7 twice counts once, and 4159 is the last bit of a 4160-bit mask. GetNthBit counts
    // the set bits from the lowest, starting at 0, and gives -1 when there are too few.
    for (const int bit : {4159, 7, 7, 64}) bits.AddBit(bit);
    EXPECT_EQ(bits.Count(), 3);
    EXPECT_EQ(bits.GetNthBit(0), 7);
    EXPECT_EQ(bits.GetNthBit(1), 64);
    EXPECT_EQ(bits.GetNthBit(2), 4159);
    EXPECT_EQ(bits.GetNthBit(3), -1);
    EXPECT_TRUE(bits.HasBit(64));
    EXPECT_FALSE(bits.HasBit(65));
}

TEST(HitPoints, TakeAndGiveOnlyWhatIsThere) {
    HitPoints hp(100);
    // Returns what was really taken, 100 of the 150, so hit points stop at 0.
    EXPECT_EQ(hp.TakeDamage(150), 100);
    EXPECT_FALSE(hp.IsAlive());
    EXPECT_EQ(hp.Heal(30), 30);
    EXPECT_EQ(HitPoints(50, 200).HpPercent(), 25);
    // A maximum of 0 must give 0 percent instead of dividing by zero.
    EXPECT_EQ(HitPoints(0, 0).HpPercent(), 0);
}

}  // namespace
}  // namespace battle
