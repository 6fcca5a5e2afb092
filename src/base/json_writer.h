/*
 * Builds JSON in one growing string, with the type of a value choosing its Write overload at
 * compile time. Records pass their fields to WriteMember, which writes the name and calls Write
 * again for the value; pairs take the same way, while lists and maps run their own loops. No depth
 * or position is stored: the last character of the text tells whether a comma is due. The two
 * options given to the constructor hold for the whole text, and TakeText comes last.
 */
#pragma once

#include <charconv>
#include <cmath>
#include <concepts>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "base/named_enum.h"
#include "base/ordered_map.h"
#include "base/record.h"

namespace base {

/// Writes records as compact JSON, member by member in the order of their fields. A type of another kind joins with a
/// function WriteJson(JsonWriter&, const T&) beside it.
class JsonWriter {
public:
    // LeaveOut concerns members that are empty optionals. A null pointer, or an empty optional in
    // a list or map, is still written as null.
    enum class Absent { LeaveOut, WriteNull };
    enum class Enums { Names, Numbers };

    JsonWriter(Absent absent, Enums enums) : absent_(absent), enums_(enums) {}

    // The string is moved out and its content is unspecified afterwards, so nothing more should be
    // written with this writer.
    std::string TakeText() { return std::move(text_); }

    template <Record R>
    void Write(const R& record) {
        text_ += '{';
        WriteMembers(record);
        text_ += '}';
    }

    /// The members alone, to be put into an object that the caller writes.
    template <Record R>
    void WriteMembers(const R& record) {
        ForEachField(record, [this](std::string_view name, const auto& value) { WriteMember(name, value); });
    }

    template <class T>
    void WriteMember(std::string_view name, const T& value) {
        if (absent_ == Absent::LeaveOut && IsAbsent(value)) return;
        // A finished value doesn't end in an opening brace, as texts end in a quote, so a brace
        // here means that this is the first member. The object must be open already: back() on an
        // empty string is undefined.
        if (text_.back() != '{') text_ += ',';
        Write(name);
        text_ += ':';
        Write(value);
    }

    void OpenObject() { text_ += '{'; }
    void CloseObject() { text_ += '}'; }

    void Write(bool value) { text_ += value ? "true" : "false"; }
    template <class T>
    requires std::integral<T> &&(!std::same_as<T, bool>)void Write(T value) { text_ += std::to_string(value); }
    void Write(float value);
    void Write(std::string_view value);
    void Write(const std::string& value) { Write(std::string_view(value)); }
    template <class T>
    requires requires(JsonWriter& writer, const T& value) { WriteJson(writer, value); }
    void Write(const T& value) { WriteJson(*this, value); }
    template <NamedEnum T>
    void Write(T value) {
        if (enums_ == Enums::Names) {
            Write(ToText(value));
        } else {
            // The cast leads to the overload for integers, where even a one-byte type such as
            // int8_t comes out as digits.
            Write(static_cast<std::underlying_type_t<T>>(value));
        }
    }
    template <class T>
    void Write(const std::optional<T>& value) {
        if (value) {
            Write(*value);
        } else {
            text_ += "null";
        }
    }
    template <class T>
    void Write(const T* value) {
        if (value) {
            Write(*value);
        } else {
            text_ += "null";
        }
    }
    template <class T, class Allocator>
    void Write(const std::vector<T, Allocator>& values) {
        text_ += '[';
        for (const T& value : values) {
            if (text_.back() != '[') text_ += ',';
            Write(value);
        }
        text_ += ']';
    }
    template <class A, class B>
    void Write(const std::pair<A, B>& value) {
        OpenObject();
        WriteMember("Item1", value.first);
        WriteMember("Item2", value.second);
        CloseObject();
    }
    template <class T>
    void Write(const OrderedMap<std::string, T>& map) {
        OpenObject();
        for (const auto& [key, value] : map) {
            if (text_.back() != '{') text_ += ',';
            Write(key);
            text_ += ':';
            Write(value);
        }
        CloseObject();
    }

private:
    template <class T>
    static bool IsAbsent(const T&) {
        return false;
    }
    // Being the more specialized template, this one wins for optionals; values of other types
    // count as present.
    template <class T>
    static bool IsAbsent(const std::optional<T>& value) {
        return !value;
    }

    std::string text_;
    Absent absent_;
    Enums enums_;
};

}  // namespace base
