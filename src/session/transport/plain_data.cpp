/*
 * Writes plain protobuf data as JSON with renamed members: the codec encodes it, the text is
 * parsed, WithSnakeCaseNames rebuilds the tree and dump() makes text again. Names change, values
 * that are texts don't.
 */
#include "session/transport/plain_data.h"

#include <google/protobuf/message.h>

#include <nlohmann/json.hpp>

#include "protocol/codec.h"

namespace session {
namespace {

nlohmann::json WithSnakeCaseNames(const nlohmann::json& data) {
    nlohmann::json result = data;
    if (data.is_array()) {
        for (auto& element : result) element = WithSnakeCaseNames(element);
    } else if (data.is_object()) {
        // Built anew, since the names change. Where two become one, the later in sorted order
        // wins: HeroLevel and hero_level both end as hero_level, with the value of the second.
        result = nlohmann::json::object();
        for (const auto& [name, value] : data.items()) result[ToSnakeCase(name)] = WithSnakeCaseNames(value);
    }
    return result;
}

}  // namespace

bool IsPlainData(const google::protobuf::Message& message) {
    using google::protobuf::Descriptor;
    const auto type = message.GetDescriptor()->well_known_type();
    return type == Descriptor::WELLKNOWNTYPE_STRUCT || type == Descriptor::WELLKNOWNTYPE_VALUE ||
           type == Descriptor::WELLKNOWNTYPE_LISTVALUE;
}

std::string EncodePlainData(const google::protobuf::Message& data) {
    return WithSnakeCaseNames(nlohmann::json::parse(protocol::Encode(data, protocol::Format::Json))).dump();
}

std::string ToSnakeCase(std::string_view name) {
    std::string result;
    for (const char c : name) {
        const bool upper = c >= 'A' && c <= 'Z';
        // No underscore goes before the first letter. Bytes outside A to Z pass unchanged, so
        // UTF-8 survives.
        if (upper && !result.empty()) result += '_';
        result += upper ? static_cast<char>(c - 'A' + 'a') : c;
    }
    return result;
}

}  // namespace session
