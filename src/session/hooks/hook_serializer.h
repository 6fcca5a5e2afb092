#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace google::protobuf {
class Message;
}

namespace session {

using MessagePointer = std::shared_ptr<google::protobuf::Message>;

// Packs several messages into one payload and finds them again by their type.
class IHookSerializer {
public:
    virtual ~IHookSerializer() = default;

    // The first message of this type, or null. Throws when the bytes are no payload at all.
    virtual MessagePointer Unmarshal(std::string_view payload, const google::protobuf::Message& type) const = 0;
    virtual std::string Marshal(const std::vector<MessagePointer>& messages) const = 0;

    // For error messages: "JSON" or "Protobuf".
    virtual const char* Name() const = 0;
    // The other form that a payload may have.
    virtual const IHookSerializer& Other() const = 0;
};

// The payload is an Intermediate, which knows the type of each message in it.
class HookProtobufSerializer final : public IHookSerializer {
public:
    MessagePointer Unmarshal(std::string_view payload, const google::protobuf::Message& type) const override;
    std::string Marshal(const std::vector<MessagePointer>& messages) const override;
    const char* Name() const override { return "Protobuf"; }
    const IHookSerializer& Other() const override;
};

// The payload is a JSON array of texts, each the JSON form of one message. A text belongs to a type if it has no member
// that the type lacks.
class HookJSONSerializer final : public IHookSerializer {
public:
    MessagePointer Unmarshal(std::string_view payload, const google::protobuf::Message& type) const override;
    std::string Marshal(const std::vector<MessagePointer>& messages) const override;
    const char* Name() const override { return "JSON"; }
    const IHookSerializer& Other() const override;
};

// The payload is fine, but in the form that the other serializer reads.
struct WrongMessageSerializerException : std::runtime_error {
    WrongMessageSerializerException(const IHookSerializer& expected, const IHookSerializer& found);
};

// As the serializer's own Unmarshal, but tells what is wrong with a payload that it can't read.
MessagePointer UnmarshalOrExplain(const IHookSerializer& serializer, std::string_view payload,
                                  const google::protobuf::Message& type);

}  // namespace session
