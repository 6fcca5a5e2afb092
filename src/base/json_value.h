#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>

namespace base {

// JSON that is no JSON, or that doesn't fit what it should fill. The message says where: "Heroes[2].Level: …".
class JsonError : public std::runtime_error {
public:
    explicit JsonError(std::string problem, std::string place = {});
    // The same fault as seen from further outside: from the object or the list that holds the value.
    JsonError Within(std::string_view member) const;
    JsonError Within(std::size_t item) const;

private:
    std::string problem_;
    std::string place_;
};

// A value within a parsed document, which has to live as long. Asking for something that the value isn't is a
// JsonError.
class JsonValue {
public:
    bool IsNull() const;
    bool IsText() const;

    // A number may also stand as text.
    bool AsBool() const;
    std::int64_t AsInteger() const;  // what stands behind the point is cut off
    std::uint64_t AsUnsigned() const;
    double AsNumber() const;
    std::string_view AsText() const;
    // The value as JSON again, whatever it is, without spaces.
    std::string ToJson() const;

    std::size_t Count() const;
    template <class Visit>
    void ForEachItem(Visit&& visit) const {
        VisitItems(&visit, [](void* receiver, JsonValue item) {
            (*static_cast<std::remove_reference_t<Visit>*>(receiver))(item);
        });
    }
    // visit(name, value), in the order of the text.
    template <class Visit>
    void ForEachMember(Visit&& visit) const {
        VisitMembers(&visit, [](void* receiver, std::string_view name, JsonValue value) {
            (*static_cast<std::remove_reference_t<Visit>*>(receiver))(name, value);
        });
    }

private:
    friend void ParseJson(std::string_view, const std::function<void(JsonValue)>&);

    void VisitItems(void* receiver, void (*visit)(void*, JsonValue)) const;
    void VisitMembers(void* receiver, void (*visit)(void*, std::string_view, JsonValue)) const;

    // What the parser knows the value by.
    const void* document_ = nullptr;
    std::size_t place_ = 0;
};

// Reads the whole text and hands over its value, which is good within the call. Throws JsonError for what is no JSON.
void ParseJson(std::string_view text, const std::function<void(JsonValue)>& read);

}  // namespace base
