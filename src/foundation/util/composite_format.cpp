/*
 * Fills placeholders such as {0,5:N2} in a text with arguments. AppendFormat copies the plain text
 * and hands what stands between braces to AppendPlaceholder, which has the argument turned into
 * text and pads it. Numbers with a format are split into decimal digits, rounded as strings and
 * joined again, either by a standard letter or by a pattern. A failure at any step travels back as
 * an empty optional or false, and FormatOrRaw answers it with the raw format.
 */
#include "foundation/util/composite_format.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>

#include "engine/core/utf8.h"
#include "foundation/util/number_signs.h"

namespace foundation {
namespace {

constexpr int MaxPrecision = 99;

// A number split into what the formats below put together again.
struct Number {
    // May be set for a zero too, as for -0.0; Join decides whether a minus is shown.
    bool negative = false;
    std::string whole;     // no leading zeros, at least one digit
    std::string fraction;  // every digit there is
};

Number Split(std::uint64_t magnitude, bool negative) {
    return {negative, std::to_string(magnitude), ""};
}

Number Split(std::int64_t value) {
    // Negated as an unsigned number, because the lowest 64-bit value has no positive counterpart
    // in its own type.
    return Split(value < 0 ? std::uint64_t{0} - static_cast<std::uint64_t>(value) : static_cast<std::uint64_t>(value),
                 value < 0);
}

// All decimal digits, so that ties are seen as ties and round away from zero.
Number Split(double value) {
    // Enough for the largest double: 309 whole digits, the point and 120 decimals.
    char buffer[512];
    // 120 decimals cover the 99 that a standard format can ask for and the next one, which decides
    // the rounding. They also make sure that there is a point to split at. The digits are those of
    // the stored value: 0.125 is an exact tie and gives 0.13, while 1.005 is stored slightly lower
    // and gives 1.00.
    const auto end = std::to_chars(buffer, buffer + sizeof buffer, std::abs(value), std::chars_format::fixed, 120).ptr;
    const std::string_view text(buffer, static_cast<std::size_t>(end - buffer));
    const auto point = text.find('.');
    return {std::signbit(value), std::string(text.substr(0, point)), std::string(text.substr(point + 1))};
}

void Round(Number& number, std::size_t decimals) {
    // Zeros are added so that the deciding digit exists; a whole number gets its decimals this way
    // too.
    number.fraction.resize(std::max(number.fraction.size(), decimals + 1), '0');
    const bool up = number.fraction[decimals] >= '5';
    number.fraction.resize(decimals);
    if (!up) return;
    // Whole and fraction are joined so that a carry can cross the point. 9.996 with two decimals
    // becomes 999, then 000 with a 1 in front, and is cut from the right into 10 and 00.
    std::string digits = number.whole + number.fraction;
    auto digit = digits.rbegin();
    while (digit != digits.rend() && *digit == '9') *digit++ = '0';
    if (digit == digits.rend()) {
        digits.insert(digits.begin(), '1');
    } else {
        ++*digit;
    }
    number.whole = digits.substr(0, digits.size() - decimals);
    number.fraction = digits.substr(digits.size() - decimals);
}

bool IsZero(const Number& number) {
    const auto zero = [](char c) { return c == '0'; };
    return std::ranges::all_of(number.whole, zero) && std::ranges::all_of(number.fraction, zero);
}

std::string Group(const std::string& whole, char sign = ',') {
    std::string text;
    for (std::size_t i = 0; i < whole.size(); ++i) {
        // A sign goes wherever the digits still to come are a multiple of three, but not at the
        // very start: 1234567 gives 1,234,567 and 123456 gives 123,456.
        if (i > 0 && (whole.size() - i) % 3 == 0) text += sign;
        text += whole[i];
    }
    return text;
}

std::string Join(const Number& number, const std::string& whole, char point = '.') {
    // Tested after rounding, so -0.001 with two decimals shows as 0.00 without a minus. The test
    // uses the number's own digits, since `whole` may already contain group signs.
    std::string text = number.negative && !IsZero(number) ? "-" : "";
    text += whole;
    if (!number.fraction.empty()) text += point + number.fraction;
    return text;
}

// Patterns such as 0, 00.00 or 0.#: zeros are digits that always show, # shows when needed, a comma between digits
// asks for groups of three. Text around the digits stays as it is.
std::string FormatPattern(Number number, std::string_view pattern) {
    constexpr std::string_view digits = "0#.,";
    const auto first = pattern.find_first_of(digits);
    // A pattern without any digit sign is plain text, and the number does not appear.
    if (first == std::string_view::npos) return std::string(pattern);
    const auto last = pattern.find_last_of(digits);
    const std::string_view core = pattern.substr(first, last - first + 1);
    // Without a point the whole core counts as the part before it, and the part for decimals is
    // empty.
    const auto point = std::min(core.find('.'), core.size());
    const std::string_view wholePart = core.substr(0, point);
    const std::string_view decimalPart = core.substr(std::min(point + 1, core.size()));

    const auto count = [](std::string_view text, std::string_view set) {
        return static_cast<std::size_t>(
            std::ranges::count_if(text, [&](char c) { return set.find(c) != std::string_view::npos; }));
    };
    Round(number, count(decimalPart, "0#"));
    // Decimals up to the last 0 of the pattern stay, later ones only if they are not trailing
    // zeros. With 0.0#, 1.5 gives 1.5 and 1 gives 1.0.
    const std::size_t keep = decimalPart.find_last_of('0') == std::string_view::npos
                                 ? 0
                                 : count(decimalPart.substr(0, decimalPart.find_last_of('0') + 1), "0#");
    while (number.fraction.size() > keep && number.fraction.back() == '0') number.fraction.pop_back();

    const auto firstZero = wholePart.find('0');
    // From the first 0 on, every digit sign asks for a digit, # included, but commas don't count:
    // 0,000 asks for four, so 5 becomes 0,005.
    const std::size_t minDigits = firstZero == std::string_view::npos ? 0 : count(wholePart.substr(firstZero), "0#");
    // Without a 0 before the point a lone zero is dropped: 0.5 with #.## gives .5.
    if (number.whole == "0" && minDigits == 0) number.whole.clear();
    if (number.whole.size() < minDigits) number.whole.insert(0, minDigits - number.whole.size(), '0');
    const bool grouped = wholePart.find(',') != std::string_view::npos;
    // The minus stands at the digits, behind the text before them: -5 with (0) gives (-5).
    return std::string(pattern.substr(0, first)) + Join(number, grouped ? Group(number.whole) : number.whole) +
           std::string(pattern.substr(last + 1));
}

// A letter with up to two digits is one of the standard formats.
struct Standard {
    // In upper case, whatever the format had.
    char letter;
    int digits;  // -1: not given
};

// What doesn't fit here is taken as a pattern by the caller. A single unknown letter does fit and
// fails later, in FormatNumber.
std::optional<Standard> ParseStandard(std::string_view format) {
    if (format.empty() || format.size() > 3) return std::nullopt;
    // Clearing this bit turns small ASCII letters into capitals. Digits and pattern signs end up
    // outside A to Z.
    const char letter = static_cast<char>(format[0] & ~0x20);
    if (letter < 'A' || letter > 'Z') return std::nullopt;
    int digits = -1;
    if (format.size() > 1) {
        const auto [end, error] = std::from_chars(format.data() + 1, format.data() + format.size(), digits);
        if (error != std::errc() || end != format.data() + format.size() || digits > MaxPrecision) return std::nullopt;
    }
    return Standard{letter, digits};
}

// Numbers without a format. Those with a point get as many digits as their type can vouch for, and an exponent only
// where these don't reach.
template <class T>
std::string Plain(T value) {
    char buffer[64];
    char* end = buffer;
    if constexpr (std::is_floating_point_v<T>) {
        // A negative zero is replaced, so no minus shows. The digits are 7 for a float and 15 for
        // a double.
        end = std::to_chars(buffer, buffer + sizeof buffer, value == 0 ? T{0} : value, std::chars_format::general,
                            std::numeric_limits<T>::digits10 + (std::is_same_v<T, float> ? 1 : 0))
                  .ptr;
        std::replace(buffer, end, 'e', 'E');
    } else {
        end = std::to_chars(buffer, buffer + sizeof buffer, value).ptr;
    }
    return std::string(buffer, end);
}

template <class T>
std::optional<std::string> FormatNumber(T value, std::string_view format) {
    if constexpr (std::is_floating_point_v<T>) {
        // These have no digits to split, so they are answered before any format is looked at.
        if (std::isnan(value)) return "NaN";
        if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
    }
    if (format.empty()) return Plain(value);
    const auto split = [&] {
        // 64-bit integers are split as they are; a detour through double would lose digits of
        // large ones.
        if constexpr (std::is_same_v<T, std::uint64_t>) {
            return Split(value, false);
        } else if constexpr (std::is_same_v<T, std::int64_t>) {
            return Split(value);
        } else {
            return Split(static_cast<double>(value));
        }
    };
    const auto standard = ParseStandard(format);
    if (!standard) return FormatPattern(split(), format);

    Number number = split();
    const auto decimals = static_cast<std::size_t>(standard->digits < 0 ? 2 : standard->digits);
    switch (standard->letter) {
        case 'G':
            return Plain(value);
        case 'D':
            // For integers only; with a floating-point value the placeholder fails. The zeros go
            // behind the minus: -42 with D5 gives -00042.
            if constexpr (std::is_integral_v<T>) {
                const auto digits = static_cast<std::size_t>(std::max(standard->digits, 1));
                if (number.whole.size() < digits) number.whole.insert(0, digits - number.whole.size(), '0');
                return (number.negative ? "-" : "") + number.whole;
            }
            return std::nullopt;
        case 'N': {
            // Only this format uses the current number signs. F below always has a point and no
            // groups.
            const NumberSigns signs = NumberSigns::Current();
            Round(number, decimals);
            return Join(number, Group(number.whole, signs.Group), signs.Decimal);
        }
        case 'F':
            Round(number, decimals);
            return Join(number, number.whole);
        case 'X':
            if constexpr (std::is_integral_v<T>) {
                char buffer[32];
                const auto end =
                    std::to_chars(buffer, buffer + sizeof buffer, static_cast<std::uint64_t>(value), 16).ptr;
                std::string text(buffer, end);
                // The case of the format's letter decides that of the digits: 255 gives 00FF with
                // X4 and 00ff with x4.
                if (format[0] == 'X') {
                    for (char& c : text) c = static_cast<char>(c >= 'a' ? c - 0x20 : c);
                }
                const auto digits = static_cast<std::size_t>(std::max(standard->digits, 1));
                if (text.size() < digits) text.insert(0, digits - text.size(), '0');
                return text;
            }
            return std::nullopt;
        default:
            return std::nullopt;
    }
}

// Moves `text` past the number only on success. A leading minus is accepted, a plus or a space is
// not.
bool ReadInt(std::string_view& text, int& value) {
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc()) return false;
    text.remove_prefix(static_cast<std::size_t>(end - text.data()));
    return true;
}

void SkipSpaces(std::string_view& text) {
    while (!text.empty() && text.front() == ' ') text.remove_prefix(1);
}

// Reads what stands between the braces: index, alignment, format.
bool AppendPlaceholder(std::string& out, std::string_view body, FormatArgs args) {
    int index = 0;
    // ReadInt would accept a minus, which is meaningful for a width but not for an index.
    if (body.empty() || body[0] == '-' || !ReadInt(body, index)) return false;
    if (static_cast<std::size_t>(index) >= args.size()) return false;
    SkipSpaces(body);
    // A positive width aligns to the right, a negative one to the left: 42 with {0,5} gets three
    // spaces in front, with {0,-5} three behind.
    int width = 0;
    if (!body.empty() && body.front() == ',') {
        body.remove_prefix(1);
        SkipSpaces(body);
        if (!ReadInt(body, width) || std::abs(width) > 1000) return false;
        SkipSpaces(body);
    }
    std::string_view format;
    if (!body.empty()) {
        if (body.front() != ':') return false;
        // All the rest belongs to the format, spaces included. An empty one after the colon counts
        // as none.
        format = body.substr(1);
    }
    const auto text = args[static_cast<std::size_t>(index)].ToText(format);
    if (!text) return false;
    // Counted in characters, not bytes, so that accented letters don't shorten the padding.
    const std::size_t length = engine::CharacterCount(*text);
    const auto wanted = static_cast<std::size_t>(std::abs(width));
    const std::size_t padding = wanted > length ? wanted - length : 0;
    out.append(width > 0 ? padding : 0, ' ').append(*text).append(width > 0 ? 0 : padding, ' ');
    return true;
}

}  // namespace

