#include "protocol/codec.h"

#include <google/protobuf/io/coded_stream.h>
#include <google/protobuf/io/zero_copy_stream_impl_lite.h>
#include <google/protobuf/message.h>
#include <google/protobuf/stubs/logging.h>
#include <google/protobuf/util/json_util.h>
#include <google/protobuf/util/type_resolver.h>
#include <google/protobuf/util/type_resolver_util.h>
#include <google/protobuf/wrappers.pb.h>

#include <limits>
#include <memory>
#include <nlohmann/json.hpp>
#include <stdexcept>

namespace protocol {
namespace {

using google::protobuf::Message;
namespace util = google::protobuf::util;

constexpr char TypeUrlPrefix[] = "type.googleapis.com";

// Types as the JSON form sees them. A map whose order counts is a list of entries in our schema; here its entry
// is marked as what it is for everybody else, so that the list becomes a JSON object, in its order.
class JsonTypes : public util::TypeResolver {
public:
    util::Status ResolveMessageType(const std::string& url, google::protobuf::Type* type) override {
        util::Status status = schemas_->ResolveMessageType(url, type);
        if (type->name() == "protos.DataStorePrice.CurrenciesEntry") {
            google::protobuf::BoolValue yes;
            yes.set_value(true);
            google::protobuf::Option* option = type->add_options();
            option->set_name("map_entry");
            option->mutable_value()->PackFrom(yes);
        }
        return status;
    }
    util::Status ResolveEnumType(const std::string& url, google::protobuf::Enum* type) override {
        return schemas_->ResolveEnumType(url, type);
    }

private:
    std::unique_ptr<util::TypeResolver> schemas_{
        util::NewTypeResolverForDescriptorPool(TypeUrlPrefix, google::protobuf::DescriptorPool::generated_pool())};
};

JsonTypes& Types() {
    static JsonTypes types;
    return types;
}

std::string TypeUrl(const Message& message) {
    return std::string(TypeUrlPrefix) + "/" + message.GetDescriptor()->full_name();
}

std::string ToBytes(const Message& message) {
    std::string bytes;
    {
        google::protobuf::io::StringOutputStream stream(&bytes);
        google::protobuf::io::CodedOutputStream coded(&stream);
        coded.SetSerializationDeterministic(true);
        message.SerializeToCodedStream(&coded);
    }
    return bytes;
}

// The first line only: the others quote the text, which may hold a security token.
std::string Reason(const util::Status& status) {
    const std::string text = status.ToString();
    return text.substr(0, text.find('\n'));
}

}  // namespace

std::string DecodeInto(Message& message, std::string_view bytes, Format format) {
    message.Clear();
    if (bytes.size() > std::numeric_limits<int>::max()) return "more than 2 GB";
    std::string fromJson;
    if (format == Format::Json) {
        // The run time also reads single quotes, bare names and stray commas, which no peer writes.
        if (!nlohmann::json::accept(bytes)) return "not valid JSON";
        const util::Status status =
            util::JsonToBinaryString(&Types(), TypeUrl(message), {bytes.data(), bytes.size()}, &fromJson);
        if (!status.ok()) return Reason(status);
        bytes = fromJson;
    }
    // The run time would print a line for each text that isn't UTF-8, and anybody may send many.
    const google::protobuf::LogSilencer silence;
    if (message.ParseFromArray(bytes.data(), static_cast<int>(bytes.size()))) return {};
    message.Clear();
    return "not a valid " + message.GetDescriptor()->full_name();
}

std::string Encode(const Message& message, Format format) {
    std::string bytes = ToBytes(message);
    if (format == Format::Protobuf) return bytes;
    util::JsonPrintOptions options;
    options.always_print_primitive_fields = true;
    std::string json;
    const util::Status status = util::BinaryToJsonString(&Types(), TypeUrl(message), bytes, &json, options);
    if (!status.ok()) throw std::invalid_argument(Reason(status));
    return json;
}

bool Equal(const Message& a, const Message& b) {
    return a.GetDescriptor() == b.GetDescriptor() && ToBytes(a) == ToBytes(b);
}

}  // namespace protocol
