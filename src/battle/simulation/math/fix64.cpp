/*
 * Does the fixed-point work that needs more than a few inline operations: reading and printing
 * decimals, roots, sines, logarithms and powers. Fix64 results are computed with integers on raw
 * values, often through 128-bit intermediates; even floats and doubles enter through their printed
 * decimal digits. Both sines share one reduction to a quarter circle and one table, and the
 * cosines shift the angle and call them. Pow with a Fix64 exponent is built from Log2 and Pow2.
 */
#include "battle/simulation/math/fix64.h"

#include <array>
#include <bit>
#include <cstdio>
#include <cstdlib>
#include <ostream>
#include <stdexcept>

#include "base/parse_number.h"
#include "battle/simulation/math/sine_table.h"

namespace battle {

namespace {

__extension__ typedef __int128 Int128;
__extension__ typedef unsigned __int128 UInt128;

constexpr int Places = Fix64::FractionalPlaces;

/// The product without a check whether it fits.
int64_t FastMultiply(int64_t a, int64_t b) {
    // The shift rounds down, for negative products too, and the cast drops upper bits, so the
    // product must stay below 2^31 in magnitude.
    return static_cast<int64_t>((static_cast<Int128>(a) * b) >> Places);
}

Fix64 ParseWhole(std::string_view text) {
    if (const auto value = base::ParseNumber<int32_t>(text)) return *value;
    throw std::invalid_argument("\"" + std::string(text) + "\" is not a whole number");
}

/// The value that a text like "-1.2345e-05" names, as printf writes it for magnitudes below 2^31.
Fix64 FromDecimal(const char* text) {
    const bool negative = *text == '-';
    UInt128 digits = 0;
    int decimals = 0;
    bool inFraction = false;
    for (const char* at = text + (negative ? 1 : 0); *at != '\0'; ++at) {
        // The exponent moves the point: "-1.2345e-05" has the digits 12345 and 4 decimals;
        // subtracting -5 makes that 9, so the magnitude is 12345 / 10^9.
        if (*at == 'e') {
            decimals -= std::atoi(at + 1);
            break;
        }
        if (*at < '0' || *at > '9') {  // the decimal point of whatever locale is set
            inFraction = true;
            continue;
        }
        digits = digits * 10 + static_cast<unsigned>(*at - '0');
        if (inFraction) ++decimals;
    }
    // At most 15 digits, so that the numerator keeps room for 32 fraction bits and for rounding.
    constexpr int MaxDecimals = 27;
    // With digits below 10^15, more than 27 decimals leave less than 10^-12, far under half a raw
    // unit, so the result would round to 0 anyway.
    if (digits == 0 || decimals > MaxDecimals) return 0;
    // One extra bit is kept, so that adding 1 and halving rounds to nearest.
    UInt128 numerator = digits << (Places + 1);
    UInt128 denominator = 1;
    for (; decimals > 0; --decimals) denominator *= 10;
    for (; decimals < 0; ++decimals) numerator *= 10;
    const UInt128 raw = (numerator / denominator + 1) >> 1;
    // Printing can round up to the limit: 2147483647.9999998 becomes 2.14748364800000e+09, whose
    // raw value 2^63 no longer fits.
    if (raw > static_cast<UInt128>(Fix64::MaxValue.Raw())) return negative ? Fix64::MinValue : Fix64::MaxValue;
    const auto result = static_cast<int64_t>(raw);
    return Fix64::FromRaw(negative ? -result : result);
}

Fix64 FromFloatingPoint(double value, const char* format) {
    constexpr double Limit = 2147483648.0;
    if (value >= Limit) return Fix64::MaxValue;
    if (value <= -Limit) return Fix64::MinValue;
    // Infinities have saturated above; NaN fails both comparisons and ends as 0 here.
    if (value != value) return 0;
    char text[32];
    std::snprintf(text, sizeof text, format, value);
    return FromDecimal(text);
}

/// An angle brought into the first quarter of the circle.
struct ReducedAngle {
    int64_t Angle;
    bool FlipHorizontal;
    bool FlipVertical;
};

ReducedAngle Reduce(int64_t angle) {
    // A remainder by 2π alone would multiply the rounding error of 2π by the number of turns.
    // Larger multiples carry more digits of π, so the loop goes from 2^29 · π down to 2π and
    // leaves less than one turn, with the sign of the angle.
    constexpr int64_t LargePi = 7244019458077122842;  // 2^29 · π
    int64_t reduced = angle;
    for (int shift = 0; shift < 29; ++shift) {
        const int64_t modulus = LargePi >> shift;
        if (reduced >= modulus || reduced <= -modulus) reduced %= modulus;
    }
    if (angle < 0) reduced += Fix64::PiTimes2.Raw();
    // The second half of the circle is the first with its sign turned, and the second quarter
    // mirrors the first. At 5π/4, π comes off, FlipVertical is set and π/4 remains.
    const bool flipVertical = reduced >= Fix64::Pi.Raw();
    while (reduced >= Fix64::Pi.Raw()) reduced -= Fix64::Pi.Raw();
    const bool flipHorizontal = reduced >= Fix64::PiOver2.Raw();
    if (flipHorizontal) reduced -= Fix64::PiOver2.Raw();
    return {reduced, flipHorizontal, flipVertical};
}

/// The angle whose sine is the cosine of this one.
Fix64 ToSineAngle(Fix64 angle) {
    // cos x equals both sin(x + π/2) and sin(x - 3π/2). Positive angles take the second form, so
    // that neither sum can overflow.
    const int64_t turn = angle > Fix64::Zero ? -Fix64::Pi.Raw() - Fix64::PiOver2.Raw() : Fix64::PiOver2.Raw();
    return Fix64::FromRaw(static_cast<int64_t>(static_cast<uint64_t>(angle.Raw()) + static_cast<uint64_t>(turn)));
}

/// Square roots of the 10-bit numbers whose upper two bits aren't both 0, rounded up, with 11 bits.
constexpr auto RootGuesses = [] {
    // The entry for n is the smallest r with r² ≥ (n + 1) · 4096, so it is no lower than the root
    // of any number starting with those ten bits: 256 gives 1026, as 1026² = 1052676 and 257 ·
    // 4096 = 1052672.
    std::array<uint16_t, 1024> guesses{};
    uint32_t root = 1024;
    for (uint32_t number = 256; number < 1024; ++number) {
        while (root * root < (number + 1) << 12) ++root;
        guesses[number] = static_cast<uint16_t>(root);
    }
    return guesses;
}();

/// The whole part of the square root.
uint64_t SquareRoot(uint64_t value) {
    if (value == 0) return 0;
    // An even shift can be undone by shifting the root back by half, and it brings a set bit into
    // the upper two, where the guesses start. 10 moves up by 60 and its root down by 30, which
    // leaves 3.
    const int shift = std::countl_zero(value) & ~1;
    const uint64_t scaled = value << shift;
    // Each of Heron's steps doubles the correct digits and stays above the root.
    uint64_t root = static_cast<uint64_t>(RootGuesses[scaled >> 54]) << 21;
    root = (root + scaled / root) / 2;
    root = (root + scaled / root) / 2;
    // A root of 2^32 would square to 0 in 64 bits, so it is tested apart.
    if (root * root > scaled || root >> 32 != 0) --root;
    return root >> (shift / 2);
}

uint64_t SquareRoot(UInt128 value) {
    const auto high = static_cast<uint64_t>(value >> 64);
    if (high == 0) return SquareRoot(static_cast<uint64_t>(value));
    // The root of the upper 64 bits gives the upper half of the digits, one more step the rest.
    const int shift = (64 - std::countl_zero(high) + 1) & ~1;
    // Adding 1 before the shift keeps the guess above the true root. Heron's step doesn't fall
    // below the whole part from there, so only a downward correction follows.
    UInt128 root = (static_cast<UInt128>(SquareRoot(static_cast<uint64_t>(value >> shift))) + 1) << (shift / 2);
    root = (root + value / root) / 2;
    if (root * root > value) --root;
    return static_cast<uint64_t>(root);
}

}  // namespace

// Not constexpr, so a division by zero in a constant expression stops the build instead of
// throwing.
void Fix64::FailDivision() {
    throw std::domain_error("Fix64: division by zero");
}

// Seven printed digits give 0.1f the raw value 429496730, the nearest to 0.1; scaling the float
// itself would give 429496736.
Fix64 Fix64::FromFloat(float value) {
    return FromFloatingPoint(value, "%.6e");
}

Fix64 Fix64::FromDouble(double value) {
    return FromFloatingPoint(value, "%.14e");
}

Fix64 Fix64::Parse(std::string_view text) {
    const std::size_t minus = text.find('-');
    const bool negative = minus != std::string_view::npos;
    if (negative) text.remove_prefix(minus + 1);
    const std::string quoted = "\"" + std::string(text) + "\"";

    const std::size_t point = text.find_first_of(".,");
    Fix64 result;
    if (point == std::string_view::npos) {
        result = ParseWhole(text);
    } else {
        const std::string_view decimals = text.substr(point + 1);
        if (decimals.find_first_of(".,") != std::string_view::npos) {
            throw std::invalid_argument("Invalid Fix64 implicit operation from string " + quoted);
        }
        // Nine digits are the most that are sure to fit the int32_t of ParseWhole, and 10^9 is the
        // largest power of ten that Fix64 holds.
        if (decimals.size() >= 10) {
            throw std::invalid_argument("Invalid Fix64 implicit operation. Decimal part is too big from string " +
                                        quoted);
        }
        const Fix64 whole = ParseWhole(text.substr(0, point));
        // The divisor follows the number of characters, not the value, so leading zeros keep their
        // weight: "2,25" is 2 + 25 / 10².
        result = whole + ParseWhole(decimals) / Pow(Fix64(10), static_cast<int>(decimals.size()));
    }
    // The sign comes last, so it covers the decimals and isn't lost with a whole part of 0, as in
    // "-0.5".
    return negative ? -result : result;
}

float Fix64::ToFloat() const {
    return static_cast<float>(raw_) / 4294967296.0f;
}

double Fix64::ToDouble() const {
    return static_cast<double>(raw_) / 4294967296.0;
}

std::string Fix64::ToText() const {
    // Unsigned, because the magnitude of MinValue, 2^63, doesn't fit an int64_t.
    const uint64_t magnitude = Magnitude(raw_);
    const uint64_t fraction = magnitude & 0xFFFFFFFF;
    const uint64_t whole = magnitude >> FractionalPlaces;
    // Ten decimals tell neighbouring values apart; mostly fewer do.
    uint64_t scale = 1;
    uint64_t decimals = 0;
    int digits = 0;
    // Each pass rounds the fraction to one more decimal and converts it back, until the same
    // fraction returns. One half stops at once with 5.
    while (fraction != 0) {
        scale *= 10;
        ++digits;
        decimals = static_cast<uint64_t>(((static_cast<UInt128>(fraction) * scale >> (FractionalPlaces - 1)) + 1) >> 1);
        const auto readBack =
            static_cast<uint64_t>(((static_cast<UInt128>(decimals) << (FractionalPlaces + 1)) / scale + 1) >> 1);
        // 0.99 first rounds to 10 tenths, which read back as 2^32. No fraction is that large, so
        // the loop goes on and `decimals` doesn't end up longer than `digits`.
        if (readBack == fraction) break;
    }
    std::string text = (raw_ < 0 ? "-" : "") + std::to_string(whole);
    if (digits == 0) return text;
    const std::string tail = std::to_string(decimals);
    return text + '.' + std::string(static_cast<std::size_t>(digits) - tail.size(), '0') + tail;
}

Fix64 Sqrt(Fix64 value) {
    if (value < Fix64::Zero) throw std::domain_error("Negative value passed to Sqrt");
    // The root of raw / 2^32 has the raw value √(raw · 2^32): 4 is 2^34, shifted to 2^66, and the
    // root 2^33 is 2.
    const UInt128 square = static_cast<UInt128>(static_cast<uint64_t>(value.Raw())) << Places;
    const uint64_t root = SquareRoot(square);
    // (root + ½)² is root² + root + ¼, so a remainder above root means that the next number is
    // nearer.
    const bool up = square - static_cast<UInt128>(root) * root > root;
    return Fix64::FromRaw(static_cast<int64_t>(root + (up ? 1 : 0)));
}

Fix64 Sin(Fix64 angle) {
    static const Fix64 StepsPerRadian = Fix64(SineTable::Last) / Fix64::PiOver2;
    const SineTable& table = SineTable::Get();
    const auto [reduced, flipHorizontal, flipVertical] = Reduce(angle.Raw());

    const Fix64 position = Fix64::FromRaw(FastMultiply(reduced, StepsPerRadian.Raw()));
    const Fix64 nearest = Round(position);
    const Fix64 rest = position - nearest;
    const int index = nearest.ToInt();
    const int neighbour = index + (rest > Fix64::Zero ? 1 : rest < Fix64::Zero ? -1 : 0);
    const int64_t value = table[flipHorizontal ? SineTable::Last - index : index];
    const int64_t next = table[flipHorizontal ? SineTable::Last - neighbour : neighbour];
    const int64_t delta = FastMultiply(rest.Raw(), value > next ? value - next : next - value);
    // In the mirrored quarter the sine falls as the position grows, so the share of the difference
    // is taken off. `rest` is signed, which covers neighbours on either side.
    const int64_t result = flipHorizontal ? value - delta : value + delta;
    return Fix64::FromRaw(flipVertical ? -result : result);
}

Fix64 FastSin(Fix64 angle) {
    const auto [reduced, flipHorizontal, flipVertical] = Reduce(angle.Raw());
    // One entry spans 2^15 raw units here; the end of the quarter is held at the last entry.
    const int index = static_cast<int>(std::min<int64_t>(reduced >> 15, SineTable::Last));
    const int64_t result = SineTable::Get()[flipHorizontal ? SineTable::Last - index : index];
    return Fix64::FromRaw(flipVertical ? -result : result);
}

Fix64 Cos(Fix64 angle) {
    return Sin(ToSineAngle(angle));
}

Fix64 FastCos(Fix64 angle) {
    return FastSin(ToSineAngle(angle));
}

Fix64 Log2(Fix64 value) {
    if (value <= Fix64::Zero) throw std::domain_error("Non-positive value passed to Log2");
    int64_t mantissa = value.Raw();
    int64_t result = 0;
    while (mantissa < Fix64::One.Raw()) {
        mantissa <<= 1;
        result -= Fix64::One.Raw();
    }
    while (mantissa >= Fix64::Two.Raw()) {
        mantissa >>= 1;
        result += Fix64::One.Raw();
    }
    // Squaring doubles the logarithm, so reaching 2 means that the next binary place is 1. For 3
    // the mantissa starts at 1.5 with the result 1; 1.5² = 2.25 adds ½ and leaves 1.125. Products
    // stay below 4, so FastMultiply can't lose upper bits.
    for (int64_t bit = Fix64::Half.Raw(); bit != 0; bit >>= 1) {
        mantissa = FastMultiply(mantissa, mantissa);
        if (mantissa >= Fix64::Two.Raw()) {
            mantissa >>= 1;
            result += bit;
        }
    }
    return Fix64::FromRaw(result);
}

Fix64 Ln(Fix64 value) {
    return Fix64::FromRaw(FastMultiply(Log2(value).Raw(), Fix64::Ln2.Raw()));
}

Fix64 Pow2(Fix64 exponent) {
    if (exponent == Fix64::Zero) return Fix64::One;
    const bool negative = exponent < Fix64::Zero;
    if (negative) exponent = -exponent;
    if (exponent == Fix64::One) return negative ? Fix64::Half : Fix64::Two;
    // 2^31 is the first power that doesn't fit. Exponents from -31 down all give the same tiny
    // positive number, not 0.
    if (exponent >= Fix64(31)) return negative ? Fix64::One / Fix64::MaxValue : Fix64::MaxValue;

    const int whole = exponent.ToInt();
    const Fix64 fraction = Fix64::FromRaw(exponent.Raw() & 0xFFFFFFFF);
    Fix64 result = Fix64::One;
    Fix64 term = Fix64::One;
    // Sums the series of e^(x · ln 2), each term being the one before times x · ln 2 / i. Factors
    // below 1 and rounding down bring the term to exactly 0, which ends the loop.
    for (int i = 1; term != Fix64::Zero; ++i) {
        term = Fix64::FromRaw(FastMultiply(FastMultiply(fraction.Raw(), term.Raw()), Fix64::Ln2.Raw())) / Fix64(i);
        result += term;
    }
    result = result.ShiftedLeft(whole);
    return negative ? Fix64::One / result : result;
}

Fix64 Pow(Fix64 base, Fix64 exponent) {
    // Tested before the zero base, so 0 to the power 0 is 1.
    if (base == Fix64::One || exponent == Fix64::Zero) return Fix64::One;
    if (base == Fix64::Zero) {
        if (exponent < Fix64::Zero) throw std::domain_error("Fix64: division by zero");
        return Fix64::Zero;
    }
    // A negative base ends in the exception of Log2. A product that is too large saturates, and
    // Pow2 caps it.
    return Pow2(exponent * Log2(base));
}

Fix64 Pow(Fix64 base, int exponent) {
    Fix64 result = Fix64::One;
    const bool negative = exponent < 0;
    // Widened before the sign changes, because the smallest int has no positive counterpart. The
    // bits select the squares: 13 is 1101, so the result is base · base⁴ · base⁸.
    for (auto left = static_cast<unsigned>(negative ? -static_cast<int64_t>(exponent) : exponent); left != 0;
         left >>= 1) {
        if ((left & 1) != 0) result *= base;
        base *= base;
    }
    // With a negative exponent, a result of 0, from a zero base or from rounding, makes this
    // division throw.
    return negative ? Fix64::One / result : result;
}

std::ostream& operator<<(std::ostream& out, Fix64 value) {
    return out << value.ToText();
}

}  // namespace battle
