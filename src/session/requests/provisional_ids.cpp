/*
 * Makes temporary ids and later swaps them for the server's. Next numbers them, Settle records the
 * server's id for one, and Current and Translate look it up. An id that isn't settled yet stays as
 * it is, which AreIn then detects in a message.
 */
#include "session/requests/provisional_ids.h"

#include <fmt/format.h>
#include <google/protobuf/message.h>

#include <utility>
#include <vector>

namespace session {

namespace {

constexpr std::size_t Length = 36;

}  // namespace

// The prefix has to start with Mark and be shorter than Length. One of 14 characters leaves 22
// digits, so the first id ends in 21 zeros and a 1.
std::string ProvisionalIds::Next(std::string_view prefix) {
    return fmt::format("{}{:0{}}", prefix, ++count_, Length - prefix.size());
}

void ProvisionalIds::Settle(std::string_view provisional, std::string id) {
    settled_.insert_or_assign(std::string(provisional), std::move(id));
}

std::string ProvisionalIds::Current(std::string_view id) const {
    const auto found = IsProvisional(id) ? settled_.find(id) : settled_.end();
    return found == settled_.end() ? std::string(id) : found->second;
}

void ProvisionalIds::Translate(std::string& text) const {
    // The step past the mark keeps an unsettled id from being found again forever.
    for (std::size_t at = 0; (at = text.find(Mark, at)) != std::string::npos; at += Mark.size()) {
        const auto found = settled_.find(std::string_view(text).substr(at, Length));
        if (found != settled_.end()) text.replace(at, Length, found->second);
    }
}

void ProvisionalIds::Translate(google::protobuf::Message& message) const {
    using google::protobuf::FieldDescriptor;
    if (settled_.empty()) return;
    const google::protobuf::Reflection& fields = *message.GetReflection();
    std::vector<const FieldDescriptor*> present;
    fields.ListFields(message, &present);
    for (const FieldDescriptor* field : present) {
        const int count = field->is_repeated() ? fields.FieldSize(message, field) : 1;
        for (int i = 0; i < count; ++i) {
            if (field->cpp_type() == FieldDescriptor::CPPTYPE_MESSAGE) {
                Translate(field->is_repeated() ? *fields.MutableRepeatedMessage(&message, field, i)
                                               : *fields.MutableMessage(&message, field));
            } else if (field->cpp_type() == FieldDescriptor::CPPTYPE_STRING) {
                // Bytes fields come here as well, as protobuf gives them the same C++ type.
                std::string text = field->is_repeated() ? fields.GetRepeatedString(message, field, i)
                                                        : fields.GetString(message, field);
                if (text.find(Mark) == std::string::npos) continue;
                Translate(text);
                field->is_repeated() ? fields.SetRepeatedString(&message, field, i, std::move(text))
                                     : fields.SetString(&message, field, std::move(text));
            }
        }
    }
}

bool ProvisionalIds::AreIn(const google::protobuf::Message& message) {
    // Texts stand unchanged in the serialized form, so one search covers nested messages too.
    return message.SerializeAsString().find(Mark) != std::string::npos;
}

}  // namespace session
