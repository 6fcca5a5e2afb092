/*
 * Packs the messages that hooks return into one payload, as protobuf or as JSON, and finds the
 * first message of a wanted type in such a payload. UnmarshalOrExplain tries the given serializer
 * first and, when that throws, the other one, only to tell a mismatch of forms from unreadable
 * bytes.
 */
#include "session/hooks/hook_serializer.h"

#include <google/protobuf/message.h>

#include <nlohmann/json.hpp>

#include "protocol/cluster/hooks/protos/intermediate.pb.h"
#include "protocol/codec.h"

namespace session {

using google::protobuf::Message;

MessagePointer HookProtobufSerializer::Unmarshal(std::string_view payload, const Message& type) const {
    protos::v1::Intermediate intermediate;
    const std::string problem = protocol::DecodeInto(intermediate, payload);
    if (!problem.empty()) throw std::runtime_error(problem);
    for (const auto& value : intermediate.values()) {
        const std::string& url = value.type_url();
        // Compares what follows the last slash, so x/protos.Gift matches protos.Gift; without a
        // slash rfind gives npos, which plus 1 is 0, and the whole text is compared.
        if (url.substr(url.rfind('/') + 1) != type.GetTypeName()) continue;
        MessagePointer message(type.New());
        // A value of the right type that can't be decoded is passed over, and a later one may
        // still match.
        if (protocol::DecodeInto(*message, value.value()).empty()) return message;
    }
    return nullptr;
}

std::string HookProtobufSerializer::Marshal(const std::vector<MessagePointer>& messages) const {
    protos::v1::Intermediate intermediate;
    for (const MessagePointer& message : messages) intermediate.add_values()->PackFrom(*message);
    return protocol::Encode(intermediate);
}

const IHookSerializer& HookProtobufSerializer::Other() const {
    static const HookJSONSerializer other;
    return other;
}

MessagePointer HookJSONSerializer::Unmarshal(std::string_view payload, const Message& type) const {
    // Throws for anything but a JSON array of strings, which UnmarshalOrExplain relies on.
    for (const std::string& text : nlohmann::json::parse(payload).get<std::vector<std::string>>()) {
        MessagePointer message(type.New());
        if (protocol::DecodeInto(*message, text, protocol::Format::Json).empty()) return message;
    }
    return nullptr;
}

std::string HookJSONSerializer::Marshal(const std::vector<MessagePointer>& messages) const {
    nlohmann::json texts = nlohmann::json::array();
    // Each message goes in as a string, not as an object, because Unmarshal reads a list of
    // strings; no messages give [].
    for (const MessagePointer& message : messages) texts.push_back(protocol::Encode(*message, protocol::Format::Json));
    return texts.dump();
}

const IHookSerializer& HookJSONSerializer::Other() const {
    static const HookProtobufSerializer other;
    return other;
}

WrongMessageSerializerException::WrongMessageSerializerException(const IHookSerializer& expected,
                                                                 const IHookSerializer& found)
    : std::runtime_error(std::string("Received a message encoded as ") + found.Name() + " but expected  " +
                         expected.Name() +
                         ". Please, check if your client and server are using the same serializer type.") {}

MessagePointer UnmarshalOrExplain(const IHookSerializer& serializer, std::string_view payload, const Message& type) {
    try {
        return serializer.Unmarshal(payload, type);
    } catch (const std::exception&) {
        // Finding no message of the type still counts as readable: only an exception means that
        // the other form doesn't fit either.
        bool readable = true;
        try {
            serializer.Other().Unmarshal(payload, type);
        } catch (const std::exception&) {
            readable = false;
        }
        if (readable) throw WrongMessageSerializerException(serializer, serializer.Other());
        throw std::runtime_error(
            "Failed to unmarshal additional args with know serializer types (json and protobuf) when calling hooks. "
            "Content is possibly corrupted.");
    }
}

}  // namespace session