// Strings and truth values ignore the format; only numbers can fail on it.
std::optional<std::string> FormatArg::ToText(std::string_view format) const {
    return std::visit(
        [&](const auto& value) -> std::optional<std::string> {
            using T = std::decay_t<decltype(value)>;
            if constexpr (std::is_same_v<T, std::string>) {
                return value;
            } else if constexpr (std::is_same_v<T, bool>) {
                return value ? "True" : "False";
            } else {
                return FormatNumber(value, format);
            }
        },
        value_);
}

// Appends to what `out` already has. `format` must not point into `out`, whose memory may move
// while it grows.
bool AppendFormat(std::string& out, std::string_view format, FormatArgs args) {
    while (!format.empty()) {
        const auto brace = format.find_first_of("{}");
        out += format.substr(0, brace);
        if (brace == std::string_view::npos) break;
        const char kind = format[brace];
        format.remove_prefix(brace + 1);
        // A doubled brace stands for one: {{{0}}} with 7 gives {7}.
        if (!format.empty() && format.front() == kind) {
            out += kind;
            format.remove_prefix(1);
            continue;
        }
        if (kind == '}') return false;
        // The placeholder ends at the nearest closing brace, so its format can't contain one.
        const auto close = format.find('}');
        if (close == std::string_view::npos || !AppendPlaceholder(out, format.substr(0, close), args)) return false;
        format.remove_prefix(close + 1);
    }
    return true;
}

std::optional<std::string> TryFormat(std::string_view format, FormatArgs args) {
    std::string out;
    // The part written before the failure is dropped with `out`.
    if (!AppendFormat(out, format, args)) return std::nullopt;
    return out;
}

std::string FormatOrRaw(std::string_view format, FormatArgs args) {
    auto text = TryFormat(format, args);
    return text ? *std::move(text) : std::string(format);
}

}  // namespace foundation
