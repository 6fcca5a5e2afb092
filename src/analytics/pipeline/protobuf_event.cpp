/*
 * Turns a protobuf message into an event: its full name, and a map from field names to texts, read
 * by reflection. ToStringMap takes the set fields and writes single ones with Value::Text,
 * repeated ones with Repeated. Below that level the values are JSON: ToJson, Repeated and Value
 * call one another until no nested message is left. So a text ann stands bare as a parameter, but
 * as "ann" inside a nested message or a list.
 */
#include "analytics/pipeline/protobuf_event.h"

#include <fmt/format.h>
#include <google/protobuf/descriptor.h>
#include <google/protobuf/message.h>
#include <google/protobuf/util/json_util.h>

#include <algorithm>
#include <nlohmann/json.hpp>
#include <vector>

#include "base/base64.h"

namespace analytics {
namespace {

using google::protobuf::FieldDescriptor;
using google::protobuf::Message;
using google::protobuf::Reflection;

// Texts reach readers as JSON strings, whatever a player has written into them.
std::string Quoted(const std::string& text) {
    // The default handler would throw on text that isn't UTF-8; this one puts in replacement
    // characters.
    return nlohmann::json(text).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

// The fewest digits that read back to the same number, with a capital E before the exponent.
template <class Number>
std::string Shortest(Number number) {
    // 1e20 is written as 1E+20, and a float of 0.1 stays 0.1, as it isn't widened to double first.
    std::string text = fmt::format("{}", number);
    std::replace(text.begin(), text.end(), 'e', 'E');
    return text;
}

// Declared early because Value::Text and ToJson call each other.
std::string ToJson(const Message& message);

// One value of a field: the field's own, or the element at an index.
class Value {
public:
    // Keeps a reference to the message, which has to outlive the Value. A negative index means a
    // single field, 0 and up an element of a repeated one.
    Value(const Message& message, const FieldDescriptor* field, int index = -1)
        : message_(message), reflection_(*message.GetReflection()), field_(field), index_(index) {}

    std::string Text() const {
        switch (field_->cpp_type()) {
            case FieldDescriptor::CPPTYPE_INT32:
                return std::to_string(Get(&Reflection::GetInt32, &Reflection::GetRepeatedInt32));
            case FieldDescriptor::CPPTYPE_INT64:
                return std::to_string(Get(&Reflection::GetInt64, &Reflection::GetRepeatedInt64));
            case FieldDescriptor::CPPTYPE_UINT32:
                return std::to_string(Get(&Reflection::GetUInt32, &Reflection::GetRepeatedUInt32));
            case FieldDescriptor::CPPTYPE_UINT64:
                return std::to_string(Get(&Reflection::GetUInt64, &Reflection::GetRepeatedUInt64));
            case FieldDescriptor::CPPTYPE_DOUBLE:
                return Shortest(Get(&Reflection::GetDouble, &Reflection::GetRepeatedDouble));
            case FieldDescriptor::CPPTYPE_FLOAT:
                return Shortest(Get(&Reflection::GetFloat, &Reflection::GetRepeatedFloat));
            case FieldDescriptor::CPPTYPE_BOOL:
                return Get(&Reflection::GetBool, &Reflection::GetRepeatedBool) ? "true" : "false";
            case FieldDescriptor::CPPTYPE_ENUM: {
                const int number = Get(&Reflection::GetEnumValue, &Reflection::GetRepeatedEnumValue);
                // A number that the enumeration doesn't name is written in digits.
                const auto* name = field_->enum_type()->FindValueByNumber(number);
                return name ? name->name() : std::to_string(number);
            }
            case FieldDescriptor::CPPTYPE_STRING: {
                const std::string text = Get(&Reflection::GetString, &Reflection::GetRepeatedString);
                // Bytes needn't be UTF-8, so they go as base64.
                return field_->type() == FieldDescriptor::TYPE_BYTES ? base::ToBase64(text) : text;
            }
            case FieldDescriptor::CPPTYPE_MESSAGE:
                return ToJson(Nested());
        }
        return {};
    }

    // As it stands inside of JSON.
    std::string Json() const {
        switch (field_->cpp_type()) {
            case FieldDescriptor::CPPTYPE_STRING:
            case FieldDescriptor::CPPTYPE_ENUM:
                return Quoted(Text());
            case FieldDescriptor::CPPTYPE_MESSAGE:
                // ToJson gives a timestamp without quotes, so they are put back here; other
                // messages are JSON already, and quotes would turn them into texts.
                return IsTimestamp(Nested()) ? Quoted(Text()) : Text();
            default:
                return Text();
        }
    }

    static bool IsTimestamp(const Message& message) {
        return message.GetDescriptor()->full_name() == "google.protobuf.Timestamp";
    }

private:
    // The caller names both getters of a type and the index picks one, since reflection demands
    // the getter that fits: the plain one for single fields, the indexed one for repeated fields.
    template <class T>
    T Get(T (Reflection::*single)(const Message&, const FieldDescriptor*) const,
          T (Reflection::*repeated)(const Message&, const FieldDescriptor*, int) const) const {
        return index_ < 0 ? (reflection_.*single)(message_, field_) : (reflection_.*repeated)(message_, field_, index_);
    }
    const Message& Nested() const {
        return index_ < 0 ? reflection_.GetMessage(message_, field_)
                          : reflection_.GetRepeatedMessage(message_, field_, index_);
    }

    const Message& message_;
    const Reflection& reflection_;
    const FieldDescriptor* field_;
    int index_;
};

std::string Repeated(const Message& message, const FieldDescriptor* field) {
    const Reflection& reflection = *message.GetReflection();
    std::string list;
    for (int i = 0; i < reflection.FieldSize(message, field); ++i) {
        if (i > 0) list += ',';
        if (!field->is_map()) {
            list += Value(message, field, i).Json();
            continue;
        }
        // Reflection shows a map as a repeated field of entries, each a message with a key and a
        // value.
        const Message& entry = reflection.GetRepeatedMessage(message, field, i);
        const auto* type = entry.GetDescriptor();
        // JSON keys must be texts, so the key is quoted whatever its type: key 3 with the text a
        // gives {"3":"a"}.
        list += Quoted(Value(entry, type->map_key()).Text()) + ':' + Value(entry, type->map_value()).Json();
    }
    return field->is_map() ? '{' + list + '}' : '[' + list + ']';
}

// The fields that hold something, in the order of their numbers. Nested messages count even when they are empty.
std::vector<const FieldDescriptor*> SetFields(const Message& message) {
    std::vector<const FieldDescriptor*> fields;
    // A proto3 number without presence that is 0 counts as not set and is left out.
    message.GetReflection()->ListFields(message, &fields);
    return fields;
}

std::string ToJson(const Message& message) {
    const std::string& type = message.GetDescriptor()->full_name();
    // These two have a JSON form of their own, which the library writes: a Struct becomes the
    // plain object it stands for, without its inner `fields`.
    if (type == "google.protobuf.Struct" || Value::IsTimestamp(message)) {
        std::string text;
        if (!google::protobuf::util::MessageToJsonString(message, &text).ok()) return {};
        // The library puts a timestamp in quotes; the first and last characters go, so that a
        // parameter shows it bare.
        return Value::IsTimestamp(message) ? text.substr(1, text.size() - 2) : text;
    }
    std::string object;
    for (const FieldDescriptor* field : SetFields(message)) {
        if (!object.empty()) object += ',';
        object += Quoted(field->name()) + ':' +
                  (field->is_repeated() ? Repeated(message, field) : Value(message, field).Json());
    }
    return '{' + object + '}';
}

}  // namespace

std::string GetProtoName(const Message& message) {
    return message.GetDescriptor()->full_name();
}

Parameters ToStringMap(const Message& message) {
    Parameters parameters;
    for (const FieldDescriptor* field : SetFields(message)) {
        parameters[field->name()] = field->is_repeated() ? Repeated(message, field) : Value(message, field).Text();
    }
    return parameters;
}

}  // namespace analytics
