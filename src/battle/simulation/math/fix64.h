#pragma once

#include <compare>
#include <concepts>
#include <cstdint>
#include <iosfwd>
#include <limits>
#include <string>
#include <string_view>

namespace battle {

/// A signed number with 32 fraction bits. Every fractional quantity of a battle is one, so that a battle comes out
/// the same on every machine: multiplication rounds down, division rounds to nearest (halves away from zero), and
/// what doesn't fit saturates.
class Fix64 {
public:
    static constexpr int FractionalPlaces = 32;

    constexpr Fix64() = default;
    /// Whole numbers convert by themselves; magnitudes of 2^31 and more wrap.
    template <std::integral T>
    constexpr Fix64(T whole) : raw_(static_cast<int64_t>(static_cast<uint64_t>(whole) << FractionalPlaces)) {}
    Fix64(std::floating_point auto) = delete;

    static constexpr Fix64 FromRaw(int64_t raw) {
        Fix64 result;
        result.raw_ = raw;
        return result;
    }
    /// The decimal number that a person would read in `value` (7 significant digits), as exactly as it fits.
    static Fix64 FromFloat(float value);
    /// The same with 15 significant digits.
    static Fix64 FromDouble(double value);
    /// Reads "3", "-2.5" or "2,25". Throws std::invalid_argument for anything else.
    static Fix64 Parse(std::string_view text);

    constexpr int64_t Raw() const { return raw_; }
    /// The next whole number below.
    constexpr int64_t ToInt64() const { return raw_ >> FractionalPlaces; }
    constexpr int32_t ToInt() const { return static_cast<int32_t>(ToInt64()); }
    float ToFloat() const;
    double ToDouble() const;
    /// The shortest decimal text that names this value and no other.
    std::string ToText() const;

    constexpr auto operator<=>(const Fix64&) const = default;

    friend constexpr Fix64 operator+(Fix64 a, Fix64 b) {
        int64_t sum = 0;
        if (__builtin_add_overflow(a.raw_, b.raw_, &sum)) return a.raw_ > 0 ? Highest() : Lowest();
        return FromRaw(sum);
    }
    friend constexpr Fix64 operator-(Fix64 a, Fix64 b) {
        int64_t difference = 0;
        if (__builtin_sub_overflow(a.raw_, b.raw_, &difference)) return a.raw_ >= 0 ? Highest() : Lowest();
        return FromRaw(difference);
    }
    friend constexpr Fix64 operator-(Fix64 a) {
        return a.raw_ == std::numeric_limits<int64_t>::min() ? Highest() : FromRaw(-a.raw_);
    }
    friend constexpr Fix64 operator*(Fix64 a, Fix64 b) {
        const Int128 product = static_cast<Int128>(a.raw_) * b.raw_;
        const auto high = static_cast<int64_t>(product >> 64);
        if (high != static_cast<int32_t>(high)) return (a.raw_ < 0) == (b.raw_ < 0) ? Highest() : Lowest();
        return FromRaw(static_cast<int64_t>(product >> FractionalPlaces));
    }
    /// Throws std::domain_error when `b` is zero.
    friend constexpr Fix64 operator/(Fix64 a, Fix64 b) {
        if (b.raw_ == 0) FailDivision();
        const bool negative = (a.raw_ < 0) != (b.raw_ < 0);
        const uint64_t dividend = Magnitude(a.raw_);
        const uint64_t divisor = Magnitude(b.raw_);
        UInt128 quotient = 0;
        if (dividend < (uint64_t{1} << 31)) {
            quotient = (((dividend << (FractionalPlaces + 1)) / divisor) + 1) >> 1;
        } else {
            quotient = (((static_cast<UInt128>(dividend) << (FractionalPlaces + 1)) / divisor) + 1) >> 1;
        }
        if (quotient > static_cast<UInt128>(std::numeric_limits<int64_t>::max()))
            return negative ? Lowest() : Highest();
        const auto result = static_cast<int64_t>(quotient);
        return FromRaw(negative ? -result : result);
    }
    /// The product of numbers that are known to be so small that it fits.
    static constexpr Fix64 MultiplySmall(Fix64 a, Fix64 b) {
        return FromRaw(static_cast<int64_t>((static_cast<Int128>(a.raw_) * b.raw_) >> FractionalPlaces));
    }

    constexpr Fix64& operator+=(Fix64 other) { return *this = *this + other; }
    constexpr Fix64& operator-=(Fix64 other) { return *this = *this - other; }
    constexpr Fix64& operator*=(Fix64 other) { return *this = *this * other; }
    constexpr Fix64& operator/=(Fix64 other) { return *this = *this / other; }

