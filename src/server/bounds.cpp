/*
 * Measures the arguments of a request by walking through the message with protobuf's reflection,
 * so new request types are covered without code of their own. RequireWithin starts the count of
 * list entries, and Measure carries it by reference through nested messages. The first bound that
 * is exceeded throws a Refusal, which ends the walk.
 */
#include "server/bounds.h"

#include <google/protobuf/message.h>

#include <algorithm>
#include <string>
#include <vector>

#include "server/route_context.h"

namespace server::Bounds {
namespace {

using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

void RequireAtMost(std::size_t size, std::size_t most, const FieldDescriptor& field) {
    if (size > most) throw Refusal{"400", "Too long: " + field.full_name()};
}

// Fields are looked up by their full name, with package and message; one that isn't in the table
// gets the usual bound.
std::size_t BoundOf(const FieldDescriptor& field, std::size_t usual) {
    const auto own = std::ranges::find(Fields, field.full_name(), &OfField::Field);
    return own == std::end(Fields) ? usual : own->Most;
}

void Measure(const Message& message, std::size_t& entries) {
    const auto& reflection = *message.GetReflection();
    // Fields that the schema doesn't know would be stored along with their message.
    Require(reflection.GetUnknownFields(message).SpaceUsedExcludingSelfLong() <= LongestText,
            "Too much that is unknown");
    std::vector<const FieldDescriptor*> fields;
    // Lists only the fields that are set, so absent ones aren't visited.
    reflection.ListFields(message, &fields);
    for (const FieldDescriptor* field : fields) {
        const bool isText = field->cpp_type() == FieldDescriptor::CPPTYPE_STRING;
        const bool isMessage = field->cpp_type() == FieldDescriptor::CPPTYPE_MESSAGE;
        if (!field->is_repeated()) {
            if (isText)
                RequireAtMost(reflection.GetString(message, field).size(), BoundOf(*field, LongestText), *field);
            if (isMessage) Measure(reflection.GetMessage(message, field), entries);
            continue;
        }
        const int size = reflection.FieldSize(message, field);
        RequireAtMost(static_cast<std::size_t>(size), BoundOf(*field, LongestList), *field);
        // The sum runs over all lists so far: with six lists of 1000 entries, each within its own
        // bound, the sixth is refused at 6000.
        RequireAtMost(entries += static_cast<std::size_t>(size), MostEntries, *field);
        for (int i = 0; i < size; ++i) {
            // A list's own bound counts its entries, so the texts in it are held to the usual
            // length.
            if (isText) RequireAtMost(reflection.GetRepeatedString(message, field, i).size(), LongestText, *field);
            if (isMessage) Measure(reflection.GetRepeatedMessage(message, field, i), entries);
        }
    }
}

}  // namespace

void RequireWithin(const Message& args) {
    std::size_t entries = 0;
    Measure(args, entries);
}

}  // namespace server::Bounds
