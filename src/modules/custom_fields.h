#pragma once

#include <string>
#include <string_view>

#include "base/json_fill.h"
#include "base/json_writer.h"

// What a class of the game adds to the modules' items and profiles: the fields that its FIELDS names. They are
// stored and sent as the text of one JSON object. Include this in source files only.
namespace modules {

template <class T>
std::string WriteCustomFields(const T& value) {
    if constexpr (base::Record<T>) {
        base::JsonWriter writer(base::JsonWriter::Absent::WriteNull, base::JsonWriter::Enums::Numbers);
        writer.Write(value);
        return writer.TakeText();
    } else {
        return "{}";
    }
}

// Members that the class lacks are ignored. A text that doesn't fit, or none at all, gives the class's own defaults.
template <class T>
T ReadCustomFields(std::string_view text) {
    if constexpr (base::Record<T>) {
        try {
            T value;
            base::FillFromJson(value, text);
            return value;
        } catch (const base::JsonError&) {
            return T();
        }
    }
    return T();
}

}  // namespace modules
