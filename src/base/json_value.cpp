/*
 * Parses JSON with simdjson and lends its values to a callback, while the header stays free of the
 * library. A JsonValue carries the bits of a simdjson element, which points into the document of
 * the parser that ParseJson holds during the call. The conversions go by the kind of value found,
 * and a misfit throws a JsonError without a place. Within then adds a name or an index at a time
 * as the error travels outwards.
 */
#include "base/json_value.h"

#include <simdjson.h>

#include <bit>
#include <charconv>
#include <cmath>
#include <utility>

namespace base {

namespace {

using simdjson::dom::element;
using simdjson::dom::element_type;

// bit_cast needs equal sizes and trivially copyable types, so a simdjson whose element has another
// size stops the build here.
static_assert(sizeof(element) == sizeof(JsonValue) && std::is_trivially_copyable_v<element>);

element Element(const JsonValue& value) {
    return std::bit_cast<element>(value);
}
JsonValue Value(const element& value) {
    return std::bit_cast<JsonValue>(value);
}

[[noreturn]] void Misfit(const element& value, const char* wanted) {
    std::string found = simdjson::minify(value);
    if (found.size() > 40) found = found.substr(0, 37) + "...";
    throw JsonError(std::string("expected ") + wanted + ", found " + found);
}

// For a signed 64-bit T only a UINT64 can miss, being too large; for an unsigned one only a
// negative INT64.
template <class T, class Number>
T Fit(const element& found, Number number) {
    if constexpr (std::is_integral_v<T>) {
        if (!std::in_range<T>(number)) Misfit(found, std::is_signed_v<T> ? "a smaller number" : "no negative number");
    }
    return static_cast<T>(number);
}

template <class T>
T Number(const JsonValue& value) {
    const element found = Element(value);
    switch (found.type()) {
        case element_type::INT64:
            return Fit<T>(found, found.get_int64().value_unsafe());
        case element_type::UINT64:
            return Fit<T>(found, found.get_uint64().value_unsafe());
        case element_type::DOUBLE: {
            const double number = found.get_double().value_unsafe();
            if constexpr (std::is_integral_v<T>) {
                // The ends of the range, as numbers that a double has.
                const double end = std::is_signed_v<T> ? 0x1p63 : 0x1p64;
                // Casting a double that is out of range is undefined, so the check comes first.
                // The largest int64, 2^63 - 1, would round up to 2^63 as a double, hence the
                // strict comparison with the end. An unsigned T takes -0.5, which is cut to 0.
                if (!(number > (std::is_signed_v<T> ? -end : -1.0) && number < end)) Misfit(found, "a whole number");
            }
            return static_cast<T>(number);
        }
        case element_type::STRING: {
            const std::string_view text = found.get_string().value_unsafe();
            T number{};
            const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
            // The number has to fill the whole text: "12" passes, while "12 " and, for an integer,
            // "12.5" don't.
            if (error == std::errc() && end == text.data() + text.size()) return number;
            break;
        }
        default:
            break;
    }
    Misfit(found, "a number");
}

}  // namespace

// The base class is built first, so it reads both strings before the members move them away.
JsonError::JsonError(std::string problem, std::string place)
    : std::runtime_error(place.empty() ? problem : place + ": " + problem),
      problem_(std::move(problem)),
      place_(std::move(place)) {}

// A dot goes only before a member: "Level" becomes "[2].Level" in item 2, and that becomes
// "Heroes[2].Level" in Heroes, because a place that begins with a bracket gets none.
JsonError JsonError::Within(std::string_view member) const {
    const bool isMember = !place_.empty() && place_.front() != '[';
    return JsonError(problem_, std::string(member) + (isMember ? "." : "") + place_);
}
JsonError JsonError::Within(std::size_t item) const {
    const bool isMember = !place_.empty() && place_.front() != '[';
    return JsonError(problem_, "[" + std::to_string(item) + "]" + (isMember ? "." : "") + place_);
}

bool JsonValue::IsNull() const {
    return Element(*this).is_null();
}
bool JsonValue::IsText() const {
    return Element(*this).type() == element_type::STRING;
}

std::string JsonValue::ToJson() const {
    return simdjson::minify(Element(*this));
}

bool JsonValue::AsBool() const {
    const element found = Element(*this);
    if (found.type() == element_type::BOOL) return found.get_bool().value_unsafe();
    if (IsText()) {
        const std::string_view text = AsText();
        if (text == "true" || text == "True") return true;
        if (text == "false" || text == "False") return false;
        Misfit(found, "true or false");
    }
    return AsInteger() != 0;
}

std::int64_t JsonValue::AsInteger() const {
    return Number<std::int64_t>(*this);
}
std::uint64_t JsonValue::AsUnsigned() const {
    return Number<std::uint64_t>(*this);
}
double JsonValue::AsNumber() const {
    return Number<double>(*this);
}

std::string_view JsonValue::AsText() const {
    const element found = Element(*this);
    if (found.type() != element_type::STRING) Misfit(found, "a text");
    return found.get_string().value_unsafe();
}

std::size_t JsonValue::Count() const {
    const element found = Element(*this);
    if (found.type() != element_type::ARRAY) Misfit(found, "a list");
    const simdjson::dom::array items = found.get_array().value_unsafe();
    return items.size();
}

// The callable comes as a bare pointer together with a function that knows its type, so the loop
// needs no template. The pointer is used only during the call, and an exception from the visit
// ends the walk.
void JsonValue::VisitItems(void* receiver, void (*visit)(void*, JsonValue)) const {
    const element found = Element(*this);
    if (found.type() != element_type::ARRAY) Misfit(found, "a list");
    const simdjson::dom::array items = found.get_array().value_unsafe();
    for (const element item : items) visit(receiver, Value(item));
}

// A name that stands twice in the object is visited twice.
void JsonValue::VisitMembers(void* receiver, void (*visit)(void*, std::string_view, JsonValue)) const {
    const element found = Element(*this);
    if (found.type() != element_type::OBJECT) Misfit(found, "an object");
    const simdjson::dom::object members = found.get_object().value_unsafe();
    for (const auto& [name, value] : members) visit(receiver, name, Value(value));
}

void ParseJson(std::string_view text, const std::function<void(JsonValue)>& read) {
    // Some files begin with a byte order mark.
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
    // Owns the document and its strings, so values and text views kept beyond read() would dangle.
    // Having a parser per call also lets read() call ParseJson again.
    simdjson::dom::parser parser;
    element root;
    if (const auto error = parser.parse(text.data(), text.size()).get(root)) {
        throw JsonError(std::string("not a JSON text: ") + simdjson::error_message(error));
    }
    read(Value(root));
}

}  // namespace base
