/*
 * Turns matches and inputs into JSON and back by walking the fields of the records. On the way in,
 * Parse builds a tree from the text, and the Read overloads descend through it, the compound ones
 * handing their parts to the overload for the part's type. An EntryPath grows along with them, so
 * that a failure can name the entry. On the way out base::JsonWriter does the work, and the two
 * ToJson functions differ in how they treat absent members.
 */
#include "battle/simulation/match/match_json.h"

#include <cmath>
#include <limits>
#include <nlohmann/json.hpp>

#include "base/letters.h"
#include "battle/simulation/data/input_data.h"
#include "battle/simulation/match/entry_path.h"
#include "battle/simulation/match/match.h"
#include "battle/simulation/math/math_json.h"

namespace battle {

namespace {

using Json = nlohmann::ordered_json;

// An exact name wins over one that differs in letter case; without an exact one the first that
// matches counts. Null when there is none, and the callers then leave their field alone.
const Json* FindMember(const Json& object, std::string_view name) {
    const auto exact = object.find(name);
    if (exact != object.end()) return &*exact;
    for (const auto& [key, value] : object.items()) {
        if (base::SameLetters(key, name)) return &value;
    }
    return nullptr;
}

void Read(const Json& json, const EntryPath& path, bool& value) {
    if (!json.is_boolean()) path.Fail("expected true or false");
    value = json.get<bool>();
}

template <std::integral T>
void Read(const Json& json, const EntryPath& path, T& value) {
    bool fits = false;
    // Asked first because is_number_integer is true for unsigned numbers too, and a value above
    // the int64_t range would come out wrong there. A number such as 1.0 is neither and fails.
    if (json.is_number_unsigned()) {
        fits = std::in_range<T>(json.get<uint64_t>());
    } else if (json.is_number_integer()) {
        fits = std::in_range<T>(json.get<int64_t>());
    }
    if (!fits) {
        path.Fail("expected a whole number from " + std::to_string(std::numeric_limits<T>::min()) + " to " +
                  std::to_string(std::numeric_limits<T>::max()));
    }
    value = json.get<T>();
}

void Read(const Json& json, const EntryPath& path, MatchType& value) {
    uint64_t number = 0;
    Read(json, path, number);
    // Not checked against the named values, since Replay can be set on top of another type.
    value = static_cast<MatchType>(number);
}

void Read(const Json& json, const EntryPath& path, float& value) {
    if (json.is_number()) value = static_cast<float>(json.get<double>());
    // Checked after the narrowing: 1e39 is a finite double but becomes infinite as a float.
    if (!json.is_number() || !std::isfinite(value)) path.Fail("expected a number");
}

void Read(const Json& json, const EntryPath& path, std::string& value) {
    if (!json.is_string()) path.Fail("expected a text");
    value = json.get<std::string>();
}

// The kinds below contain one another.
template <class T>
void Read(const Json& json, const EntryPath& path, std::optional<T>& value);
template <class T>
void Read(const Json& json, const EntryPath& path, std::vector<T>& values);
template <class A, class B>
void Read(const Json& json, const EntryPath& path, std::pair<A, B>& value);
template <class T>
void Read(const Json& json, const EntryPath& path, base::OrderedMap<std::string, T>& map);

template <base::Record R>
void Read(const Json& json, const EntryPath& path, R& record) {
    if (!json.is_object()) path.Fail("expected an object");
    base::ForEachField(record, [&](std::string_view name, auto& field) {
        // Fields without a member keep their value, and members without a field are passed over.
        if (const Json* member = FindMember(json, name)) Read(*member, path / name, field);
    });
}

template <class T>
void Read(const Json& json, const EntryPath& path, std::optional<T>& value) {
    if (json.is_null()) {
        value.reset();
    } else {
        Read(json, path, value.emplace());
    }
}

template <class T>
void Read(const Json& json, const EntryPath& path, std::vector<T>& values) {
    if (!json.is_array()) path.Fail("expected a list");
    values.clear();
    values.reserve(json.size());
    for (const Json& element : json) {
        // Taken before the element is added: within one call the order of the arguments is open,
        // and the index could be one too high.
        const EntryPath elementPath = path[values.size()];
        Read(element, elementPath, values.emplace_back());
    }
}

template <class A, class B>
void Read(const Json& json, const EntryPath& path, std::pair<A, B>& value) {
    if (!json.is_object()) path.Fail("expected an object with Item1 and Item2");
    if (const Json* first = FindMember(json, "Item1")) Read(*first, path / "Item1", value.first);
    if (const Json* second = FindMember(json, "Item2")) Read(*second, path / "Item2", value.second);
}

template <class T>
void Read(const Json& json, const EntryPath& path, base::OrderedMap<std::string, T>& map) {
    if (!json.is_object()) path.Fail("expected an object");
    for (const auto& [key, element] : json.items()) Read(element, path / key, map[key]);
}

template <class R>
R Parse(std::string_view text) {
    // With false as the last argument a syntax error gives a discarded value instead of nlohmann's
    // own exception.
    const Json json = Json::parse(text, nullptr, false);
    if (json.is_discarded()) throw InvalidMatchError("not a JSON text");
    R record;
    Read(json, {}, record);
    return record;
}

}  // namespace

std::string ToJson(const Match& match) {
    // Enums go out as numbers because the Read for MatchType expects a number.
    base::JsonWriter writer(base::JsonWriter::Absent::LeaveOut, base::JsonWriter::Enums::Numbers);
    writer.Write(match);
    return writer.TakeText();
}

Match ParseMatch(std::string_view json) {
    return Parse<Match>(json);
}

std::string ToJson(const InputData& input) {
    base::JsonWriter writer(base::JsonWriter::Absent::WriteNull, base::JsonWriter::Enums::Numbers);
    writer.Write(input);
    return writer.TakeText();
}

InputData ParseInput(std::string_view json) {
    return Parse<InputData>(json);
}

}  // namespace battle