    /// Shifts the raw value; a negative count shifts right.
    constexpr Fix64 ShiftedLeft(int count) const {
        return count >= 0 ? FromRaw(static_cast<int64_t>(static_cast<uint64_t>(raw_) << count))
                          : FromRaw(raw_ >> -count);
    }

    static const Fix64 Zero, One, Half, Two, MaxValue, MinValue;
    static const Fix64 Pi, PiOver2, PiTimes2, Ln2, E, Deg2Rad, Rad2Deg;
    /// The smallest component that a vector can have without losing its direction when it is squared.
    static const Fix64 SmallestSqrt;

private:
    __extension__ typedef __int128 Int128;
    __extension__ typedef unsigned __int128 UInt128;

    static constexpr Fix64 Highest() { return FromRaw(std::numeric_limits<int64_t>::max()); }
    static constexpr Fix64 Lowest() { return FromRaw(std::numeric_limits<int64_t>::min()); }
    static constexpr uint64_t Magnitude(int64_t raw) {
        return raw < 0 ? ~static_cast<uint64_t>(raw) + 1 : static_cast<uint64_t>(raw);
    }
    [[noreturn]] static void FailDivision();

    int64_t raw_ = 0;
};

inline constexpr Fix64 Fix64::Zero = FromRaw(0);
inline constexpr Fix64 Fix64::One = FromRaw(4294967296);
inline constexpr Fix64 Fix64::Half = FromRaw(2147483648);
inline constexpr Fix64 Fix64::Two = FromRaw(8589934592);
inline constexpr Fix64 Fix64::MaxValue = FromRaw(std::numeric_limits<int64_t>::max());
inline constexpr Fix64 Fix64::MinValue = FromRaw(std::numeric_limits<int64_t>::min());
inline constexpr Fix64 Fix64::Pi = FromRaw(13493037704);
inline constexpr Fix64 Fix64::PiOver2 = FromRaw(6746518852);
inline constexpr Fix64 Fix64::PiTimes2 = FromRaw(26986075409);
inline constexpr Fix64 Fix64::Ln2 = FromRaw(2977044471);
inline constexpr Fix64 Fix64::E = FromRaw(11674931554);
inline constexpr Fix64 Fix64::Deg2Rad = FromRaw(74961320);
inline constexpr Fix64 Fix64::Rad2Deg = FromRaw(246083499208);
inline constexpr Fix64 Fix64::SmallestSqrt = FromRaw(65536);

constexpr Fix64 Min(Fix64 a, Fix64 b) {
    return b < a ? b : a;
}
constexpr Fix64 Max(Fix64 a, Fix64 b) {
    return a < b ? b : a;
}
constexpr Fix64 Clamp(Fix64 value, Fix64 lowest, Fix64 highest) {
    return value < lowest ? lowest : value > highest ? highest : value;
}
constexpr Fix64 Clamp01(Fix64 value) {
    return Clamp(value, Fix64::Zero, Fix64::One);
}
constexpr Fix64 Abs(Fix64 value) {
    return value < Fix64::Zero ? -value : value;
}
/// Whether `value` lies between the two ends, in whichever order they come; the ends belong to it.
constexpr bool InBetween(Fix64 value, Fix64 a, Fix64 b) {
    return Min(a, b) <= value && value <= Max(a, b);
}
constexpr Fix64 Floor(Fix64 value) {
    return Fix64::FromRaw(value.Raw() & ~int64_t{0xFFFFFFFF});
}
constexpr Fix64 Ceiling(Fix64 value) {
    return (value.Raw() & 0xFFFFFFFF) == 0 ? value : Floor(value) + Fix64::One;
}
/// To the nearest whole number; a half goes to the even one.
constexpr Fix64 Round(Fix64 value) {
    const int64_t fraction = value.Raw() & 0xFFFFFFFF;
    const Fix64 whole = Floor(value);
    const bool up = fraction > Fix64::Half.Raw() || (fraction == Fix64::Half.Raw() && (whole.ToInt64() & 1) != 0);
    return up ? whole + Fix64::One : whole;
}

/// Throws std::domain_error below zero.
Fix64 Sqrt(Fix64 value);
Fix64 Sin(Fix64 angle);
Fix64 Cos(Fix64 angle);
/// The nearest entry of the sine table, without interpolation.
Fix64 FastSin(Fix64 angle);
Fix64 FastCos(Fix64 angle);
/// Log2 and Ln throw std::domain_error at zero and below.
Fix64 Log2(Fix64 value);
Fix64 Ln(Fix64 value);
Fix64 Pow2(Fix64 exponent);
/// Throws std::domain_error for a zero base with a negative exponent.
Fix64 Pow(Fix64 base, Fix64 exponent);
/// By repeated squaring: exact as long as the multiplications are.
Fix64 Pow(Fix64 base, int exponent);

std::ostream& operator<<(std::ostream& out, Fix64 value);

}  // namespace battle
